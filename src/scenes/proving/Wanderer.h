// Strolls from place to place and looks about in between.
#pragma once

#include "engine/objects/Object.h"

class Wanderer : public ComponentOf<Wanderer> {
public:
    Vec3 Middle; // of where it strolls
    float Range = 30;

    void Started() override { ChooseWay(); }
    void Frame() override;

private:
    void ChooseWay();
};
