// A button hands the lead to the next of those who can be played.
#pragma once

#include "engine/objects/Object.h"

class TakingTurns : public ComponentOf<TakingTurns> {
public:
    void Started() override;

private:
    void HandOn();
};
