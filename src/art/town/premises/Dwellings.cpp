/*
 * Builds what stands before homes and hangs on them: porch, balconies, pots, cooling unit and
 * garden wall. HomeFront and Dwelling make a Front from the house's first entrance and set its
 * frame on the mesh, so the helpers draw in metres from the middle of the door wall. Lights and
 * solid blocks do not follow that frame, so their places are converted with Own or InTown. Flats
 * does without a Front and works in the house's own coordinates. The helpers share one Chance, so
 * a change in the order or number of draws changes what comes later.
 */
#include "art/town/premises/Dwellings.h"

namespace art::town {

void Pot(Mesh& m, Vec3 p, Chance& dice) {
    m.Ink(0xc9704a).Rod(p, p + Vec3{0, 0.26f, 0}, 0.13f, 0.17f, 7);
    m.Ink(pal::kLeaf).Ball(p + Vec3{0, 0.40f, 0}, {0.20f, 0.18f, 0.20f}, 6, 4);
    // Drawn once, before the loop, so the three blooms of a pot share a colour.
    const Color bloom =
        dice.Pick({pal::kVermilion, pal::kGold, pal::kBlossomDeep, pal::kWhite, Color(0xa07fe0)});
    // Steps of 2.1 radians, about 120 degrees, spread the blooms evenly round the pot.
    for (int i = 0; i < 3; ++i)
        m.Ink(bloom).Ball(
            p + Vec3{0.13f * std::cos(float(i) * 2.1f), 0.50f, 0.13f * std::sin(float(i) * 2.1f)},
            {0.07f, 0.06f, 0.07f}, 5, 3);
}

void AirConditioner(Mesh& m, Vec3 p) {
    m.Ink(0xf0f2f0, Surface::Satin).Box(p + Vec3{-0.4f, 0, 0}, p + Vec3{0.4f, 0.6f, 0.38f});
    m.Ink(0x9aa4ac).Rod(p + Vec3{0.1f, 0.3f, 0.375f}, p + Vec3{0.1f, 0.3f, 0.392f}, 0.22f, 0.22f,
                        10);
}

namespace {

constexpr float kBalcony = 1;  // metres from the wall, like the next
constexpr float kReach = 0.5f; // of pots and air conditioners

// The wall with the door: z leads to the street, x to the right of whoever looks there.
struct Front {
    // Both are references, so a Front must not outlive the Outside it was made from.
    Outside& out;
    Mesh& m;
    float yaw, half; // the wall reaches from -half to half
    Vec3 foot;       // of its middle
    float door, floor;
    float side; // where there is more room beside the door: -1 or 1

