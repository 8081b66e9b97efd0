// Shapes that machines are made of, drawn with a mesh's pen.
#pragma once
#include "art/shapes/Model.h"

#include <functional>
#include <initializer_list>

namespace art {

inline Mat4 Tilt(float x, float y = 0, float z = 0) { return Euler({x, y, z}); }

using Points = std::initializer_list<Vec3>;
std::vector<Vec3> Bent(std::span<const Vec3> points, int steps,
                       bool closed = false); // a smooth curve through them

void Lathe(Mesh& m, std::initializer_list<Vec2> profile,
           int sides = 16); // radius, height: turned about y; sharp edges stay sharp
void Hoop(Mesh& m, float radius, float thick, int steps = 18, int sides = 6, float from = 0,
          float to = 360); // lies about y
inline void Pipe(Mesh& m, Points path, float radius, int sides = 6, int bend = 0, float end = -1) {
    const std::vector<Vec3> p(path);
    m.Tube(bend ? Bent(p, bend) : p, radius, sides, end);
}
void Sheet(Mesh& m, float x, float y, float wide, float high, float z);          // looks along +z
void Beam(Mesh& m, Vec3 a, Vec3 b, float wide, float high, Vec3 up = {0, 1, 0}); // a square bar
void Plate(Mesh& m, std::span<const Vec2> outline, float low, float high,
           float bevel = 0); // x, z: star-shaped, lying
inline void Plate(Mesh& m, std::initializer_list<Vec2> outline, float low, float high,
                  float bevel = 0) {
    Plate(m, std::span(outline.begin(), outline.size()), low, high, bevel);
}
inline void Disc(Mesh& m, Vec3 at, float radius, float deep, int sides = 14) { // facing +z
    m.Rod(at, at + Vec3{0, 0, deep}, radius, radius, sides);
}
void Button(Mesh& m, Vec3 at, float radius, float high, int sides = 18); // a domed disc, facing +z
void Star(Mesh& m, float outer, float inner, int points, float low, float high);
void Eyes(Mesh& m, Vec3 middle, float apart, float size, Color iris = 0x2a2c38,
          Vec3 look = {0, 0, 1}); // two glossy toy eyes
void Words(Node& n, std::string text, float height, Color ink, Color ground, const Mat4& at = {},
           float width = 0); // facing +z

// A body along z: rings at z, their height, half width and half height.
struct Slice {
    float z, y, wide, high;
};
void Along(Mesh& m, std::initializer_list<Slice> slices, int sides = 12, float square = 0.15f);

// An open vessel: loops from the keel up, with an inside and a rim.
struct Loop {
    float y, rx, rz, z = 0, square = 0; // height, half axes, shifted along z, how boxy
};
void Hollow(Mesh& m, std::initializer_list<Loop> loops, int sides, float thick, Color inside,
            Mesh* lining = nullptr);

// A curved skin given by rows of points. Its cells can go to different meshes and still be smooth
// across their borders; with a thickness they get an inside, and edges where the neighbouring cell
// is another's or missing.
struct Skinning {
    struct Cell {
        Mesh* to = nullptr; // none: a hole
        Color color = 0xffffff;
        Surface surface = Surface::Gloss;
        float thick = 0;
        Color inside = 0x5a5e6c;
        Mesh* lining = nullptr; // where the inside goes, when not into the same mesh
    };
    int rows, columns;
    bool closed = false; // columns run all the way round
    std::vector<Vec3> points;
    Skinning(int rows, int columns, bool closed = false)
        : rows(rows), columns(columns), closed(closed), points(size_t(rows * columns)) {}
    Vec3& At(int r, int c) { return points[size_t(r * columns + (c + columns) % columns)]; }
    void Draw(const std::function<Cell(int row, int column)>& cell);
};

} // namespace art
