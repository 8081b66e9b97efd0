/*
 * Turns fixed coordinates into trade signs: a builder takes an empty mesh, adds simple solids to
 * it and returns it by value, so no state passes from one call to the next. Ink sets the colour
 * and surface for whatever is added after it, which is why many shapes follow without an Ink of
 * their own and why moving a line can recolour it. A Local transforms what is added while it
 * lives, so its scope decides which shapes are moved. Layered parts differ a little in depth,
 * because faces in one plane would flicker. Outlines for Prism run counter-clockwise as seen from
 * the front.
 */
#include "art/town/premises/street/Showpieces.h"

#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town::street {

namespace {

constexpr Color kDark = 0x2a2c38;

// Sizes follow from `size`: the eyes sit that far to either side of `at`, and the mouth dips from
// 0.4 to 0.62 of it below. `at` has to lie about on the front surface, since the eyes are only
// 0.02 deep to each side of it. The mesh is left with the dark ink, so a caller must set its own
// before adding more.
void Smile(Mesh& m, Vec3 at, float size) {
    for (float s : kSides)
        m.Ink(kDark, Surface::Gloss)
            .Ball(at + Vec3{s * size, 0, 0}, {size * 0.16f, size * 0.22f, 0.02f}, 7, 4);
    const Vec3 mouth[] = {at + Vec3{-size * 0.4f, -size * 0.4f, 0},
                          at + Vec3{0, -size * 0.62f, 0.005f},
                          at + Vec3{size * 0.4f, -size * 0.4f, 0}};
    m.Tube(mouth, size * 0.06f, 4);
}

// Scales about the origin, so a back at z = 0 and a foot at y = 0 stay where they are. The thing
// itself is left as it was.
Mesh Scaled(const Mesh& thing, float by) {
    Mesh m;
    m.Add(thing, Mat4::Scaling(Vec3{by}));
    return m;
}

} // namespace

Mesh BigLoaf() {
    constexpr Vec2 kSlice[] = {{-0.62f, 0},   {0.62f, 0},     {0.72f, 0.75f},  {0.68f, 0.93f},
                               {0.5f, 1.02f}, {-0.5f, 1.02f}, {-0.68f, 0.93f}, {-0.72f, 0.75f}};
    Mesh m;
    m.Ink(0xc8803a, Surface::Satin).Prism(kSlice, 0, 0.3f);
    {
        // Scaled first, then moved: the crumb reaches from y = 0.06 to 1.02 * 0.88 + 0.06 = 0.96,
        // which leaves about 0.06 of crust below and above. Its front is at 0.32, just ahead of
        // the crust at 0.3. The block ends the transform before the face is added in the loaf's
        // own measures.
        const Local crumb(m, Move({0, 0.06f, 0.02f}) * Mat4::Scaling({0.88f, 0.88f, 1}));
        m.Ink(0xffeeca, Surface::Satin).Prism(kSlice, 0, 0.3f);
    }
    Smile(m, {0, 0.6f, 0.335f}, 0.24f);
    return m;
}

Mesh BigCarrot() {
    Mesh m;
    // A ring is a centre with two half axes, one for height and one for depth. The thickest has a
    // half depth of 0.19 around z = 0.2, so the back stays just in front of the wall.
    const Ring root[] = {{{-1.1f, 0.42f, 0.2f}, {0, 0.02f, 0}, {0, 0, 0.02f}},
                         {{-0.5f, 0.42f, 0.2f}, {0, 0.17f, 0}, {0, 0, 0.15f}},
                         {{0.5f, 0.42f, 0.2f}, {0, 0.29f, 0}, {0, 0, 0.19f}},
                         {{0.72f, 0.42f, 0.2f}, {0, 0.15f, 0}, {0, 0, 0.1f}}};
    m.Ink(0xff8a2e, Surface::Satin).Loft(root, 10, true, true);
    // The leaves begin at x = 0.64, inside the root, which ends at 0.72, so no gap shows.
    // Comparing with 0 is exact here, as the middle value is the literal itself.
    for (float up : {-0.16f, 0.f, 0.16f})
        m.Ink(up == 0 ? pal::kLeaf : pal::kDeepLeaf)
            .Ball({1.0f, 0.42f + up * 1.3f, 0.2f}, {0.36f, 0.11f, 0.1f}, 7, 4);
    return m;
}

