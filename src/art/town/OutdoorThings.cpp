/*
 * Builds small outdoor things as Structures: shapes go into the solid mesh, panes into the glass
 * mesh, and some things also list light sources. Ink sets the colour for the shapes that follow
 * it, so the order of the calls matters. Things that take a seed come out the same for the same
 * seed. The traffic light is built dark, and Lit makes a separate mesh from the same table of
 * lamps to lay over it; the bus stop borrows the bench, and the torii bends its top beams from a
 * table too.
 */
#include "art/town/OutdoorThings.h"

#include "art/town/Carpenter.h"
#include "art/town/signs/Signs.h"

namespace art {

Structure Petals(uint32_t seed, float radius, int count) {
    Structure b;
    Chance dice(seed);
    for (int i = 0; i < count; ++i) {
        // The square root spreads the petals evenly over the area; without it they would crowd in
        // the middle. A draw of 0.25 lands at half the radius, and a quarter of the circle's area
        // lies within that.
        const float turn = dice.Unit() * 2 * kPi, out = std::sqrt(dice.Unit()) * radius,
                    size = dice.Between(0.03f, 0.055f);
        // Read from right to left: the outline, about two units long, is shrunk, then turned, then
        // moved to its place.
        const Local here(b.solid, Move({std::cos(turn) * out, 0, std::sin(turn) * out}) *
                                      Turn(dice.Between(0, 360)) * Mat4::Scaling(Vec3{size}));
        constexpr Vec3 kEdge[] = {
            {0, 0, -1.1f}, {-0.6f, 0, 0.1f}, {-0.35f, 0, 1}, {0.35f, 0, 1}, {0.6f, 0, 0.1f}};
        b.solid.Ink(i % 4 ? pal::kBlossom : 0xffe2ec, Surface::Ink).Fan(kEdge);
    }
    return b;
}

// The arm bends forward to z = 0.75, where shade, bulb and light share one axis. The light sits at
// 3.4, just below the bulb's lowest point at 3.43, so it is not inside the bulb.
Structure LampPost() {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(0x4a7f78, Surface::Satin).Rod({0, 0, 0}, {0, 0.5f, 0}, 0.13f, 0.09f, 8);
    m.Rod({0, 0.5f, 0}, {0, 3.5f, 0}, 0.055f, 0.05f, 8, false);
    Vec3 arm[] = {{0, 3.45f, 0}, {0, 3.85f, 0.15f}, {0, 3.95f, 0.50f}, {0, 3.82f, 0.75f}};
    m.Tube(arm, 0.04f, 6);
    m.Ink(0x4a7f78, Surface::Satin).Rod({0, 3.62f, 0.75f}, {0, 3.86f, 0.75f}, 0.26f, 0.06f, 10);
    m.Ink(pal::kLamp, Surface::Lamp).Ball({0, 3.58f, 0.75f}, {0.16f, 0.15f, 0.16f}, 9, 6);
    b.lamps.push_back({{0, 3.4f, 0.75f}, 0xffd596, 130, 11});
    return b;
}

Structure Bench() {
    Structure b;
    Carpenter c(b);
    // Boards 0.10 deep every 0.12 leave gaps of 0.02.
    for (int i = 0; i < 4; ++i)
        c.Box({-0.85f, 0.42f, -0.20f + 0.12f * float(i)}, {0.85f, 0.46f, -0.10f + 0.12f * float(i)},
              i % 2 ? pal::kWood : 0xd29c64);
    // Each board of the back is 0.13 higher and 0.012 further back than the one below, which gives
    // the back its slant.
    for (int i = 0; i < 3; ++i)
        c.Box({-0.85f, 0.56f + 0.13f * float(i), -0.285f - 0.012f * float(i)},
              {0.85f, 0.66f + 0.13f * float(i), -0.245f - 0.012f * float(i)},
              i % 2 ? pal::kWood : 0xd29c64);
    for (float x : {-0.7f, 0.7f}) { // a bar under the seat joins its back to the front leg
        // The post's front at -0.282 cuts into even the lowest back board, whose rear is at
        // -0.285. If the slant changes, check that the boards still touch it.
        c.Box({x - 0.04f, 0, -0.337f}, {x + 0.04f, 0.95f, -0.282f}, 0x4a7f78);
        c.Box({x - 0.035f, 0.35f, -0.3f}, {x + 0.035f, 0.42f, 0.18f}, 0x4a7f78);
        c.Box({x - 0.04f, 0, 0.16f}, {x + 0.04f, 0.42f, 0.24f}, 0x4a7f78);
    }
    return b;
}

// Its light has no shades: hoops and rims show that it is round.
void PaperLantern(Mesh& m, Vec3 middle, float radius, Color paper) {
    const float half = radius * 1.34f;
    m.Ink(paper, Surface::Lamp).Ball(middle, {radius, half, radius}, 10, 6);
    // One dark rod runs right through the lantern. The glowing ball hides all but its two ends,
    // which show as the rims.
    m.Ink(0x3a3d48).Rod(middle - Vec3{0, half * 1.08f, 0}, middle + Vec3{0, half * 1.15f, 0},
                        radius * 0.5f, radius * 0.5f, 8);
    // From here to the end of the function the shapes are for near views only.
    const Seen near(m, Mesh::Near);
    m.Ink(Darker(paper, 0.3f), Surface::Lamp);
    for (const float up : {-0.6f, -0.3f, 0.f, 0.3f, 0.6f}) {
        // The ball's width at this height, plus a little so that the hoop stands out. At up = 0.6
        // the root is 0.8, so the hoop's radius is 0.83 of the lantern's.
        const float wide = radius * (std::sqrt(1 - up * up) + 0.03f);
        const Vec3 at = middle + Vec3{0, half * up, 0};
        m.Rod(at - Vec3{0, 0.006f, 0}, at + Vec3{0, 0.006f, 0}, wide, wide, 12);
    }
}

Structure VendingMachine(uint32_t seed) {
    Structure b;
    Carpenter c(b);
    // The seed only picks the colour: 6 gives 6 % 4 = 2, the near-white one.
    constexpr Color kTones[] = {0xe5483a, 0x3f7fd0, 0xfdfbf5, 0x3fa66a};
    b.solid.Ink(kTones[seed % 4], Surface::Gloss)
        .RoundBox({-0.52f, -0.03f, -0.75f}, {0.52f, 1.88f, 0}, 0.04f);
    PutSign(b.solid, Sign::Drinks, {0, 0.78f, 0.004f}, 0, 1.02f, 0, Surface::Lamp);
    c.Box({-0.44f, 0.20f, -0.01f}, {0.20f, 0.44f, 0.015f}, 0x2c2f3a);
    c.Box({0.28f, 0.50f, -0.01f}, {0.44f, 0.72f, 0.02f}, pal::kSteel);
    // The flags name faces to leave out, so the complement of kNoBack leaves only the back. The
    // boxes below may therefore reach forward to z = 0 without adding faces inside the machine.
    constexpr unsigned kBack = ~unsigned(kNoBack); // its vents
    b.solid.Ink(0xb4bcc6).Box({-0.44f, 0.14f, -0.758f}, {0.44f, 1.8f, 0}, kBack);
    // The slits lie at -0.765, behind the grey plate at -0.758, which itself lies behind the case
    // at -0.75.
    for (int i = 0; i < 5; ++i)
        b.solid.Ink(0x2c2f3a).Box({-0.34f, 0.28f + 0.09f * float(i), -0.765f},
                                  {0.34f, 0.32f + 0.09f * float(i), 0}, kBack);
    b.lamps.push_back({{0, 1.2f, 0.6f}, 0xe8f4ff, 25, 4});
    return b;
}

Structure BusStop() {
    Structure b;
    Carpenter c(b);
    b.solid.Ink(pal::kSteel, Surface::Satin)
        .Rod({-1.9f, 0, 0}, {-1.9f, 2.3f, 0}, 0.035f, 0.035f, 6);
    PutSign(b.solid, Sign::BusStop, {-1.9f, 1.45f, 0.04f}, 0, 0.95f, 0.03f);
    // The same sign turned round, for those who come from behind. Both stand 0.04 from the axis,
    // just clear of the pole's radius of 0.035.
    PutSign(b.solid, Sign::BusStop, {-1.9f, 1.45f, -0.04f}, 180, 0.95f);
    for (float x : {-1.3f, 1.3f})
        b.solid.Ink(pal::kWhite).Rod({x, 0, -0.8f}, {x, 2.35f, -0.8f}, 0.04f, 0.04f, 6);
    c.Box({-1.6f, 2.35f, -1.05f}, {1.6f, 2.43f, 0.35f}, pal::kRoofTeal);
    b.glass.Ink(pal::kGlass)
        .Quad({-1.3f, 0.3f, -0.8f}, {1.3f, 0.3f, -0.8f}, {1.3f, 2.1f, -0.8f}, {-1.3f, 2.1f, -0.8f});
    // Moved back by 0.45, the rear of the bench comes to -0.787, just in front of the pane at
    // -0.8.
    b.Add(Bench(), Move({0, 0, -0.45f}));
    PutSign(b.solid, Sign::Map, {0.9f, 1.0f, -0.77f}, 0, 0.7f);
    return b;
}

namespace {

// One lamp of the traffic light: its middle, the axis it looks along, and its colour when lit.
// TrafficLight and Lit both read it, which keeps their bulbs in the same places.
struct SignalLamp {
    Signal which;
    Vec3 at, faces;
    float radius;
    Color lit;
};
constexpr Vec3 kLeft{-1, 0, 0}, kBack{0, 0, -1}, kAhead{0, 0, 1};
constexpr float kWalkHead = 0.2f; // from the middle of the pole
// The places must match the cases that TrafficLight builds: the row of three on the case over the
// road, the pairs on the two heads at the pole. A Signal without a row here would make Lit return
// an empty mesh.
constexpr SignalLamp kSignalLamps[] = {
    {Signal::Green, {-2.70f, 4.55f, 0.11f}, kAhead, 0.13f, 0x2fffa0},
    {Signal::Orange, {-2.35f, 4.55f, 0.11f}, kAhead, 0.13f, 0xffb020},
    {Signal::Red, {-2.00f, 4.55f, 0.11f}, kAhead, 0.13f, 0xff3a2a},
    {Signal::WaitLeft, {-kWalkHead, 2.72f, 0}, kLeft, 0.12f, 0xff3a2a},
    {Signal::WalkLeft, {-kWalkHead, 2.40f, 0}, kLeft, 0.12f, 0x2fffa0},
    {Signal::WaitBack, {0, 2.72f, -kWalkHead}, kBack, 0.12f, 0xff3a2a},
    {Signal::WalkBack, {0, 2.40f, -kWalkHead}, kBack, 0.12f, 0x2fffa0},
};

// A flat bulb. What is lit covers what is dark.
void AddBulb(Mesh& m, const SignalLamp& lamp, float size) {
    // Ones across the lamp and zero along its axis. For kAhead this is (1, 1, 0), so a bulb of
    // 0.13 gets the radii 0.13, 0.13 and 0.04. It works only for directions along an axis; the
    // sign does not matter.
    const Vec3 across = Vec3{1} - Abs(lamp.faces);
    m.Ball(lamp.at, (across * lamp.radius + Abs(lamp.faces) * 0.04f) * size, 10, 6);
}

} // namespace

Structure TrafficLight() {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(pal::kSteel, Surface::Satin).Rod({0, 0, 0}, {0, 4.6f, 0}, 0.08f, 0.06f, 8);
    m.Rod({0, 4.4f, 0}, {-2.4f, 4.6f, 0}, 0.045f, 0.04f, 6);
    m.Ink(0xe8eaee).RoundBox({-2.9f, 4.35f, -0.10f}, {-1.8f, 4.75f, 0.12f}, 0.05f);
    m.Ink(0x5a6274);
    // Both heads reach in to 0.05 from the middle, less than the pole's radius, so they join it
    // without brackets.
    m.RoundBox({-kWalkHead, 2.2f, -0.17f}, {-0.05f, 2.9f, 0.17f}, 0.03f);
    m.RoundBox({-0.17f, 2.2f, -kWalkHead}, {0.17f, 2.9f, -0.05f}, 0.03f);
    for (const SignalLamp& lamp : kSignalLamps)
        AddBulb(m.Ink(Darker(lamp.lit, 0.7f), Surface::Gloss), lamp, 1);
    return b;
}

// In the coordinates of TrafficLight, so it has to be placed exactly as the post is. The factor of
// 1.12 makes the bulb larger in every direction, and it encloses the dark one.
Mesh Lit(Signal which) {
    Mesh m;
    for (const SignalLamp& lamp : kSignalLamps)
        if (lamp.which == which) AddBulb(m.Ink(lamp.lit, Surface::Lamp), lamp, 1.12f);
    return m;
}

Structure PostBox() {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(0xe5402f, Surface::Gloss).Rod({0, 0.12f, 0}, {0, 1.16f, 0}, 0.20f, 0.20f, 14, false);
    m.Rod({0, 0, 0}, {0, 0.12f, 0}, 0.25f, 0.24f, 14);
    m.Rod({0, 1.16f, 0}, {0, 1.22f, 0}, 0.25f, 0.25f, 14);
    m.Ball({0, 1.22f, 0}, {0.22f, 0.12f, 0.22f}, 14, 6);
    // The slot's front at 0.205 and the label's at 0.203 stand just clear of the round body, whose
    // radius is 0.20.
    m.Ink(0x2a2024).Box({-0.11f, 0.98f, 0.17f}, {0.11f, 1.02f, 0.205f});
    m.Ink(pal::kWhite).Box({-0.08f, 0.70f, 0.18f}, {0.08f, 0.86f, 0.203f});
    return b;
}

// The draws follow one sequence: bloom, turn, then sizes and greens bush by bush. One more draw in
// between changes how later parts look for a given seed.
Structure Azalea(uint32_t seed) {
    Structure b;
    Mesh& m = b.solid;
    Chance dice(seed + 4000);
    // With kLeaf the blossoms are as green as leaves, so the bush hardly seems to bloom.
    const Color bloom =
        dice.Pick({Color(0xff7aa8), pal::kBlossomDeep, pal::kWhite, Color(0xe85a8a), pal::kLeaf});
    const float turn = dice.Between(0, 6.28f);
    for (int i = 0; i < 3; ++i) {
        // The first bush is the largest and stands in the middle. The others are 0.78 away, less
        // than the sum of the radii, so they grow into it.
        const float radius = i ? dice.Between(0.36f, 0.48f) : 0.62f,
                    toBush = turn + 2.3f * float(i), far = i ? 0.78f : 0;
        // The middle is at 0.42 of the radius but the ball reaches 0.82 down, so its lower part is
        // in the ground.
        const Vec3 middle{far * std::cos(toBush), radius * 0.42f, far * std::sin(toBush)};
        m.Ink(Mixed(pal::kDeepLeaf, pal::kLeaf, dice.Unit()))
            .Ball(middle, {radius, radius * 0.82f, radius}, 7, 4);
        const Seen near(m, Mesh::Near);
        for (int k = 0; k < 4; ++k) { // one on top, the others round it
            const float out = k ? 0.52f : 0, toBloom = 2.1f * float(k) + toBush;
            // A point on the ball's surface as a share of its radius, flattened by the same 0.82.
            // For out = 0.52 the height is about 0.85 * 0.82 = 0.70.
            const Vec3 up{out * std::cos(toBloom), std::sqrt(1 - out * out) * 0.82f,
                          out * std::sin(toBloom)};
            m.Ink(bloom).Ball(middle + up * radius, {0.1f, 0.07f, 0.1f}, 4, 2);
        }
    }
    return b;
}

Structure Parasol(Color cloth, Color table) {
    Structure b;
    Mesh& m = b.solid;
    // It ends at 2.99 so as not to poke through the top of the cloth at 3.
    m.Ink(pal::kWhite).Rod({0, 0, 0}, {0, 2.99f, 0}, 0.03f, 0.03f, 6, false);
    m.Rod({0, 0, 0}, {0, 0.06f, 0}, 0.3f, 0.28f, 12);
    m.Ink(table, Surface::Satin).Rod({0, 0.7f, 0}, {0, 0.74f, 0}, 0.55f, 0.55f, 16);
    for (int i = 0; i < 8; ++i) { // eight panels, seen from above and below
        const auto rim = [](int panel) {
            const float turn = 2 * kPi * float(panel) / 8;
            return Vec3{1.5f * std::cos(turn), 2.5f, 1.5f * std::sin(turn)};
        };
        const Vec3 top{0, 3, 0}, p = rim(i), q = rim(i + 1), drop{0, -0.16f, 0};
        m.Ink(i % 2 ? cloth : pal::kWhite);
        // A triangle given as a quad with its last corner repeated. The second call runs the other
        // way round, for the view from below, and the hanging edge is doubled likewise.
        m.Quad(top, q, p, p);
        m.Quad(top, p, q, q);
        m.Quad(p, q, q + drop, p + drop);
        m.Quad(q, p, p + drop, q + drop);
    }
    return b;
}

namespace {

// Curved upwards at both ends.
struct Beam {
    float reach, above; // reach: times as far as the posts; above: their tops
    float high, deep;   // half of it
    Color color;
};
// The lower beam spans -0.05 to 0.25 above the posts' tops and the upper one 0.19 to 0.41, so they
// overlap and no gap shows between them.
constexpr Beam kToriiBeams[] = {{1.42f, 0.10f, 0.15f, 0.17f, pal::kVermilion},
                                {1.50f, 0.30f, 0.11f, 0.24f, 0x3a3a48}};

void AddBeam(Mesh& m, const Beam& beam, float toPost, float top) {
    std::vector<Ring> rings;
    for (int i = -4; i <= 4; ++i) {
        const float t = float(i) / 4;
        // The lift grows with the square of t: 0.065 halfway out, 0.26 at the ends. The beam stays
        // nearly level in the middle and sweeps up late.
        rings.push_back({{t * toPost * beam.reach, top + beam.above + 0.26f * t * t, 0},
                         {0, beam.high, 0},
                         {0, 0, beam.deep}});
        rings.back().square = 0.9f;
    }
    m.Ink(beam.color, Surface::Satin).Loft(rings, 8, true, true);
}

} // namespace

Structure Torii(float width) {
    Structure b;
    Mesh& m = b.solid;
    // A width of 4 gives tops at 4.2 and a tie beam at about 3.19. Thicknesses do not grow with
    // the width.
    const float top = width * 1.05f, toPost = width / 2, tie = top * 0.76f;
    for (const float side : kSides) {
        const float x = side * toPost;
        m.Ink(0x3a3434).Rod({x, 0, 0}, {x, 0.32f, 0}, 0.27f, 0.25f, 12);
        // The posts lean inwards, to 0.95 of their distance at the top, and start at 0.3, inside
        // the dark foot that ends at 0.32.
        m.Ink(pal::kVermilion, Surface::Satin)
            .Rod({x, 0.3f, 0}, {x * 0.95f, top, 0}, 0.19f, 0.165f, 12);
    }
    m.Box({-toPost * 1.22f, tie, -0.11f}, {toPost * 1.22f, tie + 0.26f, 0.11f});
    m.Box({-0.14f, tie + 0.26f, -0.08f}, {0.14f, top, 0.08f});
    for (const Beam& beam : kToriiBeams) AddBeam(m, beam, toPost, top);
    PutSign(m, Sign::Shrine, {0, tie + 0.20f, 0.16f}, 0, 0.95f, 0.07f);
    return b;
}

Structure StoneLantern() {
    Structure b;
    Mesh& m = b.solid;
    m.Ink(pal::kStone).Rod({0, 0, 0}, {0, 0.16f, 0}, 0.30f, 0.26f, 8);
    m.Rod({0, 0.16f, 0}, {0, 0.86f, 0}, 0.12f, 0.10f, 8, false);
    m.Rod({0, 0.86f, 0}, {0, 0.98f, 0}, 0.13f, 0.25f, 6);
    m.Ink(pal::kLamp, Surface::Lamp).Rod({0, 0.98f, 0}, {0, 1.24f, 0}, 0.15f, 0.15f, 6, false);
    // Six dark posts, each as tall as the glowing core and a little outside its radius, so that
    // the light seems to come through windows.
    for (int i = 0; i < 6; ++i) {
        const float turn = kPi / 3 * (float(i) + 0.5f);
        const Vec3 post{0.165f * std::cos(turn), 0.98f, 0.165f * std::sin(turn)};
        m.Ink(pal::kDarkStone).Rod(post, post + Vec3{0, 0.26f, 0}, 0.028f, 0.028f, 4, false);
    }
    m.Ink(pal::kDarkStone).Rod({0, 1.24f, 0}, {0, 1.42f, 0}, 0.36f, 0.10f, 6);
    m.Ball({0, 1.48f, 0}, {0.07f, 0.09f, 0.07f}, 6, 4);
    b.lamps.push_back({{0, 1.3f, 0.3f}, 0xffc67a, 18, 4});
    return b;
}

} // namespace art
