/*
 * Places things in a room and asks first whether there is space. TakenFloor gathers what is
 * occupied, IsFloorFree tests a spot against it, and Stand, StandAt and InCorners go through that
 * test before Put adds the mesh and its collision box. Things for the wall go through BareWallNear
 * instead. Two coordinate systems meet here: colliders, stairs, points and ceiling beams are in
 * world measures, while x, z and in.floor are the room's own, with in.Own and in.At to convert
 * between them.
 */
#include "art/town/rooms/Decor.h"

namespace art::town {

namespace {

// Between the lamps, which hang in the middles of as many fields.
std::vector<float> Lines(float lo, float hi, float pitch, int mostLamps) {
    const int fields = std::clamp(int((hi - lo) / 4.6f + 0.4f), 1, mostLamps);
    const float field = (hi - lo) / float(fields);
    // Always odd, so that no line falls on the middle of a field. From 0 to 9.2 with a pitch of
    // 1.6 there are 2 fields of 4.6 with 3 gaps each: lines at 1.53, 3.07, 4.6, 6.13 and 7.67,
    // lamps at 2.3 and 6.9. A single field shorter than two pitches gets no line at all.
    const int each = int(field / pitch / 2) * 2 + 1;
    std::vector<float> lines;
    for (int i = 1; i < fields * each; ++i) lines.push_back(lo + field * float(i) / float(each));
    return lines;
}

// Open where stairs and the lift go through the ceiling.
std::vector<Rect> WithoutShafts(const In& in, const Rect& whole) {
    // The result may be several pieces, or none. Stairs count if they start at about this room's
    // floor, for those are the ones that leave through its ceiling.
    std::vector<Rect> parts = Without({whole}, LiftHole(in.site.plan).Grown(0.05f));
    for (const Stairs& stairs : in.site.plan.stairs)
        if (stairs.building == in.house.id && std::abs(stairs.y0 - in.room.y0) < 0.3f)
            parts = Without(parts, StairHole(stairs).Grown(0.02f));
    return parts;
}

// A beam vanishes in a lamp that is less than `room` from it.
float BesideLamps(const In& in, float line, float Vec3::*axis, float room) {
    const auto isAtLamp = [&](float place) {
        return std::ranges::any_of(in.site.onCeilings, [&](Vec3 lamp) {
            return in.room.rect.Has(lamp.x, lamp.z) && std::abs(lamp.y - in.room.y1) < 0.1f &&
                   std::abs(lamp.*axis - place) < room;
        });
    };
    // Tries the nearest places first and falls back to the line itself if none is free. With a
    // lamp at 3.2 and `room` 0.68, a line at 3.0 fails there, at 3.45 and at 2.55, and ends at
    // 3.9. Just the distance along `axis` counts, since a beam crosses the whole room.
    for (const float by : {0.f, 0.45f, -0.45f, 0.9f, -0.9f})
        if (!isAtLamp(line + by)) return line + by;
    return line;
}

void CeilingBeam(In& in, const Rect& whole, float deep, Color color) {
    const float top = in.room.y1;
    for (const Rect& part : WithoutShafts(in, whole))
        in.m.Ink(color).Box({part.x0, top - deep, part.z0}, {part.x1, top, part.z1}, kNoTop);
}

} // namespace

std::vector<Rect> TakenFloor(const In& in, float besideDoors) {
    std::vector<Rect> taken = in.Doorways(besideDoors);
    const auto take = [&](const Rect& world) { taken.push_back(in.Own(world)); };
    for (const Collider& c : in.site.out.colliders) {
        const Bounds box = BoundsOf(c);
        // What hangs wholly above 2.2 or lies flatter than 0.02 does not take up floor.
        if (c.layer == Layer::Furniture && box.lo.y <= in.room.y0 + 2.2f &&
            box.hi.y >= in.room.y0 + 0.02f)
            take({box.lo.x, box.lo.z, box.hi.x, box.hi.z});
    }
    for (const Stairs& s : in.site.plan.stairs)
        if (s.building == in.house.id && s.y0 < in.room.y1 && s.y1 > in.room.y0 - 0.3f)
            take(s.rect.Grown(1));
    for (const Point& p : in.site.plan.points)
        if (std::abs(p.at.y - in.room.y0) < 2)
            take(Rect{p.at.x, p.at.z, p.at.x, p.at.z}.Grown(0.55f));
    return taken;
}

bool IsFloorFree(const In& in, const Rect& ground, float besideDoors) {
    // The list is gathered anew at each call, so colliders added since the last one count too.
    // That makes it costly in long loops.
    return std::ranges::none_of(TakenFloor(in, besideDoors),
                                [&](const Rect& taken) { return taken.Meets(ground); });
}

void Put(In& in, const Mesh& thing, float x, float z, float yaw, float up) {
    const Mat4 at = Move(in.At(x, z, up)) * Turn(yaw);
    // Measured before turning: the block gets the thing's own half size and the yaw separately, so
    // it turns with the thing and does not grow.
    const Bounds own = ExtentOf(thing);
    in.m.Add(thing, at);
    in.site.Block(Apply(at, own.Center()), own.Half(), yaw, Layer::Furniture);
}

bool Stand(In& in, const Mesh& thing, float x, float z, float yaw) {
    // The test uses the upright box around the turned thing, which is larger than its footprint: 2
    // by 1 at 45 degrees needs a free square of about 2.12.
    const Bounds box = ExtentOf(thing, Move({x, 0, z}) * Turn(yaw));
    if (!IsFloorFree(in, {box.lo.x, box.lo.z, box.hi.x, box.hi.z})) return false;
    Put(in, thing, x, z, yaw);
    return true;
}

bool StandAt(In& in, const Mesh& thing, Side side, float u) {
    // Moves the origin so that the back ends up 0.03 off the wall: with a back at z = -0.4 the
    // origin is 0.43 away.
    const Vec3 at = in.Before(side, u, 0.03f - ExtentOf(thing).lo.z);
    if (!Stand(in, thing, at.x, at.z, kFacing[side] + 180)) return false;
    // Noted after it really stands, so that Dress puts no shelf or picture there.
    in.hung.push_back({side, u});
    return true;
}

void Hang(In& in, const Mesh& thing, Side side, float u, float up) {
    // The wall may offer a place other than `u`; if it offers none, nothing is hung and the caller
    // is not told.
    const Vec3 size = ExtentOf(thing).Size();
    if (const auto place = in.BareWallNear(side, u, up, size.x, size.y))
        in.m.Add(thing, in.OnWall(side, *place, up));
}

void HangAlong(In& in, const Mesh& thing, Side side, float up, float pitch) {
    const auto [lo, hi] = EndsOf(in.floor, side);
    // Each thing gets the middle of an equal share: a wall of 7 with a pitch of 2 holds 3, at
    // 1.17, 3.5 and 5.83. Shorter than one pitch gives 0, and the loop with its division is not
    // entered.
    const int count = int((hi - lo) / pitch);
    for (int i = 0; i < count; ++i)
        Hang(in, thing, side, Blend(lo, hi, (float(i) + 0.5f) / float(count)), up);
}

void HangingLamp(In& in, float x, float z, float high, Color light, Color cord) {
    constexpr float kUp = 2.7f; // lower down it would hide the guests
    in.m.Ink(light, Surface::Lamp).Ball(in.At(x, z, kUp), {0.17f, high, 0.17f}, 9, 6);
    in.m.Ink(cord).Rod(in.At(x, z, kUp + 0.1f), in.At(x, z, in.High() - 0.02f), 0.012f, 0.012f, 4,
                       false);
}

void InCorners(In& in, const Mesh& thing, float inset) {
    const Rect q = in.floor.Grown(-inset);
    for (float x : {q.x0, q.x1})
        for (float z : {q.z0, q.z1}) Stand(in, thing, x, z);
}

void SitTogether(In& in, float x, float z, float yaw, Color cloth, Color rug) {
    if (IsFloorFree(in, Rect{x, z, x, z}.Grown(2.2f))) in.Lounge(x, z, yaw, cloth, rug);
}

void StoreBoxes(In& in, float x, float z, const Boxes& boxes) {
    const float pitch = boxes.wide + boxes.gap;
    for (int i = 0; i < 2 * boxes.inRow; ++i) {
        // With 3 in a row, box 4 is in column 1 of the second row.
        const Vec2 corner{x + pitch * float(i % boxes.inRow), z + pitch * float(i / boxes.inRow)};
        in.Box(corner.x, corner.y, corner.x + boxes.wide, corner.y + boxes.wide, 0,
               in.dice.Between(boxes.least, boxes.most), i % 2 ? boxes.odd : 0xd8a870);
    }
}

Mesh Borrowed(In& in, const char* path) {
    Mesh turned;
    turned.Add(in.site.cupboard.Get(path).solid, Turn(180));
    return turned;
}

void Beams(In& in, float pitch, Color color, bool crossed) {
    constexpr float kDeepest = 0.22f, kHalf = 0.11f;
    const Rect& q = in.room.rect;
    // No view slips in between them, where the next one would hide everybody.
    for (const Rect& r : WithoutShafts(in, q))
        in.site.Box({r.x0, in.room.y1 - kDeepest, r.z0}, {r.x1, in.room.y1, r.z1});
    for (const float line : Lines(q.x0, q.x1, pitch, 9)) {
        const float x = BesideLamps(in, line, &Vec3::x, 0.68f);
        CeilingBeam(in, {x - kHalf, q.z0, x + kHalf, q.z1}, kDeepest, color);
    }
    if (!crossed) return;
    // Cross beams are 0.18 deep and not 0.22, so their undersides do not share a plane with the
    // others where they meet.
    for (const float line : Lines(q.z0, q.z1, pitch, 6)) {
        const float z = BesideLamps(in, line, &Vec3::z, 0.24f);
        CeilingBeam(in, {q.x0, z - kHalf, q.x1, z + kHalf}, 0.18f, color);
    }
}

void Band(In& in, float y0, float y1, Color color) {
    const Rect& q = in.floor;
    // The floor less itself shrunk by 0.026 leaves a thin frame along the walls.
    for (const Rect& r : Without({q}, q.Grown(-0.026f))) in.Box(r, y0, y1, color, false);
}

void Timbered(In& in) {
    Beams(in, 1.6f, kTimber, true);
    Band(in, 2.72f, 2.86f, kTimber);
}

} // namespace art::town
