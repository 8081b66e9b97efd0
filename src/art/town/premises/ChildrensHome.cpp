/*
 * Furnishes a home for several children: playroom, living room, kitchen with bath, and two
 * bedrooms. Each room function sets out its large furniture first and calls Dress afterwards;
 * small things for a table or desk follow where there are any. The table near the end links the
 * functions to their room ids, and the exported object adds HomeFront for the outside.
 */
#include "art/town/premises/Dwellings.h"
#include "art/town/premises/HomeRooms.h"
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void BuildingBlocks(In& in) { // two rows
    constexpr float kSize = 0.28f, kPitch = 0.34f;
    for (int i = 0; i < 6; ++i) {
        // The remainder of i chooses the column and the quotient the row. Block 4 is in the second
        // column of the upper row, at x 2.14, y 0.3 and z 2.9. The steady shift in z keeps the
        // stack from looking too neat.
        const float x = 1.8f + kPitch * float(i % 3), y = 0.02f + kSize * float(i / 3),
                    z = 2.7f + 0.05f * float(i);
        in.Box(x, z, x + kSize, z + kSize, y, y + kSize,
               in.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold}), i < 3);
    }
}

void Playroom(In& in) {
    in.wares = wares::Books;
    in.Rug(1, 0.9f, 3.8f, 5.1f, 0x7fc8f0, 0xffe28a);
    in.Shelf(North, 0.8f, 4.3f, 0.4f, 0.9f, 2, 0xffd76a);
    BuildingBlocks(in);
    in.Shelf(South, 7, 9.4f, 0.34f, 0.95f, 3, pal::kWood);
    Dress(in, {.wood = 0xe8c593, .cloth = 0xffc23a, .hasTables = true});
    in.Ornament("Scene/ThrowingBall", 3.2f, 4.3f, 0.02f);
}

void TableForSix(In& in) {
    // Legs, chairs and fruit follow this rectangle, but not all by formula: the chairs' x values
    // and the fruit at 7.6, 2.9, the middle of the table, are written out and need changing by
    // hand.
    constexpr Rect kTable{6.3f, 2.4f, 8.9f, 3.4f};
    constexpr float kHigh = 0.72f;
    in.TableTop(kTable, 0.66f, kHigh, pal::kWood);
    // Four legs, set in from the edges and ending at 0.66, where the table top begins.
    for (const float x : {kTable.x0 + 0.2f, kTable.x1 - 0.2f})
        for (const float z : {kTable.z0 + 0.15f, kTable.z1 - 0.15f})
            in.Box(x - 0.04f, z - 0.04f, x + 0.04f, z + 0.04f, 0, 0.66f, pal::kWood, false);
    for (const float x : {6.8f, 7.6f, 8.4f}) {
        in.Chair(x, kTable.z0 - 0.4f, 0, 0xf2803a);
        in.Chair(x, kTable.z1 + 0.4f, 180, 0x3f8fd0);
    }
    in.OnTop("Obj/Table_Mandarins", 7.6f, 2.9f, kHigh);
    in.Ornament("Obj/Food_Cutfruits", 7.6f, 2.9f, kHigh);
}

void LivingRoom(In& in) {
    in.wares = wares::Books;
    TableForSix(in);
    Television(in, East, 2.9f);
    in.Prop("Obj/SofaBLong", 11.8f, 2.9f, 90);
    for (const float z : {0.5f, 5.2f}) in.Plant(13.8f, z);
    in.Picture(South, 10);
    in.Picture(South, 12.6f, 1.4f, 0.8f, 0.6f);
    in.Picture(North, 5);
    in.Shelf(South, 2.6f, 5, 0.339f, 1.3f, 4);
    DecorateLivingRoom(in);
    Dress(in, {.wood = 0xc8935c, .cloth = 0x7fc0a0, .hasTables = true});
}

// Two rooms in one: the thin wall at x 5.03 parts the kitchen units from bath and toilet. It ends
// at z 3.24.
void KitchenAndBath(In& in) {
    in.Against("Obj/Kitchen", South, 1.18f);
    in.Against("Obj/RefrigeratorA", South, 4.63f);
    in.Box(5.03f, 0.04f, 5.09f, 3.24f, 0, 2.2f, 0xdfeef2); // the wall between them
    in.Prop("Obj/BathtubA", 7.23f, 0.54f);
    in.Toilet(East, 3.04f);
}

void BoysRoom(In& in) {
    in.wares = wares::Books;
    for (const float x : {0.6f, 2.6f}) in.Bed(x, 6.6f, 180);
    in.Against("Obj/OfficeDesk", South, 3.4f);
    in.Prop("Obj/OfficeChair", 3.4f, 1.4f, 180);
    in.Rug(1.2f, 2.7f, 3.6f, 4.7f, 0x67b558, 0xb8f09a);
    DecorateBedroom(in, 0x9fc4e0, 0xb8784a);
    Dress(in, {.wood = 0x9fc4e0, .cloth = 0x67b558, .hasTables = true});
    // Lies at the desk's x of 3.4, raised by 0.72; it has to move with the desk.
    in.Ornament("Scene/Note", 3.4f, 0.4f, 0.72f, 180);
}

void GirlsRoom(In& in) {
    in.wares = wares::Books;
    for (const float x : {0.8f, 6.7f}) in.Bed(x, 1.1f, 0);
    in.Against("Obj/OfficeDesk", North, 4);
    in.Prop("Obj/OfficeChair", 4, 6.2f);
    in.Rug(2.2f, 2.3f, 5.4f, 4.7f, 0xf59bbb, 0xffe28a);
    in.Shelf(East, 4.3f, 6.7f, 0.34f, 1.2f, 3, 0xf4c4d0);
    DecorateBedroom(in, 0xf4c4d0, 0xf6d8b8);
    Dress(in, {.wood = 0xfdf3ee, .cloth = 0xf59bbb, .hasTables = true});
    // Here the desk is at the north wall, so the book has a high z while sharing the desk's x of
    // 4.
    in.Ornament("Scene/Book", 4, 7.35f, 0.72f);
}

constexpr Interior kRooms[] = {
    {"home_c_hall", Playroom},
    {"home_c_living", LivingRoom},
    {.id = "home_c_kitchen", .furnish = KitchenAndBath, .blind = On(South)},
    {"home_c_boys", BoysRoom, 0xd9b07a, 0xdff0ff},
    {"home_c_girls", GirlsRoom, 0xe0b888, 0xfff0dc},
};

} // namespace

extern const Premises kChildrensHome{"home_c", kRooms, HomeFront};

} // namespace art::town
