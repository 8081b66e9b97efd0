/*
 * Furnishes a public bath: a hall with counter, lockers and sofas, two bathing rooms, and the
 * porch and chimney outside. Both bathing rooms go through the same Bath function and differ only
 * in their guests, so a change there shows in both. The tables near the end tie room ids to these
 * functions. Guests are placed by fixed positions that have to agree with the furniture and the
 * pool.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

using enum Guest::Doing;
using enum Guest::Sex;

// These positions are those of the two sofas in Hall. Move them together.
constexpr Guest kAfterTheBath[] = {
    {140, Sits, {3.8f, 0, 4.6f}, Man, 57, "Character/MobMan_Yukata", 10, 21},
    {141, Sits, {17.2f, 0, 4.6f}, Woman, 61, "yukata", 10, 21},
};

// Positions are within the room, so men and women can share them. The height 0.02 is the top of
// the pool's floor.
constexpr Guest kMen[] = {
    {134, Bathes, {3, 0.02f, 1}, Man, 64, "pool", 9, 21},
    {135, Bathes, {4.8f, 0.02f, 1}, Man, 38, "pool", 16, 22},
    {136, Bathes, {8, 0.02f, 1}, Man, 71, "pool", 8, 18},
};

constexpr Guest kWomen[] = {
    {137, Bathes, {3, 0.02f, 1}, Woman, 52, "pool", 9, 20},
    {138, Bathes, {4.8f, 0.02f, 1}, Woman, 66, "pool", 8, 19},
    {139, Bathes, {8, 0.02f, 1}, Woman, 34, "pool", 17, 22},
};

void Hall(In& in) {
    // Set ahead of the shelf, so that it's in force when the shelf goes in.
    in.wares = wares::FoldedClothes;
    in.Words("yu_pine", 5.2f, 0.04f, 2.15f, 0, 0.55f, 0, Surface::Matt);
    in.Words("yu_plum", 16.2f, 0.04f, 2.15f, 0, 0.55f, 0, Surface::Matt);
    in.Counter(9.3f, 1.7f, 11.1f, 2.2f, pal::kWood, pal::kPaleWood, "Bath counter");
    in.Shelf(West, 1.4f, 4.4f, 0.45f, 1.3f, 4, pal::kWood);
    for (const float x : {3.8f, 17.2f}) in.Sofa(x, 4.6f, 180, 0x8fa86a);
    Beams(in, 1.6f, kTimber, true);
    for (const float x : {2.f, 7.8f, 13.f, 19.f}) StandAt(in, Lockers(5, 4, 0xe2bd8a), South, x);
    Hang(in, MenuTablets(7), South, 10.4f, 1.3f);
    in.Clock(South, 10.4f, 2.15f);
    in.Rug(8.8f, 2.7f, 11.6f, 4.9f, pal::kIndigo, 0x6f8fc0);
    for (const float x : {9.6f, 9.75f, 9.9f}) in.OnTop("Obj/TableGlassMilk", x, 2, In::kCounterTop);
    for (const float x : {6.8f, 14.f}) StandAt(in, Borrowed(in, "Scene/Bonsai"), North, x);
    in.Guests(kAfterTheBath);
}

void Basin(In& in) {
    constexpr float kRim = 0.5f, kWater = 0.42f;
    // The pool lies 0.3 inside the outer edge, which makes the rim that wide: the water runs from
    // z 0.599 to 4.9.
    const Rect outer{0.5f, 0.299f, in.floor.x1 - 0.5f, 5.2f}, inner = outer.Grown(-0.3f);
    // Two strips take the full width and the other two fit between them, so no corner is built
    // twice.
    for (const Rect& wall : {Rect{outer.x0, outer.z0, outer.x1, inner.z0},
                             {outer.x0, inner.z1, outer.x1, outer.z1},
                             {outer.x0, inner.z0, inner.x0, inner.z1},
                             {inner.x1, inner.z0, outer.x1, inner.z1}})
        in.Box(wall, 0, kRim, 0xa9c4cc);
    in.Box(inner, 0.001f, 0.02f, 0xbfe4ea, false);
    in.cell.mesh[Water]
        .Ink(0x7fd0e4, Surface::Gloss)
        .Quad(in.At(inner.x0, inner.z1, kWater), in.At(inner.x1, inner.z1, kWater),
              in.At(inner.x1, inner.z0, kWater), in.At(inner.x0, inner.z0, kWater));
    // The water's solid ends at the height of the drawn surface, 0.08 below the rim.
    in.Solid(inner, 0, kWater, Layer::Water);
    for (const float x : {1.9f, 4.f, 6.1f, 8.2f}) in.Prop("Obj/BathPlace", x, inner.z1, 180, true);
    const Vec2 middle = inner.Middle();
    // The room's id keeps the steam of the two baths apart by name.
    in.Place("Steam " + in.room.id, middle.x, middle.y, 0.5f);
}

// On the wall above the water: a mountain with snow, the sun, clouds, and the sea with its islands.
void Painting(In& in) {
    const float half = in.floor.Width() / 2 - 0.5f;
    // From here on, x is measured from the middle of the wall and z out from it. The layers rely
    // on small steps in z: sky 0.03, mountain 0.04, snow 0.05, sea 0.07.
    const Local wall(in.m, in.OnWall(South, in.floor.Middle().x, 0));
    const auto blot = [&](Color color, Vec3 at, float wide, float high) {
        in.m.Ink(color).Ball(at, {wide, high, 0.006f}, 10, 4);
    };
    in.m.Ink(0x8fd0f0).Box({-half, 1.1f, 0.01f}, {half, 3.9f, 0.03f});
    in.m.Ink(0x4f7fc0).Quad({-3.6f, 1.3f, 0.04f}, {3.6f, 1.3f, 0.04f}, {0.5f, 3.5f, 0.04f},
                            {-0.5f, 3.5f, 0.04f});
    // The snow's lower corners lie on the mountain's sides: 2.796 is 0.68 of the way from 1.3 to
    // 3.5, and 3.6 - 0.68 * 3.1 = 1.492.
    in.m.Ink(pal::kWhite)
        .Quad({-1.492f, 2.796f, 0.05f}, {1.492f, 2.796f, 0.05f}, {0.5f, 3.5f, 0.05f},
              {-0.5f, 3.5f, 0.05f});
    blot(0xff8a5a, {3.2f, 3.2f, 0.04f}, 0.4f, 0.4f);
    // The first two clouds overlap, so each cloud has a depth of its own.
    for (const Vec3 cloud : {Vec3{-3.2f, 3.1f, 0.085f}, {-2.6f, 2.9f, 0.075f}, {2.3f, 2.6f, 0.06f}})
        blot(pal::kWhite, cloud, 0.75f, 0.17f);
    // Covers the foot of the mountain and the sky's lower edge, and is 0.01 wider than the sky at
    // each end.
    in.m.Ink(0x4fb0dc).Box({-half - 0.01f, 0.5f, 0}, {half + 0.01f, 1.45f, 0.07f});
    for (const float island : {-3.5f, 3.4f}) blot(pal::kDeepLeaf, {island, 1.5f, 0.085f}, 1, 0.3f);
}

// Along both walls, and back to back between them.
void WashPlaces(In& in) {
    for (const float z : {6.6f, 7.7f, 8.8f, 9.9f, 11.f})
        for (const Side side : {West, East}) StandAt(in, WashPlace(), side, z);
    for (const float z : {6.6f, 7.7f, 8.8f})
        for (const float side : kSides)
            Stand(in, WashPlace(), in.floor.Middle().x + side * 0.004f, z, side * 90);
}

void Bath(In& in) {
    Basin(in);
    Painting(in);
    Band(in, 3.25f, 3.45f, 0x6fb4cc);
    WashPlaces(in);
}

void PineBath(In& in) {
    Bath(in);
    in.Guests(kMen);
}

void PlumBath(In& in) {
    Bath(in);
    in.Guests(kWomen);
}

void Porch(Outside& out) {
    out.carpenter.Hip({10.5f, 3.1f, 21.15f}, 2.6f, 1.1f, 1.2f, 1.4f, 0x4d5a78, 0.5f, 0.3f, 12);
    for (const float x : {8.3f, 12.7f}) {
        // The posts' radius is also half the width of their solids.
        out.m.Ink(pal::kDarkWood).Rod({x, 0, 21.9f}, {x, 3.1f, 21.9f}, 0.11f, 0.11f, 8, false);
        out.Solid({x - 0.11f, 0, 21.79f}, {x + 0.11f, 3, 22.01f});
    }
    out.Sign("sento", {10.5f, 3.33f, 22.1f}, 0, 0.55f, 0.06f);
    out.Lamp({10.5f, 2.6f, 22}, 0xffc98a, 120, 9);
}

void Chimney(Outside& out) { // every bath house has one
    constexpr float kX = 18.5f, kZ = 4, kTop = 16;
    out.m.Ink(0xc9bca8).Rod({kX, 5, kZ}, {kX, kTop, kZ}, 0.75f, 0.55f, 12);
    // The chimney narrows from 0.75 to 0.55 over 11, so it's about 0.586 wide at 14 and 0.568 at
    // 15. The band is just under 0.01 wider at both, enough to show.
    out.m.Ink(0xd8402e).Rod({kX, 14, kZ}, {kX, 15, kZ}, 0.595f, 0.575f, 12, false);
    out.Place("Chimney", {kX, kTop, kZ});
}

void Front(Outside& out) {
    Porch(out);
    Chimney(out);
}

constexpr Interior kRooms[] = {
    {"sento_hall", Hall, 0xd9b080, 0xfaeedb},
    {"sento_bath_m", PineBath},
    {"sento_bath_w", PlumBath},
};

} // namespace

extern const Premises kBathHouse{"sento", kRooms, Front};

} // namespace art::town
