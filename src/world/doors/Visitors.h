// For whom doors and gates open: people, animals and cars.
#pragma once

#include "engine/physics/Collider.h"
#include "kit/Layers.h"

// Who lies in a doorway keeps it open, too.
constexpr uint32_t kVisitorLayers = Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy) |
                                    Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Ragdoll);

inline bool IsVisitor(const Collider& collider) {
    const std::string& tag = collider.object->tag;
    return !collider.IsTrigger() &&
           (tag == "Player" || tag == "Character 1" || tag == "Enemy" || tag == "Car");
}
