// The shops of the shopping street, a row for each.
#include "art/town/premises/street/Shop.h"
#include "art/town/premises/street/Showpieces.h"

namespace art::town::street {

namespace {

using enum Guest::Doing;
using enum Guest::Sex;
using enum Guest::Days;

// Holds the data that makes each shop of the street different, and finds a shop's row by its id.
// Inside and LookLikeShop in Shop.cpp ask TradeOf for the row and read everything from it. A row
// names its fields in the order Trade declares them, as the language demands, and what it omits
// takes Trade's default. furnish and showpiece have none and are called unchecked, so every row
// must set both. The colours go by position: floor, checks, walls, dado, ceiling, light, shade.
// The guest arrays stand before the table because its rows refer to them.
constexpr Guest kTeaHouse[] = {
    {24, SitsAtTable, {2.47f, 0, 5.5f}, Woman, 71, "cardigan", 9, 18},
    {25, SitsAtTable, {3.83f, 0, 5.5f}, Man, 73, "cardigan", 9, 18},
};
// The fields are number, doing, place, sex, age, outfit, and the hours from and until, here the
// opening hours of the shop's own row. The row keeps only a span, which owns nothing, so these
// arrays must live as long as the table does. At namespace scope they do, and that also lets the
// table be constexpr.
constexpr Guest kNoodleShop[] = {
    {19, SitsAtTable, {2.47f, 0, 3.7f}, Man, 37, "suit", 11, 21},
};
// The middle figure of a place is the height, so both guests are on the floor, 1.54 m apart in x
// and at the same depth. The places are plain figures, not worked out from Shop as the keeper's
// is: if the grill's tables move, these have to be moved by hand.
constexpr Guest kGrill[] = {
    {20, SitsAtTable, {6.73f, 0, 3.7f}, Woman, 29, "hoodie", 11, 21},
    {21, SitsAtTable, {8.27f, 0, 3.7f}, Man, 31, "casual", 11, 21},
};
// Two of these guests come at 10, an hour after the shop opens, and all leave when it closes at
// 18. Guest numbers are shared by the whole street: keepers and customers together use 12 to 39,
// each once, so a new guest needs a number that none of the tables has. The last two sit 0.68 m to
// either side of x = 14.75.
constexpr Guest kCoffeeHouse[] = {
    {32, SitsAtTable, {2.47f, 0, 3.7f}, Man, 69, "cardigan", 9, 18},
    {33, SitsAtTable, {14.07f, 0, 3.7f}, Woman, 34, "summer dress", 10, 18},
    {34, SitsAtTable, {15.43f, 0, 3.7f}, Woman, 36, "hoodie", 10, 18},
};

// The lanterns of five rows: butcher, tea house, noodle shop, grill and arcade. The other rows
// name no lanterns and get Trade's default colour. Changing it here recolours all five, but not
// the counters and walls, which have reds of their own.
constexpr Color kRed = 0xe04a30;

// clang-format off
constexpr Trade kTrades[] = {
    {.shop = "shop_yaoya",
     .furnish = Greengrocer, .wares = wares::Vegetables, .showpiece = BigCarrot,
     .colors = {0xc9805a, 0xdb9a70, 0xf4f2cf, 0x8fb86a, 0xfff6dc, Look::Pendants, 0x3f8f5a},
     .counter = 0x8fb07a, .shelf = 0xc8935c, .rows = 3,
     .opens = 9, .closes = 18, .keeper = {12, Man, 58, "shop clerk"},
     .left = Fruit, .right = Fruit},
    {.shop = "shop_niku",
     .furnish = Butcher, .wares = wares::Meat, .showpiece = BigHam,
     .colors = {0xf6f0e8, 0xe0968a, 0xfbf3ec, 0xf0b0a6, 0xfdf8f2, Look::Pendants, 0xd8483a},
     .counter = 0xd8e4ea, .shelf = 0xf4f6f8, .rows = 3,
     .opens = 9, .closes = 18, .keeper = {13, Man, 47, "shop clerk"},
     .left = Loaves, .right = MenuBoard, .lanterns = kRed},
    {.shop = "shop_hana",
     .furnish = Florist, .showpiece = BigFlower, .up = 2.05f,
     .colors = {0xe2d2bf, 0xcdbba6, 0xffe4ea, 0x9fcf9a, 0xfff4f2, Look::PaperBalls, 0xffe0d0},
     .counter = 0xf2c4d0,
     .opens = 10, .closes = 19, .keeper = {14, Woman, 33, "shop clerk"},
     .left = Bouquets, .right = Bouquets},
    {.shop = "shop_hon",
     .furnish = Racks, .wares = wares::Books, .showpiece = BigBook,
     .colors = {0x8f5f3e, 0, 0xecd9b4, 0x8a5a3c, 0xf0dcb8, Look::Pendants, 0xc8943a},
     .counter = 0x7a5038, .shelf = 0x9a6a44, .rows = 4, .till = West,
     .opens = 10, .closes = 19, .keeper = {15, Man, 64, "cardigan"},
     .left = Packets, .right = Packets},
    {.shop = "shop_pan",
     .furnish = Baker, .wares = wares::Loaves, .showpiece = BigLoaf,
     .colors = {0xf4dcae, 0xe2a868, 0xfff0c8, 0xd9a066, 0xfff4da, Look::Pendants, 0xf08a3a},
     .counter = 0xd9a066, .shelf = 0xe8c593, .rows = 3,
     .clerk = "Clerks[1]",
     .left = Loaves, .right = MenuBoard},
    {.shop = "shop_cha",
     .furnish = TeaHouse, .wares = wares::TeaTins, .showpiece = BigTeapot,
     .colors = {pal::kTatami, 0, 0xf2ecce, 0x8f9f5a, 0xd8b488, Look::PaperBalls, 0xfff0c8},
     .counter = 0x8f9f5a, .shelf = 0x7a5038, .rows = 4,
     .opens = 9, .closes = 18, .keeper = {22, Woman, 67, "kimono"}, .customers = kTeaHouse,
     .left = TeaBench, .right = Packets, .lanterns = kRed},
    {.shop = "shop_omocha",
     .furnish = ToyShop, .wares = wares::Toys, .showpiece = BigBear,
     .colors = {0xa8e0f0, 0xffe48f, 0xfff2bc, 0xff9ab8, 0xfffbe8, Look::Pendants, 0x5fb8e8},
     .counter = 0xffd76a, .shelf = 0xff9ab8, .rows = 3, .till = East,
     .opens = 10, .closes = 19, .keeper = {26, Man, 35, "shop clerk"},
     .left = CapsuleToys, .right = Packets},
    {.shop = "shop_shashin",
     .furnish = PhotoStudio, .wares = wares::Cameras, .showpiece = BigCamera, .up = 1.9f,
     .colors = {0x7f8598, 0x737a8e, 0xdce2f0, 0x4a5268, 0xe6eaf2, Look::Spots, 0xfff4dc},
     .counter = 0x4a5268,
     .opens = 10, .closes = 19, .keeper = {27, Woman, 38, "casual", "booked"}},
    {.shop = "shop_tokoya",
     .furnish = Barber, .showpiece = BigScissors, .up = 1.5f,
     .colors = {0xfaf8f2, 0x5f8fc0, 0xe4f3f8, 0xd8584a, 0xfdfdfb, Look::Globes},
     .counter = 0xfdfbf5, .till = West,
     .opens = 10, .closes = 19, .keeper = {28, Man, 51, "shop clerk", "booked"},
     .left = BarberPole, .right = ParkedBicycle},
    {.shop = "shop_kanamono",
     .furnish = Racks, .wares = wares::Paints, .showpiece = BigSaw,
     .colors = {0xb2aa9c, 0xa69e90, 0xe6dcc0, 0x5a7a8a, 0xe8e0cc, Look::Pendants, 0x4a6a7a},
     .counter = 0x5a6274, .shelf = 0x8a94a4, .rows = 4,
     .opens = 9, .closes = 18, .keeper = {35, Man, 56, "shop clerk"},
     .left = Packets, .right = ParkedBicycle},
    {.shop = "shop_fuku",
     .furnish = Clothes, .wares = wares::FoldedClothes, .showpiece = BigShirt,
     .colors = {0xead2b0, 0, 0xd2eeec, 0, 0xf8fdfc, Look::Spots, 0xfff4dc},
     .counter = 0x9fd0d8, .shelf = 0xfdfbf5, .rows = 4, .till = East,
     .opens = 10, .closes = 19, .keeper = {36, Woman, 27, "summer dress"},
     .left = ClothesRail, .right = ClothesRail},
    {.shop = "shop_kusuri",
     .furnish = Racks, .wares = wares::Medicine, .showpiece = GreenCross,
     .colors = {0xf4fbf4, 0xb8e4d0, 0xeefaf2, 0x8fd0b8, 0xfbfffc},
     .counter = 0x8fd0b8, .shelf = 0xfdfbf5, .rows = 4,
     .clerk = "Clerks[0]",
     .left = Packets, .right = Packets},
    {.shop = "shop_eiga",
     .furnish = Cinema, .showpiece = FilmScene, .up = 1.25f,
     .colors = {0x9a3448, 0x8a2c40, 0x8f4a5c, 0x5f2c3e, 0x4f2f42, Look::Globes},
     .counter = 0x7a2f4a, .till = East,
     .opens = 11, .closes = 21, .keeper = {37, Man, 59, "suit"}},
    {.shop = "shop_ramen",
     .furnish = NoodleShop, .wares = wares::Crockery, .showpiece = BigNoodles,
     .colors = {0x8a5f48, 0x7a5240, 0xf8dcae, 0xb83a2e, 0xb07a50, Look::Lanterns},
     .counter = 0xb83a2e, .shelf = 0x7a5038, .rows = 3,
     .opens = 11, .closes = 21, .keeper = {16, Man, 44, "chef"}, .customers = kNoodleShop,
     .left = MenuBoard, .right = TeaBench, .lanterns = kRed},
    {.shop = "shop_okonomi",
     .furnish = Grill, .wares = wares::Bottles, .showpiece = BigPancake,
     .colors = {0x9a6642, 0, 0xf2d2a0, 0x6a4030, 0x9a6a48, Look::Pendants, 0x4a3a38},
     .counter = 0x7a4a34, .shelf = 0x5a3f2c, .rows = 3,
     .opens = 11, .closes = 21, .keeper = {17, Woman, 55, "shop clerk"}, .customers = kGrill,
     .left = ParkedBicycle, .right = MenuBoard, .lanterns = kRed},
    {.shop = "shop_bunbogu",
     .furnish = Racks, .wares = wares::Stationery, .showpiece = BigPencil,
     .colors = {0xf2e6ca, 0xb4d8f0, 0xfffae2, 0x7fb8e0, 0xfffdf4},
     .counter = 0x7fb8e0, .shelf = 0xfdfbf5, .rows = 4, .till = West,
     .opens = 9, .closes = 18, .keeper = {18, Woman, 42, "shop clerk"},
     .left = Packets, .right = CapsuleToys},
    {.shop = "shop_gakki",
     .furnish = Instruments, .wares = wares::Records, .showpiece = BigNotes,
     .colors = {0x7f62a0, 0x745896, 0xf0e4f8, 0x9a6ac8, 0xf8f2fc, Look::Spots, 0xffe8c0},
     .counter = 0x9a6ac8, .shelf = 0x7a5038, .rows = 3,
     .opens = 10, .closes = 19, .keeper = {23, Man, 28, "casual"}},
    {.shop = "shop_game",
     .furnish = Arcade, .wares = wares::Prizes, .showpiece = PixelHeart,
     .colors = {0x564a94, 0x7a66c4, 0xe0a4dc, 0x7a4cae, 0xa07cc4, Look::Spots, 0xff8ad8},
     .counter = 0x4a3f9a, .shelf = 0x9a6ae0, .rows = 3,
     .opens = 10, .closes = 19,
     .left = CapsuleToys, .right = CapsuleToys, .lanterns = kRed, .hasMural = true},
    {.shop = "shop_kutsu",
     .furnish = ShoeShop, .wares = wares::Shoes, .showpiece = BigShoe,
     .colors = {0xd9a878, 0, 0xfbeedc, 0xc8946a, 0xfff8ea, Look::Pendants, 0xfdf3de},
     .counter = 0xe8b890, .shelf = 0xe8c593, .rows = 4, .till = East,
     .opens = 10, .closes = 19, .keeper = {29, Woman, 46, "suit"},
     .left = Packets, .right = MenuBoard},
    {.shop = "shop_jitensha",
     .furnish = Bicycles, .wares = wares::Paints, .showpiece = BigWheel,
     .colors = {0xa8b4c0, 0x98a6b4, 0xe6eef6, 0xf2904a, 0xf2f6fa, Look::Pendants, 0xf2803a},
     .counter = 0x6f9fd0, .shelf = 0x9fb0c0, .rows = 3, .till = West,
     .opens = 9, .closes = 18, .keeper = {30, Man, 61, "shop clerk"},
     .left = ParkedBicycle, .right = ParkedBicycle},
    {.shop = "shop_kissa",
     .furnish = CoffeeHouse, .wares = wares::Crockery, .showpiece = CoffeeMill,
     .colors = {0x7f523a, 0, 0xe8cca0, 0x6a4530, 0xc89a6c, Look::Pendants, 0x3f7a5a},
     .counter = 0x6a4530, .shelf = 0x7a5038, .rows = 3,
     .opens = 9, .closes = 18, .keeper = {31, Man, 66, "shop clerk"}, .customers = kCoffeeHouse,
     .left = MenuBoard, .right = Bouquets},
    {.shop = "shop_ginko",
     .furnish = Bank, .showpiece = VaultDoor, .up = 0.02f,
     .colors = {0xf4eee2, 0xc4d8ca, 0xeaf4ec, 0x2f6f5a, 0xfdfcf4, Look::Globes},
     .counter = 0x2f6f5a,
     .opens = 9, .closes = 15, .keeper = {38, Woman, 40, "suit", "booked", NotOnSundays}},
    {.shop = "shop_yubin",
     .furnish = PostOffice, .wares = wares::Parcels, .showpiece = BigLetter,
     .colors = {0xe6dac8, 0xd8c9b4, 0xfff6ec, 0xe0503e, 0xfffaf4},
     .counter = 0xd8503e, .shelf = 0xe2bd8a, .rows = 3,
     .opens = 9, .closes = 15, .keeper = {39, Man, 43, "suit", "booked", NotOnSundays}},
    {.shop = "shop_sento2",
     .furnish = Laundry, .wares = wares::FoldedClothes, .showpiece = WhiteBear, .up = 1.3f,
     .colors = {0xeef8fb, 0x98cdea, 0xe8f7ff, 0x7fc0e8, 0xfafeff},
     .counter = 0x9fc8f0,
     .opens = 10, .closes = 19},
};
// clang-format on

} // namespace

// Gives the row for a building's id. The reference stays valid for the whole run, as the table is
// a constant at namespace scope; that is why Shop can keep it as a member and LookLikeShop can
// hold on to its colours. An id without a row throws, so a new shop in the plan needs its row here
// before its look or its inside is built. For "shop_pan" the search passes four rows and returns
// the fifth, the one with a clerk and no hours.
const Trade& TradeOf(std::string_view shop) {
    // Compares the ids by their text, one row after another. The match must be exact, and the
    // first one wins, so a second row with the same id would never be reached.
    const auto row = std::ranges::find(kTrades, shop, &Trade::shop);
    // The id goes into the message, so that a misspelt one can be recognised. It is made a
    // std::string first, which can be joined to the literal and does not depend on the caller's
    // text.
    if (row == std::end(kTrades)) throw std::runtime_error("no trade for " + std::string(shop));
    return *row;
}

} // namespace art::town::street
