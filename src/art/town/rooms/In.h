// One room and everything needed to put things into it. It is measured from its south-western
// corner: x to the east, z to the north; heights count from its floor.
#pragma once
#include "art/shapes/Forms.h"
#include "art/town/Side.h"
#include "art/town/frame/Frame.h"
#include "art/town/rooms/Wares.h"

#include <optional>

namespace art::town {

struct In {
    Site& site;
    const House& house;
    const Room& room;
    Cell& cell;
    Mesh& m;
    const Vec2 corner; // in the world
    const Rect floor;
    Chance dice;
    Wares wares = wares::Cartons;             // on its shelves
    std::vector<std::pair<Side, float>> hung; // on which wall, where
    std::vector<Rect> rugs;

    In(Site& site, const House& house, const Room& room);

    Vec3 At(float x, float z, float up = 0) const { // in the world
        return {corner.x + x, room.y0 + up, corner.y + z};
    }
    Rect Own(const Rect& world) const { return world.Moved(-corner.x, -corner.y); }
    float High() const { return room.y1 - room.y0; }
    Vec3 Before(Side side, float u, float out) const; // so far from that wall
    Mat4 OnWall(Side side, float u, float up) const;  // its z leads into the room
    bool IsBareWall(Side side, float u, float up, float wide, float high) const;
    // The nearest place without a window, a door or a picture; it is taken then.
    std::optional<float> BareWallNear(Side side, float u, float up, float wide, float high);
    // Where whoever comes in walks on, on both sides of each door.
    std::vector<Rect> Doorways(float beside = 0) const;

    // Unless `free`, it is left out where it would stand in a doorway.
    void Prop(const char* path, float x, float z, float yaw = 0, bool free = false, float up = 0,
              float scale = 1);
    void OnTop(const char* path, float x, float z, float up, float yaw = 0, float scale = 1) {
        Prop(path, x, z, yaw, true, up, scale);
    }
    void Against(const char* path, Side side, float u, float up = 0, bool free = false);
    // One that the game brings to life: it finds it among the places.
    void Fixture(const char* id, const char* path, Side side, float u);
    // Of a body that the game puts there.
    void Place(const std::string& id, float x, float z, float up = 0, float yaw = 0);

    void Ornament(const char* path, float x, float z, float up = 0, float yaw = 0) {
        site.out.contents.ornaments.push_back({house.id, room.id, path, At(x, z, up), yaw});
    }

    void Box(const Rect& ground, float y0, float y1, Color col, bool solid = true,
             Surface f = Surface::Matt);
    void Box(float x0, float z0, float x1, float z1, float y0, float y1, Color col,
             bool solid = true, Surface f = Surface::Matt) {
        Box({x0, z0, x1, z1}, y0, y1, col, solid, f);
    }
    void Solid(const Rect& ground, float y0, float y1,
               Layer layer = Layer::Furniture); // nothing to be seen
    void Solid(float x0, float z0, float x1, float z1, float y0, float y1) {
        Solid({x0, z0, x1, z1}, y0, y1);
    }
    // Its legs are up to the room.
    void TableTop(const Rect& ground, float under, float high, Color color,
                  Surface f = Surface::Satin) {
        Box(ground, under, high, color, false, f);
        Solid(ground, 0, high);
    }
    void GlassBox(float x0, float z0, float x1, float z1, float y0, float y1);
    // The stool is behind it, for whoever serves.
    void Counter(float x0, float z0, float x1, float z1, Color body, Color top,
                 const char* id = nullptr, float yaw = 0, bool hasStool = false);
    static constexpr float kCounterTop = 0.985f;

    // A rack, its length along x or z; `spine` (0 to 1, across it) is where its back board stands,
    // with goods before and behind it if there is room.
    void Rack(float x0, float z0, float x1, float z1, float high, int rows,
              Color frame = pal::kWhite, float spine = 0.5f);
    // Against a wall.
    void Shelf(Side side, float u0, float u1, float deep, float high, int rows,
               Color frame = pal::kPaleWood);
    void Plant(float x, float z);
    void Rug(const Rect& ground, Color border, Color middle);
    void Rug(float x0, float z0, float x1, float z1, Color border, Color middle) {
        Rug({x0, z0, x1, z1}, border, middle);
    }
    void Tatami(); // borders of mats on the floor

    // Seats are called after their room, with a number, unless they have a name.
    void Seat(float x, float z, float yaw, float high, const std::string& id = "");
    void NameSeat(const char* id) { site.out.seats.back().id = id; } // the last one
    void Stool(float x, float z, float yaw, float high, Color col, const std::string& id = "");
    void Chair(float x, float z, float yaw, Color cushion); // the sitter looks along yaw
    void Cushion(float x, float z, float yaw, Color col);
    void Sofa(float x, float z, float yaw, Color cloth);
    void Table(float x, float z, float radius, Color col, int seats, float turn = 0,
               Color cushion = 0x6b9c5a);
    // Sofas round a low table on a rug.
    void Lounge(float x, float z, float yaw, Color cloth = pal::kVelvet, Color rug = 0xe8b890);
    void Bed(float x, float z, float yaw) { Prop("Obj/BedSingleA", x, z, yaw); }
    void Toilet(Side side, float u); // whoever sits there has the wall behind them

    // One sees them through windows and open doors.
    void Guests(std::span<const Guest> guests, float seenFrom = 34) {
        site.Gather(room.id, guests, seenFrom, At(0, 0));
    }

    void Poster(Sign sign, Side side, float u, float up, float size);
    void Picture(Side side, float u, float up = 1.3f, float wide = 1.1f, float high = 0.75f);
    void Clock(Side side, float u, float up = 2.05f);
    void Words(const char* id, float x, float z, float up, float yaw, float high,
               float depth = 0.04f, Surface surface = Surface::Ink); // a sign

private:
    void FillRow(const Rect& rack, const Rect& back, Side side, float up, float high);
    Bounds WallPatch(Side side, float u, float up, float wide, float high) const;
};

} // namespace art::town
