// The shopping street: each trade has its own goods and furniture, a large thing that is seen from
// the door, and a word about its hours.
#include "art/town/Trades.h"

#include "art/town/Decor.h"
#include "art/town/Ornaments.h"
#include "art/town/Showpieces.h"

namespace art::town {

namespace {

// Settles three things for a shop: where the counter stands and looks (TillPlace), how much floor
// is kept free before the wall opposite the door (Shop::before), and which corner IsAtTill closes
// to furniture.
enum class Till { Behind, West, East }; // opposite the door, or beside it

// A shop as its furniture sees it. Doors are at either side of the street.
struct Shop {
    // The fields below are worked out from in and till in the order they are declared, so a field
    // may use just those above it: before needs till, za and zb need front and before, and zm
    // needs both za and zb.
    In& in;
    Till till = Till::Behind;
    // A reference into the room, so a Shop is good only as long as the In it was made from.
    const Rect& q = in.r.rect;
    // The first entrance decides the way round of the whole shop, so the house must have at least
    // one. Any yaw other than 0 counts as a door on the low z side.
    const bool front = in.h.entrances[0].yaw == 0; // towards +z
    const float door = in.h.entrances[0].x, middle = q.Middle().x;
    // A counter behind has its front 2.7 from the wall, so 3.3 leaves 0.6 to stand before it. With
    // the till at the side that wall needs no more room than the door side, 1.5.
    const float before = till == Till::Behind ? 3.3f : 1.5f; // before the wall opposite the door
    // In a room with z from 0 to 10, a door towards +z and the till behind, za is 3.3, zb 8.5 and
    // zm 5.9. With the door on the other side za is 1.5 and zb 6.7, so za < zb in both.
    const float za = q.z0 + (front ? before : 1.5f), zb = q.z1 - (front ? 1.5f : before),
                zm = (za + zb) / 2; // the floor between the counter and the door
    const Side back = front ? South : North;
    // wall + out * d is the place d into the room from the wall opposite the door, whichever way
    // the shop looks. Where out is -1, boxes built this way get their z in falling order.
    const float wall = front ? q.z0 : q.z1, out = front ? 1.f : -1.f, yaw = front ? 0.f : 180.f;

