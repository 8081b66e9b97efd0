// The horses of the riding club, and who sits on them.
#include "Guide.h"
#include "HeardSounds.h"
#include "Pad.h"
#include "Town.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/water/Swim.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "characters/clothes/CharacterBaseManager.h"
#include "core/controls/Controls.h"
#include "core/menus/Menus.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Navigation.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/services/Volumes.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "npc/senses/StopArea.h"
#include "persistence/saves/SaveGameManager.h"
#include "props/PlaceAhead.h"
#include "scenes/monkey/Order.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"

namespace {

constexpr Vec3 kPaddock{188, 0, 38}, kCastle{-334, 27.65f, 519};

// Every test starts at the paddock with half a second to settle. The helpers build on each other:
// GoToHorse puts the player beside a horse, Mount presses the button there and waits until Rides
// holds, and Stands tells when getting off is over. Player and Rider ask System() anew at each
// call, so they follow a change of the leading character, but a reference kept from them does not.
class Riding : public TownTest {
protected:
    Riding() {
        Put(kPaddock, 90);
        Frames(30);
    }
    static Object& Player() { return *System().m_Character; }
    static Ride& Rider() { return *Player().Get<Ride>(); }
    // Asks for the riding stage itself. While the rider is still climbing, the ability is already
    // active but this is false.
    static bool Rides() { return Rider().m_RideID == Ride::RideID::Ride; }
    // Both halves are needed: the ability can be over while the player is still falling to the
    // ground.
    static bool Stands() {
        return !Rider().m_Active && Player().Get<CharacterController>()->m_Grounded;
    }
    // Counts frames at 30 to the second, so 8 seconds are at most 240 frames, and none pass if the
    // condition holds already. The condition is asked once more after the loop, so on success it
    // runs twice in the same frame, and one with side effects, such as keeping a maximum, must
    // bear that.
    template <class F> bool LiveUntil(float seconds, F isSo) {
        for (int i = 0; i < int(seconds * 30) && !isSo(); ++i) Frames(1);
        return isSo();
    }
    // Beside the nearest one, wherever it is.
    RideableObject& GoToHorse() {
        std::vector<RideableObject*> horses = game.world.FindAll<RideableObject>();
        const auto far = [](const RideableObject* one) {
            return Distance(one->object->Position(), Player().Position());
        };
        // The distance serves as the projection, and the two stars go through the iterator and
        // then the pointer. There must be at least one horse in the world, as the end of an empty
        // list can't be followed.
        RideableObject& horse = **std::ranges::min_element(horses, {}, far);
        auto& controller = *Player().Get<CharacterController>();
        // The player stands 1.1 to the side of the horse on its negative x axis. A quarter turn
        // from the horse's own heading then makes the player face its flank.
        controller.SetPosition(horse.object->ToWorld({-1.1f, 0, 0.2f}));
        controller.SetRotation(Turned({0, horse.object->Angles().y + 90, 0}));
        Frames(3);
        return horse;
    }
    RideableObject& Mount() {
        RideableObject& horse = GoToHorse();
        Press("Action");
        // An EXPECT, since an ASSERT would return nothing from a function that owes its caller a
        // horse. A test that can't go on without a rider has to check Rides for itself.
        EXPECT_TRUE(LiveUntil(8, Rides));
        Frames(15);
        return horse;
    }
    // A rider steers by the camera, so this decides where pushing the stick forward leads. 0 is
    // towards positive z, 90 towards positive x.
    void Look(float yaw) { System().cameras->m_CameraController->Yaw = yaw; }
};

} // namespace