Mesh BigHam() {
    Mesh m;
    // Two knobs at each end of the bone; the rod between them keeps their white ink.
    for (float s : kSides)
        for (float up : {-0.11f, 0.11f})
            m.Ink(pal::kWhite, Surface::Gloss)
                .Ball({s * 1.05f, 0.45f + up, 0.22f}, {0.15f, 0.14f, 0.13f}, 8, 5);
    m.Rod({-1, 0.45f, 0.22f}, {1, 0.45f, 0.22f}, 0.1f, 0.1f, 8, false);
    std::vector<Ring> meat;
    // Only the first entry names std::pair: it fixes the type of the list, which bare braces could
    // not do.
    for (const auto& [x, size] : {std::pair{-0.78f, 0.16f},
                                  {-0.7f, 0.27f},
                                  {-0.45f, 0.4f},
                                  {0.f, 0.45f},
                                  {0.45f, 0.4f},
                                  {0.7f, 0.27f},
                                  {0.78f, 0.16f}})
        meat.push_back({{x, 0.45f, 0.22f}, {0, size, 0}, {0, 0, size * 0.48f}});
    // Depth is 0.48 of height, so the thickest ring reaches 0.45 * 0.48 = 0.216 back from z = 0.22
    // and just clears the wall.
    m.Ink(0xa8482e, Surface::Gloss).Loft(meat, 14, true, true);
    return m;
}

Mesh BigFlower() {
    Mesh m;
    // Six petals at steps of 60 degrees. Their centres are 0.36 apart and their radius is 0.27, so
    // neighbours overlap; the even count lets the two pinks alternate all the way round.
    for (int i = 0; i < 6; ++i) {
        const float a = kPi * float(i) / 3;
        m.Ink(i % 2 ? 0xff9ab8 : 0xffb8d0, Surface::Satin)
            .Ball({0.36f * std::cos(a), 0.55f + 0.36f * std::sin(a), 0.1f}, {0.27f, 0.27f, 0.08f},
                  9, 4);
    }
    m.Ink(0xffd23a, Surface::Satin).Ball({0, 0.55f, 0.14f}, {0.22f, 0.22f, 0.12f}, 10, 5);
    Smile(m, {0, 0.58f, 0.25f}, 0.1f);
    for (float s : kSides)
        m.Ink(pal::kLeaf).Ball({s * 0.9f, 0.4f, 0.06f}, {0.34f, 0.13f, 0.05f}, 8, 4);
    return m;
}

Mesh BigBook() {
    Mesh m;
    // Both halves hinge at x = 0 and turn by opposite angles. The corners are chosen by side
    // rather than multiplied by s, because that would swap the lower and the upper x on the left.
    for (float s : kSides) {
        const Local half(m, Move({0, 0.05f, 0.06f}) * Turn(-s * 14));
        m.Ink(pal::kVelvet, Surface::Satin)
            .Box({s > 0 ? 0.f : -0.92f, 0, 0}, {s > 0 ? 0.92f : 0.f, 0.95f, 0.04f});
        m.Ink(0xfffaf0).Box({s > 0 ? 0.f : -0.87f, 0.05f, 0.04f},
                            {s > 0 ? 0.87f : 0.f, 0.9f, 0.09f});
        // The lines count from the bottom, so i = 0 is the short last line of a paragraph. At z =
        // 0.094 they lie 0.004 before the paper, which ends at 0.09.
        for (int i = 0; i < 5; ++i)
            Sheet(m.Ink(0x9aa4b8), s > 0 ? 0.1f : -0.8f, 0.16f + 0.14f * float(i), i ? 0.7f : 0.4f,
                  0.04f, 0.094f);
    }
    return m;
}

Mesh BigTeapot() {
    Mesh m;
    m.Ink(0x6f9f5a, Surface::Gloss).Ball({0, 0.42f, 0.26f}, {0.5f, 0.38f, 0.25f}, 14, 7);
    m.Rod({0, 0.74f, 0.26f}, {0, 0.82f, 0.26f}, 0.24f, 0.16f, 12);
    m.Ink(0xd9b45a, Surface::Gloss).Ball({0, 0.88f, 0.26f}, Vec3{0.07f}, 7, 4);
    // The knob has changed the ink, so the body's green is set again for the spout, which starts
    // inside the body.
    m.Ink(0x6f9f5a, Surface::Gloss)
        .Rod({0.4f, 0.36f, 0.26f}, {0.86f, 0.72f, 0.26f}, 0.13f, 0.05f, 8);
    // The first and last points lie inside the body, so the ends of the handle do not show.
    const Vec3 grip[] = {{-0.4f, 0.6f, 0.26f},
                         {-0.78f, 0.62f, 0.26f},
                         {-0.8f, 0.36f, 0.26f},
                         {-0.42f, 0.24f, 0.26f}};
    m.Ink(0x8a5a3a, Surface::Satin).Tube(Bent(grip, 3), 0.05f, 6);
    return m;
}

