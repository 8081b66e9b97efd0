/*
 * Furnishes the police box with desks, a waiting corner, lockers and notices, and gives its front
 * a name and a red lamp. Positions are written out for this one room, so a change of its size
 * means going through them all.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kNavy = 0x3f5fa0;

void Office(In& in) {
    // Set before Shelf is called, so that the choice is in place when the shelf is filled.
    in.wares = wares::Books;
    for (const float x : {2.25f, 7.25f}) {
        in.Prop("Obj/OfficeDesk", x, 5.7f, 180);
        in.Box(x - 0.2f, 5.55f, x + 0.1f, 5.85f, 0.72f, 0.76f, pal::kWhite, false);
    }
    in.Shelf(South, 0.45f, 3.25f, 0.4f, 1.8f, 4, 0x9fb0c8);
    in.Poster(Sign::Map, West, 4.65f, 1.1f, 1.2f);
    in.Poster(Sign::Posters, East, 4.65f, 1.1f, 0.9f);
    in.Prop("Obj/SofaB1", 8.75f, 0.85f);
    in.Plant(0.45f, 8.25f);
    Band(in, 2.55f, 2.68f, kNavy);
    in.Rug(3.35f, 6.55f, 6.15f, 8.45f, kNavy, 0xdfe6f4);
    in.Rug(6.85f, 0.25f, 9.35f, 2.65f, 0x8fb0dc, 0xf2e6d0);
    in.Prop("Obj/Obj_LowTableA", 8.65f, 2.05f);
    Stand(in, FoldingScreen(4, 0xeaf0f8), 5.35f, 1.25f, 90);
    StandAt(in, Lockers(4, 2, 0x7f9fd0), West, 2.25f);
    StandAt(in, Borrowed(in, "Scene/Bonsai"), South, 4.25f);
    Hang(in, NoticeBoard(in.dice), East, 6.85f, 1.1f);
    Hang(in, NoticeBoard(in.dice), West, 7.05f, 1.1f);
    StandAt(in, ToyBear(0x9fc4e0), North, 7.85f); // for children who are lost
    Stand(in, Planter(1.6f, in.dice), 8.65f, 8.15f);
    in.Clock(South, 7.25f, 2.1f);
}

void Front(Outside& out) { // its red lamp is seen from afar
    out.Name(2.75f, 0.62f);
    out.carpenter.Box({4.9f, 3.5f, 9.4f}, {5.1f, 4.05f, 9.7f}, pal::kSteel);
    // The globe's lower end is at 4.0, slightly inside the steel bracket that ends at 4.05, so no
    // gap shows.
    out.m.Ink(0xff3a2e, Surface::Lamp).Ball({5, 4.3f, 9.6f}, {0.22f, 0.3f, 0.22f}, 10, 7);
    // The light source is 0.9 in front of the globe.
    out.Lamp({5, 4.2f, 10.5f}, 0xff7a6a, 100, 9);
}

constexpr Interior kRooms[] = {{"kouban_in", Office}};

} // namespace

extern const Premises kPoliceBox{"kouban", kRooms, Front};

} // namespace art::town
