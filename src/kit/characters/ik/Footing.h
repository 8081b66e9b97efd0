// Keeps both feet on the ground as it is: on steps, slopes and kerbs.
#pragma once

#include "kit/characters/ik/BentLimb.h"

#include <array>
#include <span>

class Footing {
public:
    using Legs = std::span<BentLimb, 2>; // left, right

    // Clips play on level ground at the figure's own height. Weight 0 leaves all to them. Whoever
    // rests on a seat only lets the feet down.
    void Stand(const Object& figure, BentBone& hips, Legs legs, float weight);
    void Forget() { isKnown_ = false; } // where the ground was

private:
    struct Ground {
        float height = 0;
        Vec3 normal{0, 1, 0};
        bool isNear = false;
    };
    struct Sole {
        Ground ground;
        float late = 0; // how much the foot is still above or below a step that came suddenly
        Vec3 normal{0, 1, 0};
    };
    static Ground Probe(const Object& figure, Vec3 at, float size);
    static Ground Under(const Object& figure, const BentLimb& leg);
    void Follow(Sole& sole, const Ground& ground, float rise) const;
    float FindGround(const Object& figure, Legs legs); // answers how much a figure stands

    std::array<Sole, 2> soles_;
    float height_ = 0; // of the figure
    float stands_ = 0; // 0: it flies
    bool isKnown_ = false;
};
