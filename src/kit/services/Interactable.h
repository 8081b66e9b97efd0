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
    virtual bool CanInteract(Object& /*who*/) { return true; }
    virtual void Interact(Object& who) = 0;
    virtual std::optional<Place> TargetPoint(Object& /*who*/) {
        return {};
    } // to stand; in the world
};
