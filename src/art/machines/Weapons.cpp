/*
 * Builds the toys people hold, throw, shoot and wear, by functions that fill a fresh Model and
 * return it. Those with a trigger are modelled around the fist at the origin and point along +z;
 * InHand() gives the matrix that lays them into a palm. Shapes go into a node's plain, dye or
 * clear mesh in the ink last set there, so the order of drawing matters. Named parts mark where
 * shots, smoke, shells and the second hand belong, notes name a pose or a component, and things
 * that fly get colliders on the root.
 */
#include "art/machines/Weapons.h"

#include "art/people/Skeleton.h"

namespace art {

namespace {

constexpr Color kWhite = 0xfdfbf5, kDark = 0x3a3e4c, kOrange = 0xff8a3c, kYellow = 0xffd45c,
                kPink = 0xf590b4, kSteel = 0xc9ced8;
constexpr Color kCandy[] = {kPink, kYellow, 0x6fc0ea}; // foam balls

// Four rings lean back from z = 0.006 at the top to -0.026 at the foot. The upper end is at y =
// 0.050 and has to disappear inside whatever is built over it; where the body sits higher, as on
// the rocket launcher, a block fills the gap.
void GripOf(Mesh& m, Color c) { // fits a fist
    const Ring rings[] = {FlatRing({0, -0.096f, -0.026f}, 0.014f, 0.020f, 0, 0.4f),
                          FlatRing({0, -0.086f, -0.024f}, 0.020f, 0.028f, 0, 0.4f),
                          FlatRing({0, -0.030f, -0.006f}, 0.017f, 0.024f, 0, 0.4f),
                          FlatRing({0, 0.050f, 0.006f}, 0.020f, 0.032f, 0, 0.4f)};
    m.Ink(c, Surface::Gloss).Loft(rings, 12, true, false);
}
// Draws the trigger, then its guard, in one colour. Both start at y = 0.040 or higher so that a
// body above hides their ends. The guard comes back to z = 0.018, on the front of the grip from
// GripOf(), so the two helpers have to be changed together.
void Trigger(Mesh& m, Color c = kYellow) {
    m.Ink(c, Surface::Gloss);
    Pipe(m, {{0, 0.040f, 0.046f}, {0, 0.012f, 0.050f}, {0, -0.006f, 0.058f}}, 0.007f, 6, 3, 0.005f);
    Pipe(m, {{0, 0.044f, 0.092f}, {0, -0.006f, 0.094f}, {0, -0.026f, 0.070f}, {0, -0.026f, 0.018f}},
         0.006f, 6, 3);
}
void Muzzle(Mesh& m, float y, float z, float r, float x = 0,
            Color c = kOrange) { // an orange ring around a dark hole
    Local here(m, Move({x, y, z}) * Tilt(90));
    Lathe(
        m.Ink(c, Surface::Gloss),
        {{r * 0.86f, -0.012f}, {r, -0.008f}, {r, 0.014f}, {r * 0.90f, 0.020f}, {r * 0.62f, 0.020f}},
        14);
    m.Ink(kDark).Rod({0, 0.010f, 0}, {0, 0.0195f, 0}, r * 0.64f, r * 0.64f, 14);
}
// r1 = 0 stands for a straight tube, so this can't draw one that runs to a point; x comes after
// r1, which is why a shifted straight tube passes 0 first.
void Tube(Mesh& m, float y, float z0, float z1, float r0, float r1 = 0, float x = 0) {
    m.Rod({x, y, z0}, {x, y, z1}, r0, r1 > 0 ? r1 : r0, 14);
}

void Marks(Model& v, float y, float muzzle, float back,
           Vec3 left) { // where things leave, and where the other hand helps
    v.Part("m_FirePoint", {0, y, muzzle + 0.02f});
    v.Part("SmokeLocation", {0, y, muzzle + 0.02f});
    v.Part("ShellLocation", {0.035f, y + 0.01f, back}, {}, {0, 90, 0});
    v.Part("LeftHand", left);
}

void Trail(Model& v, float z) { v.Part("Trail", {0, 0, z}); }

} // namespace

// The first three vectors say where the toy's x, y and z go: its +z runs along the fingers, its y
// to the thumb's side and its x across the palm. s appears in two of them, so the signs cancel and
// a left hand gets a turned toy, not a mirrored one. The last vector shifts the toy 7.8 cm along
// the fingers and 3 cm towards the palm.
Mat4 InHand(bool left) {
    const float s = left ? -1.f : 1.f; // fingers +-x, palm -y, thumb +z
    return Mat4{Vec4{0, s, 0, 0}, Vec4{0, 0, 1, 0}, Vec4{s, 0, 0, 0},
                Vec4{s * 0.078f, -0.030f, 0.008f, 1}};
}

// held

Model BuildBlaster(Blaster kind) {
    // The cases paint the large shapes into dye and the details into plain, all in the frame of
    // the fist. There is no default, so a kind without a case would come back with nothing drawn.
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    switch (kind) {
    case Blaster::Pistol:
        // Rows for Along() are z, height of the centre, half width and half height, from back to
        // front. The narrower first and last rows round off the ends.
        Along(d.Ink(0x4fb4f0, Surface::Gloss),
              {{-0.082f, 0.080f, 0.010f, 0.014f},
               {-0.072f, 0.080f, 0.024f, 0.030f},
               {0.04f, 0.080f, 0.028f, 0.037f},
               {0.12f, 0.083f, 0.026f, 0.032f},
               {0.165f, 0.084f, 0.021f, 0.025f}},
              16, 0.3f);
        GripOf(m, kWhite);
        Trigger(m);
        Muzzle(m, 0.084f, 0.175f, 0.026f);
        m.Ink(kWhite, Surface::Gloss);
        for (float s : kSides)
            m.Ball({s * 0.0275f, 0.082f, 0.035f}, {0.004f, 0.013f, 0.055f}, 10, 5);
        m.Ink(kOrange, Surface::Gloss)
            .RoundBox({-0.006f, 0.112f, 0.115f}, {0.006f, 0.128f, 0.140f}, 0.003f);
        m.Ink(kYellow, Surface::Gloss).Ball({0, 0.100f, -0.070f}, {0.012f, 0.014f, 0.012f}, 8, 5);
        Marks(v, 0.084f, 0.195f, 0.02f, {-0.030f, -0.035f, 0.020f});
        v.Root().Note("pose", "aim-pistol");
        break;
    case Blaster::Shotgun:
        Along(d.Ink(0xf2685c, Surface::Gloss),
              {{-0.12f, 0.055f, 0.020f, 0.026f},
               {-0.08f, 0.070f, 0.029f, 0.042f},
               {0.12f, 0.078f, 0.034f, 0.042f},
               {0.20f, 0.080f, 0.034f, 0.038f}},
              16, 0.35f);
        // Keeps the red from the call above. The stock ends at z = -0.11, one centimetre inside
        // the body that begins at -0.12, and so joins it without a gap.
        Along(d,
              {{-0.34f, 0.010f, 0.022f, 0.056f},
               {-0.32f, 0.012f, 0.026f, 0.062f},
               {-0.20f, 0.036f, 0.022f, 0.040f},
               {-0.11f, 0.055f, 0.022f, 0.028f}},
              14, 0.35f);
        Along(m.Ink(0x5a4a78, Surface::Satin),
              {{-0.365f, 0.008f, 0.022f, 0.060f}, {-0.335f, 0.010f, 0.026f, 0.063f}}, 14, 0.35f);
        GripOf(m, 0xfff0d0);
        Trigger(m);
        for (float s : kSides) {
            Tube(m.Ink(0xfff0d0, Surface::Gloss), 0.096f, 0.18f, 0.47f, 0.021f, 0, s * 0.020f);
            Muzzle(m, 0.096f, 0.475f, 0.025f, s * 0.020f);
        }
        // Five sleeves, thick and thin in turn. Each is 0.029 long but the next starts 0.028 on,
        // and that millimetre of overlap closes the joints. They span 0.25 to 0.391, with the left
        // hand's marker at 0.32 in the middle.
        for (int i = 0; i < 5; ++i)
            Tube(m.Ink(i % 2 ? 0xf2a03c : 0xffc45c, Surface::Gloss), 0.048f,
                 0.25f + 0.028f * float(i), 0.279f + 0.028f * float(i),
                 i % 2 ? 0.025f : 0.029f); // the pump
        Tube(m.Ink(0xfff0d0, Surface::Gloss), 0.048f, 0.18f, 0.42f, 0.014f);
        Marks(v, 0.096f, 0.495f, 0.06f, {0, 0.020f, 0.32f});
        v.Root().Note("pose", "aim-rifle");
        break;
    case Blaster::AssaultRifle:
        Along(d.Ink(0x5cc88a, Surface::Gloss),
              {{-0.12f, 0.062f, 0.022f, 0.030f},
               {-0.08f, 0.072f, 0.032f, 0.046f},
               {0.20f, 0.076f, 0.035f, 0.046f},
               {0.32f, 0.078f, 0.030f, 0.036f},
               {0.36f, 0.078f, 0.024f, 0.028f}},
              16, 0.4f);
        Along(d,
              {{-0.32f, 0.022f, 0.022f, 0.060f},
               {-0.30f, 0.024f, 0.026f, 0.064f},
               {-0.25f, 0.034f, 0.024f, 0.052f},
               {-0.24f, 0.036f, 0.018f, 0.045f}},
              14, 0.4f);
        m.Ink(kWhite, Surface::Gloss);
        for (float y : {0.000f, 0.070f})
            m.Rod({0, y, -0.26f}, {0, 0.045f + y * 0.4f, -0.10f}, 0.012f, 0.012f, 8);
        GripOf(m, kWhite);
        Trigger(m);
        Tube(m.Ink(kWhite, Surface::Gloss), 0.080f, 0.34f, 0.46f, 0.016f);
        Muzzle(m, 0.080f, 0.465f, 0.027f);
        { // a drum of foam balls
            const Vec3 c{0, 0.165f, 0.10f};
            m.Ink(kOrange, Surface::Gloss)
                .Rod(c - Vec3{0, 0.052f, 0}, c - Vec3{0, 0.035f, 0}, 0.044f, 0.056f, 16);
            m.Rod(c + Vec3{0, 0.046f, 0}, c + Vec3{0, 0.058f, 0}, 0.040f, 0.030f, 14);
            // Each ball turns 2.4 radians on and climbs 6.2 mm, which makes a spiral up the drum.
            // A ball reaches 0.032 + 0.016 = 0.048 from the axis, inside the hood, which is 0.050
            // wide at the height of the last one. Bigger balls would poke through.
            for (int i = 0; i < 11; ++i)
                m.Ink(kCandy[i % 3], Surface::Gloss)
                    .Ball(c + Vec3{0.032f * std::sin(2.4f * float(i)), -0.026f + 0.0062f * float(i),
                                   0.032f * std::cos(2.4f * float(i))},
                          Vec3{0.016f}, 7, 5);
            // The clear hood is a mesh of its own and needs its own Local; one on m doesn't move
            // it. It overlaps the orange caps by a millimetre at top and bottom.
            Mesh& hood = v.Root().clear;
            Local here(hood, Move(c));
            Lathe(hood.Ink(0xc8ecff, Surface::Gloss),
                  {{0.054f, -0.036f}, {0.056f, 0.010f}, {0.050f, 0.036f}, {0.040f, 0.047f}}, 16);
        }
        m.Ink(kYellow, Surface::Gloss)
            .RoundBox({-0.020f, -0.030f, 0.235f}, {0.020f, 0.044f, 0.275f},
                      0.010f); // the other hand's
        for (float s : kSides)
            m.Ink(kWhite, Surface::Gloss)
                .Ball({s * 0.034f, 0.076f, 0.10f}, {0.005f, 0.016f, 0.13f}, 10, 5);
        Marks(v, 0.080f, 0.485f, 0.05f, {0, 0.010f, 0.255f});
        v.Root().Note("pose", "aim-rifle");
        break;
    case Blaster::SniperRifle:
        Along(d.Ink(0xa98ae8, Surface::Gloss),
              {{-0.14f, 0.060f, 0.020f, 0.026f},
               {-0.09f, 0.070f, 0.028f, 0.036f},
               {0.20f, 0.076f, 0.030f, 0.036f},
               {0.46f, 0.080f, 0.022f, 0.024f}},
              16, 0.3f);
        Along(d,
              {{-0.38f, 0.012f, 0.020f, 0.058f},
               {-0.36f, 0.014f, 0.025f, 0.063f},
               {-0.24f, 0.036f, 0.024f, 0.050f},
               {-0.12f, 0.060f, 0.020f, 0.026f}},
              14, 0.35f);
        m.Ink(kWhite, Surface::Gloss)
            .Ball({0, 0.078f, -0.25f}, {0.020f, 0.016f, 0.070f}, 12, 6); // for the cheek
        GripOf(m, kWhite);
        Trigger(m);
        Tube(m.Ink(kYellow, Surface::Gloss), 0.082f, 0.44f, 0.74f, 0.014f);
        for (int i = 0; i < 3; ++i)
            Tube(m.Ink(kWhite, Surface::Gloss), 0.082f, 0.52f + 0.07f * float(i),
                 0.54f + 0.07f * float(i), 0.018f);
        Muzzle(m, 0.082f, 0.745f, 0.026f);
        Tube(m.Ink(kWhite, Surface::Gloss), 0.150f, -0.02f, 0.17f, 0.021f); // the scope
        // A ring and a glass at either end of the scope. The glass is one millimetre longer than
        // the ring at both ends; flush with it, the faces would fight for the same place.
        for (float z : {-0.035f, 0.165f}) {
            Tube(m.Ink(kOrange, Surface::Gloss), 0.150f, z - 0.012f, z + 0.022f, 0.028f);
            m.Ink(0x8fd8ff, Surface::Window)
                .Rod({0, 0.150f, z - 0.013f}, {0, 0.150f, z + 0.023f}, 0.023f, 0.023f, 14);
        }
        for (float z : {0.02f, 0.12f})
            m.Ink(kOrange, Surface::Gloss)
                .RoundBox({-0.010f, 0.100f, z - 0.012f}, {0.010f, 0.135f, z + 0.012f}, 0.004f);
        for (float s : kSides)
            m.Ink(kWhite, Surface::Gloss)
                .Rod({s * 0.010f, 0.060f, 0.42f}, {s * 0.020f, 0.052f, 0.28f}, 0.007f, 0.006f,
                     6); // folded legs
        Marks(v, 0.082f, 0.765f, 0.05f, {0, 0.045f, 0.27f});
        v.Part("m_Scope", {0, 0.150f, -0.06f});
        v.Root().Note("pose", "aim-rifle");
        break;
    }
    return v;
}

Model RocketLauncher() {
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    constexpr float y = 0.135f;
    Tube(d.Ink(0x4a90e2, Surface::Gloss), y, -0.40f, 0.34f, 0.062f);
    for (float z : {-0.24f, 0.08f, 0.24f})
        Tube(m.Ink(kYellow, Surface::Gloss), y, z - 0.014f, z + 0.014f, 0.066f);
    {
        // Local y becomes +z here, so the horn opens forwards. Its profile turns back inside from
        // 0.075 to 0.03, which gives the wall a thickness and leaves room for the foam rocket.
        Local front(m, Move({0, y, 0.34f}) * Tilt(90));
        Lathe(
            m.Ink(kWhite, Surface::Gloss),
            {{0.062f, -0.01f}, {0.076f, 0.01f}, {0.086f, 0.07f}, {0.080f, 0.075f}, {0.060f, 0.03f}},
            18);
    }
    {
        // Tilted the other way, local y becomes -z, and the same kind of profile opens to the
        // back. The dark disc just past the inner end, 0.021 against 0.02, closes the view into
        // the tube.
        Local back(m, Move({0, y, -0.40f}) * Tilt(-90));
        Lathe(
            m.Ink(kWhite, Surface::Gloss),
            {{0.062f, -0.01f}, {0.066f, 0.01f}, {0.092f, 0.10f}, {0.086f, 0.105f}, {0.056f, 0.02f}},
            18);
        m.Ink(kDark).Rod({0, 0.010f, 0}, {0, 0.021f, 0}, 0.058f, 0.058f, 18);
    }
    { // the foam rocket looks out
        Local nose(m, Move({0, y, 0.32f}) * Tilt(90));
        Lathe(m.Ink(0xf2685c, Surface::Gloss),
              {{0.056f, 0}, {0.056f, 0.05f}, {0.044f, 0.10f}, {0.020f, 0.135f}, {0, 0.142f}}, 16);
    }
    Eyes(m, {0, y + 0.022f, 0.425f}, 0.020f, 0.009f, kDark);
    GripOf(m, kOrange);
    Trigger(m);
    m.Ink(kOrange, Surface::Gloss)
        .RoundBox({-0.017f, -0.050f, 0.170f}, {0.017f, 0.080f, 0.205f}, 0.010f);
    // Bridges the grip, which ends at y = 0.050, and the tube, whose underside is at 0.135 - 0.062
    // = 0.073; both are sunk into it a little.
    m.Ink(kWhite, Surface::Gloss)
        .RoundBox({-0.024f, 0.045f, -0.04f}, {0.024f, 0.082f, 0.215f}, 0.010f);
    m.Ink(kOrange, Surface::Gloss)
        .Rod({-0.055f, y + 0.03f, 0.13f}, {-0.095f, y + 0.075f, 0.13f}, 0.008f, 0.008f,
             6); // a ring to aim through
    {
        Local sight(m, Move({-0.105f, y + 0.10f, 0.13f}) * Tilt(90));
        Hoop(m, 0.028f, 0.006f, 16, 6);
    }
    Marks(v, y, 0.47f, -0.3f, {0, 0.015f, 0.187f});
    // Marks() put the smoke at the muzzle. This tube blows to the back, so the marker moves 1.5 cm
    // behind the rear horn's end at -0.505 and turns round; this has to come after Marks().
    v["SmokeLocation"].at = {0, y, -0.52f};
    v["SmokeLocation"].turn = {0, 180, 0};
    v.Root().Note("pose", "aim-launcher");
    return v;
}

Model BeamLauncher() {
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    constexpr float y = 0.10f;
    Along(d.Ink(0xf07ab0, Surface::Gloss),
          {{-0.26f, y, 0.014f, 0.014f},
           {-0.24f, y, 0.050f, 0.050f},
           {-0.14f, y, 0.082f, 0.082f},
           {-0.02f, y, 0.088f, 0.088f},
           {0.08f, y, 0.070f, 0.070f},
           {0.17f, y, 0.040f, 0.040f}},
          20, 0);
    Tube(m.Ink(kWhite, Surface::Gloss), y, 0.15f, 0.44f, 0.030f, 0.020f);
    // The radius falls from 0.056 to 0.032 in steps of 0.008 while the tube inside tapers, so the
    // rings stay close around it.
    for (int i = 0; i < 4; ++i) { // rings, smaller and smaller
        Local at(m, Move({0, y, 0.21f + 0.062f * float(i)}) * Tilt(90));
        Hoop(m.Ink(i % 2 ? 0x6fd8e8 : kYellow, Surface::Gloss), 0.056f - 0.008f * float(i), 0.010f,
             20, 7);
    }
    m.Ink(0x9ff4ff, Surface::Lamp).Ball({0, y, 0.465f}, Vec3{0.034f}, 14, 9);
    for (float a : {0.f, 120.f, 240.f}) { // fins
        // Turns the fin about the barrel; the Local named flat then works inside this one. The
        // outline lies in x and z, and the quarter turn stands it on edge with its first
        // coordinate pointing away from the axis. It begins at 0.06, within the round body, so
        // that no gap shows.
        Local fin(m, Move({0, y, -0.14f}) * Tilt(0, 0, a));
        const Vec2 shape[] = {
            {0.06f, -0.10f}, {0.145f, -0.17f}, {0.150f, -0.11f}, {0.105f, 0.02f}, {0.07f, 0.04f}};
        std::vector<Vec2> o(shape, shape + 5);
        Local flat(m, Tilt(0, 0, 90));
        Plate(m.Ink(0x6fd8e8, Surface::Gloss), o, -0.007f, 0.007f);
    }
    for (float s : kSides) {
        m.Ink(kWhite, Surface::Gloss)
            .Ball({s * 0.078f, y + 0.01f, -0.02f}, {0.014f, 0.030f, 0.030f}, 12, 7);
        m.Ink(0x9ff4ff, Surface::Lamp)
            .Ball({s * 0.088f, y + 0.01f, -0.02f}, {0.009f, 0.019f, 0.019f}, 10, 6);
    }
    GripOf(m, kWhite);
    Trigger(m);
    m.Ink(kWhite, Surface::Gloss)
        .RoundBox({-0.016f, -0.030f, 0.205f}, {0.016f, y - 0.02f, 0.240f}, 0.010f);
    Marks(v, y, 0.50f, -0.1f, {0, 0.015f, 0.222f});
    v.Root().Note("pose", "aim-rifle");
    return v;
}

Model WoodenSword() {
    Model v;
    Mesh& m = v.Root().dye;
    std::vector<Ring> blade;
    // Nine rings from hilt to tip. The blade bends backwards with the square of t and narrows to
    // three quarters: halfway, at t = 0.5, y is 0.415, z is -0.0125 and the first half measure is
    // 0.013 * 0.875 = 0.0114. The tiny ring after the loop closes the point.
    for (int i = 0; i <= 8; ++i) {
        const float t = float(i) / 8;
        Ring r = FlatRing({0, 0.085f + 0.66f * t, -0.050f * t * t}, 0.013f * (1 - 0.25f * t),
                          0.021f * (1 - 0.25f * t), 0, 0.15f);
        blade.push_back(r);
    }
    blade.push_back(FlatRing({0, 0.775f, -0.056f}, 0.004f, 0.005f));
    m.Ink(0xe8b878, Surface::Satin).Loft(blade, 12, true, true);
    Mesh& p = v.Root().plain;
    const Ring hilt[] = {FlatRing({0, -0.150f, 0.006f}, 0.014f, 0.018f),
                         FlatRing({0, -0.143f, 0.005f}, 0.019f, 0.024f),
                         FlatRing({0, 0.085f, 0}, 0.017f, 0.022f)};
    p.Ink(0xc8463c, Surface::Matt).Loft(hilt, 12, true, true);
    for (int i = 0; i < 7; ++i) { // the wrapping
        p.Ink(0xf2dcb0, Surface::Matt);
        for (float s : kSides)
            p.Ball({s * 0.0165f, -0.12f + 0.030f * float(i), 0.003f}, {0.004f, 0.007f, 0.010f}, 6,
                   4);
    }
    {
        Local guard(p, Move({0, 0.085f, 0}));
        Lathe(p.Ink(0x5a4a78, Surface::Satin),
              {{0.034f, 0}, {0.040f, 0.004f}, {0.040f, 0.010f}, {0.034f, 0.014f}, {0, 0.014f}}, 16);
    }
    v.Part("LeftHand", {0, -0.095f, 0.004f});
    // The collider spans y from 0.08 to 0.78, which is the blade; the hilt in the fist stays out
    // of it.
    v.Root().Solid({0.05f, 0.70f, 0.08f}, {0, 0.43f, -0.015f});
    v.Root().Note("pose", "slash");
    return v;
}

Model Baton() {
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    Lathe(d.Ink(0x3f63b8, Surface::Satin),
          {{0.024f, 0.070f}, {0.027f, 0.080f}, {0.027f, 0.45f}, {0.022f, 0.472f}, {0, 0.480f}}, 14);
    Lathe(m.Ink(kDark, Surface::Satin),
          {{0.012f, -0.115f},
           {0.021f, -0.108f},
           {0.018f, -0.09f},
           {0.018f, 0.06f},
           {0.028f, 0.068f},
           {0.028f, 0.082f},
           {0.02f, 0.086f}},
          14);
    for (float y : {0.14f, 0.40f}) {
        Local band(m, Move({0, y, 0}));
        Lathe(m.Ink(kYellow, Surface::Gloss),
              {{0.0272f, 0}, {0.0290f, 0.003f}, {0.0290f, 0.025f}, {0.0272f, 0.028f}}, 14);
    }
    { // a star on it
        // Tilt(90) stands the flat star up to face +z but sends its local z downwards; the half
        // turn, which applies first, makes that direction point up again.
        Local at(m, Move({0, 0.27f, 0.025f}) * Tilt(90) * Turn(180));
        Star(m.Ink(kYellow, Surface::Gloss), 0.024f, 0.011f, 5, 0, 0.006f);
    }
    Pipe(m.Ink(kYellow, Surface::Satin),
         {{0, -0.108f, 0},
          {0.010f, -0.165f, 0.030f},
          {0, -0.20f, 0.0f},
          {-0.010f, -0.165f, -0.030f},
          {0, -0.108f, 0}},
         0.004f, 5, 5);
    v.Root().Solid({0.06f, 0.42f, 0.06f}, {0, 0.27f, 0});
    v.Root().Note("pose", "slash");
    return v;
}

Model ToyBow() {
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    for (float s : kSides) {
        Pipe(d.Ink(0x5cc88a, Surface::Gloss),
             {{0, s * 0.06f, 0},
              {0, s * 0.22f, -0.01f},
              {0, s * 0.38f, -0.075f},
              {0, s * 0.48f, -0.165f},
              {0, s * 0.515f, -0.155f}},
             0.016f, 8, 4, 0.009f);
        m.Ink(kYellow, Surface::Gloss).Ball({0, s * 0.515f, -0.155f}, Vec3{0.013f}, 8, 6);
    }
    m.Ink(kOrange, Surface::Satin).Rod({0, -0.07f, 0}, {0, 0.07f, 0}, 0.020f, 0.020f, 12);
    v.Part("m_FirePoint", {0, 0.035f, 0.10f});
    constexpr Vec3 nock{0, 0.035f, -0.168f};
    // Each half is drawn along z from its tip and turned 90 degrees about x, down or up, to end at
    // the nock. The nock is above the middle, so the lengths differ: 0.49 - 0.035 = 0.455 for the
    // top and 0.525 for the bottom. With the node at the tip and the length along z, a drawn
    // string is a matter of turning and stretching these two nodes.
    for (float s : kSides) { // half a string each, along z
        const Vec3 tip{0, s * 0.49f, nock.z};
        v.Part(s > 0 ? "StringTop" : "StringBottom", tip, {}, {s * 90, 0, 0})
            .plain.Ink(kWhite)
            .Rod({}, {0, 0, std::abs(tip.y - nock.y)}, 0.003f, 0.003f, 5, false);
    }
    v.Part("Nock", nock);
    v.Part("LeftHand", {}, "Nock"); // draws the string; this one is held in the left hand
    // An arrow's shaft ends 0.62 behind its tip, and the tip is its origin, so this offset from
    // the nock puts the tail on the string. The two numbers belong together.
    Node& rest = v.Part("RestingProjectile", {0, 0, 0.62f}, "Nock");
    const Model a = Arrow();
    // Takes the mesh alone; the trail and the collider that Arrow() adds stay behind, since this
    // arrow isn't flying.
    rest.plain.Add(a.nodes[0].plain);
    v.Root().Note("pose", "draw-bow").Note("hand", "left");
    return v;
}

Model ThrowingStar() {
    Model v;
    Node& star = v.Part("Star"); // spins while the whole flies
    Mesh& m = star.dye;
    std::vector<Vec2> o;
    // Long and short points take turns, 45 degrees apart. The long ones are twisted on by 0.25
    // radians, which hooks the blades: point 0 lies at (0.021, 0.082), not at (0, 0.085).
    for (int i = 0; i < 8; ++i) {
        const float a = kPi / 4 * float(i), r = i % 2 ? 0.026f : 0.085f, swirl = i % 2 ? 0 : 0.25f;
        o.push_back({r * std::sin(a + swirl), r * std::cos(a + swirl)});
    }
    Local upright(m, Tilt(0, 0, 90));
    Plate(m.Ink(0x7a86d8, Surface::Gloss), o, -0.009f, 0.009f, 0.004f);
    Mesh& p = star.plain;
    // A Local moves one mesh, so the hub's mesh needs the same quarter turn as the blade's. The
    // hub is 2 mm thicker on either side and shows on both faces.
    Local too(p, Tilt(0, 0, 90));
    p.Ink(kYellow, Surface::Gloss).Rod({0, -0.011f, 0}, {0, 0.011f, 0}, 0.016f, 0.016f, 12);
    Trail(v, 0);
    v.Root().Solid({0.03f, 0.15f, 0.15f}, {0});
    v.Root().Note("pose", "throw");
    // After that quarter turn the star's axis is x, so a turn about x spins it in its own plane.
    v.Moves("fly .3 loop\n  Star turn 0 0 0 0  1 360 0 0\n");
    return v;
}

Model MagicStick() {
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    Lathe(d.Ink(0xf59bc8, Surface::Gloss),
          {{0.010f, -0.16f},
           {0.016f, -0.150f},
           {0.011f, -0.135f},
           {0.012f, 0.05f},
           {0.010f, 0.30f},
           {0.014f, 0.32f},
           {0, 0.325f}},
          12);
    {
        Local at(m, Move({0, 0.385f, 0}) * Tilt(90) * Turn(180));
        Star(m.Ink(kYellow, Surface::Lamp), 0.078f, 0.036f, 5, -0.016f, 0.016f);
    }
    m.Ink(0xff7ab8, Surface::Gloss).Ball({0, 0.382f, 0}, {0.020f, 0.020f, 0.024f}, 10, 7);
    for (float s : kSides) { // a ribbon
        m.Ink(0x8fd8f4, Surface::Satin)
            .Ball({s * 0.030f, 0.300f, 0}, {0.028f, 0.018f, 0.010f}, 9, 6);
        Pipe(m,
             {{0, 0.30f, 0.008f},
              {s * 0.022f, 0.25f, 0.016f},
              {s * 0.018f, 0.19f, 0.010f},
              {s * 0.040f, 0.13f, 0.016f}},
             0.007f, 5, 4, 0.004f);
    }
    m.Ink(kWhite, Surface::Gloss).Ball({0, 0.30f, 0.006f}, {0.012f, 0.013f, 0.012f}, 8, 6);
    v.Part("m_FirePoint", {0, 0.385f, 0.04f});
    v.Root().Solid({0.12f, 0.46f, 0.05f}, {0, 0.15f, 0});
    v.Root().Note("pose", "wand-purify");
    return v;
}

Model SillyWeapon(Silly kind) {
    Model v;
    Mesh &m = v.Root().plain, &d = v.Root().dye;
    // Goes on before the switch, so it holds for all kinds, even the hammer, which has no trigger
    // or fire point.
    v.Root().Note("component", "FunnyModeWeapon");
    switch (kind) {
    case Silly::Duck: // a squirting duck
        d.Ink(0xffd43c, Surface::Gloss).Ball({0, 0.080f, -0.005f}, {0.040f, 0.042f, 0.066f}, 14, 9);
        d.Ball({0, 0.108f, -0.072f}, {0.018f, 0.024f, 0.024f}, 9, 6);
        d.Ball({0, 0.135f, 0.062f}, {0.038f, 0.038f, 0.038f}, 14, 9);
        for (float s : kSides)
            d.Ball({s * 0.037f, 0.086f, -0.012f}, {0.013f, 0.022f, 0.038f}, 9, 6);
        Along(m.Ink(kOrange, Surface::Gloss),
              {{0.088f, 0.128f, 0.022f, 0.013f},
               {0.115f, 0.125f, 0.024f, 0.010f},
               {0.134f, 0.125f, 0.014f, 0.006f}},
              12, 0);
        Eyes(m, {0, 0.148f, 0.090f}, 0.019f, 0.009f, kDark);
        GripOf(m, 0x5cb0ea);
        Trigger(m, kOrange);
        v.Part("m_FirePoint", {0, 0.125f, 0.14f});
        break;
    case Silly::Elephant: // shoots through its trunk
        d.Ink(0x8fb4dc, Surface::Satin).Ball({0, 0.090f, -0.02f}, {0.062f, 0.060f, 0.080f}, 14, 10);
        d.Ball({0, 0.115f, 0.09f}, {0.056f, 0.056f, 0.056f}, 14, 10);
        Pipe(d, {{0, 0.105f, 0.13f}, {0, 0.075f, 0.22f}, {0, 0.080f, 0.32f}, {0, 0.105f, 0.42f}},
             0.030f, 10, 5, 0.021f);
        Muzzle(m, 0.108f, 0.425f, 0.027f, 0, kPink);
        for (float s : kSides) {
            d.Ball({s * 0.070f, 0.125f, 0.065f}, {0.045f, 0.056f, 0.011f}, 12, 8);
            m.Ink(kPink, Surface::Satin)
                .Ball({s * 0.072f, 0.122f, 0.071f}, {0.031f, 0.041f, 0.009f}, 12, 8);
            m.Ink(kWhite, Surface::Gloss)
                .Rod({s * 0.026f, 0.085f, 0.125f}, {s * 0.032f, 0.070f, 0.175f}, 0.009f, 0.003f, 7);
        }
        Eyes(m, {0, 0.130f, 0.136f}, 0.030f, 0.010f, kDark);
        Along(d,
              {{-0.28f, 0.030f, 0.022f, 0.050f},
               {-0.26f, 0.032f, 0.026f, 0.054f},
               {-0.09f, 0.075f, 0.030f, 0.034f}},
              12, 0.2f);
        GripOf(m, kYellow);
        Trigger(m, kPink);
        v.Part("m_FirePoint", {0, 0.108f, 0.45f});
        v.Part("LeftHand", {0, 0.045f, 0.25f});
        break;
    case Silly::Crocodile:
        Along(d.Ink(0x6cc46a, Surface::Gloss),
              {{-0.30f, 0.050f, 0.010f, 0.012f},
               {-0.16f, 0.070f, 0.032f, 0.034f},
               {-0.04f, 0.085f, 0.056f, 0.050f},
               {0.10f, 0.090f, 0.052f, 0.046f},
               {0.16f, 0.095f, 0.048f, 0.040f}},
              16, 0);
        // The jaws part towards the front: the upper one climbs from y = 0.112 to 0.138 and the
        // lower one sinks from 0.070 to 0.054, so the mouth stands open around the barrel at
        // 0.094.
        Along(d,
              {{0.14f, 0.112f, 0.046f, 0.024f},
               {0.30f, 0.126f, 0.034f, 0.016f},
               {0.40f, 0.138f, 0.034f, 0.020f},
               {0.43f, 0.138f, 0.018f, 0.010f}},
              14, 0.15f);
        Along(m.Ink(0xfff0c0, Surface::Gloss),
              {{0.13f, 0.070f, 0.044f, 0.020f},
               {0.30f, 0.060f, 0.032f, 0.014f},
               {0.39f, 0.054f, 0.028f, 0.013f},
               {0.42f, 0.054f, 0.014f, 0.007f}},
              14, 0.15f);
        Tube(m.Ink(0xe8567a, Surface::Satin), 0.094f, 0.14f, 0.34f, 0.022f, 0.016f);
        Muzzle(m, 0.094f, 0.342f, 0.020f);
        m.Ink(kWhite, Surface::Gloss);
        // The teeth follow the upper jaw: from the first to the fifth they move in from 0.040 to
        // 0.0312 and their roots rise from 0.108 to 0.132. The tips rise faster, so the teeth
        // shorten from 0.018 to 0.010.
        for (float s : kSides)
            for (int i = 0; i < 5; ++i) {
                const float z = 0.19f + 0.045f * float(i), w = 0.040f - 0.0022f * float(i);
                m.Rod({s * w, 0.108f + 0.006f * float(i), z},
                      {s * w, 0.090f + 0.008f * float(i), z}, 0.007f, 0.001f, 5);
            }
        for (float s : kSides) d.Ball({s * 0.026f, 0.138f, 0.12f}, {0.018f, 0.020f, 0.020f}, 9, 7);
        Eyes(m, {0, 0.146f, 0.132f}, 0.027f, 0.011f, kDark);
        m.Ink(kYellow, Surface::Gloss);
        for (int i = 0; i < 6; ++i)
            m.Ball(
                {0, 0.134f - 0.009f * float(i) + (i == 0 ? -0.004f : 0), 0.06f - 0.055f * float(i)},
                {0.008f, 0.014f, 0.014f}, 7, 5);
        GripOf(m, kOrange);
        Trigger(m);
        v.Part("m_FirePoint", {0, 0.094f, 0.42f});
        v.Part("LeftHand", {0, 0.040f, 0.25f});
        break;
    // The braces are required: the lambda is a local with an initial value, and without a scope of
    // its own the later case labels would jump past it, which C++ forbids.
    case Silly::Pencil: { // with a magnifying glass to aim through
        auto part = [&](Color c, Surface surface, float z0, float z1, float r0, float r1,
                        int sides) {
            m.Ink(c, surface).Rod({0, 0.085f, z0}, {0, 0.085f, z1}, r0, r1, sides);
        };
        d.Ink(0xffc93c, Surface::Gloss)
            .Rod({0, 0.085f, -0.26f}, {0, 0.085f, 0.52f}, 0.030f, 0.030f, 6);
        part(0xf0cfa0, Surface::Satin, 0.52f, 0.61f, 0.030f, 0.009f, 6);
        part(0xe8567a, Surface::Satin, 0.605f, 0.635f, 0.0095f, 0.002f, 6);
        part(kSteel, Surface::Gloss, -0.31f, -0.255f, 0.032f, 0.032f, 14);
        m.Ink(kPink, Surface::Matt).Ball({0, 0.085f, -0.33f}, {0.030f, 0.030f, 0.040f}, 12, 8);
        m.Ink(0x5c8ae0, Surface::Gloss)
            .Rod({0, 0.105f, 0.06f}, {0, 0.150f, 0.06f}, 0.009f, 0.009f, 8);
        Mesh& glass = v.Root().clear;
        {
            // Rim and lens are in different meshes and take the same matrix twice; change one
            // alone and the glass leaves its frame.
            Local rim(m, Move({0, 0.192f, 0.06f}) * Tilt(90)),
                lens(glass, Move({0, 0.192f, 0.06f}) * Tilt(90));
            Hoop(m, 0.042f, 0.009f, 20, 7);
            glass.Ink(0xc8ecff, Surface::Gloss)
                .Rod({0, -0.003f, 0}, {0, 0.003f, 0}, 0.040f, 0.040f, 18);
        }
        GripOf(m, 0x5c8ae0);
        Trigger(m, kPink);
        Eyes(m, {0, 0.100f, 0.53f}, 0.012f, 0.008f, kDark, {0, 0.5f, 1});
        v.Part("m_FirePoint", {0, 0.085f, 0.65f});
        v.Part("LeftHand", {0, 0.045f, 0.27f});
        break;
    }
    case Silly::Carp: // a paper carp with a wide mouth
        Along(d.Ink(0xf2685c, Surface::Gloss),
              {{-0.46f, 0.130f, 0.018f, 0.030f},
               {-0.30f, 0.135f, 0.046f, 0.058f},
               {-0.05f, 0.140f, 0.072f, 0.078f},
               {0.22f, 0.140f, 0.076f, 0.080f},
               {0.34f, 0.140f, 0.074f, 0.078f}},
              18, 0);
        {
            Local mouth(m, Move({0, 0.140f, 0.34f}) * Tilt(90));
            Lathe(m.Ink(kWhite, Surface::Gloss),
                  {{0.076f, -0.01f}, {0.084f, 0.01f}, {0.080f, 0.030f}, {0.062f, 0.030f}}, 18);
            m.Ink(kDark).Rod({0, 0.005f, 0}, {0, 0.029f, 0}, 0.064f, 0.064f, 18);
        }
        for (float s : kSides) {
            m.Ink(kWhite, Surface::Gloss)
                .Ball({s * 0.072f, 0.165f, 0.24f}, {0.012f, 0.030f, 0.030f}, 12, 8);
            m.Ink(kDark, Surface::Ink)
                .Ball({s * 0.080f, 0.167f, 0.245f}, {0.009f, 0.019f, 0.019f}, 10, 7);
            m.Ink(kYellow, Surface::Gloss)
                .Ball({s * 0.084f, 0.115f, 0.10f}, {0.010f, 0.026f, 0.050f}, 10, 6);
            // Here s means up and down: two lobes of the tail, at y = 0.185 and 0.075.
            m.Ball({0, 0.130f + s * 0.055f, -0.50f}, {0.010f, 0.060f, 0.060f}, 10, 7);
        }
        m.Ball({0, 0.225f, 0.02f}, {0.010f, 0.034f, 0.085f}, 10, 6);
        m.Ink(0xffd8c8, Surface::Gloss); // scales
        // Four rows of five, 28 degrees apart; odd rows shift by half a step, 14 degrees, so that
        // scales sit over gaps. Row 0 covers -56 to 56 degrees, row 1 -42 to 70. k shrinks from
        // 0.072 to 0.051 as the body narrows to the tail.
        for (int r = 0; r < 4; ++r)
            for (int i = -2; i <= 2; ++i) {
                const float a = Rad(28 * (float(i) + (r % 2 ? 0.5f : 0))),
                            z = 0.12f - 0.085f * float(r), k = 0.072f - 0.007f * float(r);
                m.Ball({k * std::sin(a) * 0.98f, 0.140f + (k + 0.004f) * std::cos(a), z},
                       {0.016f, 0.008f, 0.022f}, 8, 5);
            }
        GripOf(m, kYellow);
        Trigger(m, kWhite);
        m.Ink(kYellow, Surface::Gloss)
            .RoundBox({-0.017f, -0.050f, 0.170f}, {0.017f, 0.080f, 0.205f}, 0.010f);
        v.Part("m_FirePoint", {0, 0.140f, 0.40f});
        v.Part("LeftHand", {0, 0.015f, 0.187f});
        break;
    case Silly::Hammer: // squeaks
        Lathe(m.Ink(kYellow, Surface::Gloss),
              {{0.010f, -0.13f}, {0.018f, -0.12f}, {0.015f, -0.10f}, {0.014f, 0.27f}}, 12);
        {
            // Local y becomes z, so the head lies across the handle, which stands along y. Both
            // meshes of the head take this matrix to stay together.
            const Mat4 across = Move({0, 0.33f, 0}) * Tilt(90);
            Local head(m, across), rubber(d, across);
            Lathe(d.Ink(0xf2685c, Surface::Gloss),
                  {{0.060f, -0.125f},
                   {0.075f, -0.115f},
                   {0.075f, -0.075f},
                   {0.062f, -0.065f},
                   {0.076f, -0.052f},
                   {0.062f, -0.040f},
                   {0.062f, 0.040f},
                   {0.076f, 0.052f},
                   {0.062f, 0.065f},
                   {0.075f, 0.075f},
                   {0.075f, 0.115f},
                   {0.060f, 0.125f}},
                  20);
            Lathe(m.Ink(kYellow, Surface::Gloss),
                  {{0.064f, -0.038f}, {0.069f, -0.030f}, {0.069f, 0.030f}, {0.064f, 0.038f}}, 20);
            for (float s : kSides)
                m.Ink(kWhite, Surface::Gloss)
                    .Ball({0, s * 0.124f, 0}, {0.045f, 0.008f, 0.045f}, 14, 5);
        }
        for (float s : kSides) { // a face on either side
            Local face(m, Move({s * 0.067f, 0.335f, 0}) * Turn(s * 90));
            Eyes(m, {0, 0.008f, 0}, 0.016f, 0.008f, kDark);
            m.Ink(0xc8463c, Surface::Satin);
            Pipe(m, {{-0.009f, -0.012f, 0.003f}, {0, -0.018f, 0.004f}, {0.009f, -0.012f, 0.003f}},
                 0.0025f, 5, 3);
        }
        break;
    }
    return v;
}

// flying

Model Rocket() {
    Model v;
    Mesh& m = v.Root().plain;
    {
        Local along(m, Tilt(90));
        Lathe(m.Ink(kWhite, Surface::Gloss), {{0.040f, -0.15f}, {0.056f, -0.12f}, {0.056f, 0.08f}},
              16);
        Lathe(m.Ink(0xf2685c, Surface::Gloss),
              {{0.056f, 0.08f}, {0.046f, 0.13f}, {0.022f, 0.17f}, {0, 0.178f}}, 16);
        m.Ink(kDark).Rod({0, -0.155f, 0}, {0, -0.148f, 0}, 0.034f, 0.034f, 14);
    }
    for (int i = 0; i < 4; ++i) {
        Local fin(m, Tilt(0, 0, 45 + 90 * float(i)));
        // Points are distance from the axis and z. The inner edge at 0.050 is within the hull's
        // 0.056, so the fins grow out of it; the outer one sweeps back to -0.175, past the hull's
        // end.
        const Vec2 o[] = {{0.050f, -0.04f}, {0.050f, -0.13f}, {0.105f, -0.175f}, {0.100f, -0.11f}};
        Plate(m.Ink(kYellow, Surface::Gloss), o, -0.006f, 0.006f);
    }
    Eyes(m, {0, 0.030f, 0.112f}, 0.019f, 0.010f, kDark, {0, 0.3f, 1});
    Trail(v, -0.17f);
    // A pill stands along y, so it is turned 90 degrees to lie along the flight. Its 0.33 is about
    // the length from the nozzle at -0.155 to the tip at 0.178.
    v.Root().colliders.push_back({Collider::Pill, {0}, {90, 0, 0}, {0.056f, 0.33f, 0}});
    return v;
}

Model BeamBolt(Color c) {
    Model v;
    Mesh& m = v.Root().plain;
    Along(m.Ink(c, Surface::Lamp),
          {{-0.28f, 0, 0.006f, 0.006f},
           {-0.14f, 0, 0.028f, 0.028f},
           {0.04f, 0, 0.046f, 0.046f},
           {0.12f, 0, 0.044f, 0.044f},
           {0.16f, 0, 0.028f, 0.028f},
           {0.175f, 0, 0.008f, 0.008f}},
          14, 0);
    // Recolours what is already drawn: c at the tail fades to white between z = -0.06 and 0.12.
    // Shapes added after this loop would keep their ink.
    for (Vertex& q : m.vertices) q.color = Mixed(c, 0xffffff, Ramp(-0.06f, 0.12f, q.pos.z));
    Trail(v, -0.2f);
    v.Root().colliders.push_back({Collider::Pill, {0}, {90, 0, 0}, {0.05f, 0.4f, 0}});
    return v;
}

Model Arrow() { // its tip is at the origin: there it sticks
    Model v;
    // ToyBow() copies this mesh from node 0, so what should be seen on a waiting arrow has to stay
    // in the root's plain mesh.
    Mesh& m = v.Root().plain;
    m.Ink(0xf0cfa0, Surface::Satin).Rod({0, 0, -0.62f}, {0, 0, -0.03f}, 0.007f, 0.007f, 7);
    {
        Local cup(m, Tilt(90));
        Lathe(m.Ink(0xf2685c, Surface::Gloss),
              {{0.009f, -0.045f}, {0.012f, -0.022f}, {0.026f, 0}, {0.020f, 0}, {0, -0.010f}}, 14);
    }
    for (int i = 0; i < 3; ++i) {
        Local feather(m, Tilt(0, 0, 120 * float(i)));
        const Vec2 o[] = {{0.004f, -0.48f}, {0.004f, -0.60f}, {0.036f, -0.635f}, {0.034f, -0.53f}};
        Plate(m.Ink(i ? kWhite : Color(0x5cb0ea), Surface::Satin), o, -0.002f, 0.002f);
    }
    Trail(v, -0.60f);
    v.Root().colliders.push_back({Collider::Pill, {0, 0, -0.3f}, {90, 0, 0}, {0.02f, 0.6f, 0}});
    return v;
}

Model BubbleShot() {
    Model v;
    // A part of its own, so that the wobble squeezes the bubble and leaves trail and collider as
    // they are.
    Mesh& m = v.Part("Bubble").plain;
    m.Ink(0x9fdcff, Surface::Gloss).Ball({0}, Vec3{0.15f}, 20, 14);
    // Colours by the direction of the surface: stronger blue below to pale above, then pink where
    // it faces +x and down. The two glints come after the loop, or they would be tinted too.
    for (Vertex& q : m.vertices)
        q.color = Mixed(Mixed(0x7fd0ff, 0xe8f8ff, Ramp(-0.8f, 0.6f, q.normal.y)), 0xffb8e0,
                        Ramp(0.1f, 0.9f, q.normal.x * 0.7f - q.normal.y * 0.5f));
    m.Ink(0xffffff, Surface::Ink).Ball({-0.060f, 0.085f, 0.108f}, {0.028f, 0.020f, 0.014f}, 8, 5);
    m.Ball({0.055f, -0.080f, 0.112f}, {0.012f, 0.010f, 0.008f}, 7, 4);
    Trail(v, -0.1f);
    v.Root().colliders.push_back({Collider::Ball, {0}, {0}, {0.15f, 0, 0}});
    v.Moves("wobble .7 loop\n  Bubble by 0 1.06 .94 1  .5 .94 1.06 1\n");
    return v;
}

Model StarShot() {
    Model v;
    Mesh& m = v.Part("Star").plain;
    {
        Local upright(m, Tilt(90) * Turn(180));
        Star(m.Ink(0xffe05c, Surface::Lamp), 0.15f, 0.075f, 5, -0.030f, 0.030f);
    }
    Eyes(m, {0, 0.012f, 0.032f}, 0.028f, 0.014f, kDark);
    Trail(v, -0.05f);
    v.Root().colliders.push_back({Collider::Ball, {0}, {0}, {0.12f, 0, 0}});
    v.Moves("fly .5 loop\n  Star turn 0 0 0 0  1 0 0 360\n");
    return v;
}

Model InkShot() {
    Model v;
    Mesh& m = v.Root().plain;
    Along(m.Ink(0x4a3f78, Surface::Gloss),
          {{-0.22f, 0, 0.006f, 0.006f},
           {-0.12f, 0, 0.035f, 0.035f},
           {-0.04f, 0, 0.070f, 0.070f},
           {0.02f, 0, 0.087f, 0.087f},
           {0.07f, 0, 0.080f, 0.080f},
           {0.105f, 0, 0.055f, 0.055f},
           {0.122f, 0, 0.016f, 0.016f}},
          18, 0);
    m.Ink(0xb0a8e8, Surface::Gloss).Ball({-0.035f, 0.050f, 0.055f}, {0.018f, 0.014f, 0.012f}, 7, 5);
    m.Ink(0x4a3f78, Surface::Gloss);
    for (int i = 0; i < 4; ++i)
        m.Ball({0.06f * std::sin(1.7f * float(i)), 0.06f * std::cos(1.7f * float(i)),
                -0.14f - 0.03f * float(i)},
               Vec3{0.018f - 0.003f * float(i)}, 7, 5);
    Trail(v, -0.2f);
    v.Root().colliders.push_back({Collider::Ball, {0}, {0}, {0.09f, 0, 0}});
    return v;
}

Model Pineapple() { // to be thrown
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xffbe3c, Surface::Satin).Ball({0}, {0.050f, 0.062f, 0.050f}, 14, 10);
    m.Ink(0xf0982c, Surface::Satin);
    // The bumps sit on the same ellipsoid as the fruit, 0.050 by 0.062, in five rings 0.36 radians
    // apart. row & 1 is 1 for -1 as well as for 1, where row % 2 would give -1; both odd rings
    // thus shift the same way, by half a step.
    for (int row = -2; row <= 2; ++row)
        for (int i = 0; i < 8; ++i) {
            const float e = 0.36f * float(row), a = kPi / 4 * (float(i) + (row & 1) * 0.5f);
            m.Ball({0.050f * std::cos(e) * std::sin(a), 0.062f * std::sin(e),
                    0.050f * std::cos(e) * std::cos(a)},
                   Vec3{0.0075f}, 5, 4);
        }
    m.Ink(0x5cb85c, Surface::Satin);
    for (int i = 0; i < 9; ++i) {
        const float a = 2.4f * float(i), out = i < 5 ? 0.034f : 0.014f;
        m.Rod({0.010f * std::sin(a), 0.055f, 0.010f * std::cos(a)},
              {out * std::sin(a), i < 5 ? 0.092f : 0.112f, out * std::cos(a)}, 0.010f, 0.001f, 5);
    }
    Trail(v, 0);
    v.Root().colliders.push_back({Collider::Ball, {0}, {0}, {0.058f, 0, 0}});
    v.Root().Note("pose", "throw");
    return v;
}

