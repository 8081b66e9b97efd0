// What goes off with a bang and confetti, and throws whoever is near off their segway.
#pragma once

#include "core/places/PlayerTrigger.h"

void Bang(Vec3 at);

// Lies there until the player comes too near.
class Mine : public ComponentOf<Mine, PlayerTrigger> {
public:
    void Entered(Object& player) override;
};

// Is thrown up, comes down, and goes off. It goes back to its pool then.
class TossedBomb : public ComponentOf<TossedBomb> {
public:
    void Toss(float fuse); // seconds

private:
    void Burst();
};
