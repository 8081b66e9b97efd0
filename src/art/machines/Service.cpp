// Cars with a job: what is added to the plain ones.
#include "art/machines/Cars.h"

namespace art {

namespace {
constexpr Color kWhite = 0xfdfbf5, kRed = 0xe2382c, kDark = 0x2f323e, kSteel = 0xc9ced8;
}

// Draws a light bar into the Body's plain mesh and lays a hidden, glowing shell over each lamp, so
// a siren is switched on by unhiding nodes and not by redrawing. at is the middle of the bar's
// underside in Body coordinates. An even number of lamps is needed for equal halves: with 5, two
// go to the left of the horn and three to the right, and the gap no longer falls on the horn.
void Siren(Model& v, Vec3 at, float width, int lamps, Color first, Color second) {
    Mesh& m = v["Body"].plain;
    m.Ink(kDark, Surface::Satin)
        .RoundBox(at + Vec3{-width / 2, 0, -0.10f}, at + Vec3{width / 2, 0.05f, 0.10f}, 0.02f);
    // The horn takes 0.18 out of the width and the lamps share the rest. For a width of 1.04 and 4
    // lamps, step is 0.215 and r is 0.1035; the centres lie at -0.4125, -0.1975, 0.1975 and
    // 0.4125, and the inner lamps stop at 0.094, just clear of the horn's 0.09.
    const float step = (width - 0.18f) / float(lamps);
    m.Ink(0xe9edf2, Surface::Gloss)
        .RoundBox(at + Vec3{-0.09f, 0.04f, -0.09f}, at + Vec3{0.09f, 0.155f, 0.09f},
                  0.03f); // the horn
    for (int i = 0; i < lamps; ++i) {
        const bool right = i >= lamps / 2;
        const float x = -width / 2 + step * float(i) + (right ? 0.18f : 0) + step / 2,
                    r = step / 2 - 0.004f;
        const Color c = right ? second : first;
        m.Ink(Darker(c, 0.28f), Surface::Gloss)
            .RoundBox(at + Vec3{x - r, 0.04f, -0.095f}, at + Vec3{x + r, 0.145f, 0.095f}, 0.035f);
        // Index 0 is the lamp at the far -x end. The shell is 6 mm wider than the dull lamp on
        // either side, 7 mm higher and 5 mm deeper, so once shown it hides it from above and all
        // round and the two surfaces don't flicker through each other.
        Node& lamp = v.Part("SirenLamp[" + std::to_string(i) + "]", at + Vec3{x, 0.09f, 0}, "Body");
        lamp.hidden = true;
        lamp.plain.Ink(Lighter(c, 0.15f), Surface::Lamp)
            .RoundBox({-r - 0.006f, -0.05f, -0.10f}, {r + 0.006f, 0.062f, 0.10f}, 0.035f);
    }
    v.Part("SirenSound", at, "Body");
}

// nose is the z of the car's front. The zone is 5 m long around a point 2.6 m ahead, so it starts
// 0.1 m in front of the nose and ends at 5.1 m; the small gap keeps the car's own front out of it.
// In height it spans 0.2 to 1.9.
void ObstacleSensor(Model& v, float nose) {
    v.Part("tracker");
    v.Part("obstacleSensor", {0, 1.05f, nose + 2.6f})
        .Zone({1.7f, 1.7f, 5.0f}, {0})
        .Note("layer", "AICollisionIgnored");
}

Model SportsCar() {
    Model v = Car(kSports, {.paint = 0xe8322c,
                            .trim = 0x2a2c36,
                            .bumper = 0,
                            .roundLamps = false,
                            .plate = "す 22-90"});
    Mesh& m = v["Body"].plain;
    for (float s : kSides)
        m.Ink(0x2a2c36, Surface::Satin)
            .RoundBox({s * 0.70f - 0.03f, 0.74f, -2.06f}, {s * 0.70f + 0.03f, 0.92f, -1.94f},
                      0.02f);
    v["Body"]
        .dye.Ink(0xe8322c, Surface::Gloss)
        .RoundBox({-0.86f, 0.91f, -2.16f}, {0.86f, 0.945f, -1.86f}, 0.017f); // the wing
    for (float s : {-0.16f, 0.16f})
        m.Ink(kSteel, Surface::Gloss)
            .Rod({s, 0.26f, -2.05f}, {s, 0.26f, -2.21f}, 0.045f, 0.050f, 10);
    v["Exhaust"].at = {0.16f, 0.26f, -2.23f};
    return v;
}

Model KeiTruck(Color paint) {
    Model v = Car(kKeiTruck, {.paint = paint, .plate = "な 41-08"});
    // L and W are half measures, and front is where the bed meets the cabin, 3 cm behind
    // kKeiTruck.rear. The bed therefore runs from -L to front, is front + L long and has its
    // middle at (front - L) / 2, which the colliders below use.
    const float L = kKeiTruck.length / 2, W = kKeiTruck.width / 2, front = kKeiTruck.rear - 0.03f,
                deck = 0.62f;
    Node& body = v["Body"];
    Mesh& m = body.plain;
    m.Ink(kDark).Box({-0.40f, 0.30f, -L + 0.05f}, {0.40f, 0.50f, front}); // frame
    m.Ink(0xdfe3e8, Surface::Satin).Box({-W, deck - 0.06f, -L}, {W, deck, front});
    body.dye.Ink(paint, Surface::Gloss);
    for (float s : kSides)
        body.dye.RoundBox({s * W - 0.022f, deck - 0.07f, -L}, {s * W + 0.022f, deck + 0.28f, front},
                          0.018f);
    body.dye.RoundBox({-W, deck - 0.07f, front - 0.022f}, {W, deck + 0.28f, front + 0.022f},
                      0.018f);
    // The node sits on the gate's lower edge, so the -88 degrees in the note fold it down about
    // that edge. It rises 0.33, from 0.57 to 0.90, level with the top of the side walls.
    Node& gate = v.Part("TailGate", {0, deck - 0.05f, -L}).Note("door", "turn x -88");
    gate.dye.Ink(paint, Surface::Gloss).RoundBox({-W, 0, -0.022f}, {W, 0.33f, 0.022f}, 0.018f);
    for (float s : kSides) { // mud guards, rear lamps, the rack behind the cabin
        WheelHouse(m, s * (W - 0.14f), kKeiTruck.back, 0.21f, 0.335f, 0.27f);
        m.Ink(0xb8322e, Surface::Gloss)
            .RoundBox({s * W * 0.72f - 0.10f, 0.40f, -L - 0.02f},
                      {s * W * 0.72f + 0.10f, 0.50f, -L + 0.05f}, 0.02f);
        v["TailLamp"]
            .plain.Ink(0xff4a3c, Surface::Lamp)
            .RoundBox({s * W * 0.72f - 0.102f, 0.398f, -L - 0.024f},
                      {s * W * 0.72f, 0.502f, -L + 0.03f}, 0.02f);
        // Both passes of the loop draw into the same node, so left and right go on together. The
        // box stands 2 mm outside the tail lamp's, to the back and in height, and covers it when
        // both are shown.
        v["BrakeLamp"]
            .plain.Ink(0xff2a1c, Surface::Lamp)
            .RoundBox({s * W * 0.72f - 0.104f, 0.396f, -L - 0.026f},
                      {s * W * 0.72f + 0.104f, 0.504f, -L + 0.03f}, 0.02f);
        m.Ink(kSteel, Surface::Gloss)
            .Rod({s * (W - 0.05f), deck, front - 0.05f}, {s * (W - 0.05f), 1.74f, front - 0.05f},
                 0.018f, 0.018f, 6);
    }
    // No Ink here: the rails take the steel colour left by the last post drawn in the loop above,
    // so nothing of another colour may come between.
    for (const float y : {1.42f, 1.74f})
        m.Rod({-W + 0.05f, y, front - 0.05f}, {W - 0.05f, y, front - 0.05f}, 0.018f, 0.018f, 6);
    Node& plate = v.Part("PlateBack", {0, 0.36f, -L - 0.01f}, {}, {0, 180, 0});
    Words(plate, "な 41-08", 0.105f, 0x2f7a4a, 0xfdfdf8, {}, 0.33f);
    body.Solid({W * 2, 0.35f, front + L}, {0, deck - 0.12f, (front - L) / 2});
    for (float s : kSides)
        body.Solid({0.05f, 0.30f, front + L}, {s * W, deck + 0.14f, (front - L) / 2});
    v.Part("SitPoints[2]", {-0.35f, deck, -0.95f}); // on the bed
    v.Part("SitPoints[3]", {0.35f, deck, -0.95f});
    // On a crate behind the cabin, a hand on the rack.
    const Vec3 crate{-0.42f, deck + 0.36f, -0.12f};
    m.Ink(0xd9a86a, Surface::Satin)
        .RoundBox({crate.x - 0.20f, deck, crate.z - 0.22f},
                  {crate.x + 0.18f, crate.y, crate.z + 0.22f}, 0.02f);
    v.Part("SitPoints[4]", crate, {}, {0, 90, 0});
    // The seat is turned 90 degrees about y, so its local -x is the truck's +z and its local z the
    // truck's +x. Worked back through that turn, the hand comes to z = front - 0.05 and y = 1.42,
    // which is on the lower rail, and to x = -0.42 + 0.16 = -0.26.
    v.Part("leftHand", {-(front - 0.05f - crate.z), 1.42f - crate.y, 0.16f}, "SitPoints[4]");
    v["Exhaust"].at = {-0.4f, 0.26f, -L};
    return v;
}

Model Ambulance() {
    Model v = Car(kVan, {.paint = kWhite, .trim = 0x8a92a2, .plate = "え 1-19"});
    const float W = kVan.width / 2;
    Node& body = v["Body"];
    Mesh& m = body.plain;
    // This red lasts for the side stripes and the strip near the roof. Siren() then changes the
    // ink of this same mesh, which is why what follows sets its own again.
    m.Ink(kRed, Surface::Gloss);
    for (float s : kSides)
        m.RoundBox({s * (W - 0.005f) - 0.014f, 0.86f, -2.20f},
                   {s * (W - 0.005f) + 0.014f, 0.98f, -0.36f}, 0.012f);
    m.RoundBox({-0.80f, 2.165f, 1.20f}, {0.80f, 2.20f, 1.36f}, 0.012f);
    Siren(v, {0, kVan.height - 0.01f, 1.02f}, 1.30f);
    for (float s : kSides) {
        Node& sign = v.Part(s < 0 ? "SignL" : "SignR", {s * (W + 0.012f), 1.00f, -1.30f}, "Body",
                            {0, s * 90, 0});
        Words(sign, "救急", 0.20f, kRed, kWhite);
    }
    Words(v.Part("SignFront", {0, 1.03f, 2.31f}, "Body", {-64, 0, 0}), "救急車", 0.17f, kRed,
          kWhite);
    // The stretcher stands behind the driver; feet towards the back doors, head towards +z.
    const float floor = FloorOf(kVan);
    Node& bed = v.Part("Stretcher", {0.34f, floor, -1.20f});
    Mesh& b = bed.plain;
    b.Ink(kSteel, Surface::Gloss);
    for (float s : kSides) {
        b.Rod({s * 0.27f, 0.46f, -0.95f}, {s * 0.27f, 0.46f, 0.95f}, 0.018f, 0.018f, 6);
        // There are no braces: the comma joins leg and castor into one statement, and a semicolon
        // in its place would put the castor outside the loop, where z doesn't exist. The legs lean
        // inwards, from z = 0.7 at the floor to 0.56 at the frame.
        for (float z : {-0.7f, 0.7f})
            b.Rod({s * 0.25f, 0.06f, z}, {s * 0.25f, 0.46f, z * 0.8f}, 0.014f, 0.014f, 5),
                b.Rod({s * 0.25f - 0.015f, 0.05f, z}, {s * 0.25f + 0.015f, 0.05f, z}, 0.05f, 0.05f,
                      8);
    }
    b.Ink(0xff9a4a, Surface::Satin).RoundBox({-0.27f, 0.46f, -0.95f}, {0.27f, 0.56f, 0.95f}, 0.04f);
    b.Ink(kWhite).RoundBox({-0.20f, 0.55f, 0.60f}, {0.20f, 0.63f, 0.90f}, 0.04f);
    b.Ink(0x8fd0f0).RoundBox({-0.285f, 0.545f, -0.90f}, {0.285f, 0.585f, 0.20f}, 0.02f);
    v.Part("SleepPosition", {0, 0.575f, 0.03f}, "Stretcher", {0, 180, 0});
    const float bench = floor + 0.445f;
    m.Ink(kWhite, Surface::Satin)
        .RoundBox({-W + 0.09f, floor, -2.10f}, {-W + 0.42f, bench - 0.08f, -0.85f}, 0.03f);
    m.Ink(0x9ad0e8, Surface::Satin)
        .RoundBox({-W + 0.09f, bench - 0.08f, -2.10f}, {-W + 0.44f, bench, -0.85f}, 0.03f);
    for (int i = 0; i < 2; ++i)
        v.Part("SitPoints[" + std::to_string(2 + i) + "]",
               {-W + 0.34f, bench, -1.15f - 0.60f * float(i)}, {}, {0, 90, 0});
    // Whoever looks after the patient sits at their head, a hand on a pole.
    const Vec3 nurse{-0.46f, kVan.pan, 0.42f}, pole{-0.12f, 0, 0.24f};
    {
        // Holds for the inner braces alone: the seat is drawn at {0} but lands at nurse, facing
        // back. The pole after it is in the van's own axes again.
        Local backwards(m, Move(nurse) * Turn(180));
        CarSeat(m, {0}, 0.22f, 9, 0x9ad0e8);
    }
    m.Ink(kSteel, Surface::Gloss)
        .Rod({pole.x, floor, pole.z}, {pole.x, kVan.height - 0.12f, pole.z}, 0.016f, 0.016f, 7);
    v.Part("SitPoints[4]", nurse, {}, {0, 180, 0});
    // The seat is turned by 180 degrees, so x and z change sign: -0.34 becomes +0.34 and leads
    // from the nurse's -0.46 to the pole at -0.12.
    v.Part("leftHand", {nurse.x - pole.x, 0.60f, nurse.z - pole.z}, "SitPoints[4]");
    return v;
}

Model FireEngine() {
    Model v = Car(kEngine, {.paint = kRed, .trim = 0x4a4e5c, .plate = "し 1-19"});
    const float L = kEngine.length / 2, W = kEngine.width / 2, front = kEngine.rear - 0.03f;
    Node& body = v["Body"];
    Mesh& m = body.plain;
    m.Ink(kDark).Box({-0.45f, 0.36f, -L + 0.05f}, {0.45f, 0.66f, front});
    // The box: shutters between red frames, hoses and a pump panel at the back.
    body.dye.Ink(kRed, Surface::Gloss)
        .RoundBox({-W + 0.02f, 0.62f, -L}, {W - 0.02f, 1.86f, front}, 0.05f);
    for (float s : kSides) {
        WheelHouse(m, s * (W - 0.1625f), kEngine.back, 0.315f, 0.50f, 0.40f);
        for (int i = 0; i < 3; ++i) {
            const float z = front - 0.20f - 0.98f * float(i + 1) + 0.08f,
                        y = i == 1 ? 1.06f : 0.78f;
            m.Ink(0xd4dae2, Surface::Gloss)
                .Box({s * (W - 0.015f) - 0.015f, y, z},
                     {s * (W - 0.015f) + 0.015f, 1.74f, z + 0.86f});
            m.Ink(0xb2bac6, Surface::Gloss);
            // Slats stand 4 mm out from the shutter. Starting from y = 0.78 there are seven, from
            // 0.88 up to 1.60; the shorter middle shutter gets five. The limit of 1.70 keeps the
            // last one under the top at 1.74.
            for (float q = y + 0.10f; q < 1.70f; q += 0.12f)
                m.Box({s * (W - 0.013f) - 0.017f, q, z},
                      {s * (W - 0.013f) + 0.017f, q + 0.014f, z + 0.86f});
        }
        m.Ink(0xffe07a, Surface::Gloss)
            .Box({s * (W - 0.012f) - 0.012f, 0.655f, -L + 0.3f},
                 {s * (W - 0.012f) + 0.012f, 0.70f, front - 0.1f});
        m.Ink(0xb8322e, Surface::Gloss)
            .RoundBox({s * 0.80f - 0.09f, 0.72f, -L - 0.03f},
                      {s * 0.80f + 0.09f, 0.90f, -L + 0.05f}, 0.02f);
        v["TailLamp"]
            .plain.Ink(0xff4a3c, Surface::Lamp)
            .RoundBox({s * 0.80f - 0.092f, 0.81f, -L - 0.034f},
                      {s * 0.80f + 0.092f, 0.902f, -L + 0.03f}, 0.02f);
        v["BrakeLamp"]
            .plain.Ink(0xff2a1c, Surface::Lamp)
            .RoundBox({s * 0.80f - 0.094f, 0.716f, -L - 0.036f},
                      {s * 0.80f + 0.094f, 0.904f, -L + 0.03f}, 0.02f);
        Words(v.Part(s < 0 ? "SignL" : "SignR", {s * (W - 0.075f), 0.72f, 1.58f}, "Body",
                     {0, s * 90, 0}),
              "消防", 0.22f, kWhite, kRed);
    }
    m.Ink(kSteel, Surface::Gloss)
        .RoundBox({-0.55f, 0.80f, -L - 0.03f}, {0.55f, 1.50f, -L + 0.02f}, 0.02f); // pump panel
    for (float x : {-0.32f, 0.f, 0.32f})
        m.Ink(0xf5c542, Surface::Gloss)
            .Rod({x, 0.98f, -L}, {x, 0.98f, -L - 0.12f}, 0.07f, 0.07f, 10),
            m.Ink(kWhite, Surface::Gloss)
                .Rod({x, 1.30f, -L - 0.02f}, {x, 1.30f, -L - 0.05f}, 0.085f, 0.085f, 12);
    // A ladder on the left, the water cannon on the right of the roof.
    m.Ink(0xe6eaf0, Surface::Gloss);
    for (float s : kSides)
        Beam(m, {-0.52f + s * 0.20f, 1.98f, -L + 0.05f}, {-0.52f + s * 0.20f, 1.98f, front - 0.05f},
             0.045f, 0.07f);
    for (float z = -L + 0.2f; z < front - 0.1f; z += 0.32f)
        m.Rod({-0.70f, 1.98f, z}, {-0.34f, 1.98f, z}, 0.016f, 0.016f, 5, false);
    for (float z : {-L + 0.3f, front - 0.4f})
        m.Ink(kDark).Box({-0.76f, 1.84f, z}, {-0.28f, 1.945f, z + 0.08f});
    // Two nested nodes keep the movements apart: the outer one turns about y, and the inner one,
    // which carries barrel and jet, tilts about x on top of it. A negative tilt raises the muzzle,
    // so the cannon rests 8 degrees up.
    v.Part("CannonTurn", {0.42f, 1.86f, -0.30f}).Note("turns", "y");
    v.Part("CannonTilt", {0, 0.42f, 0}, "CannonTurn", {-8, 0, 0}).Note("turns", "x -60 10");
    Mesh& base = v["CannonTurn"].plain;
    base.Ink(0x8a92a2, Surface::Gloss);
    Lathe(base, {{0.20f, 0}, {0.18f, 0.08f}, {0.09f, 0.12f}, {0.08f, 0.34f}}, 14);
    base.Ink(kRed, Surface::Gloss).Ball({0, 0.42f, 0}, {0.13f, 0.13f, 0.13f}, 12, 8);
    Mesh& gun = v["CannonTilt"].plain;
    {
        // A Lathe turns about y; this lays that axis along +z, the way the barrel points. The
        // profile runs back inwards at the end, from 0.98 to 0.86, to hollow out the muzzle.
        Local forward(gun, Tilt(90));
        gun.Ink(0xf5c542, Surface::Gloss);
        Lathe(gun,
              {{0.075f, -0.22f},
               {0.085f, 0.10f},
               {0.065f, 0.14f},
               {0.050f, 0.78f},
               {0.082f, 0.84f},
               {0.090f, 0.98f},
               {0.062f, 0.98f},
               {0.050f, 0.86f}},
              14);
    }
    for (float s : kSides)
        gun.Ink(kDark).Rod({s * 0.03f, 0, -0.18f}, {s * 0.16f, 0.10f, -0.40f}, 0.016f, 0.020f, 6);
    // The jet: switched on and off as a whole; it comes down some metres ahead of the engine, and
    // whoever it hits there is pushed.
    constexpr float kFalls = 0.028f;
    Node& jet = v.Part("WaterJet", {0, 0, 1.0f}, "CannonTilt");
    jet.hidden = true;
    // The zone reaches from z = 6.5 to 12 and from 0.5 to 3.9 below the muzzle, around the falling
    // end of the jet: at z = 12 the water has dropped 0.028 * 144 = 4.03. It hangs under
    // CannonTilt and so follows the aim.
    jet.Zone({1.8f, 3.4f, 5.5f}, {0, -2.2f, 9.25f}).Note("component", "ImpulseTrigger");
    for (int i = 0; i < 3; ++i) {
        std::vector<Vec3> path;
        for (int q = 0; q <= 12; ++q)
            path.push_back({0.10f * float(i - 1) * float(q) / 6,
                            -kFalls * float(q * q) + 0.03f * float(i) * float(q) / 12, float(q)});
        jet.clear.Ink(0xa8e4ff, Surface::Gloss);
        jet.clear.Tube(path, 0.05f, 7, 0.34f - 0.06f * float(i));
    }
    jet.plain.Ink(0xf2fbff, Surface::Satin);
    // Drops along the same parabola as the strands; change one formula and the other has to
    // follow. t runs from 3 to 11.58, and a turn of 2.4 radians a step scatters them without
    // visible rows, wider the further out they are.
    for (int i = 0; i < 14; ++i) {
        const float t = 3 + 0.66f * float(i), a = 2.4f * float(i);
        jet.plain.Ball(
            {0.25f * std::sin(a) * t / 8, -kFalls * t * t + 0.22f * std::cos(a) * t / 8, t},
            Vec3{0.05f + 0.010f * t}, 6, 4);
    }
    Siren(v, {0, kEngine.height - 0.01f, 1.75f}, 1.40f);
    body.Solid({W * 2, 1.50f, front + L}, {0, 1.10f, (front - L) / 2});
    // A seat on a locker behind the cannon.
    constexpr Vec3 kGunner{0.42f, 1.86f + 0.36f, -1.30f};
    m.Ink(kRed, Surface::Gloss)
        .RoundBox(kGunner - Vec3{0.30f, 0.37f, 0.32f}, kGunner + Vec3{0.30f, -0.12f, 0.20f}, 0.03f);
    CarSeat(m, kGunner, 0.24f, 9, 0x2f323e);
    v.Part("SitPoints[2]", kGunner);
    v["Exhaust"].at = {-0.6f, 0.36f, -L};
    return v;
}

Model PoliceCar(bool pursuit) {
    const CarKind& k = pursuit ? kSedan : kCompact;
    Model v = Car(k, {.paint = kWhite,
                      .lower = 0x262938,
                      .trim = 0x262938,
                      .bumper = 0x262938,
                      .roundLamps = !pursuit,
                      .plate = "け 1-10"});
    Siren(v, {0, k.height - 0.01f, (k.brow + k.crest) / 2 + 0.25f}, 1.04f, 4, 0xff3b30,
          pursuit ? 0x3f7cff : 0xff3b30);
    for (float s : kSides)
        Words(v.Part(s < 0 ? "SignL" : "SignR",
                     {s * (k.width / 2 + 0.004f), k.belt - 0.245f, k.post + 0.48f},
                     s < 0 ? "DoorL" : "DoorR", {0, s * 90, 0}),
              "POLICE", 0.12f, 0x262938, kWhite);
    // The positions above were given in the car's coordinates, but at counts from the parent, here
    // the door. Subtracting the door's at puts the signs in place and lets them swing with it;
    // doing it a second time would shift them off again.
    for (const char* sign : {"SignL", "SignR"}) {
        Node& n = v[sign];
        n.at -= v.nodes[size_t(n.parent)].at;
    }
    return v;
}

Model RaceCar(int type) {
    struct Row {
        const CarKind& kind;
        Color paint, stripe;
        const char* number;
    };
    // type indexes these rows directly and must be 0 to 4. Their order matters as well: type < 3
    // below gives round lamps to the first three, so a new row can't go just anywhere.
    const Row rows[] = {{kCompact, 0xf5c542, 0x2b3f73, "5"},
                        {kSedan, 0x3f78c4, 0xffffff, "12"},
                        {kSuv, 0xff9a3c, 0x262938, "33"},
                        {kSports, 0x44b07a, 0xffe97a, "7"},
                        {kSports, 0xe8322c, 0xffffff, "1"}};
    const Row& r = rows[type];
    const CarKind& k = r.kind;
    Model v = Car(k, {.paint = r.paint,
                      .trim = 0x262938,
                      .bumper = 0x262938,
                      .roundLamps = type < 3,
                      .plate = r.number});
    Mesh& m = v["Body"].plain;
    const float W = k.width / 2, L = k.length / 2, top = k.boot + 0.22f;
    m.Ink(r.stripe, Surface::Gloss);
    for (float s : kSides) {
        m.RoundBox({s * 0.16f - 0.07f, k.height - 0.012f, k.crest + 0.12f},
                   {s * 0.16f + 0.07f, k.height + 0.008f, k.brow - 0.10f}, 0.008f);
        m.RoundBox({s * (W - 0.16f) - 0.015f, k.boot - 0.02f, -L + 0.10f},
                   {s * (W - 0.16f) + 0.015f, top, -L + 0.26f}, 0.012f);
    }
    m.RoundBox({-W + 0.04f, top - 0.015f, -L - 0.02f}, {W - 0.04f, top + 0.02f, -L + 0.30f},
               0.015f);
    for (float s : kSides) { // a white disc with the number on each door
        // Does in one step what PoliceCar() does in two: it takes the door's at off a position
        // given in the car.
        Node& n = v.Part(s < 0 ? "NumberL" : "NumberR",
                         Vec3{s * (W + 0.012f), Blend(k.floor, k.belt, 0.60f), k.post + 0.48f} -
                             v[s < 0 ? "DoorL" : "DoorR"].at,
                         s < 0 ? "DoorL" : "DoorR", {0, s * 90, 0});
        n.plain.Ink(kWhite, Surface::Satin).Rod({0, 0, -0.03f}, {0, 0, 0}, 0.20f, 0.20f, 18);
        Words(n, r.number, 0.24f, 0x262938, kWhite, Move({0, -0.12f, 0.003f}), 0.24f);
    }
    return v;
}

} // namespace art
