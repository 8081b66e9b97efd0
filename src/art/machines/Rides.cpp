/*
 * Builds the models of seven park machines, a function for each. What stands still is drawn into
 * the root node; what moves or is shown at times gets a named part, hung under the part that
 * carries it, so a cup turns with its tray and the tray with the floor. Colliders go on the same
 * nodes as the shapes they stand for, and seats are empty parts on whatever carries the rider.
 * Movement is written as text that names parts and is handed to Moves, so a part and its lines in
 * that text must agree to the letter.
 */
#include "art/machines/Rides.h"

namespace art {

namespace {
constexpr Color kWhite = 0xfdfbf5, kSteel = 0xc9ced8, kGold = 0xf5c542, kDark = 0x3a3e4c;
// Uses of this palette either take an index modulo 6 or stay below 6, so the count is part of the
// contract: drop a colour without changing those sixes and they read past the end.
constexpr Color kSweets[] = {0xf28aa6, 0xffc45c, 0x7ccf9a, 0x6fb7ea, 0xb494dc, 0xff9a6a};

// Name("Gondola", 3) gives "Gondola[3]". The same text serves as part name, as parent and in the
// movement text, whose words are split by spaces, so the base name should hold none.
std::string Name(const char* what, int i) {
    return std::string(what) + "[" + std::to_string(i) + "]";
}

// Round a rectangle, with a gap of that width in the middle of its front.
void Railing(Node& n, Vec2 half, float floor, float gap = 0) {
    // Rounding up keeps posts at most 1.5 apart, with one at both ends. A side 26 long gives
    // ceil(17.3) = 18 spaces and 19 posts. The two ends must differ, since the post count is also
    // the divisor.
    const auto stretch = [&](Vec3 a, Vec3 b) {
        const int posts = int(std::ceil(Distance(a, b) / 1.5f));
        for (int i = 0; i <= posts; ++i) {
            const Vec3 foot = Blend(a, b, float(i) / float(posts)), top = foot + Vec3{0, 1, 0};
            n.plain.Ink(kWhite, Surface::Gloss).Rod(Level(foot), top, 0.04f, 0.04f, 6, false);
            n.plain.Ink(kSweets[i % 6], Surface::Gloss).Ball(top, Vec3{0.08f}, 7, 5);
        }
        for (float y : {0.45f, 0.85f})
            n.plain.Ink(0x6fb7ea, Surface::Gloss)
                .Rod(a + Vec3{0, y, 0}, b + Vec3{0, y, 0}, 0.028f, 0.028f, 5, false);
        // One box stands for the whole stretch. Abs is needed because b may lie on the negative
        // side of a, and the box is only right because stretches run along an axis: a slanting one
        // would get a box as wide as its diagonal.
        n.Solid(Abs(b - a) + Vec3{0.12f, 1, 0.12f}, (a + b) / 2 + Vec3{0, 0.5f, 0});
    };
    stretch({-half.x, floor, -half.y}, {half.x, floor, -half.y});
    for (float s : kSides) {
        stretch({s * half.x, floor, -half.y}, {s * half.x, floor, half.y});
        // The front is two stretches, from the corners inwards. With half.x 4.5 and gap 2.8 they
        // end at 1.4 on either side; with no gap they meet in the middle and close the front.
        stretch({s * half.x, floor, half.y}, {s * gap / 2, floor, half.y});
    }
}

// From the ground up to a point: only as far as people reach.
void SolidLeg(Node& n, Vec3 foot, Vec3 head, float thick) {
    // The box is 3 long along its own z, so it is turned to face up the leg and its middle is set
    // 1.5 from the foot. Foot and head must differ, or there is no direction to take.
    const Vec3 way = Normalize(head - foot);
    n.colliders.push_back(
        {Collider::Box, foot + way * 1.5f, AnglesOf(Facing(way)), {thick, thick, 3}});
}
} // namespace

// The node starts hidden and is marked by its note, so whoever switches the night on has to show
// it. Only the mesh is returned: a caller that wants a colour sets the ink before drawing, and the
// others leave it as it is.
Mesh& NightLights(Model& v, std::string name, std::string_view parent) {
    Node& lights = v.Part(std::move(name), {0}, parent).Note("night");
    lights.hidden = true;
    return lights.plain;
}

void Bulbs(Mesh& m, Vec3 from, Vec3 to, int count, float radius) {
    // Bulbs stand in the middle of count equal spans, so none sits on an end: with 9 the first is
    // 1/18 of the way along. Two strings that meet at a point therefore don't double a bulb there.
    // The ink is whatever the mesh was last given.
    for (int i = 0; i < count; ++i)
        m.Ball(Blend(from, to, (float(i) + 0.5f) / float(count)), Vec3{radius}, 4, 2);
}

// Turns about x; every gondola has to be kept upright.
Model BigWheel() {
    constexpr int Cabins = 24;
    // The hub at 33.7 less the radius of 31 leaves the lowest point of the rims 2.7 above the
    // ground, and the gondolas hang in that space. Change one of the two and the other has to
    // follow. Half is the distance of either rim from the middle plane.
    constexpr float R = 31, Hub = 33.7f, Half = 1.7f;
    Model v;
    Mesh& m = v.Root().plain;
    for (float s : kSides) { // two trestles carry the axle
        m.Ink(kWhite, Surface::Gloss);
        for (float z : {-11.f, 11.f}) m.Rod({s * 3.6f, 0, z}, {s * 2.5f, Hub, 0}, 0.55f, 0.38f, 10);
        m.Rod({s * 3.25f, 11, -7.4f}, {s * 3.25f, 11, 7.4f}, 0.22f, 0.22f, 8, false);
        m.Ink(0xf28aa6, Surface::Gloss).Rod({s * 2.1f, Hub, 0}, {s * 2.9f, Hub, 0}, 1.5f, 1.3f, 18);
        m.Ink(0xcdc6ba);
        for (float z : {-11.f, 11.f})
            m.RoundBox({s * 3.6f - 0.9f, 0, z - 0.9f}, {s * 3.6f + 0.9f, 0.5f, z + 0.9f}, 0.1f);
    }
    m.Ink(0xe9dfcd).RoundBox({-3.0f, 0, -4.2f}, {3.0f, 0.24f, 4.2f}, 0.06f); // where one gets in
    v.Root().Solid({6, 0.24f, 8.4f}, {0, 0.12f, 0});
    Railing(v.Root(), {1.5f, 13}, 0.12f);
    for (float s : kSides)
        for (float z : {-11.f, 11.f}) {
            v.Root().Solid({1.8f, 0.5f, 1.8f}, {s * 3.6f, 0.25f, z});
            SolidLeg(v.Root(), {s * 3.6f, 0, z}, {s * 2.5f, Hub, 0}, 1);
        }

    Node& wheel = v.Part("Wheel", {0, Hub, 0});
    Mesh& w = wheel.plain;
    {
        // Hoops lie flat around y. Tilted by 90 degrees about z they stand around x, and the shift
        // along y in the loop becomes one along x. The block ends this frame before the axle,
        // whose ends are given in the wheel's own axes.
        Local upright(w, Tilt(0, 0, 90));
        for (float s : kSides) {
            Local side(w, Move({0, s * Half, 0}));
            Hoop(w.Ink(kWhite, Surface::Gloss), R, 0.20f, 60, 5);
            Hoop(w.Ink(0x8fc9f0, Surface::Gloss), R * 0.62f, 0.13f, 40, 4);
            for (int i = 0; i < Cabins; ++i) {
                const float a = 2 * kPi * float(i) / Cabins;
                w.Ink(i % 2 ? kWhite : Color(0xf59bbb), Surface::Gloss)
                    .Rod({0, 0, 0}, {R * std::sin(a), 0, R * std::cos(a)}, 0.11f, 0.09f, 4, false);
            }
        }
    }
    w.Ink(kSteel, Surface::Gloss).Rod({-2.9f, 0, 0}, {2.9f, 0, 0}, 0.8f, 0.8f, 14);
    Mesh& rim = NightLights(v, "YuenchiKanranLight", "Wheel");
    // The rim's mesh is still drawn into after this second part has been added, and the other
    // builders hold on to nodes in the same way. They all rely on a node staying where it is in
    // memory while the model grows.
    Mesh& spokes = NightLights(v, "Rainbow", "Wheel");
    for (float s : kSides)
        for (int i = 0; i < Cabins * 4; ++i) {
            // Four bulbs to a cabin make 96 on a rim, a multiple of 6, so the colours run round
            // without a break. Every fourth angle is that of a spoke, where a light strip runs
            // from 2 to 27 out from the hub.
            const float a = 2 * kPi * float(i) / (Cabins * 4);
            const Vec3 side{s * (Half + 0.22f), 0, 0}, out{0, std::cos(a), std::sin(a)};
            rim.Ink(kSweets[i % 6], Surface::Lamp).Ball(side + out * R, Vec3{0.34f}, 5, 3);
            rim.Ink(0xffe9b0, Surface::Lamp).Ball(side + out * (R * 0.62f), Vec3{0.24f}, 4, 2);
            if (i % 4 == 0)
                spokes.Rod(side + out * 2, side + out * (R - 4), 0.08f, 0.17f, 3, false);
        }
    // A key is a time from 0 to 1 and three values, here angles. Since 0 and 360 look alike, the
    // wheel turns only if the numbers themselves are blended, and the loop closes without a jump.
    std::string turn = "turn 160 loop\n  Wheel turn 0 0 0 0  1 360 0 0\n";
    for (int i = 0; i < Cabins; ++i) {
        const float a = 2 * kPi * float(i) / Cabins;
        const std::string pivot = Name("KanranSyaGondoraRigidPivot", i);
        // Cabin 0 hangs at the bottom, cabin 6 at z = 31 level with the hub, cabin 12 at the top.
        // The pivot turns by -360 about x in the same clip in which the wheel turns by 360, so the
        // two cancel at every moment and the gondola below it stays level.
        v.Part(pivot, {0, -R * std::cos(a), R * std::sin(a)}, "Wheel").Note("upright");
        turn += "  " + pivot + " turn 0 0 0 0  1 -360 0 0\n";
        Node& g = v.Part(Name("Gondola", i), {0}, pivot);
        Mesh& c = g.plain;
        // This stretches whatever is drawn into the mesh, but not the parts hung on the node.
        // Along x the scale is 1, so the hanging rod still ends exactly at the two rims.
        c.frame = Mat4::Scaling(Vec3{1, 1.15f, 1.35f});
        const Color paint = kSweets[i % 6];
        c.Ink(kSteel, Surface::Gloss).Rod({-Half, 0, 0}, {Half, 0, 0}, 0.07f, 0.07f, 6, false);
        c.Rod({0, 0, 0}, {0, -0.40f, 0}, 0.06f, 0.06f, 6, false);
        c.Ink(paint, Surface::Gloss);
        Hollow(c,
               {{-2.36f, 0.62f, 0.62f, 0, 0.2f},
                {-2.16f, 0.98f, 0.98f, 0, 0.3f},
                {-1.60f, 1.04f, 1.04f, 0, 0.3f}},
               12, 0.06f, 0xf2ead8);
        for (float x : kSides)
            for (float z : kSides)
                c.Rod({x * 0.76f, -1.64f, z * 0.76f}, {x * 0.72f, -0.56f, z * 0.72f}, 0.045f,
                      0.045f, 5, false);
        c.Ink(kWhite, Surface::Gloss);
        Lathe(c, {{1.12f, -0.62f}, {1.08f, -0.54f}, {0.55f, -0.36f}, {0, -0.30f}}, 12);
        c.Ink(0xffe9b0, Surface::Lamp).Ball({0, -0.62f, 0}, {0.16f, 0.06f, 0.12f}, 6, 3);
        c.Ink(Lighter(paint, 0.45f), Surface::Satin);
        for (float z : kSides)
            c.RoundBox({-0.68f, -2.24f, z * 0.64f - 0.20f}, {0.68f, -1.86f, z * 0.64f + 0.20f},
                       0.04f);
        // The mesh's stretch doesn't reach these, so the bench top is scaled by hand: -1.86 * 1.15
        // = -2.14. The first two face +z and the others are turned round, so riders look at each
        // other. The names recur in every gondola; only the parent tells them apart.
        for (int k = 0; k < 4; ++k)
            v.Part(Name("SitPoints", k),
                   {k % 2 ? 0.32f : -0.32f, -1.86f * 1.15f, k < 2 ? -0.80f : 0.80f}, g.name,
                   {0, k < 2 ? 0.f : 180.f, 0});
    }
    v.Moves(turn);
    return v;
}

// Three stages, one on the other: the floor, three trays, three cups on each tray.
Model CoffeeCups() {
    // Comes to 0.57. The bench tops and the sit points both use it, so they stay together when
    // kLegs changes.
    constexpr float Bench = 0.11f + kLegs; // above the bottom of a cup
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xe9dfcd);
    Lathe(m, {{8.0f, 0}, {7.9f, 0.16f}, {7.2f, 0.16f}, {7.2f, 0.10f}, {0, 0.10f}}, 48);
    // A pill takes its radius and its height from the last three numbers and is placed by its
    // middle, so one of height 0.16 that stands on the ground has its centre at 0.08.
    v.Root().colliders.push_back({Collider::Pill, {0, 0.08f, 0}, {0}, {7.9f, 0.16f, 0}});
    for (int i = 0; i < 48; ++i)
        m.Ink(kSweets[i % 6], Surface::Lamp)
            .Ball(Apply(Turn(7.5f * float(i)), {0, 0.17f, 7.55f}), {0.09f, 0.06f, 0.09f}, 6, 3);
    // The base is sunk to 0.10 inside a radius of 7.2. A floor of radius 7.1 placed at 0.12
    // therefore turns in the hollow without touching its bottom or its edge.
    Node& floor = v.Part("Stage0", {0, 0.12f, 0}).Note("CupDodaiColls", "Stage 0");
    floor.plain.Ink(0xffd9e2, Surface::Satin);
    Lathe(floor.plain, {{7.1f, 0}, {7.1f, 0.14f}, {0, 0.14f}}, 48);
    floor.plain.Ink(kWhite, Surface::Satin);
    for (int i = 0; i < 12; ++i) {
        // The shift applies first and the turn after it, which sets the petals in a ring 5.6 from
        // the middle. They reach from 0.13 to 0.146 while the floor's top is at 0.14: the foot is
        // buried and the upper face just clears the floor, so the two don't flicker.
        Local petal(floor.plain, Tilt(0, 30.f * float(i)) * Move({0, 0, 5.6f}));
        Plate(floor.plain,
              {{0, -1.1f}, {0.45f, -0.4f}, {0.5f, 0.5f}, {0, 1.1f}, {-0.5f, 0.5f}, {-0.45f, -0.4f}},
              0.13f, 0.146f);
    }
    v["Stage0"].colliders.push_back({Collider::Pill, {0, 0.07f, 0}, {0}, {7.1f, 0.14f, 0}});
    // the pot in the middle
    Mesh& pot = v.Part("Pot", {0, 0.14f, 0}, "Stage0").plain;
    v["Pot"].colliders.push_back({Collider::Pill, {0, 0.9f, 0}, {0}, {1.15f, 1.8f, 0}});
    pot.Ink(kWhite, Surface::Gloss);
    Lathe(pot,
          {{0.70f, 0},
           {0.90f, 0.10f},
           {1.15f, 0.60f},
           {1.12f, 1.10f},
           {0.80f, 1.60f},
           {0.62f, 1.72f}},
          24);
    pot.Ink(0xf28aa6, Surface::Gloss);
    Lathe(pot, {{0.70f, 1.70f}, {0.62f, 1.84f}, {0.20f, 2.00f}, {0, 2.02f}}, 24);
    pot.Ball({0, 2.10f, 0}, {0.15f, 0.15f, 0.15f}, 10, 7);
    Pipe(pot.Ink(kWhite, Surface::Gloss),
         {{0, 0.55f, 0.95f}, {0, 0.80f, 1.50f}, {0, 1.35f, 1.75f}, {0, 1.62f, 2.00f}}, 0.22f, 10, 4,
         0.13f);
    Pipe(pot, {{0, 1.35f, -0.95f}, {0, 1.45f, -1.55f}, {0, 0.85f, -1.65f}, {0, 0.50f, -1.05f}},
         0.10f, 8, 5);
    {
        Local belt(pot, Move({0, 0.74f, 0}));
        Hoop(pot.Ink(kGold, Surface::Gloss), 1.16f, 0.045f, 28, 5);
    }

