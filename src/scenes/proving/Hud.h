// The time, the keys, and buttons for fingers.
#pragma once

#include "engine/objects/Object.h"

class Hud : public ComponentOf<Hud> {
public:
    void Created() override;
    void Frame() override;
};
