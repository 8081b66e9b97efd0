/*
 * Builds the rides of a playground and the gear of the sports fields out of rods, boxes and hoops.
 * A function draws what stands still into the root's mesh, gives moving pieces a named part with
 * its origin at the pivot, then adds solids, zones and notes, and last the text of the moves.
 * Names tie this together: a seat names its parent and a move names its part, so a renamed part
 * must be renamed in those strings too. Ink stays in force for the shapes that follow it.
 */
#include "art/machines/Rides.h"

namespace art {

namespace {
constexpr Color kWhite = 0xfdfbf5, kSteel = 0xc9ced8, kWood = 0xc8935c, kRed = 0xe8566a,
                kBlue = 0x5cb0ea, kYellow = 0xffd45c, kGreen = 0x7ccf6a;
}

// One climbs at the back (+z) and slides towards -z, as the start point looks.
Model PlaySlide() {
    Model v;
    Mesh& m = v.Root().plain;
    constexpr float Top = 2.2f, Back = 2.6f,
                    Lip = 0.9f; // z of the tower's front edge and of the slide's start
    for (float x : kSides)
        for (float z : {1.5f, Back})
            m.Ink(kRed, Surface::Gloss)
                .Rod({x * 0.62f, 0, z}, {x * 0.62f, Top + 1.95f, z}, 0.055f, 0.055f, 8);
    m.Ink(kYellow, Surface::Satin)
        .RoundBox({-0.66f, Top - 0.10f, 1.44f}, {0.66f, Top, Back + 0.06f}, 0.03f);
    m.Ink(kBlue, Surface::Gloss);
    for (float x : kSides)
        for (float y : {0.55f, 0.95f})
            m.Rod({x * 0.62f, Top + y, 1.5f}, {x * 0.62f, Top + y, Back}, 0.035f, 0.035f, 6);
    std::vector<Vec2> roof;
    // The corners must go round the rectangle, since neighbours make a side: (-0.95, 1.2), (0.95,
    // 1.2), (0.95, 2.9), (-0.95, 2.9).
    for (int i = 0; i < 4; ++i) roof.push_back({i % 3 ? 0.95f : -0.95f, i < 2 ? 1.2f : 2.9f});
    for (int i = 0; i < 4; ++i) { // a little pyramid
        const Vec2 a = roof[size_t(i)], b = roof[size_t((i + 1) % 4)];
        Vec3 t[] = {{a.x, Top + 1.9f, a.y}, {b.x, Top + 1.9f, b.y}, {0, Top + 2.6f, 2.05f}};
        // Makes the first winding the one that looks up. For i = 0 the cross product has y = -1.9
        // * 0.85, below zero, so the two lower corners change places. The swap after the first Fan
        // then gives the underside.
        if (Cross(t[1] - t[0], t[2] - t[0]).y < 0) std::swap(t[0], t[1]);
        m.Ink(i % 2 ? kRed : kYellow, Surface::Satin).Fan(t);
        std::swap(t[0], t[1]);
        m.Fan(t);
    }
    for (float x : kSides)
        m.Ink(kSteel, Surface::Gloss)
            .Rod({x * 0.32f, 0, Back + 1.0f}, {x * 0.32f, Top + 0.8f, Back - 0.08f}, 0.035f, 0.035f,
                 7);
    for (int i = 0; i < 8; ++i) {
        // The rungs follow the rails, which come 1.08 nearer over a height of 3.0. Over the 2.2 up
        // to the platform that is 0.79, so a change to the rails' ends needs a new factor here.
        const float t = (float(i) + 0.5f) / 8, y = Top * t, z = Back + 1.0f - 0.79f * t;
        m.Ink(kWhite, Surface::Satin)
            .RoundBox({-0.34f, y, z - 0.06f}, {0.34f, y + 0.035f, z + 0.06f}, 0.01f);
    }
    // the chute: steep, then flat; sides as high as a hand
    constexpr int N = 14;
    Skinning chute(N, 8);
    for (int r = 0; r < N; ++r) {
        // The height mixes a Ramp with a straight fall. Their weights, 0.55 and 0.45, add up to 1,
        // so the floor comes down to 0.26 when both are complete; the straight one is at t = 0.07
        // + 0.78 = 0.85.
        const float t = float(r) / (N - 1), z = Blend(1.5f, -4.6f, t),
                    y = Blend(Top, 0.26f,
                              0.55f * Ramp(0.04f, 0.90f, t) +
                                  0.45f * std::clamp((t - 0.07f) / 0.78f, 0.f, 1.f));
        // The cross-section from left to right, height over the floor below its x: outer edge,
        // rim, foot of the wall, floor, and the same mirrored. Columns 3 and 4 are the floor's
        // edges, so cell column 3 is the flat strip that both Draw calls pick out.
        const float xs[] = {-0.46f, -0.44f, -0.42f, -0.30f, 0.30f, 0.42f, 0.44f, 0.46f},
                    up[] = {0.30f, 0.31f, 0.06f, 0, 0, 0.06f, 0.31f, 0.30f};
        for (int c = 0; c < 8; ++c) chute.At(r, c) = {xs[c], y + up[c], z};
    }
    chute.Draw([&](int, int c) {
        return Skinning::Cell{&m, c == 3 ? 0x9ad8f4 : kBlue, Surface::Gloss, 0.05f, 0x3f8ac4};
    });
    for (float x : kSides)
        m.Ink(kRed, Surface::Gloss)
            .Rod({x * 0.40f, 0, -2.2f}, {x * 0.40f, 0.95f, -2.2f}, 0.045f, 0.045f, 7),
            m.Rod({x * 0.40f, 0, -4.3f}, {x * 0.40f, 0.25f, -4.3f}, 0.045f, 0.045f, 7);
    // Half a turn, because a point without one looks along +z and the slide goes down towards -z.
    v.Part("StartTrm", {0, Top, Lip + 0.2f}, {}, {0, 180, 0});
    v.Root()
        .Zone({0.8f, 1.6f, 0.7f}, {0, Top + 0.8f, 1.8f})
        .Solid({1.3f, 0.10f, 1.2f}, {0, Top - 0.05f, 2.05f});
    v.Part("Chute").plain = Mesh();
    v["Chute"].colliders.push_back({Collider::Hull, {0}, {0}, {0}});
    // The floor strip is drawn a second time, into this part, and lies 1 mm lower so that it does
    // not share a plane with the visible one. The other cells get no mesh and are left out.
    v["Chute"].plain.frame = Move({0, -0.001f, 0});
    chute.Draw([&](int, int c) {
        return Skinning::Cell{c == 3 ? &v["Chute"].plain : nullptr, 0x9ad8f4, Surface::Gloss};
    });
    return v;
}

// The game finds the board by its name and turns it about its length's middle (x).
Model Seesaw() {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(kRed, Surface::Gloss);
    for (float x : kSides)
        for (float z : kSides)
            m.Rod({x * 0.26f, 0, z * 0.34f}, {x * 0.20f, 0.52f, 0}, 0.045f, 0.045f, 7);
    m.Rod({-0.30f, 0.52f, 0}, {0.30f, 0.52f, 0}, 0.06f, 0.06f, 10);
    // The part's origin is the pivot, and the board reaches 1.85 to both sides of it. Its
    // underside at 0.60 - 0.035 = 0.565 sinks a little into the axle, whose top is at 0.58, so no
    // gap shows.
    Node& board = v.Part("sisoita", {0, 0.60f, 0});
    Mesh& b = board.plain;
    // Legs hang down on both sides of it, also short ones.
    b.Ink(kYellow, Surface::Gloss)
        .RoundBox({-0.08f, -0.035f, -1.85f}, {0.08f, 0.035f, 1.85f}, 0.03f);
    for (float s : kSides) {
        b.Ink(s < 0 ? kBlue : kGreen, Surface::Gloss)
            .RoundBox({-0.17f, 0.03f, s * 1.67f - 0.15f}, {0.17f, 0.085f, s * 1.67f + 0.15f},
                      0.03f);
        Pipe(b.Ink(kSteel, Surface::Gloss),
             {{-0.17f, 0.02f, s * 1.28f},
              {-0.17f, 0.34f, s * 1.26f},
              {0.17f, 0.34f, s * 1.26f},
              {0.17f, 0.02f, s * 1.28f}},
             0.022f, 6);
        // Drawn into the root's mesh m, not the board's b, so the tyres stay on the ground while
        // the board rocks.
        Local tyre(m, Move({0, 0.12f, s * 1.70f}) * Tilt(90)); // to land on
        Hoop(m.Ink(0x3a3e4c, Surface::Satin), 0.09f, 0.045f, 14, 6, 0, 360);
    }
    // Both riders look at the middle: the one at +z needs half a turn, the one at -z none.
    // Positions are relative to the board, at the top of the seat pads, 0.085, so the seats rock
    // with it.
    v.Part("SitPoints[0]", {0, 0.085f, 1.62f}, "sisoita", {0, 180, 0});
    v.Part("SitPoints[1]", {0, 0.085f, -1.62f}, "sisoita");
    v["sisoita"].Solid({0.40f, 0.12f, 3.7f}, {0, 0, 0});
    // After "turn", a key is a moment and three angles in degrees. Moments are shares of the
    // length: .25 of 2.2 is 0.55.
    v.Moves("rock 2.2 loop\n  sisoita turn 0 0 0 0  .25 14 0 0  .5 0 0 0  .75 -14 0 0\n");
    return v;
}

// Rods instead of chains: the fast settings go right round.
Model PlaySwings() {
    Model v;
    Mesh& m = v.Root().plain;
    constexpr float High = 2.45f;
    for (float x : kSides)
        for (float z : kSides)
            m.Ink(kBlue, Surface::Gloss)
                .Rod({x * 1.95f, 0, z * 0.95f}, {x * 1.60f, High, 0}, 0.05f, 0.05f, 8);
    m.Ink(kRed, Surface::Gloss).Rod({-1.72f, High, 0}, {1.72f, High, 0}, 0.055f, 0.055f, 8);
    std::string swing = "speed1 2.6 loop\n";
    for (int i = 0; i < 2; ++i) {
        const std::string n = "Swing[" + std::to_string(i) + "]";
        // The origin is on the top bar, so the rods and the seat swing about it. The seat's
        // underside hangs at 2.45 - 2.03 = 0.42 above the ground.
        Node& s = v.Part(n, {i ? 0.80f : -0.80f, High, 0});
        for (float x : kSides)
            s.plain.Ink(kSteel, Surface::Gloss)
                .Rod({x * 0.23f, 0, 0}, {x * 0.23f, -2.0f, 0}, 0.014f, 0.014f, 5);
        s.plain.Ink(i ? kYellow : kGreen, Surface::Gloss)
            .RoundBox({-0.26f, -2.03f, -0.11f}, {0.26f, -1.985f, 0.11f}, 0.02f);
        // Both swings have a seat of this same name; only the parent tells them apart.
        v.Part("SitPoints[0]", {0, -1.985f, 0}, n);
        v[n].Solid({0.5f, 0.05f, 0.22f}, {0, -2.0f, 0});
        // The second swing gets the opposite signs, so one is in front while the other is behind.
        swing += "  " + n + " turn 0 0 0 0  .25 " + (i ? "-38" : "38") + " 0 0  .5 0 0 0  .75 " +
                 (i ? "38" : "-38") + " 0 0\n";
    }
    // Only the first swing goes right round. A full -360 ends in the pose it began with, so the
    // loop closes without a jump.
    v.Moves(swing + "speed3 2 loop\n  Swing[0] turn 0 0 0 0  1 -360 0 0\n");
    return v;
}

// A spoon that throws whoever sits in it.
Model Catapult() {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(kWood, Surface::Satin);
    for (float x : kSides) {
        // The side moves only the middle of the box. Multiplying the ends by x as well would swap
        // the lower and the upper corner on the left.
        m.RoundBox({x * 0.62f - 0.09f, 0.16f, -1.5f}, {x * 0.62f + 0.09f, 0.34f, 1.5f}, 0.03f);
        Beam(m, {x * 0.62f, 0.30f, -0.85f}, {x * 0.62f, 1.42f, 0.42f}, 0.12f, 0.12f);
        Beam(m, {x * 0.62f, 0.30f, 1.20f}, {x * 0.62f, 1.42f, 0.42f}, 0.12f, 0.12f);
        for (float z : {-1.15f, 1.15f}) {
            m.Ink(kRed, Surface::Gloss)
                .Rod({x * 0.72f, 0.27f, z}, {x * 0.84f, 0.27f, z}, 0.27f, 0.27f, 14);
            m.Ink(kYellow, Surface::Gloss)
                .Rod({x * 0.84f, 0.27f, z}, {x * 0.87f, 0.27f, z}, 0.10f, 0.08f, 10);
            // Back to wood after the wheels, for the beams of the other side and the crossbars
            // after the loop.
            m.Ink(kWood, Surface::Satin);
        }
    }
    for (float z : {-1.35f, 0.9f})
        m.RoundBox({-0.6f, 0.18f, z - 0.08f}, {0.6f, 0.32f, z + 0.08f}, 0.03f);
    m.Ink(kRed, Surface::Satin).RoundBox({-0.72f, 1.34f, 0.32f}, {0.72f, 1.52f, 0.52f}, 0.07f);
    m.Ink(0xf2ead8).Rod({-0.56f, 0.42f, 0}, {0.56f, 0.42f, 0}, 0.11f, 0.11f,
                        10); // the twisted rope
    // The arm turns about the middle of the rope and rests 8.5 degrees down. At 1.85 out that is
    // 0.27 lower, which brings the spoon close to the ground.
    Node& arm = v.Part("Arm", {0, 0.42f, 0}, {}, {-8.5f, 0, 0});
    arm.plain.Ink(0xe0b67c, Surface::Satin);
    Beam(arm.plain, {0, 0, 0}, {0, 0, -1.45f}, 0.13f, 0.11f);
    {
        Local spoon(arm.plain, Move({0, -0.08f, -1.85f}));
        arm.plain.Ink(kBlue, Surface::Gloss);
        Hollow(arm.plain, {{0, 0.22f, 0.22f}, {0.08f, 0.42f, 0.42f}, {0.26f, 0.52f, 0.52f}}, 16,
               0.05f, 0x9ad8f4);
    }
    v.Part("SitPoints[0]", {0, 0.02f, -1.85f}, "Arm");
    // The zone is measured from the arm and moves with it. The force points up and towards +z, the
    // way the spoon comes over.
    v["Arm"].Zone({0.9f, 1.2f, 0.9f}, {0, 0.5f, -1.85f}).Note("AddForceTrigger", "0 260 180");
    // The arm dips to -4, flies up to 92, settles and sinks back. AddForce comes at .2, just
    // before the top at .22, while the spoon is still rising.
    v.Moves("throw .9\n  Arm turn 0 0 0 0  .08 -4 0 0  .22 92 0 0  .30 86 0 0  .6 88 0 0  1 0 0 "
            "0\n  ! .2 AddForce\n");
    return v;
}

Model Trampoline() {
    Model v;
    Mesh& m = v.Root().plain;
    for (int i = 0; i < 6; ++i) {
        const float a = 2 * kPi * float(i) / 6;
        m.Ink(kSteel, Surface::Gloss)
            .Rod({1.75f * std::sin(a), 0, 1.75f * std::cos(a)},
                 {1.75f * std::sin(a), 0.62f, 1.75f * std::cos(a)}, 0.04f, 0.04f, 7);
    }
    {
        Local top(m, Move({0, 0.66f, 0}));
        // Six arcs of 60 degrees close the ring; an even number keeps two of the same colour from
        // meeting.
        for (int i = 0; i < 6; ++i)
            Hoop(m.Ink(i % 2 ? kBlue : kYellow, Surface::Satin), 1.72f, 0.13f, 4, 6,
                 60.f * float(i), 60.f * float(i + 1));
    }
    Node& mat = v.Part("Mat", {0, 0.66f, 0}).Note("AddForceTrigger", "0 200 0");
    mat.plain.Ink(0x4a5070, Surface::Satin);
    // All heights are below zero, and the bounce depends on it: scaling y moves the mat as well as
    // stretching it. A mat at height 0 would stay where it is.
    Lathe(mat.plain, {{0, -0.06f}, {1.66f, -0.02f}, {1.0f, -0.03f}, {0, -0.04f}}, 24);
    Star(mat.plain.Ink(0xff9ac0, Surface::Satin), 0.55f, 0.25f, 5, -0.03f, -0.020f);
    mat.colliders.push_back({Collider::Pill, {0, -0.05f, 0}, {0}, {1.66f, 0.1f, 0}});
    mat.Zone({2.4f, 0.5f, 2.4f}, {0, 0.25f, 0}); // up to the knees, where a body begins
    // These keys are scales, with 1 for the resting size. At 7 the middle goes from -0.06 to
    // -0.42, and at -3 it flips up to 0.18, above its resting place.
    v.Moves("bounce .6\n  Mat by 0 1 1 1  .2 1 7 1  .45 1 -3 1  .7 1 2.5 1  1 1 1 1\n");
    return v;
}

// on the sports fields

Model Barrier() {
    Model v;
    Mesh& m = v.Root().plain;
    // Eight fields of 0.25 fill the width from -1 to 1, and both boards have the same colour above
    // each other.
    for (int i = 0; i < 8; ++i)
        for (float y : {0.42f, 0.82f})
            m.Ink(i % 2 ? 0xfdfbf5 : 0xf2685c, Surface::Gloss)
                .Box({-1.0f + 0.25f * float(i), y, -0.04f},
                     {-0.75f + 0.25f * float(i), y + 0.18f, 0.04f});
    for (float s : kSides) {
        m.Ink(0xffd45c, Surface::Gloss)
            .RoundBox({s * 0.82f - 0.05f, 0.04f, -0.05f}, {s * 0.82f + 0.05f, 1.08f, 0.05f}, 0.02f);
        m.RoundBox({s * 0.82f - 0.07f, 0, -0.36f}, {s * 0.82f + 0.07f, 0.08f, 0.36f}, 0.02f);
    }
    v.Root().Solid({2.0f, 1.05f, 0.12f}, {0, 0.52f, 0});
    return v;
}

Model CheckPoint() { // an arch to ride through
    Model v;
    Mesh& m = v.Root().plain;
    std::vector<Vec3> arch;
    for (int i = 0; i <= 16; ++i)
        arch.push_back({-1.9f * std::cos(kPi * float(i) / 16),
                        1.5f + 1.5f * std::sin(kPi * float(i) / 16), 0});
    // The curve begins and ends at height 1.5; these two points add the straight legs down to the
    // ground.
    arch.insert(arch.begin(), Vec3{-1.9f, 0, 0}), arch.push_back({1.9f, 0, 0});
    m.Ink(0xffd45c, Surface::Gloss).Tube(arch, 0.22f, 12);
    for (int i = 0; i < 5; ++i) { // bands
        const float a = kPi * (0.1f + 0.2f * float(i));
        // The tilts add up to 180 degrees less the angle a. At the top, where a is 90, the hoop is
        // turned by 90 and so lies round the tube.
        Local at(m, Move({-1.9f * std::cos(a), 1.5f + 1.5f * std::sin(a), 0}) *
                        Tilt(0, 0, 90 - a * 180 / kPi) * Tilt(0, 0, 90));
        Hoop(m.Ink(i % 2 ? 0xfdfbf5 : 0xf2685c, Surface::Gloss), 0.225f, 0.03f, 16, 6);
    }
    m.Ink(0x5cb0ea, Surface::Satin).RoundBox({-0.85f, 3.06f, -0.08f}, {0.85f, 3.56f, 0.08f}, 0.05f);
    for (float s : kSides)
        Words(v.Root(), "チェック", 0.34f, 0xfdfbf5, 0x5cb0ea,
              Move({0, 3.14f, s * 0.085f}) * Turn(s > 0 ? 0.f : 180.f));
    // Only the straight legs block, as wide as the tube, 2 * 0.22. The zone between them is 3.3
    // wide and fits the gap of 3.8 - 0.44 = 3.36.
    for (float s : kSides) v.Root().Solid({0.44f, 1.5f, 0.44f}, {s * 1.9f, 0.75f, 0});
    v.Root().Zone({3.3f, 2.6f, 0.6f}, {0, 1.3f, 0});
    return v;
}

Model BallGoal(Color team) { // wide enough for the big ball; open towards +z
    Model v;
    Mesh& m = v.Root().plain;
    // W is half the width, so the goal is 4.8 across; H and D are whole measures.
    constexpr float W = 2.4f, H = 2.5f, D = 1.7f;
    m.Ink(team, Surface::Gloss);
    Pipe(m, {{-W, 0, 0}, {-W, H, 0}, {W, H, 0}, {W, 0, 0}}, 0.09f, 10);
    m.Ink(0xe8edf4, Surface::Gloss);
    for (float s : kSides)
        m.Rod({s * W, H, 0}, {s * W, 0.05f, -D}, 0.045f, 0.045f, 7),
            m.Rod({s * W, 0.05f, -D}, {s * W, 0.05f, 0}, 0.045f, 0.045f, 7);
    m.Rod({-W, 0.05f, -D}, {W, 0.05f, -D}, 0.045f, 0.045f, 7, false);
    m.Ink(0xfdfbf5);
    auto cord = [&](Vec3 a, Vec3 b) { m.Rod(a, b, 0.011f, 0.011f, 3, false); };
    for (int i = 0; i <= 12; ++i) {
        const float x = -W + 2 * W * float(i) / 12;
        cord({x, H, 0}, {x, 0.05f, -D});
    }
    // Starts at 1 and stops before 8, because the crossbar and the rear rod already close the net
    // there. At t = 0.5 the cord runs at height 1.25 and z -0.85.
    for (int i = 1; i < 8; ++i) {
        const float t = float(i) / 8;
        cord({-W, H * (1 - t), -D * t}, {W, H * (1 - t), -D * t});
        for (float s : kSides)
            cord({s * W, H * (1 - t), -D * t}, {s * W, 0.05f, -D * t}),
                cord({s * W, H * (1 - t), -D * t}, {s * W, H * (1 - t), 0});
    }
    v.Root()
        .Zone({2 * W - 0.2f, H - 0.2f, 0.7f}, {0, H / 2, -0.65f})
        .Note("component", "SoccerGoalTrigger");
    for (float s : kSides) v.Root().Solid({0.18f, H, 0.18f}, {s * W, H / 2, 0});
    v.Root().Solid({2 * W, 0.18f, 0.18f}, {0, H, 0});
    // The sloping back of the net as one thin box. Its middle is halfway between crossbar and rear
    // rod, its length is the diagonal, about 3.02, and its tilt about 34 degrees. All follow from
    // H and D.
    v.Root().colliders.push_back({Collider::Box,
                                  {0, H / 2, -D / 2},
                                  {std::atan2(D, H) * 180 / kPi, 0, 0},
                                  {2 * W, std::hypot(H, D), 0.04f}});
    return v;
}

Model ArcheryTarget() { // faces +z
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xb8804a, Surface::Satin);
    for (float s : kSides)
        m.Rod({s * 0.42f, 0, 0.10f}, {s * 0.10f, 1.55f, -0.10f}, 0.035f, 0.030f, 8);
    m.Rod({0, 0, -0.62f}, {0, 1.50f, -0.12f}, 0.035f, 0.030f, 8);
    // From here on m draws in the frame of the face, where y points out of the target and leans
    // back by 8 degrees. The legs must therefore be drawn before this.
    Local face(m, Move({0, 0.98f, 0.06f}) * Tilt(82));
    m.Ink(0xe8c890, Surface::Matt).Rod({0, -0.10f, 0}, {0, 0, 0}, 0.50f, 0.50f, 28);
    const Color rings[] = {0xfdfbf5, 0x5cb0ea, 0xfdfbf5, 0xf2685c, 0xffd45c};
    // Discs on top of each other, each 0.092 smaller and 0.003 higher than the last, so that a
    // ring of the lower one stays visible and no two fronts share a plane.
    for (int i = 0; i < 5; ++i)
        m.Ink(rings[i], Surface::Satin)
            .Rod({0, -0.01f, 0}, {0, 0.006f + 0.003f * float(i), 0}, 0.46f - 0.092f * float(i),
                 0.46f - 0.092f * float(i), 28);
    // The box is thin along z where the drawn disc is thin along y, hence 82 - 90 = -8 degrees for
    // the same lean.
    v.Root().colliders.push_back(
        {Collider::Box, {0, 0.98f, 0.02f}, {-8, 0, 0}, {0.95f, 0.95f, 0.10f}});
    // Deeper than the first box: it reaches out to z 0.265, so what flies at the face meets it
    // first.
    v.Root().colliders.push_back(
        {Collider::Box, {0, 0.98f, 0.10f}, {0}, {0.95f, 0.95f, 0.33f}, true});
    v.Root().Note("component", "KyudoMatoTrigger");
    return v;
}

} // namespace art
