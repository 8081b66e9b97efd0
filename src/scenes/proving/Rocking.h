// Bends away from every blow and rocks back.
#pragma once

#include "engine/objects/Object.h"

class Rocking : public ComponentOf<Rocking> {
public:
    Ref<Object> Body; // that rocks about its origin

    void Created() override;
    void Frame() override;

private:
    void Feel(float amount, Vec3 position, Vec3 force, Object* attacker);

    Vec2 lean_, speed_; // degrees about x and z
};
