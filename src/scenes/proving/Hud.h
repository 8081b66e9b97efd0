// The time, and which keys lead the figure.
#pragma once

#include "engine/objects/Object.h"

class Hud : public ComponentOf<Hud> {
public:
    void Created() override;
    void Frame() override;
};
