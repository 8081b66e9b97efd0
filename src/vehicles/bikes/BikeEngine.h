// A motorbike's engine, its gears and its boost.
//   engine.Shift(accel, kmh, isBraking);
//   wheel.motor = engine.Torque(accel, wheel.Rpm(), wheel.motor);
#pragma once

#include <array>

class BikeEngine {
public:
    static constexpr float kIdleRPM = 700, kShiftUpRPM = 4000, kShiftDownRPM = 1500;

    float bikePower = 120, shiftPower = 150;
    std::array<float, 6> gears{-10, 9, 6, 4.5f, 3, 2.5f}; // the first one goes backwards

    bool automaticGear = true; // else the rider shifts, and it starts in neutral
    bool NeutralGear = false;  // between the first gear and the one that goes backwards

    int currentGear = 0;
    float motorRPM = 0, wantedRPM = 0;
    float powerShift = 100; // the boost that is left, 0..100
    bool shifting = false;  // boosts

    // These answer +1 after a change up, -1 after one down.
    int Shift(float accel, float kmh, bool isBraking, float seconds); // by itself
    int ShiftUp();
    int ShiftDown();
    void Boost(bool isWanted, float kmh, float seconds);
    void Turn(float accel, float wheelRPM, bool isBraking);
    float Torque(float accel, float wheelRPM, float torqueNow) const;

private:
    int Change(int by);

    float shiftDelay_ = 0;  // seconds until the next change
    bool shifmotor_ = true; // the boost can start
};
