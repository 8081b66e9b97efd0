/*
 * Lets a simulated beginner drive a car to school through the game's own input, steered anew each
 * frame by the angle from the car to the way. It must arrive within 90 seconds, 2700 frames, and
 * keep at least 85 percent of its health.
 */
#include "Beginner.h"
#include "Town.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "vehicles/CarHealth.h"

namespace {

class LearnerTest : public TownTest {};

TEST_F(LearnerTest, ComesFromHomeToSchoolWithHardlyAScratch) {
    Ref<Object> car;
    for (const CarHealth* one : game.world.FindAll<CarHealth>())
        if (one->object->name.find("CompactCar (White") != std::string::npos) car = one->object;
    // Beside the car and within reach of it, so that the action button gets the player in; the 20
    // frames that follow give time for it.
    Put(car->ToWorld({1.6f, 0, 0}), 0);
    Press("Action");
    Frames(20);
    Beginner learner;
    Way way = WayToSchool();
    for (int frame = 0; frame < 30 * 90 && !way.IsOver(); ++frame) {
        learner.Drive(game.input, *car, way.AngleFrom(*car));
        Frames(1);
    }
    EXPECT_TRUE(way.IsOver()) << "is still at " << car->Position().x << ", " << car->Position().z;
    const auto& health = *car->Get<Health>();
    EXPECT_GE(health.m_CurrentHealth, health.m_MaxHealth * 0.85f);
}

} // namespace
