// For the castle, the gang's house and old shops.
#include "art/town/rooms/Ornaments.h"

#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"
#include "art/town/Site.h"

namespace art::town {

namespace {

constexpr Color kLacquer = 0x33282c, kPaper = 0xfff6e0, kPine = 0x3f8a5a;
constexpr float kPaint = 0.004f; // so thick

} // namespace

// With a pine across its panels, and the sun.
Mesh FoldingScreen(int panels, Color ground) {
    constexpr float kWide = 0.72f, kHigh = 1.85f, kFold = 16;
    Mesh m;
    for (int i = 0; i < panels; ++i) {
        // Turned panels take up less width: 0.72 * cos 16° = 0.69 m. With that spacing their edges
        // meet at the folds, and the row is centred on the origin.
        const float x = (float(i) - float(panels - 1) / 2) * kWide * std::cos(Rad(kFold));
        const Local panel(m, Move({x, 0, 0}) * Turn(i % 2 ? kFold : -kFold));
        m.Ink(kLacquer, Surface::Satin).Box({-kWide / 2, 0, -0.015f}, {kWide / 2, kHigh, 0.015f});
        // Thicker than the lacquer behind it, so it shows on both faces and leaves a dark rim.
        m.Ink(ground, Surface::Satin).Box({-0.33f, 0.08f, -0.02f}, {0.33f, kHigh - 0.05f, 0.02f});
        // Height of the bough at a fold. Each panel ends at bough(i + 1), where the next begins,
        // so the branch runs on: with four panels 0.45, 0.90, 1.20, 1.23 and 0.99 m.
        const auto bough = [&](int at) {
            return 0.45f + 0.8f * std::sin(2.4f * float(at) / float(panels));
        };
        m.Ink(0x6a4a34).Rod({-0.33f, bough(i), 0.01f}, {0.33f, bough(i + 1), 0.01f}, 0.04f, 0.03f,
                            4, false);
        for (float s : kSides)
            m.Ink(s < 0 ? kPine : 0x5aa468)
                .Ball({s * 0.1f, bough(i) + 0.2f + s * 0.14f, 0.025f}, {0.22f, 0.09f, 0.012f}, 6,
                      4);
        if (i == 0) Disc(m.Ink(pal::kVermilion), {0, 1.45f, 0.021f}, 0.18f, kPaint, 12);
    }
    return m;
}

Mesh GreatDrum() {
    Mesh m;
    for (float s : kSides) {
        for (float z : {-0.28f, 0.28f})
            m.Ink(kLacquer, Surface::Satin)
                .Rod({s * 0.55f, 0, z}, {s * 0.3f, 0.8f, z}, 0.05f, 0.05f, 4);
        // Two halves taper from 0.6 m in the middle to 0.5 m at the ends, which gives the barrel
        // its bulge.
        m.Ink(0xa8483a, Surface::Satin)
            .Rod({0, 1.15f, 0}, {0, 1.15f, s * 0.42f}, 0.6f, 0.5f, 14, false);
        m.Ink(0xf2e2bc).Rod({0, 1.15f, s * 0.38f}, {0, 1.15f, s * 0.45f}, 0.52f, 0.5f, 14);
    }
    // Three discs 120 degrees apart, 2 mm before the skin and on the +z side only, so that is the
    // front.
    for (float turn : {90.f, 210.f, 330.f})
        Disc(m.Ink(kLacquer),
             {0.17f * std::cos(Rad(turn)), 1.15f + 0.17f * std::sin(Rad(turn)), 0.452f}, 0.12f,
             kPaint, 8);
    return m;
}

// Made to hang on a wall: it has no back, and y counts from its lower edge. Cloth, stripes and
// blossom lie at 0.04, 0.044 and 0.047 m, each just before the last.
Mesh Banner(Color cloth, Color crest, float high) {
    Mesh m;
    m.Ink(cloth).Box({-0.42f, 0, 0.03f}, {0.42f, high, 0.04f}, kNoBack);
    m.Ink(kLacquer, Surface::Satin)
        .Rod({-0.52f, high, 0.04f}, {0.52f, high, 0.04f}, 0.025f, 0.025f, 5);
    for (float y : {0.1f, 0.22f})
        m.Ink(crest).Box({-0.42f, y, 0.04f}, {0.42f, y + 0.05f, 0.044f}, kNoBack);
    // Petals at 18, 90, 162, 234 and 306 degrees, so that one points straight up.
    for (float turn = 18; turn < 360; turn += 72) // a blossom
        Disc(m, {0.19f * std::cos(Rad(turn)), high * 0.66f + 0.19f * std::sin(Rad(turn)), 0.047f},
             0.1f, kPaint, 7);
    return m;
}

Mesh MenuTablets(int count) {
    Mesh m;
    const float half = 0.13f * float(count);
    m.Ink(pal::kDarkWood).Box({-half - 0.05f, 0.6f, 0}, {half + 0.05f, 0.66f, 0.05f});
    for (int i = 0; i < count; ++i) {
        // Four tablets stand at -0.39, -0.13, 0.13 and 0.39 m, with 6 cm between them.
        const float x = 0.13f + 0.26f * float(i) - half;
        m.Ink(i % 5 == 2 ? 0xf6d0b0 : kPaper)
            .Box({x - 0.1f, 0, 0.01f}, {x + 0.1f, 0.6f, 0.03f}, kNoBack);
        for (int k = 0; k < 3; ++k) { // brush strokes, and the price in red
            // The widths follow from i and k instead of dice, so a menu looks the same each time.
            // The red stroke is the lowest, k = 0.
            const float y = 0.08f + 0.16f * float(k), w = 0.025f + 0.012f * float((i + k) % 3);
            Sheet(m.Ink(k ? kLacquer : pal::kVermilion), x - w, y, 2 * w, 0.11f, 0.033f);
        }
    }
    return m;
}

} // namespace art::town
