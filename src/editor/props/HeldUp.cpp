/*
 * Offers a pose for the right arm while the held thing is active, and has the states determined
 * again when that changes or the component goes.
 */
#include "editor/props/HeldUp.h"

#include "kit/characters/AnimatorMonitor.h"

void HeldUp::Begin(Object& who, Object& thing, std::string_view pose) {
    auto* held = who.Get<HeldUp>();
    if (!held) held = &who.Add<HeldUp>();
    held->thing_ = thing;
    held->isUp_ = true;
    held->pose_ = pose;
}

std::string_view HeldUp::StateFor(AnimationLayer layer) {
    return layer == AnimationLayer::RightArm && thing_ && isUp_ ? pose_ : std::string_view();
}

void HeldUp::Frame() {
    if (!thing_) return Destroy();
    // isUp_ is the activity last seen, so nothing is chosen again until it differs.
    if (isUp_ == thing_->IsOwnActive()) return;
    isUp_ = !isUp_;
    ChooseStates();
}

void HeldUp::Destroyed() {
    if (!object->IsEnding()) ChooseStates();
}

void HeldUp::ChooseStates() {
    if (auto* body = object->Get<AnimatorMonitor>()) body->DetermineStates();
}
