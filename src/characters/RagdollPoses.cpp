// Poses that are written straight into the bones.
#include "characters/RagdollGenerater.h"

namespace {

using Bones = RagdollBones;

// Names the bone by its member, so that one table fits whichever figure Apply is given.
struct Turn {
    Ref<Object> Bones::*bone;
    Vec3 angles;
};

// The arms mirror each other: 80 degrees about z on the left, -80 on the right.
constexpr Turn kArmsDown[] = {
    {&Bones::ArmL_T, {0, 0, 80}},
    {&Bones::ArmR_T, {0, 0, -80}},
};

constexpr Turn kRest[] = {
    {&Bones::Head_T, {}},          {&Bones::Neck_T, {}},      {&Bones::Hip_T, {}},
    {&Bones::Chest_T, {}},         {&Bones::Chest2_T, {}},    {&Bones::UpperBody_T, {}},
    {&Bones::ShoulderL_T, {}},     {&Bones::ShoulderR_T, {}}, {&Bones::ArmL_T, {0, 0, 80}},
    {&Bones::ArmR_T, {0, 0, -80}}, {&Bones::Arm2L_T, {}},     {&Bones::Arm2R_T, {}},
    {&Bones::LegL_T, {}},          {&Bones::LegR_T, {}},      {&Bones::KneeL_T, {}},
    {&Bones::KneeR_T, {}},         {&Bones::FootL_T, {}},     {&Bones::FootR_T, {}},
};

constexpr Turn kAtTheWheel[] = {
    {&Bones::Head_T, {-17, 0, 0}},
    {&Bones::Neck_T, {}},
    {&Bones::Chest_T, {12.577f, 0, 0}},
    {&Bones::UpperBody_T, {}},
    {&Bones::Hip_T, {}},
    {&Bones::ShoulderL_T, {}},
    {&Bones::ShoulderR_T, {}},
    {&Bones::ArmL_T, {-8.9f, 29.8f, 49.745f}},
    {&Bones::ArmR_T, {-36.14f, 0, -79.9f}},
    {&Bones::Arm2L_T, {0, 90.9f, -31.5f}},
    {&Bones::Arm2R_T, {0, -84, 0}},
    {&Bones::HandL_T, {}},
    {&Bones::HandR_T, {}},
    {&Bones::LegL_T, {-78, 160, -161}},
    {&Bones::LegR_T, {-78, -160, 161}},
    {&Bones::KneeL_T, {70, -14, -3}},
    {&Bones::KneeR_T, {70, 14, 3}},
};

// Head and neck are not in here; PoseShoulderDown straightens them through kRest beforehand.
constexpr Turn kOverAShoulder[] = {
    {&Bones::Hip_T, {37, 5, 4}},
    {&Bones::Chest_T, {40, 0, 0}},
    {&Bones::Chest2_T, {40, -4, 3}},
    {&Bones::UpperBody_T, {40, 0, 0}},
    {&Bones::ShoulderL_T, {-3.3f, 13.4f, 0.17f}},
    {&Bones::ShoulderR_T, {-3, -11, -0.137f}},
    {&Bones::ArmL_T, {-5, 67.226f, -27.979f}},
    {&Bones::ArmR_T, {-6.659f, -67.226f, 20}},
    {&Bones::Arm2L_T, {5, 20, 2.4f}},
    {&Bones::Arm2R_T, {12.5f, -12.4f, -1.24f}},
    {&Bones::HandL_T, {-6.259f, -0.154f, -0.169f}},
    {&Bones::LegL_T, {-44, 0, 1.4f}},
    {&Bones::LegR_T, {-50, 0, 0.4f}},
    {&Bones::KneeL_T, {21, 0.3f, 1.2f}},
    {&Bones::KneeR_T, {22, -0.7f, -1.2f}},
    {&Bones::FootL_T, {32, -1, 1}},
    {&Bones::FootR_T, {26, 1.6f, 2}},
};

// Angles are set, not added, so applying a pose twice gives the same result. Bones that the figure
// lacks are skipped.
void Apply(std::span<const Turn> pose, const Bones& bones) {
    for (const Turn& turn : pose)
        if (const Ref<Object>& bone = bones.*turn.bone) bone->SetLocalAngles(turn.angles);
}

} // namespace

// Goes without a reset: bones that the table does not name, such as Chest2_T and the feet, keep
// their angles.
void RagdollGenerater::PoseDrive() { Apply(kAtTheWheel, *this); }

void RagdollGenerater::PoseReset() { Apply(kRest, *this); }

// The reset has to come first, since kRest also names bones of the second table and would
// straighten them again.
void RagdollGenerater::PoseShoulderDown() {
    PoseReset();
    Apply(kOverAShoulder, *this);
}

// Turns the two upper arms and leaves the other bones alone. Without a left arm the right one is
// not turned either.
void RagdollGenerater::PoseArmDown() {
    if (ArmL_T) Apply(kArmsDown, *this);
}
