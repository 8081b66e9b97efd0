// A trigger that knows the player: on foot, seated, carried, on a ride or in a vehicle.
//   class ParkGate : public ComponentOf<ParkGate, PlayerTrigger> {
//       void Entered(Object& player) override;
//       void Left(Object& player) override;
//   };
// Whoever has entered leaves, also by travelling away, or when another character takes the lead or
// the trigger is switched off. The town's centre tells them, with each step.
#pragma once

#include "engine/objects/Object.h"

class PlayerTrigger : public Component {
public:
    // The centre looks for them on everything around the player: known by their class, they are
    // found at once.
    using Self = PlayerTrigger;
    static const ComponentClass& Info() {
        static const auto info = ComponentClass::Of<PlayerTrigger, Component, Component>();
        return info;
    }

    virtual void Entered(Object& /*player*/) {}
    virtual void Stays(Object& /*player*/) {} // each step, from the first on
    virtual void Left(Object& /*player*/) {}
};
