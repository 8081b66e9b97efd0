#include "vehicles/bikes/BikeEngine.h"

#include "math/Vec.h"

namespace {

constexpr float kFullRPM = 5500, kLimiter = 5200;
constexpr float kEase = 0.1f, kRise = 0.05f; // shares of a step
constexpr float kKept = 0.9f;                // of the last step's torque

// By engine speed.
constexpr float kStep = 250;
constexpr float kEfficiency[] = {0.6f,  0.65f, 0.7f, 0.75f, 0.8f, 0.85f, 0.9f,  1,
                                 1,     0.95f, 0.8f, 0.7f,  0.6f, 0.5f,  0.45f, 0.4f,
                                 0.36f, 0.33f, 0.3f, 0.2f,  0.1f, 0.05f};

constexpr float kBoostsFrom = 50, kBoostsAgain = 20; // km/h; of the reserve
constexpr float kDrains = 20, kFills = 10;           // of the reserve a second

} // namespace

int BikeEngine::Change(int by, float pause) {
    currentGear += by;
    shiftDelay_ = pause;
    return by;
}

int BikeEngine::Shift(float accel, float kmh, bool isBraking, float seconds) {
    shiftDelay_ = std::max(shiftDelay_ - seconds, 0.f);
    if (shiftDelay_ > 0) return 0;
    const int last = int(gears.size()) - 1;
    const auto up = [&] { return currentGear < last ? Change(1, 1) : 0; };
    const auto down = [&] { return Change(-1, 0.1f); };
    if (currentGear == 1 && accel < 0) return kmh < 1 ? down() : 0;
    if (currentGear == 0 && accel > 0) return kmh < 5 ? up() : 0;
    if (motorRPM > kShiftUpRPM && accel > 0 && kmh > 10 && !isBraking) return up();
    return motorRPM < kShiftDownRPM && currentGear >= 2 ? down() : 0;
}

void BikeEngine::Boost(bool isWanted, float kmh, float seconds) {
    shifting = isWanted && currentGear > 1 && kmh > kBoostsFrom && shifmotor_;
    if (shifting) {
        if (powerShift == 0) shifmotor_ = false;
        powerShift = Approach(powerShift, 0, kDrains * seconds);
    } else {
        if (powerShift > kBoostsAgain) shifmotor_ = true;
        powerShift = Approach(powerShift, 100, kFills * seconds);
    }
}

void BikeEngine::Turn(float accel, float wheelRPM, bool isBraking) {
    wantedRPM = isBraking ? 0 : Blend(wantedRPM, kFullRPM * accel, kEase);
    const float driven = isBraking && currentGear < 2 ? accel * kIdleRPM : wheelRPM;
    motorRPM = Blend(motorRPM, std::abs(driven * gears[size_t(currentGear)]), kRise);
    if (motorRPM > kFullRPM) motorRPM = kLimiter;
}

// It feeds on itself: at full throttle it grows to ten times the engine's own.
float BikeEngine::Torque(float accel, float wheelRPM, float torqueNow) const {
    if (accel == 0 || std::abs(wheelRPM) > std::abs(wantedRPM)) return 0;
    const size_t range = std::min(size_t(motorRPM / kStep), std::size(kEfficiency) - 1);
    const float power = shifting && powerShift > 0 ? shiftPower : bikePower;
    return power * gears[size_t(currentGear)] * kEfficiency[range] + kKept * torqueNow;
}
