// Shops of the street where one is served, or passes the time.
#include "art/town/premises/street/Shop.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::street {

namespace {

// Furnishes the shops where customers sit, wait or use a machine: studio, barber, cinema, arcade,
// bank, post office and laundry. Inside in Shop.cpp calls one of the trade functions once the
// counter and the showpiece stand, and that function lays out its pieces with the helpers here.
// Depths mostly go through FromBack and FromDoor, which turn with the shop, while some x positions
// count from the western or eastern wall whichever way the shop faces. BarberChair and CinemaSeat
// also register a Seat that looks at the back wall, since shop.yaw points from the back to the
// door and 180 is added.
void Backdrop(const Shop& shop, float x) { // blue, and down to the floor before it
    const float wall = shop.FromBack(0.05f), cloth = shop.FromBack(0.1f);
    shop.in.Box(x - 1.8f, wall, x + 1.8f, cloth, 0.2f, 2.7f, 0x9fc4e8, false);
    shop.in.Box(x - 1.8f, cloth, x + 1.8f, shop.FromBack(1.6f), 0.002f, 0.014f, 0x8fb4d8, false);
}

void CameraOnTripod(In& in, float x, float z) {
    for (int i = 0; i < 3; ++i) {
        // 2.1 radians is about a third of a full turn (2.094), so the legs spread evenly at 0, 2.1
        // and 4.2. They meet at 1.2 m, where the camera's box begins.
        const float turn = 2.1f * float(i);
        in.m.Ink(0x3a3d48).Rod(in.At(x, z, 1.2f),
                               in.At(x + 0.4f * std::cos(turn), z + 0.4f * std::sin(turn)), 0.02f,
                               0.015f, 5);
    }
    in.Box(x - 0.14f, z - 0.1f, x + 0.14f, z + 0.1f, 1.2f, 1.44f, 0x2c3145, false);
    in.Solid(x - 0.3f, z - 0.3f, x + 0.3f, z + 0.3f, 0, 1.4f);
}

void StudioLamp(In& in, float x, float z) {
    in.m.Ink(pal::kWhite, Surface::Lamp).Ball(in.At(x, z, 2.1f), {0.3f, 0.3f, 0.14f}, 10, 5);
    // The pole ends at 1.9 m, inside the lamp, whose lowest point is 2.1 - 0.3 = 1.8 m, so no gap
    // shows between them.
    in.m.Ink(0x3a3d48).Rod(in.At(x, z), in.At(x, z, 1.9f), 0.02f, 0.02f, 5);
}

void BarberChair(const Shop& shop, float x) { // looks into the mirror
    In& in = shop.in;
    // The backrest is further from the back wall than the seat, because whoever sits here faces
    // that wall. Both depths go through FromBack, and the boxes reach equally far to both sides of
    // them, so their corners stay in order whichever way the shop faces.
    const float z = shop.FromBack(1.5f), rest = shop.FromBack(1.72f);
    in.m.Ink(pal::kSteel, Surface::Gloss).Rod(in.At(x, z), in.At(x, z, 0.45f), 0.22f, 0.1f, 10);
    in.m.Ink(0xb83a3a, Surface::Satin)
        .RoundBox(in.At(x - 0.32f, z - 0.3f, 0.45f), in.At(x + 0.32f, z + 0.3f, 0.62f), 0.05f);
    in.m.RoundBox(in.At(x - 0.3f, rest - 0.07f, 0.62f), in.At(x + 0.3f, rest + 0.07f, 1.35f),
                  0.05f);
    in.Solid(x - 0.32f, z - 0.3f, x + 0.32f, z + 0.3f, 0, 1.2f);
    in.Seat(x, z, shop.yaw + 180, 0.62f);
}

void BarberMirror(const Shop& shop, float x) { // over a ledge with bottles
    In& in = shop.in;
    // While this object lives, the mesh takes coordinates relative to the wall: x along it, y up,
    // z out into the room. It needs its name, as an unnamed one would end with the statement.
    const Local wall(in.m, in.OnWall(shop.back, x, 0));
    in.m.Ink(pal::kDarkWood).Box({-0.65f, 1, 0.02f}, {0.65f, 2.2f, 0.05f}, kNoBack);
    // The glass spans -0.58 to 0.58 across and 1.07 to 2.13 up. It lies at 0.055, 5 mm before the
    // frame's front at 0.05, or the two would share a plane.
    Sheet(in.m.Ink(0xcfeaf6, Surface::Gloss), -0.58f, 1.07f, 1.16f, 1.06f, 0.055f);
    in.m.Ink(pal::kWhite, Surface::Satin).Box({-0.7f, 0.82f, 0.02f}, {0.7f, 0.88f, 0.3f});
    // Nested in the wall's frame: 0.88 is the top of the ledge just drawn, so the bottles stand on
    // it.
    const Local ledge(in.m, Move({0, 0.88f, 0.04f}));
    Row bottles{in.m, in.dice, 1.2f, 0.24f, 0.22f};
    wares::Bottles(bottles);
}

void StripedPole(const Shop& shop, float x) {
    constexpr Color kStripes[] = {0xe0402e, pal::kWhite, 0x3f6fc8};
    constexpr int kCount = 9;
    constexpr float kHigh = 0.16f, kThick = 0.11f;
    In& in = shop.in;
    const float z = shop.FromBack(0.2f);
    for (int i = 0; i < kCount; ++i) {
        const float up = 1 + kHigh * float(i);
        // The colours repeat every three pieces. Only the topmost piece passes true at the end,
        // being the one whose upper end no other piece covers. Nine pieces of 0.16 m reach from 1
        // to 2.44 m.
        in.m.Ink(kStripes[i % 3], Surface::Lamp)
            .Rod(in.At(x, z, up), in.At(x, z, up + kHigh), kThick, kThick, 9, i == kCount - 1);
    }
    in.Solid(x - kThick, z - kThick, x + kThick, z + kThick, 0, 1 + kHigh * float(kCount));
}

void WaitingCorner(const Shop& shop) {
    In& in = shop.in;
    const float east = in.floor.x1, z = shop.middle.y;
    // The benches count from the eastern wall, which is free because the barber's row in Shops.cpp
    // puts the till at the western one.
    for (const float x : {east - 1.6f, east - 3.6f})
        in.Prop("Obj/ChairBenchPark", x, shop.FromDoor(0.8f), shop.yaw + 180);
    in.Rug(east - 4.4f, z - 0.4f, east - 1, z + 1.6f, 0xd8584a, 0xf6ecd8);
    in.Plant(east - 0.5f, z);
}

void CinemaSeat(const Shop& shop, float x, float fromScreen) {
    In& in = shop.in;
    const float z = shop.FromBack(fromScreen), rest = shop.FromBack(fromScreen + 0.2f);
    in.Box(x - 0.3f, z - 0.25f, x + 0.3f, z + 0.25f, 0, 0.44f, pal::kVelvet, true, Surface::Satin);
    in.Box(x - 0.3f, rest - 0.06f, x + 0.3f, rest + 0.06f, 0.44f, 1, 0x9a2f3e, false,
           Surface::Satin);
    in.Seat(x, z, shop.yaw + 180, 0.44f);
}

void Drapes(const Shop& shop, float side) { // beside the screen
    In& in = shop.in;
    const float z = shop.FromBack(0.14f);
    for (int i = 0; i < 5; ++i) {
        // The folds are 0.22 m apart but up to 0.28 m thick, so neighbours overlap and the cloth
        // has no gaps. They run from 3.1 to 3.98 m beside the middle.
        const float x = shop.middle.x + side * (3.1f + 0.22f * float(i));
        in.m.Ink(i % 2 ? 0xb8324a : 0xd0405a, Surface::Satin)
            .Rod(in.At(x, z), in.At(x, z, 3), 0.14f, 0.12f, 6, false);
    }
}

// Its screen looks along z: 1 or -1.
void GameMachine(In& in, float x, float z, float front) {
    const Color color = in.dice.Pick({0xf0609au, 0x5a8fe0u, 0xffc23au, 0x6fcf8au, 0x9a6ae0u});
    const Color picture = in.dice.Pick({0x7fe0ffu, 0xffa0d0u, 0xb0ff9au});
    in.Box(x - 0.36f, z - 0.35f, x + 0.36f, z + 0.35f, 0, 0.95f, color, true, Surface::Satin);
    // Multiplying by front mirrors the depth. With front = 1 the upper casing fills z - 0.35 to z
    // - 0.05, the picture lies just before it up to z - 0.03, and the red ball sits at z + 0.15
    // over the lower casing.
    in.Box(x - 0.36f, z - front * 0.05f, x + 0.36f, z - front * 0.35f, 0.95f, 1.75f, color, true,
           Surface::Satin);
    in.Box(x - 0.28f, z - front * 0.03f, x + 0.28f, z - front * 0.05f, 1.02f, 1.5f, picture, false,
           Surface::Lamp);
    in.m.Ink(0xe5483a, Surface::Gloss)
        .Ball(in.At(x - 0.12f, z + front * 0.15f, 1.06f), Vec3{0.04f}, 7, 4);
}

void Office(const Shop& shop, Color machine) { // where one waits, and a machine that helps
    In& in = shop.in;
    const float z = shop.middle.y;
    // With the eastern wall at 10 the benches stand at about 1.6, 4.8 and 8. kHair moves them just
    // off the round figures.
    for (float x = 1.6f - kHair; x < in.floor.x1 - 1; x += 3.2f)
        in.Prop("Obj/ChairBenchPark", x, shop.FromDoor(1.7f), shop.yaw + 180);
    in.Box(0.05f, z - 0.7f, 0.7f, z + 0.7f, 0, 1.6f, machine, true, Surface::Satin);
    in.Box(0.7f, z - 0.4f, 0.72f, z + 0.4f, 1, 1.4f, 0x9fe0ff, false, Surface::Lamp);
    in.Plant(in.floor.x1 - 0.5f, z);
    // Fits a till at the back wall, which both the bank and the post office have. That counter
    // reaches from about 2.1 to 2.7 m from the back, so the panes stand on it. The outer ones end
    // at 1.1 + 0.45 = 1.55 m, within the counter's half width of 1.6.
    const float glass = shop.FromBack(2.365f); // between customers and clerks
    for (const float aside : {-1.1f, 0.f, 1.1f}) {
        const float x = shop.middle.x + aside;
        in.GlassBox(x - 0.45f, glass - 0.015f, x + 0.45f, glass + 0.015f, 0.99f, 1.5f);
    }
}

// Washing hangs the clothes at this depth and Laundry lays its rod there; sharing the figure keeps
// them in line.
constexpr float kRail = 0.3f; // from the wall

void Washing(const Shop& shop, float x) { // hangs over its machine
    In& in = shop.in;
    const float z = shop.FromBack(kRail);
    const Color cloth = in.dice.Pick({0xfdfbf5u, 0x9fc8f0u, 0xffe0a0u, 0xf7c0d0u, 0xcfeadbu});
    in.Box(x - 0.25f, z - 0.04f, x + 0.25f, z + 0.04f, 1.75f, 2.55f, cloth, false);
    // The sleeves reach 1 cm into the body. Being slightly thinner and lower at the top, they
    // share no face with it there.
    for (const float sleeve : {x - 0.32f, x + 0.32f})
        in.Box(sleeve - 0.08f, z - 0.035f, sleeve + 0.08f, z + 0.035f, 2.1f, 2.54f, cloth, false);
    // No view slips in behind it.
    in.site.BlockBefore(in.At(x, shop.FromBack(0), 1.75f), shop.yaw, 0.8f, 0.85f, kRail + 0.04f);
}

} // namespace