Mesh BigBear() { return Scaled(ToyBear(0xc8884a), 1.35f); }

Mesh WhiteBear() { // before a blue sign
    Mesh m = Scaled(ToyBear(0xfdfdfd), 1.3f);
    // Must come before the disc is added: the bear moves forward to make room, while the disc
    // keeps its back at the wall. A plain shift leaves the normals valid.
    for (Vertex& v : m.vertices) v.pos.z += 0.28f;
    Disc(m.Ink(0x3f8fd8, Surface::Satin), {0, 0.56f, 0}, 0.66f, 0.04f, 20);
    return m;
}

Mesh BigCamera() {
    Mesh m;
    m.Ink(0x8a5a3a, Surface::Satin).RoundBox({-0.75f, 0, 0}, {0.75f, 0.72f, 0.2f}, 0.06f);
    m.Ink(pal::kSteel, Surface::Gloss).Box({-0.72f, 0.7f, 0.03f}, {0.72f, 0.84f, 0.18f});
    m.RoundBox({-0.24f, 0.8f, 0.03f}, {0.24f, 1, 0.18f}, 0.04f);
    // Each part of the lens starts 0.01 inside the one behind it: the barrel runs from 0.19 to
    // 0.31, the dark glass from 0.3 to 0.35 and the glint from 0.34. The barrel still has the
    // steel ink of the top plate.
    Disc(m, {0, 0.38f, 0.19f}, 0.32f, 0.12f);
    Disc(m.Ink(kDark, Surface::Gloss), {0, 0.38f, 0.3f}, 0.25f, 0.05f);
    Disc(m.Ink(0x7fb8e8, Surface::Gloss), {0.06f, 0.44f, 0.34f}, 0.09f, 0.02f, 9);
    m.Ink(0xfff2b0, Surface::Lamp).Box({0.44f, 0.5f, 0.19f}, {0.66f, 0.64f, 0.22f}, kNoBack);
    return m;
}

Mesh BigScissors() { // and a comb beneath
    Mesh m;
    for (float s : kSides) {
        // Set anew in each pass, since the grip ring below leaves the ink red.
        m.Ink(pal::kSteel, Surface::Gloss);
        Beam(m, {-s * 0.24f, 0.42f, 0.06f + s * 0.012f}, {1, 0.66f + s * 0.22f, 0.06f + s * 0.012f},
             0.1f, 0.02f, {0, 0, 1});
        // A hoop is made lying flat, and the tilt stands it up to face the street. The Local is
        // declared after the beam, so the beam is not moved by it. The ring centres are 0.52 apart
        // and each ring reaches 0.235 out, so the two do not touch.
        const Local ring(m, Move({-0.52f, 0.6f - s * 0.26f, 0.07f}) * Tilt(90));
        m.Ink(0xd8402e, Surface::Gloss);
        Hoop(m, 0.19f, 0.045f, 14, 5);
    }
    m.Ink(pal::kIron, Surface::Gloss).Ball({0.1f, 0.6f, 0.08f}, {0.05f, 0.05f, 0.03f}, 7, 4);
    return m;
}

Mesh BigSaw() {
    constexpr Vec2 kBlade[] = {{-0.45f, 0.25f}, {1.15f, 0.48f}, {1.15f, 0.68f}, {-0.45f, 0.85f}};
    Mesh m;
    m.Ink(pal::kSteel, Surface::Gloss).Prism(kBlade, 0.05f, 0.08f);
    for (int i = 0; i < 16; ++i) {
        // y follows the lower edge of the blade, which rises 0.23 over 1.6, or about 0.1438 for
        // each unit of x. The last tooth starts at x = 1.06 and ends at 1.15, exactly where the
        // blade does, so a change to the blade needs a new slope and count.
        const float x = 0.1f * float(i) - 0.44f, y = 0.25f + 0.1438f * (x + 0.45f);
        // The two upper points lie inside the blade, so the teeth grow out of it; they are also
        // 0.005 thinner on either face, which keeps the surfaces apart.
        const Vec2 tooth[] = {{x, y + 0.02f}, {x + 0.05f, y - 0.07f}, {x + 0.09f, y + 0.03f}};
        m.Prism(tooth, 0.055f, 0.075f);
    }
    m.Ink(0xd8402e, Surface::Gloss).RoundBox({-1, 0.2f, 0.02f}, {-0.4f, 0.92f, 0.11f}, 0.04f);
    m.Ink(pal::kCream).RoundBox({-0.84f, 0.4f, 0.1f}, {-0.58f, 0.74f, 0.12f}, 0.01f);
    return m;
}

