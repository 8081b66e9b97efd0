// Throws whoever and whatever enters its trigger: a trampoline, a catapult.
#pragma once

#include "engine/objects/Object.h"

class Animator;

class AddForceTrigger : public ComponentOf<AddForceTrigger> {
public:
    // Newtons for one step. People fly as a kilogram does, however fast they come down on it.
    Vec3 Force{0, 200, 0};
    std::vector<std::string> Tags; // of the colliders that it throws
    Ref<Animator> Machine;         // plays the motion then
    std::string Motion;

    void TriggerEnter(Collider& other) override;
};