void PhotoStudio(const Shop& shop) {
    In& in = shop.in;
    const float x = 2.8f; // of whoever has their picture taken
    Backdrop(shop, x);
    CameraOnTripod(in, x, shop.middle.y);
    for (const float lamp : {x - 2, x + 1.6f}) StudioLamp(in, lamp, shop.FromBack(1.7f));
    // The studio's row in Shops.cpp asks for no rows, so Inside builds no shelf. This one starts
    // 0.5 m past the backdrop's edge at x + 1.8.
    in.Shelf(shop.back, x + 2.3f, in.floor.x1 - 0.4f, 0.36f, 1.65f, 4, pal::kDarkWood);
    for (int i = 0; i < 5; ++i)
        in.Picture(East, shop.floor.z0 + float(i), i % 2 ? 1.5f : 1.3f, i % 2 ? 0.45f : 0.7f, 0.6f);
}

void Barber(const Shop& shop) {
    for (const float x : shop.Places(2.4f, 1.5f)) {
        BarberChair(shop, x);
        BarberMirror(shop, x);
    }
    for (const float aside : {-1.9f, 1.9f}) StripedPole(shop, shop.middle.x + aside);
    WaitingCorner(shop);
}

void Cinema(const Shop& shop) {
    const Rect& q = shop.in.floor;
    // Rows count from the back wall, where the screen hangs. In a room 10 m deep they lie at about
    // 4.6, 5.95, 7.3 and 8.65. IsFree leaves an aisle in line with the door and the space around
    // the till.
    for (float row = 4.6f + kHair; row < q.Depth() - 0.7f; row += 1.35f)
        for (float x = q.x0 + 1.4f; x < q.x1 - 1; x += 0.64f)
            if (shop.IsFree(x, 0.9f)) CinemaSeat(shop, x, row);
    for (const float side : kSides) Drapes(shop, side);
}

