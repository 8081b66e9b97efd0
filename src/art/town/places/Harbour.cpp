// The quay with its catch, the mole and the lighthouse.
#include "art/town/places/Places.h"
#include "art/town/places/Waterside.h"

namespace art::town {

namespace {

void Tetrapod(Site& site, Vec3 at, Chance& dice) {
    Mesh& m = site.Open(at.x, at.z).mesh[Solid].Ink(Mixed(0xd6d2c8, 0xaaa69e, dice.Unit()));
    const Local here(
        m, Move(at) * Euler({dice.Between(-40, 40), dice.Between(0, 120), dice.Between(-40, 40)}));
    m.Rod({}, {0, 1.3f, 0}, 0.5f, 0.3f, 5);
    for (const float yaw : {0.f, 120.f, 240.f})
        m.Rod({}, Away({0, -0.43f, 0}, yaw, 1.22f), 0.5f, 0.3f, 5);
}

// The flags of a good catch, on a line from lamp to lamp.
void CatchFlags(Site& site, Vec3 from, Vec3 to) {
    Mesh& m = site.Open(from.x, from.z).mesh[Solid];
    m.Ink(pal::kWhite).Rod(from, to, 0.018f, 0.018f, 4, false);
    for (int i = 0; i < 7; ++i) {
        // Flags hang at 1/8 to 7/8 of the line, keeping off the lamps. Half a flag's height is
        // 0.36, so its top edge touches the line.
        const Vec3 at = Blend(from, to, (float(i) + 1) / 8) - Vec3{0, 0.36f, 0};
        // from.x shifts the first colour from line to line: 188 starts at 3, 204 at 4, 222 at 2.
        // It must not be negative, or the index would be too.
        m.Ink(kPaints[(i + int(from.x)) % 5])
            .Box(at - Vec3{0.55f, 0.36f, 0.006f}, at + Vec3{0.55f, 0.36f, 0.006f});
        // A disc 0.014 deep each way through a flag of 0.006, so it shows on both faces.
        m.Ink(pal::kWhite).Rod(at - Vec3{0, 0, 0.014f}, at + Vec3{0, 0, 0.014f}, 0.2f, 0.2f, 8);
    }
}

void Net(Site& site, float x, float z, Color yarn) {
    Mesh& m = site.Open(x, z).mesh[Solid];
    m.Ink(yarn).Ball({x, 0.05f, z}, {1.1f, 0.45f, 0.8f}, 8, 4);
    m.Ink(0xff8a3a, Surface::Satin);
    for (int i = 0; i < 5; ++i) m.Ball(Away({x, 0.3f, z}, 70 * float(i), 0.7f), Vec3{0.14f}, 6, 4);
    site.Box({x - 0.8f, 0, z - 0.6f}, {x + 0.8f, 0.45f, z + 0.6f}, Layer::Furniture);
}

void Tyre(Site& site, Vec3 at) {
    std::vector<Vec3> round;
    // The last point is at 315 degrees and the first is not repeated; closing the ring is left to
    // Tube's last argument.
    for (int i = 0; i < 8; ++i)
        round.push_back(at + Vec3{std::cos(kPi * float(i) / 4), std::sin(kPi * float(i) / 4), 0} *
                                 0.34f);
    site.Open(at.x, at.z).mesh[Solid].Ink(0x3a3d48).Tube(round, 0.12f, 4, -1, true);
}

void Bollards(Site& site) {
    for (float x = 184; x < 240; x += 7) {
        const Vec3 foot{x, 0, -261.2f};
        site.Open(x, foot.z)
            .mesh[Solid]
            .Ink(0x3a4458, Surface::Satin)
            .Rod(foot - Vec3{0, 0.1f, 0}, foot + Vec3{0, 0.5f, 0}, 0.2f, 0.24f, 9);
        site.Box(foot - Vec3{0.2f, 0, 0.2f}, foot + Vec3{0.2f, 0.5f, 0.2f}, Layer::Furniture);
    }
}

void Crates(Site& site) {
    Chance dice(6);
    for (int i = 0; i < 16; ++i) {
        // Eight to a row: the remainder gives the column and whole division the row, so crate 9 is
        // second in the second row. Every third one is of double height.
        const Vec3 lo{212 + 1.5f * float(i % 8), 0, -253.3f + 1.25f * float(i / 8)},
            hi = lo + Vec3{1.1f, i % 3 ? 0.5f : 1, 0.9f};
        site.Open(lo.x, lo.z)
            .mesh[Solid]
            .Ink(dice.Pick({0x5aa9c4u, 0xf2a33au, 0xe5e0d4u, 0x67b558u}))
            .Box(lo, hi);
        site.Box(lo, hi, Layer::Furniture);
    }
}

void Lighthouse(Site& site) {
    constexpr Color kRed = 0xe5483a;
    const Vec2 at = site.plan.FindThing("lighthouse").rect.Middle();
    Structure b;
    Mesh& m = b.solid;
    for (int i = 0; i < 6; ++i) {
        // Each drum narrows by 0.12, exactly to the foot of the next, so the tower has no ledges.
        // Six of 1.9 reach 11.4, where the gallery begins.
        const float y = 1.9f * float(i), radius = 1.75f - 0.12f * float(i);
        m.Ink(i % 2 ? kRed : 0xfdfbf5)
            .Rod({0, y, 0}, {0, y + 1.9f, 0}, radius, radius - 0.12f, 18, false);
    }
    m.Ink(0x3a4458).Rod({0, 11.4f, 0}, {0, 11.7f, 0}, 1.6f, 1.6f, 18);
    m.Ink(0xfff3c0, Surface::Lamp).Rod({0, 11.7f, 0}, {0, 13.1f, 0}, 0.75f, 0.75f, 12, false);
    m.Ink(kRed).Rod({0, 13.1f, 0}, {0, 14.3f, 0}, 1.1f, 0.05f, 14);
    site.Add(b, {at.x, 0, at.y}, 0);
    site.Block({at.x, 6, at.y}, {1.6f, 6, 1.6f}, 0, Layer::Wall);
    // Set halfway up the glass, which runs from 11.7 to 13.1.
    site.Lamp({at.x, 12.4f, at.y}, 0xfff0c0, 2500, 60, false);
}

void Nets(Site& site) {
    Net(site, 227, -252.4f, 0x3f8f80);
    Net(site, 229.8f, -251.9f, 0xb8604a);
    Net(site, 185, -254, 0x3f6fa0);
}

void Breakwater(Site& site) {
    Chance dice(9);
    for (float z = -270; z > -305; z -= 1.9f)
        Tetrapod(site, {246.9f + dice.Unit(), -1.8f, z}, dice);
    // One box serves the whole row; the single blocks register none, so it has to be changed along
    // with the loop.
    site.Box({246, -6, -305}, {248.4f, -1.4f, -269}, Layer::Furniture);
}

} // namespace

void Harbour(Site& site) {
    WaterSteps(site, {186.5f, 0, -263}, -90, site.plan.sea, -5);
    WaterSteps(site, {240, 0, -276}, 0, site.plan.sea, -5);
    for (float x = 198; x < 240; x += 4.5f) Tyre(site, {x, -0.9f, -262.07f});
    Bollards(site);
    for (const float x : {188.f, 204.f, 222.f, 238.f}) Lamp(site, x, -260, 0);
    for (const float z : {-270.f, -284.f}) Lamp(site, 241.3f, z, 90);
    // The ends are the x of the four lamps above. A lamp moved there needs its flags moved here.
    for (const auto& [from, to] : {Vec2{188, 204}, {204, 222}, {222, 238}})
        CatchFlags(site, {from, 3.1f, -260}, {to, 3.1f, -260});
    Crates(site);
    Nets(site);
    Breakwater(site);
    Lighthouse(site);
}

} // namespace art::town
