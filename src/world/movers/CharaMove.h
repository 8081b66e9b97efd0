// A small creature that physics moves: it walks, hops and squashes while the player is near.
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class CharaMove : public ComponentOf<CharaMove> {
public:
    bool WalkForward = false, AutoJump = false;
    float WalkSpeed = 5;   // newtons
    float JumpForce = 100; // newtons, for one step
    float JumpInterval = 1, JumpTiming = 0;
    float Rotate = 0;        // degrees in a sixtieth of a second
    bool JellyAnime = false; // squashes when it hits something
    float StartVelocity = 3; // of such a hit, squared
    bool ParticleZZZ = false, ParticleFun = false;
    bool DistantDestroy = false; // ends when the player is far away

    void Started() override;
    void Step() override;
    void Frame() override;
    void CollisionEnter(const Collision& collision) override;

private:
    void LookForPlayer();

    std::optional<float> squashedFor_; // seconds
};
