// Colours, roofs and windows: one line for each building.
#include "art/town/frame/Look.h"
#include "art/town/premises/street/Shop.h"

namespace art::town {

namespace {

// clang-format off
struct Entry { const char* id; Look look; };
// A line names only what differs; the rest keeps the defaults of Look, so the clubhouse, with no
// word on windows, has them from 0.9 to 2.25. The fields must stand in the order in which Look
// declares them, or the line does not compile. The floor's colour also decides its pattern through
// IsWood: the school's 0xdcb483 becomes boards, the hospital's 0xdce9e6 tiles. Where checks is
// set, as for the kouban, it goes before both, but just in rooms that keep the building's own
// floor.
const Entry kLooks[] = {
    {"school", {.outside = 0xfff3dc, .frame = pal::kWhite, .roof = Look::None, .inside = 0xfdf6e6, .floor = 0xdcb483, .sill = 0.85f, .head = 2.62f, .window = 2.1f, .gap = 0.35f, .dado = 0xe8cfa0, .band = pal::kWhite, .curtain = 0xfff3d0}},
    {"gym", {.outside = pal::kWhite, .frame = pal::kRoofBlue, .roof = Look::Barrel, .tiles = pal::kRoofBlue, .rise = 0.26f, .inside = 0xf6e2c2, .floor = 0xd9a468, .sill = 4.6f, .head = 7.2f, .window = 3.0f, .gap = 1.0f, .dado = 0xe0b478, .band = pal::kRoofBlue, .pilaster = 0xdfe8f4}},
    {"poolhouse", {.outside = 0xe8f6fb, .frame = 0x3f9fd0, .base = pal::kWhite, .roof = Look::Gable, .tiles = 0x4fb0dc, .sill = 1.4f, .head = 2.2f, .window = 1.2f}},
    {"clubhouse", {.outside = 0xf2d6b4, .roof = Look::Gable, .tiles = pal::kRoofTeal, .rise = 0.5f}},
    {"kyudo_hall", {.outside = 0xfaf3e4, .frame = 0x6a4a34, .roof = Look::Hip, .tiles = pal::kTile, .rise = 0.6f, .eaves = 0.9f, .curl = 0.2f, .floor = 0xc8935c, .leaf = Look::Paper, .light = Look::Lanterns}},
    {"stable", {.outside = 0xc98a5a, .frame = pal::kWhite, .roof = Look::Gable, .tiles = 0x8f4a3a, .rise = 0.5f, .inside = 0xe2c49a, .floor = 0xd8bf8a, .sill = 1.3f, .head = 2.3f, .window = 1.2f, .gap = 2.4f, .pilaster = 0x9a5a3a, .light = Look::Pendants, .shade = 0x4a7a5a}},
    {"sheds", {.outside = 0xb8d0c0, .roof = Look::Gable, .tiles = pal::kRoofSlate, .window = 0}},
    {"home_a", {.outside = 0xfff1d6, .roof = Look::Hip, .tiles = pal::kRoofBlue, .rise = 0.46f, .floor = 0xd9a871, .leaf = Look::Turn, .sill = 0.75f, .window = 1.8f, .gap = 1.3f, .curtain = 0xd8ecc8, .light = Look::Globes}},
    {"home_b", {.outside = 0xffdfe4, .roof = Look::Hip, .tiles = 0xe0708a, .rise = 0.5f, .floor = 0xe2bd8a, .leaf = Look::Turn, .sill = 0.75f, .window = 1.7f, .gap = 1.3f, .dado = 0xfff6f2, .lower = 0xfffaf0, .curtain = 0xffd9e2, .light = Look::Globes}},
    {"home_c", {.outside = 0xffe9a8, .roof = Look::Gable, .tiles = pal::kRoofTeal, .rise = 0.6f, .floor = 0xdcb07a, .leaf = Look::Turn, .sill = 0.75f, .window = 1.6f, .gap = 1.4f, .lower = 0xffffff, .curtain = 0xcfe6f8, .light = Look::Globes}},
    {"konbini", {.outside = pal::kWhite, .frame = pal::kSteel, .roof = Look::Flat, .floor = 0xf3efe6, .leaf = Look::Automatic, .sill = 0.4f, .head = 2.5f, .window = 2.6f, .gap = 0.2f, .shopFront = true}},
    {"sushi", {.outside = 0xf7ecd8, .frame = 0x6a4a34, .base = 0x6a4a34, .roof = Look::Hip, .tiles = pal::kTile, .rise = 0.5f, .eaves = 0.75f, .curl = 0.22f, .inside = 0xf7e6c8, .floor = 0xb9a48c, .window = 1.8f, .dado = 0xc8935c, .light = Look::Lanterns, .shopFront = true}},
    {"cafe", {.outside = 0xf2d6b4, .frame = 0x6a4a34, .base = 0xb8694a, .roof = Look::Gable, .tiles = pal::kRoofBrown, .rise = 0.42f, .inside = 0xfaeedb, .floor = 0xb98358, .sill = 0.6f, .head = 2.5f, .window = 2.4f, .gap = 0.6f, .dado = 0xc89a6e, .light = Look::Globes}},
    {"cake", {.outside = 0xffe4ea, .frame = pal::kWhite, .base = 0xf0a0b4, .roof = Look::Gable, .tiles = 0xf07a9a, .rise = 0.7f, .inside = 0xfff4ec, .floor = 0xf2dcc4, .sill = 0.6f, .head = 2.4f, .window = 1.25f, .gap = 0.5f, .dado = 0xffd6e0, .light = Look::Globes}},
    {"trade", {.outside = 0xdce8ee, .frame = 0x3f5a7a, .roof = Look::Flat, .inside = 0xf4f2ea, .floor = 0xc4b49c, .window = 2.0f, .band = 0x3f5a7a}},
    {"kouban", {.outside = pal::kWhite, .frame = 0x2b3f73, .base = 0x9fb0c8, .roof = Look::Hip, .tiles = 0x3f5fa0, .rise = 0.45f, .inside = 0xfff6e4, .floor = 0xeadcc4, .sill = 0.8f, .window = 1.9f, .gap = 0.6f, .dado = 0x9fb4dc, .light = Look::Globes, .checks = 0xc4cfe0}},
    {"hospital", {.outside = pal::kWhite, .frame = 0xb8dce4, .roof = Look::Flat, .inside = 0xf6fbfb, .floor = 0xdce9e6, .leaf = Look::Automatic, .window = 2.2f, .gap = 1.1f, .dado = 0xcfe9ea, .band = 0x7fc8cc, .curtain = 0xdff2f4}},
    {"kinder", {.outside = 0xffe79a, .frame = pal::kWhite, .roof = Look::Hip, .tiles = 0xf2803a, .rise = 0.5f, .inside = 0xfff6dc, .floor = 0xe8c593, .sill = 0.6f, .window = 2.2f, .gap = 0.8f, .dado = 0xffe08a, .curtain = 0xffc8a0}},
    {"takoyaki", {.outside = 0xe0502e, .frame = 0xffe28a, .roof = Look::Gable, .tiles = 0xffb52e, .rise = 0.5f, .inside = 0xffd898, .floor = 0xb87a50, .ceiling = 0xf2c07a, .window = 0, .dado = 0xd8603a, .light = Look::PaperBalls, .shade = 0xff9a6a}},
    {"softcream", {.outside = 0xfff3dc, .frame = 0xf59bbb, .roof = Look::Hip, .tiles = 0xf59bbb, .rise = 0.7f, .inside = 0xffeef2, .floor = 0xf6e6d2, .ceiling = 0xfff6f2, .window = 0, .dado = 0xa8dcd4, .light = Look::Pendants, .shade = 0xf59bbb, .checks = 0xf7b8cc}},
    {"sento", {.outside = 0xf6ead2, .frame = 0x7a5a40, .base = 0x8a9aa8, .roof = Look::Hip, .tiles = 0x4d5a78, .rise = 0.5f, .eaves = 1.0f, .curl = 0.3f, .inside = 0xe8f4f6, .floor = 0xc9dce4, .sill = 2.1f, .head = 3.1f, .window = 2.0f, .gap = 1.2f, .light = Look::Lanterns}},
    {"repair", {.outside = 0x9fb8d0, .frame = pal::kWhite, .roof = Look::Gable, .tiles = 0x3f6fa8, .rise = 0.25f, .inside = 0xe4e8ec, .floor = 0xb4b4b2, .sill = 2.6f, .head = 3.8f, .window = 2.2f, .gap = 1.2f, .band = 0x3f6fa8}},
    {"paint", {.outside = 0xf4c8dc, .frame = pal::kWhite, .roof = Look::Gable, .tiles = 0xd05a9a, .rise = 0.25f, .inside = 0xf6f4f0, .floor = 0xc4c4c0, .sill = 2.6f, .head = 3.8f, .window = 2.2f, .gap = 1.2f, .band = 0xd05a9a}},
    {"kick", {.outside = 0x4a5068, .frame = 0xffd76a, .roof = Look::Flat, .inside = 0xe8dccb, .floor = 0x9a7a5a, .sill = 1.8f, .head = 3.2f, .window = 2.2f, .gap = 1.2f, .band = 0xd8402e}},
    {"apart_1", {.outside = 0xffd3b0, .roof = Look::Flat, .window = 1.7f, .gap = 1.5f, .band = pal::kWhite}}, {"apart_2", {.outside = 0xcfeadb, .roof = Look::Flat, .window = 1.7f, .gap = 1.5f, .band = pal::kWhite}},
    {"apart_3", {.outside = 0xcfe4f5, .roof = Look::Flat, .window = 1.7f, .gap = 1.5f, .band = pal::kWhite}}, {"apart_4", {.outside = 0xf2e0c4, .roof = Look::Flat, .window = 1.7f, .gap = 1.5f, .band = 0xb8805a}},
    {"office", {.outside = 0xdfe6ee, .frame = 0x8a9ab0, .roof = Look::Flat, .window = 2.6f, .gap = 0.5f, .band = 0xf6f8fa, .glass = 0x8fc0e0}},
    {"yakuza", {.outside = 0x8a8296, .frame = 0xd9b45a, .base = 0x3a353e, .roof = Look::Hip, .tiles = 0x2f3448, .rise = 0.42f, .eaves = 1.0f, .curl = 0.35f, .inside = 0xe9dcc4, .floor = 0xb98a5e, .leaf = Look::Paper, .window = 1.8f, .gap = 1.7f, .dado = 0x8a5a3c, .band = pal::kOldRed, .light = Look::Lanterns}},
    {"tower", {.outside = 0xe6eef6, .frame = 0x9fb4cc, .roof = Look::None, .inside = 0xf6f2ea, .floor = 0xd8c8b0, .leaf = Look::Automatic, .sill = 0.5f, .head = 2.7f, .window = 2.5f, .gap = 0.35f, .band = 0xffffff, .glass = 0x86bce4}},
    {"park_wc", {.outside = 0xf4ead8, .frame = pal::kWhite, .roof = Look::Hip, .tiles = pal::kRoofTeal, .rise = 0.6f, .sill = 1.6f, .head = 2.1f, .window = 0.9f}},
    {"shrine_office", {.outside = pal::kWhite, .frame = pal::kVermilion, .base = 0x9c968e, .roof = Look::Hip, .tiles = 0x5a7f78, .rise = 0.6f, .eaves = 0.9f, .curl = 0.25f, .floor = 0xc8935c, .leaf = Look::Paper, .light = Look::Lanterns, .shopFront = true}},
    {"fish", {.outside = 0xdfeef6, .frame = 0x3f7fb0, .roof = Look::Gable, .tiles = 0x3f9fb8, .rise = 0.4f, .inside = 0xe9f0f2, .floor = 0xb9c4c8, .sill = 2.8f, .head = 4.2f, .window = 2.4f, .gap = 1.4f, .pilaster = 0x3f7fb0, .light = Look::Pendants, .shade = 0x3f7fb0}},
    {"buki", {.outside = 0xc08a5e, .frame = 0xfff2dc, .roof = Look::Gable, .tiles = 0x3f7f8a, .rise = 0.5f, .inside = 0xe6d2b0, .floor = 0x9a7450, .sill = 1.2f, .head = 2.3f, .window = 1.5f, .gap = 1.6f, .dado = 0x4f8f9a, .pilaster = 0x7a5038, .light = Look::Pendants, .shade = 0x2f6f8a}},
    {"chapel", {.outside = pal::kWhite, .frame = 0xdfe8f4, .base = 0xcdc6ba, .roof = Look::None, .inside = 0xfffaf2, .floor = 0xe6dccb, .sill = 1.5f, .head = 3.9f, .window = 1.1f, .gap = 1.9f, .dado = 0xd8c0a0, .light = Look::Globes}},
    {"fire", {.outside = 0xfdf6ee, .frame = 0xd8402e, .roof = Look::Flat, .inside = 0xf0ece4, .floor = 0xb8b6b0, .sill = 3.2f, .head = 4.8f, .window = 2.2f, .gap = 1.2f, .band = 0xe0483a}},
    {"grill", {.outside = 0xa05a48, .frame = 0xf0d09a, .base = 0x4a2f28, .roof = Look::Hip, .tiles = 0x3a3440, .rise = 0.45f, .eaves = 0.9f, .curl = 0.2f, .inside = 0xf2ddbc, .floor = 0x8f5f3e, .sill = 0.7f, .head = 2.7f, .window = 2.1f, .gap = 0.8f, .dado = 0x8f5f3e, .band = 0xd9a441, .light = Look::Globes}},
    {"breakhouse", {.outside = 0xdfe8d0, .roof = Look::Gable, .tiles = 0xc85a4a, .rise = 0.6f, .window = 1.6f, .gap = 1.2f}},
    {"teddy", {.outside = 0xf2c48a, .frame = 0xfff0c8, .base = 0xa86a44, .roof = Look::Barrel, .tiles = 0xd8604a, .rise = 0.30f, .inside = 0xf6dcb0, .floor = 0xb06a54, .sill = 6.5f, .head = 8.8f, .window = 2.6f, .gap = 2.4f, .band = 0xfff0c8, .pilaster = 0xe0805a, .light = Look::Globes}},
    {"obake", {.outside = 0x6a5f86, .frame = 0x3a3048, .base = 0x46405a, .roof = Look::Hip, .tiles = 0x3a3454, .rise = 0.9f, .eaves = 0.8f, .curl = 0.5f, .inside = 0x584a80, .floor = 0x3c3250, .ceiling = 0x1c1628, .skirting = 0x241c34, .leaf = Look::Turn, .window = 1.3f, .gap = 1.9f, .pilaster = 0x4f466a, .light = Look::Unlit, .glass = 0xd8e08a}},
    {"parkcafe", {.outside = 0xfff0c8, .frame = 0xf2803a, .roof = Look::Hip, .tiles = 0xf2803a, .rise = 0.55f, .floor = 0xe2bd8a, .sill = 0.7f, .head = 2.5f, .window = 2.3f, .gap = 0.6f, .light = Look::Globes}},
    {"momo", {.outside = 0xeedccb, .frame = 0xfff6ee, .base = 0x8a7468, .roof = Look::None, .window = 2.0f, .gap = 1.4f, .band = 0xb98a84}},
    {"momo_inside", {.base = 0x8a5a70, .roof = Look::None, .inside = 0xf6d0dc, .floor = 0xb87a8a, .ceiling = 0xfff0f4, .skirting = 0x8a3a5a, .leaf = Look::Slide, .window = 0, .light = Look::Globes}},
    {"shrine", {.outside = pal::kWhite, .frame = pal::kVermilion, .base = 0x9c968e, .roof = Look::None, .inside = 0xf6ead2, .floor = 0xc8935c, .leaf = Look::Paper, .window = 0, .light = Look::Lanterns}},
    {"keep", {.outside = pal::kWhite, .frame = 0x4a4e5c, .base = 0x9c968e, .roof = Look::None, .inside = 0xf4e8d0, .floor = 0xb98a5e, .ceiling = 0xd8b68a, .skirting = 0x6a4a34, .leaf = Look::Paper, .sill = 1.1f, .head = 2.2f, .window = 0.95f, .gap = 1.7f, .dado = 0xc8935c, .light = Look::Lanterns}},
    {"palace", {.outside = 0xfffaf0, .frame = pal::kGilt, .base = 0xd9cdb8, .roof = Look::Hip, .tiles = 0x4f7fc4, .rise = 0.5f, .eaves = 0.6f, .inside = 0xfff2d8, .floor = 0xf6ece0, .skirting = 0xd9a441, .sill = 0.7f, .head = 3.2f, .window = 1.7f, .gap = 1.6f, .dado = 0xf2dca8, .band = 0xf2d488, .lower = 0xf6e2c0, .light = Look::Globes}},
    {"eel", {.outside = 0xf0dfc0, .frame = 0x5a3f2c, .base = 0x5a3f2c, .roof = Look::Hip, .tiles = 0x4d5a60, .rise = 0.7f, .eaves = 1.0f, .curl = 0.3f, .inside = 0xf4e2c0, .floor = 0xc9c48a, .leaf = Look::Paper, .window = 1.7f, .gap = 0.8f, .light = Look::Lanterns}},
    {"hotel", {.outside = 0xfff3e0, .frame = 0xffffff, .base = 0xb8a894, .roof = Look::Gable, .tiles = 0x8f4f44, .rise = 0.6f, .inside = 0xfdf0dc, .floor = 0xc08a5e, .window = 1.7f, .gap = 1.2f, .dado = 0xc8935c, .band = 0x7a4f3a, .lower = 0xe8c49a, .pilaster = 0x7a4f3a, .curtain = 0xe8c0a0, .light = Look::Globes}},
    {"farm", {.outside = 0xc8543e, .frame = pal::kWhite, .roof = Look::Gable, .tiles = 0x6a5648, .rise = 0.8f, .inside = 0xf2dfbf, .floor = 0xb98a5e, .window = 1.4f, .gap = 1.4f, .dado = 0xd8a870, .pilaster = pal::kWhite, .curtain = 0xf2dfb0, .light = Look::Globes}},
    {"hut", {.outside = 0xb98a5e, .frame = 0x7a5038, .roof = Look::Gable, .tiles = 0x7a8f5a, .rise = 0.7f, .floor = 0xa87c54, .leaf = Look::Turn, .window = 0.9f, .light = Look::Globes}},
};
// clang-format on

constexpr Color kWalls[] = {pal::kCream, pal::kWhite,   pal::kPeach, pal::kMint, pal::kSkyWall,
                            pal::kLemon, pal::kPlaster, pal::kRose,  pal::kLilac};
// Walls and roofs for houses without a line above. Both lists are drawn from by dice, so a colour
// added, removed or moved can repaint houses that nobody meant to touch. Whoever wants one certain
// house to change should give it a line of its own instead.
constexpr Color kRoofs[] = {pal::kRoofRed,   pal::kRoofBlue,  pal::kRoofTeal,
                            pal::kRoofBrown, pal::kRoofSlate, 0xd98a4a};

} // namespace

// Gives a house its line from the table or, if it has none, rolls a look for it. A house with a
// line leaves the dice untouched, while the others draw a varying number of times. If the same
// dice go on to serve something else, a new line in the table therefore shifts what comes after
// it. The result is a copy, which the caller may alter without harm to the table.
Look LookOf(const House& house, Chance& dice) {
    // Compares the whole id, so "momo" does not catch "momo_inside". The first match wins and
    // returns before any roll; a second line with the same id would have no effect.
    for (const Entry& e : kLooks)
        if (house.id == e.id) return e.look;
    // Everything not set below stays at its default, among it a white frame, a sill at 0.9 and a
    // floor of 0xdcb483, which IsWood takes for wood. The roof is Flat until it is chosen further
    // down.
    Look k;
    // The order of the draws is part of the result: walls, tiles, then for other than shops the
    // roof's form, its rise and the ground floor. A draw put in between would give all later ones
    // other values, and so the same dice another house.
    k.outside = dice.Pick(kWalls);
    k.tiles = dice.Pick(kRoofs);
    // Replaces the default Slide. HangLeaves still makes a sliding pair of any doorway wider than
    // 1.25, so the hinge is for the narrower ones.
    k.leaf = Look::Turn;
    k.window = 1.6f;
    k.gap = 1.3f;
    // A shop leaves here with two draws made and the doors and windows set above. Its roof is
    // still Flat at this point, and neither the choice of a gable nor that of another ground floor
    // is reached, so whatever a shop needs of these must come from LookLikeShop.
    if (house.kind == "shop") {
        street::LookLikeShop(k, house.id, dice);
        return k;
    }
    // A roll of 0.3 gives a gable, one of 0.7 a hip. Flat, Barrel and None do not come from here;
    // a house that wants one of them needs a line in the table.
    k.roof = dice.Unit() < 0.55f ? Look::Gable : Look::Hip;
    // Starts at the default of Look, so a rolled roof is as steep as that or steeper.
    k.rise = dice.Between(0.42f, 0.6f);
    // Somewhat less than half of the houses get another colour below; for the rest lower stays 0,
    // which stands for no difference. The colour is drawn only if the first roll succeeds, so the
    // number of draws differs between houses. The u keeps the literal unsigned, as a bare 0xd8cfc0
    // would be an int.
    if (dice.Unit() < 0.45f)
        k.lower = dice.Pick({pal::kPaleWood, pal::kWhite, 0xd8cfc0u, pal::kPeach});
    // The curtain is still 0 here, so HangCurtains returns at once for such a house.
    return k;
}

// Finds what is special about a room. An empty id fits any room and the first fit wins, so a
// record meant for all the others belongs at the end of the list: put before one for "kitchen", it
// would be taken for the kitchen, too. The result refers into the caller's list, which must
// therefore live as long as the reference is used.
const Interior& InteriorOf(std::span<const Interior> rooms, std::string_view room) {
    // Static, because a reference to it is returned and has to stay valid after the call.
    static constexpr Interior kPlain{};
    const auto found = std::ranges::find_if(
        rooms, [&](const Interior& each) { return each.id.empty() || each.id == room; });
    // Without a fit the plain record is returned, so callers need no test for a missing one. Its
    // walls are 0, which makes PaintOf fall back on the building's colours, and its furnish is
    // null, so that must be checked before it is called.
    return found == rooms.end() ? kPlain : *found;
}

} // namespace art::town
