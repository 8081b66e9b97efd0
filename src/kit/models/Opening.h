// A door, a gate, a curtain, a lift: what opens on it slides or turns.
#pragma once

#include "art/town/Town.h"
#include "engine/objects/Object.h"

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