Model Bomb() {
    Model v;
    // The ball's radius is also its height, so the bomb stands on y = 0. Scaling this node in
    // swell grows it about its centre and takes fuse and spark along, while the collider, on the
    // root, keeps its 0.20.
    Node& body = v.Part("Body", {0, 0.20f, 0});
    Mesh& m = body.plain;
    m.Ink(0x4a4e68, Surface::Gloss).Ball({0}, Vec3{0.20f}, 20, 14);
    m.Ink(kYellow, Surface::Gloss).Rod({0, 0.18f, 0}, {0, 0.235f, 0}, 0.062f, 0.058f, 14);
    Eyes(m, {0, 0.035f, 0.180f}, 0.062f, 0.036f, 0x20222c);
    m.Ink(0xff9ab0, Surface::Satin);
    for (float s : kSides) m.Ball({s * 0.110f, -0.025f, 0.158f}, {0.026f, 0.016f, 0.014f}, 8, 5);
    m.Ink(kWhite, Surface::Satin);
    Pipe(m, {{-0.022f, -0.022f, 0.198f}, {0, -0.036f, 0.199f}, {0.022f, -0.022f, 0.198f}}, 0.006f,
         5, 4);
    Node& fuse = v.Part("Nawa", {0, 0.235f, 0}, "Body");
    Pipe(fuse.plain.Ink(0xf0dcb0, Surface::Matt),
         {{0, -0.02f, 0}, {0, 0.05f, 0}, {0.04f, 0.09f, 0}, {0.08f, 0.085f, 0.02f}}, 0.012f, 7, 4);
    Node& spark = v.Part("Spark", {0.085f, 0.085f, 0.02f}, "Nawa");
    {
        Local upright(spark.plain, Tilt(90));
        Star(spark.plain.Ink(0xffb03c, Surface::Lamp), 0.052f, 0.022f, 7, -0.008f, 0.008f);
        Star(spark.plain.Ink(0xfff2a0, Surface::Lamp), 0.028f, 0.014f, 7, -0.012f, 0.012f);
    }
    v.Root().colliders.push_back({Collider::Ball, {0, 0.20f, 0}, {0}, {0.20f, 0, 0}});
    v.Moves("burn .35 loop\n  Spark turn 0 0 0 0  .5 0 0 50\n  Spark by 0 1 1 1  .5 1.4 1.4 1\n"
            "swell .5 loop\n  Body by 0 1 1 1  .5 1.2 1.2 1.2\n");
    return v;
}

