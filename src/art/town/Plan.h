// The town plan as data: town.json and the points of the timetables.
#pragma once
#include "art/shapes/Mesh.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace art::town {

struct Rect {
    float x0 = 0, z0 = 0, x1 = 0, z1 = 0;
    bool Has(float x, float z, float margin = 0) const {
        return x > x0 - margin && x < x1 + margin && z > z0 - margin && z < z1 + margin;
    }
    bool Meets(const Rect& r, float margin = 0) const {
        return r.x0 < x1 + margin && r.x1 > x0 - margin && r.z0 < z1 + margin && r.z1 > z0 - margin;
    }
    float Width() const { return x1 - x0; }
    float Depth() const { return z1 - z0; }
    Vec2 Middle() const { return {(x0 + x1) / 2, (z0 + z1) / 2}; }
    Rect Grown(float m) const { return {x0 - m, z0 - m, x1 + m, z1 + m}; }
};

struct Door {
    float x, z, yaw, width, y;
};
struct Part {
    Rect rect;
    float y0, y1;
};
struct House {
    std::string id, name, kind, district;
    float ground, roof;
    std::vector<float> floors;
    std::vector<Part> parts;
    std::vector<Door> entrances;
    Rect Bounds() const;
};
struct SeatGrid {
    int rows = 0, cols = 0;
    float x = 0, z = 0, dx = 0, dz = 0, yaw = 0;
};
struct Room {
    std::string id, building, name;
    Rect rect;
    float y0, y1;
    std::vector<Door> doors;
    SeatGrid seats;
};
struct Stairs {
    std::string id, building;
    Rect rect;
    float y0, y1, run, yaw, width;
    bool back;
};
struct Road {
    std::string id, kind;
    float width, walk;
    std::vector<Vec3> line;
    std::vector<Vec3> bridges; // x, z, length
};
struct Flat {
    std::string id, kind;
    Rect rect;
    float y, y1;
    int axis;
};
struct Pond {
    std::string id, kind;
    std::vector<Vec2> shape;
    float surface, bed;
    bool dig;
};
struct Thing {
    std::string id, kind;
    Rect rect;
    float y;
    float top;
};
struct Wood {
    std::string id, kind;
    Rect rect;
    float spacing;
    bool patchy;
};
struct Point {
    std::string id;
    Vec3 at;
    float yaw;
    std::string in;
};
struct Box {
    std::string id;
    Vec3 lo, hi;
};

struct Plan {
    Plan(std::string_view town, std::string_view timetables);

    Rect bounds;
    float sea, shore;
    float gridX, gridZ, cell;
    int nx, nz;
    std::vector<float> heights;
    std::vector<Flat> flats;
    std::vector<Road> roads;
    std::vector<Pond> ponds;
    std::vector<Vec3> river, coaster;
    std::vector<House> houses;
    std::vector<Room> rooms;
    std::vector<Stairs> stairs;
    std::vector<Thing> things;
    std::vector<Wood> woods;
    std::vector<Point> points; // of the plan, then those of the timetables
    size_t planPoints;
    std::vector<Box> volumes;
    std::vector<Rect> zebras;
    struct Fence {
        std::string id, kind;
        float height;
        std::vector<Vec2> line;
        std::vector<Vec3> gates;
    };
    std::vector<Fence> fences;

    void Correct();
    const House& FindHouse(std::string_view id) const;
    const Thing& FindThing(std::string_view id) const;
    const Point& FindPoint(std::string_view id) const;
};

} // namespace art::town
