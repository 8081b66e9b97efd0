#include "characters/SizeTriggers.h"

#include "characters/CharacterStatus.h"
#include "engine/physics/Collider.h"

#include <algorithm>

namespace {

constexpr float kSmallFor = 180; // seconds

CharacterStatus* Visitor(const Collider& other) {
    if (other.IsTrigger() || other.object->tag == "Player") return nullptr;
    return other.object->Get<CharacterStatus>();
}

} // namespace

// It wears off.
void SmallTrigger::TriggerEnter(Collider& other) {
    auto* visitor = Visitor(other);
    if (!visitor) return;
    visitor->ChangeSizeSmall();
    visitor->Cancel(&CharacterStatus::GrowBack);
    visitor->After(kSmallFor, &CharacterStatus::GrowBack);
}

void BigFaceTrigger::TriggerEnter(Collider& other) {
    auto* visitor = Visitor(other);
    if (!visitor || std::ranges::find(instanceIDs_, visitor->object) != instanceIDs_.end()) return;
    visitor->BigFaceStart();
    instanceIDs_.push_back(visitor->object);
}