Mesh BigShirt() {
    constexpr Vec2 kBody[] = {{-0.42f, 0}, {0.42f, 0}, {0.42f, 1}, {-0.42f, 1}};
    Mesh m;
    m.Ink(0xfdfbf5).Prism(kBody, 0.03f, 0.12f);
    for (float s : kSides) {
        // Turned about the shoulder. The inner 0.1 of the sleeve reaches into the body and is
        // thinner than it, so the joint is hidden.
        const Local sleeve(m, Move({s * 0.44f, 0.84f, 0}) * Tilt(0, 0, -s * 32));
        m.Ink(0x3f8fd0).Box({s > 0 ? -0.1f : -0.42f, -0.2f, 0.035f},
                            {s > 0 ? 0.42f : 0.1f, 0.14f, 0.115f});
    }
    // Stripes 0.1 high at a pitch of 0.22. They stand 0.005 out at the sides and 0.004 at the
    // front, enough to cover the white cloth.
    for (int i = 0; i < 4; ++i)
        m.Ink(0x3f8fd0).Box({-0.425f, 0.08f + 0.22f * float(i), 0.04f},
                            {0.425f, 0.18f + 0.22f * float(i), 0.124f});
    m.Ink(pal::kDarkWood).Rod({0, 1, 0.08f}, {0, 1.14f, 0.08f}, 0.015f, 0.015f, 5);
    return m;
}

Mesh GreenCross() {
    Mesh m;
    m.Ink(pal::kWhite, Surface::Satin).RoundBox({-0.56f, 0, 0}, {0.56f, 1.08f, 0.08f}, 0.04f);
    m.Ink(0x35c88a, Surface::Lamp).Box({-0.14f, 0.12f, 0.08f}, {0.14f, 0.96f, 0.12f}, kNoBack);
    // Ends at 0.119 and not at 0.12 like the upright: the two bars overlap in the middle, and
    // equal fronts would flicker there.
    m.Box({-0.42f, 0.4f, 0.08f}, {0.42f, 0.68f, 0.119f}, kNoBack);
    return m;
}

// Painted in layers from back to front by z: sky at 0, the pink above at 0.004, sun to 0.008, sea
// at 0.014, glints at 0.018 and the ship to 0.022. The sea ends at y = 0.72, the very height of
// the sun's centre, so it hides the lower half of the sun. A new layer needs a depth of its own
// between these.
Mesh FilmScene() { // a ship at sunset
    Mesh m;
    const Local beforeWall(m, Move({0, 0, 0.02f}));
    // The return type must be spelled out: without it the lambda would return a copy of the mesh,
    // and the shapes would be lost with that copy.
    const auto paint = [&](Color color) -> Mesh& { return m.Ink(color, Surface::Lamp); };
    Sheet(paint(0xffb878), -2.9f, 0.7f, 5.8f, 1, 0);
    Sheet(paint(0xf58a8a), -2.9f, 1.15f, 5.8f, 0.55f, 0.004f);
    Disc(paint(0xffe9a0), {0.9f, 0.72f, 0}, 0.42f, 0.008f, 18);
    Sheet(paint(0x4a6fa8), -2.9f, 0, 5.8f, 0.72f, 0.014f);
    // The glints narrow towards the horizon, from 0.7 wide at y = 0.1 to 0.38 at y = 0.58, and
    // shift by 0.06 in every other row.
    for (int i = 0; i < 5; ++i)
        Sheet(paint(0xffd890), 0.55f + 0.06f * float(i % 2), 0.1f + 0.12f * float(i),
              0.7f - 0.08f * float(i), 0.035f, 0.018f);
    constexpr Vec2 kHull[] = {{-1.6f, 0.42f}, {-0.5f, 0.42f}, {-0.3f, 0.7f}, {-1.85f, 0.7f}},
                   kSail[] = {{-1.5f, 0.78f}, {-0.6f, 0.78f}, {-1, 1.5f}};
    paint(0x5a3a3a).Prism(kHull, 0, 0.022f);
    paint(0xfff6e0).Prism(kSail, 0, 0.022f);
    return m;
}

