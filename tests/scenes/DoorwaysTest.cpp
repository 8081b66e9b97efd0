/*
 * Plays the town's doors, ramps, stairs and lift through simulated input and checks where the
 * player ends up and what the doors do. The first fixture places the player, holds the movement
 * axis for a time and answers questions by clicking. LiftTest builds on it: a test calls the car
 * from a landing, waits until evDoorOutside is empty, walks in, chooses a floor and rides. Most
 * positions there are measured in a landing's own space, where a z above zero is outside the car.
 * Order matters, since walking in before the doors have opened leaves the player on the landing.
 */
#include "LookingRound.h"
#include "Town.h"
#include "conversation/contact/HoldHandsIKManager.h"
#include "core/places/TownMap.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/models/Opening.h"
#include "npc/CharacterAI.h"
#include "npc/following/Following.h"
#include "world/doors/DoorOpen.h"
#include "world/lift/EV.h"

#include <set>

namespace {

class DoorwaysTest : public TownTest {
protected:
    Object& Player() { return *System().m_Character; }
    void Stand(Vec3 place, float yaw) {
        Live(0.4f); // until the last run is over
        Player().Get<CharacterController>()->SetRotation(Turned({0, yaw, 0}));
        Player().Get<CharacterController>()->SetPosition(place);
        game.world.FindFirst<CameraController>()->ImmediatePosition();
        Live(0.3f);
    }
    // No time passes after the axis goes back to zero, so Run calls in a row act as one unbroken
    // run. Walk adds the pause in which the player comes to rest.
    void Run(float ahead, float seconds) {
        game.input.SetAxis("Vertical", ahead);
        Live(seconds);
        game.input.SetAxis("Vertical", 0);
    }
    void Walk(float ahead, float seconds) {
        Run(ahead, seconds);
        Live(0.3f);
    }
    void Choose(int answer) {
        Press("Action");
        Click("answer" + std::to_string(answer));
    }
    // The id must belong to an existing Opening, as the result of the search is dereferenced
    // straight away.
    Opening& Mover(std::string_view id) {
        const auto all = game.world.FindAll<Opening>();
        return **std::ranges::find(all, id, &Opening::Id);
    }
};

TEST_F(DoorwaysTest, WhoRunsAtADoorOrAGateFindsItOpen) {
    game.JumpTo("Mon 22:00");
    Live(4);
    game.input.Press("Boost");
    // The number is the starting distance along the door's own z axis; a negative one starts on
    // the other side and needs no half turn.
    const std::pair<const char*, float> ways[] = {
        {"Door konbini front 0", 3}, {"Door home_a front 0", 3}, {"Door school front 0", 3},
        {"Door sento front 0", 3},   {"Castle gate", 8},         {"Gate school_fence 0", -6}};
    for (const auto& [id, from] : ways) {
        const Opening& leaves = Mover(id);
        const Object& door = *leaves.object;
        Stand(door.ToWorld(Vec3{0, 0.3f, from}), door.Angles().y + (from > 0 ? 180.f : 0.f));
        EXPECT_TRUE(leaves.IsShut()) << id;
        // Multiplying by the start makes the value positive on the near side whichever side that
        // is: it begins at 3 * 3 = 9 or -6 * -6 = 36 and reaches 0 at the threshold.
        const auto before = [&, from = from] { return door.ToLocal(Player().Position()).z * from; };
        for (int i = 0; i < 200 && before() > 0; ++i) Run(1, 0.02f);
        EXPECT_LE(before(), 0) << id;
        EXPECT_GT(leaves.Share(), 0.9f) << id;
        // Still being fast at the threshold shows that the leaves opened in time and did not hold
        // the runner up.
        EXPECT_GT(Length(Player().Get<CharacterController>()->Velocity()), 4) << id;
    }
}

TEST_F(DoorwaysTest, AHouseIsEnteredByItsDoorAlone) {
    Stand({42, 0.1f, -56}, 0); // before the front of home B, with no room behind
    Walk(1, 2);
    EXPECT_LT(Player().Position().z, -54.2f);
}

TEST_F(DoorwaysTest, NothingStandsInADoorway) {
    for (const Opening* leaves : game.world.FindAll<Opening>()) {
        const Object& door = *leaves->object;
        // Compares by the order of the enumerators, so a new kind placed after AutomaticDoor is
        // skipped here.
        if (!door.Get<DoorOpen>() || leaves->Kind > art::town::Mover::AutomaticDoor) continue;
        EXPECT_TRUE(game.physics
                        .OverlapBox(door.ToWorld(Vec3{0, 1, 0}), {0.7f, 1.4f, 1.2f},
                                    door.Rotation(), {.mask = Layer::kGround, .ignore = &door})
                        .empty())
            << leaves->Id;
    }
}

TEST_F(DoorwaysTest, ARampIsEnteredFromItsSidesToo) {
    // The first entry spells out std::pair so that the plain braces after it can take on its type.
    for (const auto& [beside, yaw] : {std::pair{Vec3{77.2f, 0.1f, 104.3f}, 90.f},
                                      {{86.8f, 0.1f, 104.3f}, 270},
                                      {{34.8f, 0.1f, 104.3f}, 90},
                                      {{40.8f, 0.1f, 138.7f}, 90}}) {
        Stand(beside, yaw);
        Walk(1, 1);
        EXPECT_GT(Player().Position().y, 0.3f) << beside.x << ", " << beside.z;
    }
}

TEST_F(DoorwaysTest, NobodyIsPressedIntoTheFloorBelowStairs) {
    for (const auto& [before, yaw] : {std::pair{Vec3{123, 0.8f, 96}, 180.f},
                                      {{47.5f, 0.35f, -51.5f}, 90},
                                      {{78, 0.35f, -109.6f}, 270}}) {
        Stand(before, yaw);
        Walk(1, 3);
        // Each walk should end at the height it began at, so both sinking into the floor and being
        // lifted fail.
        EXPECT_NEAR(Player().Position().y, before.y, 0.05f) << before.x << ", " << before.z;
    }
}

TEST_F(DoorwaysTest, AShopCurtainPartsAndFallsBack) {
    Object& curtain = *Mover("Door sento front 0").object->Child("Shop curtain");
    // Zero when the flap hangs straight, and 1 - cos(a) when it is swung by the angle a; 0.2 is
    // about 37 degrees.
    const auto lifted = [&] { return 1 - curtain.Below("Flap1")->Up().y; };
    Stand(curtain.ToWorld(Vec3{0, 0, 0.6f}), 180);
    Live(0.5f);
    EXPECT_GT(lifted(), 0.2f);
    Walk(1, 1);
    Live(2.5f);
    EXPECT_NEAR(lifted(), 0, 0.001f);
    EXPECT_FALSE(curtain.GetBelow<Animator>()->IsEnabled());
}

class LiftTest : public DoorwaysTest {
protected:
    void StandAt(const EVdoor& landing) { Stand(landing.object->ToWorld(Vec3{0, 0.05f, 1}), 0); }
    // Positive on the landing, about zero in the doorway and negative inside the car.
    float Outside(const EVdoor& landing) { return landing.object->ToLocal(Player().Position()).z; }
    // Gives up after 20 seconds without failing, so the checks that follow have to notice a car
    // that never came. The extra second leaves time after evDoorOutside has been emptied.
    void Wait() {
        for (int i = 0; i < 40 && lift.evDoorOutside; ++i) Live(0.5f);
        Live(1);
    }

