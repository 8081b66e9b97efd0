// For whom doors and gates open: people, animals and cars.
#pragma once

#include "engine/physics/Collider.h"
#include "kit/Layers.h"
#include "kit/characters/Townsperson.h"

// Who lies in a doorway keeps it open, too.
constexpr uint32_t kVisitorLayers = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy) |
                                    Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Ragdoll);

inline bool IsVisitor(const Collider& collider) {
    const Object& who = *collider.object;
    return !collider.IsTrigger() && (who.tag == "Player" || who.tag == "Car" || IsTownsperson(who));
}