    explicit Front(Outside& out);
    // Turns first, then moves, so the turn is about the foot of the wall and not the house's
    // origin.
    Mat4 Frame() const { return Move(foot) * Turn(yaw); }
    Vec3 Own(Vec3 at) const { return Apply(Frame(), at); } // in the house's own metres
    // Two steps: from the wall's frame to the house's with Own, then to the town's with out.At.
    Vec3 InTown(Vec3 at) const { return out.At(Own(at)); }
    void BlockBefore(float x, float wide) const {
        out.site.BlockBefore(InTown({x, 0, 0}), yaw, wide, 0.6f, kReach);
    }
};

Front::Front(Outside& out) : out(out), m(out.m) {
    // The house must have at least one entrance, and the first one decides which wall is the
    // front.
    const Door& entrance = out.house.entrances[0];
    const Vec2 middle = out.walls.Middle();
    // A door that looks along z sits in a wall that runs along x, so the wall's length is the
    // house's width; otherwise it is the depth.
    const bool alongX = IsAlongZ(entrance.yaw);
    yaw = entrance.yaw;
    half = (alongX ? out.walls.Width() : out.walls.Depth()) / 2;
    // The middle of the wall along its length, but the door's own coordinate across it. The height
    // stays 0, as the door's height is kept apart in floor.
    foot = alongX ? Vec3{middle.x, 0, entrance.z} : Vec3{entrance.x, 0, middle.y};
    // Signed distance of the door from the wall's middle, measured along the wall. A door 2 m to
    // the right gives 2, and side becomes -1; a door right in the middle gives 0 and side 1.
    door = Dot(Vec3{entrance.x, 0, entrance.z} - foot, Away({}, yaw, 0, 1));
    floor = entrance.y;
    side = door > 0 ? -1 : 1;
}

void Balcony(Mesh& m, float half, float deep, Color panels) { // its back is z = 0
    m.Ink(pal::kWhite).Box({-half, -0.14f, 0}, {half, 0, deep});
    m.Ink(panels).Box({-half, 0, deep - 0.06f}, {half, 0.72f, deep});
    for (const float x : {-half, half}) m.Box({x - 0.03f, 0, 0}, {x + 0.03f, 0.72f, deep - 0.06f});
    m.Ink(pal::kWhite)
        .Box({-half - 0.04f, 0.86f, deep - 0.08f}, {half + 0.04f, 0.93f, deep + 0.02f});
    const Seen near(m, Mesh::Near);
    // Short posts that fill the gap from the panel's top at 0.72 to the rail at 0.86. With half =
    // 1.5 they stand at -1.3, -0.8, -0.3, 0.2, 0.7 and 1.2.
    for (float x = -half + 0.2f; x < half; x += 0.5f)
        m.Box({x - 0.015f, 0.72f, deep - 0.05f}, {x + 0.015f, 0.86f, deep - 0.02f});
}

// Whoever flies lands on it, and no view looks out of it. `at`: the middle of its back.
void MakeSolid(const Outside& out, Vec3 at, float yaw, float half, float deep) {
    const auto block = [&](float ahead, float aside, float up, Vec3 size) {
        out.site.Block(Away(out.At(at) + Vec3{0, up, 0}, yaw, ahead, aside), size, yaw,
                       Layer::Wall);
    };
    block(deep / 2, 0, -0.07f, {half, 0.07f, deep / 2});
    block(deep - 0.03f, 0, 0.46f, {half, 0.46f, 0.05f});
    for (const float aside : {-half, half}) block(deep / 2, aside, 0.36f, {0.05f, 0.36f, deep / 2});
}

void Bedding(Mesh& m, Chance& dice) { // in the sun, over a balcony's edge
    const Seen near(m, Mesh::Near);
    // The pieces reach from just inside the front panel to 0.05 outside it, and up past the rail
    // at 0.93. They are fitted to a balcony kBalcony deep.
    for (const float x : {-0.7f, 0.05f})
        m.Ink(dice.Pick({pal::kWhite, pal::kRose, pal::kSkyWall, pal::kLemon}))
            .Box({x, 0.35f, kBalcony - 0.01f}, {x + 0.6f, 0.97f, kBalcony + 0.05f});
}

void Upstairs(const Front& front) {
    Chance& dice = front.out.dice;
    const float half = front.half * 0.42f;
    // Centred so that the outer end stays 0.3 m from the corner of the house. With front.half = 5
    // the balcony is 4.2 m wide, centred 2.6 m from the middle, and spans 0.5 to 4.7 on the
    // roomier side.
    const Vec3 at{front.side * (front.half - half - 0.3f), front.out.house.floors[1], 0};
    const Local here(front.m, Move(at));
    Balcony(front.m, half, kBalcony,
            dice.Unit() < 0.5f ? pal::kWhite : Lighter(front.out.look.tiles, 0.5f));
    // MakeSolid does not use the mesh's frame, so it gets the place in the house's coordinates.
    MakeSolid(front.out, front.Own(at), front.yaw, half, kBalcony);
    if (dice.Unit() < 0.6f) Bedding(front.m, dice);
}

void Porch(const Front& front) { // a roof and a lamp
    const float x = front.door, y = front.floor;
    front.out.carpenter.Canopy({x - 0.95f, y + 2.45f, 0}, {x + 0.95f, y + 2.56f, 1.1f},
                               front.out.look.tiles);
    const Seen near(front.m, Mesh::Near);
    front.m.Ink(pal::kLamp, Surface::Lamp)
        .Ball({x + 0.85f, y + 1.95f, 0.08f}, {0.09f, 0.13f, 0.09f}, 7, 5);
    // The light sits 0.5 m out from the wall, farther than the lamp's body at 0.08.
    front.out.Lamp(front.Own({x + 0.85f, y + 1.95f, 0.5f}), pal::kLamp, 25, 5);
}

void Pots(const Front& front) {
    const Seen near(front.m, Mesh::Near);
    for (const float aside : {1.2f, 1.7f, 2.2f})
        Pot(front.m, {front.door + front.side * aside, 0, 0.3f}, front.out.dice);
    // One block for the three pots: 1.4 m wide about the middle one, it covers 1.0 to 2.4 m from
    // the door.
    front.BlockBefore(front.door + front.side * 1.7f, 1.4f);
}

void Cooling(const Front& front) {
    // The unit is 0.8 m wide, so this leaves 0.3 m between it and the corner.
    const float x = front.side * (front.half - 0.7f);
    const Seen near(front.m, Mesh::Near);
    AirConditioner(front.m, {x, 0.05f, 0});
    front.BlockBefore(x, 0.8f);
}

void Shrub(const Front& front, float x, float z) {
    Chance& dice = front.out.dice;
    const Vec3 spot = front.InTown({x, 0, z});
    // The land may slope, so the foot follows its height at this spot, taken relative to the
    // house's ground and sunk 0.3 m. Where the land lies 0.5 m lower, the foot is at -0.8.
    const float foot = front.out.site.land.Height(spot.x, spot.z) - front.out.inTown.ground - 0.3f;
    front.m.Ink(dice.Unit() < 0.3f ? pal::kBlossom
                                   : Mixed(pal::kLeaf, pal::kDeepLeaf, dice.Unit()));
    // Measured from the house's ground, not from the foot, so the shrub shows above the wall's
    // coping at 0.77 even on falling land.
    const float top = dice.Between(1.16f, 1.38f);
    const auto ring = [&](float y, float wide) {
        return FlatRing({x, y, z}, 0.5f * wide, 0.36f * wide);
    };
    const Ring bush[] = {ring(foot, 0.8f), ring(top - 0.5f, 1), ring(top - 0.13f, 0.74f),
                         ring(top, 0.1f)};
    front.m.Loft(bush, 7);
}

void GardenWall(const Front& front, float x0, float x1, float z) { // low, with shrubs behind it
    // Also catches a door so near the corner that x1 falls below x0.
    if (x1 - x0 < 0.5f) return;
    Mesh& m = front.m;
    // Reaches 1.2 m down so that no gap opens beneath it where the ground falls away.
    m.Ink(pal::kPlaster).Box({x0, -1.2f, z - 0.1f}, {x1, 0.7f, z + 0.1f}, kNoBottom);
    m.Ink(front.out.look.tiles).Box({x0 - 0.03f, 0.7f, z - 0.14f}, {x1 + 0.03f, 0.77f, z + 0.14f});
    const Seen near(m, Mesh::Near);
    for (float x = x0 + 0.4f; x < x1 - 0.3f; x += 0.95f) Shrub(front, x, z - 0.5f);
    // Covers the wall and its shrubs together, from 0.88 m behind the wall's line to 0.12 m before
    // it.
    front.out.site.Block(front.InTown({(x0 + x1) / 2, 0.35f, z - 0.38f}),
                         {(x1 - x0) / 2, 0.4f, 0.5f}, front.yaw, Layer::Wall);
}

void LetterBox(Mesh& m, Vec3 at) { // its slot towards the street
    // Sets the other flags and leaves out kNoFront, so just the front face is drawn. The label and
    // slot stand 5 mm proud of the box, which hides the rest.
    constexpr unsigned kFrontOnly = ~unsigned(kNoFront);
    const Local here(m, Move(at));
    m.Ink(pal::kVermilion, Surface::Satin)
        .Box({-0.17f, 0, -0.12f}, {0.17f, 0.27f, 0.12f}, kNoBottom | kNoTop);
    m.Box({-0.2f, 0.27f, -0.15f}, {0.2f, 0.31f, 0.16f});
    const Seen near(m, Mesh::Near);
    m.Ink(pal::kWhite).Box({-0.13f, 0.04f, 0}, {0.13f, 0.13f, 0.125f}, kFrontOnly);
    m.Ink(0x5a2420).Box({-0.12f, 0.18f, 0}, {0.12f, 0.215f, 0.125f}, kFrontOnly);
}

float RoomBefore(const Front& front) { // as far as the street, or 6 m
    float room = 0;
    // Steps outwards along the middle of the wall and keeps the last distance that was not road.
    // With road from 3.1 m on, 3.0 passes, 3.25 stops the loop, and the result is 3. Road at the
    // first step gives 0.
    for (float z = 1; z < 6; z += 0.25f) {
        const Vec3 at = front.InTown({0, 0, z});
        if (front.out.site.land.IsRoad(at.x, at.z)) break;
        room = z;
    }
    return room;
}

void FrontGarden(const Front& front) { // open before the door
    const float room = RoomBefore(front);
    if (room < 2.2f) return;
    // Keeps the wall 0.55 m short of the street and at most 2.8 m out: room 3 gives 2.45, room 5
    // gives 2.8.
    const float z = std::min(room - 0.55f, 2.8f); // the street's poles stand before it
    GardenWall(front, -front.half - 0.2f, front.door - 1, z);
    GardenWall(front, front.door + 1, front.half + 0.2f, z);
    LetterBox(front.m, {front.door + 1.22f, 0.77f, z});
}

void Entrance(const Front& front) {
    Porch(front);
    // Upstairs reads floors[1], so this check must stay before it.
    if (front.out.house.floors.size() > 1) Upstairs(front);
    Pots(front);
}

void Balconies(Outside& out) { // four on each floor, on the sunny side
    constexpr int kInRow = 4;
    constexpr float kDeep = 1.15f;
    // A wall 16 m wide gives a pitch of 4 and a half width of 1.75, which leaves 0.5 m between
    // neighbours.
    const float pitch = out.walls.Width() / kInRow, half = pitch / 2 - 0.25f;
    // Skips the ground floor. The list must hold at least one floor, or subspan(1) is undefined.
    for (const float floor : std::span(out.house.floors).subspan(1))
        for (int i = 0; i < kInRow; ++i) {
            const Vec3 at{out.walls.x0 + pitch * (float(i) + 0.5f), floor, out.walls.z0};
            // Balcony draws outwards along its z, so it is turned round to stand out from the wall
            // at z0.
            const Local here(out.m, Move(at) * Turn(180));
            Balcony(out.m, half, kDeep, Lighter(out.look.outside, 0.5f));
            MakeSolid(out, at, 180, half, kDeep);
        }
}

} // namespace

void HomeFront(Outside& out) {
    const Front front(out);
    // Must stay alive while the helpers draw, since they rely on the mesh being in the wall's
    // frame.
    const Local here(out.m, front.Frame());
    Entrance(front);
}

void Dwelling(Outside& out) {
    const Front front(out);
    const Local here(out.m, front.Frame());
    Entrance(front);
    Cooling(front);
    FrontGarden(front);
}

void Flats(Outside& out) {
    const Door& door = out.house.entrances[0];
    Balconies(out);
    out.carpenter.Canopy({door.x, 2.6f, door.z - 1.6f}, {door.x + 1.6f, 2.76f, door.z + 1.6f},
                         pal::kWhite);
    // The posts end at 2.6, the underside of the canopy, just inside its outer edge.
    for (const float z : {door.z - 1.4f, door.z + 1.4f})
        out.Post({door.x + 1.45f, 0, z}, 2.6f, 0.06f, 6, pal::kWhite);
    out.Sign(out.house.id.c_str(), {door.x + 1.62f, 2.78f, door.z}, 90, 0.42f);
}

} // namespace art::town