// Their clip alone would end inside the horse.
TEST_F(Riding, ShortOnesClimbAsHighAsTheSaddle) {
    for (const int small : {2, 4}) {
        System().ChangeSelectCharacter(small, true);
        Put(kPaddock, 90);
        auto& body = *Player().Get<Animator>();
        body.PosesUnseen = true;
        Frames(30);
        const RideableObject& horse = GoToHorse();
        Press("Action");
        Vec3 before, hips;
        const auto climbs = [&] {
            before = std::exchange(hips, body.Bone(HumanBone::Hips)->Position());
            return Rides();
        };
        ASSERT_TRUE(LiveUntil(8, climbs));
        // The seat is asked for with the rider's own height, so each of the two is measured
        // against a place of their own.
        EXPECT_LT(Distance(before, horse.GetSitPosition(Rider().GetHeight()).Position()), 0.2f)
            << small;
        // The horse has to be free again before the next character comes for it.
        Press("Action");
        ASSERT_TRUE(LiveUntil(8, Stands));
    }
}

TEST_F(Riding, HoovesSoundLikeTheGroundBelowThem) {
    const auto ride = [&](Vec3 from) {
        // Moves the horse and not the player, who is carried along. The listener is made only
        // after half a second at the new place.
        Rider().m_RideableObject->object->Get<CharacterController>()->SetPosition(from);
        Frames(15);
        const HeardSounds heard(game);
        Look(0);
        game.input.SetAxis("Vertical", 1);
        Frames(45);
        game.input.SetAxis("Vertical", 0);
        // Each kind of step has three numbered sounds, and one of them is enough. Both kinds are
        // asked for, so the right sound mixed with the wrong one fails too.
        const auto has = [&](const std::string& ground) {
            return heard.Has(ground + "1") || heard.Has(ground + "2") || heard.Has(ground + "3");
        };
        return std::pair{has("StepSoft"), has("StepHard")};
    };
    Mount();
    EXPECT_EQ(ride({60, 0, 200}), (std::pair{true, false})) << "on the school's field";
    EXPECT_EQ(ride({6, 0, -120}), (std::pair{false, true})) << "on the road";
}

TEST_F(Riding, HoovesStandOnStepsAsOnLevelGround) {
    Object& horse = *Mount().object;
    // Puts the horse down at a place, gives it two seconds to settle, and returns how high each of
    // its four hooves is above the ground right below it.
    const auto heights = [&](Vec3 place, float yaw) {
        auto& body = *horse.Get<CharacterController>();
        body.SetPosition(place);
        body.SetRotation(Turned({0, yaw, 0}));
        Frames(60);
        std::vector<float> all;
        for (const char* hoof : {"foot_f.L", "foot_f.R", "foot_b.L", "foot_b.R"}) {
            const Vec3 at = horse.Below(hoof)->Position();
            // The ray starts 1 above the hoof and is 2 long, so it finds ground up to 1 above or
            // below it. A hoof at 1.45 over a step at 1.4 gives 0.05. The horse itself is left
            // out, or the ray could end on its body.
            const auto ground = game.physics.Raycast(at + Vec3{0, 1, 0}, {0, -1, 0}, 2,
                                                     {.mask = Layer::kGround, .ignore = &horse});
            // With no ground in reach the hoof counts as 9, far outside the tolerance around a
            // hoof that stands.
            all.push_back(ground ? at.y - ground->point.y : 9);
        }
        return all;
    };
    // Level ground gives the measure. The bones need not lie at the very sole, and comparing hoof
    // with hoof takes that offset out.
    const std::vector<float> level = heights(kPaddock, 0);
    // Facing both ways, so that the front hooves are once the higher and once the lower ones.
    for (const float yaw : {0.f, 180.f}) {
        const std::vector<float> onSteps = heights({155, 1.4f, -140}, yaw);
        for (size_t i = 0; i < level.size(); ++i) EXPECT_NEAR(onSteps[i], level[i], 0.08f) << yaw;
    }
}

