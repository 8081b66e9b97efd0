// What the hour does to the town's light: sun and sky, lamps, fog, and the light of rooms.
#pragma once

#include "engine/objects/Object.h"

class Lighting : public ComponentOf<Lighting> {
public:
    void FollowTheDay() {}
    void Advance() {}
};
