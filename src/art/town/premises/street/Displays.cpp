// What a shop puts out beside its door to say what it sells.
#include "art/town/premises/street/Shop.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::street {

namespace {

constexpr float kTop = 0.16f; // so high are a stall's trays

// Two steps of trays, each filled by the given hand.
void Stall(Mesh& m, auto fill) {
    // Here x is the height of the trays' tops and y their distance from the wall, so the step at
    // the back is the higher one. Its wood ends at 0.85 - 0.16 = 0.69, where its trays begin.
    for (const Vec2 step : {Vec2{0.85f, 0.28f}, {0.55f, 0.68f}}) {
        m.Ink(pal::kDarkWood)
            .Box({-0.9f, 0, step.y - 0.17f}, {0.9f, step.x - kTop, step.y + 0.17f}, kNoBottom);
        for (const float x : {-0.62f, 0.f, 0.62f}) {
            const Vec3 top{x, step.x, step.y};
            m.Ink(pal::kPaleWood).Box(top - Vec3{0.29f, kTop, 0.19f}, top + Vec3{0.29f, 0, 0.19f});
            // Runs once for each of the six trays, with the middle of its top, so dice rolled
            // inside fill are rolled anew for each tray.
            fill(top);
        }
    }
}

void Heap(Mesh& m, Vec3 top, Color color, Vec3 size) {
    // Three by two balls. Their middles are only 0.04 above the tray, so their lower parts sink
    // into it and the heap looks full.
    for (const float x : {-0.18f, 0.f, 0.18f})
        for (const float z : {-0.09f, 0.09f})
            m.Ink(color, Surface::Satin).Ball(top + Vec3{x, 0.04f, z}, size, 5, 3);
}

void CapsuleMachine(Pitch& at, float x) {
    Mesh& m = at.m;
    m.Ink(at.dice.Pick(kBright), Surface::Gloss)
        .RoundBox({x - 0.24f, 0, 0.15f}, {x + 0.24f, 0.8f, 0.63f}, 0.04f);
    m.Ink(pal::kSteel, Surface::Gloss).Rod({x, 0.55f, 0.62f}, {x, 0.55f, 0.67f}, 0.09f, 0.09f, 8);
    m.Ink(0xe4f4fc, Surface::Gloss).Ball({x, 1.02f, 0.39f}, Vec3{0.25f}, 8, 5);
    // The capsules' middles are 0.19 from the globe's axis and they measure 0.075, so they reach
    // 0.265 and break through the globe's 0.25. Further in they would be hidden.
    for (const float yaw : {-50.f, 0.f, 50.f})
        m.Ink(at.dice.Pick(kBright), Surface::Gloss)
            .Ball(Away({x, at.dice.Between(0.92f, 1.1f), 0.39f}, yaw, 0.19f), Vec3{0.075f}, 5, 3);
}

void Slate(Pitch& at, float yaw) { // leans on its twin
    Mesh& m = at.m;
    // The origin is the top edge, which both slates share. Tilted by 12 degrees, a board of 1.07
    // reaches down by about 1.05, just to the ground.
    const Local leaning(m, Move({0, 1.05f, 0.5f}) * Turn(yaw) * Euler({-12, 0, 0}));
    m.Ink(pal::kWood).Box({-0.32f, -1.07f, 0}, {0.32f, 0, 0.03f});
    m.Ink(0x35504a).Box({-0.27f, -0.8f, 0.03f}, {0.27f, -0.05f, 0.04f}, kNoBack);
    // Five lines, from -0.2 down to -0.72, which start together at the left and end raggedly.
    for (float y = -0.2f; y > -0.75f; y -= 0.13f)
        m.Ink(Lighter(at.dice.Pick(kBright), 0.6f), Surface::Ink)
            .Box({-0.2f, y, 0.04f}, {at.dice.Between(0, 0.2f), y + 0.04f, 0.046f}, kNoBack);
}

} // namespace

void Fruit(Pitch& at) {
    Stall(at.m, [&](Vec3 top) {
        Heap(at.m, top, at.dice.Pick({0xe5483au, 0xff9a2eu, 0x8fd05au, 0xffe04au, 0x7a4a9au}),
             Vec3{0.095f});
    });
}

void Loaves(Pitch& at) {
    Stall(at.m, [&](Vec3 top) {
        Heap(at.m, top, at.dice.Pick({0xd99a52u, 0xeec27au, 0xb87440u}), {0.08f, 0.06f, 0.1f});
    });
}

