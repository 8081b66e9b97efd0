// What one foot stands on, or is about to.
#pragma once

#include "kit/characters/ik/BentLimb.h"
#include "kit/characters/ik/Gentle.h"

#include <span>

// How far steps of stairs, which are above the slope that a figure stands on, come through it.
float StepThrough(const Object& figure, std::span<const BentLimb> limbs, const Object& hips);

class FootGround {
public:
    Vec3 normal{0, 1, 0};
    bool isNear = false;

    // Answers how much it has jumped up.
    float Look(const Object& figure, const BentLimb& leg, bool isFirst);
    float Level() const { return height_; }
    float Height() const { return height_ + late_.now; } // as the foot takes it

private:
    struct Spot {
        float height = 0;
        Vec3 normal{0, 1, 0};
        bool isNear = false;
    };
    static Spot Probe(const Object& figure, Vec3 at, float size);
    Spot Find(const Object& figure, const BentLimb& leg, float ahead) const;
    Spot Feel(const Object& figure, const BentLimb& leg, bool isFirst);
    float Ahead(const BentLimb& leg) const;

    float height_ = 0, level_ = 0; // of the ground and of the figure
    Gentle late_;                  // how much the foot is still off a step that came suddenly
    Vec3 sole_;
    Spot spot_; // as it was last felt for, from there
    Vec3 felt_;
    float since_ = 0; // seconds
};
