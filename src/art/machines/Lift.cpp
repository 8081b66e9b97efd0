// The lift: a car 2 m wide and deep that looks along +z, and the doors of its landings. The game
// moves leaves and floor pointers along their parent's z, so they hang in nodes that are turned by
// 90 degrees.
#include "art/machines/Rides.h"

namespace art {

namespace {
constexpr Color kSteel = 0xcfd6e0, kDark = 0x3a3e4c, kWhite = 0xfdfbf5;

// Lamps as the game finds them: two arrows, and a pointer that slides 0.064 a floor along its local
// z.
void Lamps(Model& v, const std::string& parent, Vec3 at, float yaw, int floors) {
    Node& board = v.Part("Board", at, parent, {0, yaw, 0});
    board.plain.Ink(kDark, Surface::Satin)
        .RoundBox({-0.36f, -0.07f, -0.02f}, {0.36f, 0.07f, 0.01f}, 0.015f);
    for (int i = 0; i < floors; ++i)
        Words(board, std::to_string(i + 1), 0.045f, 0xfff0c0, kDark,
              Move({0.095f - 0.064f * float(i), 0.005f, 0.0125f}), 0.045f);
    for (bool up : {false, true}) {
        const float x = up ? 0.29f : 0.20f, s = up ? 1.f : -1.f;
        const Vec3 arrow[] = {
            {x + 0.032f, -0.026f * s, 0}, {x, 0.034f * s, 0}, {x - 0.032f, -0.026f * s, 0}};
        Node& lamp = v.Part(up ? "LightUp" : "LightDown", {0, 0, 0.014f}, "Board");
        lamp.hidden = true;
        std::vector<Vec3> o(std::begin(arrow), std::end(arrow));
        if (Cross(o[1] - o[0], o[2] - o[0]).z < 0) std::reverse(o.begin(), o.end());
        lamp.plain.Ink(0xffb84a, Surface::Lamp).Fan(o);
        for (Vec3& p : o) p.z = 0.012f;
        v["Board"].plain.Ink(0x6a6f80, Surface::Satin).Fan(o);
    }
    v.Part("Scale", {0.095f, -0.032f, 0.014f}, "Board", {0, -90, 0});
    Node& pointer = v.Part("LightFloor", {0}, "Scale");
    pointer.plain.Ink(0xff6a4a, Surface::Lamp)
        .RoundBox({-0.004f, -0.010f, -0.022f}, {0.004f, 0.010f, 0.022f}, 0.004f);
}

void DoorPair(Model& v, float z, float wide, Color c) {
    v.Part("Leaves", {0, 0, z}, {}, {0, -90, 0});
    for (float s : kSides) {
        Node& d = v.Part(s < 0 ? "DoorL" : "DoorR", {0, 0, -s * wide / 4}, "Leaves")
                      .Note("door", "slide z 0.53");
        d.plain.Ink(c, Surface::Gloss).Box({-0.025f, 0, -wide / 4}, {0.025f, 2.05f, wide / 4});
        d.plain.Ink(Darker(c, 0.15f), Surface::Gloss)
            .Box({-0.028f, 0.9f, -wide / 4 + 0.05f}, {0.028f, 0.96f, wide / 4 - 0.05f});
        d.Solid({0.05f, 2.05f, wide / 2}, {0, 1.02f, 0});
    }
    v.Moves("open .5\n  DoorL at 0 0 0 0  1 0 0 .53\n  DoorR at 0 0 0 0  1 0 0 -.53\n");
}
} // namespace

Model LiftCar() {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xb8a48a).Box({-1, -0.10f, -1}, {1, 0, 1});
    m.Ink(kSteel, Surface::Satin).Box({-1, 0, -1}, {-0.95f, 2.3f, 1}),
        m.Box({0.95f, 0, -1}, {1, 2.3f, 1}), m.Box({-0.95f, 0, -1}, {0.95f, 2.3f, -0.95f});
    m.Ink(kWhite).Box({-1, 2.3f, -1}, {1, 2.38f, 1});
    m.Ink(kSteel, Surface::Satin).Box({-0.95f, 0, 0.95f}, {-0.55f, 2.3f, 1}),
        m.Box({0.55f, 0, 0.95f}, {0.95f, 2.3f, 1}), m.Box({-0.55f, 2.05f, 0.95f}, {0.55f, 2.3f, 1});
    m.Ink(0xfff2d0, Surface::Lamp).RoundBox({-0.5f, 2.27f, -0.5f}, {0.5f, 2.305f, 0.5f}, 0.02f);
    m.Ink(0xa87a4a, Surface::Gloss);
    for (float s : kSides)
        m.Rod({s * 0.90f, 0.9f, -0.85f}, {s * 0.90f, 0.9f, 0.6f}, 0.025f, 0.025f, 7);
    m.Rod({-0.85f, 0.9f, -0.90f}, {0.85f, 0.9f, -0.90f}, 0.025f, 0.025f, 7);
    m.Ink(0xbfe0ea, Surface::Gloss).Box({-0.85f, 1.05f, -0.948f}, {0.85f, 2.1f, -0.935f});
    m.Ink(kDark, Surface::Satin).RoundBox({0.90f, 0.95f, 0.62f}, {0.955f, 1.55f, 0.88f}, 0.02f);
    for (int i = 0; i < 8; ++i)
        m.Ink(0xfff6dc, Surface::Gloss)
            .Rod({0.905f, 1.06f + 0.12f * float(i / 2), i % 2 ? 0.80f : 0.70f},
                 {0.885f, 1.06f + 0.12f * float(i / 2), i % 2 ? 0.80f : 0.70f}, 0.030f, 0.030f, 9);
    DoorPair(v, 0.90f, 1.10f, kSteel);
    Lamps(v, "", {0, 2.18f, 0.94f}, 180, 4);
    v.Root()
        .Solid({2, 0.1f, 2}, {0, -0.05f, 0})
        .Solid({0.05f, 2.3f, 2}, {-0.97f, 1.15f, 0})
        .Solid({0.05f, 2.3f, 2}, {0.97f, 1.15f, 0})
        .Solid({2, 2.3f, 0.05f}, {0, 1.15f, -0.97f});
    v.Root().Zone({1.8f, 2.0f, 1.7f}, {0, 1.0f, 0}).Note("component", "EV");
    return v;
}

