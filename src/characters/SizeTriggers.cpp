#include "characters/SizeTriggers.h"

#include "characters/CharacterStatus.h"
#include "engine/physics/Collider.h"

#include <algorithm>

namespace {

CharacterStatus* Visitor(const Collider& other) {
    if (other.IsTrigger() || other.object->tag == "Player") return nullptr;
    return other.object->Get<CharacterStatus>();
}

} // namespace

void SmallTrigger::TriggerEnter(Collider& other) {
    if (auto* visitor = Visitor(other)) visitor->ChangeSizeSmall();
}

void BigFaceTrigger::TriggerEnter(Collider& other) {
    auto* visitor = Visitor(other);
    if (!visitor || std::ranges::find(instanceIDs_, visitor->object) != instanceIDs_.end()) return;
    visitor->BigFaceStart();
    instanceIDs_.push_back(visitor->object);
}
