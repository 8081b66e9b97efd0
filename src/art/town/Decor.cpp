/*
 * Places meshes in a furnished room, on its floor, on its walls and under its ceiling, and gives
 * way to what is there already. Things for the floor go from StandAt through Stand to Put, which
 * draws and blocks; Stand first asks TakenFloor, so the order of calls decides who gets a place.
 * Things for the walls go through Hang, which asks the room for a bare stretch. Beams reads the
 * lamps and shafts of the built house, so the house has to be finished before.
 */
#include "art/town/Decor.h"

#include "math/Bounds.h"

namespace art::town {

namespace {

// The box starts inside out, so that the first vertex replaces both corners. A mesh without
// vertices gives it back like that, with lo above hi.
Bounds ExtentOf(const Mesh& thing, const Mat4& at = {}) {
    Bounds box{Vec3{1e9f}, Vec3{-1e9f}};
    for (const Vertex& v : thing.vertices) box = Joined(box, {Apply(at, v.pos), Apply(at, v.pos)});
    return box;
}

std::pair<float, float> EndsOf(const Rect& room, Side side) {
    return side == North || side == South ? std::pair{room.x0, room.x1}
                                          : std::pair{room.z0, room.z1};
}

// Between the lamps, which hang in the middles of as many fields.
std::vector<float> Lines(float lo, float hi, float pitch, int mostLamps) {
    // A wall of 10 m with a pitch of 1 has 2 fields of 5 m, each cut into 5 parts, which gives
    // lines at 1, 2 and so on up to 9. The number of parts is odd, so no line falls on the middle
    // of a field, here 2.5 and 7.5. The walls themselves get none.
    const int fields = std::clamp(int((hi - lo) / 4.6f + 0.4f), 1, mostLamps);
    const float field = (hi - lo) / float(fields);
    const int each = int(field / pitch / 2) * 2 + 1;
    std::vector<float> lines;
    for (int i = 1; i < fields * each; ++i) lines.push_back(lo + field * float(i) / float(each));
    return lines;
}

} // namespace

std::vector<Rect> TakenFloor(const In& in, float besideDoors) {
    std::vector<Rect> taken = in.Doorways(besideDoors);
    for (const Collider& c : in.s.out.colliders) {
        const Bounds box = BoundsOf(c);
        // What ends within 2 cm of the floor, or begins more than 2.2 m above it, takes no floor
        // away.
        if (c.layer == Layer::Furniture && box.lo.y <= in.r.y0 + 2.2f &&
            box.hi.y >= in.r.y0 + 0.02f)
            taken.push_back({box.lo.x, box.lo.z, box.hi.x, box.hi.z});
    }
    for (const Stairs& s : in.s.plan.stairs)
        if (s.building == in.h.id && s.y0 < in.r.y1 && s.y1 > in.r.y0 - 0.3f)
            taken.push_back(s.rect.Grown(1));
    for (const Point& p : in.s.plan.points)
        if (std::abs(p.at.y - in.r.y0) < 2)
            taken.push_back(Rect{p.at.x, p.at.z, p.at.x, p.at.z}.Grown(0.55f));
    return taken;
}

void Put(In& in, const Mesh& thing, float x, float z, float yaw, float up) {
    const Mat4 at = Move(in.At(x, z, up)) * Turn(yaw);
    // Measured before turning, since the block gets the yaw for itself; a box around the turned
    // thing would be turned twice.
    const Bounds own = ExtentOf(thing);
    in.m.Add(thing, at);
    in.s.Block(Apply(at, own.Center()), own.Half(), yaw, Layer::Furniture);
}

bool Stand(In& in, const Mesh& thing, float x, float z, float yaw) {
    // This box is measured after turning and lies along the axes, so a thing at 45 degrees claims
    // more floor than it covers.
    const Bounds box = ExtentOf(thing, Move(in.At(x, z)) * Turn(yaw));
    const Rect ground{box.lo.x, box.lo.z, box.hi.x, box.hi.z};
    if (std::ranges::any_of(TakenFloor(in, 0.5f), [&](const Rect& r) { return r.Meets(ground); }))
        return false;
    Put(in, thing, x, z, yaw);
    return true;
}

bool StandAt(In& in, const Mesh& thing, Side side, float u) {
    // The thing is pushed out until its back is 3 cm before the wall: if it reaches 0.4 m behind
    // its own origin, it goes to 0.43 m.
    const Vec3 at = Apply(in.OnWall(side, u, 0), {0, 0, 0.03f - ExtentOf(thing).lo.z});
    if (!Stand(in, thing, at.x, at.z, kFacing[side] + 180)) return false;
    in.hung.push_back({side, u});
    return true;
}

void Hang(In& in, const Mesh& thing, Side side, float u, float up) {
    const Vec3 size = ExtentOf(thing).Size();
    if (const auto place = in.BareWallNear(side, u, up, size.x, size.y))
        in.m.Add(thing, in.OnWall(side, *place, up));
}

void HangAlong(In& in, const Mesh& thing, Side side, float up, float pitch) {
    const auto [lo, hi] = EndsOf(in.r.rect, side);
    // A wall shorter than the pitch gets nothing. One of 10 m with a pitch of 3 gets three things,
    // at 1.67, 5 and 8.33 m.
    const int count = int((hi - lo) / pitch);
    for (int i = 0; i < count; ++i)
        Hang(in, thing, side, Blend(lo, hi, (float(i) + 0.5f) / float(count)), up);
}

void Beams(In& in, float pitch, Color color, bool crossed) {
    constexpr float deepest = 0.22f;
    const Rect& q = in.r.rect;
    const auto withoutShafts = [&](Rect whole) {
        std::vector<Rect> parts{whole};
        if (in.h.id == "tower") parts = Without(parts, LiftHole(in.s.plan).Grown(0.05f));
        for (const Stairs& s : in.s.plan.stairs)
            if (s.building == in.h.id && std::abs(s.y0 - in.r.y0) < 0.3f)
                parts = Without(parts, StairHole(s).Grown(0.02f));
        return parts;
    };
    // No view slips in between them, where the next one would hide everybody.
    for (const Rect& r : withoutShafts(q))
        in.s.Box({r.x0, in.r.y1 - deepest, r.z0}, {r.x1, in.r.y1, r.z1});
    const auto beam = [&](Rect whole, float deep) {
        for (const Rect& r : withoutShafts(whole))
            in.m.Ink(color).Box({r.x0, in.r.y1 - deep, r.z0}, {r.x1, in.r.y1, r.z1}, kNoTop);
    };
    // Beside the lamps, which would vanish in it.
    const auto aside = [&](float line, float Vec3::*axis, float room) {
        // The nearest shift that keeps clear of the lamps wins. With a line at 5, a lamp at 5.2
        // and 0.68 m to keep, 5, 5.45 and 4.55 are too near and 5.9 is taken. If no shift helps,
        // the line stays where it was.
        for (const float by : {0.f, 0.45f, -0.45f, 0.9f, -0.9f})
            if (std::ranges::none_of(in.s.onCeilings, [&](Vec3 lamp) {
                    return q.Has(lamp.x, lamp.z) && std::abs(lamp.y - in.r.y1) < 0.1f &&
                           std::abs(lamp.*axis - line - by) < room;
                }))
                return line + by;
        return line;
    };
    for (float x : Lines(q.x0, q.x1, pitch, 9)) {
        x = aside(x, &Vec3::x, 0.68f);
        beam({x - 0.11f, q.z0, x + 0.11f, q.z1}, deepest);
    }
    if (!crossed) return;
    for (float z : Lines(q.z0, q.z1, pitch, 6)) {
        z = aside(z, &Vec3::z, 0.24f);
        // Less deep than the beams it crosses, so that their undersides do not lie in one plane.
        beam({q.x0, z - 0.11f, q.x1, z + 0.11f}, 0.18f);
    }
}

void Band(In& in, float y0, float y1, Color color) {
    const Rect& q = in.r.rect;
    // Cutting the shrunken room out of itself leaves four strips of 26 mm along the walls.
    for (const Rect& r : Without({q}, q.Grown(-0.026f)))
        in.Box(r.x0, r.z0, r.x1, r.z1, y0, y1, color, false);
}

} // namespace art::town