void Packets(Pitch& at) {
    Stall(at.m, [&](Vec3 top) {
        // Four packets, at -0.26, -0.13, 0 and 0.13; each is 0.11 wide, which leaves a gap of
        // 0.02.
        for (float x = -0.26f; x < 0.2f; x += 0.13f)
            at.m.Ink(Lighter(at.dice.Pick(kBright), 0.2f))
                .Box(top + Vec3{x, 0, -0.12f},
                     top + Vec3{x + 0.11f, at.dice.Between(0.12f, 0.24f), 0.1f}, kNoBottom);
    });
}

void Bouquets(Pitch& at) {
    Stall(at.m, [&](Vec3 top) {
        // Leaves widen upwards from 0.1 to 0.2, and the blossoms are heaped just above their rim.
        at.m.Ink(pal::kLeaf).Rod(top, top + Vec3{0, 0.3f, 0}, 0.1f, 0.2f, 6);
        Heap(at.m, top + Vec3{0, 0.32f, 0},
             at.dice.Pick({0xe5483au, 0xffc23au, 0xf59bbbu, 0xb88ae8u, 0xfdfbf5u}), Vec3{0.1f});
    });
}

void TeaBench(Pitch& at) {
    Mesh& m = at.m;
    m.Ink(0xd8402e).Box({-0.9f, 0.3f, 0.2f}, {0.9f, 0.45f, 0.8f});
    for (const float x : {-0.8f, 0.7f})
        m.Ink(pal::kDarkWood).Box({x, 0, 0.25f}, {x + 0.1f, 0.3f, 0.75f});
    for (const float x : {-0.4f, 0.3f})
        m.Ink(0x6b9c5a, Surface::Gloss).Rod({x, 0.45f, 0.5f}, {x, 0.53f, 0.5f}, 0.04f, 0.055f, 7);
}

void CapsuleToys(Pitch& at) {
    for (const float x : {-0.6f, 0.f, 0.6f}) CapsuleMachine(at, x);
}

void ClothesRail(Pitch& at) {
    constexpr Vec3 kRail[] = {
        {-0.85f, 0, 0.45f}, {-0.85f, 1.45f, 0.45f}, {0.85f, 1.45f, 0.45f}, {0.85f, 0, 0.45f}};
    for (size_t i = 0; i < 3; ++i)
        at.m.Ink(pal::kSteel, Surface::Gloss).Rod(kRail[i], kRail[i + 1], 0.02f, 0.02f, 5);
    // Nine garments, the last at 0.66. Their tops are level, just under the middle of the rail at
    // 1.45, while the hems hang at different heights.
    for (float x = -0.7f; x < 0.7f; x += 0.17f)
        at.m.Ink(Lighter(at.dice.Pick(kBright), 0.25f))
            .Box({x, at.dice.Between(0.5f, 0.8f), 0.22f}, {x + 0.07f, 1.44f, 0.68f});
}

void ParkedBicycle(Pitch& at) {
    const Local along(at.m, Move({0, -0.01f, 0.45f}) * Turn(90));
    at.m.Add(Bicycle(at.dice.Pick(kBright)));
}

void MenuBoard(Pitch& at) {
    // Whoever puts the piece out reads wide and high once it is drawn, and sizes the obstacle by
    // them, so a slim piece sets its own width.
    at.wide = 0.5f;
    for (const float yaw : {-90.f, 90.f}) Slate(at, yaw);
}

void BarberPole(Pitch& at) {
    constexpr Color kStripes[] = {0xe5483a, pal::kWhite, 0x3f6fd0, pal::kWhite};
    Mesh& m = at.m;
    at.wide = 0.5f;
    at.high = 2;
    m.Ink(pal::kSteel, Surface::Gloss).Rod({0, 0, 0.5f}, {0, 0.6f, 0.5f}, 0.22f, 0.15f, 10);
    m.Ball({0, 1.8f, 0.5f}, Vec3{0.17f}, 8, 5);
    // Twelve pieces of 0.1 fill the pole from 0.6 to 1.8, where the ball sits. With every second
    // colour white, the red and the blue never touch.
    for (int i = 0; i < 12; ++i) {
        const float up = 0.6f + 0.1f * float(i);
        m.Ink(kStripes[i % 4], Surface::Lamp)
            .Rod({0, up, 0.5f}, {0, up + 0.1f, 0.5f}, 0.14f, 0.14f, 10, false);
    }
}

} // namespace art::town::street
