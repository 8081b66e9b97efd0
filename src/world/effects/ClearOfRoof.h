// Lifts a mark out of the roof under which its wearer sits, as in a car.
#pragma once

#include "engine/objects/Object.h"

class ClearOfRoof : public ComponentOf<ClearOfRoof> {
public:
    static constexpr int kOrder = 2060; // after all that moves heads

    void LateFrame() override;

private:
    bool isLifted_ = false;
};
