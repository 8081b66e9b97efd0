/*
 * Turns the throttle and the speed of the back wheel into torque, through six gears, a neutral and
 * a boost that drains and refills. In each step BikeControl calls Shift, Boost, Turn and Torque in
 * this order, as Torque relies on the gear, boost and revs that the others have just set.
 */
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

constexpr float kAfterUp = 1, kAfterDown = 0.1f;     // seconds until the next change
constexpr float kBoostsFrom = 50, kBoostsAgain = 20; // km/h; of the reserve
constexpr float kDrains = 20, kFills = 10;           // of the reserve a second

} // namespace

int BikeEngine::Change(int by) {
    if (automaticGear) {
        currentGear += by;
    } else {
        // For the sum the gears lie in a row: -1 backwards, 0 neutral, 1 and up forwards. Down
        // from first gives 0, neutral; down again gives -1, stored as gear 0 without the flag.
        const int gear = (currentGear == 0 && !NeutralGear ? -1 : currentGear) + by;
        NeutralGear = gear == 0;
        currentGear = std::max(gear, 0);
    }
    shiftDelay_ = by > 0 ? kAfterUp : kAfterDown;
    return by;
}

int BikeEngine::ShiftUp() {
    return shiftDelay_ > 0 || currentGear + 1 == int(gears.size()) ? 0 : Change(1);
}

int BikeEngine::ShiftDown() {
    return shiftDelay_ > 0 || (currentGear == 0 && !NeutralGear) ? 0 : Change(-1);
}

int BikeEngine::Shift(float accel, float kmh, bool isBraking, float seconds) {
    shiftDelay_ = std::max(shiftDelay_ - seconds, 0.f);
    if (!automaticGear) return 0;
    // Forwards and backwards swap only when nearly standing; until then pulling back just brakes.
    if (currentGear == 1 && accel < 0) return kmh < 1 ? ShiftDown() : 0;
    if (currentGear == 0 && accel > 0) return kmh < 5 ? ShiftUp() : 0;
    if (motorRPM > kShiftUpRPM && accel > 0 && kmh > 10 && !isBraking) return ShiftUp();
    return motorRPM < kShiftDownRPM && currentGear >= 2 ? ShiftDown() : 0;
}

void BikeEngine::Boost(bool isWanted, float kmh, float seconds) {
    shifting = isWanted && currentGear > 1 && kmh > kBoostsFrom && shifmotor_;
    if (shifting) {
        // An emptied boost locks itself until more than 20 is back, about two seconds at 10 a
        // second. Otherwise it would stutter on every scrap regained. A full one lasts five
        // seconds.
        if (powerShift == 0) shifmotor_ = false;
        powerShift = Approach(powerShift, 0, kDrains * seconds);
    } else {
        if (powerShift > kBoostsAgain) shifmotor_ = true;
        powerShift = Approach(powerShift, 100, kFills * seconds);
    }
}

void BikeEngine::Turn(float accel, float wheelRPM, bool isBraking) {
    wantedRPM = isBraking ? 0 : Blend(wantedRPM, kFullRPM * accel, kEase);
    const float driven = NeutralGear                    ? accel * kIdleRPM * 2
                         : isBraking && currentGear < 2 ? accel * kIdleRPM
                                                        : wheelRPM;
    // The gear that goes backwards is negative, but revs are not. At 500 turns of the wheel, third
    // gear (4.5) leads towards 2250.
    motorRPM = Blend(motorRPM, std::abs(driven * gears[size_t(currentGear)]), kRise);
    // Falling back below the top makes the revs flutter there.
    if (motorRPM > kFullRPM) motorRPM = kLimiter;
}

// It feeds on itself: at full throttle it grows to ten times the engine's own.
float BikeEngine::Torque(float accel, float wheelRPM, float torqueNow) const {
    if (accel == 0 || NeutralGear || std::abs(wheelRPM) > std::abs(wantedRPM)) return 0;
    // 4000 revs give entry 16, which is 0.36; the last entry serves for everything above.
    const size_t range = std::min(size_t(motorRPM / kStep), std::size(kEfficiency) - 1);
    const float power = shifting && powerShift > 0 ? shiftPower : bikePower;
    return power * gears[size_t(currentGear)] * kEfficiency[range] + kKept * torqueNow;
}
