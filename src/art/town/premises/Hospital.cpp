/*
 * Furnishes the four rooms of a hospital, peoples two of them and builds its porch and roof sign.
 * Small helpers make one thing each, such as a bench, a sick bed or a row of beds, and the room
 * functions combine them; Emergency and Ward share both the beds and the visitors' corner. Guests
 * are listed in tables with fixed places, which have to agree with the furniture set out by the
 * room functions.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

using enum Guest::Doing;
using enum Guest::Sex;

constexpr Color kTeal = 0x7fc8cc, kDeepTeal = 0x5fb0b8, kPaleTeal = 0x9fd4d8, kMist = 0xeaf8f8,
                kGreen = 0x8fc48a, kFurniture = 0xf4fafa;
constexpr float kSeenFrom = 45;
constexpr Dressing kSparse{.wood = kFurniture, .cloth = kTeal, .gap = 7, .hasLamps = false};

// These places lie on Lobby's two benches, round x = 7 and x = 23 at z = 6.5, and must follow if a
// bench moves.
constexpr Guest kWaiting[] = {
    {44, Sits, {6.4f, 0, 6.8f}, Man, 74, "cardigan", 8, 17},
    {45, Sits, {8.9f, 0, 6.8f}, Woman, 70, "cardigan", 8, 13},
    {46, Sits, {22.4f, 0, 6.8f}, Man, 31, "tracksuit", 9, 18},
    {47, Sits, {21.1f, 0, 6.2f}, Woman, 44, "hoodie", 10, 18},
    {48, Sits, {24.9f, 0, 6.8f}, Man, 55, "pajamas", 7, 20},
};

// The three at tables sit 0.82 from the middle of a table in Ward: for the one at (4.75, 7.7),
// 4.75 + 0.82 = 5.57. Move a table and its guests together.
constexpr Guest kOnTheWard[] = {
    {50, SitsAtTable, {4.34f, 0, 6.99f}, Woman, 63, "pajamas", 8, 20},
    {51, SitsAtTable, {5.57f, 0, 7.7f}, Man, 71, "pajamas", 8, 20},
    {52, SitsAtTable, {16.34f, 0, 8.41f}, Man, 29, "pajamas", 9, 20},
    {53, Strolls, {18.7f, 0, 17.1f}, Woman, 32, "nurse", 7, 20, 270, 12},
};

void Counters(In& in) {
    in.Counter(3.4f, 2.8f, 9, 3.5f, pal::kWhite, kTeal, "Reception");
    in.Words("reception", 6.2f, 0.05f, 2.2f, 0, 0.5f, 0.03f, Surface::Lamp);
    in.Counter(20.5f, 2.8f, 27, 3.5f, pal::kWhite, 0x9fd49a, "Drug counter");
    in.Words("drugs", 23.7f, 0.05f, 2.2f, 0, 0.5f, 0.03f, Surface::Lamp);
    in.Shelf(South, 20.5f, 27, 0.4f, 1.9f, 5, pal::kWhite);
}

// Two rows of seven seats, back to back. `kept`: the name of one that is kept for somebody.
void Benches(In& in, float x, float z, const char* kept = "") {
    constexpr float kHalf = 2.6f;
    in.Box(x - kHalf, z - 0.65f, x + kHalf, z + 0.65f, 0.3f, 0.42f, kTeal, false, Surface::Satin);
    in.Box(x - kHalf, z - 0.2f, x + kHalf, z + 0.2f, 0.42f, 0.9f, kDeepTeal, false, Surface::Satin);
    for (const float leg : {x - 2.3f, x, x + 2.3f})
        in.Box(leg - 0.05f, z - 0.5f, leg + 0.05f, z + 0.5f, 0, 0.3f, pal::kSteel, false);
    // One obstacle for seat, back and legs, which are drawn with `false` as a last word on the
    // matter.
    in.Solid(x - kHalf, z - 0.65f, x + kHalf, z + 0.65f, 0, 0.9f);
    for (int i = -3; i <= 3; ++i) {
        // Seven places on a step of 0.75, from -2.25 to 2.25, within the bench's half length of
        // 2.6.
        const float seat = x + 0.75f * float(i);
        // The kept seat is the second from the west in the southern row: for the bench at x = 7
        // that is 7 - 1.5 = 5.5, z = 6.05. The others get an empty name.
        in.Seat(seat, z - 0.45f, 180, 0.42f, i == -2 ? kept : "");
        in.Seat(seat, z + 0.45f, 0, 0.42f);
    }
}

void Lobby(In& in) {
    in.wares = wares::Medicine;
    Counters(in);
    for (const float x : {4.f, 7.f, 10.f}) in.Sofa(x, 9.6f, 180, kDeepTeal);
    for (const float x : {20.f, 23.f, 26.f}) in.Sofa(x, 9.6f, 180, kGreen);
    for (const float x : {1.f, 29.f})
        for (const float z : {10.8f, 0.8f}) in.Plant(x, z);
    Benches(in, 7, 6.5f, "Nurse's seat");
    Benches(in, 23, 6.5f);
    in.Rug(12.4f, 1.5f, 17.6f, 11.2f, kPaleTeal, kMist);
    Band(in, 2.9f, 3.05f, kTeal);
    for (const float x : {11.f, 19.f}) Stand(in, Column(in.High(), pal::kWhite, kTeal), x, 4.5f);
    StandAt(in, Aquarium(in.dice), South, 11.3f);
    Hang(in, NoticeBoard(in.dice), South, 18.6f, 1.2f);
    in.Clock(South, 15, 2.4f);
    Dress(in, {.wood = kFurniture, .cloth = kTeal, .hasLamps = false});
    // Comes last, when the benches they sit on are there.
    in.Guests(kWaiting, kSeenFrom);
}

// From the ceiling, along a bed. It is drawn back to the foot: the player's view may be behind it.
void Curtain(In& in, float x, float z) {
    constexpr float kRail = 2.2f;
    in.Box(x - 0.02f, z - 1.2f, x + 0.02f, z + 1.3f, kRail, kRail + 0.04f, pal::kSteel, false);
    for (const float end : {z - 1.15f, z + 1.25f})
        in.m.Rod(in.At(x, end, kRail), in.At(x, end, in.High()), 0.012f, 0.012f, 4, false);
    for (int i = 0; i < 6; ++i) {
        // Six folds from z + 0.74 to z + 1.19, at the foot end of the rail. They are wider than
        // their step of 0.09, so they overlap.
        const float fold = z + 0.74f + 0.09f * float(i);
        in.m.Ink(i % 2 ? 0xcfeeee : 0xe8f8f4)
            .Rod(in.At(x, fold, 0.3f), in.At(x, fold, kRail), 0.058f, 0.05f, 4, false);
    }
}

void SickBed(In& in, float x, float z) {
    in.Bed(x, z, 0);
    in.Box(x + 0.7f, z - 0.899f, x + 1.1f, z - 0.5f, 0, 0.5f, pal::kWhite);
    in.Rug(x - 1, z - 1.2f, x + 1.6f, z + 1.7f, kTeal, 0xf6ead2);
    // The curtain hangs on the west edge of the bed's rug and so parts this bed from its
    // neighbour.
    Curtain(in, x - 1, z);
    in.m.Ink(pal::kSteel) // for the drip
        .Rod(in.At(x + 0.75f, z - 0.2f), in.At(x + 0.75f, z - 0.2f, 1.8f), 0.015f, 0.015f, 5);
}

void RowOfBeds(In& in, float z, float pitch) {
    // Bed, rug and curtain take 2.6 in width, so `pitch` has to be larger. Emergency's 4.233 puts
    // the beds at 2.4, 6.633, 10.866 and 15.099.
    for (int i = 0; i < 4; ++i) SickBed(in, 2.4f + pitch * float(i), z);
}

void VisitorsCorner(In& in) {
    Beams(in, 4, 0xdff2f4);
    // Counted from the north wall, so the corner suits rooms of different depth.
    in.Lounge(4, in.floor.z1 - 4, 0, kDeepTeal, 0xe8f6f4);
    Stand(in, Aquarium(in.dice), 4, in.floor.z1 - 7.2f);
}

// Under a bright lamp.
void Treatment(In& in, float x, float z) {
    in.Box(x - 1.9f, z - 1.6f, x + 1.9f, z + 1.4f, 0.001f, 0.012f, kPaleTeal, false);
    in.Bed(x, z, 0);
    in.m.Ink(pal::kSteel, Surface::Satin)
        .Rod(in.At(x, z, 2.6f), in.At(x, z, 3.3f), 0.04f, 0.04f, 6);
    // The shade widens downwards, from 0.4 where it meets the stem to 0.55 at its lower edge.
    in.m.Ink(0xfffdf0, Surface::Lamp).Rod(in.At(x, z, 2.45f), in.At(x, z, 2.6f), 0.55f, 0.4f, 14);
}

void Emergency(In& in) {
    in.wares = wares::Medicine;
    RowOfBeds(in, 1.3f, 4.233f);
    in.Counter(1.8f, 10.3f, 7.8f, 11, pal::kWhite, kTeal, "Emergency desk");
    for (const float z : {5.9f, 8.1f}) in.Prop("Obj/ChairBenchPark", 16.6f, z, -90);
    Treatment(in, 11.3f, 6.7f);
    in.Prop("Obj/OfficeDesk", 8, 20.5f, 90);
    in.Prop("Obj/OfficeChair", 8.65f, 20.5f, -90);
    // Names no chair itself, so it has to follow directly after the one it means.
    in.NameSeat("Doctor's chair");
    in.Shelf(North, 10.8f, 16.3f, 0.4f, 1.9f, 4, pal::kWhite);
    VisitorsCorner(in);
    Dress(in, kSparse);
}

void Ward(In& in) {
    in.wares = wares::Medicine;
    for (const float z : {1.3f, 13.f}) RowOfBeds(in, z, 5.567f);
    VisitorsCorner(in);
    in.Counter(9.75f, 19.1f, 14.75f, 19.8f, pal::kWhite, kTeal);
    for (const float x : {4.75f, 10.75f, 16.75f}) {
        in.Table(x, 7.7f, 0.5f, pal::kWhite, 3, 30, kTeal);
        Stand(in, Planter(3, in.dice), x, 10.5f);
    }
    Dress(in, kSparse);
    in.Guests(kOnTheWard, kSeenFrom);
}

// Two groups of desks, with corners to talk in between.
void Offices(In& in) {
    // Used twice, for the desks and later for the computers on them, so that the two stay
    // together.
    constexpr float kDesks[] = {3, 7, 22, 26};
    in.wares = wares::Books;
    for (const float x : kDesks) {
        in.Prop("Obj/OfficeDesk", x, 2.7f, 180);
        in.Prop("Obj/OfficeChair", x, 3.35f, 180);
    }
    in.Shelf(South, 9, 20, 0.4f, 1.9f, 5, pal::kWhite);
    Band(in, 2.7f, 2.84f, kPaleTeal);
    // The middle of each pair of desks: 5 between 3 and 7, 24 between 22 and 26.
    for (const float x : {5.f, 24.f}) {
        in.Rug(x - 3.6f, 1.5f, x + 3.6f, 5.1f, kPaleTeal, kMist);
        Stand(in, FoldingScreen(6, 0xd4eeee), x, 5.8f, 180);
        Stand(in, Planter(3, in.dice), x, 6.5f);
    }
    SitTogether(in, 14.5f, 6.3f, 90, kDeepTeal, kMist);
    SitTogether(in, 22, 8.9f, 0, kGreen, 0xf2f6e0);
    for (const float x : {2.5f, 4.6f, 6.7f}) StandAt(in, Wardrobe(0xcfe4e4), North, x);
    Stand(in, Aquarium(in.dice), 9.8f, 8.3f, 90);
    for (const float x : {11.f, 17.f}) Hang(in, NoticeBoard(in.dice), North, x, 1.1f);
    in.Clock(North, 14, 2.2f);
    for (const float x : kDesks) in.OnTop("Obj/NotePC", x, 2.7f, 0.72f, 180);
    Dress(in, kSparse);
}

void Porch(Outside& out) {
    out.carpenter.Canopy({32, 3.65f, 24}, {42, 4, 28.8f}, pal::kWhite);
    // The posts are 3.7 high and end inside the canopy, which starts at 3.65.
    for (const float x : {32.5f, 41.5f}) out.Post({x, 0, 28.4f}, 3.7f, 0.2f, 10, pal::kWhite);
    out.Sign("hospital", {37, 4.02f, 28.7f}, 0, 1, 0.08f, Surface::Lamp);
    for (const float x : {34.5f, 39.5f}) // halfway between the ground and the canopy
        out.Lamp({x, 2, 27.2f}, 0xf0fbff, 90, 14);
}

// It stands on the edge of the roof, over the porch.
void RedCross(Outside& out) {
    constexpr Color kRed = 0xe0483a;
    out.carpenter.Box({34.6f, 11.3f, 23.9f}, {39.4f, 15.8f, 24.4f}, pal::kWhite);
    // The upright comes out to 24.52 and the crossbar to 24.51, so where they cross their faces do
    // not share a plane. Both are 3 long and 1 wide, with their middle at (37, 13.7).
    out.carpenter.Box({36.5f, 12.2f, 24.4f}, {37.5f, 15.2f, 24.52f}, kRed, Surface::Lamp);
    out.carpenter.Box({35.5f, 13.2f, 24.4f}, {38.5f, 14.2f, 24.51f}, kRed, Surface::Lamp);
}

void Front(Outside& out) {
    Porch(out);
    RedCross(out);
    out.Sign("er", {70.12f, 3.3f, 12}, 90, 0.8f, 0.05f, Surface::Lamp);
}

constexpr Interior kRooms[] = {
    {"hosp_lobby", Lobby},
    {"hosp_er", Emergency},
    {"hosp_ward", Ward},
    {.id = "hosp_offices", .furnish = Offices, .blind = On(South)},
};

} // namespace

extern const Premises kHospital{"hospital", kRooms, Front};

} // namespace art::town
