// Makes a ride run faster or slower.
#pragma once

#include "world/switches/WorldSwitch.h"

class Animator;

class YuenchiSwitchSpeedTrigger : public ComponentOf<YuenchiSwitchSpeedTrigger, WorldSwitch> {
public:
    Ref<Animator> Aclip;               // the ride
    float Value = 5;                   // of a step: 5, 10, 15...
    float Min = 0, Max = 100;          // of the speed
    float Speed = 1, DefaultValue = 1; // as it began: no step jumps over it

    void SpeedUp() { SpeedEnter((std::floor(Speed / Value) + 1) * Value); }
    void SpeedDown() { SpeedEnter((std::ceil(Speed / Value) - 1) * Value); }

    void Started() override;
    void Act(Object& player) override;
    void Strike() override { SpeedUp(); }

private:
    ActionSwitchType Kind() const override { return ActionSwitchType::SpeedChange; }
    void SpeedEnter(float speed);
    std::string Title() const;
};
