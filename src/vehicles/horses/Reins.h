// How a horse goes under the player: it walks, trots and gallops, turns in curves, jumps low fences
// and stops before what is too high.
#pragma once

#include "engine/objects/Object.h"

class CharacterController;

class Reins : public ComponentOf<Reins> {
public:
    static constexpr int kOrder = -10; // before the controllers

    Ref<Object> Rider;
    bool IsHalting = false; // whatever the rider's hands say

    float Speed() const { return speed_; } // metres a second

    void Enabled() override;
    void Step() override;
    void Disabled() override;

private:
    float WantedSpeed(const CharacterController& rider, float push) const;
    Vec3 Ahead() const;
    float SpeedBeforeWall();
    bool CanJump(float distance) const;
    void Clatter(float metres);

    float speed_ = 0, yaw_ = 0, turning_ = 0; // a second: metres; degrees; those a second
    float sinceStep_ = 0;                     // metres
    int hoof_ = 0;
};
