/*
 * Furnishes a theatre hall and gives its outside a bear's ears. Along z come the benches, then the
 * stage from 25 on and the painted backdrop at 40, so the audience looks towards +z. Stage does
 * more than draw: it also registers a mover with the site, at the middle of the stage's width.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

// 0.02 before the board at 40.1, so that what is painted does not lie in the board's own face.
constexpr float kBackdrop = 40.08f; // its painted side

void Stage(In& in) {
    in.Box(7.2f, 25.2f, 24.2f, 37.6f, 0.002f, 0.014f, 0xe8b070, false);
    in.Box(6.9f, 24.9f, 24.5f, 25.2f, 0.002f, 0.02f, pal::kGold, false);
    for (const float x : {6.f, 25.4f}) { // the curtain, drawn aside
        in.m.Ink(0xc8404a).Rod(in.At(x, 37.8f), in.At(x, 37.8f, 9), 0.9f, 0.8f, 16, false);
        in.Solid(x - 0.7f, 37.1f, x + 0.7f, 38.5f, 0, 3);
    }
    in.Box(4.9f, 37.3f, 26.5f, 38.3f, 8.2f, 9.6f, 0xa8323e, false);
    in.site.out.movers.push_back(
        {Mover::Stage, "Teddy stage", in.house.id, {{"Stage", -1, in.At(15.7f, 31.2f), 180}}, {}});
}

void Scenery(In& in) { // hills under the moon and stars
    constexpr Color kHills[] = {0xb0dc84, 0x6fbf8a, 0x8fd07a};
    in.Box(6.2f, 40.1f, 25.2f, 40.3f, 0, 9, 0xf2d08a, false);
    // The last hill is at 40.08 - 8 * 0.035 = 39.8, less its half-depth of 0.014; hence 39.78.
    in.Solid(5, 39.78f, 26.2f, 40.3f, 0, 9); // to the foremost hill
    // A hill is 0.035 nearer than the one before it and 0.028 thick, so overlapping hills do not
    // share a face. Their middles are at 0.2, which hides the lower halves under the floor.
    for (int i = 0; i < 9; ++i)
        in.m.Ink(kHills[i % 3])
            .Ball(in.At(7.2f + 2.1f * float(i), kBackdrop - 0.035f * float(i), 0.2f),
                  {2.2f, i % 2 ? 2.6f : 1.7f, 0.014f}, 16, 8);
    in.m.Ink(0xffe28a, Surface::Lamp)
        .Ball(in.At(11.2f, kBackdrop, 6.1f), {1.1f, 1.1f, 0.04f}, 18, 8);
    in.m.Ink(0xfff6d0, Surface::Lamp);
    // The sine scatters the stars between heights of 4.1 and 6.3, the same way each time.
    for (int i = 0; i < 9; ++i)
        in.m.Ball(
            in.At(13.8f + 1.35f * float(i), kBackdrop, 5.2f + 1.1f * std::sin(2.3f * float(i))),
            {0.16f, 0.16f, 0.03f}, 5, 4);
}

void Drapes(In& in) { // each with a bear's head
    constexpr std::pair<float, Color> kDrapes[] = {
        {3.2f, 0xe5584a}, {12, 0xffc23a}, {16.4f, 0x67b558}, {20.8f, 0xa87fd0}, {34, 0xffc23a}};
    // On either wall front is the side towards the room; the bear's head is drawn there.
    for (const auto& [z, cloth] : kDrapes)
        for (const auto& [back, front] : {std::pair{0.02f, 0.05f}, {31.38f, 31.35f}}) {
            in.Box(back, z - 0.9f, front, z + 0.9f, 1.6f, 5.8f, cloth, false);
            in.m.Ink(0xfff0c8).Ball(in.At(front, z, 4.2f), {0.03f, 0.6f, 0.6f}, 12, 8);
            for (const float ear : {-0.5f, 0.5f})
                in.m.Ball(in.At(front, z + ear, 4.75f), {0.03f, 0.24f, 0.24f}, 9, 6);
        }
}

void Benches(In& in) { // for whole families
    for (const float z : {20.2f, 17.8f, 15.4f, 13.f})
        for (const float x : {10.8f, 20.4f}) {
            in.Box(x - 3.5f, z - 0.22f, x + 3.5f, z + 0.22f, 0, 0.42f, 0xd8604a, true,
                   Surface::Satin);
            // The back is on the low-z side, so whoever sits here looks to the stage.
            in.Box(x - 3.5f, z - 0.34f, x + 3.5f, z - 0.2f, 0.2f, 0.95f, 0xb84a3a, false,
                   Surface::Satin);
            for (int i = -3; i <= 3; ++i) in.Seat(x + 0.9f * float(i), z, 0, 0.42f);
        }
}

void Theatre(In& in) {
    Stage(in);
    Scenery(in);
    Drapes(in);
    Benches(in);
    HangAlong(in, Banner(pal::kOldRed, pal::kGilt, 3.4f), South, 2.2f, 5);
    HangAlong(in, Bunting(4.8f), South, 6.4f, 5);
}

void Front(Outside& out) { // it has a bear's ears
    out.Name(4.2f, 1.3f, 0.14f, Surface::Lamp);
    out.Lamp({-2, 3.4f, 7.5f}, 0xffd08a, 220, 13);
    for (const float z : {14.f, 27.f}) {
        out.m.Ink(0xa8683e).Ball({-0.6f, 13.2f, z}, {0.6f, 3, 3}, 14, 9);
        // Reaches to x = -1.6 + 0.1 = -1.5, past the outer ear's -1.2, else it would be hidden
        // inside.
        out.m.Ink(0xf2c48a).Ball({-1, 13.2f, z}, {0.5f, 1.7f, 1.7f}, 12, 8);
    }
}

constexpr Interior kRooms[] = {{.id = "teddy_in", .furnish = Theatre, .blind = kWindowless}};

} // namespace

extern const Premises kTeddyHall{"teddy", kRooms, Front};

} // namespace art::town