Model BoundBomb() {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xf07ab0, Surface::Gloss).Ball({0}, Vec3{0.30f}, 20, 14);
    for (float s : kSides) {
        Local band(m, Tilt(90, 0, s * 32));
        Hoop(m.Ink(kWhite, Surface::Gloss), 0.293f, 0.018f, 28, 6);
    }
    Eyes(m, {0, 0.05f, 0.275f}, 0.075f, 0.044f, kDark);
    m.Ink(0xc8463c, Surface::Satin).Ball({0, -0.055f, 0.288f}, {0.036f, 0.024f, 0.014f}, 10, 6);
    v.Root().colliders.push_back({Collider::Ball, {0}, {0}, {0.30f, 0, 0}});
    v.Root().Note("component", "BombEnterTrigger");
    return v;
}

Model BigBall() {
    Model v;
    constexpr float R = 0.9f;
    constexpr int Gores = 8, Steps = 3, Rows = 16;
    const Color colors[] = {0xf2685c, kWhite, 0x5cb0ea, kWhite, 0xffd45c, kWhite, 0x6cc46a, kWhite};
    // 17 rings from pole to pole and 24 columns. The angle a stops one step short of a full turn,
    // so the last column has to be joined to the first, not drawn twice.
    Skinning skin(Rows + 1, Gores * Steps, true);
    for (int r = 0; r <= Rows; ++r)
        for (int c = 0; c < Gores * Steps; ++c) {
            const float e = kPi * (float(r) / Rows - 0.5f),
                        a = 2 * kPi * float(c) / (Gores * Steps);
            skin.At(r, c) =
                Vec3{std::cos(e) * std::sin(a), std::sin(e), std::cos(e) * std::cos(a)} * R;
        }
    Mesh& m = v.Root().plain;
    // The lambda colours a cell by its column: c / Steps gives three columns to a gore, so column
    // 7 takes colour 2. colors needs one entry for each of the Gores.
    skin.Draw([&](int, int c) {
        return Skinning::Cell{&m, colors[c / Steps], Surface::Gloss, 0, 0};
    });
    for (float s : kSides)
        m.Ink(0xffd45c, Surface::Gloss).Ball({0, s * R * 0.985f, 0}, {0.14f, 0.025f, 0.14f}, 14, 5);
    v.Root().colliders.push_back({Collider::Ball, {0}, {0}, {R, 0, 0}});
    return v;
}

