// For shops, stables, the harbour and clubs.
#include "art/town/Ornaments.h"

#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"

namespace art::town {

namespace {

constexpr Color kDark = 0x3a3d48, kBrass = 0xe6c26a, kStraw = 0xe6cf7a;

// The stand goes from the floor straight up to the given point, where the flat cone of 3 cm
// begins.
void Cymbal(Mesh& m, Vec3 at, float radius) {
    m.Ink(pal::kSteel).Rod({at.x, 0, at.z}, at, 0.012f, 0.012f, 4, false);
    m.Ink(kBrass, Surface::Gloss).Rod(at, at + Vec3{0, 0.03f, 0}, radius, 0.04f, 12);
}

// The point is the middle of the underside. The skin is 1.5 cm wider than the shell and ends level
// with it, so it covers the upper edge.
void Drum(Mesh& m, Vec3 at, float radius, float high, Color shell) {
    m.Ink(shell, Surface::Gloss).Rod(at, at + Vec3{0, high, 0}, radius, radius, 12, false);
    m.Ink(0xfdfbf5).Rod(at + Vec3{0, high - 0.03f, 0}, at + Vec3{0, high, 0}, radius + 0.015f,
                        radius + 0.015f, 12);
}

} // namespace

// Stands along z with the front wheel towards +z. Frame, wheels, saddle and bar share the points
// named here, so moving one takes along all that meets in it. The basket has numbers of its own
// and must be moved by hand.
Mesh Bicycle(Color frame) {
    const Vec3 back{0, 0.33f, -0.52f}, front{0, 0.33f, 0.52f}, pedals{0, 0.3f, -0.08f},
        saddle{0, 0.84f, -0.24f}, head{0, 0.84f, 0.36f}, bar{0, 0.98f, 0.32f};
    Mesh m;
    for (const Vec3 hub : {back, front}) {
        std::vector<Vec3> tyre;
        // Gives 14 points. The limit lies a little below a full turn, so that rounding cannot add
        // a 15th on top of the first.
        for (float a = 0; a < 6.2f; a += kPi / 7)
            tyre.push_back(hub + Vec3{0, std::sin(a), std::cos(a)} * 0.31f);
        m.Ink(kDark).Tube(tyre, 0.024f, 4, -1, true);
        m.Ink(pal::kSteel);
        // Three rods right through the hub, at 0, 60 and 120 degrees, look like six spokes.
        for (float a = 0; a < 3; a += kPi / 3) {
            const Vec3 spoke = Vec3{0, std::sin(a), std::cos(a)} * 0.3f;
            m.Rod(hub - spoke, hub + spoke, 0.006f, 0.006f, 3, false);
        }
    }
    m.Ink(frame, Surface::Gloss);
    // The first pair is spelled out because the bare braces after it take their type from it.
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
    // The filling: its top lies 14 cm below the rim and is what one sees through the open basket.
    m.Ink(0x8a6440).Box({-0.14f, 0.8f, 0.39f}, {0.14f, 0.86f, 0.68f}, kNoBottom);
    return m;
}

// The drummer sits at -z and the big drum faces +z. That drum lies on its side, its middle as high
// as its radius of 0.3, so that it rests on the floor; its two hoops are 2 cm wider and dip in a
// little.
Mesh DrumKit(Color shell) {
    Mesh m;
    m.Ink(shell, Surface::Gloss).Rod({0, 0.3f, -0.1f}, {0, 0.3f, 0.3f}, 0.3f, 0.3f, 16, false);
    for (float z : {-0.1f, 0.27f})
        m.Ink(pal::kSteel, Surface::Gloss)
            .Rod({0, 0.3f, z}, {0, 0.3f, z + 0.04f}, 0.32f, 0.32f, 16, false);
    m.Ink(0xfdfbf5).Rod({0, 0.3f, 0.29f}, {0, 0.3f, 0.3f}, 0.3f, 0.3f, 16);
    // Ends 6 mm in front of the skin, so that the two faces do not flicker through each other.
    m.Ink(shell, Surface::Gloss).Rod({0, 0.3f, 0.3f}, {0, 0.3f, 0.306f}, 0.13f, 0.13f, 12);
    // Their middles are 0.4 apart and the radii 0.16, which leaves 8 cm between the two.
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

// Hangs down from the origin, so heights are negative. Every draw moves the caller's dice on, and
// a dress takes one more than a shirt: adding or moving a draw changes whatever is drawn later.
Mesh Garment(Chance& dice) {
    constexpr Color kCloth[] = {0xf06a55, 0xffc23a, 0x5a8fd0, 0xf59bbb,
                                0xfdfbf5, 0x67b558, 0x2b3f73, 0x9fd0c0};
    constexpr float kHalf = 0.035f;
    const Color cloth = dice.Pick(kCloth), trim = Lighter(cloth, 0.55f);
    const bool isDress = dice.Unit() < 0.35f;
    // A shirt has its waist at the hem, so the body alone reaches down to -0.66. A dress ends its
    // body at -0.42, and the skirt goes on from there to -1.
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
        // Puts the origin at the shoulder for this turn of the loop, so that the sleeve hangs from
        // there, leaning by 18 degrees.
        const Local sleeve(m, Move({s * 0.18f, -0.09f, 0}) * Tilt(0, 0, s * 18));
        // The length decides the colour: short sleeves of 0.2 get the lighter trim, long ones of
        // 0.46 the cloth. The box lies on the outer side of the shoulder, hence the swapped ends
        // for each side.
        m.Ink(arm < 0.3f ? trim : cloth)
            .Box({s > 0 ? 0.f : -0.1f, -arm, -0.03f}, {s > 0 ? 0.1f : 0.f, 0.02f, 0.03f}, kNoTop);
    }
    return m;
}

// Runs from z 0 to the length, with the end posts reaching 7 cm beyond. Five boards of 0.25 fill
// the lower part, each starting 1 cm higher to leave a gap; bars stand between the two rails
// above.
Mesh StallWall(float length) {
    constexpr float kBoards = 1.25f, kTop = 1.95f;
    Mesh m;
    for (int i = 0; i < 5; ++i) {
        const float y = kBoards * float(i) / 5;
        m.Ink(i % 2 ? 0xb07a4c : 0xa56f42)
            .Box({-0.04f, y + 0.01f, 0}, {0.04f, y + kBoards / 5, length}, kNoBottom);
    }
    m.Ink(0x6e4a32);
    for (float z : {0.f, length / 2, length}) m.Box({-0.07f, 0, z - 0.07f}, {0.07f, 2, z + 0.07f});
    for (float y : {kBoards, kTop}) m.Box({-0.05f, y, 0}, {0.05f, y + 0.06f, length});
    m.Ink(kDark, Surface::Satin);
    // The limit keeps the last bar off the end post: a length of 3 gives 13 bars, the last at
    // 2.84.
    for (float z = 0.2f; z < length - 0.1f; z += 0.22f)
        m.Rod({0, kBoards, z}, {0, kTop, z}, 0.014f, 0.014f, 4, false);
    return m;
}

Mesh StallGate(float wide) {
    Mesh m;
    m.Ink(0xb07a4c).Box({-wide / 2, 0.14f, -0.02f}, {wide / 2, 1.1f, 0.02f});
    m.Ink(0xf4ead8);
    for (float y : {0.12f, 1.02f})
        m.Box({0.04f - wide / 2, y, -0.04f}, {wide / 2 - 0.04f, y + 0.1f, 0.04f});
    for (float s : kSides) {
        m.Box({s * (wide / 2 - 0.05f) - 0.06f, 0.1f, -0.045f},
              {s * (wide / 2 - 0.05f) + 0.06f, 1.14f, 0.045f});
        // One brace rises to the right and the other falls, which makes a cross.
        Beam(m, {-wide / 2 + 0.05f, s > 0 ? 0.2f : 1.04f, 0},
             {wide / 2 - 0.05f, s > 0 ? 1.04f : 0.2f, 0}, 0.07f, 0.07f, {0, 0, 1});
    }
    return m;
}

Mesh SaddleStand(Color cloth) {
    Mesh m;
    m.Ink(pal::kWood);
    // Each pair of legs leans together and meets under the beam.
    for (float z : {-0.3f, 0.3f})
        for (float s : kSides) m.Rod({s * 0.2f, 0, z}, {0, 0.86f, z}, 0.025f, 0.025f, 4, false);
    m.Box({-0.05f, 0.82f, -0.42f}, {0.05f, 0.9f, 0.42f});
    m.Ink(cloth);
    for (float s : kSides) {
        // The flaps hinge above the beam and lean by 32 degrees, far more than the legs, which
        // lean by about 13.
        const Local flap(m, Move({0, 0.93f, 0}) * Tilt(0, 0, s * 32));
        m.Box({s > 0 ? 0.f : -0.04f, -0.46f, -0.32f}, {s > 0 ? 0.04f : 0.f, 0, 0.32f});
    }
    m.Ink(0x7a4226, Surface::Satin).Ball({0, 0.95f, 0}, {0.17f, 0.07f, 0.28f}, 9, 5);
    // The low narrow ball at +z is the front of the saddle, the wide one after it the back.
    m.Ball({0, 1.02f, 0.24f}, {0.07f, 0.08f, 0.05f}, 7, 4);
    m.Ball({0, 1.03f, -0.26f}, {0.14f, 0.08f, 0.05f}, 7, 4);
    return m;
}

// Piles up three, two and one, so six bales make a full pyramid. Each layer starts half a bale
// further in: bales 3 and 4 lie at x -0.475 and 0.475, and bale 5 at 0.
Mesh HayBales(int count) {
    Mesh m;
    for (int i = 0; i < count; ++i) {
        const int layer = i >= 5 ? 2 : i >= 3 ? 1 : 0, first = layer == 2 ? 5 : layer ? 3 : 0;
        const float x = 0.95f * (float(i - first) - 1 + 0.5f * float(layer)),
                    y = 0.46f * float(layer);
        m.Ink(i % 2 ? kStraw : Darker(kStraw, 0.08f))
            .RoundBox({x - 0.46f, y, -0.26f}, {x + 0.46f, y + 0.45f, 0.26f}, 0.05f);
        m.Ink(0xb8503a);
        // The strings stand out 7 mm from the bale, or they would vanish in it.
        for (float s : kSides)
            m.Box({x + s * 0.22f - 0.015f, y - 0.002f, -0.267f},
                  {x + s * 0.22f + 0.015f, y + 0.457f, 0.267f});
    }
    return m;
}

Mesh FishTank(Chance& dice) {
    Mesh m;
    m.Ink(0xe4eef2).Box({-0.9f, 0, -0.55f}, {0.9f, 0.16f, 0.55f}, kNoBottom);
    m.Ink(0x3f8fb8, Surface::Satin).Box({-0.86f, 0.16f, -0.5f}, {0.86f, 0.66f, 0.5f}, kNoTop);
    m.Ink(0x8fdcec, Surface::Gloss).Box({-0.84f, 0.6f, -0.48f}, {0.84f, 0.62f, 0.48f}, kNoBottom);
    m.Ink(pal::kWhite);
    for (float s : kSides) {
        m.Box({-0.92f, 0.62f, s * 0.52f - 0.04f}, {0.92f, 0.7f, s * 0.52f + 0.04f});
        m.Box({s * 0.88f - 0.04f, 0.62f, -0.48f}, {s * 0.88f + 0.04f, 0.7f, 0.48f});
    }
    for (int i = 0; i < 5; ++i) {
        // Five fish in a row along x, from -0.64 to 0.64. They lie half above the water, whose top
        // is at 0.62. With the tail reaching 0.22 back, the farthest is at 0.47, still inside the
        // water's 0.48.
        const Local fish(m, Move({0.32f * float(i) - 0.64f, 0.625f, dice.Between(-0.25f, 0.25f)}) *
                                Turn(dice.Between(-40, 40)));
        m.Ink(dice.Pick({0xe8583au, 0x4a6a8au, 0xc8d4dcu, 0xffa04au}), Surface::Satin)
            .Ball({0, 0, 0}, {0.05f, 0.03f, 0.16f}, 7, 4);
        m.Ball({0, 0, -0.17f}, {0.06f, 0.015f, 0.05f}, 5, 3);
    }
    return m;
}

Mesh Barrel() {
    Mesh m;
    const Ring staves[] = {FlatRing({0, 0, 0}, 0.28f, 0.28f), FlatRing({0, 0.42f, 0}, 0.35f, 0.35f),
                           FlatRing({0, 0.84f, 0}, 0.28f, 0.28f)};
    m.Ink(0xa8743f, Surface::Satin).Loft(staves, 12, false, true);
    m.Ink(kDark, Surface::Satin);
    // The staves are about 0.31 wide at these two heights, which are mirrored about the belly at
    // 0.42, so one radius fits both hoops and stands out a little.
    for (float y : {0.16f, 0.62f}) m.Rod({0, y, 0}, {0, y + 0.06f, 0}, 0.335f, 0.335f, 12, false);
    return m;
}

Mesh Anchor() {
    Mesh m;
    m.Ink(0x4a5878, Surface::Satin).Rod({0, 0.12f, 0}, {0, 1.5f, 0}, 0.06f, 0.05f, 7);
    m.Rod({-0.36f, 1.28f, 0}, {0.36f, 1.28f, 0}, 0.04f, 0.04f, 6);
    const Vec3 arms[] = {
        {-0.62f, 0.62f, 0}, {-0.4f, 0.24f, 0}, {0, 0.1f, 0}, {0.4f, 0.24f, 0}, {0.62f, 0.62f, 0}};
    m.Tube(Bent(arms, 2), 0.06f, 6);
    for (float s : kSides) {
        // Only the middle is mirrored, not the offsets, so that the corners of both tips run round
        // the same way.
        const Vec2 tip[] = {
            {s * 0.62f - 0.16f, 0.52f}, {s * 0.62f + 0.16f, 0.52f}, {s * 0.62f, 0.8f}};
        m.Prism(tip, -0.03f, 0.03f);
    }
    // Stands the ring upright. Its lowest point on the centre line, 1.49, meets the top of the
    // shank at 1.5.
    const Local ring(m, Move({0, 1.6f, 0}) * Tilt(90));
    Hoop(m, 0.11f, 0.03f, 10, 4);
    return m;
}

Mesh FishingNet(Chance& dice) {
    constexpr float kWide = 2.4f, kHigh = 1.3f;
    // How far the lower edge is lifted: nothing in the middle, 0.075 at x 0.6 and 0.3 at both
    // ends. Strands and floats share it, so they stay together.
    const auto hang = [](float x) { return 0.3f * (x / kWide * 2) * (x / kWide * 2); };
    Mesh m;
    m.Ink(0x5f8f9a);
    // The extra 0.01 here and below keeps the last step from being lost to rounding. Two strands
    // lean from each point, but one whose upper end would pass the side is left out: at x 0.8 only
    // the one towards the middle remains.
    for (float x = -kWide / 2; x < kWide / 2 + 0.01f; x += 0.2f)
        for (float s : kSides)
            if (std::abs(x + s * 0.5f) < kWide / 2 + 0.01f)
                m.Rod({x, 0.1f + hang(x), 0.03f}, {x + s * 0.5f, kHigh, 0.03f}, 0.008f, 0.008f, 3,
                      false);
    for (float x = -kWide / 2; x < kWide / 2 + 0.01f; x += 0.3f)
        m.Ink(dice.Pick({0xf06a3au, 0xffc23au, 0xfdfbf5u, 0x3f9fb8u}), Surface::Satin)
            .Ball({x, 0.08f + hang(x), 0.08f}, Vec3{0.07f}, 7, 4);
    return m;
}

Mesh LifeRing() {
    Mesh m;
    // Upright, with its middle at 0.36 just above the outer radius of 0.355, and 1.5 cm clear of
    // the plane z 0.
    const Local flat(m, Move({0, 0.36f, 0.09f}) * Tilt(90));
    // A hoop has one ink, so the stripes are eight hoops of 45 degrees, laid end to end.
    for (int i = 0; i < 8; ++i) {
        m.Ink(i % 2 ? 0xfdfbf5 : 0xf0583a, Surface::Satin);
        Hoop(m, 0.28f, 0.075f, 3, 6, 45 * float(i), 45 * float(i + 1));
    }
    return m;
}

Mesh HandPump() {
    Mesh m;
    m.Ink(0xd8402e, Surface::Gloss).RoundBox({-0.5f, 0.55f, -1.1f}, {0.5f, 1.05f, 1.1f}, 0.06f);
    m.Ink(kBrass, Surface::Gloss);
    for (const float z : {-0.45f, 0.45f}) m.Rod({0, 1, z}, {0, 1.45f, z}, 0.17f, 0.15f, 14);
    m.Ball({0, 1.45f, 0}, {0.2f, 0.28f, 0.2f}, 14, 8);
    m.Rod({0.45f, 0.75f, 0.3f}, {0.72f, 0.75f, 0.3f}, 0.08f, 0.06f, 10);
    // The wheels stand on the floor, as their middle is as high as their radius, and begin 6 cm
    // outside the body.
    for (const float z : {-0.7f, 0.7f})
        for (const float s : kSides) {
            m.Ink(0xa8743f).Rod({s * 0.56f, 0.42f, z}, {s * 0.66f, 0.42f, z}, 0.42f, 0.42f, 18);
            m.Ink(kBrass, Surface::Gloss)
                .Rod({s * 0.55f, 0.42f, z}, {s * 0.72f, 0.42f, z}, 0.09f, 0.06f, 10);
        }
    m.Ink(kDark, Surface::Satin).Rod({0, 1.72f, -1.5f}, {0, 1.72f, 1.5f}, 0.04f, 0.04f, 8);
    m.Rod({0, 1.4f, 0}, {0, 1.72f, 0}, 0.06f, 0.05f, 8);
    // The handles lie across the ends of the long beam, so their z must follow its length.
    for (const float z : {-1.5f, 1.5f})
        m.Ink(0xa8743f).Rod({-0.75f, 1.72f, z}, {0.75f, 1.72f, z}, 0.035f, 0.035f, 8);
    return m;
}

Mesh HoseReel() {
    Mesh m;
    m.Ink(0xe6d8b4).Rod({-0.28f, 0.62f, 0}, {0.28f, 0.62f, 0}, 0.38f, 0.38f, 18);
    m.Ink(0xd8402e, Surface::Gloss);
    for (const float s : kSides) {
        m.Rod({s * 0.28f, 0.62f, 0}, {s * 0.33f, 0.62f, 0}, 0.5f, 0.5f, 20);
        // The legs are 5 cm outside the discs, which themselves end 0.12 above the floor.
        for (const float z : {-0.4f, 0.4f})
            m.Rod({s * 0.38f, 0.62f, 0}, {s * 0.38f, 0, z}, 0.03f, 0.03f, 6);
    }
    m.Ink(kBrass, Surface::Gloss).Rod({0.1f, 0.3f, 0.4f}, {0.1f, 0.06f, 0.62f}, 0.04f, 0.025f, 8);
    return m;
}

Mesh BallBin(Chance& dice) {
    Mesh m;
    m.Ink(pal::kSteel);
    for (float y : {0.14f, 0.5f})
        for (float s : kSides) {
            m.Box({-0.5f, y, s * 0.3f - 0.01f}, {0.5f, y + 0.03f, s * 0.3f + 0.01f});
            m.Box({s * 0.5f - 0.01f, y, -0.3f}, {s * 0.5f + 0.01f, y + 0.03f, 0.3f});
        }
    for (float s : kSides)
        for (float z : {-0.3f, 0.3f})
            m.Rod({s * 0.5f, 0, z}, {s * 0.5f, 0.55f, z}, 0.018f, 0.018f, 5);
    // Two layers of four. The odd ones lie towards +z and the even ones towards -z, so neighbours
    // are 0.35 apart and do not touch; 0.36 and the radius of 0.13 just reach the rails at 0.49.
    for (int i = 0; i < 8; ++i)
        m.Ink(dice.Pick({0xf0803au, 0xfdfbf5u, 0xffd23au, 0x5a8fd0u}), Surface::Satin)
            .Ball({-0.36f + 0.24f * float(i % 4), i < 4 ? 0.28f : 0.46f, i % 2 ? 0.13f : -0.13f},
                  Vec3{0.13f}, 8, 5);
    return m;
}

} // namespace art::town
