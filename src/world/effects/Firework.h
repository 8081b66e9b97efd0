// What goes with a rocket's sparks: its whistle, its bang, and a flash on all that is below.
#pragma once

#include "engine/objects/Object.h"

class Firework : public ComponentOf<Firework> {
public:
    static constexpr float kClimb = 1.3f; // seconds

    void Launch(Vec3 from);
    bool IsBurntOut() const;

    void Frame() override;

private:
    void Burst();
};
