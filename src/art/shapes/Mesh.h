// Geometry by code: a mesh with a "pen" (colour, surface, frame) and a handful of shapes.
// Coordinates are the game's: x right, y up, z forward (left-handed), metres.
// Winding: cross(b - a, c - a), computed as numbers, points out of the surface.
#pragma once

#include "math/Bounds.h"
#include "math/MeshData.h"
#include "math/Rotation.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <span>
#include <vector>

namespace art {

inline Color Darker(Color c, float t) { return Mixed(c, 0x1a1430, t); }  // towards a cool dark
inline Color Lighter(Color c, float t) { return Mixed(c, 0xfffaf0, t); } // towards a warm white

// One cross-section of a loft: centre + half axes.
struct Ring {
    Vec3 c, u, v;
    Color color = 0;     // of the band that starts here; 0 = the pen's
    float square = 0;    // 0 ellipse .. 1 nearly a box (superellipse, power 2..8)
    float pleat = 0;     // folds: two points out, two in by this share
    bool crease = false; // a sharp edge runs along this ring
    float Power() const { return 2 + 6 * square; }
    float Reach(float x) const; // how much of v it reaches at x, for one that lies along x: 0..1
};
inline Ring FlatRing(Vec3 c, float rx, float rz, Color color = 0,
                     float square = 0) { // lies in the xz plane
    return {c, {rx, 0, 0}, {0, 0, rz}, color, square};
}

// A lofted form that can be asked where its front or back is, so that details can be laid onto it.
struct Hull {
    std::vector<Ring> rings; // rising, lying about flat
    struct Spot {
        Vec3 pos, normal;
    };
    Spot At(float x, float y, float lift = 0, bool back = false) const;
};

class Mesh : public MeshData {
public:
    // The pen.
    Mat4 frame; // applied to everything drawn
    Color color = 0xffffff;
    Surface surface = Surface::Matt;
    Skin skin;
    Lod lod = Both;
    Mesh& Ink(Color c, Surface s = Surface::Matt) {
        color = c;
        surface = s;
        return *this;
    }

    // Shapes.
    // cross(b - a, c - a) points outwards. Seen from outside, a is the lower right corner and b the
    // lower left one; uv = left, bottom, right, top of a picture in the sheet of printed words.
    void Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec4 uv = {0, 0, 0, 0});
    void Fan(std::span<const Vec3> outline); // flat convex polygon
    void Box(Vec3 lo, Vec3 hi, unsigned skipFaces = 0);
    void RoundBox(Vec3 lo, Vec3 hi, float bevel);
    void Loft(std::span<const Ring> rings, int sides, bool capStart = false, bool capEnd = false);
    // What loft is made of: closed rows of points, smooth except along creases; bands[i] colours
    // rows i to i + 1, folds[j] darkens column j (0..1). way: 1 or -1 when it is known on which
    // side the outside lies (1: cross(along the rows, along a row)), 0 to find out.
    void Weave(std::span<const Vec3> points, int sides, std::span<const Color> bands,
               std::span<const uint8_t> creases = {}, std::span<const float> folds = {},
               int way = 0);
    void Ball(Vec3 c, Vec3 radius, int sides = 10, int rows = 6);
    void Rod(Vec3 a, Vec3 b, float ra, float rb, int sides = 8,
             bool caps = true); // straight, tapering
    // Bent like the path and tapering to the last radius (-1: the same all along); a closed one has
    // no ends.
    void Tube(std::span<const Vec3> path, float radius, int sides = 6, float endRadius = -1,
              bool closed = false);
    void Prism(std::span<const Vec2> outline, float z0,
               float z1);                        // convex xy outline, extruded along z
    void Add(const Mesh& other);                 // drawn through frame
    void Add(const Mesh& other, const Mat4& at); // any frame: uneven scales and mirror images too

    uint32_t Put(Vec3 p, Vec3 n, Color c,
                 Vec2 uv = {0, 0}); // a vertex with the pen's surface and skin
    void Tri(uint32_t a, uint32_t b, uint32_t c) { lists[lod].insert(lists[lod].end(), {a, b, c}); }
};
constexpr unsigned kNoLeft = 1, kNoRight = 2, kNoBottom = 4, kNoTop = 8, kNoBack = 16,
                   kNoFront = 32; // box faces: -x +x -y +y -z +z

constexpr float kSides[] = {-1, 1}; // left, right

inline Mat4 Move(Vec3 p) { return Mat4::Translation(p); }
inline Mat4 Turn(float yDegrees) { return Euler({0, yDegrees, 0}); }
inline Vec3 Apply(const Mat4& m, Vec3 p) { return (m * Vec4{p, 1}).Xyz(); }
Bounds ExtentOf(const Mesh& mesh, const Mat4& at = {});

// Draws in a frame of its own until the end of the scope: { const Local at(m, Move(p) * Turn(90));
// m.Box(...); }
struct Local {
    Mesh& m;
    const Mat4 old;
    Local(Mesh& m, const Mat4& frame) : m(m), old(m.frame) { m.frame = old * frame; }
    ~Local() { m.frame = old; }
    Local(const Local&) = delete;
};
// Draws what is only seen from near by, or only from afar, until the end of the scope.
struct Seen {
    Mesh& m;
    const Mesh::Lod old;
    Seen(Mesh& m, Mesh::Lod from) : m(m), old(m.lod) { m.lod = from; }
    ~Seen() { m.lod = old; }
    Seen(const Seen&) = delete;
};

} // namespace art