Model Ammunition(Load load, Color color, Color tip, std::string_view sign) { // an open box
    Model v;
    Mesh& m = v.Root().plain;
    Hollow(m.Ink(color, Surface::Gloss),
           {{0, 0.135f, 0.095f, 0, 0.8f}, {0.12f, 0.145f, 0.105f, 0, 0.8f}}, 20, 0.012f,
           Darker(color, 0.25f));
    if (load == Load::Balls)
        for (int i = 0; i < 30; ++i) {
            // The square root gives the balls equal room, from r = 0.13 for the first to 0.99 for
            // the last, and the turn of 2.4 radians avoids rows. The height falls by 0.034 * r *
            // r, which heaps them in the middle.
            const float a = 2.4f * float(i), r = std::sqrt((float(i) + 0.5f) / 30);
            m.Ink(kCandy[i % 3], Surface::Gloss)
                .Ball({0.108f * r * std::sin(a), 0.146f - 0.034f * r * r, 0.070f * r * std::cos(a)},
                      Vec3{0.024f}, 9, 6);
        }
    else {
        const bool big = load == Load::Rockets;
        const int columns = big ? 3 : 5, rows = big ? 2 : 3;
        const float r = big ? 0.036f : 0.019f, high = load == Load::Long   ? 0.19f
                                                      : load == Load::Glow ? 0.15f
                                                                           : 0.115f;
        for (int i = 0; i < columns * rows; ++i) {
            // Half of the last index is taken off to centre the grid: with five columns x runs
            // from -0.10 to 0.10, with three from -0.08 to 0.08.
            const float x = (float(i % columns) - float(columns - 1) / 2) * (big ? 0.080f : 0.050f),
                        z = (float(i / columns) - float(rows - 1) / 2) * (big ? 0.088f : 0.058f);
            // A lean of up to 3 degrees, from the sine of the index and not a random number, so
            // the same box comes out the same each time.
            Local dart(m, Move({x, 0.02f, z}) * Tilt(0, 0, 3 * std::sin(7.f * float(i))));
            const bool glow = load == Load::Glow;
            // The ink set here serves the tube in the next Lathe. Glowing loads have a lit tube
            // and a white cap; the others a pale or white tube with a coloured cap.
            glow ? m.Ink(tip, Surface::Lamp)
                 : m.Ink(i % 2 ? kWhite : Lighter(tip, 0.5f), Surface::Satin);
            Lathe(m, {{r, 0}, {r, high}}, big ? 14 : 10);
            Lathe(m.Ink(glow ? kWhite : tip, Surface::Gloss),
                  {{r * 1.07f, high - 0.003f},
                   {r * 1.07f, high + r * 0.5f},
                   {r * 0.78f, high + r * 1.3f},
                   {0, high + r * 1.8f}},
                  big ? 14 : 10);
        }
    }
    m.Ink(kWhite, Surface::Gloss)
        .RoundBox({-0.088f, 0.024f, 0.088f}, {0.088f, 0.094f, 0.110f}, 0.006f);
    Words(v.Root(), std::string(sign), 0.046f, Darker(color, 0.35f), kWhite,
          Move({0, 0.036f, 0.1105f}), 0.165f);
    v.Root().Solid({0.29f, 0.16f, 0.21f}, {0, 0.08f, 0});
    v.Root().Zone({0.8f, 0.8f, 0.8f}, {0, 0.4f, 0});
    return v;
}

