/*
 * Furnishes the eight rooms of an old timbered house and dresses its front. Each room has one
 * function that puts furniture at fixed places in that room's own coordinates, then calls OldHouse
 * for timber and corner lanterns, and in most rooms Banners for the walls. Free-standing ornaments
 * largely come after that, when the big pieces already have their places. kRooms ties each
 * function to a room id, and kGangOffice hands the table and Front to the rest of the town.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Color kBlack = 0x33282c, kLeather = 0x4a3a3a;
constexpr Dressing kDressing{.wood = 0x5a3024, .cloth = 0x8a3a34};
constexpr const char *kSwords = "Scene/SwordStand", *kLantern = "Scene/Andon";

void OldHouse(In& in) {
    Timbered(in);
    InCorners(in, Borrowed(in, kLantern), 0.6f);
}

// CoffinRoom is the one caller that passes its own cloth, kBlack; the other rooms take the red.
void Banners(In& in, Color cloth = pal::kOldRed) {
    for (const Side side : kAllWalls)
        HangAlong(in, Banner(cloth, pal::kGilt, 1.5f), side, 1.15f, 5.5f);
}

void Entrance(In& in) {
    // The vase below stands on the middle of this box: (11.6 + 13.6) / 2 = 12.6, (9.54 + 11.94) /
    // 2 = 10.74, and 0.9 is the top. Move them together.
    in.Box(11.6f, 9.54f, 13.6f, 11.94f, 0, 0.9f, pal::kDarkWood);
    in.OnTop("Obj/VaseA", 12.6f, 10.74f, 0.9f);
    in.Plant(0.6f, 0.74f);
    in.Rug(4.5f, 2.74f, 9.5f, 7.14f, 0x8a3a34, 0xc84a44);
    OldHouse(in);
    Banners(in);
    in.Sofa(0.7f, 4.54f, 90, kLeather);
    StandAt(in, Borrowed(in, "Scene/Bonsai"), East, 4.14f);
    in.Ornament(kSwords, 7, 8.34f);
    for (const float x : {4.1f, 9.9f}) in.Ornament(kLantern, x, 7.54f);
}

void Garage(In& in) {
    in.Place("Gang car", 6.13f, 5.14f, 0, 90);
    in.Shelf(North, 0.53f, 11.13f, 0.45f, 1.8f, 3, 0x6a7590);
    OldHouse(in);
}

void Store(In& in) {
    constexpr Boxes kBoxes{
        .inRow = 5, .wide = 0.9f, .gap = 0.05f, .least = 0.6f, .most = 1.5f, .odd = 0xc8935c};
    in.wares = wares::Parcels;
    StoreBoxes(in, 5.3f, 0.44f, kBoxes);
    in.Shelf(North, 1.8f, 10.8f, 0.5f, 2, 4);
    OldHouse(in);
}

void Feast(In& in) { // laid for six
    // Two groups of three about the hall's middle line, x = 13.13, with 6 left free between 10.13
    // and 16.13. Each meal lies 0.7 north of its cushion.
    for (const float x : {6.13f, 8.13f, 10.13f, 16.13f, 18.13f, 20.13f}) {
        in.Ornament("Obj/Obj_Zabuton", x, 7.74f);
        in.Ornament("Obj/Shiro_TenpuraTeisyoku", x, 8.44f);
    }
}

void Hall(In& in) {
    in.Tatami();
    // A low platform whose middle is again x = 13.13. Whatever stands on it is given its top,
    // 0.16, as height; the barrels and lanterns further down have no height and stand on the
    // floor.
    in.Box(10.63f, 11.44f, 15.63f, 12.29f, 0, 0.16f, pal::kDarkWood);
    in.Poster(Sign::Calligraphy, North, 13.13f, 1.1f, 1.6f);
    for (const float x : {11.13f, 15.13f}) in.OnTop("Obj/VaseA", x, 11.84f, 0.16f);
    OldHouse(in);
    Banners(in);
    StandAt(in, GreatDrum(), South, 9.13f);
    in.Ornament(kSwords, 13.13f, 11.79f, 0.16f);
    in.Ornament("Scene/Bonsai", 12.13f, 11.84f, 0.16f);
    in.Ornament("Scene/SakeBarrels", 23.73f, 11.54f);
    for (const float x : {10.13f, 16.13f}) in.Ornament(kLantern, x, 11.54f);
    Feast(in);
}

void CoffinRoom(In& in) {
    in.Box(3.9f, 6.64f, 6.1f, 8.04f, 0, 0.8f, 0x6a4038); // the bier
    // Tapering candles, each 1 away from an end of the bier: 3.9 - 2.9 and 7.1 - 6.1. Their z,
    // 7.34, is the bier's middle.
    for (const float x : {2.9f, 7.1f})
        in.m.Ink(0xffc06a, Surface::Lamp)
            .Rod(in.At(x, 7.34f), in.At(x, 7.34f, 1.1f), 0.05f, 0.035f, 6);
    // 0.01 above the bier's top at 0.8, so that the two faces do not lie in one plane and flicker.
    in.Place("Obake_Kanoke", 4.99f, 7.356f, 0.81f, -90);
    OldHouse(in);
    Banners(in, kBlack);
    Stand(in, FoldingScreen(6, 0xe8e4dc), 5, 10.54f, 180);
    for (const float x : {3.5f, 5.f, 6.5f}) in.Cushion(x, 3.74f, 0, 0x5a3a6a);
}

void WeaponRack(In& in) { // the game puts the weapons on it
    in.Box(0.33f, 12.22f, 10.93f, 12.32f, 0.55f, 1.5f, pal::kDarkWood, false);
    // The board hangs from 0.55 to 1.5, but this block goes down to the floor, so one obstacle
    // stands for the whole rack.
    in.Solid(0.33f, 12.19f, 10.93f, 12.34f, 0, 1.5f);
    for (int i = 0; i < 6; ++i) {
        // Six brackets from x = 0.78 to 9.78, each 0.7 wide. That leaves 0.45 of the board free at
        // both ends.
        const float x = 0.78f + 1.8f * float(i);
        in.Box(x, 11.97f, x + 0.7f, 12.22f, 0.8f, 0.85f, 0xd9b45a, false);
    }
}

void Office(In& in) {
    in.wares = wares::Books;
    WeaponRack(in);
    in.Prop("Obj/OfficeDesk", 6.73f, 6.14f, 90);
    in.Sofa(11.13f, 1.14f, 0, kLeather);
    in.Prop("Obj/OfficeChair", 5.73f, 6.14f, 90);
    in.Prop("Obj/Obj_LowTableA", 11.13f, 2.94f);
    in.Shelf(South, 4.13f, 8.13f, 0.4f, 1.8f, 4, pal::kDarkWood);
    in.Plant(12.43f, 11.54f);
    OldHouse(in);
    Banners(in);
    in.Rug(4.53f, 4.14f, 8.73f, 8.14f, pal::kGilt, kLeather);
    StandAt(in, Lockers(4, 4, 0x8a94a4), East, 9.74f);
    StandAt(in, Borrowed(in, "Scene/Bonsai"), East, 3.74f);
    in.Ornament("Scene/Safe", 8.93f, 0.74f, 0, 180);
    // 0.72 up, on the desk that has the same x; the briefcase below lies in the same way on the
    // low table, at 0.38.
    in.Ornament("Obj/MoneyObj", 6.73f, 5.74f, 0.72f, 20);
    in.Ornament("Obj/Obj_Briefcase", 11.13f, 2.94f, 0.38f, 10);
}

void Corridor(In& in) {
    in.wares = wares::Books;
    in.Rug(4.4f, 1.14f, 8.9f, 11.14f, 0x5a3024, 0x8a4a3a);
    in.Sofa(9.4f, 1.14f, 0, kLeather);
    for (const float x : {0.6f, 12.1f}) in.Plant(x, 11.74f);
    OldHouse(in);
    Banners(in);
    Dress(in, kDressing);
}

void BossRoom(In& in) {
    in.wares = wares::Books;
    in.Rug(4.9f, 3.14f, 10.9f, 9.14f, 0xd9b45a, 0x8a3a34);
    in.Box(7.7f, 5.04f, 8.6f, 7.24f, 0, 0.75f, 0x5a3024); // the desk
    // The top starts where the desk's body ends, at 0.75, and juts out 0.1 on each side.
    in.Box(7.6f, 4.94f, 8.7f, 7.34f, 0.75f, 0.8f, 0x7a4a34, false, Surface::Gloss);
    in.Prop("Obj/SofaB1", 11.4f, 6.14f, -90);
    in.Poster(Sign::Calligraphy, East, 6.14f, 1.15f, 1.5f);
    for (const float z : {0.64f, 11.74f}) in.Plant(12.1f, z);
    OldHouse(in);
    Banners(in);
    for (const float x : {5.7f, 10.1f}) in.Sofa(x, 0.64f, 0, kLeather);
    Dress(in, kDressing);
    in.Ornament("Scene/Safe", 10.7f, 10.34f, 0, 40);
    in.Ornament(kSwords, 7.9f, 10.74f);
    in.Ornament("Scene/TreasureChest", 10.7f, 2.34f, 0, 130);
}

void Front(Outside& out) {
    out.Name(4, 0.75f, 0.12f);
    for (const float x : {17.38f, 23.38f}) { // lanterns beside the door
        out.m.Ink(0xe8b060, Surface::Lamp).Ball({x, 2.6f, -0.51f}, {0.3f, 0.42f, 0.3f}, 10, 7);
        // The cord starts at 3, just inside the lantern, which reaches 2.6 + 0.42 = 3.02, so no
        // gap shows. The arm starts where the cord ends, at 3.16.
        out.carpenter.Box({x - 0.015f, 3, -0.525f}, {x + 0.015f, 3.16f, -0.495f}, 0x2a2422);
        out.carpenter.Box({x - 0.04f, 3.16f, -0.55f}, {x + 0.04f, 3.24f, 0.09f}, 0x2a2422);
        // The light sits 0.7 before the lantern's middle, outside its ball.
        out.Lamp({x, 2.6f, -1.21f}, 0xffc07a, 90, 8);
    }
}

// A row gives its members either by position or by name, since standard C++ does not let one list
// mix the two. Rows that skip the colours but set `blind` therefore name everything.
constexpr Interior kRooms[] = {
    {"yak_genkan", Entrance},
    {"yak_garage", Garage, 0xb4b2ae, 0xd8d4cc, On(North)},
    {.id = "yak_store", .furnish = Store, .blind = On(North)},
    {"yak_hall", Hall, pal::kTatami, 0xe9dcc4},
    {.id = "yak_coffin", .furnish = CoffinRoom, .blind = kWindowless},
    {.id = "yak_office", .furnish = Office, .blind = On(North)},
    {"yak_corridor", Corridor},
    {"yak_boss", BossRoom, 0x8a3a34, 0xf0dfc0, On(East)},
};

} // namespace

// A const at namespace scope is private to its source file by default; `extern` makes it visible
// to others.
extern const Premises kGangOffice{"yakuza", kRooms, Front};

} // namespace art::town