    EV& lift = *game.world.FindFirst<EV>();
    EVdoor &ground = *lift.evDoors.front(), &roof = *lift.evDoors.back();
};

TEST_F(LiftTest, TakesThePlayerToEveryFloor) {
    const Object& eye = *game.world.FindFirst<CameraController>()->object;
    StandAt(ground);
    // At the landing the second answer does not call the car, so walking on must end at the shut
    // doors.
    Choose(2);
    Walk(1, 1);
    EXPECT_GT(Outside(ground), 0) << "the doors stay shut";
    Choose(1);
    Wait();
    // Goes up twice and then down twice, so each lamp is seen both lit and dark. Every round ends
    // on the landing of its goal, from where the next one walks into the car again.
    for (const int answer : {2, 4, 3, 1}) {
        // Answers count from 1 and the doors from 0, so answer 4 is evDoors[3].
        const EVdoor& goal = *lift.evDoors[size_t(answer - 1)];
        const int from = lift.NowFloor;
        Walk(1, 1.2f);
        Choose(answer);
        EXPECT_EQ(lift.LightUp->IsActive(), goal.Floor > from);
        EXPECT_EQ(lift.LightDown->IsActive(), goal.Floor < from);
        Live(1);
        std::set<int> shown;
        for (int i = 0; i < 200 && lift.evDoorOutside; ++i) {
            Run(1, 0.1f); // against the door
            EXPECT_GT(eye.Position().y, Player().Position().y + 1) << "the camera rides along";
            // The light moves 0.064 along z for each floor, so 0.128 gives 1 + 2 = 3. The set
            // keeps each number once, and a ride over two floors has to show at least two.
            shown.insert(1 + int(std::round(ground.LightFloor->LocalPosition().z / 0.064f)));
        }
        EXPECT_GE(std::ssize(shown), std::abs(goal.Floor - from));
        EXPECT_EQ(lift.NowFloor, goal.Floor);
        EXPECT_FALSE(lift.LightUp->IsActive() || lift.LightDown->IsActive());
        Walk(1, 0.7f);
        EXPECT_GT(Outside(goal), 0.5f) << "straight ahead";
        EXPECT_NEAR(Player().Position().y, goal.object->Position().y, 0.1f);
        StandAt(goal);
    }
}

TEST_F(LiftTest, ShowsThePlayerDuringTheRideAndThenTheWayOut) {
    StandAt(ground);
    Choose(1);
    Wait();
    Walk(1, 1.2f);
    Choose(4);
    LookingRound look(game);
    for (int i = 0; i < 200 && lift.evDoorOutside; ++i) look.Run(0.1f);
    EXPECT_EQ(lift.NowFloor, roof.Floor);
    EXPECT_LE(look.Longest(), 1);
    const Object& eye = *game.world.FindFirst<CameraController>()->object;
    // Allows the camera about 37 degrees off the lift's forward direction.
    EXPECT_GT(Dot(eye.Forward(), lift.object->Forward()), 0.8f) << "hides the way out";
}

TEST_F(LiftTest, NobodyFallsIntoTheShaftOrIsShutIn) {
    StandAt(roof);
    Choose(1);
    EXPECT_TRUE(roof.LightDown->IsActive());
    Walk(1, 3);
    EXPECT_GT(Outside(roof), 0) << "the car is still far below";
    Wait();
    EXPECT_FALSE(roof.LightDown->IsActive());

    Walk(1, 1);
    Press("Action");
    // Leaves the question with the Back key instead of an answer, after which the car's door and
    // the landing's must both stay open.
    game.layers.Push(ui::Key::Back, ui::Device::Keyboard);
    Live(2);
    EXPECT_TRUE(lift.doorOpen->Open && roof.DoorOutside->Open) << "no floor was chosen";

    Stand(roof.object->Position(), 0);
    // Called away from below while the player stands right in the doorway; the car may leave only
    // after the step back onto the landing. The last walk then meets shut doors instead of an
    // empty shaft.
    ground.EVcall();
    Live(8);
    EXPECT_NEAR(lift.object->Position().y, 77, 0.01f) << "somebody stands in the doorway";
    Walk(-1, 0.5f);
    Live(2);
    Walk(1, 2);
    EXPECT_LT(lift.object->Position().y, 70);
    EXPECT_GT(Outside(roof), 0);
}

TEST_F(LiftTest, AFriendInTheDoorwayStepsInRidesAlongAndGetsOut) {
    auto& mate = *System().ChangeCharacter[0]->Get<CharacterAI>();
    StandAt(ground);
    Choose(1);
    Wait();
    Walk(1, 1.4f);
    DefendStart(mate, Player(), true);
    mate.Wait();
    // Multiplying by {1, 0, 1} drops the height, so the goal is in the middle of the threshold at
    // the level of the car's origin.
    mate.MoveWithNavMesh(lift.object->ToWorld(lift.Threshold.Center() * Vec3{1, 0, 1}));
    Live(0.3f);
    Choose(4);
    Wait();
    EXPECT_EQ(lift.NowFloor, roof.Floor);
    EXPECT_NEAR(mate.object->Position().y, Player().Position().y, 0.1f);

    // The mate was told to wait before the ride, so following is started anew for the way out.
    DefendStart(mate, Player(), true);
    Walk(1, 1.5f);
    Live(3);
    EXPECT_GT(roof.object->ToLocal(mate.object->Position()).z, 0) << "and gets out";
}

TEST_F(LiftTest, WhoeverIsLedByTheHandStandsBesideThePlayerAllTheWayUp) {
    Object& mate = *System().ChangeCharacter[0];
    Stand(ground.object->ToWorld(Vec3{0, 0.05f, 5}), 0);
    mate.Get<CharacterController>()->SetPosition(Player().ToWorld({0.5f, 0, 0}));
    HoldHandsIKManager::Instance()->SetHoldHands(Player(), mate);
    Walk(1, 2);
    Choose(1);
    Wait();
    Walk(1, 1.2f);
    Choose(4);
    Live(2);
    float apart = 0;
    for (int i = 0; i < 200 && lift.evDoorOutside; ++i) {
        Live(0.1f);
        // Keeps the largest difference in height of the whole ride, so even a short lag fails and
        // not just a wrong end.
        apart = std::max(apart, std::abs(mate.Position().y - Player().Position().y));
    }
    EXPECT_LT(apart, 0.05f) << "neither left below nor sunk into the floor";
    EXPECT_EQ(lift.NowFloor, roof.Floor);
    Walk(1, 1.5f);
    EXPECT_GT(roof.object->ToLocal(mate.Position()).z, 0) << "gets out";
    EXPECT_TRUE(mate.Get<CharacterAI>()->isHoldHands);
}

TEST_F(LiftTest, NobodyIsLeftInTheShaft) {
    Object& girl = Player();
    const float health = girl.Get<Health>()->m_CurrentHealth;
    const int self = System().m_CharaNum;
    StandAt(ground);
    Choose(1);
    Wait();
    Walk(1, 1.2f);
    Choose(4);
    Live(6);
    // Makes sure that the car is under way before another character is chosen, as the test is
    // about a change in mid-ride.
    ASSERT_GT(girl.Position().y, 10);
    System().ChangeSelectCharacter(self == 0 ? 1 : 0, true);
    Live(3);
    System().ChangeSelectCharacter(self, true);
    Wait();
    EXPECT_GT(girl.Position().y, 30) << "whoever rides on when another is played";

    for (const float height : {0.1f, 8.f, 35.f, 60.f}) { // as after loading
        // Takes x and z from the car and puts the height in place of its own, which gives points
        // at four levels of the shaft. Within a second the player must be out of it and on firm
        // ground.
        Stand(lift.object->Position() * Vec3{1, 0, 1} + Vec3{0, height, 0}, 0);
        Live(1);
        EXPECT_FALSE(IsPlayerIn("TowerLift")) << height;
        EXPECT_TRUE(girl.Get<CharacterController>()->m_Grounded) << height;
    }
    // Compared exactly, so neither the ride nor the way out of the shaft may cost any health.
    EXPECT_EQ(girl.Get<Health>()->m_CurrentHealth, health);
}

} // namespace