Mesh BigNoodles() {
    Mesh m;
    const Ring bowl[] = {FlatRing({0, 0, 0.34f}, 0.3f, 0.16f),
                         FlatRing({0, 0.1f, 0.34f}, 0.34f, 0.18f),
                         FlatRing({0, 0.58f, 0.34f}, 0.86f, 0.33f)};
    m.Ink(0xd8402e, Surface::Gloss).Loft(bowl, 16, true);
    // Centred at the height of the rim and a little smaller than it, so just the upper half shows
    // as a heap.
    m.Ink(0xf2d08a, Surface::Satin).Ball({0, 0.58f, 0.34f}, {0.8f, 0.17f, 0.3f}, 14, 4);
    // The orange ball is further forward than the white one: its front is at 0.57 against 0.55, so
    // it breaks through.
    for (float x : {-0.42f, -0.06f}) {
        m.Ink(0xfdfbf5, Surface::Gloss).Ball({x, 0.72f, 0.42f}, {0.17f, 0.1f, 0.13f}, 9, 4);
        m.Ink(0xffa82e, Surface::Gloss).Ball({x, 0.76f, 0.5f}, {0.09f, 0.07f, 0.07f}, 8, 4);
    }
    m.Ink(0x2f5a4a).Box({0.3f, 0.55f, 0.2f}, {0.62f, 0.98f, 0.23f});
    for (float s : kSides)
        m.Ink(pal::kDarkWood, Surface::Satin)
            .Rod({0.1f, 0.6f, 0.3f}, {0.95f + s * 0.07f, 1.06f, 0.3f}, 0.022f, 0.03f, 5);
    return m;
}

Mesh BigPancake() { // on its iron plate
    Mesh m;
    Disc(m.Ink(0x3a3434, Surface::Satin), {0, 0.52f, 0}, 0.56f, 0.05f, 20);
    for (float s : kSides)
        m.RoundBox({s * 0.68f - 0.16f, 0.42f, 0}, {s * 0.68f + 0.16f, 0.62f, 0.04f}, 0.02f);
    Disc(m.Ink(0xc8803a, Surface::Gloss), {0, 0.52f, 0.04f}, 0.47f, 0.08f, 18);
    Disc(m.Ink(0x8a4a2a, Surface::Gloss), {0, 0.52f, 0.11f}, 0.4f, 0.02f, 16);
    std::vector<Vec3> sauce;
    // Nine points from x = -0.3 to 0.3, by turns 0.2 below and above the centre, make the zigzag.
    // The outermost are 0.36 from the centre, inside the brown disc of 0.4.
    for (int i = 0; i < 9; ++i)
        sauce.push_back({0.075f * float(i - 4), 0.52f + (i % 2 ? 0.2f : -0.2f), 0.14f});
    m.Ink(0xfff6d8, Surface::Satin).Tube(sauce, 0.022f, 4);
    return m;
}

Mesh BigPencil() {
    Mesh m;
    // Six-sided pieces on one axis. Each has to start at the x where the one before ends, and the
    // cone must begin with the shaft's radius of 0.18 and end with the lead's 0.06, or steps
    // appear.
    const auto part = [&](float x0, float x1, float r0, float r1, Color color) {
        m.Ink(color, Surface::Satin).Rod({x0, 0.4f, 0.2f}, {x1, 0.4f, 0.2f}, r0, r1, 6);
    };
    part(-2.1f, -1.8f, 0.17f, 0.17f, 0xf59bbb);
    part(-1.8f, -1.6f, 0.185f, 0.185f, pal::kSteel);
    part(-1.6f, 1.4f, 0.18f, 0.18f, 0xffc23a);
    part(1.4f, 1.85f, 0.18f, 0.06f, 0xf2d8b0);
    part(1.85f, 2.05f, 0.06f, 0.005f, 0x3a3d48);
    return m;
}

