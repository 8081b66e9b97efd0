// Plays the first scene as a player does: with the stick, the camera and the jump button.
#include "Player.h"

#include "actions/DamageVisualization.h"
#include "characters/People.h"
#include "characters/RagdollGenerater.h"
#include "core/SystemManager.h"
#include "core/messages/Bubbles.h"
#include "engine/animation/Animator.h"
#include "kit/characters/CharacterFootsteps.h"
#include "kit/characters/Health.h"
#include "kit/characters/ik/LookAtIK.h"
#include "kit/models/Opening.h"
#include "npc/CharacterAI.h"
#include "scenes/Wanderer.h"
#include "scenes/proving/ManipulatePeople.h"
#include "scenes/proving/TinPile.h"
#include "world/breaking/AttackStartAlertOnDamage.h"

namespace {

// Adds walking, placing and waking to the base fixture. The helpers act on whichever character
// player refers to at that moment, so they go on working after ChangeCharacter.
class ProvingGroundTest : public PlayerTest {
protected:
    // The levelled offset still to go. Arrival is judged by it, so a target need not give the
    // height at which the figure will end up.
    Vec3 Way(Vec3 to) const { return Level(to - player->Position()); }
    // Looks there and pushes the stick until the figure arrives, or the seconds are over.
    bool WalkTo(Vec3 place, float seconds = 20) {
        // The stick stays fully forward throughout; the steering is done by turning the camera,
        // since forward means where the camera looks.
        game.input.SetAxis("Vertical", 1);
        bool isThere = false;
        // Twenty seconds make about 600 frames. The way is measured after a frame has passed, so
        // at least one frame is walked even if the figure is there already.
        for (float t = 0; t < seconds && !isThere; t += 1 / 30.f) {
            const Vec3 way = Way(place);
            // Yaw 0 looks along +z and 90 along +x: a way of {6, 0, 0} gives atan2(6, 0), which is
            // 90 degrees. It is worked out anew in each frame, so a figure pushed off its line
            // still heads for the place.
            camera->Yaw = std::atan2(way.x, way.z) * 180 / kPi;
            game.Advance(1 / 30.f);
            isThere = Length(Way(place)) < 0.3f;
        }
        // Let go on success and on timeout alike, or the figure would walk on into the next step
        // of the test. The result was settled before this pause.
        game.input.SetAxis("Vertical", 0);
        Live(0.3f);
        return isThere;
    }
    // Hides the base fixture's function of the same name, which also takes a point to look at;
    // whoever needs that one must write PlayerTest:: before it.
    void PutPlayer(Vec3 place) { // as it stands
        player->SetPosition(place);
        Live(0.2f);
    }
    void WakeUp() { // the window comes a moment after the knock-out
        Live(3.5f);
        const auto* button = game.layers.Find("down.wake");
        // A failed ASSERT leaves this helper but not the test that called it, so the checks after
        // WakeUp still run.
        ASSERT_TRUE(button && button->IsReachable());
        game.layers.Find("down.wake")->Press();
        // Time to get up before the caller looks at the pose or pushes the stick.
        Live(4.5f);
    }
};

TEST_F(ProvingGroundTest, StickWalksAndJumpLeavesTheGround) {
    const Vec3 start = player->Position();
    EXPECT_TRUE(WalkTo(start + Vec3{6, 0, 0}));
    EXPECT_GE(player->Get<CharacterFootsteps>()->Taken, 4);
    game.input.Press("Jump");
    // The peak lies somewhere within the second after the press, so the height is sampled in each
    // of 30 frames instead of once at the end.
    float highest = 0;
    for (int i = 0; i < 30; ++i) {
        game.Advance(1 / 30.f);
        highest = std::max(highest, player->Position().y - start.y);
    }
    EXPECT_GT(highest, 0.6f);
    Live(1);
    EXPECT_TRUE(player->Get<CharacterController>()->m_Grounded);
}

TEST_F(ProvingGroundTest, FigureGoesOverAHurdleToWhereThePlayerPoints) {
    const auto& legs = *game.world.FindFirst<ManipulatePeople>();
    const Object &figure = *legs.object, &goal = *legs.MoveTargetObj;
    // Copies, because figure and goal are references to objects that move during the test.
    const Vec3 start = figure.Position(), wanted = start + Vec3{6, 0, 0};
    const Ref<Object> head = legs.HeadObj;
    // The player stands 3.5 short of the wanted place and faces it. With yaw 0 and some pitch the
    // camera points at the ground there.
    PlayerTest::PutPlayer(wanted - Vec3{0, 0, 3.5f}, wanted);
    camera->Yaw = 0;
    camera->Pitch = 18;
    game.input.Press("Fire");
    Live(0.3f);
    game.input.Release("Fire");
    // More than 4 of the 6 will do, as the pointing is not exact. Without a moved goal the rest
    // would prove nothing, hence the ASSERT.
    ASSERT_GT(goal.Position().x, start.x + 4);
    Live(1);
    EXPECT_LT(Distance(figure.Position(), start), 0.1f) << "it looks first";
    // A dot product of 0.8 allows the head to be about 37 degrees off the target.
    EXPECT_GT(Dot(head->Forward(), Normalize(legs.EyeTargetObj->Position() - head->Position())),
              0.8f);
    float highest = 0;
    // Ten seconds for the whole way. The rise has to be caught on the way, because at the goal the
    // figure is down again.
    for (int i = 0; i < 300; ++i) {
        game.Advance(1 / 30.f);
        highest = std::max(highest, figure.Position().y - start.y);
    }
    EXPECT_GT(highest, 0.2f);
    EXPECT_LT(Distance(figure.Position(), goal.Position()), 0.05f);
}

TEST_F(ProvingGroundTest, AnotherCharacterTakesTheLead) {
    // Keeps hold of the first character, since ChangeCharacter makes player refer to another one.
    const Ref<Object> girl = player;
    ChangeCharacter();
    ASSERT_NE(player, girl);
    EXPECT_EQ(camera->Character(), player.Get());
    // Taken after the change and compared after the walk: the stick may move the new character but
    // not the one left behind.
    const Vec3 girlsPlace = girl->Position();
    EXPECT_TRUE(WalkTo(player->Position() + Vec3{4, 0, 0}));
    EXPECT_LT(Distance(girl->Position(), girlsPlace), 0.1f);
}

// All by the player's hand: to a desk, some homework, then into the ball cannon's way.
TEST_F(ProvingGroundTest, ADayOfTheTestCharacter) {
    const auto press = [&](const char* button, float seconds) {
        Press(button);
        Live(seconds);
    };
    // Both belong to the character played now. They are used only up to the change of character
    // near the end, after which they would still describe the first one.
    const auto* animator = player->Get<Animator>();
    const auto* ragdoll = player->Get<RagdollGenerater>();
    PutPlayer(Find("Lounge") + Vec3{-2, 0, 3});
    // The wait is short so that the state is read while the figure is still in the jump.
    press("Jump", 0.2f);
    EXPECT_EQ(animator->State(), "jump");
    EXPECT_TRUE(WalkTo(Find("SchoolDesk") + Vec3{0, 0, -1.1f}));
    camera->Yaw = 0;
    // A tenth of the stick's range turns the figure towards +z, where the desk is, without
    // carrying it far from the spot.
    game.input.SetAxis("Vertical", 0.1f);
    Live(0.4f); // turns round
    game.input.SetAxis("Vertical", 0);
    press("Action", 3);
    EXPECT_EQ(animator->State(), "Sit.Movement");
    // The first press sat down, the second starts the homework. Writing runs on the upper body's
    // layer, so the sitting state beneath it has to stay as it was.
    press("Action", 1);
    EXPECT_EQ(animator->State(), "Sit.Movement") << "stays on the chair";
    EXPECT_EQ(animator->State(AnimationLayer::UpperBody), "desk_write");
    // Pulling back has to end both layers, the sitting and the writing, before the figure can walk
    // to the cannon.
    game.input.SetAxis("Vertical", -1);
    Live(1);
    game.input.SetAxis("Vertical", 0);
    Live(0.5f);
    EXPECT_EQ(animator->State(), "idle");
    EXPECT_EQ(animator->State(AnimationLayer::UpperBody), "");

    PutPlayer(Find("Ball plate") + Vec3{-3, 0, 0});
    EXPECT_TRUE(WalkTo(Find("Ball plate")));
    // Being hit and falling are passing states, so they are gathered over the frames. The loop
    // ends at the knock-out or after 20 seconds.
    bool wasHit = false, fell = false;
    for (int i = 0; i < 30 * 20 && player->Get<Health>()->IsAlive(); ++i) {
        game.Advance(1 / 30.f);
        wasHit |= player->Get<DamageVisualization>()->m_Active;
        fell |= ragdoll->isRagDoll;
    }
    EXPECT_TRUE(wasHit);
    EXPECT_TRUE(fell);
    // The button can be pressed only after a knock-out, so this also shows that the loop did not
    // simply run out of time.
    WakeUp();
    EXPECT_FALSE(ragdoll->isRagDoll);
    EXPECT_EQ(animator->State(), "idle");

    const Ref<Object> girl = player;
    ChangeCharacter();
    EXPECT_NE(player, girl);
    EXPECT_TRUE(WalkTo(player->Position() + Vec3{3, 0, 0}));
}

TEST_F(ProvingGroundTest, StairsLeadUpToTheLookout) {
    const Vec3 stairs = Find("Stairs");
    PutPlayer(stairs + Vec3{-1.5f, 0, 0});
    // From 1.5 before the stairs to 6.5 past their origin. WalkTo ignores height, so the climb has
    // to be checked by itself below.
    EXPECT_TRUE(WalkTo(stairs + Vec3{6.5f, 0, 0}));
    EXPECT_NEAR(player->Position().y, 2.8f, 0.1f);
}

TEST_F(ProvingGroundTest, LiftAndTurntableCarryWhoStandsOnThem) {
    PutPlayer(Find("Lift") + Vec3{0, 0.2f, 0});
    // The test does not know where in its course the lift is, so it rides for eight seconds and
    // keeps the highest point. That is the height the stairs reach too.
    float highest = 0;
    for (int i = 0; i < 30 * 8; ++i) {
        game.Advance(1 / 30.f);
        highest = std::max(highest, player->Position().y);
    }
    EXPECT_NEAR(highest, 2.8f, 0.1f);

    const Vec3 middle = Find("Turntable");
    PutPlayer(middle + Vec3{1.2f, 0.2f, 0});
    auto* steps = player->Get<CharacterFootsteps>();
    // Set to zero after the player has been put down, so that earlier steps and the settling do
    // not count.
    steps->Taken = 0;
    Live(3);
    const Vec3 turned = player->Position() - middle;
    // The distance from the middle has to stay near 1.2, or the figure has slid. At that radius x
    // falls to 0.6 after 60 degrees, since the cosine is then one half.
    EXPECT_NEAR(std::hypot(turned.x, turned.z), 1.2f, 0.15f);
    EXPECT_LT(turned.x, 0.6f) << "a good sixth of a turn";
    EXPECT_EQ(steps->Taken, 0) << "who is carried takes no steps";
}

TEST_F(ProvingGroundTest, CratesGiveWay) {
    const Ref<Object> crate = game.world.Find("Crate");
    const Vec3 before = crate->Position();
    PutPlayer({before.x, 0.1f, before.z - 1.5f});
    // The result is left unused on purpose: the crate is in the way and may keep the player from
    // arriving within two seconds. What counts is how far it was pushed.
    WalkTo({before.x, 0, before.z + 1.5f}, 2);
    EXPECT_GT(crate->Position().z, before.z + 0.5f);
}

TEST_F(ProvingGroundTest, ShopDoorsOpenForVisitors) {
    Ref<Opening> door;
    for (Opening* one : game.world.FindAll<Opening>())
        if (one->Building == "shop_pan") door = one;
    ASSERT_TRUE(door);
    const Vec3 at = door->object->Position();
    // The walk leads from 3 before the door to 2.5 behind it. Six seconds leave little time to
    // stand before a closed one.
    PutPlayer(at + Vec3{0, 0.1f, 3});
    EXPECT_TRUE(WalkTo(at + Vec3{0, 0, -2.5f}, 6)) << "the door let nobody in";
}

TEST_F(ProvingGroundTest, CameraStaysBackAlongWallsAndInFrontOfThem) {
    const auto distance = [&] { return Distance(camera->object->Position(), player->Position()); };
    PutPlayer({88, 0.1f, -16});
    // The shop front may stop the player short of the target, so arriving is not asked for.
    WalkTo({88, 0, -22}, 3); // up to a shop front
    camera->Yaw = 90;        // along it
    Live(2);
    EXPECT_GT(distance(), 4);
    // With yaw 0 the camera belongs on the -z side of the player, which is where the wall is. It
    // has to come closer and may be at most 0.25 behind the player in z.
    camera->Yaw = 0; // the wall is behind
    Live(2);
    EXPECT_LT(distance(), 3.5f) << "from above";
    EXPECT_GT(camera->object->Position().z, player->Position().z - 0.25f)
        << "looks out of the wall";
}

TEST_F(ProvingGroundTest, BallsKnockTinsOverAndABellStacksThem) {
    const auto* bell = game.world.FindFirst<TinBell>();
    // Counts anew at each call. A tin stands as long as its position is higher than 0.6; those
    // knocked off the table come to lie lower.
    const auto standing = [&] {
        return std::ranges::count_if(bell->Tins,
                                     [](auto& tin) { return tin->Position().y > 0.6f; });
    };
    const Vec3 table = Find("TinStand(Clone)");
    PutPlayer(Find("Ball"));
    Live(0.5f);
    // Four before the stand on its -z side, so that yaw 0 looks straight at the tins.
    PutPlayer(table + Vec3{0, 0, -4});
    camera->Yaw = 0;
    Live(1);
    // The pause lets a ball arrive and the tins tumble before the next press.
    for (int i = 0; i < 4; ++i) {
        Press("Fire");
        Live(1.5f);
    }
    EXPECT_LT(standing(), 6);
    PutPlayer(bell->object->Position() + Vec3{0, 0, -0.8f});
    // Putting the player somewhere leaves the facing alone, so it is turned to +z, towards the
    // bell 0.8 ahead.
    player->SetAngles({});
    Press("Action");
    Live(2.5f);
    EXPECT_EQ(standing(), 6);
}

TEST_F(ProvingGroundTest, WhoeverStrikesOneOfAGroupHasItsFriendsToDealWith) {
    const auto strollers = game.world.FindAll<Wanderer>();
    Object &one = *strollers[0]->object, &another = *strollers[1]->object;
    // The empty reference comes first, so the alert has to pass over it and still reach the friend
    // after it.
    one.Add<AttackStartAlertOnDamage>().Objs = {Ref<Object>(), another}; // one has left
    one.Get<Health>()->Damage({.amount = 5, .attacker = player.Get()});
    Live(0.3f);
    // The friend is asked, not the one who was struck: its attacker can have come only through the
    // alert.
    EXPECT_EQ(another.Get<CharacterAI>()->GetAttacker(), player.Get());
    EXPECT_TRUE(another.Get<CharacterAI>()->isAttacker());
}

TEST_F(ProvingGroundTest, AnEnemyNeedsNoReason) {
    Object* enemy = game.world.FindTagged("Enemy");
    ASSERT_TRUE(enemy);
    Live(4);
    EXPECT_FALSE(enemy->Get<CharacterAI>()->isAttacker()) << "nobody is near";
    // Six ahead in the enemy's own coordinates, so the player is in front of it whichever way it
    // faces.
    PutPlayer(enemy->ToWorld({0, 0, 6}));
    // Long enough to notice the player, come close and land a blow.
    Live(8);
    EXPECT_EQ(enemy->Get<CharacterAI>()->GetAttacker(), player.Get());
    EXPECT_LT(player->Get<Health>()->m_CurrentHealth, 100);
}

TEST_F(ProvingGroundTest, SoftBallsTakeHealthUntilThePlayerBeginsAnew) {
    const auto* health = player->Get<Health>();
    PutPlayer(Find("Ball plate"));
    Live(3);
    // Three seconds must cost more than 10 and less than 50 of the 100, so the balls wear the
    // player down bit by bit.
    EXPECT_LT(health->m_CurrentHealth, 90);
    EXPECT_GT(health->m_CurrentHealth, 50);
    for (int i = 0; i < 30 * 10 && health->IsAlive(); ++i) game.Advance(1 / 30.f);
    EXPECT_FALSE(health->IsAlive());
    WakeUp();
    EXPECT_EQ(health->m_CurrentHealth, 100);
    EXPECT_LT(Distance(player->Position(), Find("Start")), 0.2f);
    // Yaw 90 looks along +x, which is also the way the last walk takes.
    EXPECT_NEAR(camera->Yaw, 90, 1) << "looks where the figure looks";
    EXPECT_TRUE(WalkTo(Find("Start") + Vec3{3, 0, 0}));
}

TEST_F(ProvingGroundTest, StrollersGetUpWhereTheyLieAndWalkOn) {
    Live(2);
    const Object& stroller = *game.world.FindFirst<Wanderer>()->object;
    const Vec3 start = stroller.Position();
    auto* health = stroller.Get<Health>();
    // Far more than the health, so the stroller is knocked out for certain.
    health->Damage({.amount = 500, .position = start, .force = {0, 0, 3}});
    Live(2.5f);
    Object& head = *stroller.Get<RagdollGenerater>()->GetHeadTrm();
    // Copied before the player comes near. If the gaze still worked on somebody lying there, the
    // head would turn away from this.
    const Quat turn = head.Rotation();
    PutPlayer(head.Position() + Vec3{0.9f, 0, -0.9f});
    Live(0.8f);
    EXPECT_LT(AngleBetween(head.Rotation(), turn), 1) << "does not look at anybody";
    EXPECT_FALSE(health->IsAlive());
    EXPECT_LT(Distance(stroller.Position(), start), 1);
    // Covers lying, getting up and walking more than 3 away from where it fell.
    Live(30);
    EXPECT_TRUE(health->IsAlive());
    EXPECT_GT(Distance(stroller.Position(), start), 3);
}

TEST_F(ProvingGroundTest, SackTopplesThePlayerWhoGetsUpAndWalksOn) {
    const auto& body = *player->Get<RagdollGenerater>();
    PutPlayer(Find("Sack frame"));
    // Up to five seconds for the sack to swing into the player; the loop ends in the frame of the
    // fall.
    for (int i = 0; i < 150 && !body.isRagDoll; ++i) game.Advance(1 / 30.f);
    ASSERT_TRUE(body.isRagDoll);
    Live(1.5f);
    EXPECT_LT(body.GetHeadTrm()->Position().y, 0.5f);
    EXPECT_LT(Distance(camera->object->Position(), body.GetHeadTrm()->Position()), 6)
        << "the view goes along";
    // Stops in the frame in which the ragdoll ends, so the place is read before the figure has
    // moved on.
    for (int i = 0; i < 60 && body.isRagDoll; ++i) game.Advance(1 / 30.f);
    const Vec3 place = player->Position();
    // The player's own position must have followed the hips, or the figure would jump back to
    // where it was hit.
    EXPECT_LT(Length(Way(body.GetHipTrm()->Position())), 0.1f) << "where it lay";
    EXPECT_TRUE(WalkTo(place + Vec3{1.4f, 0, 0}, 3)) << "before it has quite got up";
    EXPECT_GT(body.GetHeadTrm()->Position().y, 1.2f);
}

TEST_F(ProvingGroundTest, WhoTopplesOnTheTurntableStaysInOnePiece) {
    PutPlayer(Find("Turntable") + Vec3{1, 0.2f, 0});
    auto& body = *player->Get<RagdollGenerater>();
    body.RagdollON(1.5f);
    // Looked at while the body is still down and the table has been turning under it for 1.4
    // seconds.
    Live(1.4f);
    // Head, hand and foot are far ends of the body. Each must still hang below the player's object
    // and lie within 1.1 of the hips.
    for (const Object* end : {body.GetHeadTrm(), body.GetHandLTrm(), body.GetFootRTrm()}) {
        EXPECT_TRUE(end->IsBelow(*player));
        EXPECT_LT(Distance(end->Position(), body.GetHipTrm()->Position()), 1.1f);
    }
    Live(3.5f);
    EXPECT_GT(body.GetHeadTrm()->Position().y, 1.2f);
}

TEST_F(ProvingGroundTest, WhoStandsInTheWayStepsAsideAndFidgetsAfterwards) {
    PutPlayer({62, 0, -58});
    const Vec3 spot{62, 0, -54};
    Object& other = AddCharacter(game.world.Add("Others"), content.cast.At(5).objectName, spot);
    Live(0.3f);
    // Eight metres in three seconds leave no time to be held up by whoever stands halfway.
    EXPECT_TRUE(WalkTo({62, 0, -50}, 3)) << "no faster than somebody could be pushed";
    // Sideways by more than 0.3 but less than 1.5 in all: stepped aside, not shoved along in front
    // of the player.
    EXPECT_GT(std::abs(other.Position().x - spot.x), 0.3f);
    EXPECT_LT(Distance(other.Position(), spot), 1.5f);
    const auto* animator = other.Get<Animator>();
    bool fidgets = false;
    // A fidget is short and its moment left to chance, so up to 22 seconds are watched frame by
    // frame.
    for (int i = 0; i < 22 * 30 && !fidgets; ++i) {
        Live(1 / 30.f);
        fidgets = animator->IsIn("Fidget", AnimationLayer::UpperBody);
    }
    EXPECT_TRUE(fidgets);
}

TEST_F(ProvingGroundTest, WhoPassesThePlayerLooksAndSaysHello) {
    const Object& stroller = *game.world.FindFirst<Wanderer>()->object;
    for (const Wanderer* other : game.world.FindAll<Wanderer>()) // in a crowd few speak
        if (other->object != &stroller) other->object->Destroy();
    PutPlayer(stroller.Position() - Vec3{0, 0, 20});
    Live(2);
    // Speaking means a bubble that belongs to this stroller and shows a tip or a subtitle; a
    // bubble that merely exists does not count.
    const auto isSpeaking = [&] {
        return std::ranges::any_of(System().bubbles->chatUI, [&](const ChatHP_UI& bubble) {
            return bubble.m_Character.Get() == &stroller && (bubble.Tip() || bubble.IsSubtitle());
        });
    };
    // Neither may be on while the player is far off; close by, both must be.
    EXPECT_FALSE(isSpeaking() || stroller.Get<LookAtIK>()->IsEnabled());
    PutPlayer(stroller.ToWorld({0, 0, 1.5f}));
    Live(0.5f);
    EXPECT_TRUE(isSpeaking() && stroller.Get<LookAtIK>()->IsEnabled());
    PutPlayer(stroller.Position() - Vec3{15, 0, 0});
    Live(1);
    EXPECT_FALSE(isSpeaking() || stroller.Get<LookAtIK>()->IsEnabled());
}

TEST_F(ProvingGroundTest, StrollersGetAboutAndNobodyFallsOutOfTheWorld) {
    std::vector<std::pair<Ref<Object>, Vec3>> before;
    for (const auto& person : game.world.Find("People")->Children())
        before.emplace_back(*person, person->Position());
    Live(40);
    int moved = 0;
    for (const auto& [person, place] : before) {
        // The comparison adds 1 for whoever is more than 3 from the start and 0 for the others.
        moved += Distance(person->Position(), place) > 3;
        EXPECT_GT(person->Position().y, -0.5f) << person->name;
    }
    // Not everybody has to move, only eight of them.
    EXPECT_GE(moved, 8);
}

// Runs a game of its own from the given seed and returns the position of each object in the order
// of the world's tree. That order is part of the comparison.
std::vector<Vec3> PlacesAfter(float seconds, uint64_t seed) {
    Game game({.seed = seed});
    Content content{game};
    game.scenes.Load("proving-ground");
    for (float t = 0; t < seconds; t += 1 / 30.f) game.Advance(1 / 30.f);
    std::vector<Vec3> places;
    game.world.ForEachRoot([&](Object& root) {
        root.ForEach([&](Object& object) { places.push_back(object.Position()); });
    });
    return places;
}

TEST(ProvingGround, LivesAlikeWithTheSameSeed) {
    const std::vector<Vec3> places = PlacesAfter(180, 5);
    // Equal only if there are as many objects and each has the same place, so any chance that does
    // not come from the seed shows up here.
    EXPECT_TRUE(PlacesAfter(180, 5) == places);
    EXPECT_FALSE(PlacesAfter(180, 6) == places) << "chance has a part in it";
}

} // namespace