    // The angles in this clip are whole turns, so all three stages are back at their start
    // together when it loops. A cup speed that isn't a multiple of 360 would make the cup jump.
    std::string turn = "turn 36 loop\n  Stage0 turn 0 0 0 0  1 0 360 0\n";
    for (int t = 0; t < 3; ++t) {
        const float a = 2 * kPi * float(t) / 3;
        const std::string tray = Name("Stage1", t);
        // At 4.4 from the middle a tray of radius 2.6 reaches from 1.8 to 7.0: clear of the pot's
        // body at 1.15 and inside the floor's edge at 7.1. Its height of 0.14 is the floor's top.
        Node& s = v.Part(tray, {4.4f * std::sin(a), 0.14f, 4.4f * std::cos(a)}, "Stage0")
                      .Note("CupDodaiColls", "Stage 1");
        s.plain.Ink(0x9ad8f0, Surface::Gloss);
        Lathe(s.plain, {{2.60f, 0}, {2.56f, 0.10f}, {0, 0.10f}}, 32);
        s.colliders.push_back({Collider::Pill, {0, 0.05f, 0}, {0}, {2.6f, 0.10f, 0}});
        turn += "  " + tray + " turn 0 0 0 0  1 0 -1080 0\n";
        for (int c = 0; c < 3; ++c) {
            const int i = t * 3 + c;
            const float b = 2 * kPi * float(c) / 3;
            const std::string cup = Name("CupColl", i);
            Node& n = v.Part(cup, {1.52f * std::sin(b), 0.10f, 1.52f * std::cos(b)}, tray)
                          .Note("CupDodaiColls", "Stage 2");
            Mesh& q = n.plain;
            q.Ink(kWhite, Surface::Gloss);
            Lathe(q, {{1.02f, 0.02f}, {1.08f, 0.07f}, {0.70f, 0.06f}, {0, 0.06f}}, 24); // saucer
            q.Ink(kSweets[i % 6], Surface::Gloss);
            Hollow(q,
                   {{0.05f, 0.62f, 0.62f},
                    {0.16f, 0.80f, 0.80f},
                    {0.58f, 0.92f, 0.92f},
                    {1.04f, 0.96f, 0.96f}},
                   20, 0.06f, 0xfff4dc);
            {
                Local rim(q, Move({0, 1.05f, 0}));
                Hoop(q.Ink(kWhite, Surface::Gloss), 0.93f, 0.045f, 20, 5);
            }
            Pipe(q.Ink(kSweets[i % 6], Surface::Gloss),
                 {{0.90f, 0.88f, 0}, {1.24f, 0.92f, 0}, {1.28f, 0.52f, 0}, {0.90f, 0.42f, 0}},
                 0.06f, 7, 4);
            q.Ink(0xf0d4a4, Surface::Satin);
            for (float s2 : kSides)
                q.RoundBox({-0.40f, Bench - 0.16f, s2 * 0.56f - 0.16f},
                           {0.40f, Bench, s2 * 0.56f + 0.16f}, 0.04f);
            q.Ink(kSteel, Surface::Gloss).Rod({0, 0.10f, 0}, {0, 0.86f, 0}, 0.05f, 0.05f, 8);
            q.Ink(kGold, Surface::Gloss);
            Lathe(q, {{0.20f, 0.86f}, {0.20f, 0.90f}, {0, 0.91f}}, 16);
            for (int k = 0; k < 4; ++k)
                v.Part(Name("SitPoints", k),
                       {k % 2 ? 0.22f : -0.22f, Bench, k < 2 ? -0.56f : 0.56f}, cup,
                       {0, k < 2 ? 0.f : 180.f, 0});
            v[cup].colliders.push_back({Collider::Pill, {0, 0.53f, 0}, {0}, {0.95f, 1.06f, 0}});
            // Turns add up along the parents. Seen from the ground, an odd cup makes 1 - 3 + 7 = 5
            // turns in a loop and an even one 1 - 3 - 6 = -8, so neighbours on a tray spin against
            // each other.
            turn += "  " + cup + " turn 0 0 0 0  1 0 " + (i % 2 ? "2520" : "-2160") + " 0\n";
        }
    }
    v.Moves(turn);
    return v;
}

