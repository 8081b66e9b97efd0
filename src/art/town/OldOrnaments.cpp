// For the castle, the gang's house and old shops.
#include "art/town/Ornaments.h"

#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"
#include "art/town/Site.h"

namespace art::town {

namespace {

constexpr Color kLacquer = 0x33282c, kPaper = 0xfff6e0, kPine = 0x3f8a5a;

// So thin that it serves as a painted spot: callers put it a hair in front of a surface, so that
// the two do not share a plane and flicker.
void Disc(Mesh& m, Vec3 at, float radius, int sides = 12) { // looks along +z
    m.Rod(at, at + Vec3{0, 0, 0.004f}, radius, radius, sides);
}

} // namespace

// With a pine across its panels, and the sun.
Mesh FoldingScreen(int panels, Color ground) {
    constexpr float wide = 0.72f, high = 1.85f, fold = 16;
    Mesh m;
    for (int i = 0; i < panels; ++i) {
        // Turned by 16 degrees, a panel of 0.72 spans only about 0.69 in x. With that spacing, and
        // with neighbours turned opposite ways, their edges meet at the folds.
        const float x = (float(i) - float(panels - 1) / 2) * wide * std::cos(Rad(fold));
        // This has to stay in scope for the rest of the pass: the shapes below are given in the
        // panel's own coordinates.
        const Local panel(m, Move({x, 0, 0}) * Turn(i % 2 ? fold : -fold));
        m.Ink(kLacquer, Surface::Satin).Box({-wide / 2, 0, -0.015f}, {wide / 2, high, 0.015f});
        m.Ink(ground, Surface::Satin).Box({-0.33f, 0.08f, -0.02f}, {0.33f, high - 0.05f, 0.02f});
        // The height of the bough at a fold. A panel ends at bough(i + 1), where the next begins,
        // so the branch runs on across the screen. With six panels it climbs from 0.45 to about
        // 1.25 at fold 4 and then sinks to about 0.99.
        const auto bough = [&](int at) {
            return 0.45f + 0.8f * std::sin(2.4f * float(at) / float(panels));
        };
        m.Ink(0x6a4a34).Rod({-0.33f, bough(i), 0.01f}, {0.33f, bough(i + 1), 0.01f}, 0.04f, 0.03f,
                            4, false);
        for (float s : kSides)
            m.Ink(s < 0 ? kPine : 0x5aa468)
                .Ball({s * 0.1f, bough(i) + 0.2f + s * 0.14f, 0.025f}, {0.22f, 0.09f, 0.012f}, 6,
                      4);
        // The sun is on the first panel only. Its back at 0.021 clears the painted ground, which
        // ends at 0.02.
        if (i == 0) Disc(m.Ink(pal::kVermilion), {0, 1.45f, 0.021f}, 0.18f);
    }
    return m;
}

// The body is two tapering halves that meet at z = 0, where they are widest. The skins start
// inside its open ends, at 0.38 of 0.42, and are slightly wider there, so they close the ends and
// show as a rim.
Mesh GreatDrum() {
    Mesh m;
    for (float s : kSides) {
        for (float z : {-0.28f, 0.28f})
            m.Ink(kLacquer, Surface::Satin)
                .Rod({s * 0.55f, 0, z}, {s * 0.3f, 0.8f, z}, 0.05f, 0.05f, 4);
        m.Ink(0xa8483a, Surface::Satin)
            .Rod({0, 1.15f, 0}, {0, 1.15f, s * 0.42f}, 0.6f, 0.5f, 14, false);
        m.Ink(0xf2e2bc).Rod({0, 1.15f, s * 0.38f}, {0, 1.15f, s * 0.45f}, 0.52f, 0.5f, 14);
    }
    // Three spots, 120 degrees apart, on the front skin only. Their centres are about 0.29 from
    // each other, more than two radii of 0.12, so they do not touch.
    for (float turn : {90.f, 210.f, 330.f})
        Disc(m.Ink(kLacquer),
             {0.17f * std::cos(Rad(turn)), 1.15f + 0.17f * std::sin(Rad(turn)), 0.452f}, 0.12f, 8);
    return m;
}

// The shafts begin at 0.1, inside the base that reaches 0.16, and rest against the front of the
// crossbar at z = -0.02, which is just their radius behind their middle.
Mesh SpearRack() {
    Mesh m;
    m.Ink(pal::kDarkWood).Box({-0.9f, 0, -0.14f}, {0.9f, 0.16f, 0.14f}, kNoBottom);
    m.Box({-0.9f, 1.3f, -0.06f}, {0.9f, 1.38f, -0.02f});
    for (float s : kSides)
        m.Box({s * 0.85f - 0.04f, 0, -0.1f}, {s * 0.85f + 0.04f, 1.45f, -0.025f});
    // Five spears, from -0.6 to 0.6. The limit lies between steps, so that rounding in the
    // repeated sum can neither drop the last nor add a sixth.
    for (float x = -0.6f; x < 0.7f; x += 0.3f) {
        m.Ink(0x8a3a34, Surface::Satin).Rod({x, 0.1f, 0}, {x, 2.3f, 0}, 0.02f, 0.02f, 4, false);
        m.Ink(pal::kSteel, Surface::Gloss).Rod({x, 2.3f, 0}, {x, 2.65f, 0}, 0.045f, 0.003f, 4);
    }
    return m;
}

// The width is fixed and only the height varies. The two stripes stay near the lower edge, while
// the blossom moves with the height: on a banner 2 high its middle is at 1.32.
Mesh Banner(Color cloth, Color crest, float high) {
    Mesh m;
    m.Ink(cloth).Box({-0.42f, 0, 0.03f}, {0.42f, high, 0.04f}, kNoBack);
    m.Ink(kLacquer, Surface::Satin)
        .Rod({-0.52f, high, 0.04f}, {0.52f, high, 0.04f}, 0.025f, 0.025f, 5);
    for (float y : {0.1f, 0.22f})
        m.Ink(crest).Box({-0.42f, y, 0.04f}, {0.42f, y + 0.05f, 0.044f}, kNoBack);
    // Five petals, from 18 degrees in steps of 72, so one points straight up. They take the crest
    // colour that the stripes left in the mesh, so they must come after them.
    for (float turn = 18; turn < 360; turn += 72) // a blossom
        Disc(m, {0.19f * std::cos(Rad(turn)), high * 0.66f + 0.19f * std::sin(Rad(turn)), 0.047f},
             0.1f, 7);
    return m;
}

Mesh MenuTablets(int count) {
    Mesh m;
    // Tablets are 0.26 apart and centred on x = 0. Four of them give half = 0.52 and middles at
    // -0.39, -0.13, 0.13 and 0.39. With a count of zero only a stub of the rail remains.
    const float half = 0.13f * float(count);
    m.Ink(pal::kDarkWood).Box({-half - 0.05f, 0.6f, 0}, {half + 0.05f, 0.66f, 0.05f});
    for (int i = 0; i < count; ++i) {
        const float x = 0.13f + 0.26f * float(i) - half;
        m.Ink(i % 5 == 2 ? 0xf6d0b0 : kPaper)
            .Box({x - 0.1f, 0, 0.01f}, {x + 0.1f, 0.6f, 0.03f}, kNoBack);
        for (int k = 0; k < 3; ++k) { // brush strokes, and the price in red
            // The width goes by (i + k) % 3, so neighbouring strokes differ without any dice. The
            // widest reaches 0.049 from the middle, well inside the tablet's 0.1. Stroke 0, the
            // red one, is the lowest.
            const float y = 0.08f + 0.16f * float(k), w = 0.025f + 0.012f * float((i + k) % 3);
            m.Ink(k ? kLacquer : pal::kVermilion)
                .Quad({x - w, y, 0.033f}, {x + w, y, 0.033f}, {x + w, y + 0.11f, 0.033f},
                      {x - w, y + 0.11f, 0.033f});
        }
    }
    return m;
}

Mesh StrawRope(float length) {
    const float half = length / 2;
    std::vector<Ring> rope;
    for (int i = -6; i <= 6; ++i) {
        // From end to end t runs from -1 to 1. The parabola is 0 at the ends and 1 in the middle,
        // so the rope swells from 0.06 to 0.19 there and sags by 0.12, while its ends stay at y =
        // 0.
        const float t = float(i) / 6, thick = 0.06f + 0.13f * (1 - t * t);
        rope.push_back({{t * half, -0.12f * (1 - t * t), 0},
                        {0, thick, 0},
                        {0, 0, thick},
                        i % 2 ? Color(0xe8cf94) : Color(0xd8ba78)});
    }
    Mesh m;
    m.Loft(rope, 8, true, true);
    for (const float share : {-0.6f, -0.2f, 0.2f, 0.6f})
        for (int k = 0; k < 3; ++k) {
            // The middle one of three papers is shifted by 0.06, which makes the strip a zigzag. A
            // step down of 0.17 against a height of 0.16 leaves a narrow gap.
            const float x = share * half + 0.06f * float(k % 2), y = -0.36f - 0.17f * float(k);
            m.Ink(pal::kWhite).Box({x - 0.08f, y, 0.06f}, {x + 0.07f, y + 0.16f, 0.07f});
        }
    return m;
}

// A mirror between evergreens, and before it what people bring, behind a low fence.
Mesh ShrineAltar() {
    // The tops of the platform, the table and the shelf. What stands on them is placed from these,
    // so a changed level takes its things along.
    constexpr float kHigh = 0.2f, kTable = 0.95f, kShelf = 1.3f;
    Mesh m;
    m.Ink(pal::kPaleWood, Surface::Satin).Box({-2.6f, 0, 0}, {2.6f, kHigh, 1.9f}, kNoBottom);
    m.Ink(kLacquer, Surface::Satin).Box({-1.5f, kHigh, 0.1f}, {1.5f, kTable, 1.1f}, kNoBottom);
    // The cloth sticks out 0.01 above the table and 0.015 in front of it, so it covers the lacquer
    // instead of sharing its faces.
    m.Ink(pal::kWhite).Box({-1.1f, 0.4f, 1}, {1.1f, kTable + 0.01f, 1.115f}, kNoBottom);
    m.Ink(kLacquer, Surface::Satin).Box({-1, kTable, 0.1f}, {1, kShelf, 0.6f}, kNoBottom);
    for (int i = 0; i < 10; ++i) { // cloth under the ceiling
        const float x = -2.6f + 0.52f * float(i);
        m.Ink(i % 2 ? pal::kWhite : 0x6a4a8a).Box({x, 2.2f, 0.05f}, {x + 0.52f, 2.75f, 0.08f});
    }
    // The mirror's radius of 0.34 brings its lower edge to 0.08 above the shelf, just inside the
    // red stand, which is 0.1 high.
    const Vec3 mirror{0, kShelf + 0.42f, 0.35f};
    m.Ink(pal::kVermilion, Surface::Satin)
        .Box({-0.2f, kShelf, 0.22f}, {0.2f, kShelf + 0.1f, 0.48f}, kNoBottom);
    Disc(m.Ink(pal::kGold, Surface::Gloss), mirror, 0.34f, 20);
    // Moved forward by 0.005, more than the gold disc's depth of 0.004, so it lies wholly in
    // front. The gold shows round it as a rim 0.06 wide.
    Disc(m.Ink(0xdfeef4, Surface::Gloss), mirror + Vec3{0, 0, 0.005f}, 0.28f, 20);
    for (const float s : kSides) {
        const Vec3 vase{s * 0.72f, kShelf, 0.35f}, candle{s * 1.3f, kTable, 0.8f};
        m.Ink(pal::kWhite, Surface::Gloss).Rod(vase, vase + Vec3{0, 0.26f, 0}, 0.09f, 0.05f, 9);
        for (const Vec2 at : {Vec2{-0.09f, 0.34f}, {0.09f, 0.36f}, {0, 0.52f}})
            m.Ink(at.x > 0 ? 0x4f9a5a : kPine)
                .Ball(vase + Vec3{at.x, at.y, 0}, {0.11f, 0.14f, 0.09f}, 6, 4);
        m.Ink(pal::kGold, Surface::Gloss).Rod(candle, candle + Vec3{0, 0.12f, 0}, 0.1f, 0.04f, 9);
        m.Ink(pal::kWhite)
            .Rod(candle + Vec3{0, 0.12f, 0}, candle + Vec3{0, 0.34f, 0}, 0.03f, 0.03f, 7);
        m.Ink(pal::kLamp, Surface::Lamp)
            .Ball(candle + Vec3{0, 0.39f, 0}, {0.025f, 0.05f, 0.025f}, 6, 4);
        for (const float x : {0.25f, 0.5f}) { // rice wine
            const Vec3 flask{s * x, kTable, 0.95f};
            m.Ink(pal::kWhite, Surface::Gloss)
                .Rod(flask, flask + Vec3{0, 0.17f, 0}, 0.07f, 0.025f, 8);
            m.Ball(flask + Vec3{0, 0.2f, 0}, {0.035f, 0.035f, 0.035f}, 7, 4);
        }
        const Vec3 tray{s * 0.88f, kTable, 0.85f}; // fruit and rice cakes
        m.Ink(0xe8c593).Box(tray - Vec3{0.16f, 0, 0.16f}, tray + Vec3{0.16f, 0.14f, 0.16f},
                            kNoBottom);
        // Three pieces in a ring and the fourth on top of them. The ring is tight enough for the
        // balls to press into each other.
        for (int i = 0; i < 4; ++i)
            m.Ink(s < 0 ? 0xff9a3a : 0xfffaf0, Surface::Satin)
                .Ball(tray +
                          (i < 3 ? Away({0, 0.2f, 0}, 120.f * float(i), 0.075f) : Vec3{0, 0.3f, 0}),
                      {0.08f, 0.07f, 0.08f}, 7, 4);
    }
    m.Ink(pal::kVermilion, Surface::Satin);
    for (int i = 0; i < 9; ++i) {
        // Nine posts from -2.5 to 2.5. The rails are a little thinner than the posts in z, so they
        // vanish into them.
        const float x = -2.5f + 0.625f * float(i);
        m.Box({x - 0.035f, kHigh, 1.78f}, {x + 0.035f, 0.72f, 1.85f}, kNoBottom);
    }
    for (const float y : {0.42f, 0.66f}) m.Box({-2.6f, y, 1.79f}, {2.6f, y + 0.05f, 1.84f});
    return m;
}

} // namespace art::town
