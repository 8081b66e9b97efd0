// Lets a figure stand, walk, jog, run or sprint as fast as its object moves, whoever moves it.
// While another state plays on the base layer, it waits.
#pragma once

#include "engine/objects/Object.h"

class Animator;

class Gait : public ComponentOf<Gait> {
public:
    static constexpr int kOrder = 1000; // after those who move the object

    std::string Idle = "idle", Walk = "walk", Jog = "jog", Run = "run", Sprint = "sprint",
                Turn = "turn"; // on the spot

    float Speed() const { return Length(velocity_); } // metres a second over ground
    Vec3 Thrust() const;                              // metres a second squared, as it sees them
    bool IsStepping() const;                          // one of its gaits shows
    void GoOn(float fadeSeconds);                     // after another state
    void Forget();                                    // how it came here: that was no step

    void Created() override;
    void Enabled() override { Forget(); }
    void Frame() override;

private:
    void Measure(float seconds);
    float Size() const;
    const std::string& StateFor(float size) const;
    float FirstStep() const;
    float PaceOf(const std::string& state) const;

    Ref<Animator> animator_;
    Vec3 last_;
    Vec3 velocity_, before_;   // against the parent, and what it was a moment ago
    float stands_ = 0;         // seconds
    float yaw_ = 0, turn_ = 0; // degrees, and those a second
};