Model Carousel() {
    constexpr float R = 5.6f;
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xe9dfcd);
    Lathe(m, {{6.6f, 0}, {6.5f, 0.14f}, {0, 0.14f}}, 40);
    v.Root().colliders.push_back({Collider::Pill, {0, 0.07f, 0}, {0}, {6.5f, 0.14f, 0}});
    Node& ride = v.Part("Turn", {0, 0.16f, 0});
    Mesh& t = ride.plain;
    t.Ink(0xe0b67c, Surface::Satin);
    Lathe(t, {{R, 0}, {R, 0.22f}, {0, 0.22f}}, 40);
    Hoop(t.Ink(kGold, Surface::Gloss), R, 0.06f, 40, 5);
    // the middle: a mirrored drum; the roof in stripes with a scalloped edge
    t.Ink(0xfff1d6, Surface::Satin);
    Lathe(t, {{1.45f, 0.2f}, {1.45f, 4.3f}}, 12);
    for (int i = 0; i < 12; ++i) {
        // With 12 flat sides a drum of radius 1.45 has its faces only 1.45 * cos 15 = 1.40 from
        // the axis. Panels from 1.39 to 1.43 are thus rooted in the face and stand out by 0.03.
        Local side(t, Tilt(0, 30.f * float(i) + 15));
        t.Ink(i % 2 ? 0xbfe4f2 : 0xf7c0c4, Surface::Gloss)
            .RoundBox({-0.28f, 0.7f, 1.39f}, {0.28f, 3.6f, 1.43f}, 0.02f);
    }
    for (int i = 0; i < 24; ++i) {
        const float a = 2 * kPi * float(i) / 24, b = 2 * kPi * float(i + 1) / 24;
        // Angle, radius and height to a point. Angle 0 is towards +z and grows towards +x, the
        // same way in which the horses are placed and the ride turns.
        auto at = [&](float q, float r, float y) {
            return Vec3{r * std::sin(q), y, r * std::cos(q)};
        };
        t.Ink(i % 2 ? 0xe8566a : 0xfdfbf5, Surface::Satin);
        t.Quad(at(a, R + 0.3f, 4.2f), at(b, R + 0.3f, 4.2f), at(b, 0.25f, 6.1f),
               at(a, 0.25f, 6.1f));
        // The ceiling below the roof. Its corners run the other way round from those of the roof,
        // so that it faces down, and it lies slightly lower at the edge.
        t.Ink(0xfff4e0).Quad(at(b, R + 0.3f, 4.18f), at(a, R + 0.3f, 4.18f), at(a, 1.4f, 4.28f),
                             at(b, 1.4f, 4.28f));
        const Vec3 lobe[] = {at(b, R + 0.3f, 4.2f), at(Blend(a, b, 0.75f), R + 0.33f, 3.78f),
                             at(Blend(a, b, 0.25f), R + 0.33f, 3.78f), at(a, R + 0.3f, 4.2f)};
        t.Ink(i % 2 ? 0xf5c542 : 0x6fb7ea, Surface::Satin);
        // The scallops hang free and are seen from inside and outside, so the same outline is laid
        // twice, the second time in reverse order to face the other way.
        for (bool back : {false, true}) {
            std::vector<Vec3> o(std::begin(lobe), std::end(lobe));
            if (back) std::reverse(o.begin(), o.end());
            t.Fan(o);
        }
        t.Ink(0xffe9b0, Surface::Lamp).Ball(at(a, R + 0.34f, 4.24f), {0.07f, 0.07f, 0.07f}, 6, 4);
    }
    t.Ink(kGold, Surface::Gloss).Ball({0, 6.3f, 0}, {0.30f, 0.34f, 0.30f}, 12, 8);
    std::string turn = "turn 20 loop\n  Turn turn 0 0 0 0  1 0 360 0\n";
    for (int i = 0; i < 12; ++i) {
        const bool outer = i % 2 == 0;
        const float a = 2 * kPi * float(i) / 12, r = outer ? 4.55f : 3.0f;
        const std::string horse = Name("CarouselHorse", i);
        // Even horses stand on the outer ring, odd ones on the inner. The extra 90 degrees turns a
        // horse along the circle: number 0 stands at +z and looks towards +x, which is where the
        // ride carries it.
        Node& h = v.Part(horse, {r * std::sin(a), 1.10f, r * std::cos(a)}, "Turn",
                         {0, 360.f * float(i) / 12 + 90, 0});
        Mesh& q = h.plain;
        const Color coat = i % 3 == 0   ? kWhite
                           : i % 3 == 1 ? 0xffe2c0
                                        : 0xf6d4e0,
                    mane = kSweets[i % 6];
        q.Ink(kGold, Surface::Gloss)
            .Rod({0, -0.85f, 0.08f}, {0, 3.05f, 0.08f}, 0.030f, 0.030f, 6, false);
        q.Ink(coat, Surface::Gloss);
        Along(q,
              {{-0.52f, 0.04f, 0.06f, 0.06f},
               {-0.42f, 0.02f, 0.18f, 0.19f},
               {-0.14f, -0.01f, 0.15f, 0.19f},
               {0.14f, -0.01f, 0.13f, 0.19f},
               {0.30f, 0.01f, 0.17f, 0.21f},
               {0.44f, 0.08f, 0.13f, 0.14f},
               {0.50f, 0.14f, 0.04f, 0.04f}},
              10, 0);
        Pipe(q, {{0, 0.04f, 0.32f}, {0, 0.34f, 0.46f}, {0, 0.62f, 0.50f}}, 0.14f, 9, 2, 0.075f);
        Along(q,
              {{0.42f, 0.62f, 0.05f, 0.05f},
               {0.50f, 0.61f, 0.085f, 0.09f},
               {0.68f, 0.52f, 0.062f, 0.062f},
               {0.76f, 0.48f, 0.035f, 0.035f}},
              9, 0);
        for (float s : kSides) {
            q.Ball({s * 0.045f, 0.72f, 0.46f}, {0.022f, 0.055f, 0.020f}, 5, 4);
            q.Ink(0x2f323e, Surface::Ink)
                .Ball({s * 0.076f, 0.62f, 0.57f}, {0.016f, 0.022f, 0.020f}, 6, 4);
            q.Ink(coat, Surface::Gloss);
            Pipe(q,
                 {{s * 0.10f, -0.06f, 0.34f},
                  {s * 0.11f, -0.22f, 0.56f},
                  {s * 0.10f, -0.44f, 0.44f}},
                 0.055f, 6, 0,
                 0.032f); // prancing
            Pipe(q,
                 {{s * 0.10f, -0.06f, -0.36f},
                  {s * 0.11f, -0.34f, -0.30f},
                  {s * 0.10f, -0.58f, -0.52f}},
                 0.065f, 6, 0, 0.034f);
        }
        q.Ink(mane, Surface::Gloss);
        for (int k = 0; k < 5; ++k)
            q.Ball({0, 0.22f + 0.11f * float(k), 0.26f + 0.045f * float(k)},
                   {0.030f, 0.085f, 0.070f}, 6, 4);
        Pipe(q, {{0, 0.06f, -0.50f}, {0, 0.06f, -0.66f}, {0, -0.22f, -0.72f}, {0, -0.40f, -0.80f}},
             0.055f, 6, 3, 0.015f);
        Along(q.Ink(kSweets[(i + 3) % 6], Surface::Gloss),
              {{-0.24f, 0.23f, 0.10f, 0.045f},
               {-0.20f, 0.19f, 0.16f, 0.045f},
               {0.06f, 0.18f, 0.16f, 0.045f},
               {0.12f, 0.24f, 0.08f, 0.045f}},
              10, 0);
        v.Part("SitPosition", {0, 0.22f, -0.06f}, horse);
        v[horse].Solid({0.45f, 0.7f, 1.2f}, {0, 0.1f, 0});
        // The keys are offsets from the place the horse was given. Outer horses rise by 0.28 and
        // come back four times in a turn, while the inner ones sink by as much at the same
        // moments.
        const char* up = outer ? ".28" : "-.28";
        turn += "  " + horse + " at 0 0 0 0  .125 0 " + up + " 0  .25 0 0 0  .375 0 " + up +
                " 0  .5 0 0 0  .625 0 " + up + " 0  .75 0 0 0  .875 0 " + up + " 0\n";
    }
    ride.colliders.push_back({Collider::Pill, {0, 0.11f, 0}, {0}, {R, 0.22f, 0}});
    ride.colliders.push_back({Collider::Pill, {0, 2.2f, 0}, {0}, {1.45f, 7, 0}});
    Mesh& lights = NightLights(v, "Lights", "Turn").Ink(0xffe9b0, Surface::Lamp);
    for (int i = 0; i < 12; ++i) {
        // The strings lie along every second seam of the 24 roof strips. The first runs 0.05 above
        // the roof, the second a little below the ceiling, so neither is buried in it.
        Local side(lights, Turn(30.f * float(i)));
        Bulbs(lights, {0, 4.25f, R + 0.3f}, {0, 6.15f, 0.25f}, 9, 0.07f);
        Bulbs(lights, {0, 4.12f, R}, {0, 4.2f, 1.5f}, 6, 0.06f);
    }
    v.Moves(turn);
    return v;
}

