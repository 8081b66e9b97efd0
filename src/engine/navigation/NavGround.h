// How a scene says what its people can walk on.
#pragma once

#include "engine/navigation/NavGeometry.h"
#include "engine/objects/Object.h"

// Adds the static colliders of these layers, at and below the object, but no triggers, no bodies
// and nobody who walks. A NavigationArea is left out, unless it is asked for by itself.
void GatherGround(const Object& object, uint32_t layers, NavGeometry& into,
                  NavArea area = kNavGround);
void GatherArea(const Object& object, uint32_t layers, NavGeometry& into, NavArea area);

// What the colliders of the object, and of those below it, are for walkers. An area of the game's
// own is also given to the ground inside their trigger boxes.
class NavSurface : public ComponentOf<NavSurface> {
public:
    static constexpr NavArea kLeftOut = 255; // not there at all, like a door that opens
    NavArea Area = kNavGround;
};

// A doorway that can be closed for all or for some walkers.
class NavDoor : public ComponentOf<NavDoor> {
public:
    Vec3 Centre, Size{1.2f, 2, 0.4f}; // in the object's space
    NavKinds MayPass = kNavEverybody; // for a change in the running game: Let
    void Let(NavKinds mayPass);
};
