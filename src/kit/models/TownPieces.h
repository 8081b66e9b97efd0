// The town, or a piece of it, as objects: what one sees, bumps into and opens. Where people sit or
// sleep is for the scene to read from the town.
//   AddTown(scene.Add("Town"), art::town::BuildPiece(texts, area));
#pragma once

#include "art/town/Town.h"
#include "engine/objects/Object.h"
#include "math/Bounds.h"

class CollisionMesh;
class Material;

// With all done that takes long and needs no objects, so that another thread can make it.
struct ReadyTown {
    ReadyTown(art::town::Town built);

    art::town::Town town;
    art::Mesh halos;
    std::vector<std::shared_ptr<const CollisionMesh>> grounds; // in place of its surfaces
};

// What the hour and the options switch, and where one is indoors.
struct TownParts {
    Ref<Object> trees, streetLamps, roomLamps, schoolLamps;
    std::vector<Bounds> rooms, schoolRooms; // the latter are among the former
    std::vector<std::shared_ptr<Material>> indoors, outdoors;
};

TownParts AddTown(Object& parent, ReadyTown ready);
