// Changes to the light of rooms while the main camera is in one.
#pragma once

#include "engine/objects/Object.h"
#include "math/Bounds.h"

class Daylight;

class RoomLight : public ComponentOf<RoomLight> {
public:
    std::vector<Bounds> Rooms;
    Ref<Daylight> Light;

    void Frame() override;
};