// worn

// A holder to hang under the chest's bone, where its origin comes to lie between the feet. The
// pack's first blend shape opens the lid.
Model JetPack() {
    Model v;
    Node& fire = v.Part("JetPackFire", {0, 1.02f, -0.16f}).Note("component", "JetPackFire");
    fire.hidden = true;
    for (float s : kSides) {
        const std::string side = s < 0 ? "L" : "R";
        Node& flame = v.Part("jet" + side, {s * 0.075f, 0, 0}, "JetPackFire");
        Lathe(flame.plain.Ink(0xff7a20, Surface::Lamp),
              {{0, -0.36f}, {0.018f, -0.26f}, {0.042f, -0.14f}, {0.050f, -0.05f}, {0.036f, 0}}, 12);
        // Pale at the nozzle, orange by y = -0.24. Ramp() gets its limits the other way round,
        // since the flame grows towards smaller y.
        for (Vertex& q : flame.plain.vertices)
            q.color = Mixed(0xfff6b0, 0xff7a20, Ramp(-0.02f, -0.24f, q.pos.y));
        v.Part("Boost" + side, {s * 0.075f, -0.02f, 0}, "JetPackFire", {90, 0, 0});
    }
    const Vec3 heart{0, 1.25f, -0.13f}; // it grows out of here
    Node& pack = v.Part("JetPack", heart).Note("component", "JetPackOpenClose");
    // Draws the pack for a position of the lid, from open = 0 to 1. It is called twice and the
    // results are matched vertex by vertex, so open may move shapes but must not change which are
    // drawn, how many or in what order.
    auto draw = [&](Mesh& m, Mesh& d, float open) {
        // The shapes below are written from the feet; taking heart off makes them fit the pack's
        // node, which sits at heart.
        Local here(m, Move(-heart)), there(d, Move(-heart));
        const float y0 = 1.10f, y1 = 1.40f, z = -0.165f;
        d.Ink(0xf2685c, Surface::Gloss);
        for (float s : kSides) { // two tanks
            Local tank(d, Move({s * 0.075f, y0, z}));
            Lathe(d,
                  {{0.040f, 0},
                   {0.062f, 0.020f},
                   {0.066f, 0.10f},
                   {0.064f, y1 - y0 - 0.02f},
                   {0.060f, y1 - y0}},
                  14);
        }
        m.Ink(0xe8edf4, Surface::Gloss)
            .RoundBox({-0.075f, y0 + 0.04f, z + 0.01f}, {0.075f, y1 - 0.03f, z + 0.075f}, 0.02f);
        m.Ink(kYellow, Surface::Gloss);
        for (float s : kSides) {
            Local band(m, Move({s * 0.075f, y0 + 0.085f, z}));
            Lathe(m, {{0.0655f, 0}, {0.070f, 0.004f}, {0.070f, 0.028f}, {0.0655f, 0.032f}}, 14);
        }
        for (float s : kSides) { // nozzles come out with the lid
            Local nozzle(m, Move({s * 0.075f, y0 + 0.012f - 0.035f * open, z}));
            Lathe(m.Ink(0x6a7086, Surface::Gloss),
                  {{0.050f, -0.035f}, {0.046f, -0.035f}, {0.034f, 0.0f}, {0.030f, 0.03f}}, 12);
        }
        for (float s : kSides) { // the lid: each half tips outwards
            // Reads from right to left: the lid is moved so that its hinge is at zero, tilted
            // there by up to 82 degrees, then set at 0.138. Closed, 0.138 - 0.063 = 0.075 puts it
            // right over its tank.
            Local lid(m, Move({s * 0.138f, y1, z}) * Tilt(0, 0, -s * 82 * open) *
                             Move({-s * 0.063f, 0, 0}));
            Lathe(m.Ink(kWhite, Surface::Gloss),
                  {{0.064f, -0.004f},
                   {0.066f, 0.006f},
                   {0.056f, 0.036f},
                   {0.034f, 0.056f},
                   {0, 0.064f}},
                  14);
        }
        for (float s : kSides) { // little wings unfold
            // Folded up at 74 degrees, and at 74 - 88 = -14 when open, a little below level. s
            // mirrors the outline as well as the angle.
            Local wing(m, Move({s * 0.136f, y0 + 0.20f, z}) * Tilt(0, 0, s * (74 - 88 * open)));
            const Vec2 o[] = {
                {0, -0.035f}, {s * 0.135f, -0.055f}, {s * 0.150f, -0.025f}, {0, 0.035f}};
            Plate(m.Ink(kYellow, Surface::Gloss), o, -0.006f, 0.006f);
        }
        m.Ink(0x5a6078, Surface::Satin);
        for (float s : kSides)
            Pipe(m,
                 {{s * 0.055f, y1 - 0.06f, z + 0.07f},
                  {s * 0.075f, 1.440f, -0.03f},
                  {s * 0.085f, 1.41f, 0.086f},
                  {s * 0.095f, 1.30f, 0.128f},
                  {s * 0.118f, 1.20f, 0.07f},
                  {s * 0.085f, 1.16f, -0.09f}},
                 0.013f, 6, 5); // straps
    };
    draw(pack.plain, pack.dye, 0);
    Mesh open, same;
    // same takes a second copy of the tanks and is thrown away: they don't depend on open.
    draw(open, same, 1);
    BlendShape shape{"open", {}};
    // Holds the end positions of the plain mesh, not the steps towards them, in the order of its
    // vertices.
    for (const Vertex& q : open.vertices) shape.to.push_back(q.pos);
    pack.shapes.push_back(std::move(shape));
    // The shape's weight counts to 100. fly holds it there and stretches the two flames in turn.
    v.Moves("open .35\n  JetPack :open 0 0  1 100\nfly .25 loop\n  JetPack :open 0 100\n  jetL by "
            "0 1 1 1  .5 1 1.15 1\n  jetR by "
            "0 1 1.15 1  .5 1 1 1\n");
    return v;
}

