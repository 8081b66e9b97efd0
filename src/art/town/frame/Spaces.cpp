/*
 * Gathers the spaces, shafts and passages of one house into its Frame, out of the plan of the
 * whole site. FindSpaces drives the helpers, and they append to shared lists, so the order counts:
 * the rooms must be in before the stairs ask whether a room or a stairwell already surrounds them.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

using enum Frame::Space::Kind;

void AddRooms(Frame& frame) {
    for (const Room& room : frame.site.plan.rooms) {
        if (room.building != frame.house.id) continue;
        const bool isOnRoof = std::abs(room.y0 - frame.house.roof) < 0.1f;
        frame.spaces.push_back(
            {isOnRoof ? Terrace : Indoors, room.id, room.rect, room.y0, room.y1});
    }
}

void AddLift(Frame& frame) {
    const Rect hole = LiftHole(frame.site.plan);
    if (!frame.house.Bounds().Meets(hole)) return;
    const std::vector<float>& stops = frame.site.plan.FindThing("lift").levels;
    // Stops at 0, 3 and 6 give shafts from 0 to 3 and from 3 to 6; one stop or none gives no
    // shaft.
    for (size_t i = 1; i < stops.size(); ++i)
        frame.shafts.push_back({hole, stops[i - 1], stops[i]});
}

bool IsWithin(const Frame::Space& space, const Stairs& stairs) {
    const Vec2 middle = stairs.rect.Middle();
    return space.kind != Terrace && space.rect.Has(middle.x, middle.y);
}

bool IsInRoom(const Frame& frame, const Stairs& stairs) {
    return std::ranges::any_of(frame.spaces, [&](const Frame::Space& space) {
        return space.kind == Indoors && IsWithin(space, stairs) &&
               std::abs(space.y0 - stairs.y0) < 1.5f;
    });
}

// At the foot of its stairs one gets out of a stairwell.
void AddWayOut(Frame& frame, const Stairs& stairs, float y) {
    constexpr float kHigh = 2.6f, kReach = 0.15f;
    const float yaw = stairs.yaw + 180;
    const Wall wall = WallOf(stairs.rect, SideFacing(yaw)).Before(0.1f);
    const float inset = wall.alongX ? 0.25f : 0.12f;
    // The opening reaches 0.15 to both sides of a plane 0.1 outside the stairs' rect, so a wall
    // face on the rect's edge falls inside it and is cut.
    frame.holes.push_back({Frame::Hole::Passage, wall.alongX, wall.lo + inset, wall.hi - inset, y,
                           y + kHigh, wall.plane - kReach, wall.plane + kReach, wall.plane, yaw, "",
                           false});
}

void AddStairwell(Frame& frame, const Stairs& stairs, float y) {
    const bool isThere = std::ranges::any_of(frame.spaces, [&](const Frame::Space& space) {
        return IsWithin(space, stairs) && std::abs(space.y0 - y) < 0.3f;
    });
    // Stairs from 0 to 3 and from 3 to 6 above each other share the stairwell at 3.
    if (isThere) return;
    frame.spaces.push_back({Stairwell, "stairwell", stairs.rect, y, y + 3.1f});
    // The roof's stair house has a door of its own.
    if (std::abs(y - frame.house.roof) >= 0.1f) AddWayOut(frame, stairs, y);
}

} // namespace

void FindSpaces(Frame& frame) {
    AddRooms(frame);
    AddLift(frame);
    for (const Stairs& stairs : frame.site.plan.stairs) {
        if (stairs.building != frame.house.id) continue;
        // The floor above needs its hole even when the stairs stand in a room, so this comes
        // before the check.
        frame.shafts.push_back({StairHole(stairs), stairs.y0, stairs.y1});
        if (IsInRoom(frame, stairs)) continue;
        for (const float y : {stairs.y0, stairs.y1}) AddStairwell(frame, stairs, y);
    }
}

} // namespace art::town
