/*
 * Furnishes a one-room ice cream stand and dresses up its outside. Stall first has the shared
 * counter built and takes its middle from the answer, then lines up cones, machine and toppings
 * from that point, so they move along when the counter does. The things at the back share two
 * measures: kWall in z and the sideboard's top at 0.9.
 */
#include "art/town/premises/Stall.h"

namespace art::town {

namespace {

constexpr Color kPink = 0xf59bbb;
constexpr float kWall = 0.02f; // before the south one

void Cones(In& in, float x, float z) { // and popcorn among them
    for (int i = 0; i < 5; ++i)
        in.OnTop(i == 2 ? "Obj/PopCorn" : "Obj/Food_FarmSoftcream", x + 0.3f * float(i), z,
                 In::kCounterTop, 0, 1.3f);
}

void Sideboard(In& in) { // for the machine and the toppings
    in.Box(0.4f, kWall, in.floor.x1 - 0.4f, kWall + 0.55f, 0, 0.9f, 0xa8dcd4);
}

void Machine(In& in, float x) {
    // 0.9 is the sideboard's top, here and in Toppings; raise one and the others must follow.
    in.Box(x - 0.5f, kWall + 0.05f, x + 0.5f, kWall + 0.5f, 0.9f, 1.75f, 0xeef2f4, false,
           Surface::Gloss);
    for (const float tap : {x - 0.25f, x + 0.25f}) {
        in.Box(tap - 0.13f, kWall + 0.5f, tap + 0.13f, kWall + 0.53f, 1.3f, 1.62f, kPink, false);
        in.m.Ink(0x9aa4ac, Surface::Gloss)
            .Rod(in.At(tap, kWall + 0.56f, 1.12f), in.At(tap, kWall + 0.56f, 1.32f), 0.03f, 0.06f,
                 8);
    }
}

void Toppings(In& in, float from) { // in jars
    for (int i = 0; i < 5; ++i) {
        const float x = from + 0.22f * float(i);
        in.m.Ink(in.dice.Pick({0xf06a7au, 0x8a5a3au, 0x9fd07au, 0xffd04au, 0x9a7ad8u}),
                 Surface::Gloss)
            .Rod(in.At(x, kWall + 0.3f, 0.9f), in.At(x, kWall + 0.3f, 1.14f), 0.085f, 0.085f, 9);
    }
}

void Stall(In& in) {
    const auto [x, z] = StallCounter(in, kPink, pal::kWhite, "Clerks[8]");
    Cones(in, x - 0.8f, z + 0.1f);
    Sideboard(in);
    Machine(in, x - 0.2f);
    // The machine covers x - 0.7 to x + 0.3, so the jars, 0.085 in radius, begin clear of it.
    Toppings(in, x + 0.5f);
    StallCurtain(in, kPink, 0xfffaf0);
    in.Poster(Sign::Prices, West, in.floor.Middle().y, 1.3f, 0.7f);
    in.Poster(Sign::Map, East, in.floor.Middle().y, 1.3f, 0.7f);
}

void Front(Outside& out) { // a giant ice cream on the roof
    StallFront(out);
    const Vec3 cone{2.25f, 3.8f, 1.5f};
    out.m.Ink(0xe0b070).Rod(cone, cone + Vec3{0, 1.1f, 0}, 0.08f, 0.42f, 12);
    for (int i = 0; i < 4; ++i) {
        // The half-widths are 0.5, 0.39, 0.28 and 0.17. The balls follow 0.28 apart but are 0.44
        // high, so they sink into one another without a gap.
        const float wide = 0.5f - 0.11f * float(i);
        out.m.Ink(i % 2 ? 0xfffaf0 : 0xfff0dc)
            .Ball(cone + Vec3{0.02f, 1.2f + 0.28f * float(i), 0}, {wide, 0.22f, wide}, 12, 6);
    }
}

constexpr Interior kRooms[] = {{"softcream_in", Stall}};

} // namespace

extern const Premises kSoftServeStand{"softcream", kRooms, Front};

} // namespace art::town
