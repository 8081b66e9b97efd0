// The school: classrooms, special rooms, corridors, staff room, gym.
#include "art/town/Decor.h"
#include "art/town/Ornaments.h"

namespace art::town {

// Built in the sitter's own frame: he is at the origin on the floor and looks along +z, with the
// desk at z 0.20 to 0.66. The seat's top at 0.425 is the height Classroom hands to Grid, so the
// two must change together.
void SchoolDesk(Mesh& m) {
    m.Ink(pal::kPaleWood, Surface::Satin).Box({-0.32f, 0.645f, 0.20f}, {0.32f, 0.675f, 0.66f});
    // Faces that another part covers are left out, here and on the legs. Whoever moves a part must
    // see that no gap opens to show it.
    m.Ink(pal::kSteel, Surface::Satin).Box({-0.28f, 0.54f, 0.26f}, {0.28f, 0.645f, 0.62f}, kNoTop);
    for (float x : {-0.28f, 0.28f})
        for (float z : {0.24f, 0.62f})
            m.Box({x - 0.014f, 0, z - 0.014f}, {x + 0.014f, 0.60f, z + 0.014f}, kNoTop | kNoBottom);
    // The front legs stop under the seat at 0.40, the back ones run on to 0.80 and hold the
    // backrest. They are still steel, since an ink holds until the next one.
    for (float x : {-0.18f, 0.18f}) {
        m.Box({x - 0.013f, 0, 0.11f}, {x + 0.013f, 0.40f, 0.136f}, kNoTop | kNoBottom);
        m.Box({x - 0.013f, 0, -0.236f}, {x + 0.013f, 0.80f, -0.21f}, kNoBottom);
    }
    m.Ink(pal::kWood, Surface::Satin).Box({-0.20f, 0.395f, -0.21f}, {0.20f, 0.425f, 0.16f});
    m.Box({-0.20f, 0.62f, -0.240f}, {0.20f, 0.80f, -0.215f});
}

namespace {

constexpr float kBench = 0.69f;                    // metres
// The first is the row at the desks of z 93.65, the second that at 91.55. SchoolRoom reads both
// the chairs and the seats from here, so they stay together.
constexpr float kStaffChairs[] = {94.28f, 90.92f}; // their rows
// Four of them, as the loops that hang them count to 4.
constexpr Sign kBrushwork[] = {Sign::Calligraphy, Sign::Courage, Sign::Friendship, Sign::Dream};

// Seats of the plan in its order; `draw` puts the furniture round each sitter, in his own frame.
void Grid(In& in, float high, const std::function<void(Mesh&, int)>& draw,
          Vec3 half = {0.34f, 0.34f, 0.26f}, float ahead = 0.43f) {
    // Rows step along x, columns along z. The block for the desk is centred `ahead` of the sitter:
    // the default 0.43 is the middle of a desk top from 0.20 to 0.66. It is raised by its own half
    // height, so it stands on the floor and ends at 0.68.
    const SeatGrid& g = in.r.seats;
    for (int i = 0; i < g.rows; ++i)
        for (int k = 0; k < g.cols; ++k) {
            const float x = g.x + float(i) * g.dx, z = g.z + float(k) * g.dz;
            float yaw = g.yaw;
            // Here the plan's yaw is not used: the first column and the rest look opposite ways,
            // across the long table that LessonRoom puts down.
            if (in.r.id == "seitokai") yaw = k == 0 ? 180 : 0;
            // The frame is replaced, not multiplied, so that `draw` can count from the sitter. It
            // must be back before anything else is drawn in room coordinates.
            const Mat4 keep = in.m.frame;
            in.m.frame = Move(in.At(x, z)) * Turn(yaw);
            draw(in.m, i * g.cols + k);
            in.m.frame = keep;
            // A zero half.x leaves out both blocks, the chair's too. The benches use this, as
            // LessonRoom gives each one long block of its own, and so do the cushions of sadou.
            if (half.x > 0) {
                const Vec3 p = Away(in.At(x, z, half.y), yaw, ahead);
                in.s.Block(p, half, yaw, Layer::Furniture);
                // The chair, a cube from the floor to 0.4. Where `ahead` is 0, the block above
                // already stands on the same spot.
                in.s.Block(in.At(x, z, 0.2f), {0.2f, 0.2f, 0.2f}, yaw, Layer::Furniture);
            }
            // The same number that `draw` was given, counted row by row: with 5 columns, row 2 and
            // column 3 make 13.
            in.Seat(x, z, yaw, high, in.r.id + "." + std::to_string(i * g.cols + k));
        }
}

// One before each row of seats.
void LongTables(In& in, float z0, float z1, Color top) {
    const SeatGrid& g = in.r.seats;
    for (int i = 0; i < g.rows; ++i) {
        // The sitters have to look toward smaller x. The top then reaches from 0.97 to 0.27 before
        // them. LessonRoom repeats this 0.62 for its benches and board games.
        const float x = g.x + float(i) * g.dx - 0.62f;
        in.Box(x - 0.35f, z0, x + 0.35f, z1, 0.66f, 0.71f, top, false, Surface::Satin);
        for (float z : {z0 + 0.4f, (z0 + z1) / 2, z1 - 0.4f})
            in.Box(x - 0.05f, z - 0.05f, x + 0.05f, z + 0.05f, 0, 0.66f, pal::kDarkWood, false);
        // One block from the floor to the top, so the space between the legs is filled as well.
        in.s.Box(in.At(x - 0.35f, z0), in.At(x + 0.35f, z1, 0.71f), Layer::Furniture);
    }
}

// A chequered board, the men of two sides on it, and those that are out beside it.
void BoardGame(In& in, float x, float z) {
    // The board is 0.3 wide and lies on the 0.71 of LongTables; a higher table would need new
    // heights here.
    constexpr int fields = 6;
    constexpr float pitch = 0.05f, half = pitch * fields / 2, top = 0.725f;
    // The two choices have no colour in common, so the sides can be told apart.
    const Color sides[] = {in.dice.Pick({pal::kVermilion, pal::kLeaf}),
                           in.dice.Pick({pal::kRoofBlue, pal::kGold})};
    in.Box(x - half, z - half, x + half, z + half, 0.71f, top, 0xf0d4a4, false);
    // Visits just the dark fields: k starts at 0 in even rows and at 1 in odd ones and steps by 2.
    // That makes 3 in each of 6 rows, so 18 men, nine to a side.
    for (int i = 0; i < fields; ++i)
        for (int k = i % 2; k < fields; k += 2) {
            const float u = x - half + pitch * float(i), v = z - half + pitch * float(k);
            // Two millimetres above the board, or both faces would lie in one plane and flicker.
            in.Box(u, v, u + pitch, v + pitch, top, top + 0.002f, pal::kDarkWood, false);
            const bool isOut = in.dice.Unit() < 0.5f;
            // A man who is out stands on the table at 0.71, one in play on the board at 0.725.
            const Vec3 foot = isOut ? in.At(x - half - 0.03f, z - half + 0.05f * float(i), 0.71f)
                                    : in.At(u + pitch / 2, v + pitch / 2, top);
            in.m.Ink(sides[i < fields / 2], Surface::Gloss)
                .Rod(foot, foot + Vec3{0, 0.05f, 0}, 0.018f, 0.008f, 6);
        }
}

void Blackboard(In& in, float z, bool lectern) { // on the west wall
    const float x = in.r.rect.x0;
    // Layers go outward from the wall: frame to 0.05, side panels to 0.053, picture at 0.055. In
    // another order the frame would cover what is on it.
    in.Box(x + 0.005f, z - 2.5f, x + 0.05f, z + 2.5f, 0.88f, 2.36f, pal::kDarkWood, false);
    constexpr std::pair<std::string_view, Sign> kBoards[] = {
        {"rika", Sign::BoardScience}, {"ongaku", Sign::BoardMusic}, {"kateika", Sign::BoardCooking},
        {"bijutsu", Sign::BoardArt},  {"pc", Sign::BoardComputer},  {"syodou", Sign::BoardBrush}};
    // A room that is not in the list, such as a class, gets the ordinary board.
    const auto own = std::ranges::find(kBoards, in.r.id, &std::pair<std::string_view, Sign>::first);
    // From 0.97 up by 1.29 ends at 2.26, level with the side panels.
    PutSign(in.m, own == std::end(kBoards) ? Sign::Blackboard : own->second,
            in.At(x + 0.055f, z, 0.97f), 90, 1.29f, 0, Surface::Matt);
    for (float s : {-1.f, 1.f})
        in.Box(x + 0.03f, z + s * 1.71f, x + 0.053f, z + s * 2.42f, 0.97f, 2.26f, 0x2f5f4c, false);
    in.Box(x + 0.05f, z - 2.4f, x + 0.15f, z + 2.4f, 0.90f, 0.935f, pal::kPaleWood, false);
    in.s.Clock(in.m, in.At(x + 0.03f, z, 2.46f), 90, 0.44f);
    // Every board is listed, also one without a lectern, so this has to come before the return.
    // 1.6 is about the middle of the picture's height.
    in.s.out.boards.push_back({"Board " + in.r.id, in.At(x + 0.06f, z, 1.6f), 90, in.r.id, 1.29f});
    if (!lectern) return;
    in.Box(x + 1.98f, z - 0.42f, x + 2.34f, z + 0.42f, 0, 0.98f, pal::kWood);
    in.Box(x + 1.92f, z - 0.5f, x + 2.38f, z + 0.5f, 0.98f, 1.02f, pal::kPaleWood, false,
           Surface::Satin);
    // The place is the middle of the box, (1.98 + 2.34) / 2 = 2.16 from the wall, and 1.02 is the
    // top one can lay things on.
    in.s.out.lecterns.push_back({"Lectern " + in.r.id, in.At(x + 2.16f, z), 90, in.r.id, 1.02f});
}

// Its back is at z 0 and its foot at y 0, so it can go flat against a wall.
Mesh Loudspeaker() {
    Mesh m;
    m.Ink(0x2c3145, Surface::Satin).Box({-0.17f, 0, 0}, {0.17f, 0.56f, 0.24f});
    // For each of the two cones, rim, dark disc and cap step forward by a few millimetres, so that
    // none hides in the one behind it.
    for (const auto& [up, radius] : {std::pair{0.19f, 0.13f}, {0.43f, 0.07f}}) {
        m.Ink(0x6a7590).Rod({0, up, 0.24f}, {0, up, 0.25f}, radius, radius, 16);
        m.Ink(0x1c2030).Rod({0, up, 0.25f}, {0, up, 0.255f}, radius * 0.84f, radius * 0.84f, 16);
        m.Ink(0x6a7590).Ball({0, up, 0.255f}, {radius * 0.35f, radius * 0.35f, 0.02f});
    }
    return m;
}

// Closed, or open with somebody's shoes in it.
void ShoeLocker(In& in, float x, float y) {
    // Works in the frame the caller has set on the mesh: x runs along the rack, y goes up, and the
    // rack's front is at z 0.2. The door lies just before that at 0.206, name and handle at 0.208.
    const bool isOpen = in.dice.Unit() < 0.55f;
    // Nothing is hollow: an open locker is a dark sheet in the door's place.
    Sheet(in.m.Ink(isOpen ? 0x8a6248 : in.dice.Pick({0xe2bd8au, 0xf2d8b0u})), x, y, 0.5f, 0.28f,
          0.206f);
    if (!isOpen) { // a name and a handle
        Sheet(in.m.Ink(pal::kWhite), x + 0.19f, y + 0.19f, 0.12f, 0.045f, 0.208f);
        Sheet(in.m.Ink(0x8a6248), x + 0.21f, y + 0.12f, 0.08f, 0.02f, 0.208f);
        return;
    }
    const bool isForOutside = in.dice.Unit() < 0.4f;
    // An outdoor pair has this colour all over, an indoor one is white with a coloured toe.
    const Color toe = isForOutside ? in.dice.Pick({0x4a4d58u, 0x7a4c38u})
                                   : in.dice.Pick({0xe5584au, 0x3f8fd0u, 0x67b558u}); // its year's
    // Each shoe is two flattened balls, the toe lower and 0.035 further out. Both reach through
    // the dark sheet, or they would be hidden behind it.
    for (float u : {0.18f, 0.32f}) {
        in.m.Ink(isForOutside ? toe : 0xfdfbf5, Surface::Satin)
            .Ball({x + u, y + 0.045f, 0.2f}, {0.052f, 0.052f, 0.05f}, 7, 4);
        in.m.Ink(toe, Surface::Satin)
            .Ball({x + u, y + 0.022f, 0.235f}, {0.055f, 0.034f, 0.05f}, 7, 4);
    }
}

// Before a cubicle, drawn aside: whoever changes walks in.
void DressingCurtain(In& in, float x0, float x1, float z, Color cloth) {
    in.m.Ink(pal::kSteel, Surface::Satin)
        .Rod(in.At(x0, z, 1.86f), in.At(x1, z, 1.86f), 0.015f, 0.015f, 5, false);
    in.m.Ink(cloth, Surface::Satin);
    // Five folds, from 0.07 to 0.51, however wide the cubicle is; past them the way in stays free.
    for (float x = x0 + 0.07f; x < x0 + 0.6f; x += 0.11f) {
        const Ring fold[] = {FlatRing(in.At(x, z, 0.25f), 0.07f, 0.07f),
                             FlatRing(in.At(x, z, 1.84f), 0.06f, 0.04f)};
        in.m.Loft(fold, 6);
    }
}

void Classroom(In& in) {
    Grid(in, 0.425f, [](Mesh& m, int) { SchoolDesk(m); });
    Blackboard(in, 92.9f, true);
    in.Poster(Sign::CleaningDuties, West, 95.95f, 1.2f, 0.85f);
    const float x = in.r.rect.x1;
    // Ten boxes along the wall, two high. They are 0.69 wide at a pitch of 0.7 and 0.445 high at
    // 0.45, which leaves a thin joint round each.
    for (int i = 0; i < 10; ++i)
        for (int k = 0; k < 2; ++k) {
            const float z = 88.6f + 0.7f * float(i), y = 0.45f * float(k);
            in.Box(x - 0.42f, z, x - 0.01f, z + 0.69f, y, y + 0.445f,
                   (i + k) % 2 ? pal::kPaleWood : 0xe2bd8a, false);
            // The boxes are solid; a dark panel 5 mm before the front makes them look open.
            in.m.Ink(0x6b5040).Quad(
                in.At(x - 0.425f, z + 0.06f, y + 0.05f), in.At(x - 0.425f, z + 0.63f, y + 0.05f),
                in.At(x - 0.425f, z + 0.63f, y + 0.40f), in.At(x - 0.425f, z + 0.06f, y + 0.40f));
            // About six in ten hold something. It starts behind the panel and sticks out before
            // it, and its top, at most 0.34, stays under the opening's edge at 0.40.
            if (in.dice.Unit() < 0.6f)
                in.Box(x - 0.46f, z + 0.12f, x - 0.3f, z + 0.5f, y + 0.06f,
                       y + in.dice.Between(0.2f, 0.34f),
                       in.dice.Pick(
                           {pal::kVermilion, pal::kRoofBlue, pal::kLeaf, pal::kGold, pal::kRose}),
                       false);
        }
    // One block for all twenty: 88.6 + 10 * 0.7 = 95.6. Its depth of 0.46 takes in the things that
    // stick out.
    in.s.Box(in.At(x - 0.46f, 88.6f), in.At(x, 95.6f, 0.9f), Layer::Furniture);
    in.Poster(Sign::Posters, East, 90.6f, 1.2f, 1.0f);
    for (int i = 0; i < 4; ++i)
        in.Poster(kBrushwork[i], East, 92.6f + 0.6f * float(i), 1.3f, 0.85f);
}

// Where one is measured and weighed, and reads letters from afar; at the north wall.
void CheckUp(In& in, float x) {
    // Three things stand in a row, and x moves on from one to the next: called with 30.6, the
    // gauge is there, the scales at 31.5 and the chart at 32.8. The wall must be free for 2.5
    // beyond the first x.
    const float wall = in.r.rect.z1;
    in.Box(x - 0.22f, wall - 0.5f, x + 0.22f, wall - 0.06f, 0, 0.06f, 0x8fc4d8);
    in.Box(x - 0.03f, wall - 0.1f, x + 0.03f, wall - 0.06f, 0.06f, 2, pal::kWhite);
    in.Box(x - 0.1f, wall - 0.42f, x + 0.1f, wall - 0.1f, 1.62f, 1.65f, 0x8fc4d8, false);
    x += 0.9f;
    in.Box(x - 0.2f, wall - 0.5f, x + 0.2f, wall - 0.08f, 0, 0.08f, pal::kWhite);
    in.Box(x - 0.03f, wall - 0.14f, x + 0.03f, wall - 0.08f, 0.08f, 0.95f, pal::kSteel);
    in.Box(x - 0.14f, wall - 0.2f, x + 0.14f, wall - 0.08f, 0.95f, 1.18f, pal::kWhite);
    x += 1.3f;
    in.Box(x - 0.3f, wall - 0.03f, x + 0.3f, wall - 0.01f, 0.95f, 1.95f, pal::kWhite, false);
    float size = 0.12f, up = 1.87f;
    // Each row has one letter more than the last. `up` has to drop before `size` shrinks, as the
    // step down belongs to the old row: the first is 0.12 high, the second 0.091 and starts 0.192
    // lower, at 1.678.
    for (int row = 0; row < 6; ++row, up -= size * 1.6f, size *= 0.76f)
        for (int i = 0; i < row + 1; ++i) {
            // Keeps each row centred: three letters sit at -1, 0 and 1 times 1.6 sizes from x.
            const float at = x + (float(i) - float(row) / 2) * size * 1.6f;
            in.Box(at - size / 2, wall - 0.035f, at + size / 2, wall - 0.03f, up - size, up,
                   pal::kIron, false);
        }
}

// Before a sofa, with something to read until it is one's turn.
void WaitingCorner(In& in, float x, float z) {
    // x and z are the table's place, and both stools are turned to it. SchoolRoom puts the sofa at
    // the same x, so it looks across the table.
    in.Rug(x - 1.8f, z - 1.5f, x + 1.8f, z + 1.3f, 0x7fb8ac, 0xf4ead2);
    in.Prop("Obj/Obj_LowTableA", x, z);
    for (float side : {-1.2f, 1.2f}) in.Stool(x + side, z, side < 0 ? 90 : -90, 0.4f, 0xf0a8a0);
}

// Where knees get their plasters, and whoever is well again has some tea.
void TreatmentCorner(In& in, float x, float z) {
    // Nothing stands at x, z itself; rug, stool and table are all set off from it. The desk nearby
    // is placed by SchoolRoom and does not move along.
    in.Rug(x - 1.7f, z - 2, x + 1.5f, z + 1.2f, 0x8fc4d8, 0xe4f2f4);
    in.Stool(x - 0.5f, z - 1, 90, 0.4f, 0x8fc4d8);
    in.Table(x - 1.2f, z + 2.4f, 0.6f, pal::kPaleWood, 3, 30, 0x7fb8ac);
}

// Each branch seats the room through Grid, adds the fixed furniture and returns. The library comes
// last and without a test, so a new room with seats needs its own branch, or it gets the library's
// shelves at the library's coordinates.
void LessonRoom(In& in) {
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    if (id == "kateika" || id == "rika") { // benches for one row each, sinks
        const bool kitchen = id == "kateika";
        Grid(in, 0.5f,
             [&](Mesh& m, int) {
                 // The stool ends at 0.5, the seat height given to Grid; the same tie holds for
                 // the chairs and cushions further down.
                 m.Ink(pal::kWood, Surface::Satin)
                     .Rod({0, 0, 0}, {0, 0.44f, 0}, 0.13f, 0.13f, 8, false);
                 m.Ink(kitchen ? 0xf2a35a : 0x5a8fa0)
                     .Rod({0, 0.44f, 0}, {0, 0.5f, 0}, 0.18f, 0.18f, 10);
             },
             {0, 0, 0});
        const SeatGrid& g = in.r.seats;
        for (int i = 0; i < g.rows; ++i) {
            // The same distance before the row as in LongTables.
            const float x = g.x + float(i) * g.dx - 0.62f;
            const Color body = kitchen ? 0xf6f0e4 : 0xd8e0e0;
            // The body fills just the side away from the sitters, x - 0.36 to x - 0.04.
            in.Box(x - 0.36f, 89.3f, x - 0.04f, 96.1f, 0, kBench - 0.05f, body, false);
            for (float z : {89.3f, 96.04f}) // there is room for knees between them
                in.Box(x - 0.04f, z, x + 0.36f, z + 0.06f, 0, kBench - 0.05f, body, false);
            // The block is as deep as the end panels, so it takes in the room for knees too.
            in.s.Box(in.At(x - 0.36f, 89.3f), in.At(x + 0.36f, 96.1f, kBench - 0.05f),
                     Layer::Furniture);
            in.Box(x - 0.40f, 89.25f, x + 0.40f, 96.15f, kBench - 0.05f, kBench,
                   kitchen ? 0xe2bd8a : 0x3f4a54, false, Surface::Satin);
            // No hole is cut for a sink: a plate 6 mm above the top stands for it. The pot goes
            // 1.1 further on, at 95.7 for the second, which is still on a top that ends at 96.15.
            for (float z : {90.6f, 94.6f}) {
                in.Box(x - 0.2f, z - 0.26f, x + 0.2f, z + 0.26f, kBench - 0.01f, kBench + 0.006f,
                       kitchen ? 0xb8c4cc : 0x8fa8b4, false, Surface::Gloss);
                in.m.Ink(pal::kSteel, Surface::Gloss)
                    .Rod(in.At(x - 0.3f, z, kBench), in.At(x - 0.3f, z, kBench + 0.25f), 0.018f,
                         0.018f, 6);
                if (kitchen) // cold until there is a lesson
                    in.m.Add(in.s.cupboard.Get("Obj/KitchenNabe").solid,
                             Move(in.At(x, z + 1.1f, kBench)));
                else
                    in.m.Ink(in.dice.Pick({0x7fd0eau, 0xf07a9au, 0x9adf7au}))
                        .Rod(in.At(x, z + 1, kBench), in.At(x, z + 1, kBench + 0.18f), 0.07f,
                             0.025f, 10);
            }
        }
        Blackboard(in, 92.9f, false);
        // Stops at 94, as the refrigerator stands at 95.1 on the same side.
        in.Shelf(East, 89, 94, 0.4f, 1.7f, 4, kitchen ? pal::kWhite : 0xb8c8c8);
        if (kitchen)
            in.Prop("Obj/RefrigeratorA", q.x1 - 0.45f, 95.1f, 90);
        else
            in.Poster(Sign::Posters, South, q.x1 - 2, 1.4f, 0.9f);
        return;
    }
    if (id == "pc") {
        Grid(
            in, 0.46f,
            [&](Mesh& m, int) {
                // This desk is a metre wide and stands further off than a pupil's, hence the
                // larger block and the 0.52 that Grid gets below.
                m.Ink(0xe6eaf0, Surface::Satin).Box({-0.5f, 0.66f, 0.2f}, {0.5f, 0.69f, 0.78f});
                for (float x : {-0.47f, 0.47f})
                    m.Box({x - 0.02f, 0, 0.24f}, {x + 0.02f, 0.66f, 0.74f}, kNoTop);
                m.Ink(0x2c3145, Surface::Satin).Box({-0.26f, 0.80f, 0.62f}, {0.26f, 1.14f, 0.65f});
                // The screen is a single face 3 mm before the casing, which would otherwise hide
                // it.
                m.Ink(0x7fc4f0, Surface::Lamp)
                    .Quad({0.24f, 0.82f, 0.617f}, {-0.24f, 0.82f, 0.617f}, {-0.24f, 1.12f, 0.617f},
                          {0.24f, 1.12f, 0.617f});
                m.Ink(0x2c3145).Box({-0.04f, 0.69f, 0.62f}, {0.04f, 0.80f, 0.66f});
                m.Ink(pal::kWhite).Box({-0.2f, 0.69f, 0.34f}, {0.2f, 0.705f, 0.48f});
                m.Ink(pal::kIron).Rod({0, 0, -0.02f}, {0, 0.4f, -0.02f}, 0.03f, 0.03f, 6, false);
                m.Ink(0x3f6fc0, Surface::Satin).Box({-0.21f, 0.4f, -0.22f}, {0.21f, 0.46f, 0.18f});
                m.Box({-0.2f, 0.55f, -0.26f}, {0.2f, 0.92f, -0.21f});
            },
            {0.5f, 0.4f, 0.27f}, 0.52f);
        Blackboard(in, 92.9f, false);
        return;
    }
    if (id == "bijutsu") {
        Grid(
            in, 0.46f,
            [&](Mesh& m, int i) {
                m.Ink(pal::kWood).Rod({0, 0, 0}, {0, 0.42f, 0}, 0.14f, 0.12f, 8, false);
                m.Rod({0, 0.42f, 0}, {0, 0.46f, 0}, 0.18f, 0.18f, 10);
                // The front legs lean together, from 0.25 either side to 0.075 at the top, and
                // away from the painter; the third leg leans back toward them.
                for (float x : {-0.25f, 0.25f})
                    m.Rod({x, 0, 0.6f}, {x * 0.3f, 1.5f, 0.72f}, 0.018f, 0.015f, 5);
                m.Rod({0, 0, 0.98f}, {0, 1.45f, 0.74f}, 0.018f, 0.015f, 5);
                m.Box({-0.3f, 0.72f, 0.6f}, {0.3f, 0.75f, 0.68f});
                m.Ink(pal::kWhite).Box({-0.28f, 0.75f, 0.63f}, {0.28f, 1.2f, 0.655f});
                constexpr Color tones[] = {0xf59bbb, 0x7fc8f0, 0xffd76a, 0x9adf7a, 0xf2803a};
                // Two patches of paint. i % 5 and (i + 2) % 5 are never equal: sitter 4 has tones
                // 4 and 1. The second lies 4 mm nearer, since they overlap between x -0.02 and
                // 0.05.
                m.Ink(tones[i % 5]).Box({-0.2f, 0.82f, 0.622f}, {0.05f, 1.08f, 0.632f});
                m.Ink(tones[(i + 2) % 5]).Box({-0.02f, 0.9f, 0.618f}, {0.2f, 1.14f, 0.63f});
            },
            {0.3f, 0.6f, 0.16f}, 0.72f);
        Blackboard(in, 92.9f, false);
        in.Shelf(East, 89, 95, 0.42f, 1.3f, 3);
        return;
    }
    if (id == "ongaku") {
        Grid(
            in, 0.46f,
            [&](Mesh& m, int) {
                m.Ink(0xb83a4a, Surface::Satin).Box({-0.2f, 0.41f, -0.2f}, {0.2f, 0.46f, 0.2f});
                m.Ink(pal::kSteel);
                // The back legs, those with z below 0, run up to 0.82 and carry the backrest; the
                // front ones end under the seat.
                for (float x : {-0.17f, 0.17f})
                    for (float z : {-0.18f, 0.17f})
                        m.Box({x - 0.012f, 0, z - 0.012f},
                              {x + 0.012f, z < 0 ? 0.82f : 0.41f, z + 0.012f}, kNoBottom);
                m.Ink(0xb83a4a, Surface::Satin).Box({-0.19f, 0.6f, -0.2f}, {0.19f, 0.82f, -0.17f});
            },
            {0.2f, 0.23f, 0.2f}, 0);
        Stand(in, GrandPiano(), q.x0 + 1.5f, 90.2f);
        in.Stool(q.x0 + 1.5f, 91.42f, 180, 0.4f, 0x2a2a34, "piano");
        // Further along than the 92.9 of other rooms: the frame is 5 wide and so begins at 91.9,
        // past the piano and its stool.
        Blackboard(in, 94.4f, false);
        in.Shelf(East, 89, 93, 0.4f, 1.2f, 3);
        return;
    }
    if (id == "syodou" || id == "sadou") {
        in.Tatami();
        Grid(
            in, 0.06f,
            [&](Mesh& m, int) {
                m.Ink(id == "sadou" ? 0xb83a4a : 0x5a6fa0, Surface::Satin)
                    .Box({-0.27f, 0.004f, -0.27f}, {0.27f, 0.06f, 0.27f});
                // No desk here, and the zero size passed to Grid below means no blocks either.
                if (id == "sadou") return;
                m.Ink(pal::kDarkWood, Surface::Satin)
                    .Box({-0.42f, 0.28f, 0.3f}, {0.42f, 0.32f, 0.68f});
                for (float x : {-0.38f, 0.38f})
                    m.Box({x - 0.02f, 0, 0.34f}, {x + 0.02f, 0.28f, 0.64f}, kNoTop);
                // A millimetre above the desk's top at 0.32, so that the paper shows.
                m.Ink(pal::kWhite).Box({-0.12f, 0.321f, 0.34f}, {0.12f, 0.326f, 0.62f});
            },
            id == "sadou" ? Vec3{0, 0, 0} : Vec3{0.42f, 0.16f, 0.2f}, 0.49f);
        for (int i = 0; i < 4; ++i)
            in.Poster(kBrushwork[i], East, 89.8f + 1.3f * float(i), 1.2f, 1.1f);
        if (id == "sadou") { // the alcove and the kettle
            in.Box(q.x0 + 0.05f, 89, q.x0 + 0.9f, 91.2f, 0, 0.14f, pal::kDarkWood);
            // The last number lifts the vase on to the alcove's floor, which is 0.14 high.
            in.Prop("Obj/VaseA", q.x0 + 0.45f, 90, 0, true, 0.14f);
            in.Box(q.x0 + 1.0f, 92.6f, q.x0 + 1.5f, 93.1f, 0, 0.3f, 0x3a3a44);
            // Its middle at 0.42 less the half height of 0.16 gives 0.26, so the kettle sits 4 cm
            // deep in the box, whose top is at 0.3.
            in.m.Ink(0x4a4a58, Surface::Satin)
                .Ball(in.At(q.x0 + 1.25f, 92.85f, 0.42f), {0.2f, 0.16f, 0.2f}, 12, 7);
        } else
            Blackboard(in, 92.9f, false);
        return;
    }
    if (id == "seitokai") {
        Grid(
            in, 0.46f,
            [&](Mesh& m, int) {
                m.Ink(0x3f7f6e, Surface::Satin).Box({-0.2f, 0.4f, -0.2f}, {0.2f, 0.46f, 0.2f});
                m.Box({-0.19f, 0.58f, -0.24f}, {0.19f, 0.9f, -0.2f});
                m.Ink(pal::kIron).Rod({0, 0, 0}, {0, 0.4f, 0}, 0.03f, 0.03f, 6, false);
            },
            {0.2f, 0.23f, 0.2f}, 0);
        // The table is not derived from the plan: the two columns of seats must lie on either side
        // of z 92.05 to 93.75, where Grid lets them look opposite ways.
        in.Box(52.7f, 92.05f, 60.4f, 93.75f, 0.66f, 0.72f, pal::kWood, false, Surface::Satin);
        for (float x : {53.4f, 56.5f, 59.7f})
            in.Box(x - 0.06f, 92.4f, x + 0.06f, 93.4f, 0, 0.66f, pal::kDarkWood, false);
        in.s.Box(in.At(52.7f, 92.05f), in.At(60.4f, 93.75f, 0.72f), Layer::Furniture);
        in.Shelf(South, 54, 59, 0.4f, 1.6f, 4);
        in.Against("Obj/WhiteBoard", East, 93);
        return;
    }
    if (id == "kurabu") {
        Grid(
            in, 0.46f,
            [&](Mesh& m, int i) {
                constexpr Color tones[] = {0xf2803a, 0x3f8fd0, 0x67b558, 0xf07a9a};
                m.Ink(tones[i % 4], Surface::Satin).Box({-0.2f, 0.41f, -0.2f}, {0.2f, 0.46f, 0.2f});
                m.Box({-0.19f, 0.6f, -0.22f}, {0.19f, 0.82f, -0.19f});
                m.Ink(pal::kSteel);
                for (float x : {-0.17f, 0.17f})
                    for (float z : {-0.18f, 0.17f})
                        m.Box({x - 0.012f, 0, z - 0.012f},
                              {x + 0.012f, z < 0 ? 0.8f : 0.41f, z + 0.012f}, kNoBottom);
            },
            {0.2f, 0.23f, 0.2f}, 0);
        LongTables(in, 89.1f, 96.1f, 0xffe28a);
        // One game for each seat, on the middle line of the table before its row. Both the 0.62
        // and the height must agree with LongTables.
        for (int i = 0; i < in.r.seats.rows; ++i)
            for (int k = 0; k < in.r.seats.cols; ++k)
                BoardGame(in, in.r.seats.x + float(i) * in.r.seats.dx - 0.62f,
                          in.r.seats.z + float(k) * in.r.seats.dz);
        Blackboard(in, 92.9f, false);
        in.Shelf(East, 89, 95.5f, 0.45f, 1.8f, 4);
        return;
    }
    // the library
    Grid(
        in, 0.46f,
        [&](Mesh& m, int) {
            // From here on nothing has tested the id.
            m.Ink(0x3f7f6e, Surface::Satin).Box({-0.2f, 0.41f, -0.2f}, {0.2f, 0.46f, 0.2f});
            m.Box({-0.19f, 0.6f, -0.22f}, {0.19f, 0.84f, -0.19f});
            m.Ink(pal::kWood);
            for (float x : {-0.17f, 0.17f})
                for (float z : {-0.18f, 0.17f})
                    m.Box({x - 0.015f, 0, z - 0.015f}, {x + 0.015f, 0.41f, z + 0.015f},
                          kNoTop | kNoBottom);
        },
        {0.2f, 0.23f, 0.2f}, 0);
    LongTables(in, 89.2f, 96, pal::kWood);
    in.Shelf(South, 125, 142.8f, 0.34f, 1.9f, 5, pal::kWood);
    in.Shelf(East, 89, 95.5f, 0.34f, 1.9f, 5, pal::kWood);
    in.Shelf(West, 89, 92, 0.34f, 1.9f, 5, pal::kWood);
}

} // namespace

// Puts up the name, then goes by the id; the first test that fits furnishes the room and returns.
// A room whose id fits none gets its name and stays empty.
void SchoolRoom(In& in) {
    if (in.r.id == "roof") return;
    const std::string& id = in.r.id;
    const Rect q = in.r.rect;
    for (const Door& d : in.r.doors) { // the name over the door, to be read along the corridor
        // Takes single characters: "class_1_2" becomes "1-2". An id with longer numbers would lose
        // digits.
        std::string name = id.starts_with("class_")    ? std::string{id[6], '-', id[8]}
                           : id.starts_with("toilets") ? "toilets"
                                                       : id;
        // Just the first door gets the name. `d` has to be a reference, since a copy would have
        // another address and no door would pass.
        if (id.starts_with("corridor") || id == "genkan" || id.starts_with("hall") ||
            &d != &in.r.doors[0])
            continue;
        constexpr float high = 0.27f;
        // The words run along z. Half their width is added so that one end stays at 97.95 however
        // long they are: with an aspect of 4 they are 1.08 wide and their middle is at 98.49.
        const Vec3 at{d.x, in.r.y0 + 2.3f, 97.95f + high * Aspect(WordsOf(name)) / 2};
        in.s.Sign(in.c, name.c_str(), in.h.id, at, 90, high, 0.03f);
        // The other face, 3 cm away and turned round, so the name can be read from both
        // directions.
        in.s.Sign(in.c, name.c_str(), in.h.id, at - Vec3{0.03f, 0, 0}, -90, high, 0);
    }
    // Must come before the test for seats: Classroom seats its pupils from the plan too, and would
    // end up as a library.
    if (id.starts_with("class_")) return Classroom(in);
    // The rooms below must have no rows in the plan, or they never get their own furniture.
    if (in.r.seats.rows) return LessonRoom(in);
    if (id.starts_with("corridor")) {
        for (float x : {46.f, 66.f, 99.f, 109.f, 134.f})
            in.Poster(Sign::Posters, South, x, 1.2f, 0.95f);
        for (float x : {33.f, 60.f, 127.f}) {
            in.Prop("Obj/ChairBenchPark", x, q.z1 - 0.45f, 180);
        }
        // basins beside the toilets
        for (float x : {114.9f, 72.3f}) {
            in.Box(x - 0.55f, q.z0 + 0.01f, x + 0.55f, q.z0 + 0.42f, 0, 0.72f, 0xdfeaf0);
            // The water lies a millimetre above the basin's top, to keep the two faces apart.
            in.Box(x - 0.5f, q.z0 + 0.06f, x + 0.5f, q.z0 + 0.36f, 0.721f, 0.726f, 0x9fd4ea, false,
                   Surface::Gloss);
            for (float u : {-0.3f, 0.f, 0.3f})
                in.m.Ink(pal::kSteel, Surface::Gloss)
                    .Rod(in.At(x + u, q.z0 + 0.05f, 0.95f), in.At(x + u, q.z0 + 0.2f, 0.93f),
                         0.018f, 0.018f, 6);
        }
        for (float x : {24.f, 139.f}) in.Plant(x, q.z1 - 0.5f);
        in.m.Ink(0xd8402e, Surface::Satin)
            .Rod(in.At(76.4f, q.z0 + 0.16f), in.At(76.4f, q.z0 + 0.16f, 0.55f), 0.09f, 0.09f, 8);
        return;
    }
    if (id == "genkan") {
        // The outer ones stand at the wall: in a gap behind them nobody would be seen.
        for (float x : {q.x0 + 0.2f, 79.0f, 85.2f, q.x1 - 0.2f}) {
            in.Box(x - 0.2f, 89.6f, x + 0.2f, 95.6f, 0, 1.5f, pal::kPaleWood);
            for (float side : {90.f, -90.f}) {
                // Tries a point 0.3 out on the side this front faces. For the rack at q.x0 + 0.2
                // the west side gives q.x0 - 0.1, outside the room, so no lockers are drawn into
                // the wall.
                if (!q.Has(x + (side > 0 ? 0.3f : -0.3f), 92.6f)) continue;
                // Until the end of this pass the mesh counts from the middle of the rack's foot,
                // as ShoeLocker expects.
                const Local front(in.m, Move(in.At(x, 92.6f)) * Turn(side));
                // Ten across and four up: i = 23 is column 3, row 2, at x -1.1 and y 0.80. The
                // last one ends at 3.0 and 1.44, within a rack 6 long and 1.5 high.
                for (int i = 0; i < 40; ++i)
                    ShoeLocker(in, 0.6f * float(i % 10) - 2.9f, 0.08f + 0.36f * float(i / 10));
            }
        }
        for (float x : {78.55f, 85.45f}) Stand(in, UmbrellaStand(in.dice), x, 88.9f);
        in.Poster(Sign::Posters, West, 96.7f, 1.2f, 0.8f);
        in.Poster(Sign::Map, East, 96.7f, 1.2f, 0.8f);
        return;
    }
    if (id == "hall2") {
        in.Box(81.4f, 88.5f, 82.6f, 89.3f, 0, 0.5f, pal::kStone);
        for (float x : {76.6f, 87.4f}) {
            in.Box(x - 0.25f, 92.2f, x + 0.25f, 93.2f, 0, 0.9f, pal::kDarkWood);
            in.m.Ink(pal::kGold, Surface::Gloss)
                .Rod(in.At(x, 92.7f, 0.9f), in.At(x, 92.7f, 1.2f), 0.05f, 0.13f, 10);
        }
        return;
    }
    if (id == "hall3") {
        // Benches on either side of x 82 are turned to face each other.
        for (float z : {90.f, 93.f})
            for (float x : {78.2f, 85.8f})
                in.Prop("Obj/ChairBenchPark", x, z, x < 82 ? 90.f : -90.f);
        in.Plant(77, 96.9f);
        in.Plant(87.2f, 96.9f);
        return;
    }
    if (id == "syokuin") {
        // Two rows of nine desks with the chairs on their outer sides: k 0 has desks at 93.65 and
        // chairs at 94.28, k 1 desks at 91.55 and chairs at 90.92.
        for (int i = 0; i < 9; ++i)
            for (int k : {0, 1}) {
                const float x = 54.2f + 1.95f * float(i), z = k ? 91.55f : 93.65f,
                            chair = kStaffChairs[k];
                in.Prop("Obj/OfficeDesk", x, z, k ? 0.f : 180.f);
                in.m.Ink(0x3f6fc0, Surface::Satin)
                    .Box(in.At(x - 0.2f, chair - 0.2f, 0.4f), in.At(x + 0.2f, chair + 0.2f, 0.46f));
                const Vec3 foot = in.At(x, chair);
                in.m.Ink(pal::kIron).Rod(foot, foot + Vec3{0, 0.4f, 0}, 0.03f, 0.03f, 6, false);
                in.m.Rod(foot, foot + Vec3{0, 0.04f, 0}, 0.22f, 0.18f, 8);
                // The backrest goes on the side away from the desk: 94.52 for k 0, 90.68 for k 1.
                const float back = chair + (k ? -0.24f : 0.24f);
                in.m.Ink(0x3f6fc0, Surface::Satin)
                    .Box(in.At(x - 0.2f, back - 0.03f, 0.56f),
                         in.At(x + 0.2f, back + 0.03f, 0.95f));
                // From the backrest 0.4 toward the desk, so 94.12 to 94.52 for k 0. The min and
                // max put the lower end first in both rows.
                in.s.Box(in.At(x - 0.2f, std::min(back, back + (k ? 0.4f : -0.4f))),
                         in.At(x + 0.2f, std::max(back, back + (k ? 0.4f : -0.4f)), 0.45f),
                         Layer::Furniture);
                // The pile starts at 0.722, so it depends on the height of the desk model.
                in.Box(x + 0.2f, z - 0.14f, x + 0.52f, z + 0.1f, 0.722f,
                       0.722f + in.dice.Between(0.03f, 0.16f),
                       in.dice.Pick({pal::kWhite, pal::kRose, pal::kSkyWall, pal::kLemon}), false);
            }
        // Has to count like the loop above: i / 9 is its k, i % 9 its desk. Seat 10 is at x 56.15,
        // z 90.92 and looks along +z at its desk.
        for (int i = 0; i < 18; ++i)
            in.Seat(54.2f + 1.95f * float(i % 9), kStaffChairs[i / 9], i < 9 ? 180 : 0, 0.46f,
                    "Staff_Seat_" + std::to_string(i));
        in.Shelf(South, 55, 70, 0.36f, 1.3f, 3, 0xb8c0cc);
        in.Poster(Sign::CleaningDuties, East, 92.5f, 1.1f, 1.2f);
        for (float x : {57.2f, 65.6f}) StandAt(in, Lockers(7, 3, 0xf2d8ac), North, x);
        Hang(in, NoticeBoard(in.dice), North, 61.4f, 1.1f);
        return;
    }
    if (id == "hoken") {
        // Beds stand 2.2 apart with a screen 1.04 after each: the first is at 22.24, between the
        // beds at 21.2 and 23.4.
        for (int i = 0; i < 3; ++i) {
            in.Bed(21.2f + 2.2f * float(i), 89.4f, 0);
            in.Box(22.24f + 2.2f * float(i), 88.3f, 22.3f + 2.2f * float(i), 90.6f, 0.3f, 1.9f,
                   0xdff2f4);
        }
        in.Prop("Obj/OfficeDesk", 32.5f, 89.2f, 180);
        in.Prop("Obj/OfficeChair", 32.5f, 89.85f, 180);
        in.Shelf(East, 91.5f, 95.5f, 0.4f, 1.8f, 4, pal::kWhite);
        in.Poster(Sign::Posters, West, 94, 1.2f, 0.9f);
        in.Sofa(23.8f, 96.95f, 180, 0x7fb8ac);
        in.Plant(21.4f, 96.9f);
        // These three lay out their things from one point each, chosen to go with the sofa and the
        // desk above. Move one and the other has to follow.
        CheckUp(in, 30.6f);
        WaitingCorner(in, 23.8f, 95.2f);
        TreatmentCorner(in, 31.9f, 91.4f);
        return;
    }
    if (id.starts_with("change_")) {
        in.Shelf(South, q.x0 + 0.4f, q.x1 - 0.4f, 0.5f, 1.8f, 3,
                 id == "change_boys" ? 0x9fc4e4 : 0xf4c4d0);
        const Color cloth = id == "change_boys" ? 0x7fa8d4 : 0xe8a0b4;
        for (float x = q.x0 + 1.2f; x < q.x1 - 1; x += 2.2f) {
            in.Box(x, 91.5f, x + 0.06f, 93.6f, 0, 1.9f, pal::kWhite);
            // The rod needs a partition at its far end too, so this repeats the loop's test for
            // the next x. In a room 8 wide they stand at 1.2, 3.4 and 5.6 from the wall, and the
            // last has no curtain.
            if (x + 2.2f < q.x1 - 1) DressingCurtain(in, x + 0.06f, x + 2.2f, 93.5f, cloth);
        }
        in.Prop("Obj/ChairBenchPark", q.Middle().x, 94.6f, 180);
        return;
    }
    if (id.starts_with("toilets")) {
        for (int i = 0; i < 3; ++i) {
            const float z = 88.9f + 1.5f * float(i);
            in.Toilet(West, z);
            in.Box(q.x0, z + 0.72f, q.x0 + 1.5f, z + 0.77f, 0.1f, 2.0f, 0xcfe4ee);
            // Hinged at the partition's free end and half open. The frame stays turned until the
            // end of the pass, so what is given in room coordinates is drawn before it.
            const Local door(in.m, Move(in.At(q.x0 + 1.5f, z + 0.72f)) * Turn(45));
            in.m.Ink(0x7fc0d8, Surface::Satin).Box({0, 0.1f, -0.04f}, {0.66f, 1.95f, 0});
            // The handle goes right through the door and sticks out 3 cm on both sides.
            in.m.Ink(pal::kSteel, Surface::Gloss)
                .Box({0.56f, 0.95f, -0.07f}, {0.61f, 1.08f, 0.03f});
        }
        in.Box(q.x1 - 0.5f, 89, q.x1 - 0.01f, 93, 0, 0.8f, 0xeef4f6);
        for (float z : {89.8f, 91.f, 92.2f})
            in.Box(q.x1 - 0.42f, z - 0.25f, q.x1 - 0.1f, z + 0.25f, 0.801f, 0.81f, 0x9fd4ea, false,
                   Surface::Gloss);
        in.Box(q.x1 - 0.02f, 89, q.x1 - 0.005f, 93, 1.1f, 1.9f, 0xcfeaf6, false, Surface::Gloss);
        return;
    }
    if (id == "housou") {
        in.Box(62.4f, 88.9f, 70.6f, 89.7f, 0, 0.75f, 0x4a5268);
        // Twenty knobs, 0.25 wide at a pitch of 0.38; the last ends at 70.17, on a desk that
        // reaches 70.6.
        for (int i = 0; i < 20; ++i)
            in.Box(62.7f + 0.38f * float(i), 89.0f, 62.95f + 0.38f * float(i), 89.5f, 0.75f, 0.79f,
                   in.dice.Pick({0xff7a5au, 0x7fd0eau, 0xffd76au, 0xe8ecf2u}), false);
        for (float x : {64.f, 67.f, 69.6f}) in.Prop("Obj/OfficeChair", x, 90.5f, 180);
        in.Shelf(West, 91, 95.5f, 0.4f, 1.7f, 4, 0x6a7590);
        for (float x : {63.2f, 70.f}) Hang(in, Loudspeaker(), South, x, 1.6f);
    }
}

// The id picks the floor or the stage, and whatever is left is fitted out as the store. The
// curtain is made with the floor, so the stage must not add it again.
void Gym(In& in) {
    const Rect q = in.r.rect;
    if (in.r.id == "gym_floor") {
        auto line = [&](float x0, float z0, float x1, float z1, Color c) {
            in.Box(x0, z0, x1, z1, 0.001f, 0.005f, c, false);
        };
        // The court's middle is at x 43.8, z 154.25. Circle and baskets have the 43.8 written out,
        // so it must follow x0 and x1.
        const float x0 = 36, x1 = 51.6f, z0 = 141, z1 = 167.5f, l = 0.05f;
        for (float z : {z0, (z0 + z1) / 2, z1}) line(x0, z - l, x1, z + l, pal::kWhite);
        for (float x : {x0, x1}) line(x - l, z0, x + l, z1, pal::kWhite);
        for (int i = 0; i < 28; ++i) {
            // Each piece ends at the angle where the next begins, so the ring has no gaps. At
            // 0.006 it lies above the white lines, which end at 0.005.
            const float a = 2 * kPi * float(i) / 28, b = 2 * kPi * float(i + 1) / 28;
            const Vec3 o = in.At(43.8f, (z0 + z1) / 2, 0.006f);
            auto at = [&](float t, float r) {
                return o + Vec3{std::cos(t) * r, 0, std::sin(t) * r};
            };
            in.m.Ink(pal::kVermilion).Quad(at(a, 1.8f), at(a, 1.7f), at(b, 1.7f), at(b, 1.8f));
        }
        for (float s : {-1.f, 1.f}) { // baskets hang from the walls over both ends
            // s points out of the court: z + s goes toward the wall, z - s over the players. At
            // the low end the board is at 141.8 and the hoop's middle at 142.12.
            const float z = s < 0 ? z0 + 0.8f : z1 - 0.8f;
            in.Box(42.9f, z - 0.03f, 44.7f, z + 0.03f, 2.9f, 4.0f, pal::kWhite, false);
            in.m.Ink(pal::kIron)
                .Rod(in.At(43.8f, z + s * 0.05f, 3.4f), in.At(43.8f, z + s * 1.2f, 5.6f), 0.06f,
                     0.06f, 6, false);
            in.m.Rod(in.At(43.8f, z + s * 1.2f, 5.6f), in.At(43.8f, z + s * 1.2f, 9.59f), 0.06f,
                     0.06f, 6, false);
            std::vector<Vec3> hoop;
            // Thirteen points for twelve steps: the last repeats the first and closes the ring.
            for (int i = 0; i <= 12; ++i)
                hoop.push_back(in.At(43.8f + 0.23f * std::cos(kPi * float(i) / 6),
                                     z - s * 0.32f + 0.23f * std::sin(kPi * float(i) / 6), 3.05f));
            in.m.Ink(pal::kVermilion).Tube(hoop, 0.02f, 5);
            const Vec3 c = in.At(43.8f, z - s * 0.32f, 3.04f);
            const Ring net[] = {FlatRing(c, 0.22f, 0.22f),
                                FlatRing(c - Vec3{0, 0.4f, 0}, 0.13f, 0.13f)};
            in.m.Ink(pal::kWhite).Loft(net, 10);
            // The yaw looks from the board into the court: 0 at the low end, 180 at the other.
            in.s.out.places.push_back(
                {s < 0 ? "Basket[0]" : "Basket[1]", c, s < 0 ? 0.f : 180.f, in.r.id, 3.05f});
        }
        for (float z = 142; z < 180; z += 6) in.Prop("Obj/ChairBenchPark", q.x0 + 0.5f, z, 90);
        for (int i = 0; i < 4; ++i) in.Seat(33, 162 + 1.1f * float(i), 90, 0); // on the floor

        for (int i = 0; i < 9; ++i) { // wall bars
            const float z = 143 + 2.2f * float(i), x = q.x1;
            // The uprights are 0.07 wide, so they span -1 to 1.05, just what the block below
            // covers.
            for (float u : {-1.f, 0.98f})
                in.Box(x - 0.16f, z + u, x - 0.002f, z + u + 0.07f, 0, 2.7f, pal::kWood, false);
            // Eleven rungs, the lowest at 0.3 and the highest at 0.3 + 10 * 0.22 = 2.5.
            for (int k = 0; k < 11; ++k)
                in.Box(x - 0.14f, z - 0.93f, x - 0.1f, z + 0.98f, 0.3f + 0.22f * float(k),
                       0.34f + 0.22f * float(k), pal::kPaleWood, false);
            in.s.Box(in.At(x - 0.16f, z - 1), in.At(x, z + 1.05f, 2.7f), Layer::Furniture);
        }
        constexpr Color teams[] = {0xe5584a, 0x3f8fd0, 0xffc23a, 0x67b558, 0xa87fd0, 0xf07a9a};
        for (int i = 0; i < 12; ++i) { // one banner for each class
            // Cloth, white disc and emblem each come 1 cm further out from the wall, so none hides
            // another.
            const float z = 142.4f + 3.4f * float(i), x = q.x0 + 0.02f;
            in.Box(x, z - 0.75f, x + 0.03f, z + 0.75f, 1.9f, 4.2f, teams[i % 6], false);
            in.Box(x + 0.02f, z - 0.55f, x + 0.04f, z + 0.55f, 2.1f, 2.5f, pal::kWhite, false);
            in.m.Ink(pal::kWhite)
                .Rod(in.At(x + 0.02f, z, 3.4f), in.At(x + 0.04f, z, 3.4f), 0.45f, 0.45f, 14);
            // Two on in the list, so the emblem never has the entry of its own cloth. With 5 sides
            // the rod becomes a pentagon.
            in.m.Ink(teams[(i + 2) % 6])
                .Rod(in.At(x + 0.03f, z, 3.4f), in.At(x + 0.05f, z, 3.4f), 0.3f, 0.3f, 5);
        }
        // the front of the stage
        in.Box(33.9f, 184.2f, 54.1f, 184.39f, 0, 0.98f, 0xa8683e, false);
        // The first node has no parent, hence -1, and the halves below name it by its index 0.
        // They are added through back(), so no other mover may be pushed in between.
        in.s.out.movers.push_back({Mover::Curtain,
                                   "Stage curtain",
                                   in.h.id,
                                   {{"Curtain", -1, {44, 1.4f, 184.9f}, 180}},
                                   {}});
        // One half is modelled once and used by both nodes. Its thirteen folds start at x 0 and go
        // one way, so stretching it moves the inner edge and leaves the outer end in place.
        const int half = in.s.Model("Stage curtain half", [](Building& b) {
            b.solid.Ink(0xc8404a, Surface::Satin);
            for (float x = 0.07f; x < 1.4f; x += 0.106f) { // gathered; it is stretched to close
                const Ring fold[] = {FlatRing({x, 0.02f, 0}, 0.075f, 0.16f),
                                     FlatRing({x, 7.6f, 0}, 0.075f, 0.1f)};
                b.solid.Loft(fold, 10);
            }
            // Comes after the folds, as it reads their normals. What faces along z keeps its
            // colour, a normal with z 0.5 is darkened by 0.3, a side by 0.6. The abs shades front
            // and back alike, since one half is turned round.
            for (Vertex& v : b.solid.vertices) // stretched, the folds would catch no shade
                v.color = Darker(v.color, 0.6f * (1 - std::abs(v.normal.z)));
        });
        // The halves hang 9.05 from the middle; turning one by 180 makes both grow inward.
        for (float s : {-1.f, 1.f})
            in.s.out.movers.back().nodes.push_back(
                {s < 0 ? "CurtainL" : "CurtainR", 0, {s * 9.05f, 0, 0}, s < 0 ? 0.f : 180.f, half});
        in.Box(34.2f, 184.75f, 53.8f, 184.85f, 8.3f, 9.4f, 0xa8323e, false);
    } else if (in.r.id == "gym_stage") {
        in.Box(42.9f, 189, 45.1f, 189.6f, 0, 1.05f, pal::kDarkWood);
        in.Box(34.05f, 193.6f, 53.95f, 193.84f, 0, 7, 0xffe9c8, false);
        // Two centimetres before the panel at 193.6, and turned toward the hall.
        PutSign(in.m, Sign::Gym, in.At(44, 193.58f, 4.6f), 180, 1.3f);
    } else {
        // Mats 0.155 thick at steps of 0.16: the gap of 5 mm lets each be seen in the pile.
        for (int i = 0; i < 3; ++i)
            in.Box(29.4f, 188.2f, 31.2f, 191.2f, 0.16f * float(i), 0.16f * float(i) + 0.155f,
                   i % 2 ? 0x8fc9f0 : 0x5a8fd0, i == 2);
        // Two by two on the floor, the middle as high as the radius. The spacing of 0.3 is more
        // than the 0.28 across a ball, so they don't run into each other.
        for (int i = 0; i < 4; ++i)
            in.m.Ink(i % 2 ? 0xff9a3c : pal::kWhite, Surface::Satin)
                .Ball(in.At(32.2f + 0.3f * float(i % 2), 192.6f + 0.3f * float(i / 2), 0.14f),
                      {0.14f, 0.14f, 0.14f}, 10, 7);
        in.Shelf(North, 29.4f, 31.6f, 0.5f, 1.6f, 3);
    }
}

} // namespace art::town
