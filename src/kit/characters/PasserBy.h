// Who of the town has come into a trigger.
//   void TriggerEnter(Collider& other) { if (auto* mind = PasserBy<CharacterAI>(other)) ... }
#pragma once

#include "engine/physics/Collider.h"

// None for the player, for things, and for the triggers that people carry.
template <class T> T* PasserBy(const Collider& visitor) {
    const Object& who = *visitor.object;
    return visitor.IsTrigger() || who.tag == "Player" ? nullptr : who.Get<T>();
}
