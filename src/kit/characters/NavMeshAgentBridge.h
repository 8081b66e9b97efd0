// Lets a navigation agent lead a character: the agent finds the way, the controller walks it.
#pragma once

#include "engine/objects/Object.h"

class CharacterController;

class NavMeshAgentBridge : public ComponentOf<NavMeshAgentBridge> {
public:
    static constexpr int kOrder = -10; // before the controllers

    void StepAside(Vec3 velocity); // for a moment, for somebody in a hurry
    void WalkOn(Vec3 velocity);    // for a moment, where no way leads

    void Created() override; // the agent no longer moves the object by itself
    void Step() override;
    void Enabled() override { seconds_ = 0; } // whom it stood in the way of is past
    void Disabled() override;

private:
    void Squeeze(bool on);
    float FullSpeed(const CharacterController& controller, float wanted);

    bool isSprinting_ = false, squeezes_ = false;
    Vec3 aside_;
    float seconds_ = 0; // that it still goes there
};
