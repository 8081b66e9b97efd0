// The town plan as data: town.json and the points of the timetables.
#pragma once
#include "art/town/Rect.h"
#include "art/town/Volume.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace art::town {

struct Door {
    float x, z, yaw, width, y;
};
struct Part {
    Rect rect;
    float y0, y1;
};
struct House {
    std::string id, kind, district;
    float ground, roof;
    std::vector<float> floors = {};
    std::vector<Part> parts = {};
    std::vector<Door> entrances = {};
    std::string home = {}; // the name of the doorstep, where somebody lives in it
    Vec3 at = {};          // its south-western corner on the ground
    uint32_t dice = 0;     // what chance makes of it
    Rect Bounds() const;
    int FloorAt(float y) const; // counts from 0
};
House Moved(House house, Vec3 by);
struct SeatGrid {
    int rows = 0, cols = 0;
    float x = 0, z = 0, dx = 0, dz = 0, yaw = 0;
};
struct Room {
    std::string id, building;
    Rect rect;
    float y0, y1;
    std::vector<Door> doors = {};
    SeatGrid seats = {};
    uint32_t dice = 0; // what chance makes of it
};
struct Stairs {
    std::string id, building;
    Rect rect;
    float y0, y1, run, yaw, width;
    bool back; // half-way up they turn
};
struct Road {
    std::string id, kind;
    float width, walk; // of its carriageway, and of each pavement
    std::vector<Vec3> line;
    std::vector<Vec3> bridges; // x, z, length
};
struct Flat {
    enum Axis : uint8_t { Even, X, Z };
    std::string id, kind;
    Rect rect;
    float y, y1;
    Axis axis; // along which it rises or falls from y to y1
    bool IsSlope() const { return axis != Even; }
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
    std::vector<float> levels = {}; // of a lift: its stops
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
    std::vector<Point> points; // and those of the timetables
    std::vector<Volume> volumes;
    std::vector<Rect> zebras;
    std::vector<Vec2> crossings; // with signals
    struct Route {               // of the traffic, round and round
        std::string id;
        std::vector<Vec2> corners;
    };
    std::vector<Route> traffic;
    struct Fence {
        std::string id, kind;
        float height;
        std::vector<Vec2> line;
        std::vector<Vec3> gates;
    };
    std::vector<Fence> fences;

    bool IsInland() const { return bounds.z0 > shore; } // a piece without the sea
    void CropTo(const Rect& area);                      // leaves out whatever stands elsewhere
    const House& FindHouse(std::string_view id) const;
    const Thing& FindThing(std::string_view id) const;
    const Point& FindPoint(std::string_view id) const;
    bool IsOnPlaza(float x, float z) const; // of a piece
};

} // namespace art::town