void Arcade(const Shop& shop) { // two rows, back to back
    for (const float front : kSides)
        for (const float x : shop.Places(1.15f, 1.2f))
            GameMachine(shop.in, x, shop.middle.y + front * 1.1f, front);
}

void Bank(const Shop& shop) { // with safes beside the vault
    Office(shop, 0x2f6f5a);
    for (const float aside : {-2.7f, -5.1f, 2.7f, 5.1f})
        StandAt(shop.in, Lockers(5, 4, 0xb9c8c0), shop.back, shop.middle.x + aside);
}

void PostOffice(const Shop& shop) { // with letter boxes for rent
    In& in = shop.in;
    const auto [x, z] = shop.middle;
    // The middle of the whole room, unlike z, which is the middle of the floor between counter and
    // door.
    const float middle = in.floor.Middle().y;
    Office(shop, 0xe0402e);
    in.Rug(x - 2.6f, z - 0.9f, x + 2.6f, z + 0.9f, 0xd8503e, 0xf6e2c8);
    for (const float aside : {-1.3f, 1.3f})
        StandAt(in, Lockers(5, 4, 0xe8b48a), East, middle + aside);
    in.Poster(Sign::Posters, West, middle + 2, 1.3f, 0.8f);
}

void Laundry(const Shop& shop) {
    In& in = shop.in;
    const float rail = shop.FromBack(kRail);
    for (float x = in.floor.x0 + 1; x < in.floor.x1 - 0.8f; x += 0.8f) {
        // The counter is about 1.6 m wide to each side; the rest is room for a machine. In a room
        // 10 m wide, machines stand at 1, 1.8, 2.6, 7.4, 8.2 and 9.
        if (std::abs(x - shop.middle.x) < 2.2f) continue; // the counter
        in.Prop("Obj/WashingMachineA", x, shop.FromBack(0.4f), shop.yaw + 180);
        Washing(shop, x);
    }
    in.m.Ink(pal::kSteel, Surface::Gloss)
        .Rod(in.At(in.floor.x0 + 0.4f, rail, 2.6f), in.At(in.floor.x1 - 0.4f, rail, 2.6f), 0.02f,
             0.02f, 5);
    for (const float x : shop.Places(4.2f, 1.6f)) in.Prop("Obj/ChairBenchPark", x, shop.middle.y);
    in.Shelf(East, shop.floor.z0, shop.floor.z1, 0.4f, 1.8f, 4, pal::kWhite);
}

} // namespace art::town::street
