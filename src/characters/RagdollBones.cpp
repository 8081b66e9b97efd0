/*
 * Ties the bones of a humanoid animator to named members, so that loops can fill them. The two
 * tables hold member pointers: limbs, which have a counterpart in the template, and followers,
 * looked up on the character alone. Find walks both and fills what is still empty.
 */
#include "characters/RagdollBones.h"

#include "engine/animation/Animator.h"

namespace {

using Bones = RagdollBones;

// The order must be that of the enum in the header, since hangsOn is an index into this very
// table: the left forearm names ArmL, 3, which is the row of the left upper arm. The hips, with
// -1, are the root.
constexpr Bones::Limb kAll[] = {
    {HumanBone::Head, &Bones::Head_T, &Bones::Head_TC, Bones::Spine, HumanBone::LeftEye},
    {HumanBone::Spine, &Bones::UpperBody_T, &Bones::UpperBody_TC, Bones::Hips, HumanBone::Chest},
    {HumanBone::Hips, &Bones::Hip_T, &Bones::Hip_TC, -1, HumanBone::LeftUpperLeg},
    {HumanBone::LeftUpperArm, &Bones::ArmL_T, &Bones::ArmL_TC, Bones::Spine,
     HumanBone::LeftLowerArm},
    {HumanBone::LeftLowerArm, &Bones::Arm2L_T, &Bones::Arm2L_TC, Bones::ArmL, HumanBone::LeftHand},
    {HumanBone::RightUpperArm, &Bones::ArmR_T, &Bones::ArmR_TC, Bones::Spine,
     HumanBone::RightLowerArm},
    {HumanBone::RightLowerArm, &Bones::Arm2R_T, &Bones::Arm2R_TC, Bones::ArmR,
     HumanBone::RightHand},
    {HumanBone::LeftUpperLeg, &Bones::LegL_T, &Bones::LegL_TC, Bones::Hips,
     HumanBone::LeftLowerLeg},
    {HumanBone::LeftLowerLeg, &Bones::KneeL_T, &Bones::KneeL_TC, Bones::LegL, HumanBone::LeftFoot},
    {HumanBone::RightUpperLeg, &Bones::LegR_T, &Bones::LegR_TC, Bones::Hips,
     HumanBone::RightLowerLeg},
    {HumanBone::RightLowerLeg, &Bones::KneeR_T, &Bones::KneeR_TC, Bones::LegR,
     HumanBone::RightFoot},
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
        if (!(this->*limb.own)) this->*limb.own = own.Bone(limb.bone);
        if (!(this->*limb.copy) && ofTemplate) this->*limb.copy = ofTemplate->Bone(limb.bone);
        // Head is the first row, so this is decided in the first pass: without a template head,
        // the character's own head may be set, but no other bone is looked up.
        if (!Head_TC) return false;
    }
    for (const Follower& bone : kFollowers)
        if (!(this->*bone.own)) this->*bone.own = own.Bone(bone.bone);
    return true;
}