Mesh BigNotes() {
    Mesh m;
    m.Ink(0x6f5aa8, Surface::Gloss);
    for (float s : kSides) {
        const Local head(m, Move({s * 0.4f, 0.16f + s * 0.06f, 0.1f}) * Tilt(0, 0, 20));
        m.Ball({0, 0, 0}, {0.2f, 0.15f, 0.09f}, 12, 6);
    }
    // A loop of its own, because the tilt of the heads would also slant the stems. Their tops, at
    // 0.78 and 0.98, end inside the beam, which climbs by the same 0.2.
    for (float s : kSides)
        m.Box({s * 0.4f - 0.18f, 0.16f + s * 0.06f, 0.07f},
              {s * 0.4f - 0.12f, 0.88f + s * 0.1f, 0.13f});
    constexpr Vec2 kBeam[] = {{-0.58f, 0.72f}, {0.28f, 0.92f}, {0.28f, 1.08f}, {-0.58f, 0.88f}};
    m.Prism(kBeam, 0.06f, 0.14f);
    return m;
}

Mesh PixelHeart() {
    // Rows run from the top down, so y is subtracted below. The loop limits 6 and 7 must match
    // this table. Cells are 0.17 by 0.16 at a pitch of 0.19 by 0.18, which leaves gaps of 0.02.
    constexpr const char* kRows[] = {".##.##.", "#######", "#######",
                                     ".#####.", "..###..", "...#..."};
    Mesh m;
    for (int y = 0; y < 6; ++y)
        for (int x = 0; x < 7; ++x)
            if (kRows[y][x] == '#')
                m.Ink(y < 2 && x == 1 ? 0xfff0f6 : 0xff5a9a, Surface::Lamp)
                    .Box({0.19f * float(x) - 0.66f, 0.95f - 0.18f * float(y), 0.02f},
                         {0.19f * float(x) - 0.49f, 1.11f - 0.18f * float(y), 0.1f}, kNoBack);
    return m;
}

Mesh BigShoe() {
    Mesh m;
    m.Ink(pal::kWhite, Surface::Satin).RoundBox({-0.85f, 0, 0.02f}, {0.9f, 0.16f, 0.4f}, 0.05f);
    // From heel to toe. The undersides lie between 0.07 and 0.12, below the top of the sole at
    // 0.16, so no gap opens between them.
    const Ring body[] = {{{-0.78f, 0.3f, 0.21f}, {0, 0.2f, 0}, {0, 0, 0.14f}},
                         {{-0.5f, 0.4f, 0.21f}, {0, 0.32f, 0}, {0, 0, 0.17f}},
                         {{0.05f, 0.32f, 0.21f}, {0, 0.24f, 0}, {0, 0, 0.18f}},
                         {{0.62f, 0.24f, 0.21f}, {0, 0.17f, 0}, {0, 0, 0.17f}},
                         {{0.84f, 0.2f, 0.21f}, {0, 0.08f, 0}, {0, 0, 0.1f}}};
    m.Ink(0xe5584a, Surface::Gloss).Loft(body, 12, true, true);
    m.Rod({-0.52f, 0.6f, 0.21f}, {-0.52f, 0.84f, 0.21f}, 0.2f, 0.21f, 12);
    // Each lace is 0.15 further to the toe and starts 0.05 lower, following the slope of the
    // upper.
    for (int i = 0; i < 4; ++i)
        m.Ink(pal::kWhite)
            .Box({-0.25f + 0.15f * float(i), 0.4f - 0.05f * float(i), 0.3f},
                 {-0.18f + 0.15f * float(i), 0.66f - 0.06f * float(i), 0.39f});
    return m;
}

Mesh BigWheel() {
    Mesh m;
    // The wheel is built lying in the x-z plane and stood up by this tilt, which holds to the end
    // of the function. The hub's y radius of 0.07 therefore becomes its depth.
    const Local flat(m, Move({0, 0.56f, 0.08f}) * Tilt(90));
    m.Ink(0x3a3d48);
    Hoop(m, 0.54f, 0.045f, 22, 5);
    m.Ink(pal::kSteel, Surface::Gloss);
    for (int i = 0; i < 12; ++i) {
        const float a = kPi * float(i) / 6;
        // 0.52 reaches into the tyre, whose inner edge is at 0.495.
        m.Rod({0, 0, 0}, {0.52f * std::cos(a), 0, 0.52f * std::sin(a)}, 0.009f, 0.009f, 3, false);
    }
    m.Ink(0xe5483a, Surface::Gloss).Ball({0, 0, 0}, {0.1f, 0.07f, 0.1f}, 9, 4);
    return m;
}

