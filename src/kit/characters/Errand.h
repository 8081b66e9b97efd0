// A walk to the place where an ability begins, round whatever stands in between.
#pragma once

#include "engine/objects/Object.h"

class Ability;

class Errand {
public:
    struct Goal {
        Vec3 position;
        Quat rotation;
        float slowest = 0; // metres a second, on the last steps
    };
    struct Stride {
        Vec3 way; // of one metre, over ground
        float speed = 0;
    };

    Errand() = default; // there is none
    // The walker gets over what is lower than the knee.
    Errand(Ability& ability, const Goal& goal, float knee, float radius);

    explicit operator bool() const { return bool(ability_); }
    Ability* For() const;
    const Goal& End() const { return goal_; }
    // How to go on; without speed once it is there, or has taken too long.
    Stride Next(Vec3 from, float seconds);

private:
    Ref<Ability> ability_;
    Goal goal_;
    std::vector<Vec3> corners_; // that are still to come, and the position
    float seconds_ = 0;         // since the last one
    bool isReached_ = false;
};
