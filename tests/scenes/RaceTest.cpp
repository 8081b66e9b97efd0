/*
 * Plays the race scene through the same input a player uses and checks the outcome on the cars,
 * the characters and the race manager. The fixture loads the scene; tests of the race itself then
 * wait 150 frames for the countdown to pass, while those in the paddock first get out of the car.
 * Time advances only through the calls that run frames, so input set between them lasts until it
 * is changed. The last two tests need no scene and call the lap counting and the path smoothing
 * directly.
 */
#include "Playing.h"
#include "RacePlayer.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/controls/Controls.h"
#include "engine/objects/Scenes.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/camera/CameraController.h"
#include "kit/vehicles/VehicleController.h"
#include "scenes/Content.h"
#include "vehicles/agents/AICarDriver.h"
#include "vehicles/bikes/BikeControl.h"
#include "vehicles/fleet/CarManager.h"
#include "vehicles/karts/CarRide.h"
#include "vehicles/race/RaceEndPanel.h"
#include "vehicles/race/SmoothPath.h"

#include <map>

namespace {

class RaceTest : public PlayingTest {
protected:
    // The body runs after the members below have been built, so the content is there before the
    // scene is loaded.
    RaceTest() {
        game.scenes.Load("race");
        Frames(2);
    }
    // Asked for at each call and not kept, as a test may start the race anew.
    AgentRaceManager& Race() { return *AgentRaceManager::Instance(); }

