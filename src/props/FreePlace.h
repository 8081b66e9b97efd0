// Where something can stand in front of a seat, going by what is to be seen there: tables of any
// kind, with whatever lies on them.
#pragma once

#include "props/Tops.h"

class FreePlace {
public:
    FreePlace(const Object& seat, float x, const Object& without); // so far to the sitter's right

    // Level, for something so large, and as near to the sitter as that gets. In the seat's space.
    std::optional<Vec3> Find(Vec2 half, float aside) const;

private:
    struct Spot {
        float height = 0, unevenness = 0;
    };
    std::optional<Spot> Look(float x, float z, Vec2 half) const;

    const float x_;
    const Tops tops_;
};
