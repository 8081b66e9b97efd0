// How the one who is played fares, in a corner of the screen.
#pragma once

#include "engine/objects/Object.h"

class HealthCard : public ComponentOf<HealthCard> {
public:
    void Created() override;
    void Frame() override;
};