TEST_F(Riding, FromThePaddockToTheCastle) {
    RideableObject& horse = Mount();
    EXPECT_GT(Distance(PlaceAhead(Player()), horse.object->Position()), 1)
        << "what is put down meanwhile";
    float fastest = 0;
    const Vec3 corners[] = {{203, 0, 61}, {150, 0, 61}};
    // The function runs along while the guide leads. It keeps the top speed, as the horse is slow
    // again on arrival, and gallops only while more than 45 are left: at 60 Boost is 1, at 40 it
    // is 0.
    const Guide guide{game, 1, [&] {
                          fastest = std::max(fastest, horse.Speed());
                          const float left = Distance(horse.object->Position(), kCastle);
                          game.input.SetAxis("Boost", left > 45); // the moat has no railing
                      }};
    for (const Vec3 corner : corners) EXPECT_TRUE(guide.LeadTo(corner, 4));
    // The second call happens only if the first one fails, and it carries on from wherever the
    // horse has got to.
    EXPECT_TRUE(guide.LeadTo(kCastle, 5) || guide.LeadTo(kCastle, 5)); // it is a long way
    game.input.SetAxis("Boost", 0);
    EXPECT_GT(fastest, 10);
    Press("Action");
    EXPECT_TRUE(LiveUntil(6, Stands));
    EXPECT_LT(Distance(Player().Position(), horse.object->Position()), 2);
    System().menus->WarpHome();
    // The castle is some 710 from the paddock. To be within 40 of it after 8 seconds, a horse
    // would have to run more than 80 a second, so walking home does not pass.
    EXPECT_TRUE(LiveUntil(8, [&] { return Distance(horse.object->Position(), kPaddock) < 40; }))
        << "a horse finds home where nobody looks";
}

TEST_F(Riding, ReinsLeadFromTheMouthToBothHandsOfEverybody) {
    // Held down for the whole test, it makes a gallop of every push on the stick. While the stick
    // is at 0 the horse stands all the same.
    game.input.SetAxis("Boost", 1);
    for (const int who : {0, 1, 2}) {
        SCOPED_TRACE(who);
        System().ChangeSelectCharacter(who, true);
        Put(kPaddock, 90);
        Frames(30);
        Object& horse = *Mount().object;
        const auto* body = Player().Get<Animator>();
        const Object* mouth = horse.Below("Muzzle");
        ASSERT_TRUE(mouth);
        for (int i = 0; i < 60; ++i) { // it stands, and then gallops
            game.input.SetAxis("Vertical", i < 20 ? 0 : 1);
            Frames(1);
            for (const bool isRight : {false, true}) {
                const Object& rein = *horse.Below(isRight ? "rein.R" : "rein.L");
                const Object& wrist =
                    *body->Bone(isRight ? HumanBone::RightHand : HumanBone::LeftHand);
                // The rein's origin is its end at the mouth, and the point 1 along its z axis is
                // the end in the hand. Both ends are checked in every frame, since a rein that
                // lags behind would show only in motion.
                EXPECT_LT(Distance(rein.ToWorld({0, 0, 1}), wrist.Position()), 0.08f);
                EXPECT_LT(Distance(rein.Position(), mouth->Position()), 0.4f);
            }
        }
        game.input.SetAxis("Vertical", 0);
        // Ends the ride without the wait for Stands, before the next character takes over.
        Rider().StopAbility(true);
    }
}

TEST_F(Riding, WhoeverGetsOffAHorseThatHasShrunkIsOfTheirOwnSize) {
    RideableObject& horse = Mount();
    auto& its = *horse.object->Get<CharacterStatus>();
    // Shrinks with the rider in the saddle, and the second of frames or two lets the change come
    // to its end before anybody gets off.
    its.ChangeSizeSmall();
    Frames(60);
    EXPECT_TRUE(its.isSmall);
    Rider().StopAbility(true);
    Frames(10);
    EXPECT_EQ(Player().LocalScale(), Vec3{1});
    // Right beside the horse again, so that distance is no reason for the refusal and its size is
    // what counts.
    GoToHorse();
    EXPECT_FALSE(Rider().CanStartAbility()) << "too small to ride";
    // The same once more after growing back: neither change of size may stay with the rider.
    its.ChangeSizeBig(false);
    Frames(60);
    Mount();
    Rider().StopAbility(true);
    Frames(10);
    EXPECT_EQ(Player().LocalScale(), Vec3{1});
}