Model FreeFall() {
    constexpr float High = 43;
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xe9dfcd).RoundBox({-4.8f, 0, -4.8f}, {4.8f, 0.18f, 4.8f}, 0.05f);
    for (float x : kSides)
        for (float z : kSides)
            m.Ink(kWhite, Surface::Gloss)
                .Rod({x * 0.85f, 0.1f, z * 0.85f}, {x * 0.85f, High, z * 0.85f}, 0.16f, 0.16f, 7,
                     false);
    for (int i = 0; i < 21; ++i) { // braces
        // A brace ends at the height and corner where the next one starts, because odd ones lean
        // the other way; together they make one zigzag on each side. The last runs from 40.6 to
        // 42.6, just short of the posts' top at 43.
        const float y = 0.6f + 2.0f * float(i);
        m.Ink(i % 2 ? 0xf28aa6 : 0x6fb7ea, Surface::Gloss);
        for (int k = 0; k < 4; ++k) {
            Local side(m, Turn(90.f * float(k)));
            m.Rod({i % 2 ? -0.85f : 0.85f, y, 0.85f}, {i % 2 ? 0.85f : -0.85f, y + 2, 0.85f}, 0.07f,
                  0.07f, 4, false);
        }
    }
    m.Ink(0xe8566a, Surface::Gloss);
    {
        Local top(m, Move({0, High, 0}));
        Lathe(m, {{1.9f, 0}, {2.2f, 0.5f}, {1.5f, 1.2f}, {0.4f, 2.2f}, {0, 2.3f}}, 20);
        Local up(m, Move({0, 3.1f, 0}) * Tilt(90));
        Star(m.Ink(kGold, Surface::Lamp), 0.9f, 0.40f, 5, -0.12f, 0.12f);
    }
    Node& cage = v.Part("YuenchiFreeFallCage", {0, 0.35f, 0});
    Mesh& c = cage.plain;
    c.Ink(0xffc45c, Surface::Gloss);
    for (int k = 0; k < 4; ++k) {
        Local side(c, Turn(90.f * float(k)));
        c.RoundBox({-1.45f, 0.2f, 1.12f}, {1.45f, 1.95f, 1.42f}, 0.10f);
        for (int s = -1; s <= 1; ++s) {
            // k * 3 + s + 1 counts the seats from 0 to 11, in the same order in which the sit
            // points are numbered below, so a seat's colour follows from its number.
            c.Ink(kSweets[(k * 3 + s + 1) % 6], Surface::Gloss)
                .RoundBox({float(s) * 0.9f - 0.30f, 0.26f, 1.40f},
                          {float(s) * 0.9f + 0.30f, 0.42f, 1.81f}, 0.06f);
            c.RoundBox({float(s) * 0.9f - 0.30f, 0.36f, 1.38f},
                       {float(s) * 0.9f + 0.30f, 1.42f, 1.52f}, 0.06f);
            c.Ink(kDark, Surface::Satin);
            for (float e : kSides)
                Pipe(c,
                     {{float(s) * 0.9f + e * 0.26f, 1.46f, 1.46f},
                      {float(s) * 0.9f + e * 0.26f, 1.40f, 1.68f},
                      {float(s) * 0.9f + e * 0.24f, 0.78f, 1.82f}},
                     0.045f, 6, 3);
            // The box of the next side is drawn with the ink left here, so the yellow has to come
            // back after the dark bars.
            c.Ink(0xffc45c, Surface::Gloss);
        }
    }
    int seat = 0;
    for (int k = 0; k < 4; ++k)
        for (int s = -1; s <= 1; ++s) {
            // Parts don't pass through the mesh's local frame, so the point is turned by hand with
            // the same 90 degree steps. Its height of 0.42 is the top of the cushion.
            const Vec3 p = Apply(Turn(90.f * float(k)), {float(s) * 0.9f, 0.42f, 1.62f});
            v.Part(Name("SitPoints", seat++), p, "YuenchiFreeFallCage", {0, 90.f * float(k), 0});
        }
    v["YuenchiFreeFallCage"].Note("CarAttack");
    v.Root().Solid({9.6f, 0.18f, 9.6f}, {0, 0.09f, 0});
    Railing(v.Root(), {4.5f, 4.5f}, 0.18f, 2.8f);
    Mesh& lights = NightLights(v, "Rainbow");
    for (float x : kSides)
        for (float z : kSides) Bulbs(lights, {x, 3, z}, {x, High, z}, 40, 0.3f);
    // Stands in the 2.8 gap of the railing, and its solid is just as wide. The bar is a part of
    // its own with its origin on the left post, so that turning it about z lifts the far end; six
    // pieces of 0.4 reach the right post at 1.2.
    Node& gate = v.Part("NoribaA", {0, 0.18f, 4.5f}); // the gate: its bar goes up when open
    gate.plain.Ink(0xe8566a, Surface::Gloss).Rod({-1.2f, 0, 0}, {-1.2f, 1.0f, 0}, 0.09f, 0.09f, 8);
    gate.plain.Rod({1.2f, 0, 0}, {1.2f, 0.95f, 0}, 0.06f, 0.06f, 8);
    Node& bar = v.Part("Bar", {-1.2f, 0.88f, 0}, "NoribaA");
    for (int i = 0; i < 6; ++i)
        bar.plain.Ink(i % 2 ? kWhite : Color(0xe8566a), Surface::Gloss)
            .Rod({0.4f * float(i), 0, 0}, {0.4f * float(i + 1), 0, 0}, 0.045f, 0.045f, 7);
    v["NoribaA"].Solid({2.8f, 1.0f, 0.2f}, {0, 0.5f, 0});
    // The cage moves only between .16 and .742 of the ride. It creeps to 0.5, climbs to 38, waits
    // until .66 and drops, fastest from 30 to 9 and slower over the last 2.6. AttackSwitch goes to
    // 1 as the drop begins and to 0 just after the landing, so its times must move with those
    // keys. The bar's two clips mirror each other, each starting at the angle where the other
    // ends.
    v.Moves("ride 46 loop\n"
            "  YuenchiFreeFallCage at 0 0 0 0  .16 0 0 0  .20 0 .5 0  .56 0 37 0  .58 0 38 0  .66 "
            "0 38 0  .685 0 30 0  .715 0 9 0  "
            ".727 0 2.6 0  .742 0 0 0  .88 0 0 0\n"
            "  ! .10 NoribaClose 0\n  ! .66 AttackSwitch 1\n  ! .75 AttackSwitch 0\n  ! .80 "
            "NoribaClose 1\n"
            "open 1\n  Bar turn 0 0 0 0  1 0 0 78\nclose 1\n  Bar turn 0 0 0 78  1 0 0 0\n");
    return v;
}

