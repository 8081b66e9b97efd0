// Ends the swimming of townspeople who come by.
#pragma once

#include "engine/objects/Object.h"

class SwimUnActive : public ComponentOf<SwimUnActive> {
public:
    void TriggerEnter(Collider& other) override;
};
