// Arms and legs that reach for a place, whatever their clip does.
#pragma once

#include "kit/characters/ik/BentBone.h"

#include <optional>

// Where the palm or the sole is to be, in the world.
struct LimbPose {
    Vec3 place;
    std::optional<Quat> turn = {}; // of the hand or foot
    std::optional<Vec3> bend = {}; // elbow or knee go towards this place
    float weight = 1;
};

class BentLimb {
public:
    BentLimb() = default;
    BentLimb(Object* upper, Object* lower, Object* end, bool isLeg, bool isRight)
        : upper(upper), lower(lower), end(end), isLeg(isLeg), isRight(isRight) {}

    BentBone upper, lower, end; // the end is a hand or a foot
    bool isLeg = false, isRight = false;
    float size = 1; // of its owner, by an adult's

    void Straighten();
    float Span() const;                      // when stretched, to the wrist or ankle
    Vec3 Tip() const;                        // the palm or the sole
    Vec3 EndFor(const LimbPose& pose) const; // where the wrist or ankle is to be
    // As far as it gets there. Without a turn, a hand goes on as the forearm comes, and a foot
    // stays as it is.
    void Reach(const LimbPose& pose);

private:
    Vec3 Grip() const; // the palm or the sole in the hand or foot
    Vec3 Pole(Vec3 way, const LimbPose& pose) const;
    void Bend(Vec3 place, float lowerLength, const LimbPose& pose);
    void ShareTwist(Quat turn, float weight);
};
