// Something that people can use where it stands: a switch, a bell, a cash box. They do it with the
// ability Interact.
#pragma once

#include "engine/objects/Object.h"

#include <optional>

class Interactable : public Component {
public:
    struct Place {
        Vec3 position;
        Quat rotation;
    };
    // The prompt looks for one on everything around the player, at each step: known by its class,
    // it is found ten times as fast.
    using Self = Interactable;
    static const ComponentClass& Info() {
        static const auto info = ComponentClass::Of<Interactable, Component, Component>();
        return info;
    }

    virtual bool CanInteract(Object& /*who*/) { return true; }
    virtual void Interact(Object& who) = 0;
    virtual std::optional<Place> TargetPoint(Object& /*who*/) {
        return {};
    } // to stand; in the world
};