Mesh CoffeeMill() {
    Mesh m;
    m.Ink(0x7a4a2c, Surface::Satin).RoundBox({-0.36f, 0, 0.02f}, {0.36f, 0.52f, 0.5f}, 0.04f);
    m.Ink(0xe8c593).Box({-0.2f, 0.12f, 0.48f}, {0.2f, 0.34f, 0.53f}, kNoBack);
    m.Ink(pal::kGold, Surface::Gloss).Ball({0, 0.23f, 0.55f}, Vec3{0.04f}, 6, 4);
    // Centred on the top of the box, so the upper half shows as a dome. It ends at 0.82, which
    // hides the foot of the axle at 0.78.
    m.Ink(0xc8783a, Surface::Gloss).Ball({0, 0.52f, 0.26f}, {0.32f, 0.3f, 0.24f}, 12, 6);
    m.Ink(pal::kIron, Surface::Gloss).Rod({0, 0.78f, 0.26f}, {0, 0.9f, 0.26f}, 0.03f, 0.03f, 6);
    m.Rod({0, 0.9f, 0.26f}, {0.62f, 0.94f, 0.26f}, 0.025f, 0.025f, 5);
    m.Ink(0x7a4a2c, Surface::Satin).Ball({0.62f, 1, 0.26f}, {0.07f, 0.1f, 0.07f}, 7, 4);
    return m;
}

Mesh VaultDoor() {
    Mesh m;
    const Vec3 c{0, 1.15f, 0};
    Disc(m.Ink(0x7f8aa0, Surface::Gloss), c, 1.12f, 0.06f, 28);
    Disc(m.Ink(0xc4ccd8, Surface::Gloss), c + Vec3{0, 0, 0.02f}, 0.98f, 0.12f, 28);
    Disc(m.Ink(0x9aa4b6, Surface::Gloss), c + Vec3{0, 0, 0.04f}, 0.7f, 0.14f, 24);
    // Ten bolts, 36 degrees apart, on the middle step: 0.84 lies between the radii 0.7 and 0.98,
    // and z = 0.14 is the front of that step, so half of each bolt stands out.
    for (int i = 0; i < 10; ++i) {
        const float a = kPi * float(i) / 5;
        m.Ink(pal::kGold, Surface::Gloss)
            .Ball(c + Vec3{0.84f * std::cos(a), 0.84f * std::sin(a), 0.14f}, {0.06f, 0.06f, 0.04f},
                  7, 4);
    }
    m.Ink(pal::kGold, Surface::Gloss);
    // Four bars through the centre make eight spokes, so half a turn is enough. The added 0.5 puts
    // them at 22.5, 67.5, 112.5 and 157.5 degrees, none upright or level.
    for (int i = 0; i < 4; ++i) {
        const float a = kPi * (float(i) + 0.5f) / 4;
        const Vec3 arm{0.42f * std::cos(a), 0.42f * std::sin(a), 0.1f};
        m.Rod(c + Vec3{-arm.x, -arm.y, 0.28f}, c + Vec3{arm.x, arm.y, 0.28f}, 0.03f, 0.03f, 6);
    }
    Disc(m, c + Vec3{0, 0, 0.16f}, 0.12f, 0.16f, 12);
    m.Ink(0x5a6274, Surface::Gloss);
    // The hinges sit 0.5 below and above the centre of the door and overlap its rim.
    for (float up : {-0.5f, 0.5f})
        m.Box({-1.28f, 1.05f + up, 0}, {-0.92f, 1.25f + up, 0.16f}, kNoBack);
    return m;
}

Mesh BigLetter() {
    constexpr Vec2 kFlap[] = {{-0.78f, 0.94f}, {0, 0.42f}, {0.78f, 0.94f}};
    Mesh m;
    m.Ink(0xfff6e4).RoundBox({-0.8f, 0, 0.01f}, {0.8f, 0.96f, 0.08f}, 0.02f);
    m.Ink(0xe8d8bc).Prism(kFlap, 0.07f, 0.1f);
    // Covers the tip of the flap at y = 0.42 and starts at the flap's front, z = 0.1.
    Disc(m.Ink(0xe0402e, Surface::Gloss), {0, 0.44f, 0.1f}, 0.13f, 0.04f, 12);
    return m;
}

} // namespace art::town::street