namespace {
// Square with round corners. Its gate, towards +z, is only there in the air.
void Basket(Model& v) {
    // The half step in the angle puts no stake on the axis, so stakes 18 to 21 stand at -27, -9, 9
    // and 27 degrees, even about +z. The wall runs from 21 - 20 = 1 to 18 and shares both border
    // stakes with the gate: 17 spans and 3 close the ring of 20.
    constexpr int Round = 20, GateFrom = 18, GateTo = 21; // of its stakes
    const auto at = [](int stake, float y, float out = 0) {
        const float a = 2 * kPi * (float(stake) + 0.5f) / Round, x = std::sin(a), z = std::cos(a);
        // Stretches the circle until the fifth powers of x and z add up to a constant. In the
        // middle of a side the factor is 1; at 45 degrees it is 1.23, which puts the corner at
        // 0.87 of the half width instead of a circle's 0.71. The term with y makes the basket
        // wider towards its rim.
        const float k = std::pow(std::pow(std::abs(x), 5.f) + std::pow(std::abs(z), 5.f), -0.2f) *
                        (1.36f + 0.12f * y + out);
        return Vec3{x * k, y, z * k};
    };
    const auto wall = [&](Mesh& m, int from, int to) {
        Skinning wicker(2, to - from + 1);
        for (int c = 0; c < wicker.columns; ++c)
            wicker.At(0, c) = at(from + c, 0.05f), wicker.At(1, c) = at(from + c, 1.15f);
        wicker.Draw([&](int, int) {
            return Skinning::Cell{&m, 0xd9a45c, Surface::Satin, 0.09f, 0xb8854a};
        });
        for (float y : {0.30f, 0.55f, 0.80f, 1.17f}) {
            std::vector<Vec3> weave;
            for (int i = from; i <= to; ++i) weave.push_back(at(i, y, y > 1 ? -0.04f : 0));
            m.Ink(y > 1 ? 0x8a5638 : 0xc08a48, Surface::Satin)
                .Tube(weave, y > 1 ? 0.075f : 0.035f, 5);
        }
    };
    Node& gate = v.Part("Gate").Solid({3.0f, 1.1f, 0.14f}, {0, 0.6f, 1.45f});
    // The gate's solid spans the whole front and belongs to this part, apart from the fixed boxes
    // beside the opening.
    gate.hidden = true;
    wall(gate.plain, GateFrom, GateTo);
    wall(v.Root().plain, GateTo - Round, GateFrom);
    std::vector<Vec2> floor;
    // Takes all 20 stakes, those of the gate too, so the floor is whole while the gate is hidden.
    for (int i = 0; i < Round; ++i) floor.push_back({at(i, 0).x, at(i, 0).z});
    Plate(v.Root().plain.Ink(0xb8854a), floor, 0, 0.2f);
    // These reach from 0.7 to 1.5 on either side and leave 1.4 free in the middle, about the width
    // between the gate's outer stakes.
    for (float s : kSides) v.Root().Solid({0.8f, 1.1f, 0.14f}, {s * 1.1f, 0.6f, 1.45f});
}

} // namespace