TEST_F(Riding, AHorseWaitsForWhoComesNear) {
    for (RideableObject* horse : game.world.FindAll<RideableObject>()) {
        Put(horse->object->ToWorld({-3, 0, 0}), 90);
        // One second to settle first, then ten seconds in which the horse may drift by less than
        // half a unit.
        Frames(30);
        const Vec3 at = horse->object->Position();
        Frames(300);
        EXPECT_LT(Distance(at, horse->object->Position()), 0.5f) << horse->object->name;
    }
}

TEST_F(Riding, OneRidesWhereOneLooksThroughTheRidersEyes) {
    const Object& horse = *Mount().object;
    // The steps must come in this order: the camera's button is on the third tab, and the panel
    // has to close before the ride.
    Press("PoseMode");
    Click("edit.tab.3");
    Click("edit.camera.eyes");
    Click("close");
    const Object& eye = *System().cameras->m_CameraController->object;
    const Object& head = *Player().Get<Animator>()->Bone(HumanBone::LeftEye);
    for (const float yaw : {90.f, 180.f}) {
        Look(yaw);
        game.input.SetAxis("Vertical", 1);
        // Two seconds for turning into the new direction. Only the 20 frames after them are
        // measured, or the bend would spoil the heading.
        Frames(60);
        const Vec3 start = Player().Position();
        Frames(20);
        game.input.SetAxis("Vertical", 0);
        // A dot product of 0.9 allows about 26 degrees between the way ridden and the way the eyes
        // look. Height is taken out first.
        EXPECT_GT(Dot(Normalize(Level(Player().Position() - start)), eye.Forward()), 0.9f) << yaw;
        EXPECT_LT(Distance(eye.Position(), head.Position()), 0.4f) << yaw;
        const MeshRenderer& hide = *horse.Get<Animator>()->Body;
        EXPECT_LT(hide.Override().Number("_Fade"), 0.2f) << "rides on nothing";
    }
}

TEST_F(Riding, ByGamepad) {
    Pad pad(game);
    const RideableObject& horse = GoToHorse();
    pad.Tap(SDL_CONTROLLER_BUTTON_X);
    // LiveUntil steps with the fixture's Frames, while here the pad's own have to run, so the wait
    // of 8 seconds is written out.
    for (int i = 0; i < 240 && !Rides(); ++i) pad.Frames(1);
    ASSERT_TRUE(Rides());
    pad.HoldStick(0.5f);
    pad.Frames(60);
    // Half the stick should give something between 0.9 and 1.9, and the whole stick with the
    // shoulder button more than 6.
    EXPECT_NEAR(horse.Speed(), 1.4f, 0.5f) << "walks";
    pad.HoldStick(1);
    pad.Hold(SDL_CONTROLLER_BUTTON_LEFTSHOULDER);
    pad.Frames(60);
    EXPECT_GT(horse.Speed(), 6);
    pad.Tap(SDL_CONTROLLER_BUTTON_A);
    // Four frames after the button the horse must already be in the air. The paddock lies at
    // height 0, so y is the height of the jump.
    pad.Frames(4);
    EXPECT_GT(horse.object->Position().y, 0.4f) << "jumps";
    pad.HoldStick(0);
    pad.Hold(SDL_CONTROLLER_BUTTON_LEFTSHOULDER, false);
    pad.Tap(SDL_CONTROLLER_BUTTON_X);
    for (int i = 0; i < 240 && !Stands(); ++i) pad.Frames(1);
    EXPECT_TRUE(Stands());
}

