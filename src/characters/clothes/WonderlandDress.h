// Whoever is played in this dress changes size with two buttons.
#pragma once

#include "engine/objects/Object.h"

class WonderlandDress : public ComponentOf<WonderlandDress> {
public:
    void Started() override;

private:
    void Shrink();
    void Grow();
};
