// How far down rain gets around a place: the highest thing at each point of a grid.
#pragma once

#include "engine/render/TextureData.h"
#include "math/Vec.h"

#include <optional>

class RoofMap {
public:
    static constexpr int kPoints = 64;                                         // along each side
    static constexpr float kGap = 0.6f, kWidth = kPoints * kGap, kHeight = 24; // metres

    explicit RoofMap(int points = kPoints, float gap = kGap) : side_(points), gap_(gap) {}

    // Looks only at the points that are new, and in a large map only at the nearest of them. False
    // if all stays as it was.
    bool MoveTo(Vec3 place);
    Vec3 Middle() const;
    float Width() const { return float(side_) * gap_; }
    bool IsRoofed(Vec3 place) const; // within the map

    // Alpha: from the bottom of its height to the top. With the roof of a cabin that moves.
    void Paint(TextureData& picture, std::optional<Vec3> cabin = {}) const;
    // The same without poles and fences. Its middle is half a gap further on.
    void PaintWide(TextureData& picture) const;

private:
    struct Point {
        int x = INT32_MAX, z = 0;
        float top = 0;
        bool IsAt(int atX, int atZ) const { return x == atX && z == atZ; }
    };
    size_t IndexOf(int x, int z) const;
    float TopOf(int x, int z) const; // open where nobody has looked yet
    int Nearest(float metres) const;
    template <class F> void PaintTops(TextureData& picture, F topAt) const;

    int side_;
    float gap_;
    std::vector<Point> points_; // the grid wraps round, so that none has to move
    int x_ = 0, y_ = 0, z_ = 0;
    float sky_ = 0; // how high rain comes from
    bool isWhole_ = false;
};