Model LiftDoor(int floor) {
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xe6dcc8).Box({-1.3f, 0, -0.16f}, {-0.55f, 2.7f, 0}),
        m.Box({0.55f, 0, -0.16f}, {1.3f, 2.7f, 0}),
        m.Box({-0.55f, 2.05f, -0.16f}, {0.55f, 2.7f, 0});
    m.Ink(0xb9c1ce, Surface::Gloss);
    for (float s : kSides)
        m.RoundBox({s * 0.60f - 0.05f, 0, -0.02f}, {s * 0.60f + 0.05f, 2.10f, 0.04f}, 0.015f);
    m.RoundBox({-0.65f, 2.05f, -0.02f}, {0.65f, 2.15f, 0.04f}, 0.015f);
    m.Ink(kDark, Surface::Satin).RoundBox({0.82f, 0.98f, -0.01f}, {0.98f, 1.26f, 0.03f}, 0.02f);
    m.Ink(0xffd98a, Surface::Gloss)
        .Rod({0.90f, 1.12f, 0.02f}, {0.90f, 1.12f, 0.05f}, 0.035f, 0.035f, 12);
    DoorPair(v, -0.10f, 1.10f, 0xa8c4dc);
    Lamps(v, "", {0, 2.32f, 0.02f}, 0, 4);
    Words(v.Part("Number", {-0.92f, 1.9f, 0.006f}), std::to_string(floor) + "F", 0.26f, 0x4a5a78,
          0xe6dcc8);
    v.Part("EVtrm", {0, 0, -1.20f}); // where the car stops
    v.Part("EVfloorUpdateTrigger", {0, 1.0f, -1.20f}).Zone({0.4f, 0.4f, 0.4f}, {0});
    v.Root().Zone({1.6f, 2.0f, 1.4f}, {0, 1.0f, 0.75f}).Note("component", "EVdoor");
    return v;
}

} // namespace art