TEST_F(Riding, AHorseStandsStillWhileItsRiderGetsOff) {
    const Object& horse = *Mount().object;
    const float way = horse.Angles().y;
    Press("Action");
    EXPECT_TRUE(LiveUntil(8, Stands));
    // Goes on a little after the rider is down, as a jerk could also come when the horse is left
    // to itself.
    Frames(10);
    // The difference is wrapped, so a turn from 359 to 1 degree counts as 2 and not as 358.
    EXPECT_NEAR(WrappedAngle(horse.Angles().y - way), 0, 5) << "it jerks aside";
}

TEST_F(Riding, TheHorseGoesOnWhereWalkersWait) {
    const Vec3 from = GoToHorse().object->Position();
    // The zone lies around the horse and is 8 wide each way, so its corners are about 5.7 from the
    // middle. Being more than 6 away means that the horse has really left it.
    AddZone(game.world.Add("Kerb", from), "Before the street", {0, 1, 0}, {8, 2, 8})
        .Add<StopArea>();
    const RideableObject& horse = Mount();
    game.input.SetAxis("Vertical", 1);
    EXPECT_TRUE(LiveUntil(6, [&] { return Distance(horse.object->Position(), from) > 6; }));
}

TEST_F(Riding, JumpsALowFenceAndStopsBeforeAWall) {
    RideableObject& horse = Mount();
    horse.object->Get<CharacterController>()->SetPosition({196, 0, 36});
    Look(90); // the rails, and a hedge behind them
    Frames(10);
    game.input.SetAxis("Boost", 1);
    game.input.SetAxis("Vertical", 1);
    float highest = 0;
    EXPECT_TRUE(LiveUntil(8,
                          [&] {
                              // The peak has to be gathered on the way, because the horse is down
                              // again when it passes 227.5. Together they show that it got to the
                              // other side and did so by jumping.
                              highest = std::max(highest, horse.object->Position().y);
                              return Player().Position().x > 227.5f;
                          }))
        << "stops at " << Player().Position().x;
    EXPECT_GT(highest, 0.8f);
    // Both axes are still held at 1, so the horse goes on at a gallop from the new place. After 8
    // seconds against the wall it may move no more than 0.4 in a second.
    horse.object->Get<CharacterController>()->SetPosition({82, 0, 40});
    Look(0); // the school
    Frames(30 * 8);
    const Vec3 before = Player().Position();
    Frames(30);
    EXPECT_LT(Distance(before, Player().Position()), 0.4f);
    EXPECT_EQ(FaultsIn(game, -21, 200), std::vector<std::string>{});
}

TEST_F(Riding, BelowACeilingTheRidersHeadStaysInTheRoom) {
    Mount().object->Get<CharacterController>()->SetPosition({82, 0.9f, 92}); // the school's hall
    Frames(15);
    const Object& head = *Player().Get<CharacterStatus>()->Headtrm;
    const auto ceiling =
        game.physics.Raycast(head.Position(), {0, 1, 0}, 3, {.mask = Layer::kGround});
    // Without a ceiling within 3 above the head there would be nothing to measure the jump
    // against.
    ASSERT_TRUE(ceiling);
    const float before = head.Position().y;
    float highest = before;
    Press("Jump");
    for (int i = 0; i < 30; ++i) {
        Frames(1);
        highest = std::max(highest, head.Position().y);
    }
    // The lower limit proves that there was a jump at all. The upper one leaves a quarter of a
    // unit between the head's own point and the ceiling.
    EXPECT_GT(highest, before + 0.2f);
    EXPECT_LT(highest, ceiling->point.y - 0.25f);
}

TEST_F(Riding, InTheStudiosFrozenTimeOneGetsOffTheHorse) {
    Mount();
    Press("PoseMode");
    Click("edit.freeze");
    EXPECT_EQ(game.time.Scale, 0);
    Press("Action");
    // LiveUntil counts frames and not the game's time, so it comes to an end in frozen time too.
    EXPECT_TRUE(LiveUntil(8, Stands));
    // Time may run for as long as getting off takes, but the freeze chosen in the studio has to be
    // back afterwards.
    EXPECT_TRUE(LiveUntil(8, [&] { return game.time.Scale == 0; }));
}

