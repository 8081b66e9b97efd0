/*
 * Sends agents across small navigation meshes step by step and checks where they arrive, how they
 * turn and what status they report. Most tests use a fixture that hands a flat field to the game's
 * navigation before the test body runs; the body sets a destination and plays the game until a
 * condition holds or the seconds run out. A new destination stays pending until the game advances,
 * so path state is read after a step. Some tests move the object themselves, because the agent has
 * to go on from wherever it finds it.
 */
#include "Ground.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

namespace {

struct OnAField : testing::Test {
    // Both members are initialised before this body, though mesh is declared below it. The pointer
    // stays shared, so a test that calls mesh->Update changes the ground the agents walk on.
    OnAField() { game.navigation.SetMesh(mesh); }
    Game game;
    std::shared_ptr<NavMesh> mesh = std::make_shared<NavMesh>(Field(15));
};

// Three requests in three frames must leave one warning, not three. ForgetLog comes first because
// the count would otherwise include what earlier tests logged.
TEST(NavAgent, WithoutAMeshRequestsAreInvalidAndToldOnce) {
    Game game;
    ForgetLog();
    NavAgent& agent = Walker(game, {1, 0, 2});
    for (int i = 0; i < 3; ++i) {
        agent.SetDestination({5, 0, 5});
        game.Advance(0.1f);
    }
    EXPECT_EQ(LogTotal().warnings, 1);
    EXPECT_FALSE(agent.HasPath() || agent.IsPending() || agent.IsOnMesh() || agent.Warp({}));
    EXPECT_EQ(agent.PathStatus(), NavStatus::Invalid);
    EXPECT_EQ(agent.object->Position(), Vec3(1, 0, 2));
    EXPECT_EQ(game.navigation.PathBetween({}, {1, 0, 1}).status, NavStatus::Invalid);
    EXPECT_FALSE(game.navigation.RandomAround({}, 5, game.random));
}

TEST_F(OnAField, WalksThereAndStops) {
    NavAgent& agent = Walker(game, {0, 0, 0});
    agent.SetDestination({6, 0, 0});
    EXPECT_TRUE(agent.IsPending());
    game.Advance(0.05f);
    EXPECT_TRUE(agent.HasPath() && !agent.IsPending());
    EXPECT_NEAR(agent.RemainingDistance(), 6, 0.1f);
    EXPECT_TRUE(PlayUntil(game, 2, [&] { return agent.object->Position().x > 1.5f; }));
    EXPECT_NEAR(Length(agent.Velocity()), 1.4f, 0.01f);
    EXPECT_NEAR(agent.object->Angles().y, 90, 1);
    EXPECT_TRUE(PlayUntil(game, 5, [&] { return !agent.HasPath(); }));
    EXPECT_NEAR(agent.object->Position().x, 6, 0.12f);
    EXPECT_EQ(agent.PathStatus(), NavStatus::Complete);
    EXPECT_TRUE(PlayUntil(game, 1, [&] { return agent.Velocity() == Vec3{}; }));
}

TEST_F(OnAField, WhoFloatsStaysOnTheSurface) {
    NavAgent& agent = Walker(game, {0, 3, 0});
    agent.Floats = true;
    agent.SetDestination({6, 0, 0});
    EXPECT_TRUE(PlayUntil(game, 9, [&] { return agent.object->Position().x > 5; }));
    EXPECT_NEAR(agent.object->Position().y, 3, 0.01f);
}

TEST_F(OnAField, RunnersDoNotPassTheirGoal) {
    for (const float speed : {0.5f, 5.f, 15.f}) {
        // Speed doubles as z, so each runner has a lane of its own beside those already there. The
        // slowest needs 22 / 0.5 = 44 of the 60 seconds; the fastest covers 0.75 in a step of 0.05
        // seconds and could overshoot 10.2 if its last step were not shortened.
        NavAgent& agent = Walker(game, {-12, 0, speed});
        agent.Speed = speed;
        agent.StoppingDistance = 0;
        agent.SetDestination({10, 0, speed});
        float farthest = 0;
        EXPECT_TRUE(PlayUntil(game, 60, [&] {
            farthest = std::max(farthest, agent.object->Position().x);
            return !agent.HasPath() && !agent.IsPending();
        })) << speed;
        EXPECT_NEAR(agent.object->Position().x, 10, 0.07f) << speed;
        EXPECT_LT(farthest, 10.2f) << speed;
    }
}

TEST_F(OnAField, StopsResumesAndTurnsSmoothly) {
    NavAgent& agent = Walker(game, {0, 0, 0});
    agent.SetDestination({0, 0, -8});
    float last = 0, most = 0;
    // Returning false plays the full two seconds; the condition only measures each step.
    // WrappedAngle keeps a change from 1 to 359 degrees from counting as 358.
    PlayUntil(game, 2, [&] {
        const float yaw = agent.object->Angles().y;
        most = std::max(most, std::abs(WrappedAngle(yaw - last)));
        last = yaw;
        return false;
    });
    EXPECT_NEAR(last, 180, 2);
    EXPECT_LE(most, agent.AngularSpeed * 0.05f + 0.1f);
    agent.Stop();
    EXPECT_TRUE(PlayUntil(game, 1, [&] { return agent.Velocity() == Vec3{}; }));
    // Stop keeps the path, so Resume walks on without a new SetDestination.
    EXPECT_TRUE(agent.HasPath());
    agent.Resume();
    EXPECT_TRUE(PlayUntil(game, 8, [&] { return !agent.HasPath(); }));
    EXPECT_NEAR(agent.object->Position().z, -8, 0.12f);
}

TEST_F(OnAField, RespectsPositionsFromOutside) {
    NavAgent& agent = Walker(game, {0, 0, 0});
    agent.SetDestination({10, 0, 0});
    PlayUntil(game, 1, [] { return false; });
    agent.object->SetPosition({0, 0, 9});
    game.Advance(0.05f);
    // At a speed of 1.4 a step of 0.05 seconds covers 0.07, so a distance below 0.1 shows that the
    // agent goes on from the new place instead of pulling the object back.
    EXPECT_LT(Distance(agent.object->Position(), {0, 0, 9}), 0.1f);
    EXPECT_TRUE(PlayUntil(game, 15, [&] { return !agent.HasPath() && !agent.IsPending(); }));
    EXPECT_LT(Distance(agent.object->Position(), {10, 0, 0}), 0.12f);

    agent.object->SetPosition({0, 20, 0}); // in the air
    EXPECT_FALSE(agent.IsOnMesh());
    agent.SetDestination({5, 0, 0});
    game.Advance(0.05f);
    EXPECT_EQ(agent.PathStatus(), NavStatus::Invalid);
    EXPECT_EQ(agent.object->Position(), Vec3(0, 20, 0));
    // Warp takes a point half a unit above the field and puts the object onto it, at y 0. It also
    // clears the failed request: the status is Complete again although there is no path.
    EXPECT_TRUE(agent.Warp({3, 0.5f, 3}));
    EXPECT_EQ(agent.PathStatus(), NavStatus::Complete);
    EXPECT_FALSE(agent.HasPath());
    EXPECT_LT(Distance(agent.object->Position(), {3, 0, 3}), 0.01f);
}

TEST(NavAgent, WhoIsPushedAsideBeforeADoorStillGetsThrough) {
    Game game;
    NavGeometry room = Field(15);
    room.boxes.push_back(BoxBetween({0, 0, -15}, {0.2f, 3, -0.6f}));
    room.boxes.push_back(BoxBetween({0, 0, 0.6f}, {0.2f, 3, 15}));
    room.boxes.push_back(BoxBetween({-5, 0, 1}, {0, 3, 1.2f})); // beside the door is a niche
    game.navigation.SetMesh(std::make_shared<NavMesh>(room));
    NavAgent& agent = Walker(game, {-0.7f, 0, 0});
    agent.IsUnseen = true;
    agent.SetDestination({8, 0, 1});
    EXPECT_TRUE(PlayUntil(game, 1, [&] { return agent.Velocity() != Vec3{}; }));
    // The goal is now hidden behind the door's edge: the straight line to {8, 0, 1} meets the wall
    // at x 0 with z 0.62, while the opening ends at 0.6. The agent must first go back towards the
    // door.
    agent.object->SetPosition({-0.5f, 0, 0.6f});
    PlayUntil(game, 15, [&] { return !agent.HasPath() && !agent.IsPending(); });
    EXPECT_LT(Distance(agent.object->Position(), {8, 0, 1}), 0.12f);
}

TEST_F(OnAField, OnlyTellsWhereToGoIfSomebodyElseMoves) {
    NavAgent& agent = Walker(game, {0, 0, 0});
    agent.MovesObject = agent.TurnsObject = false;
    agent.SetDestination({5, 0, 0});
    PlayUntil(game, 1, [] { return false; });
    EXPECT_EQ(agent.object->Position(), Vec3{});
    EXPECT_NEAR(agent.DesiredVelocity().x, agent.Speed, 0.01f);
    EXPECT_TRUE(PlayUntil(game, 20, [&] {
        // A slow body.
        agent.object->SetPosition(agent.object->Position() + agent.DesiredVelocity() * 0.025f);
        return !agent.HasPath();
    }));
    EXPECT_NEAR(agent.object->Position().x, 5, 0.12f);
}

TEST_F(OnAField, ABodyThatGivesWayStaysOnTheGround) {
    NavAgent& agent = Walker(game, {14.3f, 0, 6});
    agent.MovesObject = agent.TurnsObject = false;
    agent.SetDestination({14.5f, 0, -6});
    for (const float z : {-4.f, -5.f, -6.f})
        Walker(game, {14.4f, 0, z}).SetDestination({14.4f, 0, 9});
    float farthest = 0;
    EXPECT_TRUE(PlayUntil(game, 20, [&] {
        // Only DesiredVelocity steers the body here, since the agent may not move it. Making room
        // for the three who come towards it must not lead over the edge.
        agent.object->SetPosition(agent.object->Position() + agent.DesiredVelocity() * 0.05f);
        farthest = std::max(farthest, agent.object->Position().x);
        return !agent.HasPath() && !agent.IsPending();
    }));
    EXPECT_GT(farthest, 14.4f); // has made room
    EXPECT_LT(farthest, game.navigation.Nearest({15, 0, 0}, 1)->x + 0.05f);
}

TEST_F(OnAField, SwitchedOffStandsStillAndWalksOnLater) {
    NavAgent& agent = Walker(game, {0, 0, 0});
    agent.SetDestination({5, 0, 0});
    PlayUntil(game, 1, [] { return false; });
    agent.SetEnabled(false);
    const Vec3 place = agent.object->Position();
    PlayUntil(game, 1, [] { return false; });
    EXPECT_EQ(agent.object->Position(), place);
    // No new SetDestination follows: the destination outlives being switched off.
    agent.SetEnabled(true);
    EXPECT_TRUE(PlayUntil(game, 8, [&] { return agent.object->Position().x > 4.85f; }));
}

TEST_F(OnAField, FindsAnotherWayWhenTheGroundChanges) {
    NavAgent& agent = Walker(game, {0, 0, 0});
    NavAgent& copy = *game.world.Copy(*agent.object, {.position = Vec3{0, 0, -14}}).Get<NavAgent>();
    agent.SetDestination({10, 0, 0});
    copy.SetDestination({10, 0, -14});
    PlayUntil(game, 1, [] { return false; });
    mesh->Update({.boxes = {BoxBetween({5, 0, -15}, {6, 2, 4})}}); // the way round is in the north
    float north = 0;
    // The copy has to go round the same wall from z -14 and back again, about 38 units or 27
    // seconds at a speed of 1.4, hence the 40.
    EXPECT_TRUE(PlayUntil(game, 40, [&] {
        const Vec3 at = agent.object->Position();
        if (at.x > 5 && at.x < 6) north = at.z;
        return !agent.HasPath() && !agent.IsPending() && !copy.HasPath() && !copy.IsPending();
    }));
    EXPECT_GT(north, 4.f);
    EXPECT_LT(Distance(agent.object->Position(), {10, 0, 0}), 0.2f);
    EXPECT_LT(Distance(copy.object->Position(), {10, 0, -14}), 0.2f);
}

TEST_F(OnAField, RandomPlacesLieWithinReachAndAllAround) {
    mesh->Update({.boxes = {BoxBetween({-15, 0, 1}, {15, 2, 2})}}); // cuts the field in two
    int quarters[4] = {};
    for (int i = 0; i < 200; ++i) {
        const auto place = game.navigation.RandomAround({0, 0, -3}, 5, game.random);
        ASSERT_TRUE(place);
        EXPECT_LE(Distance(*place, {0, 0, -3}), 5.f);
        EXPECT_LT(place->z, 1);
        // The index is 2 for x above 0, plus 1 for z above -3: {1, 0, -4} counts in quarter 2. An
        // even spread of 200 places gives 50 each, so asking for more than 20 leaves room for
        // chance.
        ++quarters[(place->x > 0) * 2 + (place->z > -3)];
    }
    for (const int count : quarters) EXPECT_GT(count, 20);
}

} // namespace
