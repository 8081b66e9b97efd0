// Shops of the street where one buys food, or eats it.
#include "art/town/premises/street/Shop.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::street {

namespace {

constexpr float kAboveEyes = 2.7f; // a lamp that hangs lower hides the guests

using Goods = Color[4]; // a colour for each of a stand's heaps

// Balls lie in rows of four along x, and i / 4 counts the rows along z: balls 0 to 3, 4 to 7, and
// the ninth alone in a third row.
void Heap(Mesh& m, Vec3 at, float step, Color color, float high) {
    m.Ink(color, Surface::Satin);
    for (int i = 0; i < 9; ++i)
        m.Ball(at + Vec3{0.24f * float(i % 4), 0, step * float(i / 4)}, {0.11f, high, 0.11f}, 6, 3);
}

void Stand(const Shop& shop, float x, const Goods& goods, Color wood, float high) {
    In& in = shop.in;
    // The step shares out the stand's length less 0.25 at either end. With a length of 4.1 it is
    // 1: heaps start at 0.25, 1.25, 2.25 and 3.25, and the last ball lies at 3.25 + 0.44 = 3.69.
    const float z0 = shop.floor.z0 + 0.2f, z1 = shop.floor.z1 - 0.2f,
                step = (z1 - z0 - 0.5f) / 3.6f;
    const Local here(in.m, Move(in.At(x, z0)));
    in.m.Ink(wood).Box({-0.5f, 0, 0}, {0.5f, 0.7f, z1 - z0}, kNoBottom);
    // Every second heap is shifted by 0.05, so that the rows do not line up along the whole stand.
    for (int i = 0; i < 4; ++i)
        Heap(in.m, {-0.36f + 0.05f * float(i % 2), 0.75f, 0.25f + step * float(i)}, 0.22f * step,
             goods[i], high);
    in.Solid(x - 0.5f, z0, x + 0.5f, z1, 0, 0.7f);
}

// By turns, one stand has the first goods, the next the second.
void Stands(const Shop& shop, const Goods (&goods)[2], Color wood, float high) {
    // The parameter is a reference to an array of exactly two sets, which matches the 2 below; a
    // table of another length does not compile.
    int stand = 0;
    for (const float x : shop.Places(2.1f + kHair, 1.4f))
        Stand(shop, x, goods[stand++ % 2], wood, high);
}

void Tables(const Shop& shop, Color wood, Color cushion, Color lamp = 0xffe0a8,
            float tall = 0.15f) {
    In& in = shop.in;
    const float z = shop.middle.y + 0.1f;
    for (const float x : shop.Places(2.9f, 1.3f)) {
        in.Table(x, z, 0.45f, wood, 2, 90, cushion);
        in.m.Ink(lamp, Surface::Lamp).Ball(in.At(x, z, kAboveEyes), {0.18f, tall, 0.18f}, 9, 6);
        // The cord starts 0.1 above the lamp's middle, which is inside the lamp for both heights
        // in use, 0.15 and 0.26. A lamp flatter than 0.1 would hang free of it.
        in.m.Ink(0x3a3434).Rod(in.At(x, z, kAboveEyes + 0.1f), in.At(x, z, in.High()), 0.012f,
                               0.012f, 4, false);
    }
}

void Stools(const Shop& shop, Color seat) { // at the counter, beside the till
    for (const float right : {0.71f, 0.05f, -0.61f, -1.27f}) {
        // The four stools are 0.66 apart along the counter and as far out from it, turned by 180
        // against the shop's yaw.
        const Vec3 at = shop.AtCounter(0.66f, right);
        shop.in.Stool(at.x, at.z, shop.yaw + 180, 0.55f, seat);
    }
}

void Menu(const Shop& shop, float aside) { // on both sides of the showpiece
    for (const float side : kSides)
        Hang(shop.in, MenuTablets(9), shop.back, shop.middle.x + side * aside, 1.95f);
}

} // namespace

void Greengrocer(const Shop& shop) {
    // The second set is the first moved up by one, with a new colour at the end, so two
    // neighbouring stands differ at each of the four places.
    constexpr Goods kFruit[] = {{0xffb52e, 0x8ccf4e, 0x9a6ac8, 0xff8f3a},
                                {0x8ccf4e, 0x9a6ac8, 0xff8f3a, 0xcfe89a}};
    Stands(shop, kFruit, 0x8fb07a, 0.09f);
}

void Butcher(const Shop& shop) {
    constexpr Goods kMeat[] = {{0xf4a09a, 0xb8504a, 0xe88a7a, 0xd97a5a},
                               {0xd8665a, 0xf4a09a, 0xb8504a, 0xe88a7a}};
    Stands(shop, kMeat, 0xf4f6f8, 0.05f);
}

void Baker(const Shop& shop) {
    // Both sets are alike, so all stands look the same; Stands takes two in any case.
    constexpr Goods kBread[] = {{0xf3cf8c, 0xc87a3a, 0xe8c48a, 0xf0b870},
                                {0xf3cf8c, 0xc87a3a, 0xe8c48a, 0xf0b870}};
    Stands(shop, kBread, 0xc8935c, 0.09f);
}

void TeaHouse(const Shop& shop) {
    constexpr Color kGreen = 0x6f9f5a;
    Tables(shop, 0x8f9f5a, kGreen);
    Dress(shop.in, {.wood = 0x8f7a4a, .cloth = kGreen, .gap = 3});
}

void CoffeeHouse(const Shop& shop) {
    constexpr Color kBrown = 0x8a5a3a;
    Stools(shop, 0xb8694a);
    Tables(shop, pal::kWood, kBrown);
    shop.in.Poster(Sign::Menu, West, shop.middle.y, 1.3f, 0.7f);
    Dress(shop.in, {.wood = 0x7a5038, .cloth = kBrown, .gap = 3});
}

void NoodleShop(const Shop& shop) {
    constexpr Color kRed = 0xd8402e;
    Stools(shop, kRed);
    Tables(shop, pal::kWood, kRed, 0xf05a3c, 0.26f);
    // Repeats the places and the z that Tables uses, so that each pot meets a table. A change to
    // either has to be made in both.
    for (const float x : shop.Places(2.9f, 1.3f))
        shop.in.OnTop("Obj/KitchenNabe", x, shop.middle.y + 0.1f, 0.72f);
    Menu(shop, 2.9f);
    // Designated fields have to keep the order of their declaration; those left out take their
    // defaults.
    Dress(shop.in, {.wood = 0x7a5038, .cloth = kRed, .gap = 3});
}

void Grill(const Shop& shop) {
    constexpr Color kRed = 0xd8402e;
    Tables(shop, pal::kWood, kRed);
    Menu(shop, 3.4f);
    Dress(shop.in, {.wood = 0x9a6a44, .cloth = kRed, .gap = 3});
}

} // namespace art::town::street
