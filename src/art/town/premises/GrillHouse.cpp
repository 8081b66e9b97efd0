/*
 * Furnishes a grill restaurant of three rooms: two with the same tables, and a banquet room on
 * top. TablesWithGrills serves both restaurants, and the lower one adds a counter and a shelf of
 * bottles. The banquet room is built round LongTable, whose place the chandelier has to match.
 * Each room ends with the same kDressing.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr Dressing kDressing{.wood = 0x7a4a34, .cloth = pal::kVelvet, .gap = 5};

void TablesWithGrills(In& in) { // on both sides of the way in
    for (const float z : {2.8f, 6.6f})
        for (const float x : {2.29f, 4.69f, 7.09f, 12.09f, 14.49f}) {
            in.Table(x, z, 0.5f, 0xc8935c, 3, 30, pal::kVelvet);
            // A flat disc from 0.72 to 0.75 in the middle of the table; a change of table height
            // has to be made here too.
            in.m.Ink(0x3a3434).Rod(in.At(x, z, 0.72f), in.At(x, z, 0.75f), 0.18f, 0.18f, 10);
        }
}

void Restaurant(In& in) {
    in.wares = wares::Bottles;
    in.Counter(5.09f, 13.8f, 13.59f, 14.5f, 0x5a2420, 0xd9a441, "Clerks[2]", 180);
    in.Shelf(North, 4.09f, 14.09f, 0.36f, 2, 4, pal::kDarkWood);
    TablesWithGrills(in);
    Dress(in, kDressing);
}

void UpperRestaurant(In& in) {
    in.wares = wares::Bottles;
    TablesWithGrills(in);
    Dress(in, kDressing);
}

void LongTable(In& in) {
    constexpr Rect kTable{4.59f, 7.8f, 13.59f, 9.4f};
    in.TableTop(kTable, 0.68f, 0.74f, pal::kWhite, Surface::Matt);
    // The supports end at 0.68, the underside of the table top.
    for (const float x : {kTable.x0 + 1, kTable.x1 - 1})
        in.Box(x - 0.1f, kTable.z0 + 0.4f, x + 0.1f, kTable.z1 - 0.4f, 0, 0.68f, pal::kDarkWood,
               false);
    for (int i = 0; i < 7; ++i) {
        // Seven chairs a side, from x = 5.29 to 12.79, on a table that runs from 4.59 to 13.59. A
        // shorter table needs fewer chairs or a smaller step.
        const float x = kTable.x0 + 0.7f + 1.25f * float(i);
        in.Chair(x, kTable.z0 - 0.45f, 0, pal::kVelvet);
        in.Chair(x, kTable.z1 + 0.45f, 180, pal::kVelvet);
    }
}

void BanquetRoom(In& in) {
    in.wares = wares::Bottles;
    const float middle = in.floor.Middle().x;
    LongTable(in);
    Beams(in, 3, 0x6a4034, true);
    in.Rug(3.09f, 5.8f, 15.09f, 11.4f, 0xa8343e, 0xe8bc80);
    // Hung from the ceiling over the table: 8.6 is (7.8 + 9.4) / 2. LongTable keeps its own
    // numbers, so both must change together.
    in.m.Add(Chandelier(), Move(in.At(middle, 8.6f, in.High())));
    for (const float x : {3.69f, 14.29f}) SitTogether(in, x, 2.8f, 90, pal::kVelvet, 0xf0d0a0);
    Stand(in, FoldingScreen(6, pal::kGilt), middle, 4.6f);
    Stand(in, GrandPiano(), 9.09f, 15.2f, 180);
    // The urns stand 3 to either side of the piano, and FlowerUrn is called anew for each with the
    // room's dice.
    for (const float x : {6.09f, 12.09f}) Stand(in, FlowerUrn(in.dice), x, 17.4f);
    for (const float z : {3.6f, 7.6f, 11.6f})
        Hang(in, Banner(pal::kOldRed, pal::kGilt, 1.8f), West, z, 1.3f);
    Dress(in, kDressing);
}

constexpr Interior kRooms[] = {
    {.id = "grill_in", .furnish = Restaurant, .blind = On(North)},
    {"grill_up", UpperRestaurant},
    {"grill_top", BanquetRoom},
};

} // namespace

extern const Premises kGrillHouse{"grill", kRooms, PlainFront};

} // namespace art::town
