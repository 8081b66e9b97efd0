/*
 * Builds the inside of one room: its surfaces, the trim on its walls, the solid boxes behind them
 * and its lamps. Shafts decide where floor and ceiling are left open, and doors where one can walk
 * through a wall. Walls are turned to face the room for drawing, but left facing outwards where
 * their thickness is measured. The order in DrawRoom matters at one point: the shaft edges take on
 * the ink that the ceiling leaves behind.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

bool LeadsDown(const Frame::Shaft& shaft, const Frame::Space& room) {
    // The shaft ends at this floor, so the floor needs an opening.
    return std::abs(shaft.y1 - room.y0) < 0.3f;
}
bool LeadsUp(const Frame::Shaft& shaft, const Frame::Space& room) {
    // Starts at this floor and gets at least to about the ceiling; a short flight within the room
    // leaves the ceiling whole.
    return std::abs(shaft.y0 - room.y0) < 0.3f && shaft.y1 > room.y1 - 0.3f;
}

void DrawFloor(const Frame& frame, const Frame::Space& room) {
    // Begins as the whole room; each shaft then splits what remains into smaller rectangles.
    std::vector<Rect> parts{room.rect};
    for (const Frame::Shaft& shaft : frame.shafts)
        if (LeadsDown(shaft, room)) parts = Without(parts, shaft.rect);
    DrawFlooring(frame, room, parts);
}

void DrawCeiling(const Frame& frame, const Frame::Space& room) {
    std::vector<Rect> parts{room.rect};
    for (const Frame::Shaft& shaft : frame.shafts)
        if (LeadsUp(shaft, room)) parts = Without(parts, shaft.rect);
    Mesh& m = frame.Inside(room);
    m.Ink(frame.look.ceiling);
    for (const Rect& r : parts) {
        FaceDown(m, r, room.y1);
        // No view slips in above it.
        frame.site.Box({r.x0, room.y1, r.z0}, {r.x1, room.y1 + 0.1f, r.z1});
    }
}

void DrawShaftEdges(const Frame& frame, const Frame::Space& room) { // of the cut floor above
    for (const Frame::Shaft& shaft : frame.shafts) {
        const Vec2 middle = shaft.rect.Middle();
        // The middle decides which room a shaft belongs to, so rooms next to it do not draw its
        // edges as well.
        if (!LeadsUp(shaft, room) || !room.rect.Has(middle.x, middle.y)) continue;
        for (const Side side : kAllWalls) {
            // Turned to look into the opening. With the ceiling at 2.8 and the shaft's top at 3.1,
            // this is the 0.3 of cut slab one sees from below.
            const Wall wall = WallOf(shaft.rect, side).Turned();
            DrawFace(frame.Inside(room), wall, {wall.lo, room.y1, wall.hi, shaft.y1});
        }
    }
}

void DrawTrim(const Frame& frame, const Frame::Space& room, const Wall& wall) {
    const Look& look = frame.look;
    Mesh& m = frame.Inside(room);
    // `before` is the distance from the wall into the room. It differs for each strip, so that the
    // rail at 0.02 stands out from the dado at 0.009.
    const auto strip = [&](float before, float y0, float y1, Color color) {
        DrawPanel(m, frame, {wall.Before(before), y0, y1, color});
    };
    const Seen near(m, Mesh::Near);
    strip(0.018f, room.y0, room.y0 + 0.09f, look.skirting);
    if (look.dado) {
        strip(0.009f, room.y0 + 0.09f, room.y0 + 1.02f, look.dado);
        strip(0.02f, room.y0 + 1.02f, room.y0 + 1.08f, Darker(look.dado, 0.12f));
    }
    strip(0.012f, room.y1 - 0.07f, room.y1, Lighter(look.ceiling, 0.5f));
}

// Up to the face that one sees from outside, or what sticks to it would be hidden in there.
float ThicknessOf(const Frame& frame, const Frame::Space& room, Side side) {
    constexpr float kInside = 0.1f, kMost = 0.5f;
    const Wall wall = WallOf(room.rect, side);
    const Vec2 middle = room.rect.Middle();
    float thickness = kInside;
    for (const Part& part : frame.house.parts) {
        // How far the part reaches beyond the room's wall. An edge 0.3 away makes the wall 0.3
        // thick; one 2 away is another wall and leaves it at 0.1.
        const float depth = (EdgeOf(part.rect, side) - wall.plane) * wall.out;
        const bool isAround = part.y0 < room.y1 - 0.5f && part.y1 > room.y0 + 0.5f &&
                              part.rect.Has(middle.x, middle.y);
        if (isAround && depth < kMost) thickness = std::max(thickness, depth);
    }
    return thickness;
}

void MakeSolid(const Frame& frame, const Frame::Space& room, Side side) {
    const float thick = ThicknessOf(frame, room, side);
    // Longer at the ends, so that no gap opens at the corners.
    const Wall wall = WallOf(room.rect, side).Longer(0.1f);
    std::vector<Rect> parts{{wall.lo, room.y0, wall.hi, room.y1}};
    // Doors and passages are cut out and windows stay solid. The cut starts 0.3 below the door, or
    // a sill of wall would be left to stumble over.
    for (const Frame::Hole& hole : frame.holes)
        if (hole.kind != Frame::Hole::Window && wall.Before(thick / 2).Has(hole))
            parts = Without(parts, {hole.lo, hole.y0 - 0.3f, hole.hi, hole.y1});
    for (const Rect& r : parts) {
        const Vec3 a = wall.At(r.x0, r.z0), b = wall.At(r.x1, r.z1, thick);
        // Depending on the side, either corner can have the smaller coordinates, so they are
        // sorted first.
        frame.site.Box(Min(a, b), Max(a, b));
    }
}

// Rooms cast no shadow into other storeys. What sun falls down through theirs ends in the slab.
void KeepSunOut(const Frame& frame, const Frame::Space& room) {
    constexpr float kInSlab = 0.1f, kInWall = 0.15f;
    const float y = room.y1 + kInSlab;
    const auto isWithin = [&](float from, float to) { return from < y && to > y; };
    // Goes on only if a floor lies less than a metre above this height: a ceiling at 2.8 gives
    // 2.9, which a floor at 3 accepts. Under the roof there is nothing to shield.
    if (std::ranges::none_of(frame.house.floors, [&](float top) { return isWithin(top - 1, top); }))
        return;
    // Reaches into the walls, so no sun gets past the edge.
    std::vector<Rect> slab{room.rect.Grown(kInWall)};
    // Stairs passing through this height stay open, and so do taller rooms beside this one, where
    // the sheet would hang in mid-air. The room itself ends below it and is not cut.
    for (const Frame::Shaft& shaft : frame.shafts)
        if (isWithin(shaft.y0, shaft.y1)) slab = Without(slab, shaft.rect);
    for (const Frame::Space& other : frame.spaces)
        if (isWithin(other.y0, other.y1)) slab = Without(slab, other.rect);
    Mesh& m = frame.Shell();
    const Seen near(m, Mesh::Near);
    m.Ink(frame.look.ceiling);
    for (const Rect& r : slab) FaceUp(m, r, y);
}

} // namespace

void DrawRoom(const Frame& frame, const Frame::Space& room) {
    if (room.kind == Frame::Space::Terrace) return;
    DrawFloor(frame, room);
    DrawCeiling(frame, room);
    DrawShaftEdges(frame, room);
    for (const Side side : kAllWalls) {
        // Facing inwards, for the panel and the trim; MakeSolid makes its own, facing outwards.
        const Wall wall = WallOf(room.rect, side).Turned();
        DrawPanel(frame.Inside(room), frame,
                  {wall, room.y0, room.y1, frame.PaintOf(room).walls, frame.look.frame, 0.9f});
        DrawTrim(frame, room, wall);
        MakeSolid(frame, room, side);
    }
    KeepSunOut(frame, room);
    if (room.kind != Frame::Space::Stairwell && frame.look.light != Look::Unlit)
        HangLamps(frame, room);
}

} // namespace art::town