// Belongs under the rider's own node, whose origin is between the feet: "ride" sits on it.
Model Broom() {
    Model v;
    Mesh& m = v.Root().plain;
    // Height of the stick above the feet; the shapes below are measured from it.
    constexpr float y = 0.585f;
    Pipe(m.Ink(0xb8804a, Surface::Satin),
         {{0, y + 0.10f, 0.95f}, {0, y + 0.01f, 0.55f}, {0, y, 0.10f}, {0, y + 0.01f, -0.45f}},
         0.021f, 9, 6);
    m.Ball({0, y + 0.10f, 0.95f}, Vec3{0.023f}, 9, 6);
    Along(m.Ink(0xe8c070, Surface::Matt),
          {{-0.98f, y + 0.02f, 0.10f, 0.10f},
           {-0.94f, y + 0.02f, 0.135f, 0.130f},
           {-0.74f, y + 0.02f, 0.125f, 0.120f},
           {-0.52f, y + 0.01f, 0.058f, 0.056f},
           {-0.42f, y + 0.01f, 0.030f, 0.030f}},
          16, 0);
    m.Ink(0xc89a4c, Surface::Matt);
    for (int i = 0; i < 14; ++i) { // straws
        const float a = 2 * kPi * float(i) / 14;
        const Vec3 r{std::sin(a), std::cos(a), 0};
        m.Rod(Vec3{0, y + 0.01f, -0.55f} + r * 0.066f, Vec3{0, y + 0.02f, -0.99f} + r * 0.125f,
              0.012f, 0.014f, 5);
    }
    for (float z : {-0.50f, -0.58f}) {
        Local band(m, Move({0, y + 0.01f, z}) * Tilt(90));
        Hoop(m.Ink(0x9a6ad0, Surface::Satin), z < -0.55f ? 0.082f : 0.060f, 0.014f, 18, 6);
    }
    for (float s : kSides)
        m.Ink(0xff9ac8, Surface::Satin)
            .Ball({s * 0.045f, y + 0.085f, -0.50f}, {0.045f, 0.028f, 0.016f}, 9, 6);
    Trail(v, -1.0f);
    // Trail() takes z alone and leaves the part at foot height, so it is raised to the stick here.
    v["Trail"].at.y = y;
    v.Root().Note("component", "majohouki");
    return v;
}

} // namespace art
