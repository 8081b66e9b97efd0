/*
 * Fills a dark room with partitions, floating ghosts, coloured lanterns and pairs of glowing eyes.
 * The partitions come first and make the winding way; the rest is set along it from tables of
 * world coordinates, which hold only as long as the plan keeps the room where it is. Everything is
 * drawn into the room's mesh through In, while lights and blocking boxes go to its site. The
 * ghosts draw from the room's dice, so their number and order affect whatever uses the dice later.
 */
#include "art/town/HauntedHouse.h"

#include "art/town/Decor.h"

namespace art::town {

namespace {

constexpr Color kViolet = 0xa070ff, kGreen = 0x70f0a0;

Mesh Ghost(Chance& dice) { // floats
    Mesh m;
    const Ring sheet[] = {FlatRing({0, 0, 0}, 0.44f, 0.36f), FlatRing({0, 0.45f, 0}, 0.3f, 0.26f),
                          FlatRing({0, 0.9f, 0}, 0.27f, 0.25f),
                          FlatRing({0, 1.14f, 0}, 0.14f, 0.13f),
                          FlatRing({0, 1.2f, 0}, 0.01f, 0.01f)};
    m.Ink(0xcfc8f0, Surface::Satin).Loft(sheet, 9);
    for (float s : kSides) {
        m.Ink(0xcfc8f0, Surface::Satin)
            .Ball({s * 0.34f, 0.62f + dice.Between(0, 0.12f), 0.12f}, {0.13f, 0.08f, 0.09f}, 6, 4);
        m.Ink(0x2a2038, Surface::Gloss)
            .Ball({s * 0.09f, 0.94f, 0.23f}, {0.035f, 0.06f, 0.02f}, 6, 4);
    }
    // The mouth has no ink of its own: it takes the dark gloss of the eye drawn last in the loop.
    m.Ball({0, 0.79f, 0.25f}, {0.05f, 0.07f, 0.02f}, 7, 4);
    return m;
}

// A lantern in the dark, with its pool of light on the floor.
void Light(In& in, float x, float z, Color color) {
    const float high = in.r.y1 - in.r.y0;
    in.m.Ink(color, Surface::Lamp).Ball(in.At(x, z, 2.7f), {0.17f, 0.25f, 0.17f}, 8, 5);
    in.m.Ink(0x15101e).Rod(in.At(x, z, 2.9f), in.At(x, z, high), 0.012f, 0.012f, 4, false);
    // Three discs make the pool, with radii 1.9, 1.35 and 0.8. Each lies 5 millimetres above the
    // one before, so that they don't flicker through each other, and takes more of the lamp's
    // colour: 0.3, 0.46, 0.62.
    for (int i = 0; i < 3; ++i) {
        const float radius = 1.9f - 0.55f * float(i), y = 0.006f + 0.005f * float(i);
        in.m.Ink(Mixed(0x2c2438, color, 0.3f + 0.16f * float(i)), Surface::Ink)
            .Rod(in.At(x, z, y - 0.004f), in.At(x, z, y), radius, radius, 18);
    }
    // The light sits at 2.3, below the lantern's lower end at 2.45, and not inside the ball.
    in.s.Lamp(in.At(x, z, 2.3f), color, 420, 8, true);
}

void Watchers(In& in, Side side, float u, float up) { // two eyes in the wall
    // While this object lives, what is drawn into the mesh is placed relative to that spot on the
    // wall, so it has to outlast the loop.
    const Local wall(in.m, in.OnWall(side, u, up));
    for (float s : kSides)
        in.m.Ink(0xfff06a, Surface::Lamp).Ball({s * 0.11f, 0, 0.02f}, {0.06f, 0.085f, 0.02f}, 7, 4);
}

} // namespace

void HauntedHouse(In& in) {
    // One comes in from the north, behind a screen, and goes round by the west.
    constexpr Rect kWalls[] = {{-80.6f, -115.2f, -75.4f, -115.05f},
                               {-85.2f, -120.1f, -70.8f, -119.95f},
                               {-80.9f, -129, -80.75f, -120.1f},
                               {-74.6f, -131.7f, -74.45f, -122.8f}};
    // The walls stop a centimetre short of the ceiling so that the two faces don't coincide.
    for (const Rect& w : kWalls)
        in.Box(w.x0, w.z0, w.x1, w.z1, 0, in.r.y1 - in.r.y0 - 0.01f, 0x51447a);
    const auto haunt = [&](float x, float z, float yaw) {
        in.m.Add(Ghost(in.dice), Move(in.At(x, z, 0.9f)) * Turn(yaw));
        in.s.Block(in.At(x, z, 1), {0.3f, 1, 0.3f}, yaw, Layer::Furniture);
    };
    haunt(-76.2f, -114.6f, -30); // greets
    constexpr struct {
        float x, z;
        Color color;
    } kLights[] = {{-80, -113.6f, kGreen},     {-76, -113.6f, kViolet},  {-84, -118.2f, kGreen},
                   {-72, -118.2f, kViolet},    {-86, -122.4f, kViolet},  {-83.4f, -129.6f, kGreen},
                   {-77.6f, -124.4f, kViolet}, {-71.5f, -126.5f, kGreen}};
    for (const auto& [x, z, color] : kLights) Light(in, x, z, color);
    for (const Vec2 at :
         {Vec2{-86.4f, -113.6f}, {-69.6f, -113.6f}, {-86.5f, -130.4f}, {-71.5f, -130.6f}}) {
        // Turns the ghosts in the four corners towards the middle of the room: the one at -86.4,
        // -113.6 gets 135, its neighbour in the east -135, and the two in the south 45 and -45.
        const float side = at.x < -78 ? 1 : -1;
        haunt(at.x, at.y, side * (at.y < -120 ? 45 : 135));
    }
    // The second value runs along the wall: it is a z on the west and east walls but an x on the
    // south one.
    for (const auto& [side, u, up] : {std::tuple{West, -116.4f, 1.8f},
                                      {West, -126.f, 2.2f},
                                      {East, -117.f, 2.4f},
                                      {East, -124.f, 1.6f},
                                      {South, -77.f, 2.1f},
                                      {South, -84.f, 1.5f}})
        Watchers(in, side, u, up);
}

} // namespace art::town