// On slopes, beside fences and hedges, in the street.
TEST_F(Riding, TheHorseSwimsWithItsRider) {
    Mount();
    auto& horse = *Rider().m_RideableObject->object->Get<CharacterController>();
    horse.SetPosition({60, -2.2f, -270});
    horse.SetRotation(Turned({0, 180, 0}));
    // The horse was moved far away and goes where the camera looks, so the camera is brought along
    // at once instead of following over some frames.
    System().cameras->m_CameraController->ImmediatePosition();
    Frames(10);
    Walk(14);
    EXPECT_TRUE(Rides());
    EXPECT_LT(Player().Position().z, -280);
    EXPECT_GT(Player().Position().y, -2.9f) << "the water reaches to the saddle";
    Press("Action");
    // Waits for a fixed time and not for Stands, which asks for ground under the feet and there is
    // none in the water.
    Frames(90);
    EXPECT_TRUE(Player().Get<Swim>()->IsSwimming());
    EXPECT_EQ(LogTotal().warnings, 0) << "animals have no strokes of their own";
}

TEST_F(Riding, OneGetsOnAndOffAnywhere) {
    RideableObject& horse = GoToHorse();
    // The fixed seed gives the same places in every run, so a failure can be repeated. The trace
    // names the place.
    Random chance(3);
    const Vec3 kAround[] = {
        {150, 0, 59}, {82, 0, -60}, {-230, 18, 270}, {290, 6, -160}, {-8, 0, -54}};
    for (int i = 0; i < 40; ++i) {
        // Eight tries for each of the five areas. A try that finds nowhere to walk within 25 is
        // passed over.
        const auto place = game.navigation.RandomAround(kAround[i % 5], 25, chance);
        if (!place) continue;
        SCOPED_TRACE(std::to_string(place->x) + " " + std::to_string(place->z));
        auto& body = *horse.object->Get<CharacterController>();
        body.SetPosition(*place);
        body.SetRotation(Turned({0, chance.Range(0.f, 360.f), 0}));
        // Sides alternate while the areas repeat every five tries, so each area gets both: the
        // first one has -1.2 at i = 0 and 1.2 at i = 5.
        const float side = i % 2 ? 1.2f : -1.2f;
        auto& rider = *Player().Get<CharacterController>();
        // Takes the nearest walkable point beside the horse, and the horse's own place if there is
        // none within 3.
        rider.SetPosition(
            game.navigation.Nearest(horse.object->ToWorld({side, 0, 0}), 3).value_or(*place));
        // Names the horse directly instead of pressing the button, which depends on what else is
        // near at a random place.
        Rider().SetRideableObject(&horse);
        Rider().StartAbility();
        ASSERT_TRUE(LiveUntil(10, Rides));
        Press("Action");
        ASSERT_TRUE(LiveUntil(10, Stands));
        Frames(20);
        const Vec3 at = Player().Position();
        EXPECT_LT(Distance(at, horse.object->Position()), 3.5f);
        const Query solid{.mask = Layer::kGround, .ignore = &Player()};
        // Nothing solid may be in the player's body, which a thin capsule around the chest tells.
        EXPECT_TRUE(game.physics.OverlapCapsule(at + Vec3{0, 1.1f, 0}, 0.15f, 1, solid).empty());
        // There must be ground as well: the ray starts 0.6 up and is 1 long, so it reaches 0.4
        // below the feet.
        EXPECT_TRUE(game.physics.Raycast(at + Vec3{0, 0.6f, 0}, {0, -1, 0}, 1, solid));
    }
}

