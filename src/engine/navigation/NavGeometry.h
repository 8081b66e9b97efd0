// What a navigation mesh is made from.
#pragma once

#include "math/Vec.h"

#include <cstdint>
#include <vector>

// What the ground is, so that one kind can be dearer to walk on than another. A game names its own
// from 2 to 62.
using NavArea = uint8_t;
constexpr NavArea kNavBlocked = 0, kNavGround = 1, kNavThreshold = 63;

// Kinds of walkers, a bit each: a door can be locked for some of them.
using NavKinds = uint16_t;
constexpr NavKinds kNavEverybody = 0xffff, kNavNobody = 0;

struct NavTriangle { // cross(b - a, c - a) points out of the ground
    Vec3 a, b, c;
    NavArea area = kNavGround;
};

struct NavBox { // the area is that of its upper side
    Vec3 centre, half;
    Quat rotation = {};
    NavArea area = kNavGround;
};

struct NavDoorway {
    uint64_t id = 0; // for NavMesh::SetDoor
    NavBox box;      // what is walked through
    NavKinds mayPass = kNavEverybody;
};

struct NavGeometry {
    std::vector<NavTriangle> triangles;
    std::vector<NavBox> boxes;   // solid
    std::vector<NavBox> regions; // give the ground inside them their area; they stand upright
    std::vector<NavDoorway> doorways;
};

// All that reaches into a tile or its border.
struct TileGeometry {
    std::vector<NavTriangle> triangles;
    std::vector<NavBox> boxes, regions;
};
using TilePlace = std::pair<int, int>; // column and row, counted from the origin
