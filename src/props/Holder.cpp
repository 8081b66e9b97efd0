#include "props/Holder.h"

#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "engine/animation/Animator.h"
#include "props/DeskObjManager.h"

namespace {

using Part = Holder::Part;

constexpr Palm kPaw{{0.065f, -0.05f, 0.01f}, 1.5f}; // of bears

Part PartOf(const Object& trm, bool isOfSomebody) {
    if (DeskObjManager::isHand(trm))
        return DeskObjManager::isTrmLeft(trm) ? Part::LeftHand : Part::RightHand;
    if (!isOfSomebody) return Part::Seat;
    if (trm.name == "head" || trm.name == "face") return Part::Head;
    return trm.name.starts_with("shoulder") ? Part::Shoulder : Part::Body;
}

} // namespace

Holder::Holder(Object& trm)
    : trm(trm), who(trm.GetAbove<CharacterStatus>(Among::All)), part(PartOf(trm, who)) {}

Palm PalmOf(const CharacterStatus* who) {
    if (!who) return kGrownPalm;
    if (isTeddy(*who->object)) return kPaw;
    const auto* body = who->object->Get<Animator>();
    const float size = body ? body->BodySize : 1;
    return {kGrownPalm.at * size, size};
}
