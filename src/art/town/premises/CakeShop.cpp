/*
 * Builds a cake shop around a glass counter that is assembled here piece by piece. Base, GlassCase
 * and Cakes work from the same rectangle kCase and the same three heights, so changing those
 * constants moves the counter and its goods together. Counter then adds the solid and the clerk's
 * entry, and the front hangs one awning on each side of the door.
 */
#include "art/town/premises/CafeFront.h"
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kPink = 0xf59bbb, kBrass = 0xd9b45a;

constexpr Rect kCase{4.6f, 0.11f, 5.2f, 4.41f}; // the glass counter
// From bottom to top: whole cakes stand at 0.64, pieces on the ledge at 0.94, and the glass ends
// at 1.25.
constexpr float kCakesUp = 0.64f, kLedgeUp = 0.94f, kCaseTop = 1.25f;

void Base(In& in) {
    const auto [x0, z0, x1, z1] = kCase;
    in.Box(x0, z0, x1, z1, 0, 0.6f, 0xf6b8c8);
    in.Box(x0 - 0.03f, z0, x1 + 0.03f, z1, 0.6f, kCakesUp, pal::kWhite, false);
    for (float z = z0 + 0.12f; z < z1 - 0.3f; z += 0.52f) // panels
        in.Box(x0 - 0.015f, z, x0, z + 0.42f, 0.1f, 0.52f, 0xffdde6, false);
}

// Only the pane towards the guests is drawn: several lie over each other like fog.
void GlassCase(In& in) {
    const auto [x0, z0, x1, z1] = kCase;
    in.Box(x0 + 0.32f, z0, x1, z1, kLedgeUp - 0.02f, kLedgeUp, pal::kWhite, false);
    for (const float z : {z0, z1 - 0.03f})
        for (const float x : {x0, x1 - 0.03f})
            in.Box(x, z, x + 0.03f, z + 0.03f, kCakesUp, kCaseTop, kBrass, false, Surface::Gloss);
    for (const float x : {x0 - 0.01f, x1 - 0.03f})
        in.Box(x, z0, x + 0.04f, z1, kCaseTop, kCaseTop + 0.03f, kBrass, false, Surface::Gloss);
    in.Box(x0 + 0.03f, z0, x0 + 0.06f, z1, kCaseTop - 0.03f, kCaseTop, 0xfff0d0, false,
           Surface::Lamp);
    // Goes into the separate glass mesh. Five faces are switched off, which leaves the one at the
    // low x side.
    in.cell.mesh[Glass]
        .Ink(pal::kGlass)
        .Box(in.At(x0 + 0.01f, z0, kCakesUp), in.At(x1, z1, kCaseTop),
             kNoTop | kNoBottom | kNoFront | kNoBack | kNoRight);
}

void Cakes(In& in) { // whole ones below, pieces on the ledge behind them
    constexpr const char* kWhole[] = {"Obj/WholeCakeIchigo", "Obj/item_cake_choco_Whole",
                                      "Obj/item_cake_monbran_Whole"};
    for (int i = 0; i < 9; ++i)
        in.OnTop(kWhole[i % 3], kCase.x0 + 0.2f, kCase.z0 + 0.35f + 0.45f * float(i), kCakesUp, 90);
    constexpr const char* kPieces[] = {"Obj/ShortCake", "Obj/CheeseCake", "Obj/Food_ShortCake"};
    // Halving i first gives pairs of the same piece: 0 and 1 are short cakes, 2 and 3 cheese
    // cakes. The last lies at z 4.13, still within the case, which ends at 4.41.
    for (int i = 0; i < 14; ++i)
        in.OnTop(kPieces[i / 2 % 3], kCase.x1 - 0.14f, kCase.z0 + 0.25f + 0.29f * float(i),
                 kLedgeUp, 90);
}

void Counter(In& in) {
    Base(in);
    GlassCase(in);
    Cakes(in);
    in.Solid(kCase, 0, kCaseTop);
    // This counter is built by hand, so its entry for the clerk is added here. The x of 4.9 is the
    // middle of the case, between 4.6 and 5.2.
    in.site.out.counters.push_back({"Clerks[10]", in.At(4.9f, 3.01f), -90, in.room.id, kCaseTop});
}

void Shop(In& in) {
    in.wares = wares::Pastries;
    Counter(in);
    in.Shelf(East, 0.31f, 5.71f, 0.3f, 1.9f, 4, 0xffe4ea);
    for (const float z : {1.01f, 5.01f}) in.Table(1.6f, z, 0.42f, pal::kWhite, 2, 90, kPink);
}

void Front(Outside& out) {
    const float door = out.house.entrances[0].z;
    for (const float side : {-2.02f, 2.02f}) HangAwning(out, door + side, 1.75f, kPink);
    NameOverDoor(out, 3, 0.55f);
    FlowersByDoor(out);
}

constexpr Interior kRooms[] = {{"cake_in", Shop}};

} // namespace

extern const Premises kCakeShop{"cake", kRooms, Front};

} // namespace art::town
