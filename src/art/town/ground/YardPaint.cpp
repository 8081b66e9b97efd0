// What the ground looks like round houses.
#include "art/shapes/Palette.h"
#include "art/town/ground/GroundPaint.h"
#include "art/town/ground/Lines.h"

namespace art::town {

namespace {

// Colours the ground round buildings by filling rectangles in one shared Paints, each with a
// colour and a Rank. PaintYards mows the fixed lawns, fills the fixed grounds, then colours those
// flats of the plan whose id stands in a table, and ends with the shopping street. PaintHouses
// lays a border under each building that is neither tunnel nor gate, and a way before each of its
// entrances.
struct Yard {
    std::string_view flat; // of the plan
    Color color;
    Rank rank = Rank::Yard;
    float beside = 0; // steps to the west and the east
};
// Rows match a flat by its exact id, so a renamed flat silently loses its colour. Rows with two
// values keep Rank::Yard and no widening.
constexpr Yard kYards[] = {
    {"palace_yard", 0xa9dc7e},
    {"shrine_terrace", 0xe2d8c2},
    {"hideout_yard", 0xd2c6ac},
    {"harbour_quay", 0xcfccc4},
    {"harbour_mole", 0xcfccc4},
    {"seawall", 0xe4d8c0},
    {"ice_platform", 0xe9dfcd},
    {"pool_deck", 0xcfe3ea},
    {"canal_south_ramp", 0xb8b4aa},
    {"canal", 0xb8b4aa},
    {"canal_north_ramp", 0xb8b4aa},
    {"hotel_yard", 0xe9dfcd},
    {"eel_yard", 0xe0d4bc},
    {"farm_yard", 0xdccaa0},
    {"ramp_school_n", pal::kPavement, Rank::Way, 0.7f},
    {"ramp_school_w", pal::kPavement, Rank::Way, 0.7f},
};

struct Ground {
    Rect rect;
    Color color;
    Rank rank;
};
constexpr Ground kGrounds[] = {
    {{-424, 469, -323.2f, 570}, 0xe8dcc0, Rank::Yard},         // within the castle's wall
    {{-38, 1002, 22, 1067}, 0xf0e6d2, Rank::Border},           // the palace's court
    {{20.03f, 86.2f, 143.36f, 88}, pal::kPavement, Rank::Way}, // before and behind the school
    {{20.03f, 103.3f, 143.36f, 105.4f}, pal::kPavement, Rank::Way},
    {{324, 25, 372, 32}, 0xc4c0b8, Rank::Way}, // on the terrace
};

struct Lawn {
    Rect rect;
    int stripes;
};
constexpr Lawn kLawns[] = {
    // before the school
    {{92, 40, 142, 85}, 18},
    {{150, 64, 184, 88}, 12},
    // about the lake hotel
    {{771, 1484.6f, 787, 1496}, 6},
    {{795, 1484.6f, 811, 1496}, 6},
    {{771, 1465, 783.4f, 1482.4f}, 6},
    {{799.6f, 1465, 811, 1482.4f}, 6},
};

void Slabs(Paints& paints) { // of the shopping street, between its gateways
    paints.Fill({11, -20, 236.9f, -12}, 0xf0dcc4, Rank::Mall);
    // Joints 0.35 wide start at x = 14, 20 and so on up to 230, and stop 0.1 short of both long
    // edges.
    for (float x = 14; x < 236; x += 6)
        paints.Fill({x, -19.9f, x + 0.35f, -12.1f}, 0xdcb99a, Rank::Mall);
}

// How far it is from a door to the road.
float WayFrom(const Door& door, Vec2 ahead, const Plan& plan) {
    constexpr float kShortest = 1.5f, kLongest = 12, kStep = 0.5f;
    // Probes 2, 2.5 and so on up to 11.5 ahead of the door and takes the first distance that lies
    // on a road other than a path. If none does, the way gets the shortest length, 1.5.
    for (float way = kShortest + kStep; way < kLongest; way += kStep)
        for (const Road& road : plan.roads)
            if (road.kind != "path" &&
                IsNear(road, door.x + ahead.x * way, door.z + ahead.y * way, 0))
                return way;
    return kShortest;
}

void PaintWay(Paints& paints, const Plan& plan, const Door& door, bool isHome) {
    // Rounding snaps the yaw to the axes, because the way is filled as an upright rectangle: 90
    // gives {1, 0} and 10 gives {0, 1}. The y of this Vec2 runs along z.
    const Vec2 ahead{std::round(std::sin(Rad(door.yaw))), std::round(std::cos(Rad(door.yaw)))};
    const float length = isHome ? WayFrom(door, ahead, plan) : 1.5f,
                half = std::max(door.width * 0.5f, 0.6f) + 0.1f;
    const float x = door.x + ahead.x * length, z = door.z + ahead.y * length;
    const Vec2 aside{std::abs(ahead.y) * half, std::abs(ahead.x) * half};
    // The way may run towards smaller x or z, so the corners are sorted first: a door at x = 10
    // with yaw -90 and length 1.5 fills from 8.5 to 10.
    paints.Fill({std::min(door.x, x) - aside.x, std::min(door.z, z) - aside.y,
                 std::max(door.x, x) + aside.x, std::max(door.z, z) + aside.y},
                0xeae0cc, Rank::Way);
}

} // namespace

void PaintYards(Paints& paints, const Plan& plan) {
    for (const auto& [rect, stripes] : kLawns) paints.Mow(rect, stripes);
    for (const auto& [rect, color, rank] : kGrounds) paints.Fill(rect, color, rank);
    for (const Flat& flat : plan.flats)
        for (const auto& [name, color, rank, beside] : kYards) {
            const Rect& r = flat.rect;
            if (name == flat.id)
                paints.Fill({r.x0 - beside, r.z0, r.x1 + beside, r.z1}, color, rank);
        }
    Slabs(paints);
}

void PaintHouses(Paints& paints, const Plan& plan) {
    for (const House& house : plan.houses) {
        if (house.kind == "tunnel" || house.kind == "gate") continue;
        const bool isHome = house.kind == "house";
        const Color color = isHome ? 0xd8d0c0 : house.kind == "castle" ? 0xcdc3ac : pal::kPavement;
        paints.Fill(house.Bounds().Grown(isHome ? 0.5f : 1.1f), color, Rank::Border);
        for (const Door& door : house.entrances) PaintWay(paints, plan, door, isHome);
    }
}

} // namespace art::town
