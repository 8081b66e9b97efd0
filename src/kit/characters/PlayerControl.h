// Lets the player lead a figure: the stick goes by the way the main camera looks.
#pragma once

#include "engine/objects/Object.h"

class CapsuleMover;

class PlayerControl : public ComponentOf<PlayerControl> {
public:
    float WalkSpeed = 1.5f, RunSpeed = 3.6f, SprintSpeed = 5.6f;
    float TurnSpeed = 600; // degrees a second

    void Frame() override;

private:
    Vec3 WantedWay() const; // on the ground, at most 1 long
    void TurnTowards(Vec3 way);
};
