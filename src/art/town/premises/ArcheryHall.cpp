/*
 * Furnishes the archery hall's single room with a shelf, five bows and its dressing. The record at
 * the end ties the room's id to the function that fills it.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

void Bow(In& in, float z) { // leans against the west wall
    in.m.Ink(pal::kDarkWood).Rod(in.At(0.25f, z, 0.3f), in.At(0.17f, z, 2.4f), 0.016f, 0.016f, 5);
}

void Hall(In& in) {
    in.Shelf(South, 0.25f, 4.15f, 0.3f, 1.9f, 3, pal::kDarkWood);
    // Half a unit apart, from z 9.55 to 11.55.
    for (int i = 0; i < 5; ++i) Bow(in, 9.55f + 0.5f * float(i));
    Dress(in, {.wood = 0x7a5038, .cloth = 0x8fb87a, .gap = 5});
}

constexpr Interior kRooms[] = {{"kyudo_hall_in", Hall}};

} // namespace

extern const Premises kArcheryHall{"kyudo_hall", kRooms, PlainFront};

} // namespace art::town
