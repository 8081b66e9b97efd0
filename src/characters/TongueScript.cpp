/*
 * Puts a tongue of four bones into fixed poses. ChangePose hands the type to Bend, which silences
 * the animator, settles the sway and writes places and angles from the tables. For Down it does so
 * once more a moment later.
 */
#include "characters/TongueScript.h"

#include "engine/animation/Animator.h"
#include "motion/sway/YureManager.h"

#include <algorithm>

namespace {

constexpr Vec3 kRest[] = {{}, {0, -0.0003f, 0.01109f}, {0, 0, 0.01079f}, {0, 0, 0.0113f}};

struct Pose {
    TongueScript::PoseType type;
    Vec3 root;      // its place
    Vec3 angles[4]; // of each bone
};
constexpr Pose kPoses[] = {
    {TongueScript::Down, {}, {{}, {34.43f, 0, 0}, {34.43f, 0, 0}, {34.43f, 0, 0}}},
    {TongueScript::DownPhysics, {}, {}},
    {TongueScript::Up, {}, {{}, {-6.43f, 0, 0}, {-34.43f, 0, 0}, {-34.43f, 0, 0}}},
    {TongueScript::Left, {0.005f, 0, 0}, {{0, 24, 0}, {-20, 24, 0}, {-20, 24, 0}, {-20, 24, 0}}},
    {TongueScript::Right,
     {-0.005f, 0, 0},
     {{0, -24, 0}, {-20, -24, 0}, {-20, -24, 0}, {-20, -24, 0}}},
};

} // namespace

std::array<Object*, 4> TongueScript::Bones() const {
    return {bone1.Get(), bone2.Get(), bone3.Get(), bone4.Get()};
}

void TongueScript::Reset() {
    const auto bones = Bones();
    for (size_t i = 0; i < bones.size(); ++i)
        if (bones[i]) bones[i]->SetLocalPose(kRest[i], {});
}

// Types without a row in kPoses, such as UpDown, are turned away before anything is touched.
bool TongueScript::Bend(PoseType type) {
    const auto pose = std::ranges::find(kPoses, type, &Pose::type);
    if (pose == std::end(kPoses)) return false;
    if (auto* animator = object->GetBelow<Animator>()) animator->SetEnabled(false);
    if (auto* sway = object->GetBelow<YureManager>(Among::All)) {
        sway->StopYure(true); // now: later it would undo the pose
        // DownPhysics alone leaves the sway running, from a straight tongue; in other poses it
        // would move the bones away again.
        sway->ON = type == DownPhysics;
        sway->SetEnabled(sway->ON);
    }
    Reset();
    // Must follow Reset, which puts the root back to its place at rest.
    if (bone1) bone1->SetLocalPosition(pose->root);
    const auto bones = Bones();
    for (size_t i = 0; i < bones.size(); ++i)
        if (bones[i]) bones[i]->SetLocalAngles(pose->angles[i]);
    return true;
}

void TongueScript::ChangePose(int ptype) {
    if (!Bend(PoseType(ptype))) return;
    // Comes after Bend, so that a type without a pose leaves a waiting repeat alone.
    Cancel(&TongueScript::PoseDownInvoke); // of the last pose
    // The clip that moved it may have the last word in this frame.
    if (ptype == Down) After(0.1f, &TongueScript::PoseDownInvoke);
}

// Calls Bend and not ChangePose, which would set the timer anew without end.
void TongueScript::PoseDownInvoke() { Bend(Down); }
