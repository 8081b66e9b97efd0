/*
 * Furnishes a farm kitchen and dresses the house's west side as a barn front. Front turns the mesh
 * to face that wall, and Boards, LoftDoor and Hoist draw in the turned frame. They share the
 * height constants, so moving the loft door also moves the end of the hoist's rope.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void DiningTable(In& in) {
    in.TableTop({3.08f, 5.97f, 5.48f, 6.97f}, 0.68f, 0.74f, pal::kWood);
    for (const float x : {3.28f, 5.28f})
        in.Box(x - 0.05f, 6.17f, x + 0.05f, 6.77f, 0, 0.68f, pal::kDarkWood, false);
    for (const float x : {3.48f, 4.28f, 5.08f}) {
        // The chairs stand 0.4 m off the table's long edges, the two rows facing each other.
        in.Chair(x, 5.57f, 0, 0xb83a34);
        in.Chair(x, 7.37f, 180, 0xb83a34);
    }
}

void Kitchen(In& in) {
    DiningTable(in);
    in.Against("Obj/Kitchen", East, 2.17f);
    in.Fixture("Farm stove", "Scene/Stove", East, 4.77f);
    in.Against("Obj/RefrigeratorA", South, 1.68f);
    in.Shelf(North, 0.48f, 3.48f, 0.34f, 1.6f, 4);
    Dress(in, {.wood = 0xb98a5e, .cloth = 0xc8543e});
}

// The barn's front is drawn as one sees it: x to the right, up from the ground, out of the wall.
constexpr float kBelt = 3.15f;             // a white board above the windows
constexpr float kLow = 3.5f, kHigh = 5.1f; // the hay loft's door
constexpr float kHalf = 1.05f, kOut = 0.05f;

void Boards(Mesh& m, float half, float top) {
    m.Ink(Darker(0xc8543e, 0.2f));
    // Upright strips every half metre from the belt to the top. With half = 4 they run from -3.25
    // to 3.25, the same distance from both ends.
    for (float x = 0.75f - half; x < half - 0.5f; x += 0.5f)
        Sheet(m, x, kBelt, 0.035f, top - kBelt, 0.012f);
    m.Ink(pal::kWhite).Box({-half, kBelt - 0.14f, 0}, {half, kBelt, 0.06f}, kNoBack);
}

void LoftDoor(Mesh& m) {
    m.Ink(0xa8402e).Box({-kHalf, kLow, 0}, {kHalf, kHigh, kOut}, kNoBack);
    m.Ink(pal::kWhite);
    // `out` is how far the plank stands off the wall. Crossing planks get lifts 0.01 apart, since
    // faces in one plane would flicker.
    const auto plank = [&](Vec2 a, Vec2 b, float out) {
        Beam(m, {a.x, a.y, out}, {b.x, b.y, out}, 0.13f, 0.05f, {0, 0, 1});
    };
    // One leaf on either side of the middle, with a crossed pair of braces inside its upright
    // edges.
    for (const float side : kSides) {
        const float inner = side * 0.07f, outer = side * kHalf;
        plank({inner, kLow}, {outer, kHigh}, kOut);
        plank({inner, kHigh}, {outer, kLow}, kOut + 0.01f);
        for (const float x : {inner, outer}) plank({x, kLow}, {x, kHigh}, kOut + 0.02f);
    }
    for (const float y : {kLow, kHigh})
        plank({-kHalf - 0.06f, y}, {kHalf + 0.06f, y}, kOut + 0.03f);
}

void Hoist(Mesh& m, float top) {
    m.Ink(pal::kWood).Box({-0.09f, top - 0.42f, 0}, {0.09f, top - 0.24f, 0.95f}, kNoBack);
    // The rope ends at 4.35, before the loft door, and the hook hangs at its end.
    m.Ink(0xd8c49a).Rod({0, top - 0.42f, 0.8f}, {0, kHigh - 0.75f, 0.8f}, 0.025f, 0.025f, 5);
    m.Ink(pal::kSteel, Surface::Gloss).Ball({0, kHigh - 0.8f, 0.8f}, {0.07f, 0.1f, 0.04f}, 7, 5);
}

void Front(Outside& out) { // looks west
    // Runs before the mesh is turned, as it works in the house's own frame.
    PlainFront(out);
    Mesh& m = out.m;
    const Local wall(m, Move({0, 0, out.walls.Middle().y}) * Turn(-90));
    // The west wall runs along z, so its length is the house's depth.
    Boards(m, out.walls.Depth() / 2, out.house.parts[0].y1);
    LoftDoor(m);
    Hoist(m, out.house.parts[0].y1);
}

constexpr Interior kRooms[] = {{.id = "farm_in", .furnish = Kitchen, .blind = On(East)}};

} // namespace

extern const Premises kFarmHouse{"farm", kRooms, Front};

} // namespace art::town
