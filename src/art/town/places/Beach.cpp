// The sand: palms, parasols, huts, and what the sea leaves.
#include "art/town/places/Places.h"
#include "art/town/places/Waterside.h"

namespace art::town {

namespace {

// A folded strip that hangs.
void Frond(Mesh& m, Vec3 top, float turn, float drop) {
    // The frond is four pieces along a curved spine, each with two halves that slope down from it
    // like a roof.
    constexpr int kPieces = 4;
    const Vec3 out{std::cos(turn), 0, std::sin(turn)}, side{-out.z, 0, out.x};
    const auto spine = [&](float t) {
        // The spine reaches 2.5 outwards, rises first and ends exactly drop below its start. With
        // a drop of 0.7 it is about 0.1 up at a quarter of the way, level near the middle and 0.7
        // down at the tip.
        return top + out * (2.5f * t) + Vec3{0, 0.75f * t - (0.75f + drop) * t * t, 0};
    };
    const auto width = [](int i) {
        // Distance from the spine to the edge. The 0.12 keeps the base from shrinking to nothing:
        // the values are about 0.15, 0.37, 0.37 and 0.16, then 0.02 at the tip.
        const float t = 0.12f + float(i) / kPieces;
        return i == kPieces ? 0.02f : 0.4f * std::sin(kPi * std::min(t, 1.f));
    };
    for (int i = 0; i < kPieces; ++i)
        for (const float half : kSides) {
            const auto edge = [&](int end) {
                const float wide = width(end);
                return spine(float(end) / kPieces) + side * (half * wide) -
                       Vec3{0, wide * 0.45f, 0};
            };
            const Vec3 from = spine(float(i) / kPieces), to = spine(float(i + 1) / kPieces);
            m.Ink(half > 0 ? 0x5fb45a : 0x78c866).Quad(from, to, edge(i + 1), edge(i));
            // The same quad the other way round, so that the leaf has a face on both sides.
            m.Quad(edge(i), edge(i + 1), to, from);
        }
}

void Palm(Site& site, float x, float z, uint32_t seed) {
    Chance dice(seed);
    Mesh& m = site.Open(x, z).mesh[Solid];
    // The height is drawn before the turn. The same seed gives the same palm, and swapping or
    // adding draws would reshape them all.
    const float y = site.land.Height(x, z), high = dice.Between(4.6f, 6),
                turn = dice.Between(0, 6.28f);
    const Vec3 foot{x, y - 0.2f, z}, lean{std::cos(turn), 0, std::sin(turn)};
    Vec3 top = foot;
    for (int i = 0; i < 5; ++i) {
        // The trunk bends with the square of t: 0.04 sideways after the first piece, 0.9 at the
        // top. Each piece starts a little thicker than the last one ended, 0.178 on 0.17 for
        // instance, which leaves a ridge at the joint.
        const float t = float(i + 1) / 5, thin = 0.022f * float(i);
        const Vec3 next = foot + Vec3{0, high * t, 0} + lean * (0.9f * t * t);
        m.Ink(i % 2 ? 0xb08a62 : 0xa07c58).Rod(top, next, 0.2f - thin, 0.17f - thin, 8, false);
        top = next;
    }
    // Needs the final top from the loop above. Ten fronds stand 36 degrees apart, and every other
    // one hangs lower.
    for (int i = 0; i < 10; ++i) Frond(m, top, turn + 2 * kPi * float(i) / 10, i % 2 ? 1.5f : 0.7f);
    for (const float nut : {0.f, 2.1f, 4.2f})
        m.Ink(0x9a6a44).Ball(top + Vec3{0.17f * std::cos(nut), -0.16f, 0.17f * std::sin(nut)},
                             {0.13f, 0.14f, 0.13f}, 6, 4);
    // Covers the lower trunk round its foot and follows neither the lean nor the crown.
    site.Box({x - 0.2f, y, z - 0.2f}, {x + 0.2f, y + 3, z + 0.2f});
}

void Palms(Site& site) {
    for (const float x : {-232.f, -206.f, -178.f, -152.f, -126.f, -104.f, -80.f, -54.f, -32.f, -6.f,
                          8.f, 30.f, 90.f, 106.f, 132.f, 150.f})
        Palm(site, x, -239.6f, uint32_t(x + 900));
}

// From the promenade down to the sand.
void StepsToSand(Site& site) {
    constexpr Color kConcrete = 0xe0d8c8;
    for (const float x : {-45.f, -20.f, 20.f, 62.f, 120.f, 165.f}) {
        const float y = site.land.Height(x, -241.2f);
        // The ground's height is passed on negated, so that the change in height cancels the
        // start: a y of 1.8 goes with -1.8. The steps at x = 62 are wider than the rest.
        Steps(site, {x, y, -241.2f}, 0, x == 62 ? 4.f : 3.f, 2.6f, -y, kConcrete);
    }
    const float y = site.land.Height(84.6f, -241.5f);
    Steps(site, {83.6f, y, -241.5f}, -90, 2.6f, 1.6f, -y, kConcrete);
}

// Lies 0.5 to 1.3 east of the given x, which leaves room for a parasol's pole at x itself. A
// lighter band covers one end.
void Towel(Site& site, float x, float z, Color color) {
    const float y = site.land.Height(x, z);
    Mesh& m = site.Open(x, z).mesh[Solid];
    m.Ink(color).Box({x + 0.5f, y + 0.005f, z - 1}, {x + 1.3f, y + 0.03f, z + 0.9f});
    m.Ink(Lighter(color, 0.5f)).Box({x + 0.5f, y + 0.03f, z - 1}, {x + 1.3f, y + 0.05f, z - 0.6f});
}

// So high that the view passes below.
void Parasol(Site& site, float x, float z, Color color) {
    const float y = site.land.Height(x, z);
    Mesh& m = site.Open(x, z).mesh[Solid];
    m.Ink(pal::kWhite).Rod({x, y - 0.2f, z}, {x + 0.12f, y + 2.87f, z}, 0.028f, 0.028f, 6, false);
    // The rings follow the leaning pole: it is 0.12 aside at the top and about 0.1 aside at the
    // height of the rim.
    Ring shade[] = {FlatRing({x + 0.1f, y + 2.31f, z}, 1.35f, 1.35f),
                    FlatRing({x + 0.1f, y + 2.35f, z}, 1.4f, 1.4f),
                    FlatRing({x + 0.12f, y + 2.87f, z}, 0.03f, 0.03f)};
    for (Ring& ring : shade) ring.pleat = 0.035f;
    shade[1].crease = true;
    m.Ink(color).Loft(shade, 16);
    site.Box({x - 0.05f, y, z - 0.05f}, {x + 0.08f, y + 2, z + 0.05f}, Layer::Furniture);
}

void ParasolsAndTowels(Site& site) {
    // Both lambdas share this number. A parasol reads it before its towel advances it, so number 0
    // gives paint 0 over paint 2. The lone towels of the party advance it too, which shifts the
    // colours of all that follow.
    size_t number = 0;
    const auto towel = [&](float x, float z) { Towel(site, x, z, kPaints[(number++ + 2) % 5]); };
    const auto parasol = [&](float x, float z) {
        Parasol(site, x, z, kPaints[number % 5]);
        towel(x, z);
    };
    // The party's own parasols and grills are bodies of the game.
    for (const Point& p : site.plan.points)
        if (p.id.starts_with("BeachBBQManager.ParasolSet")) towel(p.at.x, p.at.z);
    for (const float x : {-260.f, -232.f, -205.f, -170.f, -140.f, -110.f, -84.f, -62.f, -30.f, -8.f,
                          12.f, 84.f, 96.f, 110.f, 130.f, 142.f, 158.f, 172.f})
        parasol(x, -250 - 5 * std::abs(std::sin(x)));
    for (float x = -252; x < 176; x += 14.3f) // a second row, nearer to the water
        if (x < -104 || (x > -84 && x < -2) || (x > 10 && x < 30) || x > 72)
            parasol(x + 3 * std::sin(x), -258.5f + 2 * std::cos(x * 1.7f));
}

// High above the sand, under a roof.
void GuardChair(Site& site) {
    constexpr Color kRed = 0xe5483a;
    constexpr float kSeat = 2.2f;
    const Vec3 at = site.land.At(100, -258);
    Structure b;
    Carpenter c(b);
    for (const float x : {-0.6f, 0.6f})
        for (const float z : {-0.6f, 0.6f})
            b.solid.Ink(pal::kWhite)
                .Rod({x, -0.2f, z}, {x * 0.6f, kSeat, z * 0.6f}, 0.05f, 0.05f, 5, false);
    c.Box({-0.5f, kSeat, -0.5f}, {0.5f, 2.28f, 0.5f}, kRed);
    // The back is on the side of larger z, so the chair looks towards the water.
    c.Box({-0.5f, 2.28f, 0.42f}, {0.5f, 3.1f, 0.5f}, kRed);
    c.Box({-0.8f, 4.0f, -0.8f}, {0.8f, 4.06f, 0.8f}, pal::kWhite);
    for (const float x : {-0.45f, 0.45f})
        b.solid.Ink(pal::kWhite).Rod({x, kSeat, 0.45f}, {x, 4, 0.45f}, 0.03f, 0.03f, 5, false);
    site.Add(b, at, 0);
    site.Box(at - Vec3{0.6f, 0, 0.6f}, at + Vec3{0.6f, kSeat, 0.6f}, Layer::Furniture);
}

void NameBoard(Site& site) {
    site.Sign(site.Open(56, -236), "beach", "", {57.2f, 2.0f, -237.6f}, 0, 0.7f, 0.06f);
    // The posts stand 1.5 to either side of the sign's middle at x = 57.2 and 0.06 behind it.
    for (const float x : {55.7f, 58.7f})
        site.Open(x, -237)
            .mesh[Solid]
            .Ink(pal::kWood)
            .Rod({x, 0, -237.66f}, {x, 2.7f, -237.66f}, 0.06f, 0.06f, 6);
}

Structure BathingHut(Color paint) {
    Structure hut;
    Carpenter c(hut);
    c.Box({-1.35f, -0.6f, -1.3f}, {1.35f, 0.12f, 1.9f}, 0xd8a870);
    for (int i = 0; i < 7; ++i) {
        const float x = -1.12f + 0.32f * float(i);
        // Seven boards of 0.32 fill the width from -1.12 to 1.12, and both outer ones have the
        // hut's paint. Faces hidden between boards, under the roof or on the deck are left out, so
        // only the first board has a left face and only the last a right one.
        c.Box({x, 0.12f, -1.1f}, {x + 0.32f, 2.3f, 1.1f}, i % 2 ? pal::kWhite : paint,
              Surface::Matt, kNoBottom | kNoTop | (i > 0 ? kNoLeft : 0) | (i < 6 ? kNoRight : 0));
    }
    c.Box({-0.42f, 0.13f, 1.09f}, {0.42f, 2, 1.14f}, Darker(paint, 0.2f));
    hut.solid.Ink(0xcfeaf4, Surface::Gloss)
        .Rod({0, 1.55f, 1.13f}, {0, 1.55f, 1.16f}, 0.16f, 0.16f, 10);
    Structure roof;
    Carpenter(roof).Gable({0, 2.3f, 0}, 1.1f, 1.12f, 0.8f, paint, 0.25f);
    // The roof is a Structure of its own so that it can be turned by 90 degrees without turning
    // the hut.
    hut.Add(roof, Turn(90));
    return hut;
}

void Raft(Site& site, float x, float z) {
    // The raft's heights count from the sea, not from the land below it.
    const float y = site.plan.sea;
    Mesh& m = site.Open(x, z).mesh[Solid];
    m.Ink(0xffc23a, Surface::Satin)
        .RoundBox({x - 2.2f, y - 0.3f, z - 2.2f}, {x + 2.2f, y + 0.26f, z + 2.2f}, 0.15f);
    m.Ink(0xe2b888).Box({x - 2, y + 0.2f, z - 2}, {x + 2, y + 0.3f, z + 2});
    m.Ink(pal::kWhite).Rod({x + 1.8f, y, z - 1.8f}, {x + 1.8f, y + 3, z - 1.8f}, 0.04f, 0.03f, 5);
    m.Ink(0xf0685a).Box({x + 1, y + 2.4f, z - 1.81f}, {x + 1.8f, y + 2.95f, z - 1.79f});
    site.Box({x - 2.2f, y - 0.3f, z - 2.2f}, {x + 2.2f, y + 0.3f, z + 2.2f}, Layer::Furniture);
}

void Starfish(Site& site, float x, float z, Chance& dice) {
    Mesh& m = site.Open(x, z).mesh[Solid].Ink(dice.Pick({0xf0805a, 0xf59bbb, 0xffb04a}));
    const Vec3 at = site.land.At(x, z) + Vec3{0, 0.02f, 0};
    // Five arms 72 degrees apart look the same after each 72, so a larger turn would add nothing.
    const float turn = dice.Between(0, 72);
    const Seen near(m, Mesh::Near);
    for (int i = 0; i < 5; ++i) Spike(m, at, Away(at, turn + 72 * float(i), 0.17f), 0.05f);
}

void BathingHuts(Site& site) {
    constexpr float kZ = -246.7f;
    size_t number = 0;
    for (const float first : {-148.f, -8.f, 135.f})
        for (int i = 0; i < 4; ++i) {
            // Huts stand 3.3 apart. A deck of 2.7 scaled by 1.15 takes about 3.1, so neighbours
            // just clear each other.
            const float x = first + 3.3f * float(i);
            Put(site, BathingHut(kPaints[number++ % 5]), x, kZ, 180, {1.15f, 1.2f, 1.15f});
            // Taken from the unscaled deck: its y runs from -0.6 to 0.12 with the middle at -0.24,
            // and its z from -1.3 to 1.9 with the middle at 0.3, which the turn by 180 makes -0.3.
            site.Block({x, site.land.Height(x, kZ) - 0.24f, kZ - 0.3f}, {1.35f, 0.36f, 1.6f}, 180,
                       Layer::Steps); // its deck
        }
}

void Shoreline(Site& site) {
    // One dice serves starfish and rocks alike, so a draw added anywhere moves everything after
    // it.
    Chance dice(23);
    for (float x = -250; x < 176; x += dice.Between(5, 14))
        Starfish(site, x, dice.Between(-265, -261), dice);
    for (const float x : {-290.f, -276.f, 266.f, 340.f, 430.f})
        for (int i = 0; i < 7; ++i) {
            // Braces fix the order of the draws, x before z; in the parentheses of a call it would
            // be left to the compiler.
            const Vec2 at{x + dice.Between(-5, 5), dice.Between(-277, -260)};
            ShoreRock(site, at.x, at.y, dice.Between(0.7f, 2.4f), dice);
        }
}

} // namespace

void Beach(Site& site) {
    Palms(site);
    StepsToSand(site);
    ParasolsAndTowels(site);
    GuardChair(site);
    for (float x = -41; x < 183; x += 24) PlaceBench(site, x, -234.4f, 180);
    NameBoard(site);
    BathingHuts(site);
    Raft(site, 30, -292);
    Raft(site, -70, -296);
    Shoreline(site);
}

} // namespace art::town
