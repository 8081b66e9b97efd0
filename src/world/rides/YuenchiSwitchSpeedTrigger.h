// Makes a ride run faster or slower.
#pragma once

#include "world/switches/WorldSwitch.h"

class Animator;

class YuenchiSwitchSpeedTrigger : public ComponentOf<YuenchiSwitchSpeedTrigger, WorldSwitch> {
public:
    Ref<Animator> Aclip;               // the ride
    float Value = 0.5f;                // of a step
    float Min = 0, Max = 3;            // of the speed
    float Speed = 1, DefaultValue = 1; // as it began: no step jumps over it

    void SpeedUp() { SpeedEnter(std::min(Speed + Value, Max)); }
    void SpeedDown() { SpeedEnter(std::max(Speed - Value, Min)); }

    void Started() override;
    void Act(Object& player) override;
    void Strike() override { SpeedUp(); }

private:
    ActionSwitchType Kind() const override { return ActionSwitchType::SpeedChange; }
    void SpeedEnter(float speed);
};
