// Keeps both feet on the ground as it is: on steps, slopes and kerbs.
#pragma once

#include "kit/characters/ik/FootGround.h"

#include <array>
#include <span>

class Footing {
public:
    using Legs = std::span<BentLimb, 2>;

    // Clips play on level ground at the figure's own height. Weight 0 leaves all to them. Whoever
    // rests on a seat only lets the feet down.
    void Stand(const Object& figure, BentBone& hips, Legs legs, float weight);
    void Forget() { isKnown_ = false; } // where the ground was

private:
    bool IsLevel(float level) const; // then clips are right as they are
    float Need(Legs legs, const std::array<LimbPose, 2>& poses, float lift);
    float FindGround(const Object& figure, Legs legs); // answers how much a figure stands

    std::array<FootGround, 2> grounds_;
    Gentle body_;      // how much it is still off the middle of both feet
    Gentle need_;      // how much further down it is, for a leg that would not get to its place
    float stands_ = 0; // 0: it flies
    bool isKnown_ = false;
};
