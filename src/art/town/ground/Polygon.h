// Convex pieces of the ground plane, and how they are cut.
#pragma once
#include "art/town/Rect.h"

#include <span>

namespace art::town {

struct Poly {
    static constexpr int kMost = 20; // corners
    int n = 0;
    Vec2 p[kMost];
    void Add(Vec2 q) {
        if (n < kMost) p[n++] = q;
    }
    Rect Box() const;
    float Area() const;
    Vec2 Middle() const;
    bool Holds(Vec2 at, float margin = 0) const;
};

Rect BoxOf(std::span<const Vec2> corners);
Vec2 MiddleOf(std::span<const Vec2> corners);

Poly PolyOf(std::initializer_list<Vec2> corners);
Poly RectPoly(Rect r);
Poly Disc(Vec2 middle, Vec2 radius, int corners);
Poly Oriented(Poly poly); // counter-clockwise, as numbers

// Cuts a piece along a convex shape: returns the part inside, adds the others to `rest`.
Poly Cut(const Poly& piece, const Poly& shape, std::vector<Poly>& rest);

// The convex pieces of a band beside a line, from `from` to `to` metres to its right. There are
// none below its bridges.
struct Band {
    Poly poly;
    int segment;
};
std::vector<Band> BandsAlong(const std::vector<Vec3>& line, float from, float to,
                             const std::vector<Vec3>& bridges = {});

} // namespace art::town
