/*
 * Builds the shrine inside and out. For the hall, small functions draw the altar's parts into one
 * mesh, which is then stood at the west wall with the aisle, cushions and screens lined up on it.
 * The outside is drawn facing +z round its own middle, and Front sets a frame that turns it to the
 * east before walls, roof and porch are drawn. What goes to Solid, Lamp or Add has to be put
 * through that frame by hand.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kLacquer = 0x33282c, kViolet = 0x6a4a8a, kPine = 0x3f8a5a, kCopper = 0x5a7f78;

// With strips of paper. It hangs by its ends.
Mesh SacredRope(float length) {
    const float half = length / 2;
    std::vector<Ring> rope;
    for (int i = -6; i <= 6; ++i) {
        // bulge is 1 in the middle and 0 at the ends. The rope is thus 0.19 thick and sags 0.12 in
        // the middle, and is 0.06 thick at the ends, which stay at height 0.
        const float along = float(i) / 6, bulge = 1 - along * along, thick = 0.06f + 0.13f * bulge;
        rope.push_back({{along * half, -0.12f * bulge, 0},
                        {0, thick, 0},
                        {0, 0, thick},
                        i % 2 ? Color(0xe8cf94) : Color(0xd8ba78)});
    }
    Mesh m;
    m.Loft(rope, 8, true, true);
    for (const float share : {-0.6f, -0.2f, 0.2f, 0.6f})
        for (int i = 0; i < 3; ++i) {
            // Every second slip is shifted by 0.06 for the zigzag. Slips are 0.16 high and 0.17
            // apart, and the first reaches up to -0.2, into the rope.
            const float x = share * half + 0.06f * float(i % 2), y = -0.36f - 0.17f * float(i);
            m.Ink(pal::kWhite).Box({x - 0.08f, y, 0.06f}, {x + 0.07f, y + 0.16f, 0.07f});
        }
    return m;
}

constexpr float kStep = 0.2f, kTable = 0.95f, kShelf = 1.3f; // how high the altar's parts are

void AltarTables(Mesh& m) {
    m.Ink(pal::kPaleWood, Surface::Satin).Box({-2.6f, 0, 0}, {2.6f, kStep, 1.9f}, kNoBottom);
    m.Ink(kLacquer, Surface::Satin).Box({-1.5f, kStep, 0.1f}, {1.5f, kTable, 1.1f}, kNoBottom);
    // The cloth stands out 0.015 in front of the table and 0.01 above it; flush faces would
    // flicker.
    m.Ink(pal::kWhite).Box({-1.1f, 0.4f, 1}, {1.1f, kTable + 0.01f, 1.115f}, kNoBottom);
    m.Ink(kLacquer, Surface::Satin).Box({-1, kTable, 0.1f}, {1, kShelf, 0.6f}, kNoBottom);
    for (int i = 0; i < 10; ++i) { // cloth under the ceiling
        // Ten strips of 0.52 fill the altar's width of 5.2 from -2.6 to 2.6.
        const float x = -2.6f + 0.52f * float(i);
        m.Ink(i % 2 ? pal::kWhite : kViolet).Box({x, 2.2f, 0.05f}, {x + 0.52f, 2.75f, 0.08f});
    }
}

void Mirror(Mesh& m) {
    const Vec3 middle{0, kShelf + 0.42f, 0.35f};
    m.Ink(pal::kVermilion, Surface::Satin)
        .Box({-0.2f, kShelf, 0.22f}, {0.2f, kShelf + 0.1f, 0.48f}, kNoBottom);
    Disc(m.Ink(pal::kGold, Surface::Gloss), middle, 0.34f, 0.004f, 20);
    // Smaller and 0.005 nearer to the viewer than the gold disc, which remains as a rim.
    Disc(m.Ink(0xdfeef4, Surface::Gloss), middle + Vec3{0, 0, 0.005f}, 0.28f, 0.004f, 20);
}

void Evergreen(Mesh& m, Vec3 vase) {
    m.Ink(pal::kWhite, Surface::Gloss).Rod(vase, vase + Vec3{0, 0.26f, 0}, 0.09f, 0.05f, 9);
    for (const Vec2 at : {Vec2{-0.09f, 0.34f}, {0.09f, 0.36f}, {0, 0.52f}})
        m.Ink(at.x > 0 ? 0x4f9a5a : kPine)
            .Ball(vase + Vec3{at.x, at.y, 0}, {0.11f, 0.14f, 0.09f}, 6, 4);
}

void Candle(Mesh& m, Vec3 foot) {
    const auto above = [&](float up) { return foot + Vec3{0, up, 0}; };
    m.Ink(pal::kGold, Surface::Gloss).Rod(foot, above(0.12f), 0.1f, 0.04f, 9);
    m.Ink(pal::kWhite).Rod(above(0.12f), above(0.34f), 0.03f, 0.03f, 7);
    // The flame's lower end is at 0.34, where the wax stops.
    m.Ink(pal::kLamp, Surface::Lamp).Ball(above(0.39f), {0.025f, 0.05f, 0.025f}, 6, 4);
}

void Flask(Mesh& m, Vec3 foot) { // of rice wine
    m.Ink(pal::kWhite, Surface::Gloss).Rod(foot, foot + Vec3{0, 0.17f, 0}, 0.07f, 0.025f, 8);
    m.Ball(foot + Vec3{0, 0.2f, 0}, Vec3{0.035f}, 7, 4);
}

void Tray(Mesh& m, Vec3 foot, Color food) { // a heap of four
    m.Ink(0xe8c593).Box(foot - Vec3{0.16f, 0, 0.16f}, foot + Vec3{0.16f, 0.14f, 0.16f}, kNoBottom);
    for (int i = 0; i < 4; ++i) {
        // Three pieces lie in a ring, 120 degrees apart, and the fourth rests on top of them in
        // the middle.
        const Vec3 at = i < 3 ? Away({0, 0.2f, 0}, 120.f * float(i), 0.075f) : Vec3{0, 0.3f, 0};
        m.Ink(food, Surface::Satin).Ball(foot + at, {0.08f, 0.07f, 0.08f}, 7, 4);
    }
}

void LowFence(Mesh& m) {
    m.Ink(pal::kVermilion, Surface::Satin);
    for (int i = 0; i < 9; ++i) {
        const float x = -2.5f + 0.625f * float(i);
        m.Box({x - 0.035f, kStep, 1.78f}, {x + 0.035f, 0.72f, 1.85f}, kNoBottom);
    }
    // The rails are 0.01 thinner than the posts on both faces, so they run through them without
    // shared surfaces.
    for (const float y : {0.42f, 0.66f}) m.Box({-2.6f, y, 1.79f}, {2.6f, y + 0.05f, 1.84f});
}

// A mirror between evergreens, and before it what people bring.
Mesh Altar() {
    Mesh m;
    AltarTables(m);
    Mirror(m);
    // Both sides get the same things at mirrored places; only the food differs, orange for the
    // negative side and near white for the other.
    for (const float side : kSides) {
        Evergreen(m, {side * 0.72f, kShelf, 0.35f});
        Candle(m, {side * 1.3f, kTable, 0.8f});
        for (const float x : {0.25f, 0.5f}) Flask(m, {side * x, kTable, 0.95f});
        Tray(m, {side * 0.88f, kTable, 0.85f}, side < 0 ? 0xff9a3a : 0xfffaf0);
    }
    LowFence(m);
    return m;
}

constexpr float kAisle = 7.75f; // leads from the door to the altar

void Cushions(In& in) { // people kneel on both sides of it
    // Yaw -90 turns the kneeling people west, to the altar. The nearest row is 1.9 from the
    // aisle's middle, beyond the rug's edge at 1.
    for (const float x : {4.35f, 5.85f, 7.35f})
        for (const float aside : {-4.3f, -3.1f, -1.9f, 1.9f, 3.1f, 4.3f})
            in.Cushion(x, kAisle + aside, -90, kViolet);
}

void Hall(In& in) {
    Timbered(in);
    StandAt(in, Altar(), West, kAisle);
    // Turned by 90 degrees the rope runs along the west wall. At x = 2 it hangs just in front of
    // the altar, which is 1.9 deep.
    in.m.Add(SacredRope(5), Move(in.At(2, kAisle, 2.95f)) * Turn(90));
    in.Rug(2.4f, kAisle - 1, 10.1f, kAisle + 1, pal::kOldRed, 0xc8584a);
    Cushions(in);
    StandAt(in, GreatDrum(), North, 2.35f);
    StandAt(in, Borrowed(in, "Scene/SakeBarrels"), South, 2.35f);
    for (const Side side : {North, South}) {
        StandAt(in, FoldingScreen(6, pal::kGilt), side, 6.15f);
        Hang(in, MenuTablets(20), side, 6.15f, 2); // the names of those who gave
    }
    HangAlong(in, Banner(0x5a3a6a, pal::kGilt, 1.5f), West, 1.15f, 4.6f);
    InCorners(in, Borrowed(in, "Scene/Andon"), 0.6f);
}

// The outside is drawn with its front at +z, and x = 0 in the middle of it.
constexpr float kHalf = 8, kFront = 5.5f, kFloor = 0.35f, kEaves = 4.195f;

// Stops people who walk into a post.
void Block(Outside& out, Vec3 foot, float half, float high) {
    // Solid gets a point in the town's own axes, so the frame is applied first. The box is not
    // turned with it, which works because its base is square.
    const Vec3 at = Apply(out.m.frame, foot);
    out.Solid(at - Vec3{half, 0, half}, at + Vec3{half, high, half});
}

void Lattice(Outside& out, float x) {
    out.carpenter.Box({x - 0.7f, 1.45f, kFront}, {x + 0.7f, 2.85f, kFront + 0.05f}, pal::kDarkWood);
    for (int i = 0; i < 8; ++i) {
        // Eight bars of 0.08 at steps of 0.16 reach from x - 0.6 to x + 0.6, even on both sides.
        const float bar = x - 0.6f + 0.16f * float(i);
        out.carpenter.Box({bar, 1.55f, kFront + 0.05f}, {bar + 0.08f, 2.75f, kFront + 0.09f},
                          0x5fae8a);
    }
}

void Walls(Outside& out) {
    // The posts at -2.4 and 2.4 frame the doorway; the lattices further down are centred between
    // the other posts.
    for (const float x : {-kHalf, -4.8f, -2.4f, 2.4f, 4.8f, kHalf})
        for (const float z : {kFront + 0.06f, -kFront - 0.06f}) {
            out.m.Ink(pal::kVermilion, Surface::Satin)
                .Rod({x, kFloor, z}, {x, kEaves, z}, 0.16f, 0.16f, 8, false);
            Block(out, {x, kFloor, z}, 0.15f, kEaves - kFloor);
        }
    out.carpenter.Box({-kHalf - 0.2f, kEaves - 0.4f, kFront},
                      {kHalf + 0.2f, kEaves - 0.1f, kFront + 0.24f}, pal::kVermilion);
    for (const float x : {-6.4f, -3.6f, 3.6f, 6.4f}) Lattice(out, x);
    // Both rails are 5.6 long: from -8 to -2.4 and from 2.4 to 8.
    for (const float x : {-kHalf, 2.4f}) // rails on both sides of the door
        out.carpenter.Box({x, 1.05f, kFront}, {x + kHalf - 2.4f, 1.23f, kFront + 0.12f},
                          pal::kVermilion);
}

void Roof(Outside& out) {
    // Repeats the rise of 4.4 given to Hip below, so the ornaments sit on the ridge. Change them
    // together.
    constexpr float kRidge = kEaves + 4.4f;
    out.carpenter.Hip({0, kEaves, 0}, kHalf, kFront, 4.4f, 4.4f, kCopper, 1.7f, 0.7f, 30);
    for (const float side : kSides) {
        out.m.Ink(pal::kGold, Surface::Gloss)
            .Ball({side * 4.5f, kRidge + 0.1f, 0}, {0.2f, 0.28f, 0.22f}, 8, 5);
        for (const float lean : kSides) // crossed beams
            out.m.Ink(pal::kDarkWood)
                .Rod({side * 4, kRidge - 0.2f, -lean * 0.3f},
                     {side * 4, kRidge + 1.1f, lean * 0.7f}, 0.07f, 0.06f, 4);
    }
}

void Bell(Mesh& m, float z) { // with its rope, which people pull
    m.Ink(pal::kGold, Surface::Gloss).Ball({0, 2.75f, z}, Vec3{0.2f}, 9, 6);
    m.Rod({0, 2.85f, z}, {0, 3.79f, z}, 0.03f, 0.03f, 6, false);
    for (int i = 0; i < 12; ++i) {
        // Twelve pieces of 0.1 cover 1.45 to 2.65 and so end inside the bell, whose lowest point
        // is 2.55.
        const float foot = 1.45f + 0.1f * float(i);
        m.Ink(i % 2 ? pal::kWhite : pal::kVermilion)
            .Rod({0, foot, z}, {0, foot + 0.1f, z}, 0.04f, 0.055f, 6);
    }
}

void Porch(Outside& out) {
    constexpr float kTop = 3.35f;
    for (const float x : {-2.6f, 2.6f}) {
        const Vec3 foot{x, 0, kFront + 2.6f};
        out.m.Ink(pal::kVermilion, Surface::Satin)
            .Rod(foot, foot + Vec3{0, kTop, 0}, 0.16f, 0.15f, 8, false);
        Block(out, foot, 0.16f, 3);
    }
    out.carpenter.Hip({0, kTop, kFront + 2.05f}, 2.9f, 1.4f, 1.2f, 1.7f, kCopper, 0.6f, 0.3f, 14);
    // Add takes the whole placement, so the frame is multiplied in here. The rope's ends at 2.5
    // vanish into the posts, whose inner faces are near 2.44.
    out.m.Add(SacredRope(5), out.m.frame * Move({0, 3.01f, kFront + 2.64f}));
    Bell(out.m, kFront + 1.2f);
    for (const float x : {-1.8f, 1.8f})
        out.Lamp(Apply(out.m.frame, {x, 2.65f, kFront + 1.2f}), 0xffb870, 110, 9);
}

void Front(Outside& out) {
    // Turns the front from +z to +x and moves the building so that it covers x 0 to 11 and z 0 to
    // 16. It must stay a named variable: the frame holds until the end of the scope, and a
    // temporary would end before Walls runs.
    const Local lookingEast(out.m, Move({kFront, 0, kHalf}) * Turn(90));
    Walls(out);
    Roof(out);
    Porch(out);
}

constexpr Interior kRooms[] = {{"shrine_in", Hall}};

} // namespace

// kEaves is passed on so that the walls end at the height where Roof begins.
extern const Premises kShrine{"shrine", kRooms, Front, kEaves};

} // namespace art::town
