// The town, or a piece of it, as objects: what one sees, bumps into and opens. Where people sit or
// sleep is for the scene to read from the town.
//   AddTown(scene.Add("Town"), art::town::BuildPiece(texts, area));
#pragma once

#include "art/town/Town.h"
#include "engine/objects/Object.h"

void AddTown(Object& parent, art::town::Town town);

// A door, a gate, a curtain, a lift: what opens on it slides or turns.
class Opening : public ComponentOf<Opening> {
public:
    struct Leaf {
        Ref<Object> object;
        Vec3 place, slide; // when closed; how far it moves along its own axes
        float angle = 0, turn = 0;
    };
    art::town::Mover::Kind Kind = art::town::Mover::TurningDoor;
    std::string Id, Building; // as the plan has them
    std::vector<Leaf> Leaves;
    std::vector<float> Stops; // heights, of a lift

    void SetOpen(float share); // 0 closed, 1 open
};
