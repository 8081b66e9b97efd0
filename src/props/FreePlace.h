// Where something can stand in front of a seat, going by what is to be seen there: tables of any
// kind, with whatever lies on them.
#pragma once

#include "math/Vec.h"

#include <array>
#include <optional>
#include <vector>

struct Bounds;
class MeshRenderer;
class Object;

class FreePlace {
public:
    FreePlace(const Object& seat, float x, const Object& without); // so far to the sitter's right

    // Level, for something so large, and as near to the sitter as that gets. In the seat's space.
    std::optional<Vec3> Find(Vec2 half, float aside) const;

private:
    using Face = std::array<Vec3, 3>;
    struct Spot {
        float height = 0, unevenness = 0;
    };
    void TakeIn(const MeshRenderer& renderer, const Bounds& space);
    void TakeIn(const Face& face);
    std::optional<float> TopAt(float x, float z) const;
    std::optional<Spot> Look(float x, float z, Vec2 half) const;

    const Object& seat_;
    const float x_;
    std::vector<Face> faces_; // to stand on, in the seat's space
};
