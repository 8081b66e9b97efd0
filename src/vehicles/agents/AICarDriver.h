// Drives a car where its AgentController wants to go; in a race one of them is the player's.
//   AICarDriver::AddTo(car).maxSpeed = 90;   // with its agent and what that sees with
#pragma once

#include "engine/objects/Object.h"

class VehicleController;

class AICarDriver : public ComponentOf<AICarDriver> {
public:
    static constexpr int kOrder = -10; // before the car moves

    bool controlledByPlayer = false; // with keys, gamepad or touch wheel, as any car

    bool engineOn = true;
    float maxSpeed = 120, maxReverseSpeed = 50; // kilometres an hour
    float maxSteerAngle = 30;                   // degrees to its way: the wheel is right round
    float steerStabilityThreshold = 0.15f;      // of that; less is not worth a turn
    float brakeSenstivity = 0.75f; // the higher, the less its way must turn before it brakes
    bool flipSteerOnReverse = true;

    // As they are in this frame.
    float currentSpeed = 0; // kilometres an hour
    float currentSteer = 0; // degrees from its nose to its way
    bool isBraking = false, isPlayerReversing = false;
    bool limitSpeed = false; // in a zone that has a limit
    float limitedSpeed = 0;  // kilometres an hour

    static AICarDriver& AddTo(Object& car);

    void SetEngine(bool on) { engineOn = on; }
    float GetCurrentSpeed() const { return currentSpeed; }
    float CurrentCalculatedSteer() const { return currentSteer; }

    void Enabled() override;
    void Disabled() override;
    void Frame() override;
    void TriggerStay(Collider& other) override;
    void TriggerExit(Collider& other) override;
    void Wrecked() { SetEnabled(false); }
    void Mended() { SetEnabled(true); }
    static inline const std::vector<NamedCall> kCalls = {{"Wrecked", &AICarDriver::Wrecked},
                                                         {"Mended", &AICarDriver::Mended}};

private:
    void FollowPlayer(VehicleController& car);
    void DriveAsItsAgentWants(VehicleController& car);
};
