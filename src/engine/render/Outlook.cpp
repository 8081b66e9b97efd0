/*
 * Rules out things that cannot be seen by an eye inside a room. The constructor looks for the room
 * around the eye and turns each of its openings into wedges, at most one per axis, against which
 * MayBeSeen later tests boxes. The test errs towards seen: with the eye in no room everything
 * passes, and walls or things in between are not considered.
 */
#include "engine/render/Outlook.h"

#include <algorithm>

namespace {

constexpr Vec3 kWall{0.4f, 0.02f, 0.4f}; // metres: doors and panes are in it

// Positive to the left of the first.
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

std::array<Vec2, 4> Corners(const Bounds& box, Vec3 eye, size_t across, size_t along) {
    const Vec3 lo = box.lo - eye, hi = box.hi - eye;
    return {{{lo[across], lo[along]},
             {hi[across], lo[along]},
             {hi[across], hi[along]},
             {lo[across], hi[along]}}};
}

} // namespace

Outlook::Outlook(Vec3 eye, const Walls& walls) : eye_(eye) {
    const auto room = std::ranges::find_if(
        walls.Rooms, [&](const Walls::Room& each) { return each.box.Has(eye); });
    if (room == walls.Rooms.end()) return;
    isInRoom_ = true;
    room_ = {room->box.lo - kWall, room->box.hi + kWall};
    for (const Bounds& opening : room->openings) openings_.push_back(Through(eye, opening));
}

// None in which the eye is between the opening's edges.
std::vector<Outlook::Wedge> Outlook::Through(Vec3 eye, const Bounds& opening) {
    std::vector<Wedge> wedges;
    for (size_t axis = 0; axis < 3; ++axis) {
        const size_t across = (axis + 1) % 3, along = (axis + 2) % 3;
        const auto corners = Corners(opening, eye, across, along);
        const auto isOuter = [&](Vec2 edge, float side) {
            return std::ranges::all_of(
                corners, [&](Vec2 corner) { return side * Cross(edge, corner) >= 0; });
        };
        // With corners (2,-1), (3,-1), (3,1), (2,1) as seen from the eye, right is (2,-1) and left
        // is (2,1): the other corners lie between them.
        const auto right = std::ranges::find_if(corners, [&](Vec2 c) { return isOuter(c, 1); });
        const auto left = std::ranges::find_if(corners, [&](Vec2 c) { return isOuter(c, -1); });
        if (right != corners.end() && left != corners.end())
            wedges.push_back({across, along, *right, *left});
    }
    return wedges;
}

bool Outlook::Wedge::Meets(Vec3 eye, const Bounds& thing) const {
    const auto corners = Corners(thing, eye, across, along);
    return std::ranges::any_of(corners, [&](Vec2 c) { return Cross(right, c) >= 0; }) &&
           std::ranges::any_of(corners, [&](Vec2 c) { return Cross(left, c) <= 0; });
}

bool Outlook::MayBeSeen(const Bounds& thing) const {
    if (!isInRoom_ || room_.Meets(thing)) return true;
    // One opening is enough, but all of its wedges must agree. An opening with the eye inside it
    // has no wedges and so lets everything through.
    return std::ranges::any_of(openings_, [&](const std::vector<Wedge>& wedges) {
        return std::ranges::all_of(wedges,
                                   [&](const Wedge& wedge) { return wedge.Meets(eye_, thing); });
    });
}
