/*
 * Furnishes a school's toilets and its two changing rooms, which share one function and differ
 * only in two colours. The far walls are read from the room's floor, while cubicles and the walls
 * between them stand at fixed places.
 */
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

void Cubicle(In& in, float z) { // its door is ajar
    constexpr float kDeep = 1.5f;
    const float side = z + 0.72f;
    in.Toilet(West, z);
    in.Box(0, side, kDeep, side + 0.05f, 0.1f, 2, 0xcfe4ee);
    // The origin is the hinge, at the open end of the side wall. Leaf, block and handle are given
    // in this frame and follow the hinge; only the block's yaw of 45 is written again and has to
    // match the turn.
    const Local door(in.m, Move(in.At(kDeep, side)) * Turn(45));
    in.m.Ink(0x7fc0d8, Surface::Satin).Box({0, 0.1f, -0.04f}, {0.66f, 1.95f, 0});
    in.site.Block(Apply(in.m.frame, {0.33f, 1.03f, -0.02f}), {0.33f, 0.92f, 0.02f}, 45,
                  Layer::Furniture);
    in.m.Ink(pal::kSteel, Surface::Gloss).Box({0.56f, 0.95f, -0.07f}, {0.61f, 1.08f, 0.03f});
}

void Basins(In& in) { // under a long mirror
    constexpr float kSouth = 0.83f, kNorth = 4.83f;
    const float wall = in.floor.x1;
    in.Box(wall - 0.5f, kSouth, wall - 0.01f, kNorth, 0, 0.8f, 0xeef4f6);
    // The bowls start at 0.801, a hair above the top at 0.8, so that the faces do not coincide.
    for (const float z : {1.63f, 2.83f, 4.03f})
        in.Box(wall - 0.42f, z - 0.25f, wall - 0.1f, z + 0.25f, 0.801f, 0.81f, 0x9fd4ea, false,
               Surface::Gloss);
    in.Box(wall - 0.02f, kSouth, wall - 0.005f, kNorth, 1.1f, 1.9f, 0xcfeaf6, false,
           Surface::Gloss);
}

// Before a cubicle, drawn aside: whoever changes walks in.
void Curtain(In& in, float x0, float x1, Color cloth) {
    constexpr float kZ = 5.33f, kRail = 1.86f;
    in.m.Ink(pal::kSteel, Surface::Satin)
        .Rod(in.At(x0, kZ, kRail), in.At(x1, kZ, kRail), 0.015f, 0.015f, 5, false);
    in.m.Ink(cloth, Surface::Satin);
    // Five folds, 0.07 to 0.51 from the left end; in a cubicle 2.14 wide about 1.5 stays open.
    for (float x = x0 + 0.07f; x < x0 + 0.6f; x += 0.11f) {
        const Ring fold[] = {FlatRing(in.At(x, kZ, 0.25f), 0.07f, 0.07f),
                             FlatRing(in.At(x, kZ, kRail - 0.02f), 0.06f, 0.04f)};
        in.m.Loft(fold, 6);
    }
}

void ChangingRoom(In& in, Color shelf, Color curtain) {
    constexpr float kWalls[] = {1.2f, 3.4f, 5.6f, 7.8f};
    in.wares = wares::FoldedClothes;
    NameOverDoor(in, in.room.id);
    in.Shelf(South, 0.4f, in.floor.x1 - 0.4f, 0.5f, 1.8f, 3, shelf);
    for (const float x : kWalls) in.Box(x, 3.33f, x + 0.06f, 5.43f, 0, 1.9f, pal::kWhite);
    // Four walls make three cubicles; a curtain starts at the right face of its wall, 0.06 on.
    for (int i = 0; i < 3; ++i) Curtain(in, kWalls[i] + 0.06f, kWalls[i + 1], curtain);
    in.Prop("Obj/ChairBenchPark", in.floor.Middle().x, 6.43f, 180);
}

} // namespace

void Toilets(In& in) {
    NameOverDoor(in, "toilets");
    for (const float z : {0.73f, 2.23f, 3.73f}) Cubicle(in, z);
    Basins(in);
}

void BoysChangingRoom(In& in) { ChangingRoom(in, 0x9fc4e4, 0x7fa8d4); }

void GirlsChangingRoom(In& in) { ChangingRoom(in, 0xf4c4d0, 0xe8a0b4); }

} // namespace art::town::school
