// What people leave on the sand.
#include "art/town/places/Places.h"
#include "art/town/places/Waterside.h"

namespace art::town {

namespace {

// Scatters toys over the beach: swimming rings, a rack of surfboards, a sand castle, a volleyball
// net and a ball. Each helper reads the land's height where its things stand, or leaves that to
// the Site, so callers give only x and z or nothing at all. Places are fixed and no dice are used.
// The surfboards and the net's posts also add boxes to the Site.
void SwimmingRing(Site& site, float x, float z, Color color) {
    constexpr float kThick = 0.13f;
    const Vec3 at = site.land.At(x, z) + Vec3{0, kThick, 0};
    const auto round = [&](int i) {
        // Each step is 36 degrees, so ten rods close the ring, as round(10) falls on round(0).
        const float turn = kPi * float(i) / 5;
        return at + Vec3{0.42f * std::cos(turn), 0, 0.42f * std::sin(turn)};
    };
    for (int i = 0; i < 10; ++i)
        site.Open(x, z)
            .mesh[Solid]
            .Ink(i % 2 ? pal::kWhite : color, Surface::Gloss)
            .Rod(round(i), round(i + 1), kThick, kThick, 7, false);
}

// In a rack.
void Surfboards(Site& site) {
    constexpr float kLeft = 73.6f, kRight = 77.2f, kRack = -244.5f, kBoards = -244.6f;
    Mesh& m = site.Open(kLeft, kRack).mesh[Solid];
    for (int i = 0; i < 6; ++i) {
        const float x = 74 + 0.55f * float(i);
        // Each board stands on its own ground. With its middle at 1.05 and a half height of 1.15,
        // its end sinks 0.1 into the sand.
        const Vec3 middle = site.land.At(x, kBoards) + Vec3{0, 1.05f, 0};
        m.Ink(kPaints[i % 5], Surface::Gloss).Ball(middle, {0.24f, 1.15f, 0.05f}, 12, 8);
        m.Ink(pal::kWhite, Surface::Gloss)
            .Ball(middle - Vec3{0, 0, 0.012f}, {0.06f, 1.1f, 0.05f}, 8, 6);
    }
    const float y = site.land.Height(75.4f, kBoards);
    m.Ink(pal::kWood).Rod({kLeft, y + 0.9f, kRack}, {kRight, y + 0.9f, kRack}, 0.035f, 0.035f, 6);
    for (const float x : {kLeft, kRight})
        m.Rod({x, y - 0.2f, kRack}, {x, y + 1.3f, kRack}, 0.045f, 0.045f, 6);
    site.Box({73.5f, y, -244.8f}, {77.3f, y + 2, -244.4f}, Layer::Furniture);
}

void SandCastle(Site& site, float x, float z) {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(0xe6cf9a).Box({-0.55f, -0.1f, -0.55f}, {0.55f, 0.22f, 0.55f}, kNoBottom);
    for (const float u : {-0.5f, 0.5f})
        for (const float v : {-0.5f, 0.5f}) m.Rod({u, -0.1f, v}, {u, 0.42f, v}, 0.17f, 0.13f, 8);
    m.Rod({0, 0.2f, 0}, {0, 0.62f, 0}, 0.24f, 0.16f, 9);
    m.Ink(0xe5483a).Rod({0, 0.6f, 0}, {0, 0.86f, 0}, 0.01f, 0.01f, 4); // its flag
    m.Box({0, 0.76f, -0.005f}, {0.15f, 0.86f, 0.005f});
    m.Ink(0x3f8fe0, Surface::Satin).Rod({0.9f, 0, 0}, {0.9f, 0.22f, 0}, 0.1f, 0.13f, 9); // a pail
    site.Stand(b, x, z, 0);
}

void BeachBall(Site& site, float x, float z) {
    site.Open(x, z)
        .mesh[Solid]
        .Ink(0xffffff, Surface::Satin)
        .Ball(site.land.At(x, z) + Vec3{0, 0.3f, 0}, Vec3{0.3f}, 12, 8);
}

void Volleyball(Site& site) {
    constexpr float kX = 6, kFrom = -258, kTo = -249;
    Mesh& m = site.Open(kX, kFrom).mesh[Solid];
    const float ground = site.land.Height(kX, kFrom);
    for (const float z : {kFrom, kTo}) {
        const float y = site.land.Height(kX, z);
        m.Ink(pal::kSteel, Surface::Satin)
            .Rod({kX, y - 0.3f, z}, {kX, ground + 2.5f, z}, 0.05f, 0.05f, 7);
        site.Box({kX - 0.1f, y, z - 0.1f}, {kX + 0.1f, y + 2.3f, z + 0.1f});
    }
    m.Ink(pal::kWhite);
    for (int i = 0; i < 5; ++i) {
        // The five cords lie from 1.5 to 2.42 above the ground. With their thickness of 0.03 they
        // end at 2.45, where the upright cords end, too.
        const float y = ground + 1.5f + 0.23f * float(i);
        m.Box({kX - 0.008f, y, kFrom}, {kX + 0.008f, y + 0.03f, kTo});
    }
    for (float z = kFrom + 0.45f; z < kTo; z += 0.45f)
        m.Box({kX - 0.006f, ground + 1.5f, z - 0.01f}, {kX + 0.006f, ground + 2.45f, z + 0.01f});
    m.Ink(0xffd84a, Surface::Satin)
        .Ball(site.land.At(3.6f, -252) + Vec3{0, 0.13f, 0}, Vec3{0.14f}, 10, 6);
}

} // namespace

void BeachToys(Site& site) {
    constexpr Vec2 kRings[] = {{31, -249}, {69, -250}, {-34, -254}, {-78, -256}, {89, -253}};
    // The loop counts on five entries in both kRings and kPaints.
    for (size_t i = 0; i < 5; ++i) SwimmingRing(site, kRings[i].x, kRings[i].y, kPaints[i]);
    SwimmingRing(site, 134, -254, kPaints[1]);
    Surfboards(site);
    SandCastle(site, 33, -253.4f);
    Volleyball(site);
    BeachBall(site, 28, -253);
}

} // namespace art::town
