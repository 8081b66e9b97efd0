/*
 * Builds animals out of simple solids, each as a tree of named nodes with meshes, colliders and
 * motions. BuildBeast makes the four-legged ones from a row of measures: it sets the joints, turns
 * them into bones, then draws one mesh whose vertices are weighted to them piece by piece. The
 * others hang separate meshes on nodes and move these by clips written as text, which find the
 * nodes by name; the moth also blends between two shapes. Names of nodes are therefore shared
 * between geometry, clips and later steps, and a node must exist before another is hung on it.
 */
#include "art/machines/Beasts.h"

#include "art/motion/BeastRig.h"
#include "math/Numbers.h"

namespace art {

namespace {

constexpr Color kWhite = 0xfdfbf5, kInk = 0x2a2428, kNose = 0xf59aa0, kLeather = 0x6a3a30;

// The measures from which BuildBeast derives joints and solids alike, so one number moves both.
// mesh names the node that carries the skinned mesh, rig the node above the bones. The nose is
// where a muzzle will sit: for a horse with a skull of 0.19 it lies 0.14 below and 0.37 ahead of
// the middle.
struct Breed { // metres
    Beast kind;
    const char *mesh, *rig;
    float back, length, girth,
        leg;                 // height of the back, shoulder to rump, half width, radius of a leg
    float neck, angle, head; // length; 0 level .. 90 upright; radius of the skull
    float tail;
    Vec2 nose; // up and ahead from the skull's middle, in its radii
};
// clang-format off
constexpr Breed kBreeds[] = {
    {Beast::Cat, "Kitten_LOD3", "Arm_Cat", 0.25f, 0.235f, 0.064f, 0.026f, 0.055f, 48, 0.092f, 0.28f, {-0.30f, 0.95f}},
    {Beast::Dog, "dog02", "rig", 0.40f, 0.34f, 0.100f, 0.040f, 0.10f, 55, 0.125f, 0.22f, {-0.28f, 1.10f}},
    {Beast::Horse, "Blitz", "Bip001", 1.26f, 1.10f, 0.250f, 0.085f, 0.50f, 60, 0.190f, 0.62f, {-0.74f, 1.95f}},
    {Beast::Cow, "cow", "Arm_cow", 1.22f, 1.30f, 0.380f, 0.095f, 0.30f, 24, 0.230f, 0.70f, {-0.44f, 1.55f}},
    {Beast::Pig, "pig", "Bip01", 0.62f, 0.72f, 0.230f, 0.066f, 0.12f, 12, 0.185f, 0.16f, {-0.16f, 1.05f}},
    {Beast::Lamb, "sheepbaby", "sheepbaby_Pelvis", 0.52f, 0.44f, 0.150f, 0.036f, 0.14f, 50, 0.110f, 0.12f, {-0.34f, 1.15f}},
};
// clang-format on

Skin Two(int a, int b, float t) {
    // Shares a vertex between two bones, t being the part of b. Beyond 0 and 1 it is clamped, and
    // a takes whatever b leaves, so the bytes add up to 255: 0.3 gives 76 and 179. The same bone
    // twice makes the vertex rigid.
    Skin s;
    s.bone[0] = uint8_t(a);
    s.bone[1] = uint8_t(b);
    s.weight[1] = uint8_t(std::clamp(t, 0.f, 1.f) * 255);
    s.weight[0] = uint8_t(255 - s.weight[1]);
    return s;
}
template <class F, class D> void Part(Mesh& m, F skinAt, D draw) {
    // Runs draw, then gives a skin to each vertex it has added. Positions are read from the mesh,
    // so skinAt works in the model's frame even if draw used a Local one. draw must only append:
    // the count taken before it marks where its vertices begin.
    const size_t first = m.vertices.size();
    draw();
    for (size_t i = first; i < m.vertices.size(); ++i)
        m.vertices[i].skin = skinAt(m.vertices[i].pos);
}

// Lies on a body of slices: its middle at z and at an angle (0 on top), half its length and width,
// how far it stands out.
void Patch(Mesh& m, std::span<const Slice> trunk, float angle, float z, float length, float width,
           float lift, float square = 0) {
    // A point of the trunk's surface, raised by lift: finds the two slices around z and blends
    // their middles and half axes. Past either end the last slice's measures go on, because t is
    // clamped.
    auto on = [&](float z, float a, float lift) {
        size_t i = 1;
        while (i + 1 < trunk.size() && trunk[i].z < z) ++i;
        const Slice &p = trunk[i - 1], &q = trunk[i];
        const float t = std::clamp((z - p.z) / (q.z - p.z), 0.f, 1.f);
        return Vec3{(Blend(p.wide, q.wide, t) + lift) * std::sin(a),
                    Blend(p.y, q.y, t) + (Blend(p.high, q.high, t) + lift) * std::cos(a), z};
    };
    // around is the metres of surface to one radian at this place, measured over 0.2 radians; it
    // turns the width, given in metres, into an angle. power shapes the outline: 2 is an ellipse,
    // and a square of 0.6 gives 5.6, nearly a rectangle.
    const float middle = Rad(angle),
                around = Distance(on(z, middle + 0.1f, 0), on(z, middle - 0.1f, 0)) / 0.2f,
                power = 2 + 6 * square;
    const Vec3 heart = on(z, middle, lift),
               out = Normalize(heart - Vec3{0, trunk[trunk.size() / 2].y, z});
    constexpr int Sides = 18;
    uint32_t row[4][Sides];
    for (int r = 0; r < 4; ++r)
        for (int i = 0; i < Sides; ++i) {
            // k is how far the outline reaches in this direction. Rings 0 to 2 lie at a third, two
            // thirds and the whole of it; the fourth goes 5 percent further and dips 0.03 under
            // the skin, so that no gap shows at the edge. Without square, three soft lobes make a
            // blot of it, and the angle shifts them so that patches differ.
            const float q = 2 * kPi * float(i) / Sides, c = std::cos(q), s = std::sin(q),
                        k = std::pow(std::pow(std::abs(c), power) + std::pow(std::abs(s), power),
                                     -1 / power) *
                            (r < 3 ? float(r + 1) / 3 : 1.05f) *
                            (square > 0 ? 1 : 1 + 0.16f * std::sin(3 * q + angle));
            const float dz = z + length * c * k, a = middle + width * s * k / around;
            // The normal is the way in which the surface moves when lifted, which fits the trunk's
            // curve.
            row[r][i] = m.Put(on(dz, a, r < 3 ? lift : -0.03f),
                              Normalize(on(dz, a, 1) - on(dz, a, 0)), m.color);
        }
    const uint32_t centre = m.Put(heart, out, m.color);
    // The order of corners is tested once, on the first triangle, against the normal at the heart;
    // tri then turns every triangle alike.
    const Vec3 n = Cross(m.vertices[row[0][0]].pos - m.vertices[centre].pos,
                         m.vertices[row[0][1]].pos - m.vertices[centre].pos);
    const bool flip = Dot(n, m.vertices[centre].normal) < 0;
    auto tri = [&](uint32_t a, uint32_t b, uint32_t c) { flip ? m.Tri(a, c, b) : m.Tri(a, b, c); };
    for (int i = 0; i < Sides; ++i) {
        const int j = (i + 1) % Sides;
        tri(centre, row[0][i], row[0][j]);
        for (int r = 0; r < 3; ++r)
            tri(row[r][i], row[r + 1][i], row[r + 1][j]), tri(row[r][i], row[r + 1][j], row[r][j]);
    }
}

// Where a dog's ears hang from its skull, and where they end: in radii of that.
constexpr Vec3 kEarRoot{0.62f, 0.66f, -0.05f}, kEarTip{1.30f, 0.10f, 0.10f};

// Eyes, ears, nose: all in the skull's frame, h = its radius, z forward.
void DrawHead(Mesh& m, const Breed& b, Color coat, Color mark, float& crown, size_t& firstOfEars) {
    const float h = b.head;
    // Draws the pair, mirrored in x, from places in radii of the skull. It also notes where the
    // ears start in the mesh: HangEars takes everything from there to the end, so for a dog
    // nothing may be drawn after them.
    auto ears = [&](Vec3 root, Vec3 tip, float wide, Color c, Color inside) {
        firstOfEars = m.vertices.size();
        for (float s : kSides) {
            const Vec3 r = root * Vec3{s, 1, 1} * h, t = tip * Vec3{s, 1, 1} * h,
                       mid = Blend(r, t, 0.45f), d = Normalize(t - r),
                       u = Normalize(Cross(d, Vec3{0, 0, 1}));
            Ring leaf[] = {{r, u * wide * h * 0.7f, {0, 0, wide * h * 0.3f}},
                           {mid, u * wide * h, {0, 0, wide * h * 0.32f}},
                           {t, u * wide * h * 0.06f, {0, 0, wide * h * 0.06f}}};
            m.Ink(c, Surface::Satin).Loft(leaf, 8, true);
            // The same leaf again, narrower, thinner and pushed forward, gives the inside. At the
            // root it reaches 0.21 + 0.16 = 0.37 of the width to the front, past the outer leaf's
            // 0.30, while its back stays hidden within.
            for (Ring& q : leaf) q.u *= 0.6f, q.v *= 0.7f, q.c.z += wide * h * 0.16f;
            m.Ink(inside, Surface::Satin).Loft(leaf, 6);
        }
    };
    // Each case has to set crown, the height of the head's top over the skull's middle: BuildBeast
    // places the hat by it.
    switch (b.kind) {
    case Beast::Cat:
    case Beast::Dog: {
        const bool cat = b.kind == Beast::Cat;
        m.Ink(coat, Surface::Satin).Ball({0}, {h * 1.08f, h * 0.94f, h * 0.98f}, 16, 11);
        m.Ink(kWhite, Surface::Satin)
            .Ball({0, -h * 0.34f, h * (cat ? 0.76f : 0.80f)},
                  {h * 0.44f, h * 0.32f, h * (cat ? 0.32f : 0.44f)}, 12, 8);
        for (float s : kSides)
            m.Ball({s * h * 0.60f, -h * 0.34f, h * 0.42f}, Vec3{0.36f, 0.30f, 0.34f} * h, 9, 6);
        m.Ink(cat ? kNose : kInk, Surface::Gloss)
            .Ball({0, -h * (cat ? 0.20f : 0.16f), h * (cat ? 1.06f : 1.20f)},
                  Vec3{0.13f, 0.09f, 0.08f} * h * (cat ? 0.9f : 1.3f), 8, 5);
        // Iris, upright pupil and glint lie in one another, and each must stand out a little
        // further than the last to be seen: they end at 0.96, 0.975 and 0.995 of the radius.
        if (cat)
            for (float s : kSides) {
                m.Ink(mark, Surface::Ink)
                    .Ball({s * h * 0.44f, h * 0.08f, h * 0.80f}, Vec3{0.21f, 0.235f, 0.16f} * h, 11,
                          8);
                m.Ink(kInk, Surface::Ink)
                    .Ball({s * h * 0.46f, h * 0.08f, h * 0.895f}, Vec3{0.085f, 0.17f, 0.08f} * h, 8,
                          6);
                m.Ink(kWhite, Surface::Ink)
                    .Ball({s * h * 0.46f - h * 0.06f, h * 0.17f, h * 0.955f},
                          Vec3{0.055f, 0.06f, 0.04f} * h, 6, 4);
            }
        else
            Eyes(m, {0, h * 0.10f, h * 0.84f}, h * 0.42f, h * 0.155f, kInk);
        if (cat)
            ears({0.50f, 0.62f, -0.05f}, {0.86f, 1.42f, -0.05f}, 0.42f, coat, 0xffc0b4);
        else
            ears(kEarRoot, kEarTip, 0.40f, Darker(coat, 0.18f), Darker(coat, 0.25f));
        crown = h * 0.90f;
        break;
    }
    case Beast::Horse:
        Along(m.Ink(coat, Surface::Satin),
              {{-0.8f * h, 0.05f * h, 0.35f * h, 0.42f * h},
               {-0.2f * h, 0.02f * h, 0.76f * h, 0.86f * h},
               {0.7f * h, -0.28f * h, 0.66f * h, 0.72f * h},
               {1.5f * h, -0.62f * h, 0.50f * h, 0.50f * h}},
              14, 0);
        // The muzzle begins inside the head, which goes on to 1.5, so that the two overlap and
        // leave no seam.
        Along(m.Ink(Lighter(coat, 0.4f), Surface::Satin),
              {{1.35f * h, -0.55f * h, 0.52f * h, 0.52f * h},
               {1.75f * h, -0.70f * h, 0.53f * h, 0.48f * h},
               {2.05f * h, -0.78f * h, 0.36f * h, 0.34f * h},
               {2.12f * h, -0.80f * h, 0.1f * h, 0.1f * h}},
              14, 0);
        m.Ink(kWhite, Surface::Satin)
            .Ball({0, 0.16f * h, 0.78f * h}, {0.17f * h, 0.28f * h, 0.50f * h}, 8, 6); // a blaze
        for (float s : kSides) {
            m.Ink(kInk, Surface::Satin)
                .Ball({s * 0.24f * h, -0.62f * h, 2.06f * h}, {0.08f * h, 0.10f * h, 0.06f * h}, 6,
                      4);
            m.Ink(kInk, Surface::Ink)
                .Ball({s * 0.64f * h, 0.02f * h, 0.42f * h}, {0.12f * h, 0.21f * h, 0.18f * h}, 10,
                      7);
            m.Ink(kWhite, Surface::Ink)
                .Ball({s * 0.74f * h, 0.12f * h, 0.48f * h}, {0.03f * h, 0.06f * h, 0.055f * h}, 6,
                      4);
        }
        ears({0.36f, 0.72f, -0.25f}, {0.52f, 1.55f, -0.20f}, 0.24f, coat, Lighter(coat, 0.4f));
        // The forelock, in the colour of the mane.
        m.Ink(mark, Surface::Satin)
            .Ball({0, 0.72f * h, 0.16f * h}, {0.28f * h, 0.30f * h, 0.50f * h}, 9, 6);
        crown = h * 0.95f;
        break;
    case Beast::Cow:
        Along(m.Ink(coat, Surface::Satin),
              {{-0.75f * h, 0.1f * h, 0.4f * h, 0.42f * h},
               {-0.3f * h, 0.08f * h, 0.80f * h, 0.74f * h},
               {0.5f * h, -0.1f * h, 0.70f * h, 0.68f * h},
               {1.1f * h, -0.34f * h, 0.58f * h, 0.52f * h}},
              14, 0.1f);
        Along(m.Ink(0xf8b4a8, Surface::Satin),
              {{0.95f * h, -0.30f * h, 0.60f * h, 0.50f * h},
               {1.35f * h, -0.42f * h, 0.66f * h, 0.46f * h},
               {1.62f * h, -0.46f * h, 0.52f * h, 0.34f * h},
               {1.70f * h, -0.46f * h, 0.2f * h, 0.12f * h}},
              14, 0.1f);
        // On one side alone: a patch about one eye.
        m.Ink(mark, Surface::Satin)
            .Ball({0.42f * h, 0.16f * h, 0.18f * h}, {0.42f * h, 0.50f * h, 0.50f * h}, 10, 7);
        Eyes(m, {0, 0.12f * h, 0.66f * h}, 0.52f * h, 0.16f * h, kInk, {0, 0, 1});
        for (float s : kSides) {
            m.Ink(0xd88a80, Surface::Satin)
                .Ball({s * 0.24f * h, -0.34f * h, 1.62f * h}, {0.10f * h, 0.08f * h, 0.06f * h}, 7,
                      4);
            m.Ink(0xf4e6c4, Surface::Gloss);
            Pipe(m,
                 {{s * 0.42f * h, 0.70f * h, -0.1f * h},
                  {s * 0.72f * h, 0.92f * h, -0.1f * h},
                  {s * 0.74f * h, 1.28f * h, 0}},
                 0.13f * h, 8, 3, 0.02f * h);
        }
        ears({0.74f, 0.36f, -0.1f}, {1.52f, 0.22f, 0.0f}, 0.30f, coat, 0xf8b4a8);
        crown = h * 0.80f;
        break;
    case Beast::Pig:
        m.Ink(coat, Surface::Satin).Ball({0}, {h * 1.02f, h * 0.96f, h * 0.98f}, 16, 11);
        {
            // The lathe turns about its upright axis; the tilt lays that forward. The snout then
            // ends at 0.80 + 0.37 = 1.17 radii, and the nostrils, around 1.16, just break its
            // surface.
            Local snout(m, Move({0, -0.16f * h, 0.80f * h}) * Tilt(90));
            Lathe(m.Ink(mark, Surface::Satin),
                  {{0.44f * h, 0}, {0.42f * h, 0.28f * h}, {0.36f * h, 0.36f * h}, {0, 0.37f * h}},
                  16);
        }
        for (float s : kSides) {
            m.Ink(Darker(mark, 0.35f), Surface::Satin)
                .Ball({s * 0.13f * h, -0.15f * h, 1.16f * h}, {0.065f * h, 0.10f * h, 0.03f * h}, 7,
                      5);
            m.Ink(0xffa0a8, Surface::Satin)
                .Ball({s * 0.62f * h, -0.22f * h, 0.66f * h}, {0.16f * h, 0.11f * h, 0.10f * h}, 7,
                      4);
        }
        Eyes(m, {0, 0.22f * h, 0.86f * h}, 0.42f * h, 0.125f * h, kInk);
        ears({0.46f, 0.72f, 0.05f}, {0.92f, 0.92f, 0.58f}, 0.34f, coat, mark);
        crown = h * 0.93f;
        break;
    case Beast::Lamb:
        Along(m.Ink(mark, Surface::Satin),
              {{-0.6f * h, 0.05f * h, 0.5f * h, 0.5f * h},
               {0, 0, 0.84f * h, 0.86f * h},
               {0.7f * h, -0.22f * h, 0.62f * h, 0.60f * h},
               {1.15f * h, -0.36f * h, 0.40f * h, 0.36f * h},
               {1.28f * h, -0.38f * h, 0.15f * h, 0.12f * h}},
              14, 0);
        m.Ink(kNose, Surface::Gloss)
            .Ball({0, -0.26f * h, 1.24f * h}, {0.13f * h, 0.08f * h, 0.07f * h}, 7, 5);
        Eyes(m, {0, 0.10f * h, 0.66f * h}, 0.46f * h, 0.16f * h, kInk);
        ears({0.72f, 0.20f, -0.1f}, {1.50f, -0.20f, 0.05f}, 0.30f, mark, 0xffc0b4);
        for (int i = 0; i < 9; ++i) { // a woolly cap
            // About the golden angle from ball to ball, with the root of i as the distance: this
            // spreads nine balls evenly. The height falls with the square of the distance, from
            // 0.88 in the middle to 0.67 at the last, and makes a dome.
            const float a = 2.4f * float(i), r = 0.17f * std::sqrt(float(i));
            m.Ink(coat, Surface::Matt)
                .Ball({r * std::sin(a) * h * 1.25f, (0.88f - 0.9f * r * r) * h,
                       (r * std::cos(a) - 0.10f) * h * 1.25f},
                      Vec3{0.34f, 0.28f, 0.34f} * h, 8, 6);
        }
        crown = h * 1.10f;
        break;
    }
}

// Seen when it waves.
void DrawPads(Mesh& m, Vec3 foot, float size) {
    // One large pad and three toes ahead of it, in units of size. They are flat and lie a
    // millimetre below the sole at height 0, so that the sole does not cover them. The angle runs
    // backwards to make the fans face down.
    constexpr struct {
        float x, z, radius;
    } pads[] = {{0, 0, 0.44f}, {-0.46f, 0.72f, 0.17f}, {0, 0.95f, 0.18f}, {0.46f, 0.72f, 0.17f}};
    m.Ink(kNose, Surface::Satin);
    for (const auto& pad : pads) {
        std::array<Vec3, 8> rim;
        for (size_t i = 0; i < rim.size(); ++i) {
            const float a = -2 * kPi * float(i) / float(rim.size());
            rim[i] = {foot.x + (pad.x + pad.radius * std::sin(a)) * size, -0.001f,
                      foot.z + (pad.z + pad.radius * std::cos(a)) * size};
        }
        m.Fan(rim);
    }
}

// A bone for each ear, in the skull's bone, with the skull there and so large.
void HangEars(Model& v, std::span<Vertex> ears, Vec3 head, Vec3 skull, float size) {
    for (const float s : kSides) {
        const Vec3 side{s, 1, 1}, root = skull + kEarRoot * side * size,
                                  way = (kEarTip - kEarRoot) * side * size;
        const std::string name = s < 0 ? "ear.L" : "ear.R";
        // Both numbers are taken before anything is added: the bone's index is the length of the
        // list, and its entry is the index of the node that the next call makes. Keep this order.
        const int bone = int(v.bones.size());
        v.bones.push_back(int(v.nodes.size()));
        v.Part(name, root - head, kBeastBoneName[Skull]);
        v.Part(name + "_tip", way, name);
        // Replaces the skins the head was given, for the ear on this side only. The weight follows
        // the way from root to tip: the first tenth stays with the skull, and from 0.6 on the
        // ear's bone has it all.
        for (Vertex& each : ears)
            if (each.pos.x * s > 0)
                each.skin =
                    Two(Skull, bone, Ramp(0.1f, 0.6f, Dot(each.pos - root, way) / Dot(way, way)));
    }
}

// Where a horse carries its bit, in radii of its skull.
constexpr Vec3 kBit{0.52f, -0.80f, 1.55f};

// In the skull's frame, h = its radius.
void DrawBridle(Mesh& m, float h) {
    // The noseband follows the slices of the horse's head, 0.03 radii wider: at 1.10 the head is
    // 0.58 wide and the band 0.61. If the head changes, this must too.
    Along(m.Ink(kLeather, Surface::Satin),
          {{1.10f * h, -0.450f * h, 0.61f * h, 0.64f * h},
           {1.23f * h, -0.505f * h, 0.585f * h, 0.605f * h}},
          14, 0);
    for (const float s : kSides) {
        const Vec3 side{s * h, h, h};
        Pipe(m.Ink(kLeather, Surface::Satin),
             {kBit * side, Vec3{0.68f, -0.46f, 0.70f} * side, Vec3{0.78f, -0.24f, 0.08f} * side,
              Vec3{0.74f, 0.36f, -0.22f} * side, Vec3{0.30f, 0.84f, -0.30f} * side},
             0.05f * h, 5, 2);
        m.Ink(0xc9ced8, Surface::Gloss).Ball(kBit * side, Vec3{0.09f * h}, 7, 5);
    }
}

// Each is a bone that leads from the bit to the saddle: a rider's hand may turn and stretch it.
void HangReins(Model& v, Mesh& m, Vec3 head, Vec3 skull, float size, Vec3 saddle) {
    for (const float s : kSides) {
        const Vec3 side{s, 1, 1}, bit = skull + kBit * side * size, way = saddle * side - bit;
        const int bone = int(v.bones.size());
        v.bones.push_back(int(v.nodes.size()));
        // The node sits at the bit, measured from the skull's joint, and looks along the rein, so
        // that its z axis leads to the saddle.
        Node& rein = v.Part(s < 0 ? "rein.L" : "rein.R", bit - head, kBeastBoneName[Skull],
                            AnglesOf(Facing(way)));
        // Set before the rein is drawn: the shape below runs from 0 to 1 along z, and this scale
        // stretches it to its true length. Whoever moves the rein has to change z alone, and its
        // thickness stays.
        rein.by.z = Length(way);
        Part(
            m, [&](Vec3) { return Two(bone, bone, 0); },
            [&] {
                Local here(m, Move(head) * PlaceOf(rein));
                Pipe(m.Ink(kLeather, Surface::Satin),
                     {{0, 0, 0},
                      {-s * 0.10f, -0.03f, 0.35f},
                      {-s * 0.11f, -0.03f, 0.7f},
                      {0, 0, 1},
                      {0, -0.06f, 1.03f}},
                     0.011f, 5, 3);
            });
    }
}

// What is worn is drawn for people: to hats and masks, every head is a person's of another size.
void AddWearer(Model& v, const char* bone, float radius, Vec3 crown, Vec3 nose, float unit = 1) {
    constexpr float kRadius = 0.155f;                            // of a person's head
    constexpr Vec3 kBrim{0, 0.21f, 0}, kMouth{0, -0.01f, 0.12f}; // seen from its joint
    // A hat made for a person has its brim 0.21 over the joint. The node is shrunk by the ratio of
    // the heads and lowered by that brim, so the brim lands on the crown: for a dog, 0.125 / 0.155
    // is 0.81, and the node sits 0.17 below it. unit undoes the scale of a rig that is larger
    // inside.
    const float size = radius / kRadius;
    const auto add = [&](const char* name, Vec3 place) {
        Node& wearer = v.Part(name, place / unit, bone);
        wearer.by = Vec3{size / unit};
    };
    add("Headtrm", crown - kBrim * size);
    add("Muzzle", nose - kMouth * size);
}

} // namespace

// Works in metres, with the ground at 0 and z forward. First the joints, then the nodes and bones,
// then the parts of the skin from trunk to legs, and last what is hung on: hat, paws, collider,
// and for a horse reins and saddle. Each Part weights its own vertices, so the pieces can overlap
// without being joined. Every kind needs a row in kBreeds, as nothing else ends the search.
Model BuildBeast(Beast kind, Color coat, Color mark) {
    const Breed* found = kBreeds;
    while (found->kind != kind) ++found;
    const Breed& b = *found;
    const bool hoofed = kind != Beast::Cat && kind != Beast::Dog, woolly = kind == Beast::Lamb;
    // The trunk's middle lies so far under the back that its top comes out near the given height.
    // For a cow, 1.22 - 0.38 * 1.05 is 0.82, the hips are at 0.76, and the legs stand 0.55 before
    // and behind the middle.
    const float L = b.length, r = b.girth, mid = b.back - r * 1.05f, zf = L * 0.42f,
                zb = -L * 0.42f, hip = mid - r * 0.15f, a = Rad(b.angle);
    const Vec3 dir{0, std::sin(a), std::cos(a)},
        throat{0, mid + r * (kind == Beast::Pig ? 0.05f : 0.40f), zf + r * 0.35f},
        head = throat + dir * b.neck;

    // All joints in the model's frame; they become offsets from their parents when the nodes are
    // made.
    std::array<Vec3, BeastBones> j;
    j[Rump] = {0, mid, zb}, j[Back] = {0, mid, 0}, j[Breast] = {0, mid, zf * 0.8f},
    j[Throat] = throat, j[Skull] = head;
    j[Tail1] = {0, mid + r * 0.55f, zb - r * 0.75f};
    // Hoofed beasts let the tail hang, cats and dogs carry it up.
    j[Tail2] = j[Tail1] + (hoofed ? Vec3{0, -b.tail * 0.5f, -b.tail * 0.12f}
                                  : Vec3{0, b.tail * 0.30f, -b.tail * 0.40f});
    // 0 is left, at negative x, and 1 right. Adding s to a left joint gives the right one, and the
    // legs below are counted on from FrontL in the same way, so the enum must keep left, right,
    // hind left, hind right together, and likewise for shins and feet.
    for (size_t s : {0u, 1u}) {
        const float x = (float(s) * 2 - 1) * r * 0.56f;
        j[FrontL + s] = {x, hip, zf}, j[FrontShinL + s] = {x, hip * 0.52f, zf},
                   j[FrontFootL + s] = {x, hip * 0.10f, zf};
        j[HindL + s] = {x, hip, zb}, j[HindShinL + s] = {x, hip * 0.52f, zb - b.leg * 0.5f},
                  j[HindFootL + s] = {x, hip * 0.10f, zb - b.leg * 0.3f};
    }

    Model v;
    v.Part(b.mesh);
    v.skinned = 1;
    std::string top = b.rig;
    v.Part(top);
    float unit = 1; // kittens' rigs are a hundred times larger inside
    // The scale sits on the rig's node, so each place beneath it is divided by unit: 0.25 m
    // becomes 0.0025 and comes out as 0.25 again. Two more nodes go between, and the bones then
    // hang on the lower one.
    if (kind == Beast::Cat)
        unit = 100, v[top].by = Vec3{unit}, v.Part("Base", {0}, top),
        v.Part("root_bone", {0}, "Base"), top = "root_bone";
    // The bones are made in the order of the enum, which lets the skins below use Rump or Skull as
    // a bone's number; ears and reins take the numbers after these. A parent has to come before
    // its children, since it is found by name.
    for (int i = 0; i < BeastBones; ++i) {
        v.bones.push_back(int(v.nodes.size()));
        v.Part(kBeastBoneName[i],
               (j[size_t(i)] - (kBeastParent[i] < 0 ? Vec3{0} : j[size_t(kBeastParent[i])])) / unit,
               kBeastParent[i] < 0 ? top : kBeastBoneName[kBeastParent[i]]);
    }
    // Repeats the last step of the tail to mark its end; it is a node but no bone.
    v.Part("tail_tip", (j[Tail2] - j[Tail1]) / unit, kBeastBoneName[Tail2]);

    Mesh& m = v[b.mesh].plain;
    Part(
        m,
        [&](Vec3 p) {
            // Rump to back behind the middle, back to breast before it. At z 0 both sides give the
            // back everything, so the skin does not tear there.
            return p.z < 0 ? Two(Rump, Back, Ramp(zb, 0, p.z))
                           : Two(Back, Breast, Ramp(0, zf, p.z));
        },
        [&] {
            const float full = kind == Beast::Cow || kind == Beast::Pig ? 1.06f
                               : kind == Beast::Horse                   ? 0.84f
                                                                        : 0.90f;
            auto at = [&](float z, float k, float dy) {
                return Slice{z, mid + dy * r, r * k, r * k * 1.08f};
            };
            const std::initializer_list<Slice> trunk = {
                at(zb - r * 0.98f, 0.28f, 0.18f), at(zb - r * 0.74f, 0.74f, 0.12f),
                at(zb - r * 0.1f, 1.0f, 0.04f),   at(-0.05f * L, full, full > 1 ? -0.06f : 0.08f),
                at(zf - r * 0.2f, 1.04f, -0.06f), at(zf + r * 0.55f, 0.86f, 0.02f),
                at(zf + r * 0.92f, 0.40f, 0.14f)};
            Along(m.Ink(coat, woolly ? Surface::Matt : Surface::Satin), trunk, 16, 0);
            const Color belly = woolly ? coat : hoofed ? Lighter(coat, 0.25f) : kWhite;
            // Colours every vertex so far, and these are the trunk's alone: bib, patches and wool
            // have to come later to keep their own colours. What faces down takes the belly's
            // colour.
            for (Vertex& q : m.vertices)
                q.color = Mixed(coat, belly, Ramp(-0.25f, -0.75f, q.normal.y));
            if (!hoofed)
                m.Ink(kWhite, Surface::Satin)
                    .Ball({0, mid + r * 0.02f, zf + r * 0.72f}, {r * 0.62f, r * 0.74f, r * 0.44f},
                          14, 9); // a bib
            if (kind == Beast::Cow)
                for (Vec4 s : {Vec4{52, 0.30f, 0.52f, 0.40f}, Vec4{-66, 0.06f, 0.62f, 0.46f},
                               Vec4{80, -0.34f, 0.60f, 0.42f}, Vec4{-20, -0.42f, 0.46f, 0.40f},
                               Vec4{-100, 0.42f, 0.34f, 0.30f}})
                    Patch(m.Ink(mark, Surface::Satin), trunk, s.x, s.y * L, s.z * r, s.w * r,
                          r * 0.02f);
            if (kind == Beast::Horse)
                for (float s : kSides)
                    Patch(m.Ink(0x5c8ac8, Surface::Matt), trunk, s * 62, -0.04f, 0.27f, 0.30f,
                          0.016f, 0.6f);
            if (woolly)
                for (int i = 0; i < 64; ++i) {
                    // Tufts wind round the trunk by the golden angle, so that no rows show. w is
                    // how far out they sit: 0.92 of the girth in the middle, drawing in to about
                    // half of that at both ends.
                    const float t = (float(i) + 0.5f) / 64, q = 2.399f * float(i),
                                z = Blend(zb - r * 0.75f, zf + r * 0.95f, t);
                    const float w = r * (0.92f - 0.45f * std::pow(std::abs(2 * t - 1), 4.f));
                    // No wool beneath, between the legs.
                    if (std::cos(q) < -0.80f) continue;
                    m.Ink(i % 3 ? coat : Lighter(coat, 0.4f), Surface::Matt)
                        .Ball({w * std::sin(q), mid + 0.05f * r + w * std::cos(q), z},
                              Vec3{r * 0.40f}, 7, 5);
                }
        });
    Part(
        m,
        [&](Vec3 p) {
            // Measured along the neck from the throat, in neck lengths: below the throat the
            // breast leads, and by 0.45 the throat's bone has taken over.
            return Two(Breast, Throat, Ramp(-0.1f, 0.45f, Dot(p - throat, dir) / b.neck));
        },
        [&] {
            // w points to the nape, across the neck, which is where the mane is set further down.
            const Vec3 u{1, 0, 0}, w = Cross(dir, u);
            const float root = r * (kind == Beast::Horse ? 0.52f : 0.70f),
                        end = b.head * (hoofed ? 0.62f : 0.66f);
            // Starts inside the trunk and ends inside the head, so neither end is seen when the
            // neck bends.
            Ring rings[] = {{throat - dir * r * 0.55f, u * root * 1.1f, w * root * 1.45f},
                            {throat + dir * b.neck * 0.35f, u * root * 0.88f, w * root * 1.10f},
                            {head, u * end, w * end * 1.1f}};
            m.Ink(coat, woolly ? Surface::Matt : Surface::Satin).Loft(rings, 12);
            if (kind == Beast::Horse)
                for (int i = 0; i < 8; ++i) {
                    const float t = float(i) / 7;
                    m.Ink(mark, Surface::Satin)
                        .Ball(throat + dir * b.neck * (0.05f + 1.05f * t) +
                                  w * Blend(root * 1.10f, end * 1.15f, t),
                              {0.045f, 0.105f, 0.095f}, 7, 5);
                }
        });
    float crown = 0;
    size_t firstOfEars = 0;
    // The joint of the head is not the middle of what is drawn: the skull lies above and ahead of
    // it. Things hung on the Skull bone are thus placed by subtracting head, not skull.
    const Vec3 skull = head + Vec3{0, b.head * (hoofed ? 0.15f : 0.35f), b.head * 0.30f};
    Part(
        m, [&](Vec3) { return Two(Skull, Skull, 0); },
        [&] {
            Local here(m, Move(skull));
            DrawHead(m, b, coat, mark, crown, firstOfEars);
            if (kind == Beast::Horse) DrawBridle(m, b.head);
        });
    // Right after the head, while the ears are still the last vertices; once the tail is drawn,
    // the span would take that in too.
    if (kind == Beast::Dog)
        HangEars(v, std::span(m.vertices).subspan(firstOfEars), head, skull, b.head);
    Part(
        m,
        [&](Vec3 p) {
            // By the distance from the root, in tail lengths, as the tails bend in different ways.
            return Two(Tail1, Tail2, Ramp(0.25f, 0.65f, Distance(p, j[Tail1]) / b.tail));
        },
        [&] {
            const Vec3 t = j[Tail1];
            const float q = b.tail;
            m.Ink(coat, Surface::Satin);
            // The pipe tapers, and a ball a trace wider than its last radius closes the end:
            // 0.0122 on 0.012.
            if (kind == Beast::Cat)
                Pipe(m,
                     {t, t + Vec3{0, q * 0.08f, -q * 0.26f}, t + Vec3{0, q * 0.26f, -q * 0.42f},
                      t + Vec3{0, q * 0.56f, -q * 0.50f}, t + Vec3{0, q * 0.98f, -q * 0.48f}},
                     0.018f, 8, 3, 0.012f),
                    m.Ball(t + Vec3{0, q * 0.98f, -q * 0.48f}, Vec3{0.0122f}, 8, 6);
            if (kind == Beast::Dog)
                Pipe(m,
                     {t, t + Vec3{0, q * 0.30f, -q * 0.34f}, t + Vec3{0, q * 0.74f, -q * 0.26f},
                      t + Vec3{0, q * 0.72f, q * 0.10f}},
                     0.040f, 8, 4, 0.020f),
                    m.Ball(t + Vec3{0, q * 0.72f, q * 0.10f}, Vec3{0.0205f}, 8, 6);
            if (kind == Beast::Pig) {
                std::vector<Vec3> curl;
                // Some 1.7 turns of a screw, 0.011 further back with each step.
                for (int i = 0; i <= 14; ++i)
                    curl.push_back(t + Vec3{0.035f * std::sin(0.75f * float(i)),
                                            0.035f * std::cos(0.75f * float(i)) - 0.01f,
                                            -0.011f * float(i) - 0.01f});
                m.Tube(curl, 0.016f, 6, 0.008f);
            }
            if (kind == Beast::Lamb)
                m.Ball(t + Vec3{0, -0.03f, -0.03f}, {0.045f, 0.07f, 0.045f}, 8, 6);
            if (kind == Beast::Horse)
                Pipe(m.Ink(mark, Surface::Satin),
                     {t, t + Vec3{0, 0.06f, -0.12f}, t + Vec3{0, -0.14f, -0.20f},
                      t + Vec3{0, -0.42f, -0.18f}, t + Vec3{0, -q, -0.26f}},
                     0.085f, 9, 3, 0.035f),
                    m.Ball(t + Vec3{0, -q, -0.26f}, Vec3{0.036f}, 9, 6);
            if (kind == Beast::Cow)
                Pipe(m,
                     {t, t + Vec3{0, 0.02f, -0.08f}, t + Vec3{0, -0.30f, -0.10f},
                      t + Vec3{0, -q, -0.08f}},
                     0.026f, 7, 3, 0.020f),
                    m.Ink(mark, Surface::Satin)
                        .Ball(t + Vec3{0, -q - 0.05f, -0.08f}, {0.05f, 0.11f, 0.05f}, 8, 6);
        });
    // Front left, front right, hind left, hind right.
    for (size_t leg = 0; leg < 4; ++leg) {
        const int up = int(FrontL + leg), shin = int(FrontShinL + leg),
                  foot = int(FrontFootL + leg);
        const Vec3 A = j[size_t(up)], B = j[size_t(shin)], C = j[size_t(foot)];
        const float k = b.leg, thigh = leg >= 2 ? 1.9f : 1.45f;
        Part(
            m,
            [&](Vec3 p) {
                // A vertex can have two bones only. Once the foot has a share the upper leg is
                // dropped, so the knee's band has to end above the ankle's. In a cat the first
                // ends near 0.069 and the second starts near 0.030. A much thicker or shorter leg
                // would make them meet and the skin jump.
                const float knee = Ramp(B.y + k * 0.8f, B.y - k * 0.8f, p.y),
                            ankle = Ramp(C.y + k * 0.5f, C.y - k * 0.3f, p.y);
                return ankle > 0 ? Two(shin, foot, ankle) : Two(up, shin, knee);
            },
            [&] {
                const Color sock = kind == Beast::Cat || kind == Beast::Dog || kind == Beast::Horse
                                       ? kWhite
                                   : woolly ? mark
                                            : coat,
                            hoof = hoofed ? Color(0x5a4a46) : sock;
                // From inside the trunk down to the ground. The first ring lies above the joint
                // and nearer the middle, to stay hidden when the leg swings; the last lies at
                // height 0 whatever the ankle's height. A ring without a colour takes that of the
                // ink, so a horse's white starts below the knee.
                Ring rings[] = {
                    {{A.x * 0.92f, A.y + k * 0.9f, A.z},
                     {k * 0.7f, 0, 0},
                     {0, 0, k * thigh * 0.8f}},
                    {{A.x, A.y - k * 0.6f, A.z}, {k * 1.05f, 0, 0}, {0, 0, k * thigh}},
                    {{B.x, B.y, B.z},
                     {k * 0.78f, 0, 0},
                     {0, 0, k * 0.90f},
                     kind == Beast::Horse ? coat : sock},
                    {{C.x, C.y + k * 1.6f, C.z}, {k * 0.64f, 0, 0}, {0, 0, k * 0.66f}, sock},
                    {{C.x, C.y + k * 0.4f, C.z + k * 0.1f},
                     {k * 0.80f, 0, 0},
                     {0, 0, k * 0.90f},
                     hoof},
                    {{C.x, k * 0.25f, C.z + k * 0.30f}, {k * 0.95f, 0, 0}, {0, 0, k * 1.25f}, hoof},
                    {{C.x, 0, C.z + k * 0.30f}, {k * 0.82f, 0, 0}, {0, 0, k * 1.10f}, hoof}};
                m.Ink(coat, woolly ? Surface::Matt : Surface::Satin).Loft(rings, 9, false, true);
                if (!hoofed) DrawPads(m, C, k);
            });
    }

    // Three quarters of the crown's height, so that a hat sits on the head rather than over it. On
    // a horse it goes forward, clear of the ears' roots.
    const Vec3 brim{0, crown * 0.75f, kind == Beast::Horse ? 0.05f : 0},
        nose = Vec3{0, b.nose.x, b.nose.y} * b.head;
    AddWearer(v, kBeastBoneName[Skull], b.head, skull + brim - head, skull + nose - head, unit);
    for (const int foot : {FrontFootL, FrontFootR}) // which may hold something, and hides it
        v.Part("Paw", {0}, kBeastBoneName[foot]).by = Vec3{b.leg / unit};

    // A pill stands upright, so it is laid along z. It covers the trunk and hangs a little low, at
    // 0.55 of the back's height, to take in some of the legs.
    v.Root().colliders.push_back(
        {Collider::Pill, {0, b.back * 0.55f, 0}, {90, 0, 0}, {r * 1.15f, L + r * 2, 0}});
    if (kind == Beast::Horse) { // saddle, seats by the rider's height, and where one gets on
        HangReins(v, m, head, skull, b.head, {0.09f, b.back + 0.09f, 0.24f});
        Part(
            m, [&](Vec3) { return Two(Back, Back, 0); },
            [&] {
                // Slices from back to front: both ends rise over the middle, which makes the dip
                // of the seat.
                Along(m.Ink(0x8a4a3a, Surface::Satin),
                      {{-0.30f, b.back + 0.02f, 0.14f, 0.05f},
                       {-0.22f, b.back - 0.01f, 0.21f, 0.06f},
                       {0.14f, b.back - 0.01f, 0.20f, 0.06f},
                       {0.22f, b.back + 0.05f, 0.10f, 0.05f}},
                      14, 0.2f);
                m.Ink(0xc9ced8, Surface::Gloss);
                for (float s : kSides) {
                    m.Rod({s * 0.21f, b.back - 0.06f, 0.04f}, {s * 0.29f, b.back - 0.20f, 0.29f},
                          0.010f, 0.010f, 5, false);
                    // Its middle lies one radius below the end of the strap: 0.275 - 0.075 is
                    // 0.20.
                    Local iron(m, Move({s * 0.29f, b.back - 0.275f, 0.29f}) * Tilt(90));
                    Hoop(m, 0.075f, 0.012f, 12, 5);
                }
            });
        const char* seats[] = {"PositionBig1",    "PositionBig2",     "PositionMiddle1",
                               "PositionMiddle2", "PositionMiddle3",  "PositionSmall1",
                               "PositionSmall2",  "PositionCatButler"};
        const Vec3 saddle{0, b.back + 0.05f, 0.02f};
        v.Part("SitPosition", saddle);
        // One and the same place for every size of rider; each name has to exist for whoever looks
        // it up.
        for (const char* seat : seats) v.Part(seat, saddle);
        v.Part("SitPoints[0]", saddle - Vec3{0, 0.04f, 0.38f}); // somebody rides along
        // 0.75 to either side, turned to face the horse.
        v.Part("m_LeftMount", {-0.75f, 0, 0}, {}, {0, 90, 0});
        v.Part("m_RightMount", {0.75f, 0, 0}, {}, {0, -90, 0});
        v.Part("m_MountParent");
    }
    return v;
}

// From the one to the other and back, until the motion ends.
std::string ToAndFro(const std::string& line, const char* one, const char* other) {
    // An even number of beats, so the first and the last key are both one and the dance ends as it
    // began. Keys are shares of the clip: in one of 27.24 seconds a beat takes 0.62.
    constexpr int kBeats = 44;
    std::string keys = "  " + line;
    for (int i = 0; i <= kBeats; ++i)
        keys += "  " + TextOf(float(i) / kBeats) + " " + (i % 2 ? other : one);
    return keys + "\n";
}

// Body and legs hang on the root, head and wings on the body. So when the body sways the head and
// wings go along, while the feet stay where they are. Clips are gathered as text, and the lines
// for wings and legs are added in the loop that makes those nodes, which is why Moves comes after
// it.
Model Chicken() {
    Model v;
    v.Part("chicken_");
    Node& body = v.Part("chicken", {0, 0.20f, 0});
    Mesh& m = body.plain;
    Along(m.Ink(kWhite, Surface::Satin),
          {{-0.17f, 0.10f, 0.02f, 0.03f},
           {-0.12f, 0.05f, 0.075f, 0.08f},
           {-0.02f, 0, 0.100f, 0.105f},
           {0.07f, 0.01f, 0.085f, 0.095f},
           {0.12f, 0.04f, 0.045f, 0.06f}},
          14, 0);
    // Three tail feathers side by side, the middle one higher.
    for (int i = -1; i <= 1; ++i)
        m.Ball({0.022f * float(i), 0.135f + (i ? 0 : 0.02f), -0.165f}, {0.022f, 0.065f, 0.045f}, 8,
               5);
    Node& head = v.Part("head", {0, 0.09f, 0.09f}, "chicken");
    Mesh& h = head.plain;
    h.Ink(kWhite, Surface::Satin);
    Pipe(h, {{0, -0.05f, -0.01f}, {0, 0.03f, 0.01f}, {0, 0.08f, 0.02f}}, 0.055f, 10, 3, 0.048f);
    h.Ball({0, 0.095f, 0.02f}, {0.052f, 0.052f, 0.055f}, 12, 8);
    h.Ink(0xe8463c, Surface::Satin);
    // The comb falls off with the square of i: 0.150, 0.144, 0.126.
    for (int i = 0; i < 3; ++i)
        h.Ball({0, 0.150f - 0.006f * float(i * i), 0.040f - 0.026f * float(i)},
               {0.012f, 0.022f, 0.016f}, 7, 5);
    for (float s : kSides) h.Ball({s * 0.012f, 0.055f, 0.068f}, {0.010f, 0.020f, 0.010f}, 6, 4);
    h.Ink(0xffb03c, Surface::Gloss)
        .Rod({0, 0.088f, 0.060f}, {0, 0.082f, 0.105f}, 0.017f, 0.002f, 7);
    Eyes(h, {0, 0.108f, 0.052f}, 0.030f, 0.012f, kInk, {0, 0, 1});
    // A clip starts with its name, its seconds and perhaps loop. Each indented line names a node
    // and what changes, at for place, turn for angles or by for size, then lists keys: a share of
    // the clip's time and three numbers. So .25 0 0 -.015 draws the head back after a quarter. A
    // line with ! names an event. Each piece has to end with a line break, as they are strung
    // together.
    std::string walk = "walk .6 loop\n  head at 0 0 0 .02  .25 0 0 -.015  .5 0 0 .02  .75 0 0 "
                       "-.015\n  chicken turn 0 0 0 4  .5 0 0 -4\n",
                flap = "  head turn 0 -20 0 0  .5 -30 0 0\n",
                dance = "003_NOT01_Final_Short 27.24\n  ! .99 DanceEnd_AIActive\n" +
                        ToAndFro("chicken turn", "0 25 6", "0 -25 -6") +
                        ToAndFro("head at", "0 0 .02", "0 .02 -.01"),
                brood = "  head turn 0 0 20 0  .3 0 20 0  .4 0 -15 0  .9 0 -15 0\n"
                        "  chicken at 0 0 -.09 0\n";
    for (float s : kSides) {
        const std::string side = s < 0 ? ".L" : ".R";
        Node& w = v.Part("wing" + side, {s * 0.085f, 0.045f, 0.03f}, "chicken");
        w.plain.Ink(0xf2ece0, Surface::Satin)
            .Ball({s * 0.012f, -0.03f, -0.055f}, {0.020f, 0.055f, 0.085f}, 10, 7);
        Node& l = v.Part("leg" + side, {s * 0.045f, 0.11f, 0});
        l.plain.Ink(0xffb03c, Surface::Satin).Rod({0, 0, 0}, {0, -0.10f, 0}, 0.009f, 0.009f, 6);
        for (int i = -1; i <= 1; ++i)
            l.plain.Rod({0, -0.102f, 0}, {0.020f * float(i), -0.106f, 0.042f}, 0.007f, 0.005f, 5);
        // Left and right start at opposite ends of the swing, so one foot goes forward as the
        // other goes back.
        walk += "  leg" + side + " turn " +
                (s < 0 ? "0 -32 0 0  .5 32 0 0" : "0 32 0 0  .5 -32 0 0") + "\n";
        flap += "  wing" + side + " turn 0 0 0 0  .5 0 0 " + (s < 0 ? "-60" : "60") + "\n";
        dance += ToAndFro("wing" + side + " turn", "0 0 0", s < 0 ? "0 0 -70" : "0 0 70") +
                 ToAndFro("leg" + side + " turn", s < 0 ? "-40 0 0" : "0 0 0",
                          s < 0 ? "0 0 0" : "-40 0 0");
        // The body sinks by 0.09 in this clip. The legs are not its children and have to be
        // lowered by as much, then folded flat.
        brood += "  leg" + side + " at 0 0 -.09 0\n  leg" + side + " turn 0 -80 0 0\n";
    }
    AddWearer(v, "head", 0.052f, {0, 0.135f, 0.015f}, {0, 0.085f, 0.085f});
    v.Root().colliders.push_back({Collider::Ball, {0, 0.20f, 0}, {0}, {0.13f, 0, 0}});
    v.Moves(dance + walk +
            "idle 2 loop\n  head turn 0 0 25 0  .2 0 25 0  .3 0 -20 0  .7 0 -20 0  .8 10 0 0\neat "
            ".7 loop\n  head turn 0 60 0 0  "
            ".5 85 0 0\n  head at 0 0 -.02 .03  .5 0 -.05 .04\n");
    // One motion under many names: whichever of them is asked for, the chicken flaps. The next
    // loop does the same for sitting down.
    for (const char* flaps : {"Caress_idle", "jump", "leap", "fall", "land"})
        v.Moves(flaps + (" .5 loop\n" + flap));
    for (const char* rests :
         {"Arm_Cat|Sit_idle_2", "Sit", "Lie", "Arm_Cat_Carry_Arm", "Arm_Cat_Carry_Shoulder"})
        v.Moves(rests + (" 3 loop\n" + brood));
    return v;
}

// Neck and wings are nodes of the body, each with its origin at its root, so that they turn about
// the place where they join it. Neck, head, beak and eyes are one rigid mesh and tip together.
Model Swan() {
    Model v;
    Mesh& m = v.Part("Body").plain;
    Along(m.Ink(kWhite, Surface::Satin),
          {{-0.42f, 0.20f, 0.03f, 0.03f},
           {-0.30f, 0.13f, 0.13f, 0.10f},
           {-0.05f, 0.08f, 0.20f, 0.15f},
           {0.18f, 0.08f, 0.17f, 0.14f},
           {0.30f, 0.12f, 0.08f, 0.09f}},
          16, 0);
    Node& neck = v.Part("Neck", {0, 0.14f, 0.26f}, "Body");
    Pipe(neck.plain.Ink(kWhite, Surface::Satin),
         {{0, -0.02f, -0.02f},
          {0, 0.10f, 0.10f},
          {0, 0.28f, 0.07f},
          {0, 0.42f, 0.02f},
          {0, 0.50f, 0.07f}},
         0.065f, 10, 4, 0.040f);
    neck.plain.Ball({0, 0.505f, 0.095f}, {0.045f, 0.044f, 0.060f}, 12, 8);
    Along(neck.plain.Ink(0xff9a3c, Surface::Gloss),
          {{0.13f, 0.50f, 0.025f, 0.020f},
           {0.19f, 0.490f, 0.020f, 0.011f},
           {0.22f, 0.485f, 0.008f, 0.005f}},
          9, 0);
    // The dark knob covers the seam between head and beak.
    neck.plain.Ink(kInk, Surface::Satin).Ball({0, 0.520f, 0.140f}, {0.016f, 0.014f, 0.014f}, 7, 5);
    Eyes(neck.plain, {0, 0.518f, 0.128f}, 0.030f, 0.009f, kInk, {0, 0, 1});
    for (float s : kSides) {
        Node& w = v.Part(s < 0 ? "WingL" : "WingR", {s * 0.14f, 0.15f, 0.10f}, "Body");
        w.plain.Ink(0xf4f6fb, Surface::Satin)
            .Ball({s * 0.03f, 0.01f, -0.20f}, {0.045f, 0.11f, 0.28f}, 12, 8);
    }
    v.Root().colliders.push_back({Collider::Ball, {0, 0.15f, 0}, {0}, {0.25f, 0, 0}});
    // Swaying, feeding and flapping. To feed, the neck tips forward by 70 degrees, stays down for
    // nearly half the clip and comes up again. The wings turn by opposite signs, as they are
    // mirrored.
    v.Moves("idle 3 loop\n  Body at 0 0 0 0  .5 0 .015 0\n  Neck turn 0 0 8 0  .5 4 -8 0\neat 3 "
            "loop\n  Neck turn 0 0 0 0  .3 70 0 "
            "0  .7 74 0 0  .9 0 0 0\nflap .7 loop\n  WingL turn 0 0 0 0  .5 0 20 -70\n  WingR turn "
            "0 0 0 0  .5 0 -20 70\n");
    return v;
}

// A body with fins and tail as nodes of their own, in two colours that the caller chooses.
Model Fish(Color back, Color belly) {
    Model v;
    Mesh& m = v.Part("Body").plain;
    const size_t first = m.vertices.size();
    Along(m.Ink(back, Surface::Gloss),
          {{-0.12f, 0, 0.012f, 0.025f},
           {-0.04f, 0, 0.035f, 0.060f},
           {0.05f, 0, 0.045f, 0.070f},
           {0.12f, 0, 0.032f, 0.048f},
           {0.155f, 0, 0.010f, 0.014f}},
          14, 0);
    // Shades the body from back to belly by height. Eyes and fin are drawn after this, or they
    // would be shaded as well.
    for (size_t i = first; i < m.vertices.size(); ++i)
        m.vertices[i].color = Mixed(back, belly, Ramp(0.015f, -0.03f, m.vertices[i].pos.y));
    Eyes(m, {0, 0.012f, 0.115f}, 0.030f, 0.012f, kInk, {0, 0, 1});
    m.Ink(back, Surface::Gloss).Ball({0, 0.075f, 0.01f}, {0.005f, 0.032f, 0.055f}, 8, 5);
    for (float s : kSides)
        v.Part(s < 0 ? "FinL" : "FinR", {s * 0.040f, -0.015f, 0.06f}, "Body")
            .plain.Ink(Lighter(back, 0.3f), Surface::Gloss)
            .Ball({s * 0.022f, -0.01f, -0.018f}, {0.024f, 0.005f, 0.018f}, 8, 4);
    Node& tail = v.Part("Tail", {0, 0, -0.11f}, "Body");
    for (float s : kSides)
        tail.plain.Ink(Lighter(back, 0.3f), Surface::Gloss)
            .Ball({0, s * 0.032f, -0.045f}, {0.005f, 0.032f, 0.040f}, 8, 5);
    // Body and tail swing against each other. On land the same swing is wider, with the body
    // rolled by 80 degrees onto its side.
    v.Moves("swim .8 loop\n  Tail turn 0 0 30 0  .5 0 -30 0\n  Body turn 0 0 -7 0  .5 0 7 0\n  "
            "FinL turn 0 0 0 25  .5 0 0 -10\n  "
            "FinR turn 0 0 0 -25  .5 0 0 10\nflop .5 loop\n  Body turn 0 0 14 80  .5 0 -14 80\n  "
            "Tail turn 0 0 34 0  .5 0 -34 0\n");
    return v;
}

// The mesh is a ball with spines; fins and tail hang on it and swell with it when it is scaled.
Model Blowfish() { // cross
    Model v;
    Mesh& m = v.Part("Body").plain;
    m.Ink(0xe0b060, Surface::Gloss).Ball({0}, {0.095f, 0.088f, 0.100f}, 18, 13);
    // Only the ball is there yet, so only that is shaded, by the way its surface faces.
    for (Vertex& q : m.vertices)
        q.color = Mixed(0xe0b060, 0xfffaf0, Ramp(0.15f, -0.30f, q.normal.y));
    for (int i = 0; i < 40; ++i) {
        // Spreads 40 spines evenly: equal steps in height, from 0.975 to -0.975, cut a ball into
        // bands of equal area, and the golden angle turns each spine away from the last.
        const float y = 1 - 2 * (float(i) + 0.5f) / 40, r = std::sqrt(1 - y * y),
                    a = 2.39996f * float(i);
        const Vec3 d{r * std::sin(a), y, r * std::cos(a)};
        // Leaves the face free for mouth and eyes.
        if (d.z > 0.72f) continue;
        // The foot of a spine lies just inside the ball, whose radii are 0.003 larger, so no gap
        // shows.
        m.Ink(y > 0 ? 0xc89040 : 0xe8dcc8, Surface::Satin)
            .Rod(d * Vec3{0.092f, 0.085f, 0.097f}, d * Vec3{0.118f, 0.110f, 0.122f}, 0.009f, 0.001f,
                 5, false);
    }
    m.Ink(0xf59a8a, Surface::Gloss);
    {
        Local lips(m, Move({0, -0.018f, 0.094f}) * Tilt(90));
        Hoop(m, 0.017f, 0.008f, 12, 6);
    }
    Eyes(m, {0, 0.026f, 0.082f}, 0.044f, 0.019f, kInk, {0, 0, 1});
    m.Ink(0x8a5a30, Surface::Satin);
    // The brows drop towards the middle, from 0.060 to 0.048, which gives the angry look.
    for (float s : kSides)
        m.Rod({s * 0.026f, 0.048f, 0.088f}, {s * 0.060f, 0.060f, 0.072f}, 0.005f, 0.004f, 5);
    for (float s : kSides)
        v.Part(s < 0 ? "FinL" : "FinR", {s * 0.090f, -0.005f, 0.01f}, "Body")
            .plain.Ink(0xf2cc80, Surface::Gloss)
            .Ball({s * 0.028f, 0, -0.008f}, {0.030f, 0.020f, 0.006f}, 9, 5);
    Node& tail = v.Part("Tail", {0, 0, -0.095f}, "Body");
    tail.plain.Ink(0xf2cc80, Surface::Gloss).Ball({0, 0, -0.035f}, {0.006f, 0.034f, 0.040f}, 9, 6);
    // Puffing scales the body itself to 1.3, and its children along with it.
    v.Moves("swim .6 loop\n  Tail turn 0 0 34 0  .5 0 -34 0\n  FinL turn 0 0 0 26  .5 0 0 -26\n  "
            "FinR turn 0 0 0 -26  .5 0 0 "
            "26\npuff 1.4 loop\n  Body by 0 1 1 1  .4 1.3 1.3 1.25  .7 1.28 1.28 1.24\n");
    return v;
}

// Lies with its mouth over its origin: clinging to a head, it bites the crown.
Model Anglerfish() {
    Model v;
    // The upper jaw ends at z 0.085 in this node, so moving it back by 0.10 brings the mouth over
    // the origin, while the body trails behind.
    Node& body = v.Part("Body", {0, 0.115f, -0.10f});
    Mesh& m = body.plain;
    const Color skin = 0x5a5f86, belly = 0xc8b8d4;
    const size_t first = m.vertices.size();
    Along(m.Ink(skin, Surface::Gloss),
          {{-0.34f, 0.04f, 0.025f, 0.035f},
           {-0.24f, 0.03f, 0.075f, 0.075f},
           {-0.10f, 0.02f, 0.150f, 0.135f},
           {0.02f, 0.025f, 0.168f, 0.125f},
           {0.075f, 0.035f, 0.150f, 0.095f},
           {0.085f, 0.035f, 0.120f, 0.070f}},
          20, 0);
    // Before mouth, teeth and eyes, which have colours of their own.
    for (size_t i = first; i < m.vertices.size(); ++i)
        m.vertices[i].color = Mixed(skin, belly, Ramp(0.01f, -0.07f, m.vertices[i].pos.y));
    m.Ink(0xd8587a, Surface::Satin).Ball({0, 0.025f, 0.075f}, {0.125f, 0.060f, 0.020f}, 16, 6);
    m.Ink(kWhite, Surface::Gloss);
    // The teeth follow the curve of the mouth by the square of i: the middle one is 0.043 long,
    // the outermost 0.007, and set further back.
    for (int i = -3; i <= 3; ++i)
        m.Rod({0.034f * float(i), 0.085f - 0.004f * float(i * i), 0.092f - 0.003f * float(i * i)},
              {0.034f * float(i), 0.042f, 0.100f - 0.003f * float(i * i)}, 0.011f, 0.002f, 5);
    Eyes(m, {0, 0.125f, 0.045f}, 0.070f, 0.030f, kInk, {0, 0.3f, 1});
    // A node of its own, hinged far back in the mouth: the clips open it by turning it down.
    Node& jaw = v.Part("Jaw", {0, -0.015f, 0.0f}, "Body");
    Along(jaw.plain.Ink(belly, Surface::Gloss),
          {{-0.02f, -0.02f, 0.120f, 0.05f},
           {0.05f, -0.035f, 0.145f, 0.045f},
           {0.11f, -0.030f, 0.125f, 0.035f},
           {0.135f, -0.020f, 0.06f, 0.02f}},
          16, 0);
    jaw.plain.Ink(kWhite, Surface::Gloss);
    for (int i = -2; i <= 2; ++i)
        jaw.plain.Rod({0.040f * float(i), -0.005f, 0.115f - 0.005f * float(i * i)},
                      {0.040f * float(i), 0.040f, 0.118f - 0.005f * float(i * i)}, 0.011f, 0.002f,
                      5);
    Node& lure = v.Part("Lure", {0, 0.14f, 0.02f}, "Body");
    Pipe(lure.plain.Ink(skin, Surface::Gloss),
         {{0, 0, 0}, {0, 0.13f, 0.02f}, {0, 0.17f, 0.12f}, {0, 0.10f, 0.18f}}, 0.011f, 6, 4,
         0.006f);
    lure.plain.Ink(0xfff2a0, Surface::Lamp)
        .Ball({0, 0.085f, 0.185f}, {0.026f, 0.030f, 0.026f}, 10, 7);
    Node& tail = v.Part("Tail", {0, 0.04f, -0.32f}, "Body");
    for (float s : kSides)
        tail.plain.Ink(0x7a80b0, Surface::Gloss)
            .Ball({0, s * 0.05f, -0.06f}, {0.010f, 0.055f, 0.060f}, 9, 6);
    m.Ink(0x7a80b0, Surface::Gloss).Ball({0, 0.165f, -0.10f}, {0.010f, 0.05f, 0.09f}, 8, 6);
    std::string feet;
    for (float s : kSides) { // it walks on its fins
        const std::string n = s < 0 ? "FootL" : "FootR";
        Node& f = v.Part(n, {s * 0.10f, -0.05f, 0}, "Body");
        f.plain.Ink(0x7a80b0, Surface::Gloss)
            .Rod({0, 0, 0}, {s * 0.04f, -0.045f, 0}, 0.022f, 0.018f, 7);
        f.plain.Ball({s * 0.05f, -0.052f, 0.025f}, {0.032f, 0.012f, 0.045f}, 9, 5);
        // The two feet swing in opposition; the lines are put into the Walk clip below.
        feet +=
            "  " + n + " turn " + (s < 0 ? "0 -34 0 0  .5 34 0 0" : "0 34 0 0  .5 -34 0 0") + "\n";
    }
    v.Root().colliders.push_back({Collider::Box, {0, 0.12f, -0.18f}, {0}, {0.30f, 0.24f, 0.46f}});
    v.Root().colliders.push_back({Collider::Ball, {0, 0.12f, 0}, {0}, {1.1f, 0, 0}, true});
    // JumpReady, Jump and EatHead follow on each other. The body leaves the first at -24 degrees
    // and the jaw at 34, and Jump starts from just these, so change both ends together. The events
    // stand at 1, when the clip is over.
    v.Moves("Idle 2 loop\n  Jaw turn 0 6 0 0  .5 12 0 0\n  Lure turn 0 0 0 12  .5 0 0 -12\n  Tail "
            "turn 0 0 12 0  .5 0 -12 0\n"
            "Walk .6 loop\n" +
            feet +
            "  Body turn 0 0 0 7  .5 0 0 -7\n  Tail turn 0 0 26 0  .5 0 -26 0\n  Lure turn 0 10 0 "
            "0  .5 -10 0 0\n"
            "JumpReady .7\n  Body turn 0 0 0 0  .6 -18 0 0  1 -24 0 0\n  Body at 0 0 0 0  .6 0 "
            "-.03 -.05  1 0 -.02 -.03\n  Jaw "
            "turn 0 6 0 0  1 34 0 0\n  ! 1 Jumping\n"
            "Jump .6\n  Body turn 0 -24 0 0  .4 0 0 0  1 12 0 0\n  Jaw turn 0 34 0 0  .5 50 0 0\n  "
            "Tail turn 0 0 0 0  .5 0 40 0  "
            "1 0 -40 0\n  ! 1 EatHeadCheckT\n"
            "EatHead .5 loop\n  Jaw turn 0 44 0 0  .5 30 0 0\n  Body at 0 0 0 0  .5 0 0 .02\n  "
            "Tail turn 0 0 40 0  .5 0 -40 0\n"
            "Eat .6 loop\n  Jaw turn 0 30 0 0  .5 4 0 0\n");
    return v;
}

// The game moves wings and legs by the first blend shape of their meshes: 0 spread, 100 folded.
Model Moth() {
    // Only the body is a plain mesh here. Wings and legs are drawn twice, spread and folded, and
    // the second drawing becomes the blend shape of the first.
    Model v;
    Mesh& m = v.Part("Body").plain;
    Along(m.Ink(0xd8b888, Surface::Matt),
          {{-0.15f, 0, 0.010f, 0.010f},
           {-0.11f, 0, 0.028f, 0.028f},
           {-0.02f, 0.005f, 0.036f, 0.036f},
           {0.03f, 0.01f, 0.040f, 0.040f},
           {0.06f, 0.01f, 0.022f, 0.022f}},
          12, 0);
    m.Ink(0xfff4dc, Surface::Matt).Ball({0, 0.012f, 0.045f}, {0.048f, 0.042f, 0.026f}, 12, 7);
    m.Ink(0xd8b888, Surface::Matt).Ball({0, 0.015f, 0.080f}, {0.032f, 0.030f, 0.028f}, 12, 8);
    Eyes(m, {0, 0.022f, 0.098f}, 0.018f, 0.013f, kInk);
    for (float s : kSides) {
        m.Ink(0xb08a58, Surface::Matt);
        Pipe(m,
             {{s * 0.010f, 0.042f, 0.090f},
              {s * 0.035f, 0.075f, 0.105f},
              {s * 0.070f, 0.085f, 0.100f}},
             0.005f, 5, 3, 0.002f);
        for (int i = 0; i < 4; ++i)
            m.Ball({s * (0.030f + 0.011f * float(i)), 0.072f + 0.003f * float(i), 0.104f},
                   {0.003f, 0.010f, 0.004f}, 5, 3);
    }
    // Called for either pose. It has to add the same vertices in the same order whatever fold is,
    // as the two poses are matched by index: fold may move things, but not decide whether they are
    // drawn.
    auto wings = [](Mesh& w, float fold) { // fold: 0 flat .. 1 laid back over the body
        for (float s : kSides)
            for (bool hind : {true, false}) {
                // The wing's slope in degrees: 18 up when spread, 18 - 42 = -24 when folded. Hind
                // and fore wings get different shares, so that they do not lie in one plane.
                const float up = 18 - 42 * fold,
                            lift = !hind    ? 1.f
                                   : up < 0 ? 1.35f
                                            : 0.9f,
                            back = fold * (hind ? 30.f : 52.f);
                Local at(w,
                         Move({s * 0.030f, 0.020f + (hind ? 0 : 0.006f), hind ? -0.03f : 0.02f}) *
                             Turn(-s * -back) * Tilt(0, 0, s * up * lift));
                const Vec2 shape[] = {{0, 0.02f},       {0.10f, 0.06f},    {0.235f, 0.070f},
                                      {0.270f, 0.035f}, {0.215f, -0.055f}, {0.10f, -0.09f},
                                      {0, -0.04f}};
                std::vector<Vec2> o, in;
                // in is the outline drawn together to 0.72 about a point inside the wing, which
                // leaves a darker rim around it.
                for (Vec2 p : shape)
                    o.push_back({s * p.x * (hind ? 0.72f : 1),
                                 p.y - (hind ? 0.05f : 0) + (hind ? -p.x * 0.25f : 0)}),
                        in.push_back((o.back() - Vec2{s * 0.11f, hind ? -0.10f : -0.01f}) * 0.72f +
                                     Vec2{s * 0.11f, hind ? -0.10f : -0.01f});
                // Each layer is thicker than the one before and so shows on both faces: 0 to
                // 0.004, -0.002 to 0.006, then the two discs of the eyespot at -0.003 to 0.007 and
                // -0.004 to 0.008.
                Plate(w.Ink(hind ? 0xf2a0b4 : 0xb48ad8, Surface::Matt), o, 0, 0.004f);
                Plate(w.Ink(hind ? 0xffd0da : 0xdcc0f4, Surface::Matt), in, -0.002f, 0.006f);
                const Vec2 eye{s * (hind ? 0.115f : 0.165f), hind ? -0.095f : 0.005f};
                for (int ring = 0; ring < 2; ++ring) {
                    Local spot(w, Move({eye.x, 0, eye.y}));
                    std::vector<Vec2> c;
                    for (int i = 0; i < 10; ++i)
                        c.push_back(Vec2{std::sin(0.628f * float(i)), std::cos(0.628f * float(i))} *
                                    (ring ? 0.014f : 0.026f));
                    Plate(w.Ink(ring ? 0xfff4dc : 0x5a3f8a, Surface::Matt), c,
                          -0.003f - 0.001f * float(ring), 0.007f + 0.001f * float(ring));
                }
            }
    };
    auto legs = [](Mesh& w, float fold) {
        for (float s : kSides)
            for (int i = -1; i <= 1; ++i) {
                const float z = 0.025f * float(i);
                w.Ink(0x8a6a48, Surface::Matt);
                w.Rod({s * 0.02f, -0.015f, z},
                      {s * Blend(0.065f, 0.030f, fold), Blend(0.005f, -0.030f, fold),
                       z * Blend(1.8f, 1.1f, fold)},
                      0.005f, 0.004f, 5);
                // The lower part starts where the upper one ends; the two expressions must stay
                // the same in both poses.
                w.Rod({s * Blend(0.065f, 0.030f, fold), Blend(0.005f, -0.030f, fold),
                       z * Blend(1.8f, 1.1f, fold)},
                      {s * Blend(0.085f, 0.014f, fold), Blend(-0.055f, -0.036f, fold),
                       z * Blend(2.2f, 0.6f, fold) - 0.02f * fold},
                      0.004f, 0.003f, 5);
            }
    };
    auto shaped = [&](const char* name, auto draw) {
        Node& n = v.Part(name, {0}, "Body");
        // The spread pose becomes the mesh itself, the folded one goes into a spare mesh of which
        // only the positions are kept. Both start out empty, so vertex i of the one is vertex i of
        // the other.
        draw(n.plain, 0.f);
        Mesh folded;
        draw(folded, 1.f);
        BlendShape shape{"fold", {}};
        for (const Vertex& q : folded.vertices) shape.to.push_back(q.pos);
        n.shapes.push_back(std::move(shape));
    };
    shaped("WingObj", wings);
    shaped("LegObj", legs);
    v.Root().colliders.push_back({Collider::Box, {0}, {0}, {0.4f, 0.08f, 0.2f}});
    // At rest the wings quiver between 70 and 74 percent folded. In flight they beat through the
    // whole range, while a single key holds the legs folded.
    v.Moves("rest 2 loop\n  WingObj :fold 0 70  .5 74\nfly .4 loop\n  WingObj :fold 0 0  .5 100\n  "
            "LegObj :fold 0 100\n  Body at 0 "
            "0 0 0  .5 0 .02 0\n");
    return v;
}

Model ScrubBrush() {
    Model v;
    Mesh& m = v.Part("Body").plain;
    std::vector<Vec2> oval;
    // Half axes of 0.085 and 0.125; the wooden back is made from this outline.
    for (int i = 0; i < 18; ++i)
        oval.push_back({0.085f * std::sin(2 * kPi * float(i) / 18),
                        0.125f * std::cos(2 * kPi * float(i) / 18)});
    Plate(m.Ink(0xe8b878, Surface::Satin), oval, 0.075f, 0.135f, 0.018f);
    for (int i = 0; i < 34; ++i) { // bristles
        // The golden angle, and the root of i for the distance, give every bristle about the same
        // area. Their ring is squeezed to the oval's shape and stays within it: the outermost
        // reach 0.071 and 0.105.
        const float a = 2.399f * float(i), r = 0.155f * std::sqrt((float(i) + 0.5f) / 34);
        const Vec3 p{0.46f * r * std::sin(a), 0, 0.68f * r * std::cos(a)};
        // The upper end, at 0.080, is sunk into the wood, which starts at 0.075. The lower end
        // spreads by a tenth and stands on the ground.
        m.Ink(i % 4 ? 0xfff0c8 : 0xf2d48a, Surface::Matt)
            .Rod({p.x, 0.080f, p.z}, {p.x * 1.12f, 0.0f, p.z * 1.10f}, 0.015f, 0.018f, 6);
    }
    Eyes(m, {0, 0.108f, 0.120f}, 0.030f, 0.016f, kInk);
    m.Ink(0xff9a98, Surface::Satin);
    for (float s : kSides) m.Ball({s * 0.054f, 0.092f, 0.106f}, {0.012f, 0.008f, 0.008f}, 6, 4);
    m.Ink(0x8a4a40, Surface::Satin);
    Pipe(m, {{-0.012f, 0.093f, 0.124f}, {0, 0.087f, 0.127f}, {0.012f, 0.093f, 0.124f}}, 0.003f, 4,
         3);
    m.Ink(0x8fd0f0, Surface::Gloss);
    for (Vec3 b :
         {Vec3{0.03f, 0.145f, -0.03f}, Vec3{-0.03f, 0.150f, 0.01f}, Vec3{0.0f, 0.143f, -0.07f}})
        m.Ball(b, Vec3{0.020f - 0.06f * std::abs(b.x - 0.03f) * 0.2f}, 9, 6); // suds
    // A box from the ground to the top of the wood; the suds stand out above.
    v.Root().Solid({0.17f, 0.135f, 0.25f}, {0, 0.068f, 0});
    // Height and shape are timed to one another: squashed at the start, stretched on the way up,
    // highest at 0.4, and flattest at 0.75, just when it is back on the ground. Shift the keys of
    // both lines together.
    v.Moves("hop 1 loop\n  Body at 0 0 0 0  .2 0 .10 0  .4 0 .13 0  .6 0 .08 0  .75 0 0 0\n  Body "
            "by 0 1 .85 1  .15 1 1.12 1  .5 1 "
            "1 1  .75 1.1 .72 1.1  .9 1 1 1\n");
    return v;
}

} // namespace art
