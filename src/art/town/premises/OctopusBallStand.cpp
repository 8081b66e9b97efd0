/*
 * Builds the stand inside and out. Stall gets the counter's middle from StallCounter and measures
 * the griddle and the paper boats from it, so they move along with the counter. Front adds a giant
 * ball to the common StallFront.
 */
#include "art/town/premises/Stall.h"

namespace art::town {

namespace {

void Griddle(In& in, float x, float z) { // `x`, `z`: the counter's middle
    // The plate ends at x + 0.55 to leave the counter's eastern end to the paper boats, the first
    // of which starts at x + 0.62.
    in.Box(x - 1.05f, z - 0.32f, x + 0.55f, z + 0.08f, In::kCounterTop, 1.05f, 0x3a3a42, false,
           Surface::Gloss);
    for (int i = 0; i < 24; ++i) {
        // Eight balls to a row and three rows: i = 10 is column 2 of row 1, at x - 0.55 and z -
        // 0.12.
        const Vec3 at =
            in.At(x - 0.95f + 0.2f * float(i % 8), z - 0.25f + 0.13f * float(i / 8), 1.06f);
        in.m.Ink(i % 5 ? 0xc87a34 : 0xe8b468, Surface::Satin).Ball(at, Vec3{0.055f}, 7, 4);
        // The sauce is narrower than the ball but reaches 1.12 against its 1.115, so only a cap of
        // it shows on top.
        in.m.Ink(0x6a3018, Surface::Gloss) // sauce
            .Ball(at + Vec3{0, 0.025f, 0}, {0.043f, 0.035f, 0.043f}, 6, 3);
    }
    for (const float side : {-0.8f, -0.3f, 0.2f}) in.Place("Steam", x + side, z - 0.1f, 1.1f);
}

void PaperBoat(In& in, float x, float z) { // with six balls, ready to be handed over
    in.Box(x - 0.1f, z - 0.15f, x + 0.1f, z + 0.15f, In::kCounterTop, 1.02f, 0xfff0d0, false);
    for (int i = 0; i < 6; ++i)
        in.m.Ink(i % 2 ? 0xb8662c : 0xc87a34, Surface::Satin)
            .Ball(in.At(x - 0.045f + 0.09f * float(i % 2), z - 0.09f + 0.09f * float(i / 2), 1.05f),
                  Vec3{0.05f}, 6, 3);
}

void Stall(In& in) {
    in.wares = wares::Bottles;
    const auto [x, z] = StallCounter(in, 0xd8402e, 0xf2dcb0, "Clerks[12]");
    Griddle(in, x, z);
    for (const float side : {0.72f, 0.98f}) PaperBoat(in, x + side, z + 0.05f);
    in.Shelf(South, 0.3f, in.floor.x1 - 0.3f, 0.3f, 1.7f, 3, 0x9a5a3a);
    StallCurtain(in, 0xe5483a, 0xfff6e4);
    // Middle() gives a flat point whose y is the room's z, here the place along the wall.
    in.Poster(Sign::Open, West, in.floor.Middle().y, 1.3f, 0.8f);
    in.Poster(Sign::Map, East, in.floor.Middle().y, 1.3f, 0.8f);
}

void Front(Outside& out) { // a giant ball on the roof
    StallFront(out);
    out.m.Ink(0xe0483a, Surface::Satin).Ball({2.5f, 4.7f, 2}, {0.9f, 0.8f, 0.9f}, 14, 9);
}

constexpr Interior kRooms[] = {{"takoyaki_in", Stall}};

} // namespace

extern const Premises kOctopusBallStand{"takoyaki", kRooms, Front};

} // namespace art::town
