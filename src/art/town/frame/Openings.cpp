/*
 * Turns the doors of the plan and the window pattern of a building's look into holes in its walls,
 * gathered in frame.holes. FindDoors has to run before FindWindows, since a pane is tested against
 * the doors already found. AddWindows spaces panes along a wall, and AddWindow drops those that do
 * not lie in the outer wall, do not look into the open, or meet a door or stairs. A pane is a Rect
 * in the wall's own terms: x holds u, along the wall, and z holds v, the height.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

using enum Frame::Hole::Kind;

// Leaves some wall above the door. In a room 3.4 high, a door 6 wide becomes 2.7 high, one 3 wide
// 2.6 and one 1 wide 2.12; with 2.3 of room the last shrinks to 2.05.
float HeightOf(const Door& door, float room) {
    if (door.width > 5) return room - 0.7f;
    if (door.width >= 2.8f) return std::min(2.6f, room - 0.3f);
    return std::min(2.12f, room - 0.25f);
}

// Rooms on both sides may have the same door.
Frame::Hole* FindDoor(Frame& frame, const Door& door, bool alongX) {
    // A door facing along z lies in a wall along x, so `at` is its place along the wall and
    // `plane` the wall's own. The margins below let two rooms give slightly different positions
    // for one door and still match.
    const float at = alongX ? door.x : door.z, plane = alongX ? door.z : door.x;
    const auto found = std::ranges::find_if(frame.holes, [&](const Frame::Hole& hole) {
        return hole.alongX == alongX && std::abs(hole.mid - plane) < 0.6f &&
               std::abs((hole.lo + hole.hi) / 2 - at) < 0.8f && std::abs(hole.y0 - door.y) < 0.5f;
    });
    // Points into frame.holes, so it is good only until the next push_back.
    return found == frame.holes.end() ? nullptr : &*found;
}

void AddDoor(Frame& frame, const Door& door, const std::string& room, bool isOuter, float high) {
    constexpr float kNarrowest = 1.2f, kReach = 0.42f, kBehindFace = 0.14f;
    const bool alongX = IsAlongZ(door.yaw);
    if (Frame::Hole* known = FindDoor(frame, door, alongX)) {
        // The first entry keeps its room, size and yaw; a later one can only turn it into an outer
        // door.
        known->isOuter |= isOuter;
        return;
    }
    const float at = alongX ? door.x : door.z, plane = alongX ? door.z : door.x,
                half = std::max(door.width, kNarrowest) / 2;
    // 1 or -1, the way the door faces across its wall. At yaw 180 in a wall along x it is -1,
    // which puts an outer door at plane + 0.14, behind the face.
    const float out = alongX ? std::cos(Rad(door.yaw)) : std::sin(Rad(door.yaw));
    const bool isPassage = door.width > 5 || frame.house.kind == "stand";
    frame.holes.push_back({isPassage ? Passage : Doorway, alongX, at - half, at + half, door.y,
                           door.y + HeightOf(door, high), plane - kReach, plane + kReach,
                           isOuter ? plane - out * kBehindFace : plane, door.yaw, room, isOuter});
}

bool IsBlind(const Frame& frame, const Frame::Space& room, Side side) {
    if (InteriorOf(frame.rooms, room.id).blind & On(side)) return true;
    // A shop front has windows only on sides where an entrance faces out; without entrances every
    // side is blind.
    return frame.look.shopFront &&
           std::ranges::none_of(frame.house.entrances,
                                [&](const Door& door) { return SideFacing(door.yaw) == side; });
}

// Where the outer wall ends before that of a room, if it is the same wall.
std::optional<float> OuterPlane(const Frame& frame, Side side, const Wall& wall, Vec3 sill) {
    constexpr float kThickest = 0.5f;
    // Starts at the room's own wall and moves outwards to the farthest edge among the parts around
    // the sill. From a wall at 4.8, an edge at 5 gives 5, while one at 6 is over half a metre away
    // and gives nothing.
    float plane = wall.plane;
    for (const Part& part : frame.house.parts) {
        if (!part.rect.Has(sill.x, sill.z) || sill.y < part.y0 || sill.y > part.y1) continue;
        const float edge = EdgeOf(part.rect, side);
        if ((edge - plane) * wall.out > 0) plane = edge;
    }
    if (std::abs(plane - wall.plane) > kThickest) return {};
    return plane;
}

// pane: in u and v of the wall.
bool LooksOutside(const Frame& frame, const Wall& outer, const Rect& pane) {
    // Both ends and the middle are tried, 0.1 before the face at sill height; one of them inside
    // the building is enough to refuse the pane.
    return std::ranges::none_of(std::array{pane.x0, pane.Middle().x, pane.x1}, [&](float u) {
        const Vec3 before = outer.At(u, pane.z0, 0.1f);
        return frame.Has(before.x, before.z, before.y);
    });
}

bool MeetsDoor(const Frame& frame, const Wall& wall, const Rect& pane) {
    constexpr float kApart = 0.25f;
    // Wider along the wall only, so that a window keeps 0.25 from the side of a door.
    const Rect wide{pane.x0 - kApart, pane.z0, pane.x1 + kApart, pane.z1};
    return std::ranges::any_of(frame.holes, [&](const Frame::Hole& hole) {
        return wall.Has(hole) && wide.Meets(AreaOf(hole));
    });
}

bool MeetsSteps(const Frame& frame, const Frame::Space& room, const Wall& wall, float u) {
    if (room.kind == Frame::Space::Stairwell) return false;
    // Tested at floor level, 0.3 inside the wall. A shaft from 0 to 3 stops windows for a room at
    // 0, but not for one at 3, where the stairs have already arrived.
    const Vec3 behind = wall.At(u, room.y0, -0.3f);
    return std::ranges::any_of(frame.shafts, [&](const Frame::Shaft& shaft) {
        return shaft.rect.Has(behind.x, behind.z, 0.2f) && room.y0 > shaft.y0 - 0.5f &&
               room.y0 < shaft.y1 - 0.5f;
    });
}

void AddWindow(const Frame& frame, const Frame::Space& room, Side side, const Rect& pane,
               std::vector<Frame::Hole>& to) {
    constexpr float kReach = 0.03f, kBehindFace = 0.09f;
    const Wall wall = WallOf(room.rect, side);
    const float u = pane.Middle().x;
    const auto plane = OuterPlane(frame, side, wall, wall.At(u, pane.z0, -0.05f));
    if (!plane) return;
    const Wall outer{wall.alongX, *plane, wall.lo, wall.hi, wall.out};
    if (!LooksOutside(frame, outer, pane) || MeetsDoor(frame, wall, pane) ||
        MeetsSteps(frame, room, wall, u))
        return;
    // The hole spans both the room's wall and the outer face: with these at 4.8 and 5 it reaches
    // from 4.77 to 5.03, and the window sits at 4.91.
    to.push_back({Window, wall.alongX, pane.x0, pane.x1, pane.z0, pane.z1,
                  std::min(wall.plane, *plane) - kReach, std::max(wall.plane, *plane) + kReach,
                  *plane - wall.out * kBehindFace, kFacing[side], room.id, true});
}

void AddWindows(const Frame& frame, const Frame::Space& room, Side side,
                std::vector<Frame::Hole>& to) {
    const Look& look = frame.look;
    const Wall wall = WallOf(room.rect, side);
    const float length = wall.hi - wall.lo, high = room.y1 - room.y0;
    // Low rooms pull the sill down to half their height and keep the head 0.35 below the ceiling.
    const float sill = room.y0 + std::min(look.sill, high * 0.5f),
                head = room.y0 + std::min(look.head, high - 0.35f),
                half = std::min(look.window, length - 0.6f) / 2;
    // A wall of 6 with windows of 1.2 and gaps of 0.8 fits int(5.5 / 2) = 2, centred at 1.5 and
    // 4.5. A wall longer than 1.5 gets one even if none fits by this count.
    const int fitting = int((length - 0.5f) / (look.window + look.gap)),
              count = std::max(fitting, length > 1.5f ? 1 : 0);
    for (int i = 0; i < count; ++i) {
        const float u = wall.lo + length * (float(i) + 0.5f) / float(count);
        AddWindow(frame, room, side, {u - half, sill, u + half, head}, to);
    }
}

} // namespace

void FindDoors(Frame& frame) {
    constexpr float kHall = 3.4f;
    // Entrances belong to no room here, so a height of 3.4 stands in for one. Going first, they
    // keep their empty room name when a room lists the same door.
    for (const Door& door : frame.house.entrances) AddDoor(frame, door, "", true, kHall);
    for (const Room& room : frame.site.plan.rooms)
        if (room.building == frame.house.id)
            for (const Door& door : room.doors)
                AddDoor(frame, door, room.id, false, room.y1 - room.y0);
}

void FindWindows(Frame& frame) {
    if (frame.look.window <= 0) return;
    // Kept apart until the end, so that MeetsDoor does not take panes found in this pass for
    // doors.
    std::vector<Frame::Hole> found;
    for (const Frame::Space& room : frame.spaces) {
        if (room.kind == Frame::Space::Terrace) continue;
        for (const Side side : kAllWalls)
            if (!IsBlind(frame, room, side)) AddWindows(frame, room, side, found);
    }
    frame.holes.insert(frame.holes.end(), found.begin(), found.end());
}

} // namespace art::town