    // Calls put for each place on a fixed grid across the shop, leaving out those within clear of
    // the door and those at a side till. Left out places do not shift the others. With x from 0 to
    // 10, the door at 5, step 2.1 and clear 1.4, the grid is 1.7, 3.8, 5.9, 8.0, and 1.7 and 8.0
    // are used; a till in the west takes away 1.7 too.
    void Along(float step, float clear, const std::function<void(float)>& put) const {
        for (float x = q.x0 + 1.7f; x < q.x1 - 1.5f; x += step)
            if (std::abs(x - door) > clear && !IsAtTill(x)) put(x);
    }
    // Looks at x alone, so a side till closes its strip over the whole depth of the shop. The
    // counter's front is 2.2 from the side wall, so 3.3 keeps 1.1 before it for customers. With
    // the till behind this is false everywhere.
    bool IsAtTill(float x) const {
        constexpr float kRoom = 3.3f;
        return (till == Till::West && x < q.x0 + kRoom) || (till == Till::East && x > q.x1 - kRoom);
    }
    // The middle of the counter's front, and where it looks.
    std::pair<Vec3, float> TillPlace() const {
        // The side counter stands at the door end of the floor. It reaches 1.6 to either side of
        // this point, so it ends 0.2 short of the floor's edge.
        const float beside = front ? zb - 1.8f : za + 1.8f;
        return till == Till::West   ? std::pair{in.At(q.x0 + 2.2f, beside), 90.f}
               : till == Till::East ? std::pair{in.At(q.x1 - 2.2f, beside), -90.f}
                                    : std::pair{in.At(middle, wall + out * 2.7f), yaw};
    }
    // Runs along the wall opposite the door, 0.4 short of both side walls. The default depth of
    // 0.36 leaves a way for the clerk, as a counter standing behind has its rear edge 2.1 from
    // that wall.
    void BackShelf(float high, int rows, Color frame, float deep = 0.36f) const {
        in.Shelf(back, q.x0 + 0.4f, q.x1 - 0.4f, deep, high, rows, frame);
    }
};

// Long stands running from counter to door, each with four heaps of nine balls. The goods list
// needs at least six colours: for x from 0 up the index goes as far as 3 + 2 = 5. high is the
// balls' half height, so 0.05 gives flat pieces and 0.09 nearly round ones.
template <size_t N> void Heaps(const Shop& shop, const Color (&goods)[N], Color stand, float high) {
    In& in = shop.in;
    shop.Along(2.1f, 1.4f, [&](float x) {
        in.Box(x - 0.5f, shop.za + 0.2f, x + 0.5f, shop.zb - 0.2f, 0, 0.7f, stand);
        // k % 4 is the place in a row and k / 4 the row, a whole number, so a heap has rows of 4,
        // 4 and 1.
        for (int i = 0; i < 4; ++i)
            for (int k = 0; k < 9; ++k) {
                // Heaps are one unit apart and their rows 0.22. The farthest ball is at 3 + 0.44 =
                // 3.44 of 3.6, so the goods end before the stand does.
                const float z =
                    shop.za + 0.45f +
                    (shop.zb - shop.za - 0.9f) * (float(i) + 0.22f * float(k / 4)) / 3.6f;
                // int(x) % 3 moves the colours on from stand to stand, so neighbours need not
                // begin with the same goods. Odd heaps sit 0.05 to the side, which breaks up the
                // straight lines.
                in.m.Ink(goods[size_t(i + int(x) % 3)], Surface::Satin)
                    .Ball(in.At(x - 0.36f + 0.24f * float(k % 4) + 0.05f * float(i % 2), z, 0.75f),
                          {0.11f, high, 0.11f}, 6, 3);
            }
    });
}

void Greengrocer(const Shop& shop) {
    constexpr Color fruit[] = {0xee4b3a, 0xffb52e, 0x8ccf4e, 0x9a6ac8, 0xff8f3a, 0xcfe89a};
    Heaps(shop, fruit, 0x8fb07a, 0.09f);
}
void Baker(const Shop& shop) {
    constexpr Color bread[] = {0xe8ae5e, 0xd9924a, 0xf3cf8c, 0xc87a3a, 0xe8c48a, 0xf0b870};
    Heaps(shop, bread, 0xc8935c, 0.09f);
}
void Butcher(const Shop& shop) {
    constexpr Color meat[] = {0xd8665a, 0xf4a09a, 0xb8504a, 0xe88a7a, 0xd97a5a, 0xf0b0a0};
    Heaps(shop, meat, 0xf4f6f8, 0.05f);
}

// y is the height of the pot's foot, so the same pot serves the floor and every step. Leaves and
// blossoms are placed from it, at y + 0.34 and y + 0.46.
void FlowerPot(In& in, float x, float z, float y) {
    in.m.Ink(in.dice.Pick({0x8fb8d0u, 0xf2f0eau, 0xc9704au, 0xe8c48au}), Surface::Satin)
        .Rod(in.At(x, z, y), in.At(x, z, y + 0.24f), 0.1f, 0.14f, 6);
    in.m.Ink(Mixed(pal::kLeaf, pal::kDeepLeaf, in.dice.Unit()))
        .Ball(in.At(x, z, y + 0.34f), {0.17f, 0.15f, 0.17f}, 6, 3);
    const Color c = in.dice.Pick({pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kWhite,
                                  Color(0xa07fe0), Color(0xff9ab8)});
    // 1.57 is about a quarter turn, so the four blossoms form a ring round the stem.
    for (int i = 0; i < 4; ++i)
        in.m.Ink(c).Ball(in.At(x + 0.11f * std::cos(1.57f * float(i)),
                               z + 0.11f * std::sin(1.57f * float(i)), y + 0.46f),
                         {0.07f, 0.06f, 0.07f}, 4, 3);
}

void Florist(const Shop& shop) { // steps full of pots at both sides and behind the counter
    In& in = shop.in;
    constexpr float step = 0.34f;
    const Rect& q = shop.q;
    for (int i = 0; i < 3; ++i) {
        // The highest step, 0.9, is at the wall, and each next one is 0.3 lower and 0.34 further
        // in: 0.9, 0.6, 0.3. Together they take 1.02 of the floor at each side.
        const float y = 0.9f - 0.3f * float(i), d = step * float(i);
        // f points from the side wall into the room, so one piece of code builds both flights. In
        // the east it is -1 and the x of each box come in falling order.
        for (const auto& [side, f] : {std::pair{q.x0, 1.f}, {q.x1, -1.f}}) {
            in.Box(side + f * (d + 0.01f), shop.za, side + f * (d + step), shop.zb, 0, y,
                   pal::kPaleWood);
            for (float z = shop.za + 0.2f; z < shop.zb - 0.1f; z += 0.36f)
                FlowerPot(in, side + f * (d + step * 0.55f), z, y);
        }
    }
    // Two steps at the back wall, the higher one behind. They end 0.62 from the wall, well short
    // of the counter's rear edge at 2.1, so there is room to stand between.
    for (const auto& [from, to, y] : {std::tuple{0.02f, 0.3f, 1.25f}, {0.3f, 0.62f, 0.75f}}) {
        in.Box(q.x0 + 1.4f, shop.wall + shop.out * from, q.x1 - 1.4f, shop.wall + shop.out * to, 0,
               y, pal::kPaleWood);
        for (float x = q.x0 + 1.65f; x < q.x1 - 1.5f; x += 0.42f)
            FlowerPot(in, x, shop.wall + shop.out * (from + to) / 2, y);
    }
}

void ToyShop(const Shop& shop) {
    In& in = shop.in;
    in.Shelf(West, shop.za, shop.zb, 0.4f, 1.6f, 3, 0xffd76a);
    in.Shelf(East, shop.za, shop.zb, 0.4f, 1.6f, 3, 0x7fc8f0);
    shop.Along(2.6f, 1.6f, [&](float x) {
        in.Box(x - 0.6f, shop.zm - 0.6f, x + 0.6f, shop.zm + 0.6f, 0, 0.5f, 0xffe28a);
        // The bear is turned about its own middle first and then set on the stand, whose top is at
        // 0.5, so it looks towards the door.
        in.m.Add(ToyBear(in.dice.Pick({0xb8784au, 0xf6d8b8u, 0x9fc4e0u})),
                 Move(in.At(x, shop.zm, 0.5f)) * Turn(shop.yaw));
        in.m.Ink(in.dice.Pick({0xe5483au, 0x3f8fe0u, 0x67b558u}), Surface::Gloss)
            .Ball(in.At(x + 0.4f, shop.zm + 0.3f, 0.64f), {0.14f, 0.14f, 0.14f}, 9, 6);
    });
}

void PhotoStudio(const Shop& shop) { // lamps and a camera before the blue ground
    In& in = shop.in;
    // x is the middle of the set: ground, camera and lamps are all placed from it, and the shelf
    // begins at x + 2.3, past the lamp at x + 1.6. Moving the set means changing this number
    // alone.
    const float wall = shop.wall, out = shop.out, x = shop.q.x0 + 2.8f, z = shop.zm;
    in.Box(x - 1.8f, wall + out * 0.05f, x + 1.8f, wall + out * 0.1f, 0.2f, 2.7f, 0x9fc4e8, false);
    in.Box(x - 1.8f, wall + out * 0.1f, x + 1.8f, wall + out * 1.6f, 0.002f, 0.014f, 0x8fb4d8,
           false);
    // 2.1 radians is close to a third of a turn, so the three legs spread evenly from the camera's
    // foot at 1.2 to the floor.
    for (int i = 0; i < 3; ++i)
        in.m.Ink(0x3a3d48).Rod(
            in.At(x, z, 1.2f),
            in.At(x + 0.4f * std::cos(2.1f * float(i)), z + 0.4f * std::sin(2.1f * float(i))),
            0.02f, 0.015f, 5);
    in.Box(x - 0.14f, z - 0.1f, x + 0.14f, z + 0.1f, 1.2f, 1.44f, 0x2c3145, false);
    // One block for legs and camera together, wide enough for legs that reach 0.4 out only along
    // their slant's upper part.
    in.s.Box(in.At(x - 0.3f, z - 0.3f), in.At(x + 0.3f, z + 0.3f, 1.4f), Layer::Furniture);
    for (float u : {x - 2, x + 1.6f}) {
        in.m.Ink(pal::kWhite, Surface::Lamp)
            .Ball(in.At(u, wall + out * 1.7f, 2.1f), {0.3f, 0.3f, 0.14f}, 10, 5);
        in.m.Ink(0x3a3d48).Rod(in.At(u, wall + out * 1.7f), in.At(u, wall + out * 1.7f, 1.9f),
                               0.02f, 0.02f, 5);
    }
    in.Shelf(shop.back, x + 2.3f, shop.q.x1 - 0.4f, 0.36f, 1.65f, 4, pal::kDarkWood);
    for (int i = 0; i < 5; ++i)
        in.Picture(East, shop.za + 1.0f * float(i), i % 2 ? 1.5f : 1.3f, i % 2 ? 0.45f : 0.7f,
                   0.6f);
}

void Barber(const Shop& shop) { // each chair has its mirror, and striped poles turn beside them
    In& in = shop.in;
    const float out = shop.out;
    shop.Along(2.4f, 1.5f, [&](float x) {
        const float z = shop.wall + out * 1.5f;
        in.m.Ink(pal::kSteel, Surface::Gloss).Rod(in.At(x, z), in.At(x, z, 0.45f), 0.22f, 0.1f, 10);
        in.m.Ink(0xb83a3a, Surface::Satin)
            .RoundBox(in.At(x - 0.32f, z - 0.3f, 0.45f), in.At(x + 0.32f, z + 0.3f, 0.62f), 0.05f);
        // The backrest is on the door side of the seat, as the customer looks at the mirror. It
        // sets no ink and so keeps the red of the seat.
        in.m.RoundBox(in.At(x - 0.3f, z + out * 0.22f - 0.07f, 0.62f),
                      in.At(x + 0.3f, z + out * 0.22f + 0.07f, 1.35f), 0.05f);
        in.s.Box(in.At(x - 0.32f, z - 0.3f), in.At(x + 0.32f, z + 0.3f, 1.2f), Layer::Furniture);
        in.Seat(x, z, shop.yaw + 180, 0.62f);
        // From here to the end of the lambda shapes are given in the mirror's own frame: x along
        // the wall, z out of it into the room. The turn by yaw makes the same numbers fit both
        // ways round.
        const Local mirror(in.m, Move(in.At(x, shop.wall, 0)) * Turn(shop.yaw));
        in.m.Ink(pal::kDarkWood).Box({-0.65f, 1, 0.02f}, {0.65f, 2.2f, 0.05f}, kNoBack);
        // At 0.055 the glass lies just before the board, whose face is at 0.05; at the same depth
        // the two would flicker.
        Sheet(in.m.Ink(0xcfeaf6, Surface::Gloss), -0.58f, 1.07f, 1.16f, 1.06f, 0.055f);
        in.m.Ink(pal::kWhite, Surface::Satin).Box({-0.7f, 0.82f, 0.02f}, {0.7f, 0.88f, 0.3f});
        // This frame sits inside the mirror's, so it must come after it. 0.88 is the top of the
        // shelf board drawn just above.
        const Local ledge(in.m, Move({0, 0.88f, 0.04f}));
        Fill({in.m, in.dice, 1.2f, 0.24f, 0.22f}, "grill"); // bottles
    });
    // Nine pieces of 0.16 make each pole, red, white and blue in turn from the bottom. They run
    // from 1 to 1 + 9 * 0.16 = 2.44, the height used again for the poles' blocks at the end.
    for (float x : {shop.middle - 1.9f, shop.middle + 1.9f})
        for (int i = 0; i < 9; ++i)
            in.m.Ink(i % 3 ? i % 3 > 1 ? 0x3f6fc8 : pal::kWhite : 0xe0402e, Surface::Lamp)
                .Rod(in.At(x, shop.wall + out * 0.2f, 1 + 0.16f * float(i)),
                     in.At(x, shop.wall + out * 0.2f, 1.16f + 0.16f * float(i)), 0.11f, 0.11f, 9,
                     i == 8);
    for (float x : {shop.q.x1 - 1.6f, shop.q.x1 - 3.6f}) // those who wait
        in.Prop("Obj/ChairBenchPark", x, shop.front ? shop.zb + 0.7f : shop.za - 0.7f,
                shop.yaw + 180);
    in.Rug(shop.q.x1 - 4.4f, shop.zm - 0.4f, shop.q.x1 - 1, shop.zm + 1.6f, 0xd8584a, 0xf6ecd8);
    in.Plant(shop.q.x1 - 0.5f, shop.zm);
    for (float x : {shop.middle - 1.9f, shop.middle + 1.9f})
        in.s.Box(in.At(x - 0.11f, shop.wall + out * 0.2f - 0.11f),
                 in.At(x + 0.11f, shop.wall + out * 0.2f + 0.11f, 2.44f), Layer::Furniture);
}

// Builds the rails and their posts and leaves the goods to hang, which is called for every place
// along a rail, 0.24 apart. The rail is at 1.5, so what is hung should start a little below that,
// as Clothes does with 1.46.
void Rails(const Shop& shop, const std::function<void(float x, float z)>& hang) {
    In& in = shop.in;
    shop.Along(2.3f, 1.5f, [&](float x) {
        in.m.Ink(pal::kSteel, Surface::Satin)
            .Rod(in.At(x, shop.za + 0.2f, 1.5f), in.At(x, shop.zb - 0.2f, 1.5f), 0.02f, 0.02f, 6);
        // The posts set no ink and keep the steel of the rail, so they have to be drawn before
        // hang changes the colour.
        for (float z : {shop.za + 0.2f, shop.zb - 0.2f})
            in.m.Rod(in.At(x, z), in.At(x, z, 1.5f), 0.025f, 0.025f, 6);
        for (float z = shop.za + 0.35f; z < shop.zb - 0.3f; z += 0.24f) hang(x, z);
        in.s.Box(in.At(x - 0.3f, shop.za + 0.2f), in.At(x + 0.3f, shop.zb - 0.2f, 1.5f),
                 Layer::Furniture);
    });
    in.Box(shop.q.x1 - 0.03f, shop.zm - 0.5f, shop.q.x1 - 0.01f, shop.zm + 0.5f, 0.2f, 2, 0xcfeaf6,
           false, Surface::Gloss); // a mirror
}

void Clothes(const Shop& shop) {
    Rails(shop, [&](float x, float z) {
        shop.in.m.Add(Garment(shop.in.dice), Move(shop.in.At(x, z, 1.46f)));
    });
}

void ShoeShop(const Shop& shop) {
    In& in = shop.in;
    shop.Along(2.3f, 1.5f, [&](float x) {
        in.Rack(x - 0.36f, shop.za + 0.2f, x + 0.36f, shop.zb - 0.2f, 0.9f, 2, pal::kPaleWood);
    });
}

void Cinema(const Shop& shop) { // rows before a screen
    In& in = shop.in;
    const float out = shop.out;
    // Multiplying by out lets one test end the loop in both directions. With z from 0 to 10 and
    // the door towards +z, rows stand at 4.6, 5.95, 7.3 and 8.65, and the next, 10.0, is past the
    // limit of 9.3.
    for (float z = shop.wall + out * 4.6f;
         (z - (shop.front ? shop.zb + 0.8f : shop.za - 0.8f)) * out < 0; z += out * 1.35f)
        for (float x = shop.q.x0 + 1.4f; x < shop.q.x1 - 1; x += 0.64f) {
            // Leaves an aisle 0.9 to either side of the door through every row, and keeps the
            // till's strip free. Along is not used here because the seats have their own grid.
            if (std::abs(x - shop.door) < 0.9f || shop.IsAtTill(x)) continue;
            in.Box(x - 0.3f, z - 0.25f, x + 0.3f, z + 0.25f, 0, 0.44f, 0xb83a4a, true,
                   Surface::Satin);
            // The back of the seat is on the door side, since the audience looks at the wall with
            // the screen.
            in.Box(x - 0.3f, z + out * 0.2f - 0.06f, x + 0.3f, z + out * 0.2f + 0.06f, 0.44f, 1.0f,
                   0x9a2f3e, false, Surface::Satin);
            in.Seat(x, z, shop.yaw + 180, 0.44f);
        }
    // The folds are 0.22 apart and 0.28 thick at the foot, so they overlap and close into one
    // curtain. They begin 3.1 from the middle and leave the space between them to the showpiece.
    for (float s : kSides) // drapes
        for (int i = 0; i < 5; ++i)
            in.m.Ink(i % 2 ? 0xb8324a : 0xd0405a, Surface::Satin)
                .Rod(in.At(shop.middle + s * (3.1f + 0.22f * float(i)), shop.wall + out * 0.14f),
                     in.At(shop.middle + s * (3.1f + 0.22f * float(i)), shop.wall + out * 0.14f, 3),
                     0.14f, 0.12f, 6, false);
}

void Arcade(const Shop& shop) {
    In& in = shop.in;
    const float zm = shop.zm;
    // Two lines of machines, back to back about zm. Their boxes are 0.7 deep and 2.2 apart, which
    // leaves 1.5 between the backs.
    for (float z : {zm - 1.1f, zm + 1.1f})
        shop.Along(1.15f, 1.2f, [&](float x) {
            const Color c = in.dice.Pick({0xf0609au, 0x5a8fe0u, 0xffc23au, 0x6fcf8au, 0x9a6ae0u});
            // f points from the middle of the shop to the player. The upper case is set back by
            // it, the screen lies just before the case, and the knob is on the open ledge at the
            // player's side.
            const float f = z < zm ? -1.f : 1.f;
            in.Box(x - 0.36f, z - 0.35f, x + 0.36f, z + 0.35f, 0, 0.95f, c, true, Surface::Satin);
            in.Box(x - 0.36f, z - f * 0.05f, x + 0.36f, z - f * 0.35f, 0.95f, 1.75f, c, false,
                   Surface::Satin);
            in.Box(x - 0.28f, z - f * 0.03f, x + 0.28f, z - f * 0.05f, 1.02f, 1.5f,
                   in.dice.Pick({0x7fe0ffu, 0xffa0d0u, 0xb0ff9au}), false, Surface::Lamp);
            in.m.Ink(0xe5483a, Surface::Gloss)
                .Ball(in.At(x - 0.12f, z + f * 0.15f, 1.06f), {0.04f, 0.04f, 0.04f}, 7, 4);
        });
}

void Guitar(In& in, float x, float z) {
    in.m.Ink(in.dice.Pick({0xc8703au, 0xe5a04au, 0x9a3a34u, 0x3a3d48u}), Surface::Gloss)
        .Ball(in.At(x, z, 1.65f), {0.2f, 0.24f, 0.06f}, 10, 5);
    // The upper part of the body sets no ink, so it has the colour picked for the lower part.
    in.m.Ball(in.At(x, z, 1.95f), {0.15f, 0.17f, 0.06f}, 10, 5);
    in.m.Ink(pal::kDarkWood).Rod(in.At(x, z, 2.05f), in.At(x, z, 2.75f), 0.025f, 0.02f, 5);
}

void Instruments(const Shop& shop) {
    In& in = shop.in;
    const Rect& q = shop.q;
    const float zm = shop.zm;
    // Guitars go in pairs about the middle as far as the wall allows: in a shop 8 wide the limit
    // is 3.6, so 1.7 and 2.7 are used and 3.7 and 4.7 are not.
    for (float u : {1.7f, 2.7f, 3.7f, 4.7f})
        for (float s : kSides)
            if (u < q.Width() / 2 - 0.4f)
                Guitar(in, shop.middle + s * u, shop.wall + shop.out * 0.1f);
    shop.Along(3.6f, 1.8f, [&](float x) {
        in.Rug(x - 1, zm - 1.1f, x + 1, zm + 1.1f, 0x4a3a6a, 0xc8a8e0);
        Stand(in, DrumKit(in.dice.Pick({0xe5483au, 0x3f8fe0u, 0x35b0a0u})), x, zm, shop.yaw);
    });
    in.Box(q.x1 - 0.75f, zm - 0.8f, q.x1 - 0.05f, zm + 0.8f, 0, 1.15f, 0x2a2a34, true,
           Surface::Gloss);
    in.Box(q.x1 - 1.0f, zm - 0.75f, q.x1 - 0.75f, zm + 0.75f, 0.68f, 0.75f, 0xfffaf0, false);
}

void Bicycles(const Shop& shop) {
    In& in = shop.in;
    constexpr Color kPaint[] = {0xe5483a, 0x3f8fe0, 0x67b558, 0xf5c542, 0xf59bbb};
    shop.Along(0.95f, 1.4f, [&](float x) {
        // Turned 24 degrees from the door's direction, so the bicycles stand aslant at their close
        // step of 0.95.
        Put(in, Bicycle(in.dice.Pick(kPaint)), x, shop.zm, shop.yaw + 24);
        in.Box(x - 0.2f, shop.zm - 0.7f, x + 0.2f, shop.zm + 0.7f, 0.002f, 0.03f, 0x5a6274, false);
    });
    for (float s : kSides)
        for (float u : {1.5f, 2.6f})
            in.m.Add(BigWheel(), Move(in.At(shop.middle + s * u, shop.wall, 1.95f)) *
                                     Turn(shop.yaw) * Mat4::Scaling(Vec3{0.72f}));
}

// Shared by Bank and PostOffice. The glass is placed on a counter opposite the door, so a trade
// that uses this must keep Till::Behind.
void Benches(const Shop& shop, Color machine) { // where one waits, and a machine that helps
    In& in = shop.in;
    const Rect& q = shop.q;
    const float zm = shop.zm;
    for (float x = q.x0 + 1.2f; x < q.x1 - 1.4f; x += 3.2f)
        in.Prop("Obj/ChairBenchPark", x + 0.4f, shop.front ? shop.zb - 0.2f : shop.za + 0.2f,
                shop.yaw + 180);
    in.Box(q.x0 + 0.05f, zm - 0.7f, q.x0 + 0.7f, zm + 0.7f, 0, 1.6f, machine, true, Surface::Satin);
    in.Box(q.x0 + 0.7f, zm - 0.4f, q.x0 + 0.72f, zm + 0.4f, 1.0f, 1.4f, 0x9fe0ff, false,
           Surface::Lamp);
    in.Plant(q.x1 - 0.5f, zm);
    // Panes are 0.9 wide and 1.1 apart, so gaps of 0.2 stay between them. They reach 1.55 from the
    // middle, just inside the counter's 1.6, and go into the glass mesh instead of in.m.
    for (float u : {-1.1f, 0.f, 1.1f}) // glass between customers and clerks
        in.c.mesh[Glass]
            .Ink(pal::kGlass)
            .Box(in.At(shop.middle + u - 0.45f, shop.wall + shop.out * 2.38f, 0.99f),
                 in.At(shop.middle + u + 0.45f, shop.wall + shop.out * 2.38f + 0.03f, 1.5f));
}

void Bank(const Shop& shop) { // with safes beside the vault
    Benches(shop, 0x2f6f5a);
    for (float s : kSides)
        for (float u : {2.7f, 5.1f})
            StandAt(shop.in, Lockers(5, 4, 0xb9c8c0), shop.back, shop.middle + s * u);
}
void PostOffice(const Shop& shop) { // with letter boxes for rent
    In& in = shop.in;
    const Rect& q = shop.q;
    Benches(shop, 0xe0402e);
    in.Rug(shop.middle - 2.6f, shop.zm - 0.9f, shop.middle + 2.6f, shop.zm + 0.9f, 0xd8503e,
           0xf6e2c8);
    // Middle() is a point on the plan, so its y is the room's z.
    for (const float along : {-1.3f, 1.3f})
        StandAt(in, Lockers(5, 4, 0xe8b48a), East, q.Middle().y + along);
    in.Poster(Sign::Posters, West, q.Middle().y + 2, 1.3f, 0.8f);
}

void Laundry(const Shop& shop) {
    In& in = shop.in;
    const Rect& q = shop.q;
    const float rail = shop.wall + shop.out * 0.3f;
    for (float x = q.x0 + 1; x < q.x1 - 0.8f; x += 0.8f) {
        // Keeps the middle free for the counter, which reaches 1.6 to each side, and for the
        // showpiece above it.
        if (std::abs(x - shop.middle) < 2.2f) continue;
        in.Prop("Obj/WashingMachineA", x, shop.wall + shop.out * 0.4f, shop.yaw + 180);
        const Color cloth = in.dice.Pick({0xfdfbf5u, 0x9fc8f0u, 0xffe0a0u, 0xf7c0d0u, 0xcfeadbu});
        in.Box(x - 0.25f, rail - 0.04f, x + 0.25f, rail + 0.04f, 1.75f, 2.55f, cloth, false);
        // The sleeves are a little thinner than the body, 0.035 against 0.04, and end at 2.54
        // against 2.55, so where they overlap no two faces lie in the same plane.
        for (float s : kSides)
            in.Box(x + s * 0.32f - 0.08f, rail - 0.035f, x + s * 0.32f + 0.08f, rail + 0.035f, 2.1f,
                   2.54f, cloth, false);
    }
    in.m.Ink(pal::kSteel, Surface::Gloss)
        .Rod(in.At(q.x0 + 0.4f, rail, 2.6f), in.At(q.x1 - 0.4f, rail, 2.6f), 0.02f, 0.02f, 5);
    shop.Along(4.2f, 1.6f, [&](float x) { in.Prop("Obj/ChairBenchPark", x, shop.zm, 0); });
    in.Shelf(East, shop.za, shop.zb, 0.4f, 1.8f, 4, pal::kWhite);
}

// Tables for two, each with a lamp over it. tall is the lamp's half height: 0.15 makes it slightly
// flat, and the noodle shop's 0.26 a long lantern.
void Tables(const Shop& shop, Color wood, Color cushion, Color lamp, float tall = 0.15f) {
    In& in = shop.in;
    const float z = shop.zm + 0.1f;
    shop.Along(2.9f, 1.3f, [&](float x) {
        in.Table(x, z, 0.45f, wood, 2, 90, cushion);
        in.m.Ink(lamp, Surface::Lamp).Ball(in.At(x, z, kAboveEyes), {0.18f, tall, 0.18f}, 9, 6);
        // Heights are counted from the floor, so the ceiling is y1 - y0. The cord starts 0.1 above
        // the lamp's middle, inside it, so no gap shows.
        in.m.Ink(0x3a3434).Rod(in.At(x, z, kAboveEyes + 0.1f), in.At(x, z, in.r.y1 - in.r.y0),
                               0.012f, 0.012f, 4, false);
    });
}

void Stools(const Shop& shop, Color seat) { // at the counter, beside the till
    // The till takes 0.95 to 1.35 on one side of the counter, and that side changes with the way
    // the shop looks. Shifting by out * 0.28 moves the stools away from it: with out 1 the last
    // one is at 0.99 - 0.28 = 0.71. This needs a counter opposite the door.
    const float middle = shop.middle - shop.out * 0.28f;
    for (const float x : {-0.99f, -0.33f, 0.33f, 0.99f})
        shop.in.Stool(middle + x, shop.wall + shop.out * 3.36f, shop.yaw + 180, 0.55f, seat);
}

void CoffeeHouse(const Shop& shop) {
    Stools(shop, 0xb8694a);
    Tables(shop, pal::kWood, 0x8a5a3a, 0xffe0a8);
    shop.in.Poster(Sign::Menu, West, shop.zm, 1.3f, 0.7f);
}
void TeaHouse(const Shop& shop) { Tables(shop, 0x8f9f5a, 0x6f9f5a, 0xffe0a8); }
void Grill(const Shop& shop) {
    Tables(shop, pal::kWood, 0xd8402e, 0xffe0a8);
    for (float s : kSides) Hang(shop.in, MenuTablets(9), shop.back, shop.middle + s * 3.4f, 1.95f);
}
void NoodleShop(const Shop& shop) {
    Stools(shop, 0xd8402e);
    Tables(shop, pal::kWood, 0xd8402e, 0xf05a3c, 0.26f);
    // Same step, clearance and z as in Tables, so that each pot lands on a table. Change them
    // together.
    shop.Along(2.9f, 1.3f, [&](float x) {
        shop.in.Prop("Obj/KitchenNabe", x, shop.zm + 0.1f, 0, true, 0.72f);
    });
    for (float s : kSides) Hang(shop.in, MenuTablets(9), shop.back, shop.middle + s * 2.9f, 1.95f);
}

void Racks(const Shop& shop) {
    In& in = shop.in;
    in.Shelf(West, shop.za, shop.zb, 0.4f, 1.7f, 4);
    in.Shelf(East, shop.za, shop.zb, 0.4f, 1.7f, 4);
    shop.Along(2.7f, 1.5f, [&](float x) {
        in.Rack(x - 0.36f, shop.za + 0.4f, x + 0.36f, shop.zb - 0.3f, 1.3f, 3);
    });
}

// One row for each trade, read by Trade and Counter. The fields with defaults come last, so a row
// that sets till has to write out clerk, up and note before it.
constexpr struct TradeOf {
    // The house's id without its "shop_" in front. Each name occurs once.
    const char* shop;
    Color counter, shelf;
    int rows; // of the shelf behind the counter; 0: none
    // Called without a test, as is furnish, so every row must give both.
    Mesh (*showpiece)();
    void (*furnish)(const Shop&);
    // Null for no sign, as in the two rows that name a clerk.
    const char* hours; // on the counter
    // When null, Counter passes the room's own id instead.
    const char* clerk = nullptr;
    // The height given to Hang. The default, 1.82, clears the shelf behind the counter, which is
    // 1.7 high; rows that go lower have no such shelf.
    float up = 1.82f; // of the showpiece
    const char* note = nullptr;
    Till till = Till::Behind;
} kTrades[] = {
    {"yaoya", 0x8fb07a, 0xc8935c, 3, BigCarrot, Greengrocer, "9-18"},
    {"niku", 0xd8e4ea, 0xf4f6f8, 3, BigHam, Butcher, "9-18"},
    {"hana", 0xf2c4d0, 0, 0, BigFlower, Florist, "10-19", nullptr, 2.05f},
    {"hon", 0x7a5038, 0x9a6a44, 4, BigBook, Racks, "10-19", nullptr, 1.82f, nullptr, Till::West},
    {"pan", 0xd9a066, 0xe8c593, 3, BigLoaf, Baker, nullptr, "Clerks[1]"},
    {"cha", 0x8f9f5a, 0x7a5038, 4, BigTeapot, TeaHouse, "9-18"},
    {"omocha", 0xffd76a, 0xff9ab8, 3, BigBear, ToyShop, "10-19", nullptr, 1.82f, nullptr,
     Till::East},
    {"shashin", 0x4a5268, 0, 0, BigCamera, PhotoStudio, "10-19", nullptr, 1.9f},
    {"tokoya", 0xfdfbf5, 0, 0, BigScissors, Barber, "10-19", nullptr, 1.5f, nullptr, Till::West},
    {"kanamono", 0x5a6274, 0x8a94a4, 4, BigSaw, Racks, "9-18"},
    {"fuku", 0x9fd0d8, 0xfdfbf5, 4, BigShirt, Clothes, "10-19", nullptr, 1.82f, nullptr,
     Till::East},
    {"kusuri", 0x8fd0b8, 0xfdfbf5, 4, GreenCross, Racks, nullptr, "Clerks[0]"},
    {"eiga", 0x7a2f4a, 0, 0, FilmScene, Cinema, "11-21", nullptr, 1.25f, nullptr, Till::East},
    {"ramen", 0xb83a2e, 0x7a5038, 3, BigNoodles, NoodleShop, "11-21"},
    {"okonomi", 0x7a4a34, 0x5a3f2c, 3, BigPancake, Grill, "11-21"},
    {"bunbogu", 0x7fb8e0, 0xfdfbf5, 4, BigPencil, Racks, "9-18", nullptr, 1.82f, nullptr,
     Till::West},
    {"gakki", 0x9a6ac8, 0x7a5038, 3, BigNotes, Instruments, "10-19"},
    {"game", 0x4a3f9a, 0x9a6ae0, 3, PixelHeart, Arcade, "10-19", nullptr, 1.82f, "self"},
    {"kutsu", 0xe8b890, 0xe8c593, 4, BigShoe, ShoeShop, "10-19", nullptr, 1.82f, nullptr,
     Till::East},
    {"jitensha", 0x6f9fd0, 0x9fb0c0, 3, BigWheel, Bicycles, "9-18", nullptr, 1.82f, nullptr,
     Till::West},
    {"kissa", 0x6a4530, 0x7a5038, 3, CoffeeMill, CoffeeHouse, "9-18"},
    {"ginko", 0x2f6f5a, 0, 0, VaultDoor, Bank, "9-15", nullptr, 0.02f},
    {"yubin", 0xd8503e, 0xe2bd8a, 3, BigLetter, PostOffice, "9-15"},
    {"sento2", 0x9fc8f0, 0, 0, WhiteBear, Laundry, "10-19", nullptr, 1.3f, "self"},
};

// Builds the counter from the one point and direction that TillPlace gives, so the same numbers
// serve all three places of the till.
void Counter(const Shop& shop, const TradeOf& trade) {
    In& in = shop.in;
    const auto [front, yaw] = shop.TillPlace();
    // Opposite corners of a counter 3.2 long and 0.6 deep, reaching back from its front. Turning
    // can swap them or exchange length and depth, at yaw 90 the depth runs along x, so the smaller
    // and larger values are sorted out below.
    const Vec3 a = Away(front, yaw, 0, -1.6f), b = Away(front, yaw, -0.6f, 1.6f);
    in.Counter(std::min(a.x, b.x), std::min(a.z, b.z), std::max(a.x, b.x), std::max(a.z, b.z),
               trade.counter, pal::kWhite, trade.clerk ? trade.clerk : in.r.id.c_str(), yaw);
    // In this frame z = 0 is the counter's front and the clerk's side is negative. The panels
    // stand out by 0.015, and the till and the signs lie behind the front, on top.
    const Local face(in.m, Move(front) * Turn(yaw));
    for (float x : {-1.05f, 0.f, 1.05f})
        in.m.Ink(Lighter(trade.counter, 0.35f))
            .Box({x - 0.45f, 0.14f, 0}, {x + 0.45f, 0.82f, 0.015f}, kNoBack);
    in.m.Ink(0x4a5268, Surface::Satin) // the till
        .Box({0.95f, 0.985f, -0.45f}, {1.35f, 1.12f, -0.12f}, kNoBottom);
    in.m.Box({1, 1.12f, -0.26f}, {1.3f, 1.34f, -0.2f});
    if (trade.note) PutWords(in.m, trade.note, {-0.95f, 1.24f, -0.1f}, 0, 0.2f, 0.03f);
    if (trade.hours) PutWords(in.m, trade.hours, {-0.95f, 1.02f, -0.52f}, 0, 0.14f, 0.03f);
}

} // namespace

// Furnishes the room if its house is one of the trades, and does nothing for other ids. The Shop
// is made only after the name fits, so just these houses need an entrance. Counter, showpiece and
// back shelf come from the table's values, then furnish adds what is the trade's own. As names are
// unique, running on after a match finds no second one.
void Trade(In& in) {
    for (const TradeOf& trade : kTrades) {
        if (in.h.id != std::string("shop_") + trade.shop) continue;
        const Shop shop{in, trade.till};
        Counter(shop, trade);
        Hang(in, trade.showpiece(), shop.back, shop.middle, trade.up);
        if (trade.rows) shop.BackShelf(1.7f, trade.rows, trade.shelf);
        trade.furnish(shop);
    }
}

} // namespace art::town
