// The palace: music in the west wing, books in the east one, pictures and a winter garden in the
// passages, and the great hall with the ball room above it.
#include "art/town/Decor.h"
#include "art/town/Ornaments.h"

namespace art::town {

namespace {

// Furnishes one palace room at a time: PalaceRooms finds the room's id in kRooms, lays what the
// rooms share and then calls the function listed there. The first functions return single pieces
// as meshes about their own origin, the next ones join pieces into groups, and the last ones fill
// whole rooms. Positions are in the same x and z as the room's rect, and in.At turns them into
// points. Colours and books come from in.dice, so the order in which things are made decides how
// they look.
constexpr Color kGilt = 0xe6c26a, kIvory = 0xfffaf0, kBlue = 0x3f5fa0, kRed = 0xb83a4a;

Mesh Harp() {
    Mesh m;
    const Vec3 neck[] = {{-0.42f, 1.72f, 0}, {-0.2f, 1.85f, 0}, {0.1f, 1.6f, 0}, {0.36f, 1.5f, 0}};
    m.Ink(kGilt, Surface::Gloss).Tube(Bent(neck, 2), 0.05f, 6);
    m.Rod({-0.42f, 0.1f, 0}, {-0.42f, 1.75f, 0}, 0.05f, 0.045f, 7);
    m.Rod({-0.4f, 0.12f, 0}, {0.36f, 1.5f, 0}, 0.11f, 0.05f, 7);
    m.Box({-0.55f, 0, -0.2f}, {-0.05f, 0.12f, 0.2f}, kNoBottom);
    // The lower ends climb with the slanting body and the upper ones follow the neck. The first
    // string, at x -0.3, runs from 0.27 to 1.72, the last, at 0.2, from 1.12 to 1.57. Strings 0
    // and 3 are red.
    for (int i = 0; i < 6; ++i) {
        const float x = 0.1f * float(i) - 0.3f;
        m.Ink(i % 3 ? pal::kWhite : kRed)
            .Rod({x, 0.1f + 1.7f * (x + 0.4f), 0}, {x, 1.72f - 0.3f * (x + 0.3f), 0}, 0.005f,
                 0.005f, 3, false);
    }
    return m;
}

Mesh Cello() { // leans on its stand
    Mesh m;
    const Vec3 hub{0, 0.22f, -0.4f}, top{0, 1.08f, -0.32f};
    m.Ink(0x2a2a34, Surface::Satin).Rod(hub, top, 0.016f, 0.014f, 5);
    for (const float yaw : {60.f, 180.f, 300.f})
        m.Rod(hub, Away({hub.x, 0.01f, hub.z}, yaw, 0.34f), 0.014f, 0.014f, 4);
    // These ends are set by hand to meet the tilted body, so they have to follow if the lean
    // changes.
    for (const float side : {-1.f, 1.f}) { // arms below the body, and about the neck
        m.Rod(hub, {0.13f * side, 0.17f, 0.06f}, 0.013f, 0.013f, 4);
        m.Rod(top, {0.05f * side, 1.08f, -0.12f}, 0.011f, 0.011f, 4);
    }
    // Tilts what is drawn from here to the end of the function. The stand has to be drawn before
    // it, or it would lean too.
    const Local lean(m, Tilt(-12));
    m.Ink(0xb8602e, Surface::Gloss).Ball({0, 0.42f, 0}, {0.24f, 0.28f, 0.1f}, 10, 5);
    m.Ball({0, 0.8f, 0}, {0.19f, 0.22f, 0.09f}, 10, 5);
    m.Ink(pal::kDarkWood).Rod({0, 0.5f, 0.1f}, {0, 1.45f, 0.05f}, 0.03f, 0.025f, 5);
    m.Rod({0, 0, 0}, {0, 0.2f, 0}, 0.012f, 0.012f, 4);
    return m;
}

Mesh Globe() {
    Mesh m;
    m.Ink(pal::kDarkWood, Surface::Satin).Rod({0, 0, 0}, {0, 0.5f, 0}, 0.3f, 0.05f, 8);
    m.Ink(0x5fb0dc, Surface::Satin).Ball({0, 0.98f, 0}, Vec3{0.44f}, 12, 7);
    // The centres lie 0.41 to 0.42 from the globe's own, just inside its radius of 0.44, so the
    // balls show as flat patches of land.
    for (const Vec3 land : {Vec3{0.3f, 0.2f, 0.2f}, {-0.2f, 0.1f, 0.36f}, {-0.1f, -0.2f, -0.36f}})
        m.Ink(pal::kLeaf).Ball(land + Vec3{0, 0.98f, 0}, {0.16f, 0.18f, 0.13f}, 7, 4);
    const Local ring(m, Move({0, 0.98f, 0}) * Tilt(0, 0, 70));
    m.Ink(kGilt, Surface::Gloss);
    Hoop(m, 0.5f, 0.02f, 18, 4);
    return m;
}

Mesh Palm(Chance& dice) { // in a tub
    Mesh m;
    m.Ink(dice.Pick({0x4f7fc4u, 0xfdfbf5u, 0xc9704au}), Surface::Satin)
        .Rod({0, 0, 0}, {0, 0.55f, 0}, 0.28f, 0.38f, 8);
    m.Ink(0x8a6a4a).Rod({0, 0.5f, 0}, {0, 2.1f, 0}, 0.07f, 0.05f, 5, false);
    for (int i = 0; i < 7; ++i) {
        // Seven leaves at 360 / 7 degrees. The frame ends with each pass, so the turns do not add
        // up, and the leaf's centre lies 0.62 out so that its inner tip meets the trunk.
        const Local leaf(m, Move({0, 2.1f, 0}) * Turn(51.4f * float(i)) * Tilt(24));
        m.Ink(i % 2 ? pal::kLeaf : pal::kDeepLeaf).Ball({0, 0, 0.62f}, {0.14f, 0.05f, 0.62f}, 5, 3);
    }
    return m;
}

Mesh Bust() {
    Mesh m;
    m.Ink(0xd9cdb8).Box({-0.24f, 0, -0.24f}, {0.24f, 1.05f, 0.24f}, kNoBottom);
    // Shoulders, neck and head each sink a little into what is below, so the bust shows no gaps.
    m.Ink(0xf6f4ee, Surface::Satin).Ball({0, 1.17f, 0}, {0.3f, 0.2f, 0.15f}, 8, 4);
    m.Rod({0, 1.25f, 0}, {0, 1.45f, 0}, 0.09f, 0.08f, 6, false);
    m.Ball({0, 1.58f, 0.01f}, {0.16f, 0.2f, 0.17f}, 9, 6);
    m.Ink(kGilt, Surface::Satin).Ball({0, 1.7f, -0.02f}, {0.18f, 0.09f, 0.18f}, 9, 3);
    return m;
}

// The origin is on the floor at the middle of the back, and the shelves come forward along z.
// AlongWalls is given the same width and height by Library, so the numbers must agree.
Mesh Bookcase(Chance& dice) {
    constexpr float high = 2.5f, wide = 1.3f;
    constexpr int rows = 5;
    Mesh m;
    m.Ink(0x8a5a3a, Surface::Satin).Box({-wide / 2, 0, 0}, {wide / 2, high, 0.06f}, kNoBack);
    for (float s : kSides)
        m.Box({s * wide / 2 - 0.04f, 0, 0}, {s * wide / 2 + 0.04f, high, 0.38f}, kNoBack);
    // Six boards for five rows of books, since the last board is the top. They are 0.472 apart,
    // which leaves 0.432 clear between them.
    for (int i = 0; i <= rows; ++i) {
        const float y = 0.08f + (high - 0.14f) * float(i) / float(rows);
        m.Ink(0x9a6a44, Surface::Satin).Box({-wide / 2, y, 0.05f}, {wide / 2, y + 0.04f, 0.38f});
        const Local row(m, Move({0, y + 0.04f, 0.06f}));
        // The books get 1.18 of the 1.22 between the side boards. The top board gets none.
        if (i < rows) Fill({m, dice, wide - 0.12f, 0.36f, 0.26f}, "palace_c");
    }
    return m;
}

// Groups stand on a rug, near the doors, and are left out where something is in the way.
using Group = void (*)(In& in, float x, float z);
void Put(In& in, Group group, float x, float z, Color rug) {
    // A group claims a square 4.4 wide, which is also the size of its rug.
    const Rect spot = Rect{x, z, x, z}.Grown(2.2f);
    const std::vector<Rect> taken = TakenFloor(in, 0.6f);
    // Tested before anything is laid, so a group comes whole with its rug or not at all. One left
    // out draws nothing from the dice either.
    if (std::ranges::any_of(taken, [&](const Rect& r) { return r.Meets(spot); })) return;
    in.Rug(spot.x0, spot.z0, spot.x1, spot.z1, rug, Lighter(rug, 0.55f));
    group(in, x, z);
}

void Chairs(In& in, float x, float z, float far, std::initializer_list<float> yaws, Color cloth) {
    for (float yaw : yaws) { // they look towards the middle
        // Each chair is moved back along its own yaw, so looking along that yaw it faces the
        // middle. With yaw 90 and far 1.85 it stands 1.85 back from the centre.
        const Vec3 at = Away({x, 0, z}, yaw, -far);
        in.Chair(at.x, at.z, yaw, cloth);
    }
}

void Piano(In& in, float x, float z) {
    Stand(in, GrandPiano(), x, z - 0.5f);
    in.Stool(x, z + 0.75f, 180, 0.4f, 0x2a2a34);
    Chairs(in, x, z - 0.2f, 1.85f, {90, 270}, kBlue);
}
void Strings(In& in, float x, float z) {
    Stand(in, Harp(), x - 1, z, 30);
    Stand(in, Cello(), x + 1, z + 0.6f, -30);
    Stand(in, Cello(), x + 0.9f, z - 0.7f, -60);
    Chairs(in, x, z, 1.7f, {0, 180}, kBlue);
}
void Readers(In& in, float x, float z) {
    in.Table(x, z, 0.75f, 0x8a5a3a, 4, 45, 0x3f7f5a);
    // Lamp and books are built up from the table's top at 0.72: the stem reaches 1.05, where the
    // shade begins.
    in.m.Ink(0x3f7f5a, Surface::Lamp).Rod(in.At(x, z, 1.05f), in.At(x, z, 1.22f), 0.2f, 0.1f, 10);
    in.m.Ink(kGilt, Surface::Gloss).Rod(in.At(x, z, 0.72f), in.At(x, z, 1.05f), 0.03f, 0.02f, 6);
    for (const Vec2 at : {Vec2{0.35f, 0.1f}, {-0.35f, -0.2f}})
        in.Box(x + at.x - 0.14f, z + at.y - 0.1f, x + at.x + 0.14f, z + at.y + 0.1f, 0.72f, 0.78f,
               in.dice.Pick({kRed, kBlue, Color(0xd9a441)}), false);
}
void World(In& in, float x, float z) {
    Stand(in, Globe(), x, z);
    Chairs(in, x, z, 1.5f, {45, 225}, 0x3f7f5a);
}

// The thing is made afresh for each free place, so no two bookcases need hold the same books, and
// a blocked place costs no draws.
void AlongWalls(In& in, float pitch, const std::function<Mesh()>& thing, float wide, float high) {
    const Rect& q = in.r.rect;
    for (Side side : {West, East})
        for (float z = q.z0 + 1.6f; z < q.z1 - 1; z += pitch)
            if (in.IsBareWall(side, z, 0, wide, high)) StandAt(in, thing(), side, z);
}

void Pictures(In& in, float pitch) {
    const Rect& q = in.r.rect;
    for (float z = q.z0 + 3.3f; z < q.z1 - 2; z += pitch)
        for (Side side : {West, East}) in.Picture(side, z, 1.4f, 0.7f, 1);
}

// Groups stand 5.8 from the middle. Their rugs begin at 3.6, clear of the carpet, which ends at
// 1.2, and of the columns that Rows sets at 2.2.
void MusicWing(In& in) {
    const Rect& q = in.r.rect;
    const float x = q.Middle().x;
    Put(in, Piano, x + 5.8f, q.z1 - 4.4f, kBlue);
    Put(in, Strings, x - 5.8f, q.z1 - 4.4f, 0xa87fd0);
    Put(in, Strings, x + 5.8f, q.Middle().y + 4.4f, 0xa87fd0);
    Put(in, Piano, x - 5.8f, q.Middle().y, kBlue);
    Pictures(in, 7.1f);
}

void Library(In& in) {
    const Rect& q = in.r.rect;
    const float x = q.Middle().x;
    Put(in, Readers, x - 5.8f, q.z1 - 4.4f, 0x3f7f5a);
    Put(in, World, x + 5.8f, q.z1 - 4.4f, 0xd9a441);
    Put(in, Readers, x + 5.8f, q.Middle().y, 0x3f7f5a);
    Put(in, Readers, x - 5.8f, q.Middle().y + 4.4f, 0x3f7f5a);
    // The bookcases come after the reading groups. The lambda holds in by reference, which is fine
    // because AlongWalls calls it before returning.
    AlongWalls(
        in, 3.3f, [&] { return Bookcase(in.dice); }, 1.3f, 2.5f);
}

void WinterGarden(In& in) {
    const Rect& q = in.r.rect;
    for (float z = q.z0 + 2; z < q.z1 - 1; z += 3.5f)
        for (float x : {q.x0 + 0.8f, q.x1 - 0.8f}) {
            // The side adds one to the count, so a palm faces a planter across the passage. At 2
            // from the end the division gives 0, so the west side has the planter; at 5.5 it gives
            // 1 and they change places.
            const bool isPalm = (int(z - q.z0) / 3 + (x > q.Middle().x)) % 2;
            Stand(in, isPalm ? Palm(in.dice) : Planter(2.2f, in.dice), x, z, isPalm ? 0 : 90);
        }
}

void Gallery(In& in) {
    const Rect& q = in.r.rect;
    for (float z = q.z0 + 2.5f; z < q.z1 - 2; z += 3.3f)
        for (Side side : {West, East}) in.Picture(side, z, 1.2f, 1.2f, 1.3f);
    // Busts fill every second gap between pictures: those hang at 2.5 and 5.8 from the end, and
    // the first bust stands at 4.2. They look into the passage.
    for (float z = q.z0 + 4.2f; z < q.z1 - 2; z += 6.6f)
        for (float x : {q.x0 + 0.6f, q.x1 - 0.6f})
            Stand(in, Bust(), x, z, x < q.Middle().x ? 90 : -90);
}

void Chandeliers(In& in) { // between columns, the length of a hall
    // Six places from -33.9 to 18.1, fixed in x and shared by the great hall and the ball room
    // above it. Columns take their height from the room, so they reach the ceiling in both.
    for (float x = -33.9f; x < 19; x += 10.4f) {
        in.m.Add(Chandelier(), Move({x, in.r.y1, in.r.rect.Middle().y}));
        for (float z : {1074.f, 1085.6f}) Stand(in, Column(in.r.y1 - in.r.y0, kIvory, kGilt), x, z);
    }
}

void GreatHall(In& in) {
    // The second carpet starts where the first one ends, at 1080.4. Overlapping at the same height
    // they would flicker.
    in.Box(-34, 1080.4f, 18, 1083.4f, 0.002f, 0.014f, 0xb83a4a, false);
    in.Box(-10.4f, 1067.5f, -5.4f, 1080.4f, 0.002f, 0.014f, 0xb83a4a, false);
    in.Box(-20, 1088, 4, 1090, 0.70f, 0.76f, pal::kWhite, false, Surface::Satin);
    // One box from the floor to the table's top stands for the top and its three legs.
    in.s.Box(in.At(-20, 1088), in.At(4, 1090, 0.76f), Layer::Furniture);
    for (float x : {-18.f, -8.f, 2.f})
        in.Box(x - 0.3f, 1088.6f, x + 0.3f, 1089.4f, 0, 0.7f, 0xe6c26a, false);
    // Twelve places a side from x -18.8 to 3.2, with both rows of chairs 1.55 from the table's
    // middle at 1089.
    for (int i = 0; i < 12; ++i) {
        const float x = -18.8f + 2 * float(i);
        in.Chair(x, 1087.45f, 0, 0xb83a4a);
        in.Chair(x, 1090.55f, 180, 0xb83a4a);
        in.m.Ink(pal::kWhite, Surface::Gloss)
            .Rod(in.At(x, 1088.35f, 0.76f), in.At(x, 1088.35f, 0.775f), 0.13f, 0.14f, 10);
        in.m.Rod(in.At(x, 1089.65f, 0.76f), in.At(x, 1089.65f, 0.775f), 0.13f, 0.14f, 10);
        // Candles stand halfway between two places, after the 2nd, 5th, 8th and 11th: the first at
        // x -15.8. The comma keeps the flame under the same condition as its stick.
        if (i % 3 == 1)
            in.m.Ink(pal::kGold, Surface::Gloss)
                .Rod(in.At(x + 1, 1089, 0.76f), in.At(x + 1, 1089, 1.05f), 0.05f, 0.02f, 6),
                in.m.Ink(0xffd88a, Surface::Lamp)
                    .Ball(in.At(x + 1, 1089, 1.1f), {0.025f, 0.05f, 0.025f}, 5, 4);
    }
    in.Fixture("Palace fireplace", "Scene/Fireplace", North, -9.63f);
    in.Lounge(-30, 1078, 90);
    in.Lounge(14.5f, 1077, 90);
    in.Lounge(-22, 1071.6f, 0, 0x3f5fa0);
    in.Lounge(6, 1071.6f, 0, 0x3f5fa0);
    // The offset of 1.8 puts pictures at -13.4 and -6, one on either side of the fireplace at
    // -9.63.
    for (float x = -30; x < 20; x += 7.4f) in.Picture(North, x + 1.8f, 1.5f, 1.0f, 1.4f);
    for (float x : {-38.f, 22.f}) in.Plant(x, 1069), in.Plant(x, 1095.4f);
    Chandeliers(in);
    for (float z : {1070.5f, 1074.f})
        for (float s : kSides) Stand(in, FlowerUrn(in.dice), -7.9f + s * 3.2f, z);
}

void ThroneAndFloor(In& in) {
    const Vec2 c = in.r.rect.Middle();
    for (int i = 0; i < 4; ++i) { // inlaid for the dance
        // Radii of 7, 5.5, 4 and 2.5, each disc 0.004 above the wider one, so the smaller ones
        // show and nothing flickers.
        const float radius = 7.f - 1.5f * float(i), y = 0.02f + 0.004f * float(i);
        in.m.Ink(i % 2 ? 0xfff2d8
                 : i   ? kGilt
                       : 0x4f7fc4,
                 Surface::Satin)
            .Rod(in.At(c.x, c.y, y - 0.008f), in.At(c.x, c.y, y), radius, radius, 32);
    }
    for (float s : {-1.f, 1.f}) {
        const float x = c.x + s * 0.75f;
        // The back and the seat depend on Stand having placed the throne, so nobody is offered a
        // seat where there is none.
        if (Stand(in, Throne(), x, 1094.2f, 180)) {
            Put(in, BackOfThrone(), x, 1094.2f, 180);
            in.Seat(x, 1094.2f, 180, 0.46f);
        }
        Stand(in, FlowerUrn(in.dice), c.x + s * 2.4f, 1094.2f);
    }
    Stand(in, GrandPiano(), c.x + 8.5f, 1091.5f, 220);
}

void BallRoom(In& in) { // people sit round the floor
    const Rect& q = in.r.rect;
    const float x = q.Middle().x;
    ThroneAndFloor(in);
    // At 15 and more from the middle the seats stay well outside the inlaid floor, whose radius is
    // 7.
    for (float u : {-24.f, -15.f, 15.f, 24.f}) {
        in.Lounge(x + u, q.z0 + 7, 0, kBlue);
        in.Table(x + u, q.z1 - 7, 0.8f, pal::kWhite, 5, 0, kRed);
    }
    Pictures(in, 7.1f);
    Chandeliers(in);
}

void Rows(In& in, bool hasUrns) { // down the middle of a wing
    const Rect& q = in.r.rect;
    const float x = q.Middle().x;
    for (float z = q.z0 + 3; z < q.z1 - 2; z += 6) {
        // Starting at 3 and going by 6 gives 0.5, 1.5, 2.5 before the cut, far from a whole
        // number, so rounding cannot upset the alternation of columns and chandeliers.
        const bool isColumn = int((z - q.z0) / 6) % 2 == 0;
        if (!isColumn) in.m.Add(Chandelier(), Move({x, in.r.y1, z}));
        for (float s : kSides)
            if (isColumn)
                Stand(in, Column(in.r.y1 - in.r.y0, kIvory, kGilt), x + s * 2.2f, z);
            else if (hasUrns)
                Stand(in, FlowerUrn(in.dice), x + s * 2.2f, z);
    }
}

// A carpet of 0 means none, so black cannot be chosen; the two halls lay their own. No entry may
// be the beginning of another, since the search does not stop at a match and the room would be
// furnished twice.
constexpr struct {
    const char* room; // or how its name begins
    void (*furnish)(In&);
    Color carpet = 0; // along the middle of a wing
} kRooms[] = {{"palace_a", MusicWing, kBlue},  {"palace_b", Gallery, kRed},
              {"palace_c", Library, 0x3f7f5a}, {"palace_d1", WinterGarden, 0x8fb87a},
              {"palace_d2", Gallery, kRed},    {"palace_e1", GreatHall},
              {"palace_e2", BallRoom}};

} // namespace

void PalaceRooms(In& in) {
    const Rect& q = in.r.rect;
    const float x = q.Middle().x;
    for (const auto& [room, furnish, carpet] : kRooms) {
        // A room that matches no entry gets nothing, not even the beams.
        if (!in.r.id.starts_with(room)) continue;
        Beams(in, 4, 0xf2dca8, true);
        Band(in, 3.45f, 3.6f, kGilt);
        if (carpet) {
            in.Box(x - 1.2f, q.z0 + 1, x + 1.2f, q.z1 - 1, 0.002f, 0.014f, carpet, false);
            // Columns and urns are set before the furniture, which has to find its place around
            // them. Urns need a wing more than 12 wide.
            Rows(in, q.Width() > 12);
        }
        furnish(in);
    }
}

} // namespace art::town
