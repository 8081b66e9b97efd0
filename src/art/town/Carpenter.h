// Slabs, roofs and awnings.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Palette.h"
#include "art/town/Kit.h"

namespace art {

Color UnderEaves(Color wall, float share = 1); // it is cooler there

class Carpenter {
public:
    Building& b;
    Mesh& m;
    Color outside = pal::kCream; // of gables

    explicit Carpenter(Building& b) : b(b), m(b.solid) {}

    void Slab(Vec3 lo, Vec3 hi, Color top, Color rest = 0);
    // Makes a face solid, as roofs do by themselves; or a spire or a dome, whose outline is given
    // from below as radius and height.
    void Hold(Vec3 p, Vec3 q, Vec3 r, Vec3 s);
    void HoldRound(Vec3 c, std::initializer_list<Vec2> outline);
    // Roofs sit on a rectangle (half sizes x, z) at height y.
    void Gable(Vec3 c, float hx, float hz, float height, Color tiles,
               float eaves = 0.45f); // ridge along x
    void Hip(Vec3 c, float hx, float hz, float height, float ridge, Color tiles, float eaves,
             float curl,
             int ribs = 14);                                            // curved, corners up
    void Barrel(Vec3 c, float hx, float hz, float height, Color tiles); // an arch along x
    // Eaves round a storey whose upper neighbour is smaller by `in` on each side.
    void Skirt(Vec3 c, float hx, float hz, float in, float rise, Color tiles, float eaves,
               float curl);
    void Dormer(Vec3 foot, float turnY, float half, float height, float depth,
                Color tiles); // a small gable standing in a roof
    void Flat(Vec3 c, float hx, float hz, Color rim, float rise = 0.35f);
    void Canopy(Vec3 lo, Vec3 hi, Color c); // a flat roof before a house
    void Awning(Vec3 c, float width, float depth, Color a, Color bb);
    void Box(Vec3 lo, Vec3 hi, Color c, Surface s = Surface::Matt, unsigned skip = 0) {
        m.Ink(c, s);
        m.Box(lo, hi, skip);
    }
};

} // namespace art
