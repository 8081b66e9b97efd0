// A sphere around its object that swaying bones keep out of.
#pragma once

#include "engine/objects/Object.h"

class YureCollider : public ComponentOf<YureCollider> {
public:
    float radius = 0.5f; // metres
};
