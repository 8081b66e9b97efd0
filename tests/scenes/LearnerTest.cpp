// Somebody who has never driven takes the car from home to school, by keys alone: sees what happens
// a fifth of a second late, and presses something else five times a second.
#include "Town.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/CarHealth.h"

#include <deque>

namespace {

constexpr Vec3 kCorners[] = {{30.35f, 0, -78}, {33, 0, -73},   {52, 0, -72.8f}, {58, 0, -71.5f},
                             {60.6f, 0, -66},  {60.6f, 0, -2}, {63, 0, 4},      {70, 0, 7.7f},
                             {79, 0, 7.7f}}; // on the left of each street
constexpr float kFast = 32, kInCorners = 16; // km/h

class LearnerTest : public TownTest {
protected:
    LearnerTest() {
        for (size_t i = 0; i + 1 < std::size(kCorners); ++i)
            for (float t = 0; t < 1; t += 0.5f / Distance(kCorners[i], kCorners[i + 1]))
                way.push_back(Blend(kCorners[i], kCorners[i + 1], t));
        for (const CarHealth* one : game.world.FindAll<CarHealth>())
            if (one->object->name.find("CompactCar (White") != std::string::npos) car = one->object;
        Put(car->ToWorld({1.6f, 0, 0}), 0);
        Press("Action");
        Frames(20);
    }
    struct Sight {
        float angle = 0, kmh = 0;
    };
    Sight Look() {
        const float speed = car->Get<VehicleController>()->Speed();
        const Vec3 at = car->Position();
        while (way.size() > 1 &&
               Distance(Level(way.front()), Level(at)) < std::max(6.5f, speed * 0.9f))
            way.pop_front();
        const Vec3 aim = car->ToLocal({way.front().x, at.y, way.front().z});
        const float yaw = car->Angles().y,
                    turning = WrappedAngle(yaw - std::exchange(yaw_, yaw)) * 30;
        return {std::atan2(aim.x, aim.z) * 180 / kPi - turning * 0.35f, speed * 3.6f};
    }
    void PressKeys(Sight sight) {
        const float most = std::abs(sight.angle) > 20 ? kInCorners : kFast;
        game.input.SetAxis("Steer", float(sight.angle > 6) - float(sight.angle < -6));
        game.input.SetAxis("Gas", sight.kmh < most);
        game.input.SetAxis("Brake", sight.kmh > most * 1.35f);
    }

    std::deque<Vec3> way;
    Ref<Object> car;

private:
    float yaw_ = 0;
};

TEST_F(LearnerTest, ComesFromHomeToSchoolWithHardlyAScratch) {
    const auto& health = *car->Get<Health>();
    std::deque<Sight> seen;
    for (int frame = 0; frame < 30 * 90 && way.size() > 1; ++frame) {
        seen.push_back(Look());
        if (seen.size() > 7) seen.pop_front();
        if (frame % 6 == 0) PressKeys(seen.front());
        Frames(1);
    }
    EXPECT_EQ(way.size(), 1u) << "is still at " << car->Position().x << ", " << car->Position().z;
    EXPECT_GE(health.m_CurrentHealth, health.m_MaxHealth * 0.85f);
}

} // namespace
