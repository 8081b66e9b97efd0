#include "editor/props/HeldUp.h"

#include "kit/characters/AnimatorMonitor.h"

void HeldUp::Begin(Object& who, Object& thing, std::string_view pose) {
    auto* held = who.Get<HeldUp>();
    if (!held) held = &who.Add<HeldUp>();
    held->thing_ = thing;
    held->pose_ = pose;
}

std::string_view HeldUp::StateFor(AnimationLayer layer) {
    return layer == AnimationLayer::RightArm && thing_ ? pose_ : std::string_view();
}

void HeldUp::Frame() {
    if (!thing_) Destroy();
}

void HeldUp::Destroyed() {
    if (object->IsEnding()) return;
    if (auto* body = object->Get<AnimatorMonitor>()) body->DetermineStates();
}
