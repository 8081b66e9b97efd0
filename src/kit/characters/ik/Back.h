// The back of whoever holds on to something: it goes along where the arms are too short. The head
// stays as it was.
#pragma once

#include "kit/characters/ik/BentLimb.h"

#include <array>
#include <span>

class Animator;

class Back {
public:
    using Arms = std::span<BentLimb, 2>;

    void Bind(const Animator& animator);
    void Straighten();
    void GoAlong(Arms arms, const std::array<LimbPose, 2>& poses);
    void ComeUp(float rest); // of how it went along last

private:
    void Lean(Arms arms, const std::array<LimbPose, 2>& poses);

    BentBone waist_, neck_;
    Quat bent_; // the waist's, before that of its clip
};
