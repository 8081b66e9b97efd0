#include "characters/SizeTriggers.h"

#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "kit/characters/PasserBy.h"

#include <algorithm>

void SmallTrigger::TriggerEnter(Collider& other) {
    auto* visitor = PasserBy<CharacterStatus>(other);
    if (!visitor || IsOnSomebody(*visitor->object)) return;
    visitor->ChangeSizeSmall();
    visitor->RegainSizeLater();
}

void ChangeBodyTrigger::TriggerEnter(Collider& other) {
    auto* visitor = other.IsTrigger() ? nullptr : other.object->Get<CharacterStatus>();
    if (!visitor || visitor->beChild) return;
    visitor->ChangeBodySize(true);
    if (visitor->beChild) visitors_.emplace_back(*visitor);
}

// Whoever travels away, or is hidden meanwhile, leaves without an exit. Whoever comes in does so
// with a shoulder first.
void ChangeBodyTrigger::SeeOff() {
    constexpr Vec3 kThreshold{0.6f};
    const Bounds inside = object->Get<Collider>()->Bounds();
    const Bounds room{inside.lo - kThreshold, inside.hi + kThreshold};
    std::erase_if(visitors_, [&](const Ref<CharacterStatus>& visitor) {
        if (visitor && room.Has(visitor->object->Position())) return false;
        if (visitor) visitor->ChangeBodySize(false);
        return true;
    });
}

void BigFaceTrigger::TriggerEnter(Collider& other) {
    auto* visitor = PasserBy<CharacterStatus>(other);
    if (!visitor || std::ranges::find(instanceIDs_, visitor->object) != instanceIDs_.end()) return;
    visitor->BigFaceStart();
    instanceIDs_.push_back(visitor->object);
}
