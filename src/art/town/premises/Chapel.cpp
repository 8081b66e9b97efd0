/*
 * Builds a chapel with its nave inside and a roof, bell tower and rose window outside. The outer
 * parts share the constants for the middle line, north end and eaves, and each sets up a local
 * frame from them, so its numbers are offsets and not places in the house. The inside uses plain
 * floor coordinates instead.
 */
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr Color kSlate = 0x5f8fc8;
constexpr float kMiddle = 4.895f, kNorth = 17.92f, kEaves = 5.265f; // of its walls

// One pew with three seats. The solid begins at z + 0.05 and covers the back, leaving the front of
// the bench free for whoever sits there.
void Pew(In& in, float x, float z) {
    constexpr float kHalf = 1.25f;
    in.Box(x - kHalf, z - 0.2f, x + kHalf, z + 0.22f, 0.4f, 0.45f, pal::kWood, false,
           Surface::Satin);
    in.Box(x - kHalf, z + 0.22f, x + kHalf, z + 0.28f, 0, 0.95f, pal::kWood, false, Surface::Satin);
    for (const float leg : {x - kHalf, x + kHalf - 0.06f})
        in.Box(leg, z - 0.2f, leg + 0.06f, z + 0.22f, 0, 0.4f, pal::kDarkWood, false);
    in.Solid(x - kHalf, z + 0.05f, x + kHalf, z + 0.28f, 0, 0.95f);
    for (const float seat : {x - 0.8f, x, x + 0.8f}) in.Seat(seat, z, 180, 0.45f);
}

void Altar(In& in) {
    in.Box(3.6f, 0.09f, 5.7f, 0.59f, 0, 1.05f, pal::kWhite);
    in.Box(4.55f, 0.02f, 4.75f, 0.06f, 1.9f, 4, pal::kGold, false, Surface::Gloss);
    in.Box(4, 0.02f, 5.3f, 0.055f, 3.1f, 3.3f, pal::kGold, false, Surface::Gloss);
}

void Nave(In& in) {
    in.Box(3.4f, 2.24f, 5.9f, 17.04f, 0.002f, 0.012f, 0xd8404a, false);
    // Five rows of two pews. They reach to x 3.1 on one side and begin at 6.1 on the other, so the
    // carpet from 3.4 to 5.9 fits between them.
    for (const float z : {6.04f, 8.14f, 10.24f, 12.34f, 14.44f})
        for (const float x : {1.85f, 7.35f}) Pew(in, x, z);
    Altar(in);
    for (const float x : {1.f, 8.2f}) in.Plant(x, 0.84f);
}

void Roof(Outside& out) {
    // Turned by 90 so that the gable's length, half of which is kNorth / 2, follows the nave.
    const Local alongNave(out.m, Move({kMiddle, kEaves, kNorth / 2}) * Turn(90));
    out.carpenter.outside = pal::kWhite;
    out.carpenter.Gable({0, 0, 0}, kNorth / 2, kMiddle, 4.2f, kSlate, 0.5f);
}

// Over the door. Each side has a window with a bell.
void Tower(Outside& out, float z) {
    constexpr float kHalf = 1.6f, kFoot = 1.2f, kTop = 7.4f, kEdge = 2.05f, kTip = 13;
    Mesh& m = out.m;
    // Heights in the tower count from the eaves: its foot at 1.2 is 6.465 above the house's zero,
    // and the tip at 13 is 18.265.
    const Local tower(m, Move({kMiddle, kEaves, z}));
    out.carpenter.Box({-kHalf, kFoot, -kHalf}, {kHalf, kTop, kHalf}, pal::kWhite);
    for (const float yaw : {0.f, 90.f, 180.f, 270.f}) {
        const Local side(m, Turn(yaw));
        m.Ink(0x3f5a7a).Box({-0.55f, 4.4f, 1.58f}, {0.55f, 6.4f, 1.63f}, kNoBack);
        m.Ink(pal::kGold, Surface::Gloss).Ball({0, 5.3f, 1.62f}, {0.34f, 0.4f, 0.1f}, 8, 5);
        out.carpenter.Hold({-kHalf, kFoot, kHalf}, {kHalf, kFoot, kHalf}, {kHalf, kTop, kHalf},
                           {-kHalf, kTop, kHalf});
        // The last two corners are both the tip, which makes this side of the spire a triangle.
        out.carpenter.Hold({-kEdge, kTop, kEdge}, {kEdge, kTop, kEdge}, {0, kTip, 0}, {0, kTip, 0});
    }
    const Ring spire[] = {FlatRing({0, kTop, 0}, kEdge, kEdge, 0, 1),
                          FlatRing({0, kTip, 0}, 0.05f, 0.05f, 0, 1)};
    m.Ink(kSlate).Loft(spire, 8, true);
    out.carpenter.Box({-0.06f, 12.8f, -0.06f}, {0.06f, 14.6f, 0.06f}, pal::kGold, Surface::Gloss);
    out.carpenter.Box({-0.5f, 13.7f, -0.06f}, {0.5f, 13.85f, 0.06f}, pal::kGold, Surface::Gloss);
}

void RoseWindow(Outside& out) {
    constexpr Color kPanes[] = {0x7fc8f0, 0xffd76a, 0xf07a9a, 0x9adf9a};
    Mesh& m = out.m;
    const Local window(m, Move({kMiddle, 3.565f, kNorth}));
    m.Ink(0xffc0d0).Rod({0, 0, -0.02f}, {0, 0, 0.08f}, 1.05f, 1.05f, 20);
    for (int i = 0; i < 8; ++i) {
        // Steps of 45 degrees. With four colours for eight panes, i and i + 4 match, so panes
        // opposite each other have the same colour.
        const float turn = kPi * float(i) / 4;
        m.Ink(kPanes[i % 4], Surface::Window)
            .Ball({0.62f * std::cos(turn), 0.62f * std::sin(turn), 0.09f}, {0.24f, 0.24f, 0.03f}, 8,
                  4);
    }
}

void Front(Outside& out) {
    Roof(out);
    Tower(out, kNorth - 1.7f);
    RoseWindow(out);
    out.Lamp({kMiddle, 2.565f, kNorth + 2}, pal::kLamp, 200, 14);
}

constexpr Interior kRooms[] = {{.id = "chapel_in", .furnish = Nave, .blind = On(South)}};

} // namespace

extern const Premises kChapel{"chapel", kRooms, Front, kEaves};

} // namespace art::town
