// The lift: a car for a shaft 2.8 m wide and deep that looks along +z, and the doors of its
// landings. The game moves leaves and floor pointers along their parent's z, so they hang in nodes
// that are turned by 90 degrees.
#include "art/machines/Rides.h"

namespace art {

namespace {
constexpr Color kSteel = 0xcfd6e0, kDark = 0x3a3e4c, kWhite = 0xfdfbf5, kWood = 0xc8935c;
constexpr int kRoof = 21;

// Lamps as the game finds them: two arrows, and a pointer that slides 0.064 a floor along its local
// z.
void Lamps(Model& v, Vec3 at, float yaw) {
    constexpr float first = 0.52f;
    Node& board = v.Part("Board", at, {}, {0, yaw, 0});
    board.plain.Ink(kDark, Surface::Satin)
        .RoundBox({-0.84f, -0.085f, -0.02f}, {0.84f, 0.085f, 0.01f}, 0.015f);
    for (int floor = 1; floor <= kRoof; ++floor) {
        // Floor 1 is at x 0.52 and floor 21 at 0.52 - 1.28 = -0.76, still on the board. The step
        // has to match the pointer's 0.064 a floor, or the pointer misses the ticks.
        const float x = first - 0.064f * float(floor - 1);
        board.plain.Ink(0x8a90a4).Box({x - 0.005f, -0.055f, 0}, {x + 0.005f, -0.03f, 0.012f});
        if (floor % 5 == 1)
            Words(board, std::to_string(floor), 0.085f, 0xfff0c0, kDark,
                  Move({x, -0.012f, 0.0125f}));
    }
    for (bool up : {false, true}) {
        const float x = up ? 0.76f : 0.65f, s = up ? 1.f : -1.f;
        const Vec3 arrow[] = {
            {x + 0.05f, -0.045f * s, 0}, {x, 0.05f * s, 0}, {x - 0.05f, -0.045f * s, 0}};
        Node& lamp = v.Part(up ? "LightUp" : "LightDown", {0, 0, 0.014f}, "Board");
        lamp.hidden = true;
        std::vector<Vec3> o(std::begin(arrow), std::end(arrow));
        // The fan must run counter-clockwise to face +z. With s = 1 the cross product is +0.0095
        // and the order stands; with s = -1 it is -0.0095 and the order is turned round.
        if (Cross(o[1] - o[0], o[2] - o[0]).z < 0) std::reverse(o.begin(), o.end());
        lamp.plain.Ink(0xffb84a, Surface::Lamp).Fan(o);
        // The unlit arrow reuses the outline on the board itself, 0.002 behind the lamp, so the
        // lamp covers it once it is shown.
        for (Vec3& p : o) p.z = 0.012f;
        v["Board"].plain.Ink(0x6a6f80, Surface::Satin).Fan(o);
    }
    // Turned by -90 degrees, local +z points along the board's -x, the way the floors count up. A
    // pointer at z 0.32 stands at x 0.20, the tick of floor 6.
    v.Part("Scale", {first, -0.043f, 0.014f}, "Board", {0, -90, 0});
    Node& pointer = v.Part("LightFloor", {0}, "Scale");
    pointer.plain.Ink(0xff6a4a, Surface::Lamp)
        .RoundBox({-0.004f, -0.02f, -0.028f}, {0.004f, 0.02f, 0.028f}, 0.004f);
}

void DoorPair(Model& v, float z, Color c) {
    // Half the width of one leaf, as two leaves share the doorway.
    constexpr float half = kLiftDoorway / 4;
    v.Part("Leaves", {0, 0, z}, {}, {0, -90, 0});
    for (float s : kSides) {
        // Local z runs along -x here, hence the minus sign: DoorL, with s = -1, sits at z = half
        // and so at x = -half.
        Node& d = v.Part(s < 0 ? "DoorL" : "DoorR", {0, 0, -s * half}, "Leaves");
        d.plain.Ink(c, Surface::Satin)
            .Box({-0.02f, 0, 0.003f - half}, {0.02f, 2.1f, half - 0.003f});
        d.plain.Ink(Darker(c, 0.15f), Surface::Satin)
            .Box({-0.023f, 0.9f, 0.05f - half}, {0.023f, 0.96f, half - 0.05f});
        // Covers the full width of the leaf, so closed leaves leave no gap for collisions,
        // although 6 mm can be seen between them.
        d.Solid({0.05f, 2.1f, 2 * half}, {0, 1.05f, 0});
    }
}

// Each coordinate of lo must be below that of hi, since the size of the solid is their difference.
void Wall(Node& n, Vec3 lo, Vec3 hi, Color c) {
    n.plain.Ink(c, Surface::Satin).Box(lo, hi);
    n.Solid(hi - lo, (lo + hi) * 0.5f);
}

void Buttons(Node& n, Vec3 at) {
    n.plain.Ink(kDark, Surface::Satin)
        .RoundBox(at - Vec3{0.13f, 0.3f, 0.02f}, at + Vec3{0.13f, 0.3f, 0.02f}, 0.02f);
    for (int i = 0; i < 4; ++i) {
        // Centres the four buttons on the panel, at -0.195, -0.065, 0.065 and 0.195 from its
        // middle. They stick out towards -z, into the car.
        const Vec3 button = at + Vec3{0, 0.13f * (float(i) - 1.5f), 0};
        n.plain.Ink(0xfff0c0, Surface::Lamp)
            .Rod(button, button - Vec3{0, 0, 0.03f}, 0.035f, 0.035f, 10);
    }
}
} // namespace

Model LiftCar() {
    // The front wall is 0.06 thick and so ends 0.03 before the middle of the leaves. Their strips
    // reach out 0.023, which leaves 7 mm for sliding.
    constexpr float out = 1.26f, in = 1.2f, front = kLiftCarLeaves - 0.09f, high = 2.45f,
                    door = kLiftDoorway / 2;
    Model v;
    Node& car = v.Root();
    Wall(car, {-out, -0.2f, -out}, {out, 0, out}, 0x9a6a5a);
    Wall(car, {-out, high, -out}, {out, high + 0.08f, out}, kWhite);
    Wall(car, {-in, 0, -out}, {in, high, -in}, 0xf2e6d0);
    Wall(car, {-door, 2.1f, front}, {door, high, front + 0.06f}, kSteel);
    Mesh& m = car.plain;
    for (float s : kSides) {
        // Puts mirrored bounds back in order for Wall: with s = -1, 1.2 and 1.26 become -1.26 and
        // -1.2. The braces matter, as minmax of a list returns values, while minmax of two
        // arguments would return references to temporaries.
        const auto span = [s](float a, float b) { return std::minmax({s * a, s * b}); };
        const auto [x0, x1] = span(in, out);
        const auto [d0, d1] = span(door, in);
        const auto [p0, p1] = span(in - 0.015f, in);
        Wall(car, {x0, 0, -out}, {x1, high, out}, 0xf2e6d0);
        Wall(car, {d0, 0, front}, {d1, high, front + 0.06f}, kSteel);
        m.Ink(kWood, Surface::Satin).Box({p0, 0, -in}, {p1, 0.85f, front});
        m.Ink(0xd9b45a, Surface::Gloss)
            .Rod({s * 1.13f, 0.92f, -1.1f}, {s * 1.13f, 0.92f, 0.9f}, 0.025f, 0.025f, 7);
    }
    // Takes the ink of the side rails from the end of the loop, so it has to come before the next
    // Ink.
    m.Rod({-1.13f, 0.92f, -1.1f}, {1.13f, 0.92f, -1.1f}, 0.025f, 0.025f, 7);
    m.Ink(kWood, Surface::Satin).Box({-in, 0, -in}, {in, 0.85f, 0.015f - in});
    m.Box({-0.86f, 1.04f, -in}, {0.86f, 2.16f, 0.01f - in});
    m.Ink(0xbfe0ea, Surface::Gloss).Box({-0.8f, 1.1f, -in}, {0.8f, 2.1f, 0.015f - in});
    m.Ink(0xd8b890).Box({-0.9f, 0, -0.9f}, {0.9f, 0.008f, 0.85f});
    m.Ink(0xfff2d0, Surface::Lamp)
        .RoundBox({-0.6f, high - 0.03f, -0.6f}, {0.6f, high + 0.01f, 0.6f}, 0.02f);
    Buttons(car, {-0.94f, 1.25f, front});
    DoorPair(v, kLiftCarLeaves, kSteel);
    // The half turn makes the board face into the car; its back sinks 5 mm into the wall above the
    // door.
    Lamps(v, {0, 2.26f, front - 0.015f}, 180);
    car.Zone({2 * in, 2.3f, in + front}, {0, 1.15f, (front - in) / 2}).Note("component", "EV");
    return v;
}

// For the hole in the shaft's wall, whose outside is at z = 0.
Model LiftDoor(int floor) {
    constexpr float shaft = 1.4f, side = kLiftDoorway / 2 + 0.04f;
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(0xb9c1ce, Surface::Gloss);
    for (float s : kSides)
        m.RoundBox({s * side - 0.05f, 0, -0.02f}, {s * side + 0.05f, 2.1f, 0.04f}, 0.015f);
    m.RoundBox({-side - 0.05f, 2.08f, -0.02f}, {side + 0.05f, 2.18f, 0.04f}, 0.015f);
    // The sill ends 5 mm short of the car's floor, whose edge is at -1.4 + 1.26 = -0.14 when the
    // car stands at EVtrm.
    m.Box({-side, -0.1f, -0.135f}, {side, 0.006f, 0.04f});
    m.Ink(kDark, Surface::Satin).RoundBox({-1.1f, 0.98f, -0.01f}, {-0.94f, 1.26f, 0.03f}, 0.02f);
    m.Ink(0xffd98a, Surface::Lamp)
        .Rod({-1.02f, 1.12f, 0.02f}, {-1.02f, 1.12f, 0.05f}, 0.035f, 0.035f, 12);
    // Subtracting shaft turns a z measured from the middle of the car into one measured from the
    // landing's wall.
    DoorPair(v, kLiftLandingLeaves - shaft, 0xa8c4dc);
    Lamps(v, {0, 2.34f, 0.02f}, 0);
    Node& plate = v.Part("Number", {1.08f, 1.75f, 0.02f});
    plate.plain.Ink(kDark, Surface::Satin)
        .RoundBox({-0.24f, -0.16f, -0.03f}, {0.24f, 0.16f, -0.003f}, 0.01f);
    Words(plate, std::to_string(floor) + "F", 0.22f, 0xfff0c0, kDark, Move({0, -0.11f, 0}));
    v.Part("EVtrm", {0, 0, -shaft}); // where the car stops
    // Reaches from z 0.05 to 1.6, so it begins just in front of the door frame.
    v.Root().Zone({2.6f, 2, 1.55f}, {0, 1, 0.825f}).Note("component", "EVdoor");
    return v;
}

} // namespace art
