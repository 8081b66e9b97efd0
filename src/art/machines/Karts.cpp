// A go-kart: a frame of tubes, four fat tyres and a seat.
#include "art/machines/Cars.h"

namespace art {

Model GoKart() {
    // kWheel is both the radius of the tyres and the height of the axles, so the tyres just touch
    // y = 0. kSeat is the top of the cushion and also the height of the driver's nodes, so raising
    // it lifts both.
    constexpr float kWheel = 0.15f, kFront = 0.62f, kBack = -0.55f, kWide = 0.52f, kSeat = 0.17f;
    Model v;
    Node& body = v.Part("Body");
    Mesh &m = body.plain, &dye = body.dye;
    m.Ink(0x3a3e4c, Surface::Satin)
        .RoundBox({-0.34f, 0.07f, -0.74f}, {0.34f, 0.10f, 0.86f}, 0.012f);
    for (const float z : {kFront, kBack})
        m.Ink(0xc9ced8, Surface::Gloss)
            .Rod({-kWide, kWheel, z}, {kWide, kWheel, z}, 0.02f, 0.02f, 8);
    dye.Ink(0xf2685c, Surface::Gloss)
        .RoundBox({-0.30f, 0.10f, 0.66f}, {0.30f, 0.30f, 1.00f}, 0.06f); // nose
    // These boxes run from z -0.30 to 0.36 and so fit between the tyres, which end at -0.40 and
    // begin at 0.47.
    for (const float s : kSides)
        dye.RoundBox({s * 0.50f - 0.10f, 0.08f, -0.30f}, {s * 0.50f + 0.10f, 0.26f, 0.36f}, 0.06f);
    m.Ink(0x30323c, Surface::Satin).RoundBox({-0.22f, 0.10f, -0.32f}, {0.22f, kSeat, 0.12f}, 0.03f);
    {
        Local back(m, Move({0, 0.12f, -0.35f}) * Tilt(-20));
        m.RoundBox({-0.22f, 0, -0.09f}, {0.22f, 0.46f, 0}, 0.04f);
    }
    m.Ink(0xc9ced8, Surface::Gloss)
        .RoundBox({-0.26f, 0.10f, -0.74f}, {0.26f, 0.34f, -0.50f}, 0.04f);
    for (const float z : {kFront, kBack})
        for (const float s : kSides) {
            Node& wheel = v.Part(std::string("Wheel") + (z > 0 ? "F" : "B") + (s < 0 ? "L" : "R"),
                                 {s * kWide, kWheel, z});
            // One tyre model serves both sides: the half turn on the left makes the same face look
            // outwards.
            wheel.plain.frame = Turn(s < 0 ? 180 : 0);
            wheel.plain.Add(Tyre(kWheel, 0.16f, 0xf5c542, 5));
        }
    // The column lies along this node's own y axis, so it stays in place when the node turns about
    // that axis.
    Node& wheel = v.Part("SteeringWheel", {0, 0.56f, 0.19f}, {}, {-50, 0, 0});
    Hoop(wheel.plain.Ink(0x2f323e, Surface::Satin), 0.14f, 0.014f, 16, 5);
    wheel.plain.Rod({0, -0.48f, 0}, {0, 0, 0}, 0.014f, 0.02f, 6);
    v.Part("BrakeLamp")
        .plain.Ink(0xff4a3a, Surface::Lamp)
        .RoundBox({-0.16f, 0.24f, -0.76f}, {0.16f, 0.30f, -0.735f}, 0.01f);
    constexpr Vec3 kDriver{0, kSeat, -0.14f};
    v.Part("m_SitPosR", kDriver);
    v.Part("m_SitPosR_Girl", kDriver + Vec3{0, 0, 0.02f});
    SmallDriversSeat(v, "m_SitPosR_Child", kDriver, {0, 0.05f, 0.18f});
    SmallDriversSeat(v, "m_SitPosR_CatButler", kDriver, {0, 0.08f, 0.19f});
    for (const float s : kSides) // ankles
        v.Part(s < 0 ? "leftFoot" : "rightFoot", {s * 0.11f, 0.20f, 0.50f});
    v.Part("m_MountParent");
    // Spans z -0.76 to 1.00, from brake lamp to nose, but ends at y 0.34, so the backrest and the
    // steering wheel stand out above it.
    body.Solid({1.2f, 0.24f, 1.76f}, {0, 0.22f, 0.12f});
    v.Part("Reach").Zone({2.6f, 1.8f, 3}, {0, 0.9f, 0});
    return v;
}

} // namespace art
