// For shops, stables, the harbour and clubs.
#include "art/town/rooms/Ornaments.h"

#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"

namespace art::town {

namespace {

constexpr Color kDark = 0x3a3d48, kStraw = 0xe6cf7a;

// Stands in the plane of y and z, so what it carries rolls along z. With the hub at 0.33, the
// tyre's 0.31 and its thickness of 0.024 just reach the floor.
void SpokedWheel(Mesh& m, Vec3 hub) {
    std::vector<Vec3> tyre;
    // 6.2 is a little short of a full turn: the loop yields 14 points and stops before one that
    // would fall on the first.
    for (float turn = 0; turn < 6.2f; turn += kPi / 7)
        tyre.push_back(hub + Vec3{0, std::sin(turn), std::cos(turn)} * 0.31f);
    m.Ink(kDark).Tube(tyre, 0.024f, 4, -1, true);
    m.Ink(pal::kSteel);
    // Three rods right through the hub make six spokes; 3 stops short of half a turn, which would
    // repeat the first.
    for (float turn = 0; turn < 3; turn += kPi / 3) {
        const Vec3 spoke = Vec3{0, std::sin(turn), std::cos(turn)} * 0.3f;
        m.Rod(hub - spoke, hub + spoke, 0.006f, 0.006f, 3, false);
    }
}

void Cymbal(Mesh& m, Vec3 at, float radius) {
    m.Ink(pal::kSteel).Rod({at.x, 0, at.z}, at, 0.012f, 0.012f, 4, false);
    m.Ink(pal::kGilt, Surface::Gloss).Rod(at, at + Vec3{0, 0.03f, 0}, radius, 0.04f, 12);
}

// Gives no support: callers add a stand themselves. The skin is 0.015 wider than the shell, so
// their sides don't share a surface.
void Drum(Mesh& m, Vec3 at, float radius, float high, Color shell) {
    m.Ink(shell, Surface::Gloss).Rod(at, at + Vec3{0, high, 0}, radius, radius, 12, false);
    m.Ink(0xfdfbf5).Rod(at + Vec3{0, high - 0.03f, 0}, at + Vec3{0, high, 0}, radius + 0.015f,
                        radius + 0.015f, 12);
}

} // namespace

Mesh Bicycle(Color frame) {
    const Vec3 back{0, 0.33f, -0.52f}, front{0, 0.33f, 0.52f}, pedals{0, 0.3f, -0.08f},
        saddle{0, 0.84f, -0.24f}, head{0, 0.84f, 0.36f}, bar{0, 0.98f, 0.32f};
    Mesh m;
    for (const Vec3 hub : {back, front}) SpokedWheel(m, hub);
    m.Ink(frame, Surface::Gloss);
    // The last rod, the fork, is not joined to `head` but passes within a few millimetres of it:
    // at y = 0.84 its z is about 0.363 against 0.36. Moving one of these points means checking the
    // others.
    for (const auto& [a, b] : {std::pair{back, pedals},
                               {back, saddle},
                               {pedals, saddle},
                               {pedals, head},
                               {saddle - Vec3{0, 0.08f, 0}, head},
                               {bar, front}})
        m.Rod(a, b, 0.022f, 0.022f, 5, false);
    m.Ink(kDark).Box(saddle - Vec3{0.07f, 0, 0.14f}, saddle + Vec3{0.07f, 0.06f, 0.12f});
    m.Rod(pedals - Vec3{0.14f, 0, 0}, pedals + Vec3{0.14f, 0, 0}, 0.02f, 0.02f, 4);
    for (float s : kSides) m.Rod(bar, bar + Vec3{s * 0.27f, 0.03f, -0.12f}, 0.018f, 0.022f, 5);
    m.Ink(0xc8935c).Box({-0.16f, 0.78f, 0.37f}, {0.16f, 1, 0.7f}, kNoTop); // a basket
    // Set 0.02 in from the basket's sides, this fills it up to 0.86, below the open rim at 1.
    m.Ink(0x8a6440).Box({-0.14f, 0.8f, 0.39f}, {0.14f, 0.86f, 0.68f}, kNoBottom);
    return m;
}

Mesh DrumKit(Color shell) {
    Mesh m;
    m.Ink(shell, Surface::Gloss).Rod({0, 0.3f, -0.1f}, {0, 0.3f, 0.3f}, 0.3f, 0.3f, 16, false);
    for (float z : {-0.1f, 0.27f})
        m.Ink(pal::kSteel, Surface::Gloss)
            .Rod({0, 0.3f, z}, {0, 0.3f, z + 0.04f}, 0.32f, 0.32f, 16, false);
    // Skin, badge and hoop end at 0.3, 0.306 and 0.31, each on its own plane.
    m.Ink(0xfdfbf5).Rod({0, 0.3f, 0.29f}, {0, 0.3f, 0.3f}, 0.3f, 0.3f, 16);
    m.Ink(shell, Surface::Gloss).Rod({0, 0.3f, 0.3f}, {0, 0.3f, 0.306f}, 0.13f, 0.13f, 12);
    for (float s : kSides) Drum(m, {s * 0.2f, 0.66f, 0.1f}, 0.16f, 0.2f, shell);
    Drum(m, {0.55f, 0.16f, -0.3f}, 0.22f, 0.42f, shell);
    Drum(m, {-0.5f, 0.5f, -0.3f}, 0.18f, 0.14f, pal::kSteel);
    m.Ink(pal::kSteel).Rod({-0.5f, 0, -0.3f}, {-0.5f, 0.5f, -0.3f}, 0.02f, 0.02f, 5, false);
    Cymbal(m, {-0.62f, 1.05f, 0.1f}, 0.24f);
    Cymbal(m, {0.6f, 1.12f, 0.12f}, 0.27f);
    Drum(m, {0, 0.4f, -0.75f}, 0.17f, 0.09f, kDark); // to sit on
    m.Ink(pal::kSteel).Rod({0, 0, -0.75f}, {0, 0.4f, -0.75f}, 0.025f, 0.025f, 5, false);
    return m;
}

Mesh Garment(Chance& dice) {
    constexpr Color kCloth[] = {0xf06a55, 0xffc23a, 0x5a8fd0, 0xf59bbb,
                                0xfdfbf5, 0x67b558, 0x2b3f73, 0x9fd0c0};
    constexpr float kHalf = 0.035f;
    const Color cloth = dice.Pick(kCloth), trim = Lighter(cloth, 0.55f);
    const bool isDress = dice.Unit() < 0.35f;
    // Without a skirt the waist is the hem, so the body alone makes the garment; a dress ends its
    // body at -0.42 and the skirt takes over.
    const float hem = isDress ? -1 : -0.66f, waist = isDress ? -0.42f : hem;
    const Vec2 body[] = {{-0.17f, waist}, {0.17f, waist},   {0.21f, -0.1f},
                         {0.07f, -0.02f}, {-0.07f, -0.02f}, {-0.21f, -0.1f}};
    Mesh m;
    m.Ink(pal::kWood).Rod({0, -0.04f, 0}, {0, 0.06f, 0}, 0.008f, 0.008f, 3, false);
    m.Ink(cloth).Prism(body, -kHalf, kHalf);
    if (isDress) {
        const Vec2 skirt[] = {{-0.3f, hem}, {0.3f, hem}, {0.165f, waist}, {-0.165f, waist}};
        m.Ink(dice.Unit() < 0.5f ? cloth : trim).Prism(skirt, -kHalf, kHalf);
    }
    const float arm = dice.Pick({0.2f, 0.46f});
    for (float s : kSides) {
        const Local sleeve(m, Move({s * 0.18f, -0.09f, 0}) * Tilt(0, 0, s * 18));
        m.Ink(arm < 0.3f ? trim : cloth)
            .Box({s > 0 ? 0.f : -0.1f, -arm, -0.03f}, {s > 0 ? 0.1f : 0.f, 0.02f, 0.03f}, kNoTop);
    }
    return m;
}

Mesh FishingNet(Chance& dice) {
    constexpr float kWide = 2.4f, kHigh = 1.3f;
    // A parabola: nothing in the middle, 0.3 at both ends, so the lower edge rises from 0.1 to
    // 0.4.
    const auto hang = [](float x) { return 0.3f * (x / kWide * 2) * (x / kWide * 2); };
    Mesh m;
    m.Ink(0x5f8f9a);
    // Each foot sends a strand both ways, save where its upper end would pass the side: from x =
    // -1.2 only the one to -0.7 is made. The 0.01 keeps the last column despite rounding in the
    // repeated sums.
    for (float x = -kWide / 2; x < kWide / 2 + 0.01f; x += 0.2f)
        for (float s : kSides)
            if (std::abs(x + s * 0.5f) < kWide / 2 + 0.01f)
                m.Rod({x, 0.1f + hang(x), 0.03f}, {x + s * 0.5f, kHigh, 0.03f}, 0.008f, 0.008f, 3,
                      false);
    // The lowest float is centred at 0.08, so with a radius of 0.07 it clears both y = 0 and the
    // wall by 0.01.
    for (float x = -kWide / 2; x < kWide / 2 + 0.01f; x += 0.3f)
        m.Ink(dice.Pick({0xf06a3au, 0xffc23au, 0xfdfbf5u, 0x3f9fb8u}), Surface::Satin)
            .Ball({x, 0.08f + hang(x), 0.08f}, Vec3{0.07f}, 7, 4);
    return m;
}

Mesh LifeRing() {
    Mesh m;
    // Stood up against the wall; 0.28 and 0.075 together stay under 0.36, which keeps the ring
    // above y = 0.
    const Local flat(m, Move({0, 0.36f, 0.09f}) * Tilt(90));
    for (int i = 0; i < 8; ++i) {
        m.Ink(i % 2 ? 0xfdfbf5 : 0xf0583a, Surface::Satin);
        Hoop(m, 0.28f, 0.075f, 3, 6, 45 * float(i), 45 * float(i + 1));
    }
    return m;
}

} // namespace art::town
