// A shop from outside: its awning and what it puts out towards the street, its sides where other
// streets begin, and its back.
#include "art/town/OutdoorThings.h"
#include "art/town/premises/Dwellings.h"
#include "art/town/premises/street/Shop.h"
#include "art/town/rooms/Paintings.h"

namespace art::town::street {

namespace {

constexpr Color kStripes[] = {0xe8934a, 0x3f9a86, 0xf07a9c, 0xe0503a, 0x4a86c8, 0x8f6ac0};
constexpr float kPots = 0.5f; // so far from the wall they reach

// x leads to the right for whoever has the wall behind them, z away from it.
struct Wall {
    Outside& out;
    const float yaw;
    const Vec3 foot;
    // Stays 0 where a wall is measured from the door instead of its middle; helpers that spread
    // things over the width need it set.
    const float half = 0; // of its width
    Structure work = {};
    // Refers to this very object's work, so a copied Wall would go on drawing into the first one.
    // Pass it by reference.
    Mesh& m = work.solid;

    // Turns a place on the wall into one of the house. Drawing does not need it, as Finish moves
    // the whole work; solids, obstacles and signs do, since they go to the site or the house
    // directly.
    Vec3 At(float x, float z, float up = 0) const { return Away(foot + Vec3{0, up, 0}, yaw, z, x); }
    void Solid(float x, float wide, float high, float deep) {
        out.site.BlockBefore(out.At(At(x, 0)), yaw, wide, high, deep);
    }
    void Lamp(Vec3 at) { work.lamps.push_back({at, 0xffd49a, 55, 8}); }
    // Hands over all that was gathered in work, moved and turned into place. Call it once, after
    // the last drawing on this wall.
    void Finish() { out.work.Add(work, Move(foot) * Turn(yaw)); }
};

void FlowerBoxes(Wall& wall, float low, float high, float deep, Color wood) {
    // Boxes stand 3.4 apart, the first 2 from the left end. With half = 5 they are at -3 and 0.4;
    // the next, at 3.8, would pass the limit of 3.5. Walls of 3.5 or less get none.
    for (float x = 2 - wall.half; x < wall.half - 1.5f; x += 3.4f) {
        wall.m.Ink(wood).Box({x - 0.8f, low, 0.06f}, {x + 0.8f, high, deep});
        for (int i = 0; i < 4; ++i)
            wall.m
                .Ink(wall.out.dice.Pick(
                    {pal::kVermilion, pal::kBlossomDeep, pal::kGold, pal::kLeaf}))
                .Ball({x - 0.6f + 0.4f * float(i), high + 0.06f, (deep + 0.06f) / 2},
                      {0.2f, 0.13f, 0.13f}, 6, 3);
    }
}

void StreetSide(Outside& out) {
    const Door& door = out.house.entrances[0];
    const bool hasUpstairs = out.house.floors.size() > 1;
    // With an upper floor the awning hangs 0.55 below it, which leaves room for the flower boxes
    // above.
    const float awning = hasUpstairs ? out.house.floors[1] - 0.55f : 2.95f;
    Wall wall{out, door.yaw, {out.walls.Middle().x, 0, door.z}, out.walls.Width() / 2};
    Carpenter(wall.work).Awning({0, awning, 0.03f}, 2 * wall.half - 0.8f, 1.15f,
                                out.dice.Pick(kStripes), pal::kWhite);
    // Holds for what is drawn from here on; the awning comes earlier and so is not bound to the
    // near view.
    wall.m.lod = Mesh::Near;
    for (const float side : kSides) {
        for (const float inset : {0.4f, 0.85f})
            Pot(wall.m, {side * (wall.half - inset), 0, 0.28f}, out.dice);
        // One solid for both pots: its middle at 0.62 lies between their insets of 0.4 and 0.85.
        wall.Solid(side * (wall.half - 0.62f), 0.85f, 0.6f, kPots);
    }
    if (hasUpstairs)
        FlowerBoxes(wall, out.house.floors[1] + 0.22f, out.house.floors[1] + 0.4f, 0.32f,
                    pal::kDarkWood);
    wall.m.Ink(pal::kLamp, Surface::Lamp)
        .Ball({wall.half - 0.5f, 2.1f, 0.09f}, {0.1f, 0.14f, 0.1f}, 7, 5);
    wall.Lamp({0, 2.6f, 2.2f});
    wall.Finish();
    out.Sign(out.house.id.c_str(), wall.At(0, 0.09f, awning + 0.02f), door.yaw, 0.62f, 0.07f);
}

void PutOut(Wall& wall, float x, void (*piece)(Pitch&)) {
    constexpr float kMiddle = 0.45f, kHalf = 0.42f;
    const Local beside(wall.m, Move({x, 0, 0.03f}));
    Pitch pitch{wall.m, wall.out.dice};
    piece(pitch);
    // Read only after the piece has drawn, since it may have changed high and wide. A height of 2
    // puts the obstacle's middle at 1, so that it stands on the ground.
    const float up = pitch.high / 2;
    wall.out.site.Block(wall.out.At(wall.At(x, kMiddle, up)), {pitch.wide / 2, up, kHalf}, wall.yaw,
                        Layer::Furniture);
}

void BesideDoor(Outside& out, const Trade& trade) {
    const Door& door = out.house.entrances[0];
    // Measured from the door, not from the middle of the house, so that lanterns and displays
    // flank the entrance wherever it is.
    Wall wall{out, door.yaw, {door.x, 0, door.z}};
    for (const float x : {-3.4f, -1.9f, 1.9f, 3.4f}) { // from the awning
        PaperLantern(wall.m, {x, 2.2f, 0.95f}, 0.15f, trade.lanterns);
        wall.m.Ink(0x3a3d48).Box({x - 0.008f, 2.42f, 0.942f}, {x + 0.008f, 2.645f, 0.958f},
                                 kNoTop | kNoBottom);
    }
    wall.m.lod = Mesh::Near;
    PutOut(wall, -2.25f, trade.left);
    PutOut(wall, 2.25f, trade.right);
    wall.Finish();
}

bool HasNeighbour(const Outside& out, float side) {
    constexpr float kNear = 3;
    const Rect own = out.inTown.parts[0].rect;
    const float x = side > 0 ? own.x1 : own.x0 - kNear;
    // A strip 3 wide along the side, shortened by 1 at both ends so that houses which merely meet
    // the corner do not count. A house from x = 10 to 20 looks at 20 to 23 on one side and 7 to 10
    // on the other.
    const Rect beside{x, own.z0 + 1, x + kNear, own.z1 - 1};
    return std::ranges::any_of(out.site.plan.houses, [&](const House& other) {
        return other.id != out.inTown.id && other.parts[0].rect.Meets(beside);
    });
}

void SideWindow(Wall& wall, float x, float sill, Color awning) {
    constexpr float kHalf = 0.9f, kHigh = 1.4f, kPane = 0.056f;
    // A sill below 2 counts as the ground floor: only there does the window get an awning, and its
    // flower box a solid.
    const bool isLow = sill < 2;
    const float head = sill + kHigh;
    Mesh& m = wall.m;
    m.Ink(wall.out.look.frame)
        .Box({x - kHalf - 0.08f, sill - 0.08f, 0}, {x + kHalf + 0.08f, head + 0.08f, 0.05f},
             kNoBack);
    m.Ink(wall.out.look.glass, Surface::Window);
    // Two panes, each 0.86 wide, leave a bar of 0.08 between them. They lie at 0.056, just in
    // front of the frame's 0.05.
    for (const float left : {x - kHalf, x + 0.04f})
        Sheet(m, left, sill, kHalf - 0.04f, kHigh, kPane);
    if (isLow)
        Carpenter(wall.work).Awning({x, head + 0.25f, 0.03f}, 2.4f, 0.75f, awning, pal::kWhite);
    // Lasts to the end of the function, so the box and its flowers are for the near view, but
    // frame, panes and awning are not.
    const Seen near(m, Mesh::Near);
    m.Ink(pal::kDarkWood).Box({x - 0.85f, sill - 0.3f, 0}, {x + 0.85f, sill - 0.1f, 0.32f});
    for (int i = 0; i < 5; ++i)
        m.Ink(i % 2 ? pal::kLeaf : Lighter(wall.out.dice.Pick(kBright), 0.2f))
            .Ball({x - 0.66f + 0.33f * float(i), sill - 0.04f, 0.19f}, {0.2f, 0.14f, 0.13f}, 6, 3);
    if (isLow) wall.Solid(x, 1.8f, sill, 0.34f);
}

// Where a side street begins, a shop shows its side, too.
void Sides(Outside& out) {
    for (const float side : kSides) {
        if (HasNeighbour(out, side)) continue;
        const Rect& q = out.walls;
        Wall wall{out, side * 90, {side > 0 ? q.x1 : q.x0, 0, q.Middle().y}};
        // Picked once, before the loops, so that the awnings of one side match.
        const Color awning = out.dice.Pick(kBright);
        for (const float floor : out.house.floors)
            for (const float x : {-q.Depth() * 0.27f, q.Depth() * 0.27f})
                SideWindow(wall, x, floor + 0.95f, awning);
        wall.work.Add(VendingMachine(out.dice.Next()), Move({0, 0, 0.82f}));
        wall.Solid(0, 1.04f, 1.9f, 0.85f);
        wall.Finish();
    }
}

// The frame is 0.04 deep, so whatever fills the opening has to lie further out to be seen: the
// door reaches 0.06, the pane 0.045.
void Surround(Wall& wall, float x, float low, float high, float half) {
    wall.m.Ink(wall.out.look.frame)
        .Box({x - half - 0.07f, low - 0.07f, 0}, {x + half + 0.07f, high + 0.07f, 0.04f}, kNoBack);
}

void BackDoor(Wall& wall, float x) {
    constexpr float kHalf = 0.5f, kLow = 0.1f, kHigh = 2.15f;
    Surround(wall, x, kLow, kHigh, kHalf);
    wall.m.Ink(wall.out.dice.Pick({0x4f7f78u, 0x9a5a3cu, 0x5a6fa0u}), Surface::Satin)
        .Box({x - kHalf, kLow, 0.02f}, {x + kHalf, kHigh, 0.06f}, kNoBack);
}

void BackWindow(Wall& wall, float x) {
    constexpr float kHalf = 0.8f, kLow = 1.35f, kHigh = 2.35f, kPane = 0.045f;
    Surround(wall, x, kLow, kHigh, kHalf);
    Pane(wall.m, wall.out.look.glass, wall.out.At({x, 0, 0}))
        .Quad({x - kHalf, kLow, kPane}, {x + kHalf, kLow, kPane}, {x + kHalf, kHigh, kPane},
              {x - kHalf, kHigh, kPane});
}

void PictureLamp(Wall& wall, Vec3 at) { // on an arm above what it shines on
    const Vec3 head = at + Vec3{0, 0.12f, 0.75f};
    wall.m.Ink(pal::kIron).Rod(at, head, 0.04f, 0.04f, 5);
    wall.m.Ink(pal::kLamp, Surface::Lamp).Ball(head, {0.11f, 0.07f, 0.09f}, 8, 5);
    // The light is not in the bulb but 0.9 further out and 0.3 lower, 1.65 from the wall, from
    // where it can reach the picture.
    wall.work.lamps.push_back({head + Vec3{0, -0.3f, 0.9f}, 0xffe2b4, 70, 8});
}

void Mural(Wall& wall) {
    constexpr float kHigh = 3.2f, kLow = 0.35f;
    // Keeps 0.4 free at the right and 3 at the left, where the back door is. With half = 6 the
    // picture is 8.6 wide and runs from -3 to 5.6, while the door ends at -4.
    const float wide = 2 * wall.half - 3.4f, x = wall.half - wide / 2 - 0.4f;
    wall.m.Ink(pal::kWhite)
        .Box({x - wide / 2 - 0.1f, kLow - 0.1f, -0.02f},
             {x + wide / 2 + 0.1f, kLow + kHigh + 0.1f, 0.04f}, kNoBack);
    {
        // The inner block ends this frame before the lamps are placed, as those are given on the
        // wall again.
        const Local picture(wall.m, Move({x, kLow, 0.045f}));
        PaintMural(wall.m, wide, kHigh);
    }
    for (const float side : {-0.33f, 0.f, 0.33f})
        PictureLamp(wall, {x + side * wide, kLow + kHigh + 0.25f, 0});
}

// The avenue sees the back of some shops: they look friendly from there, too.
void AvenueSide(Wall& wall) {
    Outside& out = wall.out;
    const float half = wall.half;
    Carpenter(wall.work).Awning({0, 2.62f, 0.03f}, 2 * half - 1.2f, 0.95f, out.dice.Pick(kStripes),
                                pal::kWhite);
    for (const float share : {-0.6f, 0.f, 0.6f})
        wall.m.Ink(pal::kLamp, Surface::Lamp)
            .Ball({share * half, 2.25f, 0.8f}, {0.12f, 0.16f, 0.12f}, 7, 5);
    wall.Lamp({0, 2.3f, 2});
    wall.m.lod = Mesh::Near;
    AirConditioner(wall.m, {half - 0.8f, 0.05f, 0});
    wall.Solid(half - 0.8f, 0.8f, 0.6f, kPots);
    for (int i = 0; i < 4; ++i) Pot(wall.m, {2.8f + 0.5f * float(i) - half, 0, 0.3f}, out.dice);
    wall.Solid(3.55f - half, 1.9f, 0.6f, kPots);
    // Windows start at 4.4 - half and are 2.9 apart. Signs start midway between door and first
    // window and then take every second gap, as 5.8 is twice 2.9. A new spacing in Back needs a
    // new one here.
    for (float x = 2.95f - half; x < half - 2; x += 5.8f) // between the windows
        PutSign(wall.m, out.dice.Pick({Sign::Posters, Sign::Drawings, Sign::Map}),
                {x, 1.35f, 0.006f}, 0, 0.6f);
    out.Sign(out.house.id.c_str(), wall.At(0, 0.1f, 2.72f), wall.yaw, 0.6f, 0.11f);
}

void Back(Outside& out, bool hasMural) {
    const Door& door = out.house.entrances[0];
    const bool isAtAvenue = door.yaw == 180;
    Wall wall{out,
              180 - door.yaw,
              {out.walls.Middle().x, 0, isAtAvenue ? out.walls.z1 : out.walls.z0},
              out.walls.Width() / 2};
    const float first = 1.5f - wall.half;
    BackDoor(wall, first);
    if (hasMural)
        Mural(wall);
    else
        for (float x = first + 2.9f; x < wall.half - 1; x += 2.9f) BackWindow(wall, x);
    if (isAtAvenue && !hasMural) AvenueSide(wall);
    wall.m.lod = Mesh::Near;
    // The boxes start at 3.72, just above the mural's border, which ends at 3.65.
    if (isAtAvenue) FlowerBoxes(wall, 3.72f, 3.88f, 0.3f, pal::kWhite);
    wall.Finish();
}

} // namespace

// Each step builds and finishes walls of its own, but all roll the same dice, so another order
// would change the colours they get.
void Front(Outside& out) {
    const Trade& trade = TradeOf(out.house.id);
    StreetSide(out);
    BesideDoor(out, trade);
    Sides(out);
    Back(out, trade.hasMural);
}

} // namespace art::town::street
