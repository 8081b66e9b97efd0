// Whoever runs leans into curves, forwards when setting off and back when stopping.
#pragma once

#include "kit/characters/ik/Gentle.h"

#include "engine/objects/Object.h"

class Animator;
class Gait;

class Lean : public ComponentOf<Lean> {
public:
    static constexpr int kOrder = 1900; // before the gaze, which keeps the head level

    void Created() override;
    void LateFrame() override;

private:
    void Bend() const;

    Ref<Gait> gait_;
    Ref<Animator> animator_;
    Gentle side_, ahead_; // degrees, to the right and forwards
};
