// A plate, and a cannon that shoots soft balls at whoever stands on it.
#pragma once

#include "engine/objects/Object.h"

class Content;

class BallCannon : public ComponentOf<BallCannon> { // sits on the plate
public:
    Ref<Object> Barrel, Ball; // the ball is a template

    void TriggerStay(Collider& other) override;

private:
    void Shoot();
    Vec3 SpeedTo(Vec3 target) const; // with which a ball gets there

    Ref<Object> target_;
    double seen_ = 0;
};

// Costs the first one that it hits some health.
class SoftBall : public ComponentOf<SoftBall> {
public:
    void CollisionEnter(const Collision& collision) override;

private:
    bool hasHit_ = false;
};

void AddBallCannon(Object& plaza, Content& content, Vec3 plate, Vec3 cannon);