Model Balloon() {
    Model v;
    Mesh& m = v.Root().plain;
    constexpr int Gores = 24;
    const Vec2 line[] = {{0.95f, 4.6f}, {2.1f, 6.0f},  {3.9f, 8.0f},  {5.1f, 10.4f}, {5.3f, 12.4f},
                         {4.6f, 14.6f}, {3.0f, 16.2f}, {1.2f, 16.9f}, {0, 17.0f}};
    // Only 24 columns are filled in and none repeats the first, so the skin has to be told to join
    // the last to the first.
    Skinning skin(int(std::size(line)), Gores, true);
    for (int r = 0; r < skin.rows; ++r)
        for (int c = 0; c < Gores; ++c) {
            // Every second line is drawn in to 0.972 of the radius, 5.15 against 5.3 at the
            // widest, which gives the envelope its ribs. The count must stay even, or two lines of
            // the same kind would meet at the join.
            const float a = 2 * kPi * float(c) / Gores, w = line[r].x * (c % 2 ? 1.0f : 0.972f);
            skin.At(r, c) = {w * std::sin(a), line[r].y, w * std::cos(a)};
        }
    skin.Draw([&](int r, int c) {
        const Color rainbow[] = {0xe8566a, 0xff9a4a, 0xffd45c, 0x7ccf6a, 0x5cb0ea, 0xa07ad0};
        // A colour covers two columns, so the six go round twice in 24. The strip above the widest
        // ring is white all round.
        return Skinning::Cell{&m, r == 4 ? kWhite : rainbow[c / 2 % 6], Surface::Satin,
                              r == 0 ? 0.05f : 0.f, 0x8a3a44};
    });
    Basket(v);
    for (float x : kSides)
        for (float z : kSides) {
            m.Ink(kSteel, Surface::Gloss)
                .Rod({x * 1.25f, 1.15f, z * 1.25f}, {x * 0.50f, 2.9f, z * 0.50f}, 0.035f, 0.035f, 5,
                     false);
            m.Ink(0xf2ead8).Rod({x * 0.50f, 2.9f, z * 0.50f}, {x * 0.68f, 4.7f, z * 0.68f}, 0.018f,
                                0.018f, 4, false);
            m.Ink(0xe8c07a, Surface::Satin)
                .Ball({x * 1.60f, 0.62f, z * 0.55f}, {0.16f, 0.24f, 0.16f}, 8, 6); // sand bags
        }
    m.Ink(kDark, Surface::Gloss).RoundBox({-0.55f, 2.86f, -0.55f}, {0.55f, 2.96f, 0.55f}, 0.04f);
    m.Ink(kSteel, Surface::Gloss).Rod({0, 2.9f, 0}, {0, 3.3f, 0}, 0.20f, 0.24f, 12);
    Node& fire = v.Part("FireTrm", {0, 3.35f, 0});
    fire.hidden = true;
    Lathe(fire.plain.Ink(0xffb040, Surface::Lamp),
          {{0.1f, -0.05f}, {0.3f, 0.4f}, {0.2f, 0.9f}, {0, 1.6f}}, 8);
    v.Root().Solid({2.9f, 0.12f, 2.9f}, {0, 0.14f, 0});
    // Left, right and back. The front is left to Basket, whose boxes there leave room for the
    // gate.
    for (int k = 0; k < 3; ++k)
        v.Root().Solid(k == 2 ? Vec3{3.0f, 1.1f, 0.14f} : Vec3{0.14f, 1.1f, 3.0f},
                       k == 2 ? Vec3{0, 0.6f, -1.45f} : Vec3{k ? 1.45f : -1.45f, 0.6f, 0});
    return v;
}

