// The four walls of a room.
#pragma once
#include "art/town/Rect.h"

#include <cstdint>
#include <utility>

namespace art::town {

enum Side : uint8_t { South, East, North, West };
constexpr Side kAllWalls[] = {South, East, North, West};
// The yaw that leads out there, which a cupboard with its back at that wall has, too.
constexpr float kFacing[] = {180, 90, 0, -90};

// Whoever looks along yaw looks along z.
inline bool IsAlongZ(float yaw) { return std::abs(std::cos(Rad(yaw))) > 0.5f; }
inline Side SideFacing(float yaw) {
    if (IsAlongZ(yaw)) return std::cos(Rad(yaw)) > 0 ? North : South;
    return std::sin(Rad(yaw)) > 0 ? East : West;
}

inline bool IsAlongX(Side wall) { return wall == South || wall == North; }

inline Side Opposite(Side side) { return Side((side + 2) % 4); }

inline float EdgeOf(const Rect& r, Side side) {
    switch (side) {
    case South:
        return r.z0;
    case East:
        return r.x1;
    case North:
        return r.z1;
    case West:
        break;
    }
    return r.x0;
}

// `u` along that wall.
inline Vec3 OnEdge(const Rect& r, Side wall, float u) {
    const float edge = EdgeOf(r, wall);
    return IsAlongX(wall) ? Vec3{u, 0, edge} : Vec3{edge, 0, u};
}

inline std::pair<float, float> EndsOf(const Rect& r, Side wall) {
    return IsAlongX(wall) ? std::pair{r.x0, r.x1} : std::pair{r.z0, r.z1};
}

// The strip along a wall from `lo` to `hi`, inside, which is `from` to `to` metres away from it.
inline Rect StripAlong(const Rect& r, Side wall, float lo, float hi, float from, float to) {
    switch (wall) {
    case South:
        return {lo, r.z0 + from, hi, r.z0 + to};
    case East:
        return {r.x1 - to, lo, r.x1 - from, hi};
    case North:
        return {lo, r.z1 - to, hi, r.z1 - from};
    case West:
        break;
    }
    return {r.x0 + from, lo, r.x0 + to, hi};
}

} // namespace art::town
