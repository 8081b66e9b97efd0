// Shops of the street where one buys things.
#include "art/town/premises/street/Shop.h"
#include "art/town/premises/street/Showpieces.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::street {

namespace {

// Builds the stock and furniture of the shops that sell things, straight into the shop's mesh.
// Inside in Shop.cpp calls one of the trade functions through Trade::furnish, after it has set
// in.wares and built the counter. Those functions take their places from Shop: Places gives x
// positions clear of the door and of a till at a side wall, floor and middle give the depth
// between counter and door, and FromBack measures from the back wall. The helpers build single
// things, and their colours come mostly from in.dice, so adding or moving a draw changes the
// colours of what is drawn after it.
void PottedFlower(In& in, float x, float z, float up) {
    in.m.Ink(in.dice.Pick({0x8fb8d0u, 0xf2f0eau, 0xc9704au, 0xe8c48au}), Surface::Satin)
        .Rod(in.At(x, z, up), in.At(x, z, up + 0.24f), 0.1f, 0.14f, 6);
    in.m.Ink(Mixed(pal::kLeaf, pal::kDeepLeaf, in.dice.Unit()))
        .Ball(in.At(x, z, up + 0.34f), {0.17f, 0.15f, 0.17f}, 6, 3);
    in.m.Ink(in.dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kWhite,
                           Color(0xa07fe0), Color(0xff9ab8)}));
    // Four small balls in a cross, 0.11 m from the stem, in the ink set just before, so a pot has
    // blossoms of one colour. Only the first braced pair has to name Vec2; the others take its
    // type.
    for (const Vec2 aside : {Vec2{0.11f, 0}, {0, 0.11f}, {-0.11f, 0}, {0, -0.11f}})
        in.m.Ball(in.At(x + aside.x, z + aside.y, up + 0.46f), {0.07f, 0.06f, 0.07f}, 4, 3);
}

void FlowersBeside(const Shop& shop, Side side, float out, float high) {
    constexpr float kDeep = 0.34f;
    In& in = shop.in;
    // Turns a distance from the side wall into an x, so the same figures serve west and east. At
    // the eastern wall the first corner given to Box then has the larger x.
    const auto x = [&](float metres) { return in.Before(side, 0, out + metres).x; };
    in.Box(x(0.01f), shop.floor.z0, x(kDeep), shop.floor.z1, 0, high, pal::kPaleWood);
    for (float z = shop.floor.z0 + 0.2f; z < shop.floor.z1 - 0.1f; z += 0.36f)
        PottedFlower(in, x(0.187f), z, high);
}

void FlowersBehindCounter(const Shop& shop, float from, float to, float high) {
    In& in = shop.in;
    in.Box(in.floor.x0 + 1.4f, shop.FromBack(from), in.floor.x1 - 1.4f, shop.FromBack(to), 0, high,
           pal::kPaleWood);
    for (float x = in.floor.x0 + 1.65f; x < in.floor.x1 - 1.5f; x += 0.42f)
        PottedFlower(in, x, shop.FromBack((from + to) / 2), high);
}

void ToyTable(const Shop& shop, float x) {
    In& in = shop.in;
    const float z = shop.middle.y;
    in.Box(x - 0.6f, z - 0.6f, x + 0.6f, z + 0.6f, 0, 0.5f, 0xffe28a);
    in.m.Add(ToyBear(in.dice.Pick({0xb8784au, 0xf6d8b8u, 0x9fc4e0u})),
             Move(in.At(x, z, 0.5f)) * Turn(shop.yaw));
    // The centre lies at 0.64 because the table top is at 0.5 and the radius is 0.14, so the ball
    // rests on the table.
    in.m.Ink(in.dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u}), Surface::Gloss)
        .Ball(in.At(x + 0.4f, z + 0.3f, 0.64f), Vec3{0.14f}, 9, 6);
}

void ClothesRack(const Shop& shop, float x) {
    constexpr float kHigh = 1.5f;
    In& in = shop.in;
    const float z0 = shop.floor.z0 + 0.2f, z1 = shop.floor.z1 - 0.2f;
    in.m.Ink(pal::kSteel, Surface::Satin)
        .Rod(in.At(x, z0, kHigh), in.At(x, z1, kHigh), 0.02f, 0.02f, 6);
    for (const float z : {z0, z1}) in.m.Rod(in.At(x, z), in.At(x, z, kHigh), 0.025f, 0.025f, 6);
    for (float z = z0 + 0.15f; z < z1 - 0.1f; z += 0.24f)
        in.m.Add(Garment(in.dice), Move(in.At(x, z, kHigh - 0.04f)));
    // The rods and garments go into the mesh alone; this box, 0.6 m wide, stands for the whole
    // rack.
    in.Solid(x - 0.3f, z0, x + 0.3f, z1, 0, kHigh);
}

