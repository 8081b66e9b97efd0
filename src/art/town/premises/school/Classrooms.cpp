/*
 * Furnishes a classroom and offers its desk with chair as a mesh of its own. Classroom seats the
 * pupils by kDesk, whose function draws that mesh, and then fills the walls: blackboard and
 * lectern in the west, shelves for satchels in the east. Random choices come from the room's dice,
 * so adding or leaving out a draw changes those after it.
 */
#include "art/town/premises/school/School.h"

namespace art::town::school {

namespace {

constexpr Workplace kDesk{
    [](Mesh& m, int) { DeskWithChair(m); }, 0.425f, {0.34f, 0.34f, 0.26f}, 0.43f};

// Shared by Blackboard and Lectern, which keeps the lectern in front of the board's middle.
constexpr float kBoard = 4.73f; // the middle of the blackboard

void Lectern(In& in) {
    constexpr float kTop = 1.02f;
    in.Box(1.98f, kBoard - 0.42f, 2.34f, kBoard + 0.42f, 0, 0.98f, pal::kWood);
    in.Box(1.92f, kBoard - 0.5f, 2.38f, kBoard + 0.5f, 0.98f, kTop, pal::kPaleWood, false,
           Surface::Satin);
    in.site.out.lecterns.push_back(
        {"Lectern " + in.room.id, in.At(2.16f, kBoard), 90, in.room.id, kTop});
}

void SatchelShelf(In& in, float z, float up, Color wood) {
    const float front = in.floor.x1 - 0.42f;
    in.Box(front, z, in.floor.x1 - 0.01f, z + 0.69f, up, up + 0.445f, wood, false);
    // A dark sheet 0.005 before the block passes for the opening; nothing is hollowed out.
    const Local hole(in.m, Move(in.At(front - 0.005f, z + 0.06f, up + 0.05f)) * Turn(-90));
    Sheet(in.m.Ink(0x6b5040), 0, 0, 0.57f, 0.35f, 0);
}

void Satchel(In& in, float z, float up) {
    constexpr Color kLeather[] = {pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold,
                                  pal::kRose};
    const float wall = in.floor.x1;
    const Color leather = in.dice.Pick(kLeather);
    const float high = in.dice.Between(0.2f, 0.34f);
    // Its front is 0.04 before the shelf's, so it looks out of the painted hole instead of being
    // buried in the block.
    in.Box(wall - 0.46f, z, wall - 0.3f, z + 0.38f, up + 0.06f, up + high, leather, false);
}

void SatchelShelves(In& in) { // along the wall behind the last row
    constexpr int kColumns = 10, kRows = 2;
    constexpr float kFirst = 0.43f;
    for (int column = 0; column < kColumns; ++column)
        for (int row = 0; row < kRows; ++row) {
            const float z = kFirst + 0.7f * float(column), up = 0.45f * float(row);
            SatchelShelf(in, z, up, (column + row) % 2 ? pal::kPaleWood : 0xe2bd8a);
            // Fills about six places in ten. The dice give colour and height just for these.
            if (in.dice.Unit() < 0.6f) Satchel(in, z + 0.12f, up);
        }
    // One solid block for the twenty places: 10 * 0.7 long, 2 * 0.45 high, and deep enough for the
    // satchels.
    in.Solid(in.floor.x1 - 0.46f, kFirst, in.floor.x1, kFirst + 7, 0, 0.9f);
}

} // namespace

void DeskWithChair(Mesh& m) {
    // The pupil looks towards +z: the desk lies in front of the origin, the chair's back behind
    // it.
    m.Ink(pal::kPaleWood, Surface::Satin).Box({-0.32f, 0.645f, 0.20f}, {0.32f, 0.675f, 0.66f});
    m.Ink(pal::kSteel, Surface::Satin).Box({-0.28f, 0.54f, 0.26f}, {0.28f, 0.645f, 0.62f}, kNoTop);
    for (const float x : {-0.28f, 0.28f})
        for (const float z : {0.24f, 0.62f})
            m.Box({x - 0.014f, 0, z - 0.014f}, {x + 0.014f, 0.60f, z + 0.014f}, kNoTop | kNoBottom);
    for (const float x : {-0.18f, 0.18f}) {
        m.Box({x - 0.013f, 0, 0.11f}, {x + 0.013f, 0.40f, 0.136f}, kNoTop | kNoBottom);
        m.Box({x - 0.013f, 0, -0.236f}, {x + 0.013f, 0.80f, -0.21f}, kNoBottom);
    }
    m.Ink(pal::kWood, Surface::Satin).Box({-0.20f, 0.395f, -0.21f}, {0.20f, 0.425f, 0.16f});
    m.Box({-0.20f, 0.62f, -0.240f}, {0.20f, 0.80f, -0.215f});
}

void Classroom(In& in) {
    const float middle = in.floor.Middle().x;
    // Takes single characters, so an id needs nine or more of them and its numbers one digit each.
    NameOverDoor(in, {in.room.id[6], '-', in.room.id[8]}); // class_1_2 is 1-2
    SeatPupils(in, kDesk);
    Blackboard(in, kBoard, Sign::Blackboard);
    Lectern(in);
    in.Poster(Sign::CleaningDuties, West, 7.78f, 1.2f, 0.85f);
    SatchelShelves(in);
    in.Poster(Sign::Posters, East, 2.43f, 1.2f, 1);
    Brushwork(in, 4.43f, 0.6f, 1.3f, 0.85f);
    Hang(in, NoticeBoard(in.dice), North, middle, 1.15f);
    Hang(in, Bunting(6), East, 4.23f, 2.35f);
    for (const float x : {middle - 3, middle + 3}) Hang(in, NameHooks(6, in.dice), North, x, 0.85f);
    Stand(in, Wardrobe(0xb8c8c8), 0.35f, 1.13f, 90);
}

} // namespace art::town::school
