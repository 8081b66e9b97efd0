// Who has entered a zone that is for the player alone.
#pragma once

#include "engine/physics/Collider.h"

// None for others, and for a likeness of the player.
template <class T> T* PlayersAbility(const Collider& visitor) {
    const Object& who = *visitor.object;
    const bool isPlayer =
        !visitor.IsTrigger() && who.tag == "Player" && who.name.find("Dummy") == std::string::npos;
    return isPlayer ? who.Get<T>() : nullptr;
}