void Guitar(const Shop& shop, float x) { // on the wall behind the counter
    In& in = shop.in;
    const float z = shop.FromBack(0.1f);
    in.m.Ink(in.dice.Pick({0xc8703au, 0xe5a04au, 0x9a3a34u, 0x3a3d48u}), Surface::Gloss)
        .Ball(in.At(x, z, 1.65f), {0.2f, 0.24f, 0.06f}, 10, 5);
    // The upper half of the body keeps the ink of the lower one. They overlap between 1.78 and
    // 1.89 m, and the neck starts inside the upper half.
    in.m.Ball(in.At(x, z, 1.95f), {0.15f, 0.17f, 0.06f}, 10, 5);
    in.m.Ink(pal::kDarkWood).Rod(in.At(x, z, 2.05f), in.At(x, z, 2.75f), 0.025f, 0.02f, 5);
}

void Piano(const Shop& shop) { // an upright one, at the eastern wall
    In& in = shop.in;
    const float wall = in.floor.x1, z = shop.middle.y;
    in.Box(wall - 0.75f, z - 0.8f, wall - 0.05f, z + 0.8f, 0, 1.15f, 0x2a2a34, true,
           Surface::Gloss);
    in.Box(wall - 1, z - 0.75f, wall - 0.75f, z + 0.75f, 0.68f, 0.75f, 0xfffaf0, false);
}

} // namespace

void Racks(const Shop& shop) {
    const float z0 = shop.floor.z0, z1 = shop.floor.z1;
    for (const Side side : {West, East}) shop.in.Shelf(side, z0, z1, 0.4f, 1.7f, 4);
    // The first place is 1.7 m from the wall. Less half a rack (0.36) and the shelf (0.4), that
    // leaves an aisle of 0.94 m.
    for (const float x : shop.Places(2.7f, 1.5f))
        shop.in.Rack(x - 0.36f, z0 + 0.4f, x + 0.36f, z1 - 0.3f, 1.3f, 3);
}

void ShoeShop(const Shop& shop) {
    for (const float x : shop.Places(2.3f, 1.5f))
        shop.in.Rack(x - 0.36f, shop.floor.z0 + 0.2f, x + 0.36f, shop.floor.z1 - 0.2f, 0.9f, 2,
                     pal::kPaleWood);
}

void Florist(const Shop& shop) { // steps full of pots
    // Each step starts 0.34 m further out than the last, which is kDeep in FlowersBeside. Change
    // one without the other and the steps overlap or part.
    for (const auto& [out, high] : {std::pair{0.f, 0.9f}, {0.34f, 0.6f}, {0.68f, 0.3f}})
        for (const Side side : {West, East}) FlowersBeside(shop, side, out, high);
    FlowersBehindCounter(shop, 0.02f, 0.3f, 1.25f);
    FlowersBehindCounter(shop, 0.3f, 0.62f, 0.75f);
}

void ToyShop(const Shop& shop) {
    shop.in.Shelf(West, shop.floor.z0, shop.floor.z1, 0.4f, 1.6f, 3, 0xffd76a);
    shop.in.Shelf(East, shop.floor.z0, shop.floor.z1, 0.4f, 1.6f, 3, 0x7fc8f0);
    for (const float x : shop.Places(2.6f, 1.6f)) ToyTable(shop, x);
}

void Clothes(const Shop& shop) {
    In& in = shop.in;
    const float z = shop.middle.y;
    for (const float x : shop.Places(2.3f, 1.5f)) ClothesRack(shop, x);
    in.Box(in.floor.x1 - 0.03f, z - 0.5f, in.floor.x1 - 0.01f, z + 0.5f, 0.2f, 2, 0xcfeaf6, false,
           Surface::Gloss); // a mirror
}

void Instruments(const Shop& shop) {
    In& in = shop.in;
    const float z = shop.middle.y;
    // Starts 1.7 m aside, as Inside hangs the showpiece in the middle of this wall. In a room 10 m
    // wide the guitars hang at 1.7, 2.7 and 3.7 m on both sides.
    for (float aside = 1.7f; aside < in.floor.Width() / 2 - 0.4f; aside += 1)
        for (const float side : kSides) Guitar(shop, shop.middle.x + side * aside);
    for (const float x : shop.Places(3.6f, 1.8f)) {
        in.Rug(x - 1, z - 1.1f, x + 1, z + 1.1f, 0x4a3a6a, 0xc8a8e0);
        Stand(in, DrumKit(in.dice.Pick({0xe5483au, 0x3f8fe0u, 0x35b0a0u})), x, z, shop.yaw);
    }
    Piano(shop);
}

void Bicycles(const Shop& shop) {
    constexpr Color kPaint[] = {0xe5483a, 0x3f8fe0, 0x67b558, 0xf5c542, 0xf59bbb};
    In& in = shop.in;
    const float z = shop.middle.y;
    for (const float x : shop.Places(0.95f, 1.4f)) {
        Put(in, Bicycle(in.dice.Pick(kPaint)), x, z, shop.yaw + 24);
        in.Box(x - 0.2f, z - 0.7f, x + 0.2f, z + 0.7f, 0.002f, 0.03f, 0x5a6274, false);
    }
    // The scaling stands last in the product, so a wheel shrinks about its own origin before it is
    // put on the wall.
    for (const float aside : {-2.6f, -1.5f, 1.5f, 2.6f})
        in.m.Add(BigWheel(),
                 in.OnWall(shop.back, shop.middle.x + aside, 1.95f) * Mat4::Scaling(Vec3{0.72f}));
}

} // namespace art::town::street
