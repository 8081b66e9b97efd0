// The one skeleton of all people. T-pose, every bone's rest rotation is the identity,
// so a pose is one rotation a bone.
#pragma once
#include "art/shapes/Mesh.h"

#include <array>
#include <span>

namespace art {

// clang-format off
enum Bone : uint8_t {  // ids 0..18; left is -x, right is +x
    Hips, LegL, LegR, KneeL, KneeR, AnkleL, AnkleR, Spine, Chest, Neck, Head,
    ShoulderL, ShoulderR, ArmL, ArmR, ElbowL, ElbowR, WristL, WristR, BoneCount
};
// clang-format on
constexpr const char* kBoneName[BoneCount] = {
    "groove",     "leg_L",       "leg_R",   "knee_L",  "knee_R",     "ankle_L",    "ankle_R",
    "upper body", "upper body2", "neck",    "head",    "shoulder_L", "shoulder_R", "arm_L",
    "arm_R",      "elbow_L",     "elbow_R", "wrist_L", "wrist_R"};
constexpr int kParent[BoneCount] = {-1,        Hips,  Hips,  LegL,   LegR,  KneeL, KneeR,
                                    Hips,      Spine, Chest, Neck,   Chest, Chest, ShoulderL,
                                    ShoulderR, ArmL,  ArmR,  ElbowL, ElbowR};
constexpr Bone Mirrored(Bone b) { // leg_L <-> leg_R ...
    if (b == Hips || (b >= Spine && b <= Head)) return b;
    return Bone(b % 2 ? b + 1 : b - 1);
}
constexpr bool UpperBody(Bone b) { return b >= Spine; }
constexpr bool RightArm(Bone b) {
    return b == ShoulderR || b == ArmR || b == ElbowR || b == WristR;
}

struct Skeleton {
    std::array<Vec3, BoneCount> rest; // joints in the T-pose, model space
};
Skeleton AdultSkeleton(float scale = 1); // scale 1 = 1.72 m

struct Pose {
    std::array<Quat, BoneCount> turn; // local rotations
    Vec3 hips{0};                     // shift of the hips, in adult metres
};

using Matrices = std::array<Mat4, BoneCount>;
Matrices BonesOf(const Skeleton& s, const Pose& p,
                 float scale = 1); // model space, for things held or worn

// For the GPU: relative to the T-pose, and with four helpers for loose cloth. A skirt's helper
// points where its thigh does, but where both thighs make a lap, the skirt lies flat on it and
// close around the knees. A sleeve's helper stays upright under the forearm, so that the bag of a
// kimono sleeve hangs down however the arm is held.
constexpr int kSkirtL = BoneCount, kSkirtR = BoneCount + 1, kSleeveL = BoneCount + 2,
              kSleeveR = BoneCount + 3, kSkinBones = BoneCount + 4;
std::array<Mat4, kSkinBones> SkinOf(const Skeleton& s, const Matrices& bones);
std::array<Mat4, kSkinBones - BoneCount> ClothOf(const Skeleton& s, const Matrices& bones);
float LapOf(std::span<const Mat4> bones); // 0: stands, 1: both thighs lie before the hips
// How far a thigh is turned about its own length, in degrees. Cloth around it is not.
float TwistOf(const Mat4& thigh, const Mat4& hips);

} // namespace art
