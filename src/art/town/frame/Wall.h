// One face of a wall: u leads along it, v up, and `plane` is where it stands across.
#pragma once
#include "art/shapes/Forms.h"
#include "art/town/Side.h"
#include "art/town/frame/Frame.h"

namespace art::town {

inline Vec3 AlongWall(bool alongX, float u, float v, float plane) {
    return alongX ? Vec3{u, v, plane} : Vec3{plane, v, u};
}

struct Wall {
    bool alongX;
    float plane, lo, hi;
    float out; // 1 or -1: the way it looks

    Vec3 At(float u, float v, float before = 0) const {
        return AlongWall(alongX, u, v, plane + out * before);
    }
    Vec3 Normal() const { return AlongWall(alongX, 0, 0, out); }
    Wall Before(float by) const { return {alongX, plane + out * by, lo, hi, out}; }
    Wall Turned() const { return {alongX, plane, lo, hi, -out}; }
    Wall Longer(float by) const { return {alongX, plane, lo - by, hi + by, out}; }
    bool Has(const Frame::Hole& hole) const {
        return hole.alongX == alongX && plane > hole.from && plane < hole.to;
    }
};
Wall WallOf(const Rect& r, Side side); // looks out of it
Wall WallOf(const Frame::Hole& hole);  // where its pane or leaf stands
// A bar on it, from behind its face to before it.
void DrawBar(Mesh& m, const Wall& wall, const Rect& area, float from, float to);

inline Rect AreaOf(const Frame::Hole& hole) { // in u and v
    return {hole.lo, hole.y0, hole.hi, hole.y1};
}

void DrawFace(Mesh& m, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 normal); // seen from there
void DrawFace(Mesh& m, const Wall& wall, const Rect& area);          // in u and v

struct Panel { // of a wall, from y0 to y1
    Wall wall;
    float y0, y1;
    Color color;
    Color rim = 0;    // of its openings, if they are so deep that one sees their sides
    float corner = 0; // so far from its ends it begins to darken
};
// Its openings are cut out, and what else covers it (u and v).
void DrawPanel(Mesh& m, const Frame& frame, const Panel& panel, std::span<const Rect> covers = {});

} // namespace art::town
