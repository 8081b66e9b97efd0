// Lets a figure stand, walk, jog or run as fast as its object moves, whoever moves it. While another
// state plays on the base layer, it waits.
#pragma once

#include "engine/objects/Object.h"

class Animator;

class Gait : public ComponentOf<Gait> {
public:
    static constexpr int kOrder = 1000; // after those who move the object

    std::string Idle = "idle", Walk = "walk", Jog = "jog", Run = "run";

    float Speed() const { return speed_; }             // metres a second over ground
    void Forget() { last_ = object->LocalPosition(); } // how it came here: that was no step

    void Created() override;
    void Enabled() override { Forget(); }
    void Frame() override;

private:
    void Measure(float seconds);
    const std::string& StateFor(float speed) const;
    float PaceOf(const std::string& state) const;

    Ref<Animator> animator_;
    Vec3 last_;
    float speed_ = 0;
    bool goesBack_ = false; // without turning round
};
