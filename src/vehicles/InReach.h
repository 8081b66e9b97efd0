// What somebody can get onto from where they stand.
//   BikeControl* bike = NearestInReach<BikeControl>(hana);
#pragma once

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

// Of the vehicles whose reach somebody stands in: other triggers of theirs look ahead, or spray.
template <class T> T* NearestInReach(const Object& who) {
    constexpr float kWide = 0.25f, kHigh = 1.6f; // metres, of an adult
    const float size = who.WorldScale().y;
    T* nearest = nullptr;
    for (const Collider* trigger : Game::Instance().physics.OverlapCapsule(
             who.ToWorld({0, kHigh / 2, 0}), kWide * size, kHigh * size,
             {.mask = Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Doorway),
             .triggers = true,
             .solids = false})) {
        T* vehicle = trigger->object->GetAbove<T>();
        const bool isReach = vehicle && (trigger->object == vehicle->object ||
                                         trigger->object->Layer() == Layer::Doorway);
        if (isReach && (!nearest || Distance(vehicle->object->Position(), who.Position()) <
                                        Distance(nearest->object->Position(), who.Position())))
            nearest = vehicle;
    }
    return nearest;
}
