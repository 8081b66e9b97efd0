/*
 * Gathers the bones that a gaze turns, chooses the place to look at, and on enabling hands the
 * component to a Gaze on the same object, made once and used again.
 */
#include "kit/characters/ik/LookAtIK.h"

#include "engine/animation/Animator.h"
#include "kit/characters/ik/Gaze.h"

LookChain LookChain::Of(Object& person, bool withSpine) {
    const auto* animator = person.GetBelow<Animator>(Among::All);
    if (!animator) return {};
    LookChain chain{.Neck = animator->Bone(HumanBone::Neck),
                    .Head = animator->Bone(HumanBone::Head),
                    .Root = person};
    if (withSpine) chain.Spine = {animator->Bone(HumanBone::Spine)};
    chain.Eyes = {animator->Bone(HumanBone::LeftEye), animator->Bone(HumanBone::RightEye)};
    return chain;
}

std::optional<Vec3> LookAtIK::Aim() const {
    // A target goes before Point, and its position is read anew at each call.
    if (const Object* target = Target.Get()) return target->Position();
    return Point;
}

void LookAtIK::Enabled() {
    if (!gaze_) gaze_ = object->Add<Gaze>();
    gaze_->Follow(*this);
}
