// People in the way of whoever is being played step aside, if they go by themselves.
#pragma once

#include "engine/objects/Object.h"

class ElbowRoom : public ComponentOf<ElbowRoom> {
public:
    void Step() override;
};
