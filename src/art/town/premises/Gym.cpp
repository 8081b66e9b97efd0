/*
 * Builds a sports hall with a marked court, baskets, wall bars and banners, then its stage, its
 * store and the painted front. SportsHall calls one helper for each kind of equipment, and the
 * court's constants place both the lines and the baskets. Most of it is drawn straight into the
 * room's mesh, while the baskets are also listed as places and the stage curtain as a mover with
 * parts of its own. Ink stays in force until the next Ink, so several helpers draw more than one
 * shape after setting it once.
 */
#include "art/town/premises/PaintedWalls.h"
#include "art/town/premises/Premises.h"

namespace art::town {

namespace {

constexpr float kCourtWest = 6.85f, kCourtEast = 22.45f, kCourtSouth = 1.5f, kCourtNorth = 28;
// (6.85 + 22.45) / 2 = 14.65; circle, boards and rims are centred on it.
constexpr float kMiddle = (kCourtWest + kCourtEast) / 2;

void MiddleCircle(In& in) {
    constexpr int kSteps = 28;
    // 0.006 is just above the white lines, which end at 0.005, so the circle lies over the halfway
    // line without flicker.
    const Vec3 middle = in.At(kMiddle, (kCourtSouth + kCourtNorth) / 2, 0.006f);
    const auto on = [&](int step, float radius) {
        const float a = 2 * kPi * float(step) / kSteps;
        return middle + Vec3{std::cos(a) * radius, 0, std::sin(a) * radius};
    };
    in.m.Ink(pal::kVermilion);
    // A ring 0.1 wide made of 28 flat pieces. Step 28 is a full turn, so the last piece meets the
    // first. The corners go round so that the faces look up.
    for (int i = 0; i < kSteps; ++i)
        in.m.Quad(on(i, 1.8f), on(i, 1.7f), on(i + 1, 1.7f), on(i + 1, 1.8f));
}

void Court(In& in) {
    constexpr float kHalf = 0.05f; // of a line's width
    const auto line = [&](float x0, float z0, float x1, float z1) {
        in.Box(x0, z0, x1, z1, 0.001f, 0.005f, pal::kWhite, false);
    };
    for (const float z : {kCourtSouth, (kCourtSouth + kCourtNorth) / 2, kCourtNorth})
        line(kCourtWest, z - kHalf, kCourtEast, z + kHalf);
    for (const float x : {kCourtWest, kCourtEast})
        line(x - kHalf, kCourtSouth, x + kHalf, kCourtNorth);
    MiddleCircle(in);
}

// On an arm that hangs from the ceiling; `out` leads away from the court.
void Basket(In& in, const char* id, float z, float out) {
    constexpr float kRim = 3.05f, kRadius = 0.23f;
    in.Box(kMiddle - 0.9f, z - 0.03f, kMiddle + 0.9f, z + 0.03f, 2.9f, 4, pal::kWhite, false);
    // With `out` = -1 and z = 2.3, the arm leaves the back of the board at 2.25 and bends at 1.1,
    // while the rim lies on the court side at 2.62.
    const Vec3 bend = in.At(kMiddle, z + out * 1.2f, 5.6f);
    in.m.Ink(pal::kIron).Rod(in.At(kMiddle, z + out * 0.05f, 3.4f), bend, 0.06f, 0.06f, 6, false);
    in.m.Rod(bend, bend + Vec3{0, 3.99f, 0}, 0.06f, 0.06f, 6, false);
    const Vec3 rim = in.At(kMiddle, z - out * 0.32f, kRim);
    std::vector<Vec3> hoop;
    // 13 points for 12 pieces of 30 degrees; the last repeats the first to close the hoop.
    for (int i = 0; i <= 12; ++i) {
        const float a = kPi * float(i) / 6;
        hoop.push_back(rim + Vec3{kRadius * std::cos(a), 0, kRadius * std::sin(a)});
    }
    in.m.Ink(pal::kVermilion).Tube(hoop, 0.02f, 5);
    const Vec3 top = rim - Vec3{0, 0.01f, 0};
    const Ring net[] = {FlatRing(top, 0.22f, 0.22f),
                        FlatRing(top - Vec3{0, 0.4f, 0}, 0.13f, 0.13f)};
    in.m.Ink(pal::kWhite).Loft(net, 10);
    // Yaw 0 looks north and belongs to the southern basket, 180 to the northern one, so that both
    // look into the court.
    in.site.out.places.push_back({id, top, out < 0 ? 0.f : 180.f, in.room.id, kRim});
}

void WallBars(In& in, float z) {
    const float wall = in.floor.x1;
    for (const float post : {z - 1, z + 0.98f})
        in.Box(wall - 0.16f, post, wall - 0.002f, post + 0.07f, 0, 2.7f, pal::kWood, false);
    for (int i = 0; i < 11; ++i) {
        // Eleven bars from 0.3 to 2.5, below the posts' top at 2.7. They run from the inner side
        // of one post to that of the other.
        const float y = 0.3f + 0.22f * float(i);
        in.Box(wall - 0.14f, z - 0.93f, wall - 0.1f, z + 0.98f, y, y + 0.04f, pal::kPaleWood,
               false);
    }
    // One block for the posts and bars together. It is 2.05 long, and SportsHall sets the frames
    // 2.2 apart, which leaves 0.15 between neighbours.
    in.Solid(wall - 0.16f, z - 1, wall, z + 1.05f, 0, 2.7f);
}

void ClassBanners(In& in) {
    constexpr Color kClasses[] = {0xe5584a, 0x3f8fd0, 0xffc23a, 0x67b558, 0xa87fd0, 0xf07a9a};
    const auto disc = [&](float out, float z, float radius, int sides) {
        in.m.Rod(in.At(out, z, 3.4f), in.At(out + 0.02f, z, 3.4f), radius, radius, sides);
    };
    for (int i = 0; i < 12; ++i) {
        const float z = 2.9f + 3.4f * float(i);
        in.Box(0.02f, z - 0.75f, 0.05f, z + 0.75f, 1.9f, 4.2f, kClasses[i % 6], false);
        // Label and discs each reach a little further from the wall than the cloth, whose face is
        // at 0.05; otherwise they would be hidden in it.
        in.Box(0.04f, z - 0.55f, 0.06f, z + 0.55f, 2.1f, 2.5f, pal::kWhite, false);
        in.m.Ink(pal::kWhite);
        disc(0.04f, z, 0.45f, 14);
        // Two colours further on in a list of six, so the emblem never has the colour of its own
        // cloth. Banner 5 takes cloth 5 and emblem 1.
        in.m.Ink(kClasses[(i + 2) % 6]);
        disc(0.05f, z, 0.3f, 5);
    }
}

void DrawHalfCurtain(Structure& b) { // gathered; it is stretched to close
    b.solid.Ink(0xc8404a, Surface::Satin);
    // 13 folds, the last at x = 1.342. They are 0.106 apart and 0.15 wide, so they overlap and
    // leave no gaps.
    for (float x = 0.07f; x < 1.4f; x += 0.106f) {
        const Ring fold[] = {FlatRing({x, 0.02f, 0}, 0.075f, 0.16f),
                             FlatRing({x, 7.6f, 0}, 0.075f, 0.1f)};
        b.solid.Loft(fold, 10);
    }
    // Shade is painted into the vertices: one that faces straight along z keeps its colour, one
    // that faces sideways is darkened by 0.6. It has to follow the loop that makes the folds.
    for (Vertex& v : b.solid.vertices) // stretched, the folds would catch no shade
        v.color = Darker(v.color, 0.6f * (1 - std::abs(v.normal.z)));
}

void StageCurtain(In& in) {
    constexpr float kHalf = 9.05f;
    // Both halves use this one model, the right one turned by 180 degrees. Each hangs 9.05 from
    // the middle, over six times its gathered width of about 1.4, which is what stretching has to
    // make up.
    const int half = in.site.Model("Stage curtain half", DrawHalfCurtain);
    in.site.out.movers.push_back({Mover::Curtain,
                                  "Stage curtain",
                                  in.house.id,
                                  {{"Curtain", -1, in.At(14.85f, 45.4f, 1), 180},
                                   {"CurtainL", 0, {-kHalf, 0, 0}, 0, half},
                                   {"CurtainR", 0, {kHalf, 0, 0}, 180, half}},
                                  {}});
    // Hides the upper edge of the curtain: that hangs from 1 + 7.6 = 8.6, and this board comes
    // down to 8.3.
    in.Box(5.05f, 45.25f, 24.65f, 45.35f, 8.3f, 9.4f, 0xa8323e, false);
}

void SportsHall(In& in) {
    Court(in);
    Basket(in, "Basket[0]", kCourtSouth + 0.8f, -1);
    Basket(in, "Basket[1]", kCourtNorth - 0.8f, 1);
    for (int i = 0; i < 7; ++i) in.Prop("Obj/ChairBenchPark", 0.5f, 2.5f + 6 * float(i), 90);
    for (int i = 0; i < 4; ++i) in.Seat(3.85f, 22.5f + 1.1f * float(i), 90, 0); // on the floor
    for (int i = 0; i < 9; ++i) WallBars(in, 3.5f + 2.2f * float(i));
    for (int i = 0; i < 5; ++i) {
        // Cones and straw figures share this z, so they form five pairs across the hall.
        const float z = 6.5f + 2.5f * float(i);
        in.Ornament("Obj/SafetyCone", 3.35f, z);
        in.Ornament("Scene/StrawFigure", 26.35f, z, 0, -90);
    }
    ClassBanners(in);
    in.Box(4.75f, 44.7f, 24.95f, 44.89f, 0, 0.98f, 0xa8683e, false); // the front of the stage
    StageCurtain(in);
}

void Stage(In& in) {
    in.Box(8.9f, 4.4f, 11.1f, 5, 0, 1.05f, pal::kDarkWood);
    in.Box(0.05f, 9, 19.95f, 9.24f, 0, 7, 0xffe9c8, false);
    PutSign(in.m, Sign::Gym, in.At(10, 8.98f, 4.6f), 180, 1.3f);
}

void Store(In& in) {
    for (int i = 0; i < 3; ++i) { // mats
        const float y = 0.16f * float(i);
        // Each mat is 0.155 thick on a step of 0.16, which leaves a thin dark joint.
        in.Box(0.25f, 3.6f, 2.05f, 6.6f, y, y + 0.155f, i % 2 ? 0x8fc9f0 : 0x5a8fd0, i == 2);
    }
    for (int i = 0; i < 4; ++i)
        in.m.Ink(i % 2 ? 0xff9a3c : pal::kWhite, Surface::Satin)
            .Ball(in.At(3.05f + 0.3f * float(i % 2), 8 + 0.3f * float(i / 2), 0.14f), Vec3{0.14f},
                  10, 7);
    in.Shelf(North, 0.25f, 2.45f, 0.5f, 1.6f, 3);
}

void PaintedBall(Mesh& m, Vec3 at, Color skin, Color seam) {
    const Local here(m, Move(at));
    m.Ink(skin, Surface::Satin).Rod({}, {0, 0, 0.07f}, 1.1f, 1.034f, 24);
    m.Ink(seam);
    const auto line = [&](Vec2 a, Vec2 b) {
        Beam(m, {a.x, a.y, 0.07f}, {b.x, b.y, 0.07f}, 0.06f, 0.02f, {0, 0, 1});
    };
    line({-1.04f, 0}, {1.04f, 0});
    line({0, -1.04f}, {0, 1.04f});
    for (const float side : kSides) {
        const auto on = [&](int step) {
            const float a = Rad(15 * float(step));
            // Each curved seam is a piece of a unit circle whose middle lies 1.5 to the side. Step
            // 0 gives 0.5 from the centre; steps -3 and 3 are 45 degrees and give (0.79, ±0.71),
            // close to the ball's edge.
            return Vec2{side * (1.5f - std::cos(a)), std::sin(a)};
        };
        for (int i = -3; i < 3; ++i) line(on(i), on(i + 1));
    }
}

void Front(Outside& out) {
    out.Name(out.AboveDoor(), 0.9f);
    out.DoorLamp();
    PaintBands(out, 0x8fb4e0);
    // Keep this alive until both balls are drawn: their places are counted in this frame, from the
    // middle of the wall and turned to face south.
    const Local wall(out.m, Move({out.walls.Middle().x, 0, 0}) * Turn(180));
    PaintedBall(out.m, {-8, 2.9f, 0}, 0xf2903a, 0x6a4038);
    PaintedBall(out.m, {8, 2.9f, 0}, 0xffd76a, 0x3f6fc0);
}

constexpr Interior kRooms[] = {{"gym_floor", SportsHall},
                               {.id = "gym_stage", .furnish = Stage, .blind = On(North)},
                               {"gym_store", Store}};

} // namespace

extern const Premises kGym{"gym", kRooms, Front};

} // namespace art::town
