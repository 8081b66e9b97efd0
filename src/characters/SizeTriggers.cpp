/*
 * Changes the size or proportions of people who walk into a trigger. Two of the triggers remember
 * whom they have changed, so that further colliders of the same body do nothing. Shrinking and a
 * child's proportions are handed to WearsOff, which ends them later.
 */
#include "characters/SizeTriggers.h"

#include "characters/CharacterStatus.h"
#include "characters/OwnSize.h"
#include "characters/WearsOff.h"
#include "kit/characters/PasserBy.h"

#include <algorithm>

void SmallTrigger::TriggerEnter(Collider& other) {
    auto* visitor = PasserBy<CharacterStatus>(other);
    if (!visitor || IsOnSomebody(*visitor->object)) return;
    visitor->ChangeSizeSmall();
    WearsOff::Begin(*visitor->object);
}

void ChangeBodyTrigger::TriggerEnter(Collider& other) {
    auto* visitor = other.IsTrigger() ? nullptr : other.object->Get<CharacterStatus>();
    // A second change in the same visit would undo the first, so whoever is listed has to leave
    // before the room works on them again.
    if (!visitor || std::ranges::count(visitors_, visitor, &Ref<CharacterStatus>::Get)) return;
    visitors_.emplace_back(*visitor);
    visitor->ChangeBodySize(!visitor->beChild);
    if (visitor->beChild) WearsOff::Begin(*visitor->object);
}

// Whoever travels away, or is hidden meanwhile, leaves without an exit. Whoever comes in does so
// with a shoulder first.
void ChangeBodyTrigger::SeeOff() {
    constexpr Vec3 kThreshold{0.6f};
    const Bounds inside = object->Get<Collider>()->Bounds();
    // Wider by 0.6 on all sides: with a wall at 3, a visitor counts as inside up to 3.6.
    const Bounds room{inside.lo - kThreshold, inside.hi + kThreshold};
    std::erase_if(visitors_, [&](const Ref<CharacterStatus>& visitor) {
        return !visitor || !room.Has(visitor->object->Position());
    });
}

void BigFaceTrigger::TriggerEnter(Collider& other) {
    auto* visitor = PasserBy<CharacterStatus>(other);
    if (!visitor || std::ranges::find(instanceIDs_, visitor->object) != instanceIDs_.end()) return;
    visitor->BigFaceStart();
    instanceIDs_.push_back(visitor->object);
}
