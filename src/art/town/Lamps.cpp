/*
 * Draws a room's ceiling lamp into a mesh. HangLamp picks the shape by the look's kind of light;
 * the shape functions share no state and start from the ceiling point, and the two that hang on
 * cords also get a height. That height comes from LampHeight, which counts from the floor, `tall`
 * below the ceiling.
 */
#include "art/town/Lamps.h"

namespace art::town {

namespace {

constexpr float kAboveHeads = 2.25f;

// The height above the floor. In low rooms the cord gives way: at 2.6 m with a cord of 0.8 the
// result is 2.25, not 1.8.
float LampHeight(const Look& look, float tall) { return std::max(kAboveHeads, tall - look.cord); }

void Cord(Mesh& m, Vec3 from, float to) {
    m.Ink(0x4a4038).Rod({from.x, to, from.z}, from, 0.012f, 0.012f, 4, false);
}

void Strip(Mesh& m, Vec3 at) {
    m.Ink(0xfffaf0, Surface::Lamp)
        .Box(at + Vec3{-0.55f, -0.07f, -0.11f}, at + Vec3{0.55f, -0.012f, 0.11f}, kNoTop);
}

void Lantern(Mesh& m, Vec3 at) {
    m.Ink(0x5a3f2c).Box(at + Vec3{-0.42f, -0.16f, -0.42f}, at + Vec3{0.42f, -0.012f, 0.42f},
                        kNoTop);
    m.Ink(0xfff0cc, Surface::Lamp)
        .Box(at + Vec3{-0.37f, -0.19f, -0.37f}, at + Vec3{0.37f, -0.10f, 0.37f}, kNoTop);
}

void Globe(Mesh& m, Vec3 at, float tall) {
    // Rooms above 3.4 m get a ball 0.9 m down on a rod, lower ones a flat bowl close to the
    // ceiling without one.
    const float drop = tall > 3.4f ? 0.9f : 0.12f;
    if (drop > 0.5f)
        m.Ink(pal::kGold, Surface::Gloss)
            .Rod(at - Vec3{0, drop - 0.1f, 0}, at, 0.018f, 0.018f, 5, false);
    m.Ink(0xffecc0, Surface::Lamp)
        .Ball(at - Vec3{0, drop, 0},
              drop > 0.5f ? Vec3{0.22f, 0.22f, 0.22f} : Vec3{0.30f, 0.11f, 0.30f}, 10, 4);
}

void Pendant(Mesh& m, Vec3 at, float y, Color shade) { // an enamel hat over a bulb
    Cord(m, at, y + 0.25f);
    m.Ink(shade, Surface::Gloss)
        .Rod({at.x, y + 0.04f, at.z}, {at.x, y + 0.27f, at.z}, 0.30f, 0.07f, 9, false);
    m.Ink(0xffe2ac, Surface::Lamp)
        .Rod({at.x, y + 0.03f, at.z}, {at.x, y + 0.05f, at.z}, 0.26f, 0.27f, 9);
}

void PaperBall(Mesh& m, Vec3 at, float y, Color paper) {
    Cord(m, at, y + 0.2f);
    m.Ink(paper, Surface::Lamp).Ball({at.x, y, at.z}, {0.31f, 0.25f, 0.31f}, 10, 6);
}

void Spots(Mesh& m, Vec3 at, Color light) { // three on a rail
    m.Ink(0x3a3d48).Box(at + Vec3{-0.7f, -0.05f, -0.02f}, at + Vec3{0.7f, 0, 0.02f}, kNoTop);
    for (const float x : {-0.5f, 0.f, 0.5f}) {
        const Vec3 foot = at + Vec3{x, -0.05f, 0}, lens = at + Vec3{x * 1.16f, -0.24f, 0.05f};
        m.Ink(0x3a3d48, Surface::Satin).Rod(lens, foot, 0.075f, 0.05f, 8, false);
        m.Ink(light, Surface::Lamp).Ball(lens, {0.066f, 0.03f, 0.066f}, 8, 3);
    }
}

} // namespace

void HangLamp(Mesh& m, const Look& look, Vec3 ceiling, float tall) {
    const float low = ceiling.y - tall + LampHeight(look, tall);
    switch (look.light) {
    case Look::Strips:
        return Strip(m, ceiling);
    case Look::Lanterns:
        return Lantern(m, ceiling);
    case Look::Globes:
        return Globe(m, ceiling, tall);
    case Look::Pendants:
        return Pendant(m, ceiling, low, look.shade);
    case Look::PaperBalls:
        // The ball reaches 0.25 down from its middle, so its lowest point ends 1 cm above `low`.
        return PaperBall(m, ceiling, low + 0.26f, look.shade);
    case Look::Spots:
        return Spots(m, ceiling, look.shade);
    case Look::Unlit:
        return;
    }
}

} // namespace art::town
