// A deck on the sand under a straw roof, where one drinks something cool.
#include "art/town/places/Outdoors.h"
#include "art/town/places/Places.h"

namespace art::town {

namespace {

// Builds an open bar on a deck as one Structure, measured from the deck's corner. BeachHouse picks
// that corner and hands it to the helpers, which draw in local coordinates and add boxes to the
// Site at the corner plus the same numbers. The finished Structure is then added at the corner, so
// drawing and boxes agree only while both use it.
constexpr float kWide = 10, kDeep = 5.6f; // metres

void Deck(Site& site, Structure& b, Vec3 corner) {
    // Ten boards of width 1 make up kWide; a change to one needs the other.
    for (int i = 0; i < 10; ++i)
        b.solid.Ink(i % 2 ? 0xd8a870 : 0xcf9c62)
            .Box({float(i), -1, 0}, {float(i) + 1, 0, kDeep}, kNoBottom);
    b.solid.Ink(0xcf9c62).Quad({0, 0, 0}, {kWide, 0, 0}, {kWide, -1, -1.8f}, {0, -1, -1.8f});
    site.Box(corner - Vec3{0, 1, 0}, corner + Vec3{kWide, 0, kDeep}, Layer::Ground);
    // Follows the sloping quad above: the middle and half sizes span the same fall of 1 over 1.8.
    site.Ramp(corner + Vec3{kWide / 2, -0.5f, -0.9f}, {kWide / 2, 0.5f, 0.9f}, 0);
}

void StrawRoof(Site& site, Structure& b, Vec3 corner) {
    for (const float x : {0.2f, kWide / 2, kWide - 0.2f})
        for (const float z : {0.2f, kDeep - 0.2f}) {
            const Vec3 foot{x, 0, z}, thick{0.1f, 0, 0.1f};
            b.solid.Ink(pal::kDarkWood).Rod(foot, foot + Vec3{0, 2.78f, 0}, 0.09f, 0.08f, 7);
            site.Box(corner + foot - thick, corner + foot + thick + Vec3{0, 2.6f, 0});
        }
    Carpenter(b).Hip({kWide / 2, 2.6f, kDeep / 2}, kWide / 2, kDeep / 2, 1.9f, 2.4f, 0xd9b45a, 0.7f,
                     0.12f);
}

void Bar(Site& site, Structure& b, Vec3 corner) {
    const Vec3 lo{0.5f, 0, kDeep - 1.2f}, hi{6.1f, 1, kDeep - 0.5f};
    Carpenter c(b);
    c.Box({0.6f, 0, kDeep - 1.1f}, {6, 0.95f, kDeep - 0.6f}, 0x4fb0dc);
    c.Box({lo.x, 0.95f, lo.z}, hi, pal::kWhite);
    site.Box(corner + lo, corner + hi, Layer::Furniture);
}

void PaperLamp(Mesh& m, float x) {
    m.Ink(0xf05a3c, Surface::Lamp).Ball({x, 2.1f, 0.2f}, {0.19f, 0.24f, 0.19f}, 10, 6);
    m.Rod({x, 2.3f, 0.2f}, {x, 2.77f, 0.2f}, 0.012f, 0.012f, 4, false);
}

void LowTable(Site& site, Structure& b, Vec3 corner, float x) {
    const Vec3 lo{x - 0.6f, 0, 1.3f}, hi{x + 0.6f, 0.4f, 2.1f};
    Carpenter c(b);
    c.Box({lo.x, 0.34f, lo.z}, hi, pal::kWood);
    for (const float leg : {x - 0.5f, x + 0.5f})
        c.Box({leg - 0.05f, 0, 1.6f}, {leg + 0.05f, 0.34f, 1.8f}, pal::kDarkWood);
    site.Box(corner + lo, corner + hi, Layer::Furniture);
}

} // namespace

void BeachHouse(Site& site) {
    // The height is read at the middle of the deck's back edge, 5 and 5.6 from the corner, and the
    // deck lies 0.12 above it.
    const Vec3 corner{-98, site.land.Height(-93, -245.2f) + 0.12f, -250.8f};
    Structure b;
    Deck(site, b, corner);
    StrawRoof(site, b, corner);
    Bar(site, b, corner);
    // The lamps hang at x = 1.5, 3.85, 6.2 and 8.55; the first and last share their x with the
    // tables.
    for (int i = 0; i < 4; ++i) PaperLamp(b.solid, 1.5f + 2.35f * float(i));
    for (const float x : {1.5f, 8.55f}) LowTable(site, b, corner, x);
    site.Add(b, corner, 0);
    site.Lamp(corner + Vec3{5, 2.2f, 2.8f}, 0xffd9a0, 120, 9, false);
}

} // namespace art::town