    Content content{game};
    RacePlayer driver;
};

TEST_F(RaceTest, EverybodyFinishesCloselyBehindTheFirst) {
    constexpr float kFrame = 1 / 30.f;
    EXPECT_FALSE(Race().IsRaceInitiated()) << "before the countdown";
    Frames(150);
    ASSERT_EQ(Race().AgentsInOrder().size(), 7u);
    EXPECT_EQ(Race().PlayersPlace(), 7);
    // Seconds without movement, by agent ID, because a racer's place in the order changes during
    // the race.
    std::map<int, float> stands;
    std::vector<float> times; // of the computer's drivers
    // Ends with the race or after 200 seconds; the checks on the times below then tell which it
    // was.
    for (float t = 0; t < 200 && !Race().IsRaceConcluded(); t += kFrame) {
        if (!Race().HasPlayerFinished()) driver.Steer(game.input);
        Frames(1);
        size_t finished = 0;
        for (const auto& racer : Race().AgentsInOrder()) {
            const bool moves = Length(racer.myAgentController->velocity) > 1;
            float& still = stands[racer.agentID];
            // One frame of movement sets it back to zero, so only standing for six seconds on end,
            // about 180 frames, counts as stuck.
            still = moves ? 0 : still + kFrame;
            ASSERT_LT(still, 6) << racer.agentsName << " is stuck";
            // Counts the computer's drivers who are through. The list is then filled up to that
            // number with the present time, so two who finish in the same frame get the same entry
            // twice.
            finished += racer.finished && racer.agentID != Race().HumanID();
        }
        while (times.size() < finished) times.push_back(t);
    }
    ASSERT_EQ(times.size(), 6u);
    // The times were added in rising order, so front is the first and back the last: after a
    // winner at 100 seconds the last has to be in before 120.
    EXPECT_LT(times.back(), times.front() * 1.2f);
    EXPECT_TRUE(Race().HasPlayerFinished());
    for (const auto& racer : Race().AgentsInOrder())
        EXPECT_TRUE(racer.myAgentController->object->GetBelow<CharacterStatus>(Among::All))
            << racer.agentsName << " has been thrown out";
    EXPECT_TRUE(CanClick("race.mixed"));
    RaceEndPanel::Instance()->Close();
    // Reports one more lap for the player, who has already finished. The panel closed just before
    // must not open again because of it.
    for (const auto& racer : Race().AgentsInOrder())
        if (racer.agentID == Race().HumanID()) Race().AgentFinishedTheLap(*racer.myAgentController);
    Frames(1);
    EXPECT_FALSE(CanClick("race.mixed")) << "whoever drives on has read it";
    RaceEndPanel::Instance()->Open();
    Frames(1);
    Click("race.mixed");
    // Fewer than the 150 frames a countdown is given elsewhere, so the new race is loaded but not
    // yet under way.
    Frames(90);
    EXPECT_FALSE(Race().IsRaceInitiated()) << "a new countdown";
    EXPECT_TRUE(VehicleOf(*System().m_Character));
}

TEST_F(RaceTest, BeforeACornerThePlayersCarSlowsDownToo) {
    Frames(150);
    Object& car = *VehicleOf(*System().m_Character);
    car.Get<VehicleController>()->PutAt({150, 0.1f, 341.6f}, Turned({0, 90, 0}));
    // 33 metres a second are about 119 km/h, far too fast for the bend ahead, and the gas stays
    // fully down.
    car.Get<RigidBody>()->SetVelocity(car.Forward() * 33);
    game.input.SetAxis("Gas", 1);
    while (car.Position().x < 232) Frames(1);
    // Times 3.6 turns metres a second into km/h. Anything from 40 to 52 passes, so the car has
    // braked against the player's gas.
    EXPECT_NEAR(car.Get<VehicleController>()->Speed() * 3.6f, 46, 6) << "in the curve";
}

TEST_F(RaceTest, WhoeverGetsOutStopsAndMayGoOn) {
    Frames(150);
    const Ref<Object> car = VehicleOf(*System().m_Character);
    ASSERT_TRUE(car);
    Press("Action");
    Frames(30);
    EXPECT_FALSE(VehicleOf(*System().m_Character));
    EXPECT_FALSE(car->Get<AICarDriver>()->IsEnabled()) << "it drives on without anybody";
    Press("Action");
    Frames(30);
    EXPECT_EQ(VehicleOf(*System().m_Character), car);
    EXPECT_TRUE(car->Get<AICarDriver>()->controlledByPlayer);
}

TEST_F(RaceTest, WhoeverFacesTheWrongWayIsTold) {
    Frames(150);
    const ui::Widget& sign = *game.layers.Find("wrong way");
    EXPECT_FALSE(sign.active);
    const Ref<Object> car = VehicleOf(*System().m_Character);
    // Turned by half a circle on the spot, so only the direction is wrong and not the place.
    car->Get<VehicleController>()->PutAt(car->Position(), car->Rotation() * Turned({0, 180, 0}));
    Frames(3);
    EXPECT_TRUE(sign.active);
    // The car still faces the wrong way; the sign has to go because its driver has left.
    Press("Action");
    Frames(30);
    EXPECT_FALSE(sign.active) << "nobody drives";
}

TEST_F(RaceTest, TheMotorbikeInThePaddockShowsItsSpeedAndIsRightedByAButton) {
    Object& player = *System().m_Character;
    Press("Action"); // out of the race
    Frames(40);
    Object& bike = *game.world.FindFirst<BikeControl>(Among::All)->object;
    player.Get<CharacterController>()->SetPosition(bike.ToWorld({1, 0, 0}));
    Frames(20);
    EXPECT_FALSE(System().controls->IsAvailable("RestBike"));
    Press("Action");
    Frames(20);
    ASSERT_EQ(VehicleOf(player), &bike);
    const Camera& lens = *game.visibility.Main();
    EXPECT_NEAR(lens.FieldOfView, 60, 0.1f);
    game.input.SetAxis("Gas", 1);
    Frames(60);
    game.input.SetAxis("Gas", 0);
    const float speed = bike.Get<BikeControl>()->speed;
    EXPECT_GT(speed, 30);
    // The view widens by a degree for every 10 of speed: at 40 it should be 64.
    EXPECT_NEAR(lens.FieldOfView, 60 + speed / 10, 0.5f);

    // Presses the button and takes an upward speed of more than 1 for a hop.
    const auto hops = [&] {
        Press("RestBike");
        return bike.Get<RigidBody>()->Velocity().y > 1;
    };
    EXPECT_TRUE(hops());
    Frames(40);
    EXPECT_FALSE(hops()) << "again so soon";
    // The second press came 40 frames after the hop and was refused; this one comes only 30 frames
    // after that. A refused press must therefore not start the waiting time anew.
    Frames(30);
    EXPECT_TRUE(hops());
    Press("Action");
    Frames(60);
    EXPECT_LT(lens.FieldOfView, 60) << "on foot";
}

TEST_F(RaceTest, AKartInThePaddockIsDrivenRoundAndLeft) {
    Object& player = *System().m_Character;
    Press("Action"); // out of the race
    Frames(40);
    Object& kart = *game.world.FindFirst<CarRideableObject>()->object;
    player.Get<CharacterController>()->SetPosition(kart.ToWorld({1.2f, 0, 0}));
    Frames(20);
    Press("Action");
    Frames(20);
    ASSERT_TRUE(player.Get<CarRide>()->m_Active);
    EXPECT_FALSE(System().controls->IsShown("Siren")) << "it has no horn";
    // Goes through the views to one whose height in the kart's own coordinates can be checked.
    for (int i = 0; i < 3; ++i) Press("CarCameraChange");
    const Vec3 lens = System().cameras->m_CameraController->object->Position();
    EXPECT_GT(kart.ToLocal(lens).y, 0.8f) << "from its driver's eyes one looks into it";
    const Vec3 start = kart.Position();
    game.input.SetAxis("Gas", 1);
    Frames(60);
    game.input.SetAxis("Steer", 1);
    Frames(60);
    EXPECT_GT(Distance(start, kart.Position()), 8);
    // 0.95 allows a tilt of about 18 degrees.
    EXPECT_GT(kart.Up().y, 0.95f) << "it has tipped over";

    // Stands across the kart's way, turned as the kart is. It is 20 wide, so the kart cannot
    // simply slip past its end.
    Object& wall = game.world.Add("Wall", kart.ToWorld({0, 1, 2.5f}), kart.Angles());
    wall.Add<BoxCollider>().Size = {20, 4, 1};
    game.input.SetAxis("Steer", 0);
    // The gas is still down from before, so the kart runs straight into the wall and is pressed
    // against it.
    Frames(45);
    const Vec3 nose = kart.Position();
    game.input.SetAxis("Steer", 1);
    Frames(150);
    EXPECT_GT(Distance(nose, kart.Position()), 2) << "it stands at the wall";
    game.input.SetAxis("Gas", 0);
    game.input.SetAxis("Steer", 0);
    Press("Action");
    Frames(60);
    EXPECT_FALSE(player.Get<CarRide>()->m_Active);
    EXPECT_FALSE(kart.Get<PlayerCar>()->IsEnabled());
}

// A racer turns back over the line, and comes again: that is no lap.
TEST(RaceManager, OnlyWholeLapsCount) {
    AgentRaceManager::AgentsInRaceInfos racer;
    int stillRacing = 4;
    // Reports 21 evenly spaced points with both ends included, as a car would pass them: from 0 to
    // 0.1 in steps of 0.005.
    const auto drive = [&](float from, float to) {
        for (int i = 0; i <= 20; ++i)
            racer.NewLapProgress(from + (to - from) * float(i) / 20, 0.2f);
    };
    // The grid lies just before the line, so this first crossing begins lap one and completes
    // none.
    drive(0.97f, 0.99f);
    racer.FinishTheLap(2, stillRacing, true); // the line is ahead of the grid
    EXPECT_EQ(racer.agentsLapNumber, 1);
    drive(0, 0.1f);
    drive(0.1f, 0);
    // Having gone back over the line, the racer is at the end of the track again. The next
    // crossing must not be taken for a finished lap.
    drive(0.99f, 0.9f);
    racer.FinishTheLap(2, stillRacing, true);
    EXPECT_EQ(racer.agentsLapNumber, 1);
    drive(0, 1);
    racer.FinishTheLap(2, stillRacing, true);
    EXPECT_EQ(racer.agentsLapNumber, 2);
}

TEST(SmoothPath, GoesThroughItsPoints) {
    const std::vector<Vec3> points = {{0, 0, 0}, {0, 0, 10}, {10, 0, 10}, {10, 0, 0}};
    // Eleven points for each stretch: the closed path has four stretches and so 44, the open one
    // three and so 33.
    EXPECT_EQ(SmoothPath(points, true).size(), 44u);
    EXPECT_EQ(SmoothPath(points, false).size(), 33u);
    EXPECT_LT(Distance(SmoothPath(points, false).back(), points.back()), 1e-4f);
    // Two points are too few to be smoothed and come back as they are.
    EXPECT_EQ(SmoothPath({{}, {1, 0, 0}}, true).size(), 2u);
}

} // namespace
