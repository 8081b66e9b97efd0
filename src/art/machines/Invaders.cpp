/*
 * Builds the attackers as trees of named parts. Each model function draws its meshes, hangs parts
 * on one another, adds a collider and gives the model a looping clip written as text, which finds
 * the parts by name; a renamed part must be renamed there too. Fire points and spawn points are
 * parts without a mesh, there for their places alone. Where a model has a size factor, it is put
 * into mesh frames, but these reach neither child parts nor colliders nor clip distances, so those
 * are multiplied by hand.
 */
#include "art/machines/Invaders.h"

#include "math/Numbers.h"

namespace art {

namespace {

constexpr Color kWhite = 0xfdfbf5, kSteel = 0xc9d2de, kDark = 0x3a3e4c, kGold = 0xf5c542;
std::string Name(const char* what, int i) {
    return std::string(what) + "[" + std::to_string(i) + "]";
}

// The game's turrets fire along their back, so the head is turned round. Without a colour it shoots
// from a mouth.
void Turret(Model& v, const std::string& parent, Vec3 at, float size, Color c, int number = 1) {
    const std::string head = number == 1 ? "TurretHead" : "TurretHead2";
    Node& n = v.Part(head, at, parent, {0, 180, 0});
    // Colour 0 means that no turret is to be seen: the head stays without a mesh, but head and
    // fire point are made all the same. Black can therefore not be a turret colour.
    if (c) {
        // The profile goes round y; tilting by -90 degrees lays the barrel along the head's -z,
        // towards the fire point. The barrel ends at 1.05 size, just short of the fire point's
        // 1.1.
        Local back(n.plain, Tilt(-90) * Mat4::Scaling(Vec3{size}));
        n.plain.Ink(c, Surface::Gloss);
        Lathe(n.plain,
              {{0, -0.5f},
               {0.42f, -0.3f},
               {0.5f, 0},
               {0.34f, 0.3f},
               {0.26f, 0.4f},
               {0.26f, 0.9f},
               {0.40f, 1.05f},
               {0.30f, 1.05f},
               {0.2f, 0.9f}},
              12);
    }
    // Lies along -z in the head's own space, which the half turn makes the front of the parent.
    // For the saucer, at 0.34 R and with size 0.13 R, that is 0.34 + 1.1 * 0.13 = 0.483 R.
    v.Part(number == 1 ? "m_FirePoint" : "m_FirePoint2", {0, 0, -1.1f * size}, head);
}

void BearHead(Mesh& m, float r, Color fur, Color muzzle,
              Surface surface) { // about its middle, looking along +z
    m.Ink(fur, surface).Ball({0}, {r * 1.08f, r * 0.96f, r}, 18, 12);
    for (float s : kSides) {
        m.Ink(fur, surface)
            .Ball({s * r * 0.78f, r * 0.74f, -0.05f * r}, {r * 0.36f, r * 0.36f, r * 0.20f}, 12, 8);
        m.Ink(muzzle, surface)
            .Ball({s * r * 0.79f, r * 0.73f, 0.09f * r}, {r * 0.21f, r * 0.21f, r * 0.10f}, 10, 6);
    }
    m.Ink(muzzle, surface)
        .Ball({0, -r * 0.26f, r * 0.84f}, {r * 0.42f, r * 0.32f, r * 0.30f}, 12, 8);
    m.Ink(0x3a2a26, Surface::Gloss)
        .Ball({0, -r * 0.12f, r * 1.10f}, {r * 0.13f, r * 0.09f, r * 0.08f}, 9, 6);
    Eyes(m, {0, r * 0.16f, r * 0.86f}, r * 0.38f, r * 0.125f, 0x2f2622);
}

} // namespace

// R is the radius of the rim. The pilot decides three things: what sits on top, whether there is a
// dome, and whether a second turret is added, as for the bear.
Model Saucer(float R, Color hull, Color dome, Pilot pilot) {
    Model v;
    Mesh& m = v.Part("Hull").plain;
    m.frame = Mat4::Scaling(Vec3{R});
    m.Ink(hull, Surface::Gloss);
    Lathe(m,
          {{0, 0.10f},
           {0.30f, 0.11f},
           {0.80f, 0.26f},
           {1.0f, 0.37f},
           {1.0f, 0.42f},
           {0.80f, 0.52f},
           {0.52f, 0.60f},
           {0.50f, 0.64f}},
          32);
    m.Ink(Darker(hull, 0.18f), Surface::Gloss);
    Lathe(m, {{0, 0.02f}, {0.24f, 0.04f}, {0.30f, 0.12f}, {0, 0.12f}}, 20);
    for (int i = 0; i < 3; ++i) {
        const float a = 2 * kPi * float(i) / 3 + 0.5f;
        m.Ink(kSteel, Surface::Gloss)
            .Ball({0.62f * std::sin(a), 0.17f, 0.62f * std::cos(a)}, {0.11f, 0.11f, 0.11f}, 10, 7);
    }
    // A part of its own so that the lamps can run round the hull; a full turn per loop joins up
    // without a jump. Its height is the middle of the rim, between 0.37 and 0.42. Its mesh has no
    // scaled frame, hence the R in its measures.
    Node& ring = v.Part("Lamps", {0, 0.395f * R, 0}, "Hull");
    Hoop(ring.plain.Ink(Lighter(hull, 0.3f), Surface::Gloss), 1.0f * R, 0.045f * R, 32, 6);
    const Color lamps[] = {0xffe07a, 0x7af0c0, 0xff8ab0};
    for (int i = 0; i < 12; ++i) {
        const float a = 2 * kPi * float(i) / 12;
        ring.plain.Ink(lamps[i % 3], Surface::Lamp)
            .Ball(Vec3{std::sin(a), 0, std::cos(a)} * (1.03f * R), Vec3{0.065f * R}, 8, 5);
    }
    Node& top = v.Part("Pilot", {0, 0.62f * R, 0}, "Hull");
    Mesh& p = top.plain;
    p.frame = Mat4::Scaling(Vec3{R});
    if (pilot == Pilot::Alien) {
        p.Ink(0x9ae06a, Surface::Satin).Ball({0, 0.22f, 0}, {0.17f, 0.19f, 0.16f}, 14, 9);
        p.Ball({0, 0.05f, 0}, {0.12f, 0.13f, 0.10f}, 10, 7);
        Eyes(p, {0, 0.24f, 0.125f}, 0.075f, 0.050f, 0x22262e);
        for (float s : kSides)
            p.Ink(0x7ac04e, Surface::Satin)
                .Rod({s * 0.06f, 0.38f, 0}, {s * 0.11f, 0.47f, 0}, 0.010f, 0.010f, 5),
                p.Ink(0xffe07a, Surface::Lamp)
                    .Ball({s * 0.115f, 0.48f, 0}, {0.026f, 0.026f, 0.026f}, 6, 4);
    }
    if (pilot == Pilot::Bear) {
        Local up(p, Move({0, 0.36f, 0}));
        BearHead(p, 0.46f, hull, Lighter(hull, 0.45f), Surface::Gloss);
    }
    if (pilot == Pilot::BaldHead) { // shines like an egg
        p.Ink(0xffd8b8, Surface::Gloss).Ball({0, 0.34f, 0}, {0.43f, 0.47f, 0.43f}, 20, 14);
        Eyes(p, {0, 0.34f, 0.37f}, 0.16f, 0.052f, 0x2f2622);
        for (float s : kSides) {
            p.Ink(0x4a3a3a, Surface::Satin);
            Pipe(p,
                 {{s * 0.08f, 0.46f, 0.40f}, {s * 0.17f, 0.50f, 0.385f}, {s * 0.26f, 0.45f, 0.34f}},
                 0.022f, 6, 2, 0.012f);
            Pipe(p, {{0, 0.205f, 0.425f}, {s * 0.09f, 0.19f, 0.42f}, {s * 0.19f, 0.235f, 0.37f}},
                 0.024f, 6, 2, 0.006f);
            p.Ink(0xffc8a8, Surface::Gloss)
                .Ball({s * 0.43f, 0.30f, 0.02f}, {0.05f, 0.09f, 0.07f}, 8, 6);
        }
        p.Ball({0, 0.27f, 0.43f}, {0.05f, 0.045f, 0.05f}, 8, 6);
    }
    // The dome meets the hull's last ring at radius 0.50 and ends at 1.18. The big heads go
    // without: the bald one reaches 0.62 + 0.34 + 0.47 = 1.43 and would stick out. It is drawn on
    // the hull so that it does not turn with the pilot.
    if (pilot == Pilot::Alien || pilot == Pilot::None) {
        Mesh& g = v["Hull"].clear;
        g.frame = Mat4::Scaling(Vec3{R});
        g.Ink(dome, Surface::Gloss);
        Lathe(g, {{0.50f, 0.62f}, {0.47f, 0.84f}, {0.36f, 1.04f}, {0.20f, 1.15f}, {0, 1.18f}}, 20);
    }
    Node& beam = v.Part("Beam", {0, 0.05f * R, 0}, "Hull");
    beam.hidden = true;
    beam.clear.Ink(0xd8ffb0, Surface::Gloss);
    Lathe(beam.clear, {{2.4f * R, -11 * R}, {0.22f * R, 0}}, 20);
    // Must come after the Lathe that makes the corners. The profile has its ends at y = 0 and y =
    // -11 R, so the test picks the lower one, and the colour runs from light to dark between the
    // two.
    for (Vertex& corner : beam.clear.vertices)
        if (corner.pos.y < -R) corner.color = 0x283020; // it fades towards the ground
    Turret(v, "Hull", {0, 0.02f * R, 0.34f * R}, 0.13f * R, kGold);
    if (pilot == Pilot::Bear) Turret(v, "Hull", {0, 0.02f * R, -0.34f * R}, 0.13f * R, kGold, 2);
    for (int i = 0; i < 4; ++i)
        v.Part(Name("EnemySpawnPoint", i), {1.5f * R * std::sin(kPi * float(i) / 2), 0.1f * R,
                                            1.5f * R * std::cos(kPi * float(i) / 2)});
    v.Part("BrokenFireTrm", {0, 0.4f * R, 0});
    v["Hull"].colliders.push_back({Collider::Pill, {0, 0.35f * R, 0}, {0}, {R, 0.6f * R, 0}});
    // Clip distances are plain text, so the rise has to be scaled before it is written: R = 2
    // makes it 0.16.
    v.Moves("hover 3 loop\n  Hull at 0 0 0 0  .5 0 " + TextOf(0.08f * R) +
            " 0\n  Hull turn 0 3 0 2  .25 -2 0 4  .5 -3 0 -2  .75 2 0 -4\n  Lamps turn 0 0 0 0  1 "
            "0 360 0\n  Pilot turn 0 0 -12 "
            "0  .5 0 12 0\n");
    return v;
}

Model BirdShip(Color coat, Color crest, bool fast) {
    Model v;
    Mesh& m = v.Part("Body").plain;
    // Rows are z, height, half width and half height, from tail to breast; the beak below goes on
    // along +z.
    Along(m.Ink(coat, Surface::Gloss),
          {{-0.62f, 0.10f, 0.05f, 0.05f},
           {-0.46f, 0.06f, 0.26f, 0.24f},
           {-0.05f, 0, 0.42f, 0.42f},
           {0.26f, 0.04f, 0.38f, 0.40f},
           {0.48f, 0.08f, 0.20f, 0.22f},
           {0.54f, 0.08f, 0.04f, 0.04f}},
          18, 0);
    m.Ink(Lighter(coat, 0.6f), Surface::Gloss)
        .Ball({0, -0.12f, 0.12f}, {0.33f, 0.30f, 0.36f}, 14, 9);
    m.Ink(0xffa63c, Surface::Gloss);
    Along(m,
          {{0.44f, 0.04f, 0.15f, 0.10f},
           {0.62f, 0.02f, 0.10f, 0.065f},
           {0.80f, -0.03f, 0.015f, 0.012f}},
          10, 0);
    Eyes(m, {0, 0.20f, 0.40f}, 0.19f, 0.085f, 0x2a2c38);
    m.Ink(crest, Surface::Gloss);
    for (int i = 0; i < 3; ++i)
        Pipe(m,
             {{0, 0.36f, 0.22f - 0.10f * float(i)},
              {0, 0.52f + 0.03f * float(i), 0.14f - 0.14f * float(i)},
              {0, 0.58f + 0.03f * float(i), -0.06f - 0.16f * float(i)}},
             0.055f, 7, 3, 0.012f);
    for (int i = -1; i <= 1; ++i) { // tail feathers, or a jet
        Local t(m, Move({0, 0.08f, -0.50f}) * Tilt(0, 22.f * float(i)));
        m.Ink(i ? coat : crest, Surface::Gloss).Ball({0, 0, -0.26f}, {0.09f, 0.025f, 0.28f}, 9, 5);
    }
    if (fast)
        for (float s : kSides) {
            Local jet(m, Move({s * 0.26f, -0.22f, -0.36f}) * Tilt(-90));
            m.Ink(kSteel, Surface::Gloss);
            Lathe(m,
                  {{0.07f, -0.16f}, {0.10f, 0}, {0.085f, 0.18f}, {0.115f, 0.24f}, {0.07f, 0.24f}},
                  12);
            m.Ink(0xffb84a, Surface::Lamp).Ball({0, 0.24f, 0}, {0.065f, 0.13f, 0.065f}, 8, 5);
        }
    for (float s : kSides) {
        Node& w = v.Part(s < 0 ? "WingL" : "WingR", {s * 0.34f, 0.10f, 0}, "Body");
        std::vector<Ring> wing;
        // Distance outwards, height, half depth and half thickness. s mirrors the wing, and its
        // middle line moves back on the way out, from z = -0.05 to -0.05 - 0.12 * 0.92 = -0.16.
        for (Vec4 l : {Vec4{0, 0.02f, 0.20f, 0.05f}, Vec4{0.34f, 0.08f, 0.24f, 0.045f},
                       Vec4{0.68f, 0.06f, 0.17f, 0.03f}, Vec4{0.92f, -0.02f, 0.04f, 0.012f}})
            wing.push_back({{s * l.x, l.y, -0.05f - 0.12f * l.x}, {0, 0, l.z}, {0, l.w, 0}});
        w.plain.Ink(coat, Surface::Gloss).Loft(wing, 10, true, true);
        w.plain.Ink(crest, Surface::Gloss);
        for (int i = 0; i < 3; ++i)
            w.plain.Ball({s * (0.35f + 0.20f * float(i)), 0.05f, -0.28f - 0.03f * float(i)},
                         {0.09f, 0.020f, 0.13f - 0.02f * float(i)}, 8, 4);
    }
    Turret(v, "Body", {0, -0.40f, 0.20f}, 0.10f, crest);
    v["Body"].colliders.push_back({Collider::Ball, {0}, {0}, {0.48f, 0, 0}});
    // The length covers the whole clip, so the fast bird bobs as well as flaps at double speed.
    // The two wings have opposite signs about z and move as mirror images.
    const std::string beat = fast ? "0.4" : "0.8";
    v.Moves("hover " + beat +
            " loop\n  WingL turn 0 0 0 32  .5 0 0 -34\n  WingR turn 0 0 0 -32  .5 0 0 34\n  Body "
            "at 0 0 0 0  .5 0 .07 0\n");
    return v;
}

// kind must be 1 to 4, since kind - 1 indexes the four colours. It also sets the trimmings: 1 has
// one ring, 2 two rings, 3 one ring and thorns, 4 two rings and thorns.
Model DarkSphere(int kind) {
    Model v;
    Mesh& m = v.Part("Body").plain;
    const Color glow[] = {0x7ac8ff, 0x7af0b0, 0xffc45c, 0xff6a8a}, tone = glow[kind - 1];
    m.Ink(0x3a3658, Surface::Gloss).Ball({0}, {0.62f, 0.62f, 0.62f}, 24, 16);
    // The eye is a stack of discs, each smaller and further out than the last, from z = 0.50 to
    // 0.655, so the ones below stay visible round it; the white glint sits off centre.
    Button(m.Ink(kWhite, Surface::Gloss), {0, 0.05f, 0.50f}, 0.33f, 0.14f, 26);
    Button(m.Ink(tone, Surface::Lamp), {0, 0.05f, 0.60f}, 0.20f, 0.06f, 22);
    Button(m.Ink(0x22203a, Surface::Ink), {0, 0.05f, 0.645f}, 0.105f, 0.03f, 18);
    Button(m.Ink(kWhite, Surface::Ink), {-0.06f, 0.12f, 0.655f}, 0.042f, 0.02f, 10);
    for (int i = 0; i < (kind > 2 ? 12 : 0); ++i) { // thorns, soft ones
        // Two crowns of six, at heights 0.30 and -0.36, the upper one shifted by half a step, 30
        // degrees. r makes d a unit vector: for y = 0.30 it is the root of 0.91, 0.954.
        const float y = i < 6 ? 0.30f : -0.36f,
                    a = 2 * kPi * (float(i % 6) + (i < 6 ? 0.5f : 0.f)) / 6,
                    r = std::sqrt(1 - y * y);
        const Vec3 d{r * std::sin(a), y, r * std::cos(a)};
        // Keeps thorns off the eye. The upper ones at 30 and 330 degrees have z = 0.954 * 0.866 =
        // 0.83 and the lower one at 0 has 0.93, so three of the twelve drop out.
        if (d.z > 0.7f) continue;
        m.Ink(0x5a5284, Surface::Gloss).Rod(d * 0.56f, d * 0.88f, 0.11f, 0.02f, 8);
    }
    std::string turn = "hover 4 loop\n  Body at 0 0 0 0  .5 0 .10 0\n";
    for (int i = 0; i < (kind % 2 ? 1 : 2); ++i) {
        const std::string ring = Name("Ring", i);
        Node& n = v.Part(ring, {0}, {}, {i ? -28.f : 22.f, 0, i ? 18.f : 0.f});
        Hoop(n.plain.Ink(tone, Surface::Lamp), 0.94f + 0.12f * float(i), 0.035f, 32, 5);
        for (int k = 0; k < 3; ++k)
            n.plain.Ball((0.94f + 0.12f * float(i)) *
                             Vec3{std::sin(2.09f * float(k)), 0, std::cos(2.09f * float(k))},
                         {0.09f, 0.09f, 0.09f}, 9, 6);
        // Lines are added as the rings are made, and the text goes to Moves once at the end. Two
        // rings run against each other, two full turns per loop, so the seam does not show.
        turn += "  " + ring + " turn 0 0 0 0  1 0 " + (i ? "-720" : "720") + " 0\n";
    }
    Turret(v, "Body", {0, -0.55f, 0.22f}, 0.13f, tone);
    v.Part("EnemySpawnPoint[0]", {0, 0, 1.4f});
    v["Body"].colliders.push_back({Collider::Ball, {0}, {0}, {0.66f, 0, 0}});
    v.Moves(turn);
    return v;
}

// Stands on its arms, y = 0 under them.
Model Octopus(Color skin, float size, bool crown) {
    Model v;
    // The height that puts the suckers on the floor: down the arm and its tip it is 0.52 - 0.08 -
    // 0.19 - 0.235 - 0.018 = -0.003 of size.
    Node& body = v.Part("Body", {0, 0.52f * size, 0});
    Mesh& m = body.plain;
    m.frame = Mat4::Scaling(Vec3{size});
    m.Ink(skin, Surface::Gloss);
    Lathe(m,
          {{0, -0.16f},
           {0.26f, -0.13f},
           {0.36f, 0.02f},
           {0.38f, 0.20f},
           {0.44f, 0.44f},
           {0.40f, 0.68f},
           {0.24f, 0.86f},
           {0, 0.91f}},
          22);
    Eyes(m, {0, 0.26f, 0.345f}, 0.155f, 0.080f, 0x2a2c38);
    m.Ink(Lighter(skin, 0.35f), Surface::Gloss)
        .Rod({0, 0.06f, 0.30f}, {0, 0.05f, 0.47f}, 0.085f, 0.070f, 12);
    m.Ink(Darker(skin, 0.4f), Surface::Satin)
        .Ball({0, 0.05f, 0.468f}, {0.045f, 0.045f, 0.012f}, 9, 4);
    m.Ink(Lighter(skin, 0.30f), Surface::Gloss);
    for (Vec3 spot :
         {Vec3{0.20f, 0.70f, 0.20f}, Vec3{-0.26f, 0.62f, 0.14f}, Vec3{0.05f, 0.80f, 0.16f},
          Vec3{-0.12f, 0.58f, -0.36f}, Vec3{0.24f, 0.56f, -0.30f}})
        m.Ball(spot * Vec3{1, 1, 1.04f}, {0.06f, 0.05f, 0.05f}, 7, 4);
    if (crown) {
        Local up(m, Move({0, 0.86f, 0}));
        m.Ink(kGold, Surface::Gloss);
        Lathe(m, {{0.20f, 0}, {0.23f, 0.15f}, {0.20f, 0.15f}, {0.17f, 0}}, 16);
        for (int i = 0; i < 6; ++i) {
            const float a = 2 * kPi * float(i) / 6;
            m.Rod({0.215f * std::sin(a), 0.12f, 0.215f * std::cos(a)},
                  {0.25f * std::sin(a), 0.27f, 0.25f * std::cos(a)}, 0.05f, 0.01f, 5);
            m.Ink(i % 2 ? 0xe8566a : 0x5cb0ea, Surface::Gloss)
                .Ball({0.225f * std::sin(a), 0.07f, 0.225f * std::cos(a)}, {0.03f, 0.03f, 0.03f}, 6,
                      4);
            m.Ink(kGold, Surface::Gloss);
        }
    }
    std::string walk = "walk 1.2 loop\n  Body at 0 0 0 0  .25 0 " + TextOf(0.05f * size) +
                       " 0  .5 0 0 0  .75 0 " + TextOf(0.05f * size) + " 0\n";
    for (int i = 0; i < 8; ++i) {
        // The half step puts the first and last arms at 22.5 degrees to either side of the front,
        // so none is straight below the mouth.
        const float a = 360.f * (float(i) + 0.5f) / 8;
        const std::string arm = Name("Arm", i), tip = Name("Tip", i);
        // The same angle places the arm and turns it, so its own +z points outwards and the one
        // pipe below fits all eight.
        Node& n = v.Part(arm, Apply(Turn(a), {0, -0.08f * size, 0.25f * size}), "Body", {0, a, 0});
        n.plain.frame = Mat4::Scaling(Vec3{size});
        n.plain.Ink(skin, Surface::Gloss);
        Pipe(n.plain, {{0, 0.03f, -0.05f}, {0, -0.02f, 0.14f}, {0, -0.20f, 0.30f}}, 0.105f, 7, 2,
             0.075f);
        Node& t = v.Part(tip, {0, -0.19f * size, 0.295f * size}, arm);
        t.plain.frame = Mat4::Scaling(Vec3{size});
        t.plain.Ink(skin, Surface::Gloss);
        Pipe(t.plain,
             {{0, 0.02f, -0.01f}, {0, -0.16f, 0.09f}, {0, -0.19f, 0.28f}, {0, -0.08f, 0.38f}},
             0.078f, 7, 2, 0.022f);
        t.plain.Ball({0, -0.08f, 0.38f}, Vec3{0.0228f}, 7, 3);
        t.plain.Ink(Lighter(skin, 0.5f), Surface::Gloss);
        for (int k = 0; k < 3; ++k)
            t.plain.Ball({0, -0.235f + 0.02f * float(k * k) * 0.5f, 0.12f + 0.085f * float(k)},
                         {0.028f, 0.018f, 0.028f}, 5, 3);
        // Neighbouring arms are half a loop apart, and each tip bends against its arm: an even arm
        // starts at 12 with its tip at -8, then goes to -16 while the tip goes to 20.
        const char* phase = i % 2 ? "0 -16 0 0  .5 12 0 0" : "0 12 0 0  .5 -16 0 0";
        walk += "  " + arm + " turn " + phase + "\n  " + tip + " turn " +
                (i % 2 ? "0 20 0 0  .5 -8 0 0" : "0 -8 0 0  .5 20 0 0") + "\n";
    }
    // No colour, so nothing is drawn: the fire point is at 0.40 + 0.11 = 0.51 of size, just in
    // front of the mouth, which ends at 0.48.
    Turret(v, "Body", {0, 0.05f * size, 0.40f * size}, 0.10f * size, 0);
    v["Body"].colliders.push_back(
        {Collider::Pill, {0, 0.2f * size, 0}, {0}, {0.44f * size, 1.3f * size, 0}});
    v.Moves(walk);
    v.Weld();
    return v;
}

Model OctopusPot(Color pot, Color skin) {
    Model v;
    Mesh& m = v.Part("Pot").plain;
    m.Ink(pot, Surface::Gloss);
    // The profile runs up the outside, over the lip and back down inside to 1.20, so the neck has
    // a wall. The dark flat ball below fills it at 1.30 and hides that the pot is hollow.
    Lathe(m,
          {{0.40f, 0},
           {0.62f, 0.12f},
           {0.84f, 0.55f},
           {0.80f, 1.02f},
           {0.56f, 1.34f},
           {0.50f, 1.44f},
           {0.60f, 1.54f},
           {0.58f, 1.60f},
           {0.46f, 1.58f},
           {0.44f, 1.40f},
           {0.50f, 1.20f}},
          26);
    m.Ink(0x4a3040).Ball({0, 1.30f, 0}, {0.46f, 0.06f, 0.46f}, 16, 4);
    {
        Local rope(m, Move({0, 1.40f, 0}));
        Hoop(m.Ink(0xe8cf98, Surface::Satin), 0.54f, 0.045f, 24, 6);
        Hoop(m, 0.57f, 0.035f, 24, 5);
    }
    m.Ink(Lighter(pot, 0.5f), Surface::Gloss);
    for (int i = 0; i < 10; ++i) { // a wave round the belly
        const float a = 2 * kPi * float(i) / 10;
        m.Ball({0.835f * std::sin(a), 0.62f + 0.05f * float(i % 2), 0.835f * std::cos(a)},
               {0.10f, 0.05f, 0.05f}, 7, 4);
    }
    Node& head = v.Part("Peep", {0, 1.36f, 0}, "Pot");
    head.plain.Ink(skin, Surface::Gloss).Ball({0, 0.20f, 0}, {0.40f, 0.38f, 0.38f}, 18, 11);
    Eyes(head.plain, {0, 0.24f, 0.33f}, 0.14f, 0.075f, 0x2a2c38);
    for (float s : kSides) {
        head.plain.Ink(skin, Surface::Gloss);
        Pipe(head.plain,
             {{s * 0.30f, 0.0f, 0.20f},
              {s * 0.52f, 0.22f, 0.30f},
              {s * 0.66f, 0.14f, 0.36f},
              {s * 0.70f, -0.06f, 0.36f}},
             0.075f, 8, 4, 0.025f);
    }
    v.Part("EnemySpawnPoint[0]", {0, 1.2f, 1.2f});
    v["Pot"].colliders.push_back({Collider::Pill, {0, 0.8f, 0}, {0}, {0.84f, 1.6f, 0}});
    // The head starts low at -.12, is up by .3 and stays about there until .6, then sinks back. It
    // hangs on the pot, so the pot's rocking is added to its own turning.
    v.Moves("hover 2 loop\n  Peep at 0 0 -.12 0  .3 0 .10 0  .6 0 .08 0\n  Peep turn 0 0 -20 0  .5 "
            "0 20 0\n  Pot turn 0 0 0 2  .5 "
            "0 0 -2\n");
    return v;
}

Model OctopusSphere() {
    Model v;
    Node& n = v.Part("Sphere");
    n.clear.Ink(0xd8a0ff, Surface::Gloss).Ball({0}, {2.2f, 2.2f, 2.2f}, 28, 18);
    for (int i = 0; i < 3; ++i) {
        Local r(n.plain, Tilt(60.f * float(i), 0, 30));
        Hoop(n.plain.Ink(i ? 0xb07af0 : 0xff8ad0, Surface::Lamp), 2.24f, 0.05f, 40, 5);
    }
    // Builds a whole octopus to bake it into one mesh: World gives a matrix for each node, in the
    // order of nodes, and each mesh is added under its own. Clip, colliders and part names are not
    // taken over, so the arms do not move in here.
    Model inside = Octopus(0xf0607a, 1.9f);
    const std::vector<Mat4> at = inside.World();
    // The octopus stands on its own y = 0 and is (0.52 + 0.91) * 1.9 = 2.7 tall; lowered by 1.1 it
    // spans about -1.1 to 1.6 inside the ball of 2.2.
    Node& core = v.Part("Core", {0, -1.1f, 0}, "Sphere");
    for (size_t i = 0; i < inside.nodes.size(); ++i)
        if (inside.nodes[i].name.find("Turret") == std::string::npos) {
            Local here(core.plain, at[i]);
            core.plain.Add(inside.nodes[i].plain);
        }
    for (int i = 0; i < 4; ++i)
        v.Part(Name("EnemySpawnPoint", i),
               {2.8f * std::sin(kPi * float(i) / 2), 0, 2.8f * std::cos(kPi * float(i) / 2)});
    v["Sphere"].colliders.push_back({Collider::Ball, {0}, {0}, {2.2f, 0, 0}});
    // Core hangs on Sphere and turns by the opposite amount, so the two cancel: the shell goes
    // round while the octopus keeps facing the same way.
    v.Moves("hover 6 loop\n  Sphere at 0 0 0 0  .5 0 .3 0\n  Sphere turn 0 0 0 0  1 0 360 0\n  "
            "Core turn 0 0 0 0  1 0 -360 0\n");
    return v;
}

Model PumpkinRobot(float k) {
    Model v;
    // Puts the feet on the floor: from the body down over hip and foot it is 0.62 - 0.34 - 0.21 -
    // 0.07 = 0.
    Node& body = v.Part("Body", {0, 0.62f * k, 0});
    Mesh& m = body.plain;
    m.frame = Mat4::Scaling(Vec3{k});
    std::vector<Ring> gourd;
    for (int i = 0; i <= 8; ++i) {
        const float a = kPi * float(i) / 8;
        gourd.push_back(
            FlatRing({0, -0.44f * std::cos(a), 0}, 0.60f * std::sin(a), 0.58f * std::sin(a)));
        gourd.back().pleat = 0.075f;
    }
    m.Ink(0xff9a3c, Surface::Gloss).Loft(gourd, 24);
    m.Ink(0x6aa04a, Surface::Gloss);
    Pipe(m, {{0, 0.38f, 0}, {0, 0.56f, 0.02f}, {0.10f, 0.66f, 0.04f}}, 0.065f, 8, 3, 0.045f);
    for (float s : kSides) m.Ball({s * 0.16f, 0.47f, 0.04f}, {0.16f, 0.025f, 0.09f}, 9, 4);
    m.Ink(0xfff0a0, Surface::Lamp);
    for (float s : kSides) {
        const Vec3 eye[] = {{s * 0.22f - 0.11f, 0.04f, 0.52f},
                            {s * 0.22f, 0.22f, 0.49f},
                            {s * 0.22f + 0.11f, 0.04f, 0.52f}};
        std::vector<Vec3> o(std::begin(eye), std::end(eye));
        // Bends the flat triangle round the curved front: a corner at x = 0.11 comes forward by
        // 0.047, one at 0.33 by 0.020.
        for (Vec3& p : o) p.z += 0.06f - std::abs(p.x) * 0.12f;
        // A fan must run anticlockwise seen from +z to face that way. As listed, the cross product
        // is 0.11 * 0 - 0.18 * 0.22 = -0.04, so the order is reversed here.
        if (Cross(o[1] - o[0], o[2] - o[0]).z < 0) std::reverse(o.begin(), o.end());
        m.Fan(o);
    }
    // (i - 2) squared is 4, 1, 0, 1, 4: the ends of the mouth are 0.08 higher and further back
    // than the middle, a grin that follows the curve. The odd teeth get 0.03 more height, which
    // makes it jagged.
    for (int i = 0; i < 5; ++i)
        m.Ball({-0.24f + 0.12f * float(i),
                -0.15f + (i % 2 ? 0.03f : 0) + 0.02f * float((i - 2) * (i - 2)),
                0.545f - 0.02f * float((i - 2) * (i - 2))},
               {0.070f, 0.045f, 0.04f}, 7, 4);
    std::string walk = "walk 0.7 loop\n  Body at 0 0 0 0  .25 0 " + TextOf(0.06f * k) +
                       " 0  .5 0 0 0  .75 0 " + TextOf(0.06f * k) +
                       " 0\n  Body turn 0 0 0 7  .5 0 0 -7\n";
    for (float s : kSides) {
        const std::string side = s < 0 ? "L" : "R";
        Node& arm = v.Part("Arm" + side, {s * 0.54f * k, 0.02f * k, 0}, "Body");
        arm.plain.frame = Mat4::Scaling(Vec3{k});
        arm.plain.Ink(kSteel, Surface::Gloss);
        Pipe(arm.plain, {{0, 0, 0}, {s * 0.20f, -0.04f, 0.02f}, {s * 0.28f, -0.20f, 0.10f}}, 0.045f,
             7, 3);
        arm.plain.Ink(0x6aa04a, Surface::Gloss)
            .Ball({s * 0.29f, -0.26f, 0.12f}, {0.10f, 0.10f, 0.10f}, 10, 7);
        Node& leg = v.Part("Leg" + side, {s * 0.22f * k, -0.34f * k, 0}, "Body");
        leg.plain.frame = Mat4::Scaling(Vec3{k});
        leg.plain.Ink(kSteel, Surface::Gloss).Rod({0, 0.04f, 0}, {0, -0.18f, 0}, 0.06f, 0.06f, 8);
        leg.plain.Ink(0x6aa04a, Surface::Gloss)
            .Ball({0, -0.21f, 0.05f}, {0.13f, 0.07f, 0.19f}, 11, 6);
        // The legs are half a loop apart, and each arm swings against the leg on its own side: the
        // left leg starts at -30, the left arm at 26.
        walk += "  Leg" + side + " turn " +
                (s < 0 ? "0 -30 0 0  .5 30 0 0" : "0 30 0 0  .5 -30 0 0") + "\n  Arm" + side +
                " turn " + (s < 0 ? "0 26 0 0  .5 -26 0 0" : "0 -26 0 0  .5 26 0 0") + "\n";
    }
    Turret(v, "Body", {0, -0.15f * k, 0.50f * k}, 0.15f * k, 0); // spits out of its mouth
    v["Body"].colliders.push_back({Collider::Ball, {0}, {0}, {0.58f * k, 0, 0}});
    v.Moves(walk);
    return v;
}

// Rolls; the face stays upright.
Model TyreRobot(Color hub) {
    Model v;
    Node& wheel = v.Part("Wheel", {0, 0.62f, 0}).Note("wheel", "rolls about x");
    {
        Local upright(wheel.plain, Tilt(0, 0, 90));
        wheel.plain.Ink(0x3a3c48, Surface::Satin);
        Lathe(wheel.plain,
              {{0.36f, -0.20f},
               {0.54f, -0.22f},
               {0.60f, -0.14f},
               {0.60f, 0.14f},
               {0.54f, 0.22f},
               {0.36f, 0.20f}},
              26);
        for (int i = 0; i < 13; ++i) {
            const float a = 2 * kPi * float(i) / 13;
            // Turns about the axle, which is y within upright. a is in radians and Tilt takes
            // degrees: the second tread, a = 0.483, gets 27.7.
            Local tread(wheel.plain, Tilt(0, a * 180 / kPi));
            wheel.plain.Ink(0x52566a, Surface::Satin)
                .RoundBox({-0.05f, -0.17f, 0.585f}, {0.05f, 0.17f, 0.635f}, 0.015f);
        }
    }
    // Shares the wheel's centre but is not its child; the face, the gloves and the turret
    // therefore do not roll with it.
    Node& face = v.Part("Face", {0, 0.62f, 0});
    for (float s : kSides) { // the same face on both sides
        // Moves out along the turned z, which points to one side: the middle of the disc is at
        // 0.12 + 0.15 = 0.27, beyond the tyre's 0.22.
        Local side(face.plain, Turn(s * 90) * Move({0, 0, 0.12f}));
        {
            Local disc(face.plain, Tilt(90));
            face.plain.Ink(hub, Surface::Gloss);
            Lathe(face.plain, {{0.40f, 0}, {0.38f, 0.09f}, {0.28f, 0.13f}, {0, 0.15f}}, 22);
        }
        Eyes(face.plain, {0, 0.06f, 0.135f}, 0.12f, 0.062f, 0x2a2c38);
        face.plain.Ink(0x4a2a30, Surface::Satin);
        Pipe(face.plain, {{-0.10f, -0.09f, 0.145f}, {0, -0.14f, 0.15f}, {0.10f, -0.09f, 0.145f}},
             0.014f, 5, 3);
        for (float b : kSides)
            Pipe(face.plain, {{b * 0.05f, 0.14f, 0.145f}, {b * 0.18f, 0.19f, 0.12f}}, 0.016f, 5);
        for (float b : kSides) { // a boxing glove at each side
            face.plain.Ink(kSteel, Surface::Gloss);
            Pipe(face.plain,
                 {{b * 0.30f, -0.04f, 0.10f}, {b * 0.44f, 0.04f, 0.26f}, {b * 0.46f, 0.02f, 0.34f}},
                 0.025f, 6, 2);
            face.plain.Ink(0xe8463c, Surface::Gloss)
                .Ball({b * 0.46f, 0.02f, 0.40f}, {0.09f, 0.09f, 0.11f}, 10, 7);
        }
    }
    Turret(v, "Face", {0, 0.70f, 0.1f}, 0.08f, hub);
    v["Face"].colliders.push_back({Collider::Ball, {0}, {0}, {0.62f, 0, 0}});
    // The wheel's last key, 360 at 1, is the same pose as its first, so it rolls on without a
    // jump. The face bobs and leans between 6 and 2 degrees.
    v.Moves("roll .8 loop\n  Wheel turn 0 0 0 0  1 360 0 0\n  Face at 0 0 0 0  .5 0 .03 0\n  Face "
            "turn 0 6 0 0  .5 2 0 0\n");
    return v;
}

} // namespace art
