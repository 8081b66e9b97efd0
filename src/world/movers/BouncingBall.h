// A ball that never tires: each hop is as high as the last, and leads it back towards its place.
#pragma once

#include "engine/objects/Object.h"

class BouncingBall : public ComponentOf<BouncingBall> {
public:
    float Hop = 6; // metres a second

    void Created() override { home_ = object->Position(); }
    void Enabled() override;
    void CollisionEnter(const Collision& collision) override { CollisionStay(collision); }
    void CollisionStay(const Collision& collision) override;

private:
    Vec3 home_;
};
