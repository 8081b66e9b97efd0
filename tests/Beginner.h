// Somebody who has never driven, by keys alone: sees what happens late, and presses something else
// five times a second.
#pragma once

#include "engine/input/Input.h"
#include "engine/objects/Object.h"
#include "kit/vehicles/VehicleController.h"

#include <deque>
#include <span>

class Beginner {
public:
    float late = 0.2f;               // seconds
    float fast = 32, inCorners = 16; // km/h
    int phase = 0;                   // of the presses, frames

    // Each frame, a thirtieth of a second: degrees to the right to where the way leads.
    void Drive(Input& input, const Object& car, float angle) {
        const float yaw = car.Angles().y,
                    turning = seen_.empty() ? 0 : WrappedAngle(yaw - yaw_) * kRate;
        yaw_ = yaw;
        seen_.push_back({angle - turning * 0.35f, car.Get<VehicleController>()->Speed() * 3.6f});
        if (float(seen_.size()) > late * kRate + 1) seen_.pop_front();
        if (++phase % 6 == 0) PressKeys(input, seen_.front());
    }

private:
    static constexpr float kRate = 30;
    struct Sight {
        float angle = 0, kmh = 0;
    };
    void PressKeys(Input& input, Sight sight) const {
        const float most = std::abs(sight.angle) > 20 ? inCorners : fast;
        const float straight = sight.kmh < 3 ? 0 : 6; // whoever is held steers somewhere
        input.SetAxis("Steer", float(sight.angle > straight) - float(sight.angle < -straight));
        input.SetAxis("Gas", sight.kmh < most);
        input.SetAxis("Brake", sight.kmh > most * 1.35f);
    }

    std::deque<Sight> seen_;
    float yaw_ = 0;
};

// Somebody looks a second ahead along it.
class Way {
public:
    explicit Way(std::span<const Vec3> corners) {
        for (size_t i = 0; i + 1 < corners.size(); ++i)
            for (float t = 0; t < 1; t += 0.5f / Distance(corners[i], corners[i + 1]))
                way_.push_back(Blend(corners[i], corners[i + 1], t));
    }
    bool IsOver() const { return way_.size() <= 1; }
    float AngleFrom(const Object& car) { // degrees to the right
        const float speed = car.Get<VehicleController>()->Speed();
        const Vec3 at = car.Position();
        while (!IsOver() && Distance(Level(way_.front()), Level(at)) < std::max(6.5f, speed * 0.9f))
            way_.pop_front();
        const Vec3 aim = car.ToLocal({way_.front().x, at.y, way_.front().z});
        return std::atan2(aim.x, aim.z) * 180 / kPi;
    }

private:
    std::deque<Vec3> way_;
};

// From home to school, on the left of each street.
inline Way WayToSchool() {
    constexpr Vec3 kCorners[] = {{30.35f, 0, -78}, {33, 0, -73},    {52, 0, -72.8f},
                                 {58, 0, -71.5f},  {60.6f, 0, -66}, {60.6f, 0, -2},
                                 {63, 0, 4},       {70, 0, 7.7f},   {79, 0, 7.7f}};
    return Way(kCorners);
}
