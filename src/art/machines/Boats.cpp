/*
 * Builds three boats whose fixed shapes are all drawn into one part, Float, so that a single
 * bobbing motion carries hull, seats and moving parts together. Pedals, screw and oars are
 * children of Float with motions of their own, added as text after the shared bob. Heights count
 * from the water line at y = 0, so the first rows of a hull are under water. Painted surfaces go
 * into the dye mesh and the rest into plain or clear. Seats also hang on Float, and the first one
 * given doubles as SitPosition.
 */
#include "art/machines/Boats.h"

#include "art/machines/Rides.h"

#include <array>

namespace art {

namespace {
constexpr Color kWhite = 0xfdfbf5, kWood = 0xc8935c, kSteel = 0xc9ced8;
// Each key is a time and three values. Pitch swings twice between 1 and -1 while roll goes over
// and back once, so the rocking does not look like a plain seesaw. The text ends with a line
// break: indented lines added after it join this motion, an unindented one starts another.
constexpr const char* kBob = "bob 3.6 loop\n  Float at 0 0 0 0  .5 0 .05 0\n  Float turn 0 1 0 1.5 "
                             " .25 -1 0 0  .5 1 0 -1.5  .75 -1 0 0\n";

// Numbers the seats in the order given. The list must not be empty, since its first place is read
// again for SitPosition.
void Seats(Model& v, std::initializer_list<Vec3> places) {
    int i = 0;
    for (Vec3 p : places) v.Part("SitPoints[" + std::to_string(i++) + "]", p, "Float");
    v.Part("SitPosition", *places.begin(), "Float");
}
} // namespace

Model SwanBoat() { // the water line is y = 0
    // The bench is kLegs above the deck, and box, back and seats are all worked out from it, so a
    // change of the deck height carries them along.
    constexpr float Deck = 0.06f, Bench = Deck + kLegs;
    Model v;
    Mesh& m = v.Part("Float").plain;
    m.Ink(kWhite, Surface::Gloss);
    Hollow(m,
           {{-0.30f, 0.50f, 0.90f, 0, 0.2f},
            {-0.10f, 0.74f, 1.22f, 0, 0.25f},
            {0.20f, 0.84f, 1.36f, 0, 0.25f},
            {0.64f, 0.80f, 1.34f, -0.02f, 0.25f}},
           24, 0.06f, 0xdfe9f2);
    const Ring deck[] = {FlatRing({0, Deck - 0.03f, 0}, 0.76f, 1.26f, 0, 0.25f),
                         FlatRing({0, Deck, 0}, 0.76f, 1.26f, 0, 0.25f)};
    m.Ink(0xdfe9f2, Surface::Satin).Loft(deck, 24, false, true); // or water would show in it
    for (float s : kSides) {                                     // wings lie along the sides
        std::vector<Ring> wing;
        // Each row is z, y and half height, from front to back. Only the first row names
        // std::array; the bare braces after it have no type of their own. The x below is 0.86 at z
        // = -0.1 and falls to 0.69 at z = -1.42, so the wing bends in with the hull.
        for (auto [z, y, h] : {std::array{0.75f, 0.36f, 0.06f},
                               {0.45f, 0.44f, 0.25f},
                               {0.0f, 0.50f, 0.32f},
                               {-0.6f, 0.58f, 0.26f},
                               {-1.15f, 0.72f, 0.12f},
                               {-1.42f, 0.84f, 0.02f}})
            wing.push_back({{s * (0.86f - 0.10f * std::abs(z + 0.1f) * std::abs(z + 0.1f)), y, z},
                            {0.055f, 0, 0},
                            {0, h, 0}});
        m.Ink(0xf4f6fb, Surface::Gloss).Loft(wing, 10, true, true);
    }
    m.Ink(kWhite, Surface::Gloss);
    std::vector<Ring> neck; // from the deck up, forward, and the head looking ahead
    const Vec3 line[] = {{0, 0, 1.0f},      {0, 0.30f, 1.05f}, {0, 0.62f, 1.30f}, {0, 0.98f, 1.26f},
                         {0, 1.32f, 1.06f}, {0, 1.62f, 1.04f}, {0, 1.78f, 1.18f}};
    const float width[] = {0.24f, 0.26f, 0.18f, 0.13f, 0.115f, 0.115f, 0.12f};
    // One ring for each point of the line; line and width must both keep seven entries.
    for (int i = 0; i < 7; ++i) {
        // The direction comes from the neighbours on both sides; at the two ends the clamped index
        // leaves one neighbour and the point itself. The line has no x, so the cross product with
        // the x axis has length 1 and sets each ring square to the neck instead of flat, which
        // keeps the bends from pinching.
        const Vec3 d = Normalize(line[std::min(i + 1, 6)] - line[std::max(i - 1, 0)]);
        neck.push_back({line[i], {width[i], 0, 0}, Cross(d, Vec3{1, 0, 0}) * width[i]});
    }
    m.Loft(neck, 12, true, true);
    m.Ball({0, 1.82f, 1.20f}, {0.165f, 0.155f, 0.185f}, 14, 9);
    std::vector<Ring> bill{{{0, 1.80f, 1.34f}, {0.085f, 0, 0}, {0, 0.062f, 0}},
                           {{0, 1.77f, 1.48f}, {0.070f, 0, 0}, {0, 0.036f, 0}},
                           {{0, 1.75f, 1.60f}, {0.045f, 0, 0}, {0, 0.018f, 0}}};
    m.Ink(0xff9a3c, Surface::Gloss).Loft(bill, 10, true, true);
    m.Ink(0x2f323e, Surface::Gloss).Ball({0, 1.85f, 1.36f}, {0.045f, 0.03f, 0.03f}, 8, 5);
    Eyes(m, {0, 1.87f, 1.30f}, 0.105f, 0.042f, 0x2f323e);
    m.Ink(0xffb8c8, Surface::Satin);
    for (float s : kSides) m.Ball({s * 0.135f, 1.79f, 1.30f}, {0.02f, 0.028f, 0.034f}, 7, 4);
    { // a tail, a bench for two, pedals, a little crown
        std::vector<Ring> tail{{{0, 0.48f, -1.20f}, {0.34f, 0, 0}, {0, 0.12f, 0}},
                               {{0, 0.66f, -1.50f}, {0.24f, 0, 0}, {0, 0.08f, 0}},
                               {{0, 0.92f, -1.68f}, {0.03f, 0, 0}, {0, 0.02f, 0}}};
        m.Ink(kWhite, Surface::Gloss).Loft(tail, 12, true, true);
        m.Ink(0x8fc9f0, Surface::Satin)
            .RoundBox({-0.66f, Deck, -0.62f}, {0.66f, Bench, -0.19f}, 0.05f);
        m.RoundBox({-0.66f, Bench - 0.05f, -0.78f}, {0.66f, Bench + 0.54f, -0.62f}, 0.06f);
        for (float s : kSides) {
            Node& p =
                v.Part(s < 0 ? "PedalL" : "PedalR", {s * 0.32f, Deck + 0.12f, 0.42f}, "Float");
            p.plain.Ink(kSteel, Surface::Gloss).Rod({-0.16f, 0, 0}, {0.16f, 0, 0}, 0.02f, 0.02f, 6);
            // The two pedals sit on opposite sides of the shaft, 0.09 up and 0.09 down, like
            // cranks half a turn apart. The comma holds box and rod in one statement; with a
            // semicolon the rod would drop out of the loop.
            for (float e : kSides)
                p.plain.Ink(0x3a3e4c).Box({e * 0.10f - 0.05f, e * 0.09f - 0.015f, -0.05f},
                                          {e * 0.10f + 0.05f, e * 0.09f + 0.015f, 0.05f}),
                    p.plain.Rod({e * 0.10f, 0, 0}, {e * 0.10f, e * 0.09f, 0}, 0.012f, 0.012f, 5);
        }
        m.Ink(0xf5c542, Surface::Gloss);
        // The crown's foot is 0.02 below the top of the head, at 1.975, so it sits in the feathers
        // and does not hover. Its five balls are 72 degrees apart.
        Local top(m, Move({0, 1.955f, 1.17f}) * Tilt(-8));
        Lathe(m, {{0.075f, 0}, {0.085f, 0.05f}, {0.078f, 0.05f}, {0.070f, 0}}, 10);
        for (int i = 0; i < 5; ++i)
            m.Ball({0.082f * std::sin(2 * kPi * float(i) / 5), 0.065f,
                    0.082f * std::cos(2 * kPi * float(i) / 5)},
                   {0.018f, 0.022f, 0.018f}, 6, 4);
    }
    Seats(v, {{-0.32f, Bench, -0.38f}, {0.32f, Bench, -0.38f}});
    // From -0.30, the bottom of the hull, to 0.50; neck and tail are not solid.
    v["Float"].Solid({1.6f, 0.8f, 2.7f}, {0, 0.10f, 0});
    // Full turns of 360 end in the pose they began with, so the loop shows no jump. Left and right
    // turn alike, as each pedal part already has its two opposite cranks.
    v.Moves(std::string(kBob) +
            "  PedalL turn 0 0 0 0  1 360 0 0\n  PedalR turn 0 0 0 0  1 360 0 0\n");
    return v;
}

Model FishingBoat(Color paint) {
    Model v;
    Mesh& m = v.Part("Float").plain;
    Mesh& dye = v["Float"].dye;
    dye.Ink(paint, Surface::Gloss);
    // The inside goes to the plain mesh through the last argument, so only the outside belongs to
    // the painted mesh.
    Hollow(dye,
           {{-0.45f, 0.40f, 2.2f, 0.1f, 0.1f},
            {-0.10f, 0.86f, 2.9f, 0, 0.05f},
            {0.35f, 1.05f, 3.3f, 0.1f, 0},
            {0.80f, 1.12f, 3.6f, 0.25f, 0}},
           26, 0.08f, 0xd8dfe6, &m);
    m.Ink(kWhite, Surface::Gloss);
    std::vector<Vec3> rail;
    // The rail follows the top row of the hull, an ellipse about z = 0.25, just inside its half
    // sizes of 1.12 and 3.6. If that row changes, these numbers must follow.
    for (int i = 0; i < 26; ++i) {
        const float a = 2 * kPi * (float(i) + 0.5f) / 26;
        rail.push_back({1.10f * std::cos(a), 0.82f, 0.25f + 3.56f * std::sin(a)});
    }
    m.Tube(rail, 0.055f, 6, -1, true);
    std::vector<Vec2> deck;
    for (int i = 0; i < 24; ++i)
        deck.push_back({0.93f * std::cos(2 * kPi * float(i) / 24),
                        0.05f + 3.0f * std::sin(2 * kPi * float(i) / 24)});
    Plate(m.Ink(0xc9a878), deck, 0.16f, 0.21f);
    m.Ink(kWhite, Surface::Satin).RoundBox({-0.62f, 0.20f, -1.15f}, {0.62f, 1.15f, 0.35f}, 0.06f);
    for (float s : kSides)
        for (float z : {-1.06f, 0.26f})
            m.Rod({s * 0.54f, 1.10f, z}, {s * 0.54f, 1.86f, z}, 0.04f, 0.04f, 6, false);
    v["Float"].clear.Ink(0xbfe0ea).Box({-0.55f, 1.14f, -1.07f}, {0.55f, 1.84f, 0.27f},
                                       kNoTop | kNoBottom);
    dye.Ink(paint, Surface::Gloss).RoundBox({-0.74f, 1.82f, -1.28f}, {0.74f, 1.95f, 0.50f}, 0.05f);
    m.Ink(kSteel, Surface::Gloss).Rod({0, 1.92f, -0.2f}, {0, 3.3f, -0.2f}, 0.035f, 0.02f, 7);
    m.Rod({0, 2.9f, -0.2f}, {0, 2.4f, 2.2f}, 0.02f, 0.015f, 6);
    m.Ink(0xfff2c0, Surface::Lamp);
    // The lamps follow the stay drawn above, which falls by 0.5 over 2.4, or about 0.21 for each
    // unit of z. At z = 0.4 the stay is at 2.775 and the lamp at 2.624; at z = 2.2 it is 2.40
    // against 2.246, so they hang evenly, 0.15 below.
    for (float z : {0.4f, 1.0f, 1.6f, 2.2f})
        m.Ball({0, 2.85f - 0.21f * (z + 0.2f) - 0.10f, z}, {0.09f, 0.09f, 0.09f}, 9,
               6); // squid lamps
    m.Ink(0xff7a3a, Surface::Gloss);
    for (float s : kSides) {
        Local hang(m, Move({s * 1.12f, 0.45f, -0.6f}) * Tilt(0, 0, 90));
        Hoop(m, 0.17f, 0.05f, 14, 6);
    }
    m.Ink(0x5a9ad0).RoundBox({-0.45f, 0.22f, 1.1f}, {0.05f, 0.52f, 1.6f}, 0.03f); // fish boxes
    m.Ink(0xf2b84a).RoundBox({0.0f, 0.22f, 0.8f}, {0.5f, 0.50f, 1.25f}, 0.03f);
    m.Ink(0x3a3e4c, Surface::Gloss).RoundBox({-0.16f, 0.5f, -3.55f}, {0.16f, 1.05f, -3.25f}, 0.05f);
    m.Rod({0, 0.6f, -3.42f}, {0, -0.45f, -3.42f}, 0.05f, 0.04f, 7);
    Node& screw = v.Part("Screw", {0, -0.40f, -3.5f}, "Float");
    // Blades 120 degrees apart. Each reaches from -0.01 to 0.21 along its own x, so they meet in
    // the middle and need no hub.
    for (int i = 0; i < 3; ++i) {
        Local blade(screw.plain, Tilt(0, 0, 120.f * float(i)));
        screw.plain.Ink(0xd9a441, Surface::Gloss).Ball({0.10f, 0, 0}, {0.11f, 0.05f, 0.015f}, 7, 4);
    }
    // The first place, behind the cabin near the engine, is also SitPosition; the order matters.
    Seats(v, {{0, 0.66f, -1.75f}, {0.45f, 0.66f, 1.9f}});
    // Hull and cabin as two boxes that meet at 0.80: the hull from -0.40 up to there, the cabin on
    // to 1.95, the top of its roof.
    v["Float"]
        .Solid({2.1f, 1.2f, 6.6f}, {0, 0.20f, 0.2f})
        .Solid({1.24f, 1.15f, 1.5f}, {0, 1.375f, -0.4f});
    // 1080 is three whole turns, so the screw also ends as it began.
    v.Moves(std::string(kBob) + "  Screw turn 0 0 0 0  1 0 0 1080\n");
    return v;
}

Model RowingBoat() {
    Model v;
    Mesh& m = v.Part("Float").plain;
    v["Float"].dye.Ink(0x6fb2ea, Surface::Gloss);
    Hollow(v["Float"].dye,
           {{-0.22f, 0.34f, 1.1f, 0, 0.1f},
            {0.0f, 0.56f, 1.50f, 0, 0.05f},
            {0.38f, 0.66f, 1.72f, 0, 0}},
           22, 0.05f, kWood, &v["Float"].plain);
    m.Ink(0xe8c593, Surface::Satin);
    // The end benches are narrower, since the hull tapers: 0.52 - 0.095 = 0.425 to each side at z
    // = 0.95. The seats below use their top, 0.23.
    for (float z : {-0.95f, 0.0f, 0.95f})
        m.RoundBox({-0.52f + 0.10f * std::abs(z), 0.18f, z - 0.14f},
                   {0.52f - 0.10f * std::abs(z), 0.23f, z + 0.14f}, 0.015f);
    for (float s : kSides) {
        // The part's origin is the rowlock, where the oar swings. The rod passes almost through
        // it, with 0.45 inboard and the blade outside.
        Node& oar = v.Part(s < 0 ? "OarL" : "OarR", {s * 0.64f, 0.40f, 0.30f}, "Float");
        oar.plain.Ink(0xe8c593, Surface::Satin)
            .Rod({s * -0.45f, 0.10f, 0}, {s * 1.25f, -0.30f, 0}, 0.022f, 0.022f, 6);
        oar.plain.Ink(0xe2463c, Surface::Satin)
            .Ball({s * 1.42f, -0.34f, 0}, {0.24f, 0.02f, 0.075f}, 9, 4);
    }
    Seats(v, {{0, 0.23f, 0}, {0, 0.23f, -0.95f}});
    v["Float"].Solid({1.2f, 0.6f, 3.3f}, {0, 0.08f, 0}).Zone({2.2f, 1.6f, 4.0f}, {0, 0.8f, 0});
    // A second motion beside the bob; it moves only the oars, so both can run together. The blades
    // swing forward lifted, around .25, and come back dipped, around .75: a turn of 10 degrees
    // takes the blade's middle from 0.06 above the water to about 0.18 below. The right oar has
    // the same keys with the signs changed.
    v.Moves(std::string(kBob) + "row 1.8 loop\n  OarL turn 0 0 -28 0  .25 0 0 -14  .5 0 28 0  .75 "
                                "0 0 10\n  OarR turn 0 0 28 0  .25 0 0 14  .5 0 -28 "
                                "0  .75 0 0 -10\n");
    return v;
}

} // namespace art
