/*
 * Turns a bag about its strap each frame so that it hangs along the world's vertical, starting
 * from the local pose stored when it was enabled.
 */
#include "actions/DanglingBag.h"

#include "characters/CharacterMarkers.h"
#include "kit/characters/OwnParts.h"

namespace {

constexpr Vec3 kStrap{0.3f, 0.79f, 0.29f}; // where it lies on the shoulder

} // namespace

void DanglingBag::Begin(Object& wearer) {
    if (const auto* bag = OwnPart<Kaban>(wearer, Among::Active)) bag->object->Add<DanglingBag>();
}

void DanglingBag::End(Object& wearer) {
    if (auto* bag = OwnPart<DanglingBag>(wearer)) bag->Destroy();
}

void DanglingBag::Enabled() {
    place_ = object->LocalPosition();
    turn_ = object->LocalRotation();
}

// It swings along the wearer's side, about the shoulder.
void DanglingBag::LateFrame() {
    // The world's up as the resting bag sees it. Upright gives an angle of 0, and an up of (1, 0,
    // 0) gives -90 degrees.
    const Vec3 up = Inverse(object->Parent()->Rotation() * turn_) * Vec3{0, 1, 0};
    const Quat swing = About({0, 0, 1}, std::atan2(-up.x, up.y) * 180 / kPi);
    const Vec3 strap = kStrap * object->LocalScale();
    // The shift cancels what the swing does to the strap, which therefore stays in place.
    object->SetLocalPose(place_ + turn_ * (strap - swing * strap), turn_ * swing);
}

void DanglingBag::Disabled() { object->SetLocalPose(place_, turn_); }
