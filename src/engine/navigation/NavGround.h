// How a scene says what its people can walk on.
#pragma once

#include "engine/navigation/NavMesh.h"
#include "engine/objects/Object.h"

#include <memory>

// Adds the static colliders of these layers, at and below the object, but no triggers, no bodies
// and nobody who walks.
void GatherGround(const Object& object, uint32_t layers, NavGeometry& into,
                  NavArea area = kNavGround);

// What the colliders of the object, and of those below it, are for walkers.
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

// The ground of a scene, gathered from its static colliders when the scene comes to life.
class NavGround : public ComponentOf<NavGround> {
public:
    uint32_t Layers = ~0u; // of the colliders that count
    NavSettings Settings;
    std::filesystem::path File; // keeps the mesh for the next time

    // After something was put down, moved or taken away. Answers how many tiles have changed.
    int Refresh();

    void Enabled() override;
    void Disabled() override;

private:
    std::shared_ptr<NavMesh> mesh_;
};