// A ship on an arm; at the two fast settings it goes right round, about x.
Model SwingShip() {
    constexpr float Arm = 7.2f, Axle = 9.0f;
    const auto Row = [](int row) { return -2.1f + 1.4f * float(row); };
    // The hull rises towards both ends.
    const auto Bench = [](int row) { return (row % 3 ? -0.22f : -0.04f) + kLegs; };
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xe9dfcd).RoundBox({-4.2f, 0, -6.6f}, {4.2f, 0.16f, 6.6f}, 0.05f);
    v.Root().Solid({8.4f, 0.16f, 13.2f}, {0, 0.08f, 0});
    Mesh& lights = NightLights(v, "Rainbow");
    for (float s : kSides) {
        m.Ink(0x5b8cc0, Surface::Gloss);
        for (float z : {-3.6f, 3.6f}) {
            m.Rod({s * 3.3f, 0.1f, z}, {s * 2.5f, Axle, 0}, 0.26f, 0.20f, 9);
            SolidLeg(v.Root(), {s * 3.3f, 0.1f, z}, {s * 2.5f, Axle, 0}, 0.5f);
            Bulbs(lights, {s * 3.58f, 0.3f, z}, {s * 2.74f, Axle - 0.5f, 0}, 16, 0.1f);
        }
        m.Ink(kGold, Surface::Gloss)
            .Rod({s * 2.2f, Axle, 0}, {s * 2.8f, Axle, 0}, 0.55f, 0.50f, 14);
    }
    Node& swing = v.Part("Swing", {0, Axle, 0});
    Mesh& q = swing.plain;
    q.Ink(kSteel, Surface::Gloss).Rod({-2.3f, 0, 0}, {2.3f, 0, 0}, 0.20f, 0.20f, 9);
    for (float s : kSides)
        for (float z : {-1.8f, 1.8f})
            q.Ink(kWhite, Surface::Gloss)
                .Rod({s * 1.4f, 0, 0}, {s * 1.25f, -Arm + 1.1f, z}, 0.11f, 0.11f, 7, false);
    {
        Local down(q, Move({0, -Arm, 0}));
        // Rows from rim to rim below the keel, columns from stern to stem.
        Skinning hull(10, 15);
        for (int r = 0; r < hull.rows; ++r)
            for (int c = 0; c < hull.columns; ++c) {
                // Rows 0 to 4 come down the left side and 5 to 9 go up the right, with t from 0 at
                // the keel to 1 at the rim. Rows 4 and 5 both have t = 0, at x = -0.25 and 0.25,
                // which makes a flat keel. Amidships the rim is 1.40 out and 0.60 up; at the ends
                // bow is 1, which lifts it to 2.10 and narrows the hull to about an eighth.
                const float side = r < 5 ? -1.f : 1.f, z = (float(c) - 7) / 7,
                            t = float(r < 5 ? 4 - r : r - 5) / 4, bow = std::pow(std::abs(z), 2.6f);
                hull.At(r, c) = {side * (0.25f + 1.15f * std::sqrt(std::sin(t * kPi / 2))) *
                                     std::sqrt(std::max(1 - bow * bow * 0.985f, 0.f)),
                                 -0.55f + 1.15f * t + 1.5f * bow * (0.55f + 0.45f * t),
                                 3.9f * z * (0.90f + 0.10f * t)};
            }
        hull.Draw([&](int r, int) {
            // Ten rows leave nine strips, and strip 4 is the keel. Counting from there colours
            // both sides alike: 0 and 8 gold, 1 and 7 red.
            const int fromKeel = std::abs(r - 4);
            return Skinning::Cell{&q,
                                  fromKeel == 4   ? kGold
                                  : fromKeel == 3 ? 0xc8503e
                                                  : 0xa8683e,
                                  Surface::Gloss, 0.07f, 0xe0b67c};
        });
        for (int row = 0; row < 4; ++row) {
            // Points towards the middle of the ship. Footboard and bar lie on that side of the
            // bench and the back on the other; the sit points below turn their last two rows round
            // to match.
            const float z = Row(row), face = z < 0 ? 1.f : -1.f, seat = Bench(row),
                        floor = seat - kLegs;
            q.Ink(0xc99a62).Box({-0.8f, floor - 0.06f, z + face * 0.6f - 0.4f},
                                {0.8f, floor, z + face * 0.6f + 0.4f});
            q.Ink(kSweets[row], Surface::Satin)
                .RoundBox({-0.95f, seat - 0.14f, z - face * 0.03f - 0.21f},
                          {0.95f, seat, z - face * 0.03f + 0.21f}, 0.05f);
            q.RoundBox({-0.95f, seat - 0.10f, z - face * 0.27f - 0.06f},
                       {0.95f, seat + 0.54f, z - face * 0.27f + 0.06f}, 0.05f);
            q.Ink(kDark, Surface::Satin)
                .Rod({-0.95f, seat + 0.42f, z + face * 0.36f},
                     {0.95f, seat + 0.42f, z + face * 0.36f}, 0.035f, 0.035f, 6);
        }
        for (float s : kSides) { // a dragon's head at the stem, its tail at the stern
            std::vector<Vec3> curl = Bent(std::vector<Vec3>{{0, 1.6f, s * 3.75f},
                                                            {0, 2.5f, s * 4.05f},
                                                            {0, 3.2f, s * 3.7f},
                                                            {0, 3.0f, s * 3.2f}},
                                          4);
            q.Ink(0x4fa39a, Surface::Gloss).Tube(curl, 0.28f, 9, s > 0 ? 0.26f : 0.06f);
        }
        q.Ball({0, 3.05f, 3.25f}, {0.38f, 0.34f, 0.42f}, 12, 8);
        q.Ball({0, 2.92f, 2.92f}, {0.27f, 0.20f, 0.30f}, 10, 7);
        Eyes(q, {0, 3.22f, 3.05f}, 0.20f, 0.11f, 0x2f323e, {0, 0, -1});
        q.Ink(kGold, Surface::Gloss);
        for (float s : kSides)
            Pipe(q,
                 {{s * 0.18f, 3.32f, 3.35f}, {s * 0.30f, 3.62f, 3.55f}, {s * 0.26f, 3.80f, 3.80f}},
                 0.07f, 6, 3, 0.01f);
    }
    for (int row = 0; row < 4; ++row)
        for (int k = 0; k < 3; ++k)
            v.Part(Name("SitPoints", row * 3 + k),
                   {-0.60f + 0.60f * float(k), -Arm + Bench(row), Row(row)}, "Swing",
                   {0, row < 2 ? 0.f : 180.f, 0});
    v["Swing"].Solid({2.4f, 0.9f, 7.0f}, {0, -Arm - 0.1f, 0});
    v.Moves("speed1 6 loop\n  Swing turn 0 0 0 0  .25 45 0 0  .5 0 0 0  .75 -45 0 0\nspeed3 4 "
            "loop\n  Swing turn 0 0 0 0  1 -360 0 "
            "0\n");
    return v;
}

