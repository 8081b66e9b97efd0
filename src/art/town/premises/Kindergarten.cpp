/*
 * Furnishes the room "kinder_in" as a playroom and puts its guests there. Playroom calls the
 * helpers one after another, and all of them place things in the room's own metres. LowTable and
 * CastleOfBlocks pick their colours from the same `in.dice`, so changing the order or number of
 * picks can recolour whatever comes later.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

using enum Guest::Doing;
using enum Guest::Sex;
using enum Guest::Days;

constexpr Color kYellow = 0xffd76a;

// The places follow the furniture by hand. Guests 55 and 56 stand at stools of the table at x
// 3.75, and 59 just south of the castle at z 8.75. Whoever moves the furniture has to move them
// too.
constexpr Guest kGuests[] = {
    {54, Stands, {7.15f, 0, 2.55f}, Woman, 29, "cardigan", 9, 14, 230, 0, NotOnSundays},
    {55, Stands, {3.35f, 0, 4.75f}, Woman, 5, "smock", 9, 14, 0, 0, NotOnSundays},
    {56, Stands, {4.15f, 0, 7.15f}, Man, 5, "smock", 9, 14, 180, 0, NotOnSundays},
    {57, Stands, {8.75f, 0, 5.95f}, Man, 4, "smock", 9, 14, 270, 0, NotOnSundays},
    {58, Stands, {14.95f, 0, 7.15f}, Woman, 4, "smock", 9, 14, 190, 0, NotOnSundays},
    {59, Stands, {10.75f, 0, 8.25f}, Man, 5, "smock", 9, 14, 20, 0, NotOnSundays},
    {60, Strolls, {15.75f, 0, 9.35f}, Woman, 5, "smock", 9, 14, 90, 4, NotOnSundays},
    {61, Strolls, {2.75f, 0, 3.75f}, Man, 4, "smock", 9, 14, 90, 14, NotOnSundays},
};

void LowTable(In& in, float x) { // with four stools
    constexpr float kZ = 5.949f;
    in.TableTop({x - 0.7f, kZ - 0.6f, x + 0.7f, kZ + 0.6f}, 0.42f, 0.47f, 0xffe28a);
    for (const float leg : {x - 0.6f, x + 0.6f})
        in.Box(leg - 0.04f, kZ - 0.04f, leg + 0.04f, kZ + 0.04f, 0, 0.42f, pal::kWood, false);
    // The stools stand 1 m before and behind the table's middle. For x 3.75 they are at x 3.35 and
    // 4.15, z 4.949 and 6.949.
    for (const float stool : {x - 0.4f, x + 0.4f})
        for (const float z : {kZ - 1, kZ + 1})
            in.Box(stool - 0.15f, z - 0.15f, stool + 0.15f, z + 0.15f, 0, 0.26f,
                   in.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kBlossomDeep}));
}

void Bears(In& in) {
    constexpr struct {
        Color fur;
        float yaw;
    } kBears[] = {{0xb8784a, 12.2f}, {0xf6d8b8, 20}, {0xf0a8b8, 14.2f}, {0x9fc4e0, -1.2f}};
    // The row runs east in steps of 0.85, at x 2.35, 3.2, 4.05 and 4.9, and so stays on the rug
    // that Playroom lays there.
    float x = 2.35f;
    for (const auto& [fur, yaw] : kBears) {
        Stand(in, ToyBear(fur), x, 1.35f, yaw);
        x += 0.85f;
    }
}

void CastleOfBlocks(In& in) { // not quite finished
    constexpr float kBlock = 0.22f, x = 10.25f, z = 8.75f;
    // Columns 0, 3 and 6 are towers of four blocks and the others are walls of two, twenty blocks
    // in all.
    for (int i = 0; i < 7; ++i)
        for (int k = 0; k < (i % 3 == 0 ? 4 : 2); ++k) {
            const float u = x + kBlock * float(i), y = kBlock * float(k);
            // Each block is 1 cm short in width and height, so that joints show. Block k = 0 fills
            // 0.02 to 0.23 and the next one starts at 0.24.
            in.Box(u, z, u + kBlock - 0.01f, z + kBlock, y + 0.02f, y + kBlock + 0.01f,
                   in.dice.Pick({pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold}), false,
                   Surface::Satin);
        }
    // One body serves for the whole row: 7 blocks of 0.22 make 1.54 m. It ends at 0.5, below the
    // towers' tops at 0.89.
    in.Solid(x, z, x + 1.55f, z + kBlock, 0, 0.5f);
}

void Playroom(In& in) {
    in.wares = wares::Toys;
    for (const float x : {3.75f, 7.75f, 14.75f, 18.249f}) LowTable(in, x);
    in.Shelf(North, 0.75f, 19.75f, 0.4f, 1, 2, kYellow);
    in.Rug(1.75f, 0.75f, 7.75f, 3.35f, 0x7fc8f0, 0xffe28a);
    for (int i = 0; i < 5; ++i)
        in.Poster(Sign::Drawings, East, 1.55f + 2.1f * float(i), 1.1f, 0.8f);
    Beams(in, 2.1f, kYellow);
    for (const Side side : kAllWalls) HangAlong(in, Bunting(3), side, 2.8f, 3.4f);
    Stand(in, GrandPiano(), 18.35f, 2.35f, 200);
    Bears(in);
    // The hooks hang on either side of the three wash places, which share the west wall between z
    // 4.35 and 6.35.
    for (const float z : {2.75f, 8.35f}) Hang(in, NameHooks(8, in.dice), West, z, 0.35f);
    for (const float z : {4.35f, 5.35f, 6.35f}) StandAt(in, WashPlace(), West, z);
    in.Rug(8.95f, 7.75f, 13.15f, 10.15f, 0x8fd48a, 0xfff0b8);
    CastleOfBlocks(in);
    in.Guests(kGuests);
}

constexpr Interior kRooms[] = {{"kinder_in", Playroom}};

} // namespace

extern const Premises kKindergarten{"kinder", kRooms, PlainFront};

} // namespace art::town
