#include "props/Holder.h"

#include "characters/ModelKinds.h"
#include "engine/animation/Animator.h"
#include "props/DeskObjManager.h"

namespace {

using Part = Holder::Part;

constexpr Palm kPaw{{0.065f, -0.05f, 0.01f}, 1.5f}; // of bears

// Rides and other machines have none.
const Animator* BodyOf(const Object& trm) {
    const auto* animator = trm.GetAbove<Animator>(Among::All);
    return animator && animator->Bone(HumanBone::Head) ? animator : nullptr;
}

Part PartOf(const Object& trm, bool isOfSomebody) {
    if (!isOfSomebody) return Part::Seat;
    if (DeskObjManager::isHand(trm))
        return DeskObjManager::isTrmLeft(trm) ? Part::LeftHand : Part::RightHand;
    if (trm.name == "head" || trm.name == "face") return Part::Head;
    return trm.name.starts_with("shoulder") ? Part::Shoulder : Part::Body;
}

} // namespace

Holder::Holder(Object& trm) : trm(trm), body(BodyOf(trm)), part(PartOf(trm, body)) {}

Palm PalmOf(const Animator& body) {
    if (isTeddy(*body.object)) return kPaw;
    return {kGrownPalm.at * body.BodySize, body.BodySize};
}
