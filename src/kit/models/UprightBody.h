// A body that stands like a person, whatever it is made like: bears and robots, and animals on
// their hind legs. It does with its own bones what a person's do.
#pragma once

#include "art/motion/BeastRig.h"
#include "art/people/Skeleton.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/HumanBone.h"

namespace art {
class Clip;
}

class UprightBody {
public:
    using Turns = std::vector<Quat>; // of bones in the order of a person's; a tail comes last
    enum Tail : size_t { kTail = size_t(HumanBone::UpperChest) + 1, kTailEnd };

    explicit UprightBody(const art::Model& model);

    float Size() const { return size_; } // of its legs; an adult's are 1
    bool IsBeast() const { return isBeast_; }
    static std::vector<std::string> BeastBones(std::vector<std::string> peoples); // names

    // From a person's pose to its own. First the shift of the hips, in measures of an adult.
    Vec3 HipsShift(const Turns& people, Vec3 shift, const art::Clip& clip) const;
    void Turn(const BoneSet& turned, Turns& turns) const;
    void TurnDifference(const BoneSet& turned, Turns& turns) const; // that a clip adds to others
    void Wag(float degrees, Turns& turns) const;

private:
    using Places = std::array<Vec3, art::BoneCount>; // of joints, each from the one above

    void MeasureDoll(const art::Model& model);
    void MeasureBeast(const art::BeastRig& rig);
    Quat RestAbove(art::Bone bone) const;
    void ReachOut(size_t arm, Turns& turns) const;
    Vec3 Outside(Vec3 paw) const;
    float HipsHeight(const Turns& people, float shift, float seat) const;
    float LowestOfTrunk(const Turns& people) const;
    Vec3 Skull() const { return Vec3{0, 0.4f, 0.3f} * head_; } // its middle, seen from its joint

    Places places_; // as it stands with its arms spread
    std::array<Quat, art::BoneCount> rest_;
    Vec3 nature_; // where the hips' bone is otherwise
    float size_ = 1, unit_ = 1, girth_ = 0, head_ = 0, ankle_ = 0;
    bool isBeast_ = false;
};