Model RotatingStage() {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xcdc6ba);
    Lathe(m, {{4.0f, 0}, {3.95f, 0.18f}, {3.1f, 0.18f}, {3.1f, 0.05f}}, 40);
    Node& s = v.Part("Stage", {0, 0.20f, 0}).Note("RollingEnterTrigger");
    Mesh& q = s.plain;
    for (int i = 0; i < 16; ++i) {
        const float a = 2 * kPi * float(i) / 16, b = 2 * kPi * float(i + 1) / 16;
        q.Ink(i % 2 ? 0xffd45c : 0xf28aa6, Surface::Satin);
        const Vec3 piece[] = {{0, 0.03f, 0},
                              {3.05f * std::sin(a), 0.03f, 3.05f * std::cos(a)},
                              {3.05f * std::sin(b), 0.03f, 3.05f * std::cos(b)}};
        q.Fan(piece);
    }
    q.Ink(kWhite, Surface::Gloss);
    Lathe(q, {{3.05f, -0.12f}, {3.10f, -0.02f}, {3.04f, 0.012f}}, 40);
    {
        // Raised to 0.036 because the coloured slices lie at 0.03; in one plane the two would
        // flicker.
        Local top(q, Move({0, 0.036f, 0}));
        Star(q.Ink(kWhite, Surface::Satin), 1.1f, 0.5f, 5, 0, 0.004f);
    }
    for (int i = 0; i < 16; ++i)
        q.Ink(0xffe9b0, Surface::Lamp)
            .Ball({3.08f * std::sin(0.393f * float(i)), 0.02f, 3.08f * std::cos(0.393f * float(i))},
                  {0.07f, 0.05f, 0.07f}, 6, 4);
    s.colliders.push_back({Collider::Pill, {0, -0.05f, 0}, {0}, {3.05f, 0.14f, 0}});
    // The square's corners are 1.84 from the middle, well inside the disc's 3.05, so whoever is in
    // the zone is over the turning floor. It hangs on the stage's own node and turns with it.
    s.Zone({2.6f, 2.0f, 2.6f}, {0, 1.0f, 0});
    v.Moves("turn 4 loop\n  Stage turn 0 0 0 0  1 0 360 0\n");
    return v;
}

} // namespace art
