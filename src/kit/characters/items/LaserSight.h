// A beam that shows where its wielder aims. The object's mesh is one metre long, along z.
#pragma once

#include "engine/objects/Object.h"

class LaserSight : public ComponentOf<LaserSight> {
public:
    static constexpr int kOrder = 2020; // once hands are where they are to be

    float Range = 60;         // metres
    Ref<Object> UpperBodyTrm; // ahead of this when the aim is behind the wielder; none: the wielder

    void LateFrame() override;
};
