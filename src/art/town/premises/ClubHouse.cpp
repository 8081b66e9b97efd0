/*
 * Divides one long room among three clubs. Clubs steps along x by kPitch and calls Club for each,
 * which sets out the same furniture relative to its centre and tints it with shades of one colour.
 * Screens part neighbours, and the end walls get notice boards.
 */
#include "art/town/premises/Premises.h"
#include "art/town/rooms/Ornaments.h"

namespace art::town {

namespace {

constexpr float kPitch = 8.4f; // from club to club

void Rails(Mesh& m) {
    m.Ink(pal::kSteel);
    for (const float y : {0.14f, 0.5f})
        for (const float s : kSides) {
            m.Box({-0.5f, y, s * 0.3f - 0.01f}, {0.5f, y + 0.03f, s * 0.3f + 0.01f});
            m.Box({s * 0.5f - 0.01f, y, -0.3f}, {s * 0.5f + 0.01f, y + 0.03f, 0.3f});
        }
    for (const float s : kSides)
        for (const float z : {-0.3f, 0.3f})
            m.Rod({s * 0.5f, 0, z}, {s * 0.5f, 0.55f, z}, 0.018f, 0.018f, 5);
}

Mesh CartOfBalls(Chance& dice) {
    Mesh m;
    Rails(m);
    // Four balls to a layer, with z alternating between odd and even ones. Ball 5 is at x -0.12 in
    // the upper layer, straight above ball 1.
    for (int i = 0; i < 8; ++i)
        m.Ink(dice.Pick({0xf0803au, 0xfdfbf5u, 0xffd23au, 0x5a8fd0u}), Surface::Satin)
            .Ball({-0.36f + 0.24f * float(i % 4), i < 4 ? 0.28f : 0.46f, i % 2 ? 0.13f : -0.13f},
                  Vec3{0.13f}, 8, 5);
    return m;
}

// Lockers, a rug to sit round and balls, all in the club's colour.
void Club(In& in, float x, Color own) {
    constexpr float kTable = 2.55f;
    in.Rug(x - 2.6f, 0.95f, x + 2.6f, 3.95f, own, Lighter(own, 0.7f));
    StandAt(in, Lockers(6, 2, Lighter(own, 0.3f)), North, x - 1.2f);
    StandAt(in, CartOfBalls(in.dice), North, x + 1.9f);
    in.Prop("Obj/Obj_LowTableA", x, kTable);
    for (const float side : kSides)
        in.Prop("Obj/ChairBenchPark", x + side * 1.9f, kTable, -side * 90);
    Hang(in, Banner(own, pal::kWhite, 1.3f), North, x + 3.4f, 1.3f);
    Hang(in, Bunting(2.7f), South, x, 2.3f);
}

void Clubs(In& in) {
    constexpr Color kClubs[] = {0x3f8fd0, 0xe0603a, 0x4fa868};
    Beams(in, 2, pal::kPaleWood);
    for (int i = 0; i < 3; ++i) {
        // The centres are 4.35, 12.75 and 21.15. The screens stand half a pitch before the second
        // and third, at 8.55 and 16.95, in a light shade of the club that follows.
        const float x = 4.35f + kPitch * float(i);
        Club(in, x, kClubs[i]);
        if (i) // between two clubs
            Stand(in, FoldingScreen(4, Lighter(kClubs[i], 0.75f)), x - kPitch / 2, 4.15f, 90);
    }
    for (const Side side : {West, East})
        Hang(in, NoticeBoard(in.dice), side, in.floor.Middle().y, 1.1f);
}

constexpr Interior kRooms[] = {{"clubhouse_in", Clubs}};

} // namespace

extern const Premises kClubHouse{"clubhouse", kRooms, PlainFront};

} // namespace art::town
