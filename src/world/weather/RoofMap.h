// How far down rain gets around a place: the highest thing at each point of a grid.
#pragma once

#include "engine/render/TextureData.h"
#include "math/Vec.h"

class RoofMap {
public:
    static constexpr int kPoints = 64;                                         // along each side
    static constexpr float kGap = 0.6f, kWidth = kPoints * kGap, kHeight = 24; // metres

    // Looks only at the points that are new. False if the middle stays where it was.
    bool MoveTo(Vec3 place);
    Vec3 Middle() const;
    bool IsRoofed(Vec3 place) const;        // within the map
    void Paint(TextureData& picture) const; // alpha: from the bottom of its height to the top

private:
    struct Point {
        int x = INT32_MAX, z = 0;
        float top = 0;
    };
    static size_t IndexOf(int x, int z);

    std::vector<Point> points_; // the grid wraps round, so that none has to move
    int x_ = 0, y_ = 0, z_ = 0;
};
