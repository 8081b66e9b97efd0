// Turns the air into water while the player swims and the camera is below the surface.
#pragma once

#include "engine/objects/Object.h"

class UnderwaterFog : public ComponentOf<UnderwaterFog> {
public:
    static constexpr int kOrder = 200; // after the camera has moved, and over the light of the day

    void LateFrame() override;
};
