/*
 * Furnishes one room. Its methods take places in the room's own coordinates, turn them into world
 * ones with At, and write to three sinks: meshes of the cell, bodies of the site, and lists in
 * site.out such as seats, places and counters. Larger pieces are built from smaller ones, as Table
 * is from Chair and Chair from Seat. Pictures, posters and clocks first claim a patch of wall
 * through BareWallNear. The dice are shared by whatever draws from them, so a changed order of
 * calls changes later colours and goods.
 */
#include "art/town/rooms/In.h"

#include "art/town/rooms/Ornaments.h"
#include "art/town/rooms/Paintings.h"

namespace art::town {

// The order of the fields matters: m is taken from cell, and floor comes from Own, which already
// reads corner. Site, house and room are held by reference and must outlive this object.
In::In(Site& site, const House& house, const Room& room)
    : site(site), house(house), room(room),
      cell(site.Inside(house, house.FloorAt(room.y0), room.rect)), m(cell.mesh[town::Solid]),
      corner(room.rect.x0, room.rect.z0), floor(Own(room.rect)), dice(room.dice) {}

// kFacing points out of the room, hence the half turn to step away from the wall.
Vec3 In::Before(Side side, float u, float out) const {
    return Away(OnEdge(floor, side, u), kFacing[side] + 180, out);
}

Mat4 In::OnWall(Side side, float u, float up) const {
    const Vec3 foot = Before(side, u, 0);
    return Move(At(foot.x, foot.z, up)) * Turn(kFacing[side] + 180);
}

// The patch is centred on u, rises from `up` and stands 0.1 m into the room. Turning it to its
// wall can swap the corners, so they are sorted again.
Bounds In::WallPatch(Side side, float u, float up, float wide, float high) const {
    const Mat4 wall = OnWall(side, u, up);
    const Vec3 a = Apply(wall, {-wide / 2, 0, 0}), b = Apply(wall, {wide / 2, high, 0.1f});
    return {Min(a, b), Max(a, b)};
}

bool In::IsBareWall(Side side, float u, float up, float wide, float high) const {
    const Bounds patch = WallPatch(side, u, up, wide, high);
    // One side of the patch lies in the plane of the wall, where rounding could put it just
    // outside; the centimetre allows for that. Height is not held to the room, so the caller picks
    // one that fits.
    const Rect whole = room.rect.Grown(0.01f);
    return whole.Has(patch.lo.x, patch.lo.z) && whole.Has(patch.hi.x, patch.hi.z) &&
           std::ranges::none_of(site.onWalls, [&](const Bounds& other) {
               // Two patches collide only if they overlap along all three axes; ones that merely
               // touch may stay.
               const Vec3 shared = Min(patch.hi, other.hi) - Max(patch.lo, other.lo);
               return shared.x > 0 && shared.y > 0 && shared.z > 0;
           });
}

// Tries u, then 0.1 m to either side, and so on to nearly 1.8 m. Success has an effect even if
// nothing is hung afterwards: the patch is taken and `hung` grows. Callers must use the place
// returned, not their own u.
std::optional<float> In::BareWallNear(Side side, float u, float up, float wide, float high) {
    for (float by = 0; by < 1.8f; by += 0.1f)
        for (const float place : {u + by, u - by})
            if (IsBareWall(side, place, up, wide + 0.1f, high)) {
                // Claimed 0.2 m wider than the thing but tested only 0.1 m wider, which leaves
                // 0.15 m between neighbours. Two clocks of 0.4 m thus hang at least 0.3 + 0.25 =
                // 0.55 m apart.
                site.onWalls.push_back(WallPatch(side, place, up, wide + 0.2f, high));
                hung.push_back({side, place});
                return place;
            }
    return {};
}

std::vector<Rect> In::Doorways(float beside) const {
    constexpr float kAhead = 1.4f, kMoreFromOutside = 0.5f;
    std::vector<Rect> ways;
    const auto keepFree = [&](const Door& d, float more) {
        // Leaves out doors on other storeys.
        if (std::abs(d.y - room.y0) >= 1.5f) return;
        // A door 0.9 m wide keeps 0.45 m free to each side of its middle and 1.4 m before and
        // behind; as an entrance, 0.95 m and 1.9 m. A very wide door gets a square.
        const float aside = d.width / 2 + beside + more, ahead = std::max(kAhead + more, aside);
        const Vec3 half = Abs(Away({}, d.yaw, ahead, aside));
        ways.push_back(Own({d.x - half.x, d.z - half.z, d.x + half.x, d.z + half.z}));
    };
    // The doors of the whole building are asked, since one that opens into this room may be listed
    // with its neighbour.
    for (const Room& other : site.plan.rooms)
        if (other.building == house.id)
            for (const Door& d : other.doors) keepFree(d, 0);
    for (const Door& d : house.entrances) keepFree(d, kMoreFromOutside);
    return ways;
}

void In::Prop(const char* path, float x, float z, float yaw, bool free, float up, float scale) {
    const Bounds& box = site.cupboard.Get(path).box;
    // Two opposite corners of the model's box are turned and then sorted; for quarter turns they
    // span the ground it covers.
    const Vec3 a = Away({x, 0, z}, yaw, box.lo.z * scale, box.lo.x * scale),
               b = Away({x, 0, z}, yaw, box.hi.z * scale, box.hi.x * scale);
    const Rect ground{std::min(a.x, b.x), std::min(a.z, b.z), std::max(a.x, b.x),
                      std::max(a.z, b.z)};
    // The prop is dropped without a word to the caller. The whole footprint counts, not just its
    // middle.
    if (!free &&
        std::ranges::any_of(Doorways(), [&](const Rect& way) { return way.Meets(ground); }))
        return;
    site.Prop(cell, path, At(x, z, up), yaw, room.id, free, scale);
}

// The model's +z side goes to the wall: its origin stands off by the box's reach that way plus 3
// cm. Only doorways are heeded here, not what hangs on the wall.
void In::Against(const char* path, Side side, float u, float up, bool free) {
    const Vec3 at = Before(side, u, site.cupboard.Get(path).box.hi.z + 0.03f);
    Prop(path, at.x, at.z, kFacing[side], free, up);
}

void In::Fixture(const char* id, const char* path, Side side, float u) {
    // The same distance as in Against, so that the recorded place falls on the model; change both
    // together.
    const Vec3 at = Before(side, u, site.cupboard.Get(path).box.hi.z + 0.03f);
    Against(path, side, u);
    hung.push_back({side, u});
    Place(id, at.x, at.z, 0, kFacing[side]);
}

void In::Place(const std::string& id, float x, float z, float up, float yaw) {
    site.out.places.push_back({id, At(x, z, up), yaw, room.id});
}

// The corners may come in either order, which Solid does not allow for by sorting. Boxes that
// start within 3 cm of the floor get no underside, as nobody sees it.
void In::Box(const Rect& ground, float y0, float y1, Color col, bool solid, Surface f) {
    const auto [x0, z0, x1, z1] = ground;
    const Vec3 lo = At(std::min(x0, x1), std::min(z0, z1), y0),
               hi = At(std::max(x0, x1), std::max(z0, z1), y1);
    m.Ink(col, f).Box(lo, hi, y0 < 0.03f ? kNoBottom : 0);
    if (solid) site.Box(lo, hi, Layer::Furniture);
}

void In::Solid(const Rect& ground, float y0, float y1, Layer layer) {
    site.Box(At(ground.x0, ground.z0, y0), At(ground.x1, ground.z1, y1), layer);
}

void In::GlassBox(float x0, float z0, float x1, float z1, float y0, float y1) {
    cell.mesh[town::Glass].Ink(pal::kGlass).Box(At(x0, z0, y0), At(x1, z1, y1));
}

void In::Counter(float x0, float z0, float x1, float z1, Color body, Color top, const char* id,
                 float yaw, bool hasStool) {
    Box(x0, z0, x1, z1, 0, 0.93f, body);
    Box(x0 - 0.05f, z0 - 0.05f, x1 + 0.05f, z1 + 0.05f, 0.93f, kCounterTop, top, false,
        Surface::Satin);
    // Without an id it is mere furniture: nothing is recorded and `hasStool` has no effect.
    if (!id) return;
    const Vec3 middle{(x0 + x1) / 2, 0, (z0 + z1) / 2};
    site.out.counters.push_back({id, At(middle.x, middle.z), yaw, room.id, kCounterTop});
    if (!hasStool) return;
    // The counter's size along yaw. If that is 0.6 m, the stool stands 0.3 + 0.75 = 1.05 m behind
    // the middle and 1.2 m to one side.
    const float deep = IsAlongZ(yaw) ? z1 - z0 : x1 - x0;
    const Vec3 rest = middle + Turned({0, yaw, 0}) * Vec3{-1.2f, 0, -deep / 2 - 0.75f};
    Stool(rest.x, rest.z, yaw, 0.45f, top, id + std::string(" stool"));
}

void In::Rack(float x0, float z0, float x1, float z1, float high, int rows, Color frame,
              float spine) {
    constexpr float kFoot = 0.12f, kBoard = 0.04f;
    const Rect rack{x0, z0, x1, z1};
    const Side behind = rack.Width() > rack.Depth() ? South : West;
    const auto [lo, hi] = EndsOf(rack, behind);
    // Measured from the south or west edge. A rack 0.6 m deep with a spine of 0.5 has its board
    // from 0.28 to 0.32 m, with 0.28 m left on both sides.
    const float before = spine * (std::min(rack.Width(), rack.Depth()) - kBoard);
    const Rect back = StripAlong(rack, behind, lo, hi, before, before + kBoard);
    Box(rack, 0, kFoot, frame, false);
    Solid(rack, 0, high);
    Box(back, kFoot, high, frame, false);
    // With 5 rows and a height of 1.8 m, (1.8 - 0.12) / 5 = 0.336 m. The lowest row stands on the
    // foot and so needs no board of its own.
    const float pitch = (high - kFoot) / float(rows);
    for (int i = 0; i < rows; ++i) {
        const float up = kFoot + pitch * float(i);
        if (i) Box(rack, up - 0.025f, up, frame, false);
        for (const Side side : {behind, Opposite(behind)})
            FillRow(rack, back, side, up, pitch - 0.08f);
    }
}

// With goods, between the rack's back board and its edge on that side.
void In::FillRow(const Rect& rack, const Rect& back, Side side, float up, float high) {
    constexpr float kBehind = 0.02f, kBefore = 0.03f, kBeside = 0.05f, kLeast = 0.05f;
    // 0.28 m beside the board leaves 0.23 m for goods. A board flush with the edge gives -0.05 m,
    // so that side stays empty.
    const float deep = std::abs(EdgeOf(rack, side) - EdgeOf(back, side)) - kBehind - kBefore;
    if (deep < kLeast) return;
    const auto [lo, hi] = EndsOf(rack, side);
    const Vec3 foot = Away(OnEdge(back, side, (lo + hi) / 2), kFacing[side], kBehind);
    // The wares are drawn from the face of the back board outwards, with z towards the edge. They
    // come from `wares`, which has to be set before the rack is built.
    const Local row(m, Move(At(foot.x, foot.z, up)) * Turn(kFacing[side]));
    Row goods{m, dice, hi - lo - 2 * kBeside, high, deep};
    wares(goods);
}

void In::Shelf(Side side, float u0, float u1, float deep, float high, int rows, Color frame) {
    constexpr float kGap = 0.02f;
    const Rect place = StripAlong(floor, side, u0, u1, kGap, kGap + deep);
    // Rack measures its spine from the south or west, so the board is at 0 for those walls and at
    // 1 for the others. Rack also takes the longer side as its length, so a shelf must be longer
    // than it is deep.
    const bool isBackFirst = side == South || side == West;
    Rack(place.x0, place.z0, place.x1, place.z1, high, rows, frame, isBackFirst ? 0 : 1);
}

void In::Plant(float x, float z) {
    constexpr float kWide = 0.27f;
    const Rect inside = floor.Grown(-kWide); // its leaves do not grow through the wall
    const Color pot = dice.Pick({0xc9704au, 0xf2f0eau, 0x5f8fb0u, 0xe8c48au});
    m.Ink(pot, Surface::Satin).Rod(At(x, z), At(x, z, 0.42f), 0.17f, 0.23f, 10);
    m.Ink(0x6e4e3a).Rod(At(x, z, 0.42f), At(x, z, 0.95f), 0.035f, 0.03f, 5, false);
    for (int i = 0; i < 4; ++i) {
        // The world position turns the leaves, so plants in different places look different
        // without using up dice. The first ball sits on top in the middle, the other three lower
        // and 0.2 m aside.
        const float turn = 1.7f * float(i) + At(x, z).x, aside = i ? 0.2f : 0;
        const Vec3 leaves = At(std::clamp(x + aside * std::cos(turn), inside.x0, inside.x1),
                               std::clamp(z + aside * std::sin(turn), inside.z0, inside.z1),
                               1.32f - 0.16f * float(i));
        m.Ink(Mixed(pal::kLeaf, pal::kDeepLeaf, 0.3f * float(i)))
            .Ball(leaves, {kWide, 0.22f, kWide}, 7, 4);
    }
    Solid(x - 0.2f, z - 0.2f, x + 0.2f, z + 0.2f, 0, 1.2f);
    // No view comes from among its leaves.
    Solid({x - 0.36f, z - 0.36f, x + 0.36f, z + 0.36f}, 0.9f, 1.54f, Layer::Wall);
}

void In::Rug(const Rect& ground, Color border, Color middle) {
    rugs.push_back(ground);
    // The middle ends 6 mm above the border, so their tops never share a plane. Both stay below
    // the 5 cm that ShadeFloors passes over.
    Box(ground, 0.002f, 0.014f, border, false);
    Box(ground.Grown(-0.15f), 0.012f, 0.02f, middle, false);
}

void In::Tatami() {
    std::vector<Rect> holes; // of staircases
    // Stairs that end at this floor have their hole in it.
    for (const Stairs& stairs : site.plan.stairs)
        if (stairs.building == house.id && std::abs(stairs.y1 - room.y0) < 0.3f)
            holes.push_back(Own(StairHole(stairs)).Grown(0.02f));
    const auto border = [&](const Rect& whole, float y) {
        std::vector<Rect> parts{whole};
        for (const Rect& hole : holes) parts = Without(parts, hole);
        const bool alongX = whole.Width() > whole.Depth();
        // Cutting out a hole may leave slivers beside it; only pieces as wide as the whole strip
        // are drawn.
        for (const Rect& part : parts)
            if (alongX ? part.Depth() > whole.Depth() - 1e-3f
                       : part.Width() > whole.Width() - 1e-3f)
                Box(part, 0.001f, y, 0x6f8f5a, false);
    };
    // Stops 0.3 m short of the wall to avoid a very narrow last mat: 4 m across gives lines at
    // 0.95, 1.9 and 2.85, but none at 3.8.
    for (float x = floor.x0 + 0.95f; x < floor.x1 - 0.3f; x += 0.95f)
        border({x - 0.025f, floor.z0 + 0.03f, x + 0.025f, floor.z1 - 0.03f}, 0.007f);
    // These lie 2 mm higher than the others, so that crossings do not flicker.
    for (float z = floor.z0 + 1.9f; z < floor.z1 - 0.3f; z += 1.9f)
        border({floor.x0 + 0.03f, z - 0.025f, floor.x1 - 0.03f, z + 0.025f}, 0.009f);
}

void In::Seat(float x, float z, float yaw, float high, const std::string& id) {
    // Named seats are counted too: after one named seat, the next is number 1. Adding a seat
    // earlier renumbers those that follow. NameSeat alters the last seat of the whole list, so it
    // belongs right after the call that made it.
    const auto number = std::ranges::count(site.out.seats, room.id, &Spot::room);
    site.out.seats.push_back(
        {id.empty() ? room.id + "." + std::to_string(number) : id, At(x, z), yaw, room.id, high});
}

void In::Stool(float x, float z, float yaw, float high, Color col, const std::string& id) {
    const Vec3 p = At(x, z);
    m.Ink(pal::kIron).Rod(p, p + Vec3{0, high, 0}, 0.03f, 0.03f, 6, false);
    m.Rod(p, p + Vec3{0, 0.03f, 0}, 0.17f, 0.16f, 8);
    m.Ink(col, Surface::Satin)
        .Rod(p + Vec3{0, high, 0}, p + Vec3{0, high + 0.07f, 0}, 0.2f, 0.19f, 10);
    Solid(x - 0.15f, z - 0.15f, x + 0.15f, z + 0.15f, 0, high);
    Seat(x, z, yaw, high + 0.07f, id);
}

void In::Chair(float x, float z, float yaw, Color cushion) {
    const Local here(m, Move(At(x, z)) * Turn(yaw));
    m.Ink(pal::kWood, Surface::Satin);
    for (float side : {-0.18f, 0.18f}) {
        m.Box({side - 0.018f, 0, 0.15f}, {side + 0.018f, 0.42f, 0.186f}, kNoTop | kNoBottom);
        m.Box({side - 0.018f, 0, -0.2f}, {side + 0.018f, 0.86f, -0.165f}, kNoBottom);
    }
    m.Box({-0.18f, 0.62f, -0.195f}, {0.18f, 0.84f, -0.17f});
    m.Ink(cushion, Surface::Satin).Box({-0.21f, 0.41f, -0.2f}, {0.21f, 0.46f, 0.2f});
    // The body ends at the height of the seat, 0.46 m; the back has none. It is a Block because
    // chairs stand at any angle.
    site.Block(At(x, z, 0.23f), {0.19f, 0.23f, 0.19f}, yaw, Layer::Furniture);
    Seat(x, z, yaw, 0.46f);
}

void In::Cushion(float x, float z, float yaw, Color col) {
    Box(x - 0.27f, z - 0.27f, x + 0.27f, z + 0.27f, 0.004f, 0.06f, col, false, Surface::Satin);
    Seat(x, z, yaw, 0.06f);
}

void In::Sofa(float x, float z, float yaw, Color cloth) {
    // The namespace is needed, as the method of the same name hides the function.
    m.Add(town::Sofa(cloth), Move(At(x, z)) * Turn(yaw));
    // The mesh reaches from -0.5 to about 0.28 in depth, so the body's middle lies 0.11 m behind
    // the origin.
    site.Block(Away(At(x, z, 0.45f), yaw, -0.11f), {1.05f, 0.45f, 0.39f}, yaw, Layer::Furniture);
    for (float right : {-0.45f, 0.45f}) {
        const Vec3 at = Away({x, 0, z}, yaw, 0.03f, right);
        Seat(at.x, at.z, yaw, 0.42f);
    }
}

void In::Table(float x, float z, float radius, Color col, int seats, float turn, Color cushion) {
    const Vec3 p = At(x, z);
    m.Ink(pal::kDarkWood).Rod(p, p + Vec3{0, 0.68f, 0}, 0.04f, 0.04f, 6, false);
    m.Rod(p, p + Vec3{0, 0.03f, 0}, 0.24f, 0.22f, 8);
    m.Ink(col, Surface::Satin)
        .Rod(p + Vec3{0, 0.68f, 0}, p + Vec3{0, 0.72f, 0}, radius, radius, 16);
    // The body is a square whose corners reach 1.06 times the radius, close to the round top.
    const float half = radius * 0.75f;
    Solid(x - half, z - half, x + half, z + half, 0, 0.72f);
    for (int i = 0; i < seats; ++i) {
        const float yaw = turn + 360.f * float(i) / float(seats);
        // Each chair is set back against its own yaw and thus looks at the table. Four seats with
        // no turn look along 0, 90, 180 and 270 degrees.
        const Vec3 chair = Away({x, 0, z}, yaw, -(radius + 0.32f));
        Chair(chair.x, chair.z, yaw, cushion);
    }
}

void In::Lounge(float x, float z, float yaw, Color cloth, Color rug) {
    Rug(x - 2.1f, z - 2.1f, x + 2.1f, z + 2.1f, cloth, rug);
    // Only this table gives way to a doorway; the rug and sofas are placed regardless.
    Prop("Obj/Obj_LowTableA", x, z, yaw);
    for (const float way : {yaw, yaw + 180}) { // they look at each other
        const Vec3 sofa = Away({x, 0, z}, way, -1.5f);
        Sofa(sofa.x, sofa.z, way, cloth);
    }
}

void In::Toilet(Side side, float u) {
    const Vec3 at = Before(side, u, 0.38f);
    // Faces the room, the opposite way to what Against does.
    Prop("Obj/Toilet", at.x, at.z, kFacing[side] + 180);
}

void In::Poster(Sign sign, Side side, float u, float up, float size) {
    if (const auto place = BareWallNear(side, u, up, size * Aspect(sign), size))
        PutSign(m, sign, Apply(OnWall(side, *place, up), {0, 0, 0.03f}), kFacing[side] + 180, size);
}

void In::Picture(Side side, float u, float up, float wide, float high) {
    // Asks for room for the frame, 6 cm on each side. Without a bare place no dice are used.
    const auto place = BareWallNear(side, u, up, wide + 0.12f, high);
    if (!place) return;
    const Local wall(m, OnWall(side, *place, up));
    m.Ink(pal::kGold, Surface::Satin)
        .Box({-wide / 2 - 0.06f, -0.06f, 0.005f}, {wide / 2 + 0.06f, high + 0.06f, 0.035f});
    // Works within `wall`, 3 mm before the front of the frame, and both must last until the
    // picture is painted.
    const Local canvas(m, Move({0, 0, 0.038f}));
    PaintPicture(m, dice, wide, high);
}

void In::Clock(Side side, float u, float up) {
    constexpr float kSize = 0.4f;
    if (const auto place = BareWallNear(side, u, up, kSize, kSize))
        site.Clock(m, Apply(OnWall(side, *place, up), {0, 0, 0.03f}), kFacing[side] + 180, kSize);
}

void In::Words(const char* id, float x, float z, float up, float yaw, float high, float depth,
               Surface surface) {
    site.Sign(cell, id, house.id, At(x, z, up), yaw, high, depth, surface);
}

} // namespace art::town
