// Somebody of the background who is hit: starts, and says what they think of it. Needs a Health.
#pragma once

#include "engine/objects/Object.h"

class Startled : public ComponentOf<Startled> {
public:
    bool IsMan = false;

    void Created() override;
    void Frame() override;

private:
    void Feel(float amount, Vec3 position, Vec3 force, Object* attacker);

    Vec3 size_;
    float left_ = 0; // seconds of a start
};
