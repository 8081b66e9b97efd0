/*
 * Lets a figure strike, shoot, throw and cast at posts and other targets, then reads the outcome
 * from lost health, speeds and positions. A use starts with TryUse and takes effect some frames
 * later, so most tests let time pass before they measure; firing weapons are let go with StopUse
 * where it matters. Projectiles, blasts, laser sights and a turret are also set up without a
 * weapon in hand. Damage adds up on a target over a test, so later figures include earlier hits.
 */
#include "Yard.h"

#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/items/Explosion.h"
#include "kit/characters/items/LaserSight.h"
#include "kit/characters/items/Projectile.h"
#include "kit/characters/items/SimpleTurret.h"

namespace {

class WeaponsTest : public ItemsTest {
protected:
    static float Lost(const Health& health) { return health.m_MaxHealth - health.m_CurrentHealth; }
};

// The back of whoever runs, over the clip.
class Leaning : public ComponentOf<Leaning> {
public:
    static constexpr int kOrder = 1900;

    // Upright in Frame and tipped by 20 degrees in LateFrame, so whatever takes its direction from
    // this object too early in the frame ends up wrong.
    void Frame() override { object->SetAngles({}); }
    void LateFrame() override { object->SetAngles({20, 0, 0}); }
};

TEST_F(WeaponsTest, ABlowHitsAllInFrontOnce) {
    // The first two stand within reach side by side; the others are behind her and too far ahead,
    // to show where the blow ends.
    const Health &left = AddPost({-0.3f, 0, 0.9f}), &right = AddPost({0.3f, 0, 0.9f}),
                 &behind = AddPost({0, 0, -0.8f}), &far = AddPost({0, 0, 2.5f});
    ASSERT_TRUE(Hands().TryUse());
    EXPECT_EQ(Lost(left), 0) << "the fist is still on its way";
    Live(1);
    EXPECT_EQ(Lost(left), 10);
    EXPECT_EQ(Lost(right), 10);
    EXPECT_EQ(Lost(behind) + Lost(far) + Lost(*girl->Get<Health>()), 0);
    EXPECT_FALSE(Bag().GetCurrentItem()->IsInUse()) << "it ends with its state";
    Take("Sword");
    ASSERT_TRUE(Hands().TryUse());
    Live(1);
    // The sword adds 10 to the fist's 10. The blade touches the post over several frames, but a
    // victim counts once per blow.
    EXPECT_EQ(Lost(left), 20) << "however long the sweep";
}

TEST_F(WeaponsTest, LightThingsDoNotFlyOffLikeBullets) {
    Object& tin = game.world.Add("Tin", {0, 1, 0.8f});
    tin.Add<SphereCollider>().Radius = 0.1f;
    auto& body = tin.Add<RigidBody>();
    body.SetMass(0.15f);
    // Without gravity the speed measured below comes from the blow alone.
    body.SetGravity(false);
    Hands().TryUse();
    Live(1);
    EXPECT_GT(Length(body.Velocity()), 3);
    // A push divided by a mass of only 0.15 gets large quickly: one that gives 1 kg a speed of 3
    // would send the tin off at 20.
    EXPECT_LT(Length(body.Velocity()), 12);
    // Stopped first, so that the second pair of checks measures the blast and not what the fist
    // left over.
    body.SetVelocity({});
    game.world.Add("Blast", tin.Position() - Vec3{0.3f, 0, 0}).Add<Explosion>().Explode(girl);
    Live(0.1f);
    EXPECT_GT(Length(body.Velocity()), 3);
    EXPECT_LT(Length(body.Velocity()), 12);
}

TEST_F(WeaponsTest, BlowsFollowEachOther) {
    // Starts a use and names the state it asks of the upper body, read before a frame passes.
    const auto blow = [&] {
        Hands().TryUse();
        return std::string(Bag().GetCurrentItem()->StateFor(AnimationLayer::UpperBody));
    };
    EXPECT_EQ(blow(), "Attack Left");
    Live(0.1f);
    EXPECT_FALSE(Hands().TryUse()) << "one at a time";
    Live(0.6f);
    EXPECT_EQ(blow(), "Attack Right");
    Live(3);
    EXPECT_EQ(blow(), "Attack Left") << "after a pause they begin anew";
}

TEST_F(WeaponsTest, AUseWaitsUntilTheBodyIsFree) {
    const Health& post = AddPost({0, 0, 0.9f});
    HeldBody::Take(*girl, Hands(), {.off = Hold::Clips}); // as if it had toppled
    // True although nothing can happen yet: the use is kept and waits for the body.
    EXPECT_TRUE(Hands().TryUse());
    Live(1);
    EXPECT_EQ(Lost(post), 0);
    // Let go under the same holder that took it. The blow then comes by itself, without another
    // TryUse.
    HeldBody::LetGo(*girl, Hands());
    Live(1);
    EXPECT_EQ(Lost(post), 10);
    HeldBody::Take(*girl, Hands(), {.off = Hold::Clips});
    // The first call leaves a use waiting, the next two keep it, and the fourth drops it, so that
    // a stuck body does not strike long afterwards.
    for (int i = 0; i < 4; ++i) Hands().TryUse();
    EXPECT_FALSE(Hands().IsUsePending()) << "the third try after the first gives it up";
}

TEST_F(WeaponsTest, ABlasterLoadsItselfAndShootsAsLongAsItHasRounds) {
    const Health& post = AddPost({0, 0, 6});
    Take("Blaster");
    EXPECT_FALSE(Hands().TryUse()) << "it is empty";
    Bag().PickupItem(Type("Foam").m_ID, 2, false, true);
    // Four tries for two rounds leave room for loading. Two hits of 10 make the 20 below, and the
    // tries left over must fire nothing.
    for (int i = 0; i < 4; ++i) {
        Hands().TryUse();
        Live(1);
        Hands().StopUse();
    }
    EXPECT_EQ(Lost(post), 20);
    EXPECT_EQ(Lost(*girl->Get<Health>()), 0);
    Live(2);
    EXPECT_FALSE(Bag().GetCurrentItem()->IsInUse()) << "it is lowered after a while";
}

TEST_F(WeaponsTest, ShotsHitAFoeHoweverNearItFlies) {
    Take("Blaster");
    Bag().PickupItem(Type("Foam").m_ID, 9, false, true);
    // She and the moth pass through each other, as the layers ignore one another, yet her shots
    // still have to find it.
    game.physics.IgnoreLayers(Layer::Belongings, girl->Layer());
    // At 0.2 the ball of radius 0.5 spans z from -0.3 to 0.7 and encloses the place where she
    // stands, so a shot may start inside it.
    for (const float away : {0.2f, 0.4f, 0.7f, 2.f}) {
        Object& moth = game.world.Add("Moth", {0, 0, away});
        moth.tag = "Enemy";
        moth.SetLayer(Layer::Belongings); // people pass through it
        moth.Add<SphereCollider>([](SphereCollider& ball) {
            ball.Center = {0, 1.2f, 0};
            ball.Radius = 0.5f;
        });
        const Health& its = moth.Add<Health>();
        Hands().Target = moth;
        Hands().TryUse();
        Live(1);
        Hands().StopUse();
        EXPECT_EQ(Lost(its), 10) << away;
        moth.Destroy();
        Live(2);
    }
}

TEST_F(WeaponsTest, WhoAimsTurnsToItsTarget) {
    const Health& post = AddPost({5, 0, 0});
    Take("Blaster");
    Bag().PickupItem(Type("Foam").m_ID, 5, false, true);
    Hands().Target = *post.object;
    Hands().TryUse();
    Live(1.2f);
    // The post lies along x while she starts facing z, hence a quarter turn to the right.
    EXPECT_NEAR(girl->Angles().y, 90, 4);
    EXPECT_EQ(Lost(post), 10);
}

TEST_F(WeaponsTest, ShotsAtWhoeverHasNoShapeHitWhatTheyRide) {
    Object& bike = game.world.Add("Bike", {0, 0, 4});
    bike.Add<BoxCollider>([](BoxCollider& hull) {
        hull.Center = {0, 0.4f, 0};
        hull.Size = {0.4f, 0.8f, 2};
    });
    Health& its = bike.Add<Health>();
    Object& rider = AddPerson({0, 0.3f, 4});
    // The rider has no shape of its own while held, so aiming at it must lead to the bike. The
    // hull ends at a height of 0.8, and a shot at the rider's upper body would pass over it.
    HeldBody::Take(rider, its, {.off = Hold::Shape, .parent = &bike});
    Take("Blaster");
    Bag().PickupItem(Type("Foam").m_ID, 5, false, true);
    Hands().Target = rider;
    Hands().TryUse();
    Live(1.2f);
    EXPECT_EQ(Lost(its), 10);
}

TEST_F(WeaponsTest, AThrownBallComesDownWhereItIsAimed) {
    Object& goal = game.world.Add("Goal", {1, 0, 7});
    Take("Ball", 2);
    Hands().Target = goal;
    // Counts thrown balls by the name of their clones among the roots, which leaves out the one in
    // her hand.
    const auto balls = [&] {
        int count = 0;
        game.world.ForEachRoot([&](Object& root) { count += root.name == "Thrown(Clone)"; });
        return count;
    };
    Hands().TryUse();
    Live(0.3f);
    EXPECT_EQ(balls(), 0) << "still in the hand";
    float nearest = 99;
    // The goal has no shape to stop the ball, so the flight is followed for 2 s and the closest
    // approach to a point 1.2 above the goal is kept.
    for (int i = 0; i < 100; ++i) {
        Live(0.02f);
        if (const Object* ball = game.world.Find("Thrown(Clone)"))
            nearest = std::min(nearest, Distance(ball->Position(), goal.ToWorld({0, 1.2f, 0})));
    }
    EXPECT_LT(nearest, 0.3f);
    EXPECT_EQ(InHand(), "Ball");
    Hands().TryUse();
    Live(1.5f);
    EXPECT_EQ(balls(), 2);
    EXPECT_EQ(InHand(), "Fist") << "that was the last one";
}

TEST_F(WeaponsTest, AShotFliesEvenlyAndComesDownAtOnePlaceHoweverOftenItIsDrawn) {
    game.resources.Register("Shot", [](Object& shot) { shot.Add<Projectile>().Gravity = 10; });
    for (const int pictures : {20, 60, 144}) {
        const Object& shot = *Projectile::Launch("Shot", {0, 20, 0}, {0, 5, 12}, girl)->object;
        for (int i = 1; i <= pictures; ++i) {
            game.Advance(1 / float(pictures));
            const float seconds = float(i) / float(pictures);
            EXPECT_NEAR(shot.Position().z, 12 * seconds, 0.01f) << pictures;
        }
        // After one second 5 upwards and half of gravity's 10 cancel out, so the shot is back at
        // 20. Adding speed step by step would miss this: at 20 pictures it would end at 19.75.
        EXPECT_NEAR(shot.Position().y, 20, 0.01f) << pictures;
    }
}

TEST_F(WeaponsTest, ShotsSpareTheirOwnSideWhenToldSo) {
    game.resources.Register("Shot", [](Object& shot) {
        shot.Add<Projectile>([](Projectile& p) { p.m_DamageAmount = 7; });
    });
    Health& friendly = AddPost({0, 0, 5});
    // Sides are told apart by layer, so sharing hers makes the post a friend.
    friendly.object->SetLayer(girl->Layer());
    const auto shoot = [&](bool hurtsFriends) {
        auto* shot = Projectile::Launch("Shot", {0, 1, 0}, {0, 0, 60}, girl);
        // Set for each launch, since the shot may be a used one that still carries the last
        // setting.
        shot->FriendlyFire = hurtsFriends;
        Live(0.3f);
        return shot;
    };
    const Projectile* first = shoot(false);
    EXPECT_EQ(Lost(friendly), 0);
    EXPECT_FALSE(first->object->IsActive()) << "it is used up all the same";
    // The same address shows that a spent shot is switched off and launched again instead of being
    // made anew.
    EXPECT_EQ(shoot(true), first) << "and used again";
    EXPECT_EQ(Lost(friendly), 7);
}

TEST_F(WeaponsTest, ArrowsStickToPeopleForAMomentAndInThingsForLonger) {
    game.resources.Register("Arrow", [](Object& arrow) { arrow.Add<Projectile>().Sticks = true; });
    Object &person = AddPerson({0, 0, 5}), &wall = *AddPost({5, 0, 5}).object;
    person.SetLayer(Layer::Player);
    const auto shoot = [&](float x) {
        return Projectile::Launch("Arrow", {x, 1.1f, 0}, {0, 0, 30}, girl)->object;
    };
    const Ref<Object> onPerson = shoot(0.2f), inWall = shoot(5);
    Live(1);
    // The person moves after being hit, to show that the arrow travels along and was not just left
    // in the air.
    person.SetPosition({2, 0, 5});
    Live(0.1f);
    EXPECT_TRUE(onPerson->IsBelow(person));
    const Vec3 place = person.ToLocal(onPerson->Position());
    EXPECT_LT(Length(Level(place)), 0.2f) << "on the clothes, and not in the air before them";
    EXPECT_NEAR(place.y, 1.1f, 0.1f);
    // By now 5.6 s have passed: the arrow on the person is gone, while the one in the wall is
    // still there and has until 20.6 s.
    Live(4.5f);
    EXPECT_FALSE(onPerson->IsActive());
    EXPECT_EQ(inWall->Parent(), &wall);
    Live(15);
    EXPECT_FALSE(inWall->IsActive());
}

TEST_F(WeaponsTest, ABlastHurtsTheNearMoreThanTheFarAndEachOnce) {
    Health &near = AddPost({1, 0, 10}), &far = AddPost({3, 0, 10}), &out = AddPost({5, 0, 10});
    near.object->Add<SphereCollider>().Center = {0, 1, 0}; // two shapes are one victim
    Object& crate = game.world.Add("Crate", {-1, 0.25f, 10});
    crate.Add<BoxCollider>().Size = Vec3{0.5f};
    crate.Add<RigidBody>().SetMass(5);
    Explosion& blast = game.world.Add("Blast", {0, 0, 10}).Add<Explosion>();
    blast.m_DamageAmount = 40;
    blast.Explode(girl);
    Live(0.3f);
    // The numbers fit a loss falling evenly to nothing at a distance of 4: 40 times 3/4 is 30 at 1
    // unit, 40 times 1/4 is 10 at 3, and 5 is out of range. Counting both shapes would give 60.
    EXPECT_NEAR(Lost(near), 30, 0.01f);
    EXPECT_NEAR(Lost(far), 10, 0.01f);
    EXPECT_EQ(Lost(out), 0);
    // The crate began at -1, on the other side of the blast, and must have been pushed further
    // away.
    EXPECT_LT(crate.Position().x, -1.2f);
}

TEST_F(WeaponsTest, AWandWorksAsLongAsItIsHeldUpAlsoPastACorner) {
    const Health &post = AddPost({0, 0, 5}), &behindIt = AddPost({0, 0, 7});
    // It stands beside her way to the post, from x 0.4 to 0.6, and must not catch any of the
    // casts.
    game.world.Add("Wall", {0.5f, 1, 2}).Add<BoxCollider>([](BoxCollider& wall) {
        wall.Size = {0.2f, 2, 1};
    });
    Take("Wand");
    Hands().TryUse();
    // Ends before a fifth cast at 2 s. Four casts of 10 make 40, and the post behind gets nothing
    // because the first one stops them.
    Live(1.9f); // casts at 0, 0.5, 1 and 1.5
    Hands().StopUse();
    Live(2);
    EXPECT_EQ(Lost(post), 40);
    EXPECT_EQ(Lost(behindIt), 0);
    EXPECT_FALSE(Bag().GetCurrentItem()->IsInUse());
}

TEST_F(WeaponsTest, ABeamOfLightEndsWhereItHits) {
    AddPost({0, 0, 6});
    Object& beam = girl->AddChild("Beam", {0, 1, 0.5f});
    beam.Add<LaserSight>();
    Live(0.1f);
    // The beam's scale along z is its length: from 0.5 it reaches 5.85, the near side of the post,
    // 0.15 before its middle.
    EXPECT_NEAR(beam.LocalScale().z, 5.35f, 0.01f);
    Hands().Target = game.world.Add("Behind", {0, 0, -5}); // nobody aims through themselves
    Live(0.1f);
    EXPECT_GT(beam.Forward().z, 0.99f);
    beam.SetParent(&game.world.Add("Shelf")); // nobody holds it
    Live(0.1f);
    EXPECT_LT(beam.LocalScale().z, 0.1f);
}

TEST_F(WeaponsTest, ABeamOfLightPointsAtTheAimOfWhoeverRuns) {
    Object& back = girl->AddChild("Back", {0, 1, 0});
    back.Add<Leaning>();
    Object& beam = back.AddChild("Beam", {0, 0, 0.5f});
    beam.Add<LaserSight>();
    Hands().Target = AddPost({0, 0, 6}).object;
    Live(0.1f);
    const Vec3 way = Hands().AimPoint(beam.Position()) - beam.Position();
    // Left with the back's lean of 20 degrees the beam would score about 0.94, so this holds only
    // if it is aimed after the lean.
    EXPECT_GT(Dot(beam.Forward(), Normalize(way)), 0.999f);
}

TEST_F(WeaponsTest, ABeamOfLightIsOutWhileItsBlasterIsLoaded) {
    Take("Blaster");
    Bag().PickupItem(Type("Foam").m_ID, 9, false, true);
    Object& beam = Bag().GetCurrentItem()->object->AddChild("Beam");
    beam.Add<LaserSight>();
    Hands().SetAiming(true);
    Live(0.5f);
    EXPECT_GT(beam.LocalScale().z, 1);
    // With an empty clip this starts loading instead of firing. The beam is out 0.3 s later and
    // back after another 0.5 s.
    Hands().TryUse(); // its clip is empty
    Live(0.3f);
    EXPECT_LT(beam.LocalScale().z, 0.1f);
    Live(0.5f);
    EXPECT_GT(beam.LocalScale().z, 1);
}

TEST_F(WeaponsTest, ATurretTurnsAndHits) {
    game.resources.Register("Shot", [](Object& shot) { shot.Add<Projectile>(); });
    const Health& post = AddPost({8, 0, 20});
    Object& turret = game.world.Add("Turret", {0, 0, 20});
    Object& head = turret.AddChild("Head", {0, 1.1f, 0}, {0, 180, 0}); // its barrel looks back
    // Turned round against the head, so at rest the muzzle points along z although the head faces
    // away.
    Object& muzzle = head.AddChild("Muzzle", {0, 0, -0.6f}, {0, 180, 0});
    SimpleTurret& gun = turret.Add<SimpleTurret>([&](SimpleTurret& made) {
        made.TurretHead = head;
        made.m_FirePoint = muzzle;
        made.m_Projectile = "Shot";
    });
    gun.AttackStart(*post.object);
    Live(3);
    // The post is in the direction of x from the turret. Aiming the head's own forward instead of
    // the muzzle's would give -1 here.
    EXPECT_NEAR(muzzle.Forward().x, 1, 0.01f);
    EXPECT_GT(Lost(post), 0);
}

} // namespace
