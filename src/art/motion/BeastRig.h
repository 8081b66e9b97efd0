// Clips for animals on four legs, whatever their build: arms are forelegs, legs hind legs.
#pragma once
#include "art/motion/Clip.h"
#include "art/shapes/Model.h"

#include <array>

namespace art {

enum BeastBone : uint8_t {
    Rump,
    Back,
    Breast,
    Throat,
    Skull,
    Tail1,
    Tail2,
    FrontL,
    FrontR,
    HindL,
    HindR,
    FrontShinL,
    FrontShinR,
    HindShinL,
    HindShinR,
    FrontFootL,
    FrontFootR,
    HindFootL,
    HindFootR,
    BeastBones
};
constexpr const char* kBeastBoneName[BeastBones] = {
    "hips",     "spine",    "chest",    "neck",     "head",     "tail",     "tail_end",
    "leg_f.L",  "leg_f.R",  "leg_b.L",  "leg_b.R",  "shin_f.L", "shin_f.R", "shin_b.L",
    "shin_b.R", "foot_f.L", "foot_f.R", "foot_b.L", "foot_b.R"};
constexpr int kBeastParent[BeastBones] = {
    -1,   Rump,   Back,   Breast, Throat, Rump,       Tail1,      Breast,    Breast,   Rump,
    Rump, FrontL, FrontR, HindL,  HindR,  FrontShinL, FrontShinR, HindShinL, HindShinR};

// What clips need to know about an animal; measured once from its model.
class BeastRig {
public:
    explicit BeastRig(const Model& beast); // whose bones are those above
    std::array<Mat4, BeastBones> Joints(const Clip& clip,
                                        float t) const; // in the model's space; t: 0..1
    Model::Pose PoseAt(const Clip& clip, float t) const;
    float Hip() const { return rest_[HindL].y; } // clips measure an animal by it
    Vec3 Joint(BeastBone bone) const { return rest_[bone]; }
    float Girth() const { return girth_; } // half widths of the trunk and the skull
    float SkullSize() const { return head_; }
    float Unit() const { return unit_; }

private:
    std::array<Vec3, BeastBones> rest_;
    std::vector<int> bones_;
    size_t nodes_;
    float girth_ = 0, head_ = 0,
          unit_ = 1; // half widths; how much larger the world inside the rig is
    Vec3 tailTip_{0};
};

} // namespace art