TEST_F(Riding, EverybodyGetsOffOntoTheGroundAndNotOntoATableNearby) {
    constexpr Vec3 kField{75, 0, 222};
    Object& mate = *System().ChangeCharacter[0];
    mate.Get<CharacterController>()->SetPosition(Player().ToWorld({1, 0, 1}));
    DefendStart(*mate.Get<CharacterAI>(), Player(), true);
    const Object& horse = *Mount().object;
    // The friend has to be seated before the horse is moved, or there would be only one rider to
    // get off.
    EXPECT_TRUE(LiveUntil(4, [&] { return mate.Get<Sit>()->SatOnFlag; }));
    horse.Get<CharacterController>()->SetPosition(kField);
    Frames(10);
    // The tables are placed from the horse's new position. Each is 1.6 wide and 2 to the side, so
    // it begins 1.2 from the horse's middle, and its top is at 0.7.
    for (const float side : {-2.f, 2.f})
        game.world.Add("Table", horse.ToWorld(Vec3{side, 0.35f, 0})).Add<BoxCollider>().Size = {
            1.6f, 0.7f, 1.6f};
    Press("Action");
    EXPECT_TRUE(LiveUntil(8, Stands));
    EXPECT_TRUE(LiveUntil(4, [&] { return !mate.Get<Sit>()->m_Active; }));
    for (const Object* one : {&Player(), &mate}) {
        // Within 0.1 of the ground, which rules out the table top, and still close to the horse.
        EXPECT_NEAR(one->Position().y, 0, 0.1f) << one->name;
        EXPECT_LT(Distance(one->Position(), horse.Position()), 1.8f) << one->name;
    }
}

TEST_F(Riding, AFriendComesAlongOnTheSameHorse) {
    Object& mate = *System().ChangeCharacter[0];
    mate.SetActive(true);
    mate.Get<CharacterController>()->SetPosition(Player().ToWorld({1, 0, 1}));
    DefendStart(*mate.Get<CharacterAI>(), Player(), true);
    Frames(30);
    const RideableObject& horse = Mount();
    const Sit& sit = *mate.Get<Sit>();
    Frames(60);
    ASSERT_EQ(sit.m_SitObject.Get(), horse.Pillion());
    Look(90);
    Walk(4);
    EXPECT_LT(Distance(mate.Position(), Player().Position()), 1);
    Press("Action");
    EXPECT_TRUE(LiveUntil(8, Stands));
    // The friend gets just one second, since both are meant to get off together.
    EXPECT_TRUE(LiveUntil(1, [&] { return !sit.m_Active; }));
    // Height is left out, so that somebody right above the saddle does not count as standing
    // beside the horse.
    const Vec3 beside = Level(mate.Position() - horse.object->Position());
    EXPECT_GT(Length(beside), 0.7f) << "stands in the horse";
    Frames(60);
    EXPECT_LT(mate.Position().y, 0.2f);
}

// One carries the player, the other one walks beside it.
TEST_F(Riding, HorsesThatComeAlongStayOnTheGroundAndDoSoAfterTheRideToo) {
    constexpr Vec3 kStreet{82, 0, -60};
    const std::vector<RideableObject*> horses = game.world.FindAll<RideableObject>();
    ASSERT_GE(horses.size(), 2);
    // Both horses are made to follow the player, and Mount then takes the nearest of them. The
    // ridden one must not mix up following with carrying.
    for (const RideableObject* one : horses)
        DefendStart(*one->object->Get<CharacterAI>(), Player(), true);
    Frames(90);
    const Object& horse = *Mount().object;
    Frames(90);
    for (const RideableObject* one : horses) EXPECT_NEAR(one->object->Position().y, 0, 0.1f);
    Rider().m_RideableObject->object->Get<CharacterController>()->SetPosition(kStreet);
    Press("Action");
    EXPECT_TRUE(LiveUntil(8, Stands));
    // Moves the player 12 away from the horse just left. It gets within 4 only by coming after, so
    // following has outlived the ride.
    Put(kStreet + Vec3{12, 0, 0}, 90);
    EXPECT_TRUE(LiveUntil(12, [&] { return Distance(horse.Position(), Player().Position()) < 4; }));
}

