// A body that has just been made or picked up may fly fast: for a while no thin wall lets it
// through.
#pragma once

#include "engine/objects/Object.h"

class CollisionChange : public ComponentOf<CollisionChange> {
public:
    float changeTime = 3; // seconds

    void ChangeDetection(bool start);

    void Created() override { ChangeDetection(true); }

private:
    void End() { ChangeDetection(false); }
};
