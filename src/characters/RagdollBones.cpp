#include "characters/RagdollBones.h"

#include "engine/animation/Animator.h"

namespace {

using Bones = RagdollBones;

constexpr Bones::Limb kAll[] = {
    {HumanBone::Head, &Bones::Head_T, &Bones::Head_TC, Bones::Spine},
    {HumanBone::Spine, &Bones::UpperBody_T, &Bones::UpperBody_TC, Bones::Hips},
    {HumanBone::Hips, &Bones::Hip_T, &Bones::Hip_TC, -1},
    {HumanBone::LeftUpperArm, &Bones::ArmL_T, &Bones::ArmL_TC, Bones::Spine},
    {HumanBone::LeftLowerArm, &Bones::Arm2L_T, &Bones::Arm2L_TC, Bones::ArmL},
    {HumanBone::RightUpperArm, &Bones::ArmR_T, &Bones::ArmR_TC, Bones::Spine},
    {HumanBone::RightLowerArm, &Bones::Arm2R_T, &Bones::Arm2R_TC, Bones::ArmR},
    {HumanBone::LeftUpperLeg, &Bones::LegL_T, &Bones::LegL_TC, Bones::Hips},
    {HumanBone::LeftLowerLeg, &Bones::KneeL_T, &Bones::KneeL_TC, Bones::LegL},
    {HumanBone::RightUpperLeg, &Bones::LegR_T, &Bones::LegR_TC, Bones::Hips},
    {HumanBone::RightLowerLeg, &Bones::KneeR_T, &Bones::KneeR_TC, Bones::LegR},
};

// They follow the others.
struct Follower {
    HumanBone bone;
    Ref<Object> Bones::*own;
};
constexpr Follower kFollowers[] = {
    {HumanBone::Chest, &Bones::Chest_T},
    {HumanBone::Neck, &Bones::Neck_T},
    {HumanBone::LeftShoulder, &Bones::ShoulderL_T},
    {HumanBone::RightShoulder, &Bones::ShoulderR_T},
    {HumanBone::LeftFoot, &Bones::FootL_T},
    {HumanBone::RightFoot, &Bones::FootR_T},
    {HumanBone::LeftHand, &Bones::HandL_T},
    {HumanBone::RightHand, &Bones::HandR_T},
};

} // namespace

const std::span<const RagdollBones::Limb> RagdollBones::kLimbs = kAll;

bool RagdollBones::Find(const Animator& own, const Animator* ofTemplate) {
    for (const Limb& limb : kLimbs) {
        if (this->*limb.own) continue;
        this->*limb.own = own.Bone(limb.bone);
        this->*limb.copy = ofTemplate ? ofTemplate->Bone(limb.bone) : nullptr;
        if (!Head_TC) return false;
    }
    for (const Follower& bone : kFollowers)
        if (!(this->*bone.own)) this->*bone.own = own.Bone(bone.bone);
    return true;
}
