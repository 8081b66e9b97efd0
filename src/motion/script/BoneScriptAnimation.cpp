#include "motion/script/BoneScriptAnimation.h"

#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"

namespace {

using enum HumanBone;

constexpr float kSwing = 130;                 // degrees a second, times vl
constexpr float kArmsDown = 80, kElbow = 14;  // degrees
constexpr float kArmSwing = 0.7f, kKnee = 48; // share of the thigh's; degrees in mid-stride
constexpr float kHips = 0.95f, kLeg = 0.82f;  // metres, of an adult
constexpr float kSeatedHips = 0.56f;          // above the feet of one who would stand there

// Of the right side and the middle; the left side is the mirror image.
struct Seated {
    HumanBone bone, left;
    Vec3 upright, leaning;
};
constexpr Seated kSeated[] = {
    {Head, Head, {}, {-8, 0, 0}},
    {Chest, Chest, {}, {6, 0, 0}},
    {Spine, Spine, {}, {8, 0, 0}},
    {RightShoulder, LeftShoulder, {0, -4.6f, 0}, {0, -8, 0}},
    {RightUpperArm, LeftUpperArm, {-14, 0, -80}, {-52, 0, -76}},
    {RightLowerArm, LeftLowerArm, {0, -48, -14}, {0, -56, -34}},
    {RightHand, LeftHand, {70, 0, 0}, {60, 0, 0}},
    {RightUpperLeg, LeftUpperLeg, {-88, 2, 0}, {-86, 2, 0}},
    {RightLowerLeg, LeftLowerLeg, {80, 0, 0}, {92, 0, 0}},
    {RightFoot, LeftFoot, {8, 0, 0}, {-4, 0, 0}},
};

} // namespace

void BoneScriptAnimation::Created() {
    if (!m_Renderer) m_Renderer = object->GetBelow<SkinnedMeshRenderer>();
    Animator& animator = *Ref<Animator>(object->Get<Animator>());
    for (size_t i = 0; i < bones_.size(); ++i) bones_[i] = animator.Bone(HumanBone(i));
    hips_ = {0, kHips * animator.BodySize, 0};
    leg_ = kLeg * animator.BodySize;
    animator.SetEnabled(false);
    Begin(); // the first picture comes before the first frame in view
}

float BoneScriptAnimation::Pace() const {
    return leg_ * std::sin(Rad(RotateV)) * std::abs(vl) * kSwing / RotateV;
}

void BoneScriptAnimation::Frame() {
    if (!m_Renderer || !m_Renderer->IsSeen()) return;
    if (isAnimeID != animeID) Begin();
    if (animeID == AnimeID::Walk1) Walk(Game::Instance().time.Delta);
}

void BoneScriptAnimation::Begin() {
    isAnimeID = animeID;
    if (animeID != AnimeID::None) PoseReset();
    if (animeID == AnimeID::Sit1 || animeID == AnimeID::Sit2) Sit();
}

void BoneScriptAnimation::Turn(HumanBone bone, Vec3 angles) const {
    if (Object* joint = bones_[size_t(bone)].Get()) joint->SetLocalAngles(angles);
}

void BoneScriptAnimation::PoseReset() {
    for (size_t i = 0; i < bones_.size(); ++i)
        if (HumanBone(i) != Neck) Turn(HumanBone(i), {});
    Turn(LeftUpperArm, {0, 0, kArmsDown});
    Turn(RightUpperArm, {0, 0, -kArmsDown});
    Turn(LeftLowerArm, {0, kElbow, 0});
    Turn(RightLowerArm, {0, -kElbow, 0});
    bones_[size_t(Hips)]->SetLocalPosition(hips_);
}

void BoneScriptAnimation::Walk(float seconds) {
    Kaiten += vl * seconds * kSwing;
    if (std::abs(Kaiten) > RotateV) {
        Kaiten = std::clamp(Kaiten, -RotateV, RotateV);
        vl = -vl;
    }
    // Eased at the turning points; the leg that comes forward bends to clear the ground.
    const float phase = Kaiten / RotateV * kPi / 2, swing = RotateV * std::sin(phase);
    const float knee = kKnee * std::cos(phase), left = vl > 0 ? knee : 0, right = knee - left;
    Turn(LeftUpperArm, {swing * kArmSwing, 0, kArmsDown});
    Turn(RightUpperArm, {-swing * kArmSwing, 0, -kArmsDown});
    Turn(LeftUpperLeg, {-swing - left / 3, 0, 0});
    Turn(RightUpperLeg, {swing - right / 3, 0, 0});
    Turn(LeftLowerLeg, {left, 0, 0});
    Turn(RightLowerLeg, {right, 0, 0});
    const float sunk = 0.6f * leg_ * (1 - std::cos(Rad(swing))); // heel and toe make up the rest
    bones_[size_t(Hips)]->SetLocalPosition(hips_ - Vec3{0, sunk, 0});
}

void BoneScriptAnimation::Sit() {
    for (const Seated& row : kSeated) {
        const Vec3 angles = animeID == AnimeID::Sit1 ? row.upright : row.leaning;
        Turn(row.bone, angles);
        Turn(row.left, angles * Vec3{1, -1, -1});
    }
    bones_[size_t(Hips)]->SetLocalPosition(hips_ * (kSeatedHips / kHips));
}
