/*
 * Builds a motorbike in three styles and a segway as trees of parts. Shapes are written in
 * whole-model coordinates: the frame of each leaning mesh takes away the place of its part, so one
 * set of numbers serves body and steering alike. Parts hung on others are placed from their
 * parent, which is why kBack, kHead, 0.92 or kAxle is subtracted by hand. A mesh keeps its last
 * Ink for the shapes that follow, so the order of drawing decides colours. References to parts
 * stay in use while more parts are added, so Part must not move existing ones.
 */
#include "art/machines/Bikes.h"

#include "art/machines/Cars.h"

namespace art {

namespace {

constexpr Color kDark = 0x2c2f3a, kSteel = 0xc9ced8, kWhite = 0xfdfbf5;
// kRadius is both the outer radius of the wheels and the height of their axles, so the wheels
// touch y = 0. The front axle lies 0.26 ahead of the steering head, which gives the fork its
// slant.
constexpr float kFront = 0.72f, kBack = -0.66f, kRadius = 0.30f,
                kHead = 0.46f; // axles; z of the steering head

} // namespace

// The visible body leans and lifts about the back wheel's foot; the handle bar turns with fork and
// front wheel.
Model Motorbike(BikeStyle style, Color paint) {
    Model v;
    const bool electric = style == BikeStyle::Electric, police = style == BikeStyle::Police;
    Node& body = v.Part("MainBody", {0, 0, kBack});
    // The place is counted from MainBody, which is itself at kBack: 0.46 + 0.66 = 1.12 ahead of
    // it, so the head ends up at z = kHead in the model.
    Node& steer = v.Part("bikeSteer", {0, 0.92f, kHead - kBack}, "MainBody");
    // Takes away the part's own place, so a point given in model coordinates lands exactly there
    // while the part still turns about its own origin. Whoever moves a part above must change the
    // matching frame too.
    for (Mesh* m : {&body.plain, &body.dye, &body.clear}) m->frame = Move({0, 0, -kBack});
    for (Mesh* m : {&steer.plain, &steer.dye, &steer.clear}) m->frame = Move({0, -0.92f, -kHead});
    Mesh &m = body.plain, &bar = steer.plain;

    // fork, handle bar, front mudguard
    bar.Ink(kSteel, Surface::Gloss);
    for (float s : kSides) {
        bar.Rod({s * 0.085f, kRadius, kFront}, {s * 0.085f, 0.90f, kHead - 0.01f}, 0.024f, 0.022f,
                7);
        Pipe(bar,
             {{s * 0.05f, 0.93f, kHead},
              {s * 0.12f, 1.00f, kHead - 0.02f},
              {s * 0.26f, 0.98f, kHead - 0.08f},
              {s * 0.40f, 0.93f, kHead - 0.17f}},
             0.014f, 6, 3);
        // The grip lies on the last stretch of the bar: at x = 0.29 the line between the pipe's
        // last two points is at y = 0.969. Bar, grip and the rider's hands further down have to
        // move together.
        bar.Ink(kDark).Rod({s * 0.29f, 0.968f, kHead - 0.097f}, {s * 0.41f, 0.925f, kHead - 0.175f},
                           0.022f, 0.022f, 7);
        bar.Ink(kSteel, Surface::Gloss)
            .Rod({s * 0.24f, 0.985f, kHead - 0.07f}, {s * 0.30f, 1.11f, kHead - 0.06f}, 0.007f,
                 0.007f, 4);
        bar.Ink(kDark, Surface::Gloss)
            .Ball({s * 0.31f, 1.14f, kHead - 0.06f}, {0.065f, 0.045f, 0.018f}, 9, 5);
        // Back to steel for the next round, which starts with a fork leg and sets no ink of its
        // own; without this the second leg would be dark.
        bar.Ink(kSteel, Surface::Gloss);
    }
    bar.Rod({0, 0.88f, kHead - 0.03f}, {0, 0.96f, kHead + 0.01f}, 0.06f, 0.06f, 8);
    steer.dye.Ink(paint, Surface::Gloss);
    {
        std::vector<Ring> guard;
        // With the 20 degrees added the arc runs from 0, level with the axle in front, over the
        // top at 90, to 130 behind it. The guard keeps 0.045 clear of the tyre.
        for (float a : {-20.f, 10.f, 45.f, 80.f, 110.f}) {
            const Vec3 d{0, std::sin(Rad(a + 20)), std::cos(Rad(a + 20))};
            guard.push_back(
                {Vec3{0, kRadius, kFront} + d * (kRadius + 0.045f), {0.075f, 0, 0}, d * 0.016f});
        }
        steer.dye.Loft(guard, 8, true, true);
    }

    // frame, engine or battery, swing arm
    for (float s : kSides) {
        m.Ink(kSteel, Surface::Gloss)
            .Rod({s * 0.085f, kRadius, kBack}, {s * 0.10f, 0.40f, -0.06f}, 0.026f, 0.030f, 7);
        m.Ink(0x5a6074, Surface::Gloss);
        Pipe(m,
             {{s * 0.06f, 0.88f, kHead - 0.04f},
              {s * 0.13f, 0.60f, 0.30f},
              {s * 0.13f, 0.30f, 0.14f},
              {s * 0.13f, 0.30f, -0.16f},
              {s * 0.11f, 0.66f, -0.34f}},
             0.020f, 6, 3);
        m.Ink(kDark).Rod({s * 0.12f, 0.275f, 0.00f}, {s * 0.27f, 0.275f, 0.00f}, 0.020f, 0.020f,
                         6); // pegs
        // These two rods are the hanger and the peg for the pillion's feet; they keep the dark ink
        // of the rider's pegs.
        m.Rod({s * 0.11f, 0.72f, -0.50f}, {s * 0.14f, 0.47f, -0.46f}, 0.014f, 0.014f, 6);
        m.Rod({s * 0.12f, 0.47f, -0.46f}, {s * 0.28f, 0.47f, -0.46f}, 0.018f, 0.018f, 6);
    }
    if (electric) {
        m.Ink(0x39405a, Surface::Satin)
            .RoundBox({-0.13f, 0.30f, -0.22f}, {0.13f, 0.62f, 0.26f}, 0.05f);
        m.Ink(0x6af0d0, Surface::Lamp);
        // The battery's side is at 0.13, so strips from 0.125 to 0.137 are half sunk in it and
        // stand out by 0.007. Their lower edges are at 0.38, 0.455 and 0.53.
        for (float s : kSides)
            for (int i = 0; i < 3; ++i)
                m.RoundBox({s * 0.131f - 0.006f, 0.38f + 0.075f * float(i), -0.14f},
                           {s * 0.131f + 0.006f, 0.41f + 0.075f * float(i), 0.18f}, 0.006f);
    } else {
        m.Ink(0x6b7184, Surface::Satin)
            .RoundBox({-0.15f, 0.26f, -0.18f}, {0.15f, 0.46f, 0.22f}, 0.05f);
        // Cooling fins: four slabs of 0.035, stacked without gaps from 0.45 to 0.59. The lowest
        // starts 0.01 inside the engine block, whose top is at 0.46.
        for (int i = 0; i < 4; ++i)
            m.Ink(i % 2 ? 0x9aa2b4 : 0x7b8296, Surface::Satin)
                .RoundBox({-0.11f, 0.45f + 0.035f * float(i), -0.08f},
                          {0.11f, 0.485f + 0.035f * float(i), 0.16f}, 0.014f);
        m.Ink(kSteel, Surface::Gloss);
        Pipe(m,
             {{0.12f, 0.48f, 0.18f},
              {0.17f, 0.30f, 0.20f},
              {0.17f, 0.24f, -0.10f},
              {0.17f, 0.30f, -0.50f}},
             0.030f, 7, 3);
        // The silencer starts at z = -0.48, a little before the pipe ends at -0.50, so the joint
        // is hidden inside it. The shift particles below use its far end.
        m.Rod({0.17f, 0.30f, -0.48f}, {0.18f, 0.36f, -0.94f}, 0.045f, 0.055f, 9);
    }

    // tank, saddle, tail: one flowing line
    body.dye.Ink(paint, Surface::Gloss);
    // Rows run from front to back, z first and then height. The electric body reaches back to
    // -0.30, while the tank ends at -0.06; the saddle starts at 0.00 and covers that end.
    if (electric)
        Along(body.dye, {{0.46f, 0.82f, 0.03f, 0.04f},
                         {0.38f, 0.80f, 0.13f, 0.13f},
                         {0.16f, 0.76f, 0.16f, 0.15f},
                         {-0.04f, 0.70f, 0.10f, 0.11f},
                         {-0.30f, 0.66f, 0.08f, 0.08f}});
    else
        Along(body.dye, {{0.42f, 0.82f, 0.05f, 0.04f},
                         {0.34f, 0.81f, 0.14f, 0.11f},
                         {0.14f, 0.80f, 0.165f, 0.125f},
                         {-0.06f, 0.74f, 0.09f, 0.08f}});
    Along(body.dye, {{-0.34f, 0.70f, 0.08f, 0.055f},
                     {-0.66f, 0.75f, 0.125f, 0.055f},
                     {-0.92f, 0.83f, 0.07f, 0.035f},
                     {-0.98f, 0.86f, 0.02f, 0.012f}});
    m.Ink(0x4a3a44, Surface::Satin);
    Along(m,
          {{0.00f, 0.77f, 0.05f, 0.03f},
           {-0.08f, 0.77f, 0.07f, 0.045f},
           {-0.36f, 0.77f, 0.09f, 0.045f},
           {-0.42f, 0.81f, 0.15f, 0.045f},
           {-0.74f, 0.84f, 0.13f, 0.040f},
           {-0.80f, 0.85f, 0.08f, 0.025f}},
          12, 0.4f);
    {
        std::vector<Ring> guard;
        // The same sweep about the back axle, but without the added 20 degrees: it starts 30
        // degrees ahead of the top and ends at 165, only 15 degrees above the level of the axle
        // behind.
        for (float a : {60.f, 95.f, 130.f, 165.f}) {
            const Vec3 d{0, std::sin(Rad(a)), std::cos(Rad(a))};
            guard.push_back(
                {Vec3{0, kRadius, kBack} + d * (kRadius + 0.05f), {0.075f, 0, 0}, d * 0.014f});
        }
        m.Ink(kDark, Surface::Satin).Loft(guard, 8, true, true);
    }

    // lamps
    const float lamp = electric ? 0.075f : 0.092f;
    bar.Ink(kSteel, Surface::Gloss)
        .Ball({0, 0.86f, kHead + 0.12f}, {lamp + 0.014f, lamp + 0.014f, 0.09f}, 12, 7);
    bar.Ink(0xfff8e0, Surface::Gloss).Ball({0, 0.86f, kHead + 0.155f}, {lamp, lamp, 0.065f}, 12, 6);
    // The lit lamp is a part of its own, hidden at first. Its ball is 0.004 wider than the dull
    // glass and 0.005 deeper, so it covers the glass when it is shown, with no surfaces fighting
    // for the same place.
    Node& head = v.Part("headLightMesh", {0, 0.86f - 0.92f, 0.155f}, "bikeSteer");
    head.hidden = true;
    head.plain.Ink(0xfff6cc, Surface::Lamp)
        .Ball({0}, {lamp + 0.004f, lamp + 0.004f, 0.070f}, 12, 6);
    m.Ink(0xb8322e, Surface::Gloss).Ball({0, 0.84f, -0.97f}, {0.06f, 0.032f, 0.025f}, 9, 5);
    // The same pair of dull and lit lamp at the tail. This ball is drawn about the part's own
    // origin, as no frame shifts it.
    Node& brake = v.Part("brakeLightMesh", {0, 0.84f, -0.97f - kBack}, "MainBody");
    brake.hidden = true;
    brake.plain.Ink(0xff3a2c, Surface::Lamp).Ball({0}, {0.064f, 0.036f, 0.030f}, 9, 5);

    if (police || electric) { // a fairing with a screen
        steer.dye.Ink(paint, Surface::Gloss);
        std::vector<Ring> shell;
        for (float y : {0.74f, 0.84f, 0.96f, 1.04f}) {
            // The sine swells the shell in the middle: the four heights give w = 0.167, 0.229,
            // 0.174 and 0.13. The cap at 1 stops the sine at zero; without it the top ring would
            // shrink to 0.093.
            const float t = (y - 0.74f) / 0.30f,
                        w = 0.13f + 0.10f * std::sin(kPi * std::min(t + 0.12f, 1.f));
            shell.push_back({{0, y, kHead + 0.10f - 0.05f * t},
                             {police ? w : w * 0.78f, 0, 0},
                             {0, 0, 0.055f}});
        }
        steer.dye.Loft(shell, 12, true, true);
        Skinning screen(4, 7);
        for (int r = 0; r < 4; ++r)
            for (int c = 0; c < 7; ++c) {
                // Columns run from -1 to 1 across, rows from 0 to 1 upwards. The width drops by 35
                // percent at the top; x * x bends the sides back by 0.09 and t leans the top back
                // by 0.16. On the police bike it rises from 1.02 to 1.36, on the electric one to
                // 1.20.
                const float x = (float(c) - 3) / 3, t = float(r) / 3,
                            w = (police ? 0.21f : 0.14f) * (1 - 0.35f * t * t);
                screen.At(r, c) = {x * w, 1.02f + (police ? 0.34f : 0.18f) * t,
                                   kHead + 0.10f - 0.09f * x * x - 0.16f * t};
            }
        screen.Draw([&](int, int) { return Skinning::Cell{&steer.clear, 0xbfe0ea}; });
        // The fairing brings a second glass further forward, with its front at kHead + 0.23. The
        // lit ball has to follow: 0.155 + 0.035 + 0.070 puts its front at 0.26, still ahead of the
        // glass.
        head.at.z += 0.035f;
        bar.Ink(0xfff8e0, Surface::Gloss)
            .Ball({0, 0.86f, kHead + 0.165f}, {lamp, lamp, 0.065f}, 12, 6);
    }
    if (police) {
        for (float s : kSides) {
            body.dye.Ink(paint, Surface::Gloss)
                .RoundBox({s * 0.25f - 0.10f, 0.44f, -1.02f}, {s * 0.25f + 0.10f, 0.76f, -0.60f},
                          0.05f);
            // The pannier's outer side is at 0.35, so the letters float 0.002 in front of it. The
            // yaw of 90 or -90 turns them outwards on either side.
            Words(v.Part(s < 0 ? "SignL" : "SignR", {s * 0.352f, 0.55f, -0.81f - kBack}, "MainBody",
                         {0, s * 90, 0}),
                  "POLICE", 0.095f, 0x262938, kWhite);
            // Lamps 0 and 1 sit on the fairing and turn with the steering; lamp 2, on the pole
            // below, belongs to the body. Each starts hidden over a slightly smaller dull one.
            Node& red = v.Part(s < 0 ? "SirenLamps[0]" : "SirenLamps[1]",
                               {s * 0.24f, 1.02f - 0.92f, 0.10f}, "bikeSteer");
            bar.Ink(0xb0302a, Surface::Gloss)
                .Ball({s * 0.24f, 1.02f, kHead + 0.10f}, {0.05f, 0.05f, 0.045f}, 9, 6);
            red.plain.Ink(0xff4a3c, Surface::Lamp).Ball({0}, {0.055f, 0.055f, 0.050f}, 9, 6);
            red.hidden = true;
        }
        m.Ink(kSteel, Surface::Gloss)
            .Rod({0, 0.86f, -0.90f}, {0, 1.28f, -0.92f}, 0.014f, 0.014f, 6);
        m.Ink(0xb0302a, Surface::Gloss).Ball({0, 1.32f, -0.92f}, {0.055f, 0.06f, 0.055f}, 10, 7);
        Node& top = v.Part("SirenLamps[2]", {0, 1.32f, -0.92f - kBack}, "MainBody");
        top.hidden = true;
        top.plain.Ink(0xff4a3c, Surface::Lamp).Ball({0}, {0.060f, 0.065f, 0.060f}, 10, 7);
        v.Part("SirenSound", {0, 1, kHead - kBack}, "MainBody");
    }
    if (electric) { // a bubble blaster under the lamp: the game's turret
        // Inside this part the barrel points to -z, and the yaw of 180 brings it round to the
        // front. Things placed in it must use the same sense, as m_FirePoint does with its z of
        // -0.28.
        Node& gun = v.Part("TurretHead", {0, 0.66f - 0.92f, 0.16f}, "bikeSteer",
                           {0, 180, 0}); // it fires along its back
        {
            // A lathed shape stands along y; the tilt lays it along -z. The block ends the tilt
            // before the ball on top is drawn in the part's own axes.
            Local forward(gun.plain, Tilt(-90));
            gun.plain.Ink(0xff9a3c, Surface::Gloss);
            // The profile widens to the muzzle at 0.25 and then turns back inside to 0.20, which
            // leaves the barrel open at the end. The fire point lies 0.03 beyond it.
            Lathe(gun.plain,
                  {{0.045f, -0.10f},
                   {0.050f, 0.10f},
                   {0.034f, 0.13f},
                   {0.034f, 0.20f},
                   {0.056f, 0.25f},
                   {0.040f, 0.25f},
                   {0.030f, 0.20f}},
                  10);
        }
        gun.plain.Ink(0x6ad0f0, Surface::Gloss)
            .Ball({0, 0.055f, 0.03f}, {0.042f, 0.042f, 0.06f}, 9, 6);
        v.Part("m_FirePoint", {0, 0, -0.28f}, "TurretHead");
    }

    // wheels on axles that move up and down
    v.Part("AxleFront", {0, kRadius - 0.92f, kFront - kHead}, "bikeSteer");
    // No z is needed, because MainBody already stands at kBack.
    v.Part("AxleBack", {0, kRadius, 0}, "MainBody");
    for (const char* w : {"wheelFront", "wheelBack"}) {
        // The sixth letter tells the two names apart, here and in the note below; a renamed wheel
        // must keep F for the front in that place.
        Node& n = v.Part(w, {0}, w[5] == 'F' ? "AxleFront" : "AxleBack");
        // Hoops lie flat about y; this sets them upright about x, and it holds for the spokes and
        // the hub as well, to the end of the round.
        Local upright(n.plain, Tilt(0, 0, 90));
        // Ring radius plus tube radius gives kRadius again, so the tyre just reaches the ground.
        // The rim reaches out to 0.205 and the tyre in to 0.19, so they overlap and leave no slit.
        Hoop(n.plain.Ink(kDark, Surface::Satin), kRadius - 0.055f, 0.055f, 20, 8);
        Hoop(n.plain.Ink(electric ? 0x6af0d0 : kSteel, Surface::Gloss), kRadius - 0.115f, 0.020f,
             20, 5);
        for (int i = 0; i < (police ? 6 : 5); ++i) {
            const float a = 2 * kPi * float(i) / (police ? 6 : 5);
            Beam(n.plain, {0}, Vec3{std::sin(a), 0, std::cos(a)} * (kRadius - 0.11f), 0.032f,
                 0.026f);
        }
        n.plain.Rod({0, -0.075f, 0}, {0, 0.075f, 0}, 0.035f, 0.035f, 8);
        n.Note("wheel", w[5] == 'F' ? "steer" : "drive");
    }

    // places, and where the rider's hands and feet go (wrists and ankles)
    const float seat = 0.815f;
    // Takes z in model coordinates and gives the place as seen from MainBody, so the seats lean
    // with the bike.
    auto saddle = [&](float z) { return Vec3{0, seat, z - kBack}; };
    // L and R differ only in z: L is the rear place, R the front one.
    v.Part("m_SitPosL", saddle(-0.56f), "MainBody");
    v.Part("m_SitPosR", saddle(-0.22f), "MainBody");
    v.Part("m_SitPosR_Girl", saddle(-0.20f), "MainBody");
    // Small riders sit nearer to the bar, on the end of the tank.
    v.Part("m_SitPosR_Child", saddle(0.00f) + Vec3{0, 0.03f, 0}, "MainBody");
    v.Part("m_SitPosR_CatButler", saddle(0.16f) + Vec3{0, 0.07f, 0}, "MainBody");
    // Has no parent named, unlike the seats, so it does not follow the lean of MainBody.
    v.Part("m_MountParent");
    v.Part("SitPosition", saddle(-0.58f) + Vec3{0, 0.06f, 0}, "MainBody"); // the pillion's
    // The wrist is about 0.03 above the grip and 0.09 behind it, and turns with the bar. The
    // ankles below are 0.10 above the pegs and stay with the body.
    v.Part("leftHand", {-0.32f, 0.985f - 0.92f, -0.21f}, "bikeSteer", {0, 90, 0});
    v.Part("rightHand", {0.32f, 0.985f - 0.92f, -0.21f}, "bikeSteer", {0, -90, 0});
    v.Part("leftFoot", {-0.22f, 0.375f, -0.05f - kBack}, "MainBody");
    v.Part("rightFoot", {0.22f, 0.375f, -0.05f - kBack}, "MainBody");
    v.Part("eventPoint", {0, 0.55f, kFront + kRadius + 0.05f});
    v.Part("crashSound", {0, 0.5f, 0.4f});
    // A petrol bike puffs twice from the end of its one silencer at x = 0.18; the electric one has
    // none, so its two puffs are set to the left and right of the middle.
    v.Part("shiftParticle1", {electric ? -0.06f : 0.18f, 0.36f, -0.95f - kBack}, "MainBody",
           {0, 180, 0});
    v.Part("shiftParticle2", {electric ? 0.06f : 0.18f, 0.36f, -0.95f - kBack}, "MainBody",
           {0, 180, 0});
    v.Part("cameraSwitchView[0]", {0, 1.5f, -0.3f});
    v.Part("DamageSmokeTrm", {0, 0.7f, kFront}); // not on the rider
    v.Part("DamageFireTrm", {0, 0.5f, kFront});
    // The solid box starts at y = 0.345, above the axles, so the lower part of the wheels is
    // outside it.
    v.Root().Solid({0.40f, 0.55f, 1.70f}, {0, 0.62f, 0});
    v.Part("Reach").Zone({2.0f, 2.6f, 3.0f}, {0, 0.3f, 0}); // below it, too: it may lie
    return v;
}

// All but the wheels leans with the rider, about the axle.
Model Segway() {
    // Axle height and wheel radius in one: the wheels are made with it, so they stand on y = 0,
    // and the body turns about it.
    constexpr float kAxle = 0.23f;
    Model v;
    Node& body = v.Part("MainBody", {0, kAxle, 0});
    for (Mesh* m : {&body.plain, &body.dye}) m->frame = Move({0, -kAxle, 0});
    Mesh& m = body.plain;
    Mesh& dye = body.dye;
    dye.Ink(0x5cc2b4, Surface::Gloss)
        .RoundBox({-0.24f, 0.15f, -0.20f}, {0.24f, 0.26f, 0.22f}, 0.05f);
    m.Ink(0x3a3e4c, Surface::Satin)
        .RoundBox({-0.20f, 0.255f, -0.16f}, {0.20f, 0.272f, 0.16f}, 0.012f);
    for (float s : kSides) {
        m.Ink(0x2c2f3a, Surface::Satin)
            .Rod({s * 0.22f, kAxle, 0}, {s * 0.32f, kAxle, 0}, 0.03f, 0.03f, 8);
        std::vector<Ring> guard;
        // 90 is straight up, so the guard covers from 20 degrees in front to 40 degrees above
        // level behind, 0.025 outside the wheel.
        for (float a : {20.f, 60.f, 100.f, 140.f}) {
            const Vec3 d{0, std::sin(Rad(a)), std::cos(Rad(a))};
            guard.push_back({Vec3{s * 0.31f, kAxle, 0} + d * 0.255f, {0.06f, 0, 0}, d * 0.012f});
        }
        dye.Loft(guard, 8, true, true);
        // The wheels hang outside MainBody and so stay put when it leans.
        Node& w = v.Part(s < 0 ? "WheelL" : "WheelR", {s * 0.31f, kAxle, 0});
        // Both wheels come from the same Tyre; the half turn on the left makes the pair mirror
        // each other, outer side out.
        w.plain.frame = Turn(s < 0 ? 180 : 0);
        w.plain.Add(Tyre(kAxle, 0.045f, 0xf5c542, 5));
    }
    m.Ink(0xc9ced8, Surface::Gloss);
    Pipe(m, {{0, 0.22f, 0.20f}, {0, 0.60f, 0.24f}, {0, 1.08f, 0.26f}}, 0.022f, 8, 4);
    m.Rod({-0.24f, 1.08f, 0.26f}, {0.24f, 1.08f, 0.26f}, 0.015f, 0.015f, 7);
    for (float s : kSides)
        m.Ink(0x2c2f3a).Rod({s * 0.15f, 1.08f, 0.26f}, {s * 0.27f, 1.08f, 0.26f}, 0.022f, 0.022f,
                            8);
    // Still in the colour of the platform, the last ink given to this mesh.
    dye.RoundBox({-0.06f, 1.04f, 0.22f}, {0.06f, 1.13f, 0.31f}, 0.03f);
    m.Ink(0xfff6cc, Surface::Lamp).Ball({0, 0.95f, 0.285f}, {0.035f, 0.035f, 0.03f}, 9, 6);
    // The top of the mat, 0.272, counted from the axle, so the rider's feet stay on it as the body
    // leans.
    v.Part("RidePoint", {0, 0.272f - kAxle, -0.02f}, "MainBody");
    v.Part("leftHand", {-0.21f, 1.115f - kAxle, 0.17f}, "MainBody", {0, 90, 0});
    v.Part("rightHand", {0.21f, 1.115f - kAxle, 0.17f}, "MainBody", {0, -90, 0});
    // Only the platform is solid, from 0.01 to 0.29; stem and bar are not. The zone reaches from
    // the ground to 1.6.
    v.Root().Solid({0.66f, 0.28f, 0.46f}, {0, 0.15f, 0}).Zone({2, 1.6f, 2}, {0, 0.8f, 0});
    return v;
}

} // namespace art
