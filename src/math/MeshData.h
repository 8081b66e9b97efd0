// What a surface to look at is made of. Whoever draws and whoever makes meshes share it.
// Winding: cross(b - a, c - a), computed as numbers, points out of the surface.
#pragma once

#include "math/Color.h"

#include <vector>

// What a vertex is made of. It travels in the colour's alpha, so one material serves everything.
enum class Surface : uint8_t {
    Matt = 255,
    Satin = 204,
    Gloss = 153,  // cloth and walls; skin and hair; paint and steel
    Window = 102, // glass that lights up at night
    Lamp = 51,    // shines, brighter at night
    Ink = 0,      // printed: keeps its colour in shade (eyes, signs)
};

struct Skin { // which bones move a vertex, and how much of 255 each
    uint8_t bone[4] = {0, 0, 0, 0};
    uint8_t weight[4] = {255, 0, 0, 0};
};

struct Vertex {
    Vec3 pos, normal;
    Color color;
    Surface surface;
    Skin skin;
    Vec2 uv; // into the sheet of printed words; (0,0) is white
};

// A vertex without bones in half the room.
struct TightVertex {
    Vec3 pos;
    uint32_t color : 24, surface : 8;
    int32_t x : 10, y : 10, z : 10; // the normal
    uint16_t u, v;
};

struct MeshData {
    std::vector<Vertex> vertices;
    std::vector<TightVertex> tight; // in their place, once it is tightened
    // Triangles in three lists: only near, always, only far. Near view = first two, far view = last
    // two.
    enum Lod { Near, Both, Far };
    std::vector<uint32_t> lists[3];

    size_t Triangles() const { return (lists[0].size() + lists[1].size() + lists[2].size()) / 3; }

    void Unite(); // vertices that are alike
    void Trim();  // gives back the room that it has kept for more
    // For a finished mesh that is only drawn from now on. One whose uv leave the sheet stays.
    void Tighten();
    // Of either kind.
    size_t VertexCount() const { return vertices.size() + tight.size(); }
    Vertex VertexAt(size_t index) const;
};
