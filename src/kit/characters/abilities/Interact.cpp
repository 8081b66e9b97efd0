/*
 * Gives ReachFor its target and its deed: a thing whose enabled Interactable accepts this
 * character, used from where it stands or from the Interactable's own place.
 */
#include "kit/characters/abilities/Interact.h"

#include "kit/characters/CharacterController.h"
#include "kit/services/Interactable.h"

namespace {

constexpr float kSlowest = 0.4f; // metres a second

} // namespace

Interact::Interact() {
    m_StateName = "press-button";
    m_HandleSeconds = 0.4f;
    m_StateSeconds = 0.8f;
}

bool Interact::IsMeant(Object& thing) {
    auto* usable = thing.Get<Interactable>();
    return usable && usable->IsEnabled() && usable->CanInteract(*object);
}

// Not checked for null, because ReachFor passes only what Find got past IsMeant.
void Interact::Handle(Object& thing) { thing.Get<Interactable>()->Interact(*object); }

bool Interact::GoesThere(Object& thing) {
    // Without a place the answer is false, and ReachFor begins on the spot.
    const auto place = MoveToObjectPoint ? thing.Get<Interactable>()->TargetPoint(*object)
                                         : std::optional<Interactable::Place>();
    if (place) m_Controller->MoveToTarget(place->position, place->rotation, kSlowest, *this);
    return bool(place);
}
