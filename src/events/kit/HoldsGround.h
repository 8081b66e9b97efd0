// Stays where its fight is: a blow may bowl it over, but carries it over no edge of a roof.
#pragma once

#include "engine/objects/Object.h"

class HoldsGround : public ComponentOf<HoldsGround> {
public:
    void Step() override;

private:
    Vec3 stood_; // before it fell
};
