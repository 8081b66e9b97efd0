/*
 * Draws awning, name sign and flower pots for shop fronts. Sign and pots take their place from the
 * first entrance, so the house needs at least one.
 */
#include "art/town/premises/CafeFront.h"

#include "art/town/premises/Dwellings.h"

namespace art::town {

void HangAwning(Outside& out, float z, float wide, Color cloth) {
    const Local wall(out.m, Move({-0.03f, 0, z}) * Turn(-90));
    out.carpenter.Awning({0, 2.85f, 0}, wide, 1.2f, cloth, pal::kWhite);
}

void NameOverDoor(Outside& out, float up, float high) {
    const float door = out.house.entrances[0].z;
    out.Sign(out.house.id.c_str(), {-0.2f, up, door}, -90, high, 0.21f);
    out.Lamp({-1, 2.6f, door}, 0xffcf8a, 90, 8);
}

void FlowersByDoor(Outside& out) {
    const float first = out.house.entrances[0].z + 1.5f;
    for (int i = 0; i < 4; ++i) Pot(out.m, {-0.35f, 0, first + 0.5f * float(i)}, out.dice);
    // Four pots span 1.5, so the block is centred 0.75 after the first.
    out.site.BlockBefore(out.At({0, 0, first + 0.75f}), -90, 1.9f, 0.6f, 0.55f);
}

} // namespace art::town
