// Where the builders put their work. Each job has a Site of its own; Town.cpp joins them in a
// fixed order.
#pragma once
#include "art/props/PropBook.h"
#include "art/town/Carpenter.h"
#include "art/town/ground/Land.h"
#include "art/town/signs/Signs.h"
#include "math/Bounds.h"

#include <map>
#include <mutex>
#include <span>

namespace art::town {

// A prop of the recipe book, ready to be put into a room.
struct Furniture {
    Mesh solid, glass;
    Bounds box;
    std::vector<Spot> seats, beds;
    std::vector<Vec3> steam;
    bool turns = false; // with whoever sits on it
};
class Cupboard { // builds each prop once
public:
    explicit Cupboard(const std::string& text) : book_(text) {}
    const Furniture& Get(const std::string& path);

private:
    PropBook book_;
    std::map<std::string, Furniture> made_;
    std::mutex lock_;
};

struct World {
    const Plan& plan;
    const Land& land;
    Cupboard& cupboard;
};

inline float YawOf(Vec3 way) { return std::atan2(way.x, way.z) * 180 / kPi; }
// From p, as somebody who looks along yaw sees it.
inline Vec3 Away(Vec3 p, float yaw, float forward, float right = 0) {
    const float s = std::sin(Rad(yaw)), c = std::cos(Rad(yaw));
    return p + Vec3{s * forward + c * right, 0, c * forward - s * right};
}

class Site {
public:
    explicit Site(const World& world)
        : plan(world.plan), land(world.land), cupboard(world.cupboard) {}
    const Plan& plan;
    const Land& land;
    Cupboard& cupboard;
    Town out; // all but the cells
    std::map<std::string, Cell> cells;
    std::vector<Bounds> onWalls;  // windows, doors and what hangs between them
    std::vector<Vec3> onCeilings; // lamps

    Cell& Open(float x, float z); // the land's cell at a spot
    Cell& Shell(const House& house);
    Cell& Inside(const House& house, int floor, const Rect& room);
    Cell& Inside(const House& house, int floor, float x) {
        return Inside(house, floor, {x, 0, x, 0});
    }

    void Add(Cell& c, const Structure& b, Vec3 at, float yaw, bool indoors = false);
    void Add(const Structure& b, Vec3 at, float yaw) { Add(Open(at.x, at.z), b, at, yaw); }
    void Stand(const Structure& b, float x, float z, float yaw) { Add(b, land.At(x, z), yaw); }

    // A prop; it blocks the way unless `free`. Its seats and beds are noted under the room's name.
    void Prop(Cell& c, const char* path, Vec3 at, float yaw, const std::string& room = "",
              bool free = false, float scale = 1);

    // People of the background, measured from `corner`.
    void Gather(const std::string& place, std::span<const Guest> guests, float seenFrom,
                Vec3 corner = {});
    void Roof(const std::vector<Vec3>& corners, const Mat4& at); // four a face
    void Clock(Mesh& m, Vec3 foot, float yaw, float size);       // the game gives it its hands
    void Box(Vec3 lo, Vec3 hi, Layer layer = Layer::Wall);
    void Block(Vec3 at, Vec3 half, float yaw, Layer layer); // `at`: its middle
    // What stands before a wall, `out` metres from it at most. `at`: the wall's foot behind it.
    void BlockBefore(Vec3 at, float yaw, float wide, float high, float out) {
        Block(Away(at + Vec3{0, high / 2, 0}, yaw, out / 2), {wide / 2, high / 2, out / 2}, yaw,
              Layer::Furniture);
    }
    void Ramp(Vec3 at, Vec3 half, float yaw, Layer layer = Layer::Ground);
    int Model(const std::string& name, auto&& draw) {
        for (size_t i = 0; i < out.models.size(); ++i)
            if (out.models[i].name == name) return int(i);
        Structure b;
        draw(b);
        out.models.push_back({name, std::move(b.solid), std::move(b.glass)});
        return int(out.models.size()) - 1;
    }
    void Lamp(Vec3 at, Color c, float candela, float reach, bool inside) {
        out.lamps.push_back({at, c, candela, reach, inside});
    }
    void Sign(Cell& c, const char* id, const std::string& building, Vec3 at, float yaw,
              float height, float depth = 0.05f, Surface s = Surface::Ink);
};

} // namespace art::town
