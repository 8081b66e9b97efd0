// Slabs, roofs and awnings.
#pragma once
#include "art/shapes/Chance.h"
#include "art/shapes/Palette.h"
#include "art/town/Structure.h"

namespace art {

Color UnderEaves(Color wall, float share = 1); // it is cooler there

class Carpenter {
public:
    Structure& work;
    Mesh& m;
    Color outside = pal::kCream; // of gables

    explicit Carpenter(Structure& work) : work(work), m(work.solid) {}

    void Box(Vec3 lo, Vec3 hi, Color c, Surface s = Surface::Matt, unsigned skip = 0) {
        m.Ink(c, s).Box(lo, hi, skip);
    }
    void Slab(Vec3 lo, Vec3 hi, Color top, Color rest = 0);
    void Canopy(Vec3 lo, Vec3 hi, Color c); // a flat roof before a house
    void Awning(Vec3 middle, float width, float depth, Color stripes, Color cloth);

    // Roofs sit on a rectangle, whose half sizes are x and z. One lands on them, as on what is
    // held: a face; or a spire or a dome, whose outline is given from below as radius and height.
    void Hold(Vec3 a, Vec3 b, Vec3 c, Vec3 d);
    void HoldRound(Vec3 middle, std::initializer_list<Vec2> outline);
    void Flat(Vec3 middle, float x, float z, Color rim, float rise = 0.35f);
    // Its ridge runs along x.
    void Gable(Vec3 middle, float x, float z, float height, Color tiles, float eaves = 0.45f);
    void Hip(Vec3 middle, float x, float z, float height, float ridge, Color tiles, float eaves,
             float curl, int ribs = 14); // curved, its corners turn up
    void Barrel(Vec3 middle, float x, float z, float height, Color tiles); // an arch along x
    // Eaves round a storey whose upper neighbour is smaller by `in` on each side.
    void Skirt(Vec3 middle, float x, float z, float in, float rise, Color tiles, float eaves,
               float curl);
    // A small gable that stands in a roof.
    void Dormer(Vec3 foot, float yaw, float half, float height, float depth, Color tiles);
};

} // namespace art