TEST_F(Riding, NeitherGiantsNorTwoAtOnceRide) {
    RideableObject& horse = GoToHorse();
    Object& boy = *System().ChangeCharacter[0];
    boy.SetActive(true);
    boy.Get<CharacterController>()->SetPosition(Player().ToWorld({2, 0, 2}));
    boy.Get<Ride>()->SetRideableObject(&horse);
    boy.Get<Ride>()->StartAbility();
    EXPECT_TRUE(LiveUntil(12, [&] { return boy.Get<Ride>()->m_RideID == Ride::RideID::Ride; }));
    Rider().SetRideableObject(&horse);
    EXPECT_FALSE(Rider().CanStartAbility());
    boy.Get<Ride>()->StopAbility(true);
    // Permission in between shows that the first refusal was due to the other rider, and that the
    // next one is due to size alone.
    EXPECT_TRUE(Rider().CanStartAbility());
    Player().SetLocalScale(Vec3{4});
    EXPECT_FALSE(Rider().CanStartAbility());
}

TEST_F(Riding, WhateverHappensOnHorsebackEndsWell) {
    const int first = System().m_CharaNum;
    // Each moment says whether a ride that is under way should still go on 8 seconds later. Those
    // that leave goesOn out, the journey and the blow, end it.
    const struct {
        const char* what;
        std::function<void()> happen;
        bool goesOn = false;
    } kMoments[] = {
        {"a journey", [] { System().menus->WarpHome(); }},
        {"another takes the lead for a while",
         [&] {
             System().ChangeSelectCharacter(0, true);
             Frames(60);
             System().ChangeSelectCharacter(first, true);
         },
         true},
        {"other clothes",
         [] { CharacterBaseManager::Instance()->ChangeCloth(Player(), Cloth::Gym); }, true},
        {"a blow", [] { Player().Get<RagdollGenerater>()->RagdollON(3); }},
        {"a save", [] { SaveGameManager::Instance()->Save(0, true); }, true},
        {"hours pass", [] { System().menus->NextTime(); }, true},
        {"the jet pack's button, which is for people on foot",
         [&] {
             Press("JetPack");
             Frames(60), Press("JetPack");
         },
         true},
    };
    // Everything happens once in the saddle and once 40 frames after the button, in the middle of
    // climbing.
    for (const bool isClimbing : {false, true})
        for (const auto& [what, happen, goesOn] : kMoments) {
            SCOPED_TRACE(std::string(what) + (isClimbing ? ", getting on" : ""));
            // The moment before may have left another place behind, so each one starts again from
            // the first character at the paddock.
            System().ChangeSelectCharacter(first, true);
            Put(kPaddock, 90);
            Frames(60);
            if (isClimbing)
                GoToHorse(), Press("Action"), Frames(40);
            else
                Mount();
            // A Ref and not a plain pointer, because the horse may be gone after what happens. The
            // check further down allows for that.
            const Ref<RideableObject> horse = Rider().m_RideableObject;
            ASSERT_TRUE(horse);
            happen();
            Frames(30 * 8);
            // How a climb ends is left open. Only a finished ride has to match goesOn.
            EXPECT_TRUE(isClimbing || Rides() == goesOn);
            // Pressed only during a ride, since on foot beside the horse the same button would
            // start a new one.
            if (Rider().m_Active) Press("Action");
            EXPECT_TRUE(LiveUntil(8, Stands));
            EXPECT_FALSE(horse && horse->isRiding);
            EXPECT_EQ(FaultsIn(game, -21, 200), std::vector<std::string>{});
            const Vec3 from = Player().Position();
            // Standing is not enough: a second of walking shows that the player is in control
            // again.
            Walk(1);
            EXPECT_GT(Distance(Player().Position(), from), 0.7f);
        }
}
