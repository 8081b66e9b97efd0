/*
 * Builds a house from its plan and its look: walls, floors, windows, doors, stairs, lamps and
 * roofs, with the colliders that belong to them. Build first collects spaces, shafts and holes,
 * and everything drawn afterwards reads these lists, so a hole found too late would never be cut.
 * A house without spaces takes a shorter way and becomes a solid block with painted panes. For
 * those who furnish the rooms it leaves notes in the site: where lamps hang, where walls are open
 * and which rooms and shafts there are. Curtains are not part of Build, as they have to know the
 * furniture.
 */
#include "art/town/Frame.h"

#include "art/town/FrontDoor.h"
#include "art/town/Lamps.h"
#include "art/town/Soils.h"

#include <array>
#include <set>

namespace art::town {

namespace {

// Turns the quad so that it faces along the normal, whichever way round the corners are given.
// They must still follow each other around the edge; given crosswise, the quad would fold over.
void Face(Mesh& m, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 normal) {
    if (Dot(Cross(b - a, c - a), normal) > 0)
        m.Quad(a, b, c, d);
    else
        m.Quad(d, c, b, a);
}

// Walls are warmer above the ground, which throws light at them, and cooler under the eaves.
constexpr float kShadeReach = 1.1f;
constexpr float kLightDrop = 1.15f, // nearer ones burn the ceiling,
    kAboveFaces = 2.15f;            // and lower ones whoever stands there
constexpr Color kWarmShade = 0xb07a50, kCornerShade = 0x7a5038;

struct Flight {
    Rect rect;
    Vec3 foot;
    float yaw, run, width;
};

// Where something may hang down to there.
float AboveFurniture(const Town& town, const Bounds& thing) {
    constexpr float kApart = 0.05f;
    float foot = thing.lo.y;
    for (const Collider& c : town.colliders)
        if (const Bounds box = BoundsOf(c); c.layer == Layer::Furniture && box.Meets(thing))
            foot = std::max(foot, box.hi.y + kApart);
    return foot;
}

} // namespace

// The box along the axes around a turned collider. Half sizes of 1 by 0.2 become 0.2 by 1 at 90
// degrees, and 0.85 by 0.85 at 45, where the box is larger than the thing.
Bounds BoundsOf(const Collider& c) {
    const float s = std::abs(std::sin(Rad(c.yaw))), k = std::abs(std::cos(Rad(c.yaw)));
    const Vec3 half{c.half.x * k + c.half.z * s, c.half.y, c.half.x * s + c.half.z * k};
    return {c.at - half, c.at + half};
}

// The part of a staircase's place that is open to the floor above.
std::vector<Rect> Without(std::vector<Rect> list, const Rect& hole) {
    std::vector<Rect> out;
    for (const Rect& r : list) {
        // Rectangles that merely touch the hole stay whole, or slivers would come of them.
        if (!r.Meets(hole, -0.001f)) {
            out.push_back(r);
            continue;
        }
        const float a = std::max(r.x0, hole.x0), b = std::min(r.x1, hole.x1);
        if (a > r.x0) out.push_back({r.x0, r.z0, a, r.z1});
        if (b < r.x1) out.push_back({b, r.z0, r.x1, r.z1});
        if (hole.z0 > r.z0) out.push_back({a, r.z0, b, hole.z0});
        if (hole.z1 < r.z1) out.push_back({a, hole.z1, b, r.z1});
    }
    return out;
}

Rect LiftHole(const Plan& plan) { return plan.FindThing("lift").rect.Grown(-0.12f); }

// Takes quarter turns only: the sum of cosine and sine is then 1 where the stairs climb towards
// higher coordinates and -1 where they climb towards lower ones, whichever axis they follow.
Rect StairHole(const Stairs& s) {
    Rect r = s.rect;
    const bool z = std::abs(std::cos(Rad(s.yaw))) > 0.5f;
    const float length = z ? r.Depth() : r.Width(),
                ahead = std::cos(Rad(s.yaw)) + std::sin(Rad(s.yaw));
    // Stairs that turn back open from the start of their first flight to the far end, landing
    // included: with a length of 6, a run of 3 and a width of 1.2 that is from 1.8 to 6. Straight
    // ones open from the foot as far as they run. AddStairs works out the same start, and the two
    // must agree.
    const float start = s.back ? std::max(0.f, length - s.run - std::max(s.width, 1.f)) : 0,
                end = s.back ? length : s.run;
    auto cutTo = [&](float& lo, float& hi) {
        // Both ends are copied first, because the next lines overwrite them.
        const float a = lo, b = hi;
        if (ahead > 0)
            lo = a + start, hi = a + end;
        else
            hi = b - start, lo = b - end;
    };
    if (z)
        cutTo(r.z0, r.z1);
    else
        cutTo(r.x0, r.x1);
    return r;
}

Frame::Frame(Site& site, const House& house, const Look& look)
    : site_(site), house_(house), look_(look) {}

// The highest floor that is no more than 0.6 m above y; with floors at 0 and 3.5, y = 2.95 already
// counts as the upper one. The floors must be listed from below upwards. Anything lower than the
// first counts as the first.
int Frame::FloorOf(float y) const {
    int f = 0;
    for (size_t i = 0; i < house_.floors.size(); ++i)
        if (y > house_.floors[i] - 0.6f) f = int(i);
    return f;
}
// Whether the point lies in some part of the house, which is how windows find out that they would
// look into it. Half a metre below a part still counts, its top does not.
bool Frame::Within(float x, float z, float y) const {
    for (const Part& p : house_.parts)
        if (p.rect.Has(x, z) && y > p.y0 - 0.5f && y < p.y1) return true;
    return false;
}

// Fills spaces_ and shafts_, and the holes that lead into stairwells. The rooms of the plan have
// to come first, since the stairs are then checked against them to see whether they stand in a
// room or need a stairwell.
void Frame::FindSpaces() {
    for (const Room& r : site_.plan.rooms)
        if (r.building == house_.id) spaces_.push_back({r.id, r.rect, r.y0, r.y1, r.id == "roof"});
    if (house_.id == "tower")
        for (size_t i = 1; i < std::size(kLiftStops); ++i)
            shafts_.push_back({LiftHole(site_.plan), {kLiftStops[i - 1], kLiftStops[i]}});
    std::set<std::pair<int, int>> wells;
    for (const Stairs& s : site_.plan.stairs) {
        if (s.building != house_.id) continue;
        shafts_.push_back({StairHole(s), {s.y0, s.y1}});
        bool inRoom = false;
        // Stairwells made earlier in this loop do not count as rooms here. Otherwise the second
        // staircase of a stack would seem to stand in a room, and the floor at its top would get
        // no stairwell.
        for (const Space& r : spaces_)
            inRoom = inRoom || (!r.open && r.id != "stairwell" &&
                                r.rect.Has(s.rect.Middle().x, s.rect.Middle().y) &&
                                std::abs(r.y0 - s.y0) < 1.5f);
        if (inRoom) continue;
        for (float y : {s.y0, s.y1}) { // a stairwell of its own on both floors
            // Where staircases stand on each other, the top of one and the foot of the next ask
            // for the same stairwell. The key, x in whole metres and height in tenths, lets the
            // first of them through.
            if (!wells.insert({int(s.rect.x0), int(y * 10)}).second) continue;
            if (std::any_of(spaces_.begin(), spaces_.end(), [&](const Space& r) {
                    return !r.open && std::abs(r.y0 - y) < 0.3f &&
                           r.rect.Has(s.rect.Middle().x, s.rect.Middle().y);
                }))
                continue;
            spaces_.push_back({"stairwell", s.rect, y, y + 3.1f});
            const bool top = std::abs(y - house_.roof) < 0.1f;
            if (top) continue; // the roof's stair house has a door of its own
            const bool z = std::abs(std::cos(Rad(s.yaw))) > 0.5f; // the opening lies at the foot
            const float ahead = std::cos(Rad(s.yaw)) + std::sin(Rad(s.yaw));
            // The opening is 0.1 m before the foot, in the wall between the stairwell and what
            // lies next to it, and 0.3 m thick so that the faces on both sides are cut. A
            // stairwell 2.4 m wide whose stairs run along z gets an opening of 1.9 m.
            const float plane = z ? (ahead > 0 ? s.rect.z0 - 0.1f : s.rect.z1 + 0.1f)
                                  : (ahead > 0 ? s.rect.x0 - 0.1f : s.rect.x1 + 0.1f);
            const float m = z ? s.rect.Middle().x : s.rect.Middle().y,
                        w = (z ? s.rect.Width() : s.rect.Depth()) / 2 - (z ? 0.25f : 0.12f);
            holes_.push_back({Opening, z, m - w, m + w, y, y + 2.6f, plane - 0.15f, plane + 0.15f,
                              plane, s.yaw + 180, "stairwell", false});
        }
    }
}

// Turns the doors of the plan into holes. Entrances go first: when a room names the same door
// again, the hole that is there stays as it is, with its size and its empty room name.
void Frame::FindDoors() {
    auto put = [&](const Door& d, const std::string& room, bool outer, float high) {
        const bool alongX = std::abs(std::cos(Rad(d.yaw))) > 0.5f;
        const float at = alongX ? d.x : d.z, plane = alongX ? d.z : d.x;
        // One door is often named from both its sides, with places that differ a little. Within
        // 0.6 m across the wall, 0.8 m along it and 0.5 m in height it is the same one; without
        // this, two doors would stand in one frame.
        for (Hole& h : holes_)
            if (h.alongX == alongX && std::abs(h.mid - plane) < 0.6f &&
                std::abs((h.lo + h.hi) / 2 - at) < 0.8f && std::abs(h.y0 - d.y) < 0.5f) {
                h.outer = h.outer || outer;
                return;
            }
        // No hole is narrower than 1.2 m. The height depends on the width: 2.12 m for usual doors,
        // 2.6 m from a width of 2.8 m, and above 5 m up to 0.7 m below the ceiling. Low rooms cut
        // the first two down, so that some wall remains above.
        const float w = std::max(d.width, 1.2f) / 2, top = d.width > 5 ? high - 0.7f
                                                           : d.width >= 2.8f
                                                               ? std::min(2.6f, high - 0.3f)
                                                               : std::min(2.12f, high - 0.25f);
        const float out = alongX ? std::cos(Rad(d.yaw)) : std::sin(Rad(d.yaw));
        // The hole reaches 0.42 m to both sides of its plane, so that the inner face of the wall
        // and the outer one both lie in it and are both cut.
        Hole h{d.width > 5 || house_.kind == "stand" ? Opening : Doorway,
               alongX,
               at - w,
               at + w,
               d.y,
               d.y + top,
               plane - 0.42f,
               plane + 0.42f,
               plane,
               d.yaw,
               room,
               outer};
        // Leaves in an outer wall stand 14 cm further in than the plane of the door.
        if (outer) h.mid = plane - out * 0.14f;
        holes_.push_back(h);
    };
    for (const Door& d : house_.entrances) put(d, "", true, 3.4f);
    for (const Room& r : site_.plan.rooms)
        if (r.building == house_.id)
            for (const Door& d : r.doors) put(d, r.id, false, r.y1 - r.y0);
}

// Needs spaces_, shafts_ and the doors in holes_, because a window gives way to them. The windows
// are gathered in a list of their own and added at the end, so while they are chosen they are
// compared with doors and openings, not with each other.
void Frame::FindWindows() {
    if (look_.window <= 0) return;
    std::vector<Hole> found;
    for (const Space& s : spaces_) {
        if (s.open || windowless.contains(s.id)) continue;
        // In low rooms the sill goes no higher than half the height, and the head stays 0.35 m
        // below the ceiling.
        const float high = s.y1 - s.y0, sill = s.y0 + std::min(look_.sill, high * 0.5f),
                    head = s.y0 + std::min(look_.head, high - 0.35f);
        for (int side = 0; side < 4; ++side) {
            const bool alongX = side % 2 == 0;
            const auto [first, last] = blind.equal_range(s.id);
            if (std::any_of(first, last, [&](auto& b) { return b.second == side; })) continue;
            // A shop has windows only in the walls that also have an entrance.
            if (look_.shopFront) {
                bool front = false;
                for (const Door& d : house_.entrances)
                    front = front || int(GroundYaw(d.yaw)) == (side == 0   ? 180
                                                               : side == 1 ? 90
                                                               : side == 2 ? 0
                                                                           : 270);
                if (!front) continue;
            }
            const float out = side == 1 || side == 2 ? 1.f : -1.f;
            const float lo = alongX ? s.rect.x0 : s.rect.z0, hi = alongX ? s.rect.x1 : s.rect.z1;
            const float plane = side == 0   ? s.rect.z0
                                : side == 1 ? s.rect.x1
                                : side == 2 ? s.rect.z1
                                            : s.rect.x0;
            // A wall of 8.2 m with windows of 1.5 and gaps of 1 has room for 7.7 / 2.5, so three,
            // with their middles at 1.37, 4.1 and 6.83 m. A wall over 1.5 m gets at least one,
            // even if this division gives none; a shorter one may get none.
            const int n = int((hi - lo - 0.5f) / (look_.window + look_.gap));
            const int count = std::max(n, hi - lo > 1.5f ? 1 : 0);
            for (int i = 0; i < count; ++i) {
                const float mid = lo + (hi - lo) * (float(i) + 0.5f) / float(count),
                            w = std::min(look_.window, hi - lo - 0.6f) / 2;
                // Looks for the outer face of the house behind this wall of the room: among the
                // parts that hold a point just inside the wall, the edge that lies farthest out.
                // If it is over half a metre away, the wall is not an outer one and gets no
                // window.
                float outer = plane;
                for (const Part& p : house_.parts) {
                    const float x = alongX ? mid : plane - out * 0.05f,
                                z = alongX ? plane - out * 0.05f : mid;
                    if (!p.rect.Has(x, z) || sill < p.y0 || sill > p.y1) continue;
                    const float edge = side == 0   ? p.rect.z0
                                       : side == 1 ? p.rect.x1
                                       : side == 2 ? p.rect.z1
                                                   : p.rect.x0;
                    if ((edge - outer) * out > 0) outer = edge;
                }
                if (std::abs(outer - plane) > 0.5f) continue;
                // Three points 10 cm outside the wall are tried. If one lies in the house, another
                // part stands there and the window would look into it.
                bool free = true;
                for (float q : {mid - w, mid, mid + w})
                    free = free && !Within(alongX ? q : outer + out * 0.1f,
                                           alongX ? outer + out * 0.1f : q, sill);
                for (const Hole& h : holes_)
                    if (h.alongX == alongX && plane > h.from && plane < h.to &&
                        h.lo < mid + w + 0.25f && h.hi > mid - w - 0.25f && h.y0 < head &&
                        h.y1 > sill)
                        free = false;
                // This concerns stairs that rise from the storey of this room. Stairwells are
                // exempt, or they would be left without windows.
                for (const auto& [r, y] : shafts_) // not across the steps of a staircase
                    if (r.Has(alongX ? mid : plane - out * 0.3f, alongX ? plane - out * 0.3f : mid,
                              0.2f) &&
                        s.y0 > y.first - 0.5f && s.y0 < y.second - 0.5f && s.id != "stairwell")
                        free = false;
                if (!free) continue;
                // The hole spans from the inner face to the outer one with 3 cm to spare, so that
                // Panel cuts both. The pane stands 9 cm behind the outer face.
                found.push_back({Window, alongX, mid - w, mid + w, sill, head,
                                 std::min(plane, outer) - 0.03f, std::max(plane, outer) + 0.03f,
                                 outer - out * 0.09f,
                                 side == 0   ? 180.f
                                 : side == 1 ? 90.f
                                 : side == 2 ? 0.f
                                             : -90.f,
                                 s.id, true});
            }
        }
    }
    holes_.insert(holes_.end(), found.begin(), found.end());
}

// One face of a wall with its openings cut out on a grid, so that all corners meet.
void Frame::Panel(Mesh& m, bool alongX, float plane, float side, float lo, float hi, float y0,
                  float y1, Color c, bool reveal, Color rim, std::span<const Hole> covers,
                  float corner) {
    std::vector<const Hole*> mine;
    std::vector<float> us{lo, hi}, vs{y0, y1};
    // Walls of 2.2 m or less stay plain, as the warm part below and the cool part above would run
    // into each other. So the narrow strips such as skirtings keep one colour.
    const bool isShaded = y1 - y0 > 2 * kShadeReach && c;
    const bool hasCorners = isShaded && corner > 0 && hi - lo > 2 * corner;
    const auto shadeAt = [&](Vec3 p) {
        if (!isShaded) return c;
        const float u = alongX ? p.x : p.z;
        const Color own =
            hasCorners ? Mixed(c, kCornerShade, 0.17f * Ramp(corner, 0, std::min(u - lo, hi - u)))
                       : c;
        return UnderEaves(Mixed(own, kWarmShade, 0.16f * Ramp(y0 + kShadeReach, y0, p.y)),
                          Ramp(y1 - kShadeReach, y1, p.y));
    };
    auto take = [&](const Hole& h) {
        if (h.lo >= hi - 0.001f || h.hi <= lo + 0.001f || h.y0 >= y1 - 0.001f ||
            h.y1 <= y0 + 0.001f)
            return;
        mine.push_back(&h);
        // Edges outside the panel add no line, since the grid must not reach past lo, hi, y0 or
        // y1.
        for (float u : {h.lo, h.hi})
            if (u > lo && u < hi) us.push_back(u);
        for (float v : {h.y0, h.y1})
            if (v > y0 && v < y1) vs.push_back(v);
    };
    for (const Hole& h : holes_)
        if (h.alongX == alongX && plane > h.from && plane < h.to) take(h);
    // Holes up to this index are real ones; those added after it come from covers, and the reveals
    // below leave them out.
    const size_t real = mine.size();
    for (const Hole& h : covers) take(h);
    // The gradient ends at a line that is there anyway, if it can.
    const auto cutNear = [](std::vector<float>& lines, float at) {
        if (std::ranges::none_of(lines, [&](float x) { return std::abs(x - at) < 0.65f; }))
            lines.push_back(at);
    };
    if (isShaded)
        for (const float y : {y0 + kShadeReach, y1 - kShadeReach}) cutNear(vs, y);
    if (hasCorners)
        for (const float u : {lo + corner, hi - corner}) cutNear(us, u);
    std::sort(us.begin(), us.end());
    std::sort(vs.begin(), vs.end());
    auto at = [&](float u, float v, float p) { return alongX ? Vec3{u, v, p} : Vec3{p, v, u}; };
    const Vec3 normal = alongX ? Vec3{0, 0, side} : Vec3{side, 0, 0};
    m.Ink(c);
    for (size_t i = 0; i + 1 < us.size(); ++i)
        for (size_t k = 0; k + 1 < vs.size(); ++k) {
            const float u = (us[i] + us[i + 1]) / 2, v = (vs[k] + vs[k + 1]) / 2;
            // Two edges that nearly coincide would make a cell thinner than half a millimetre.
            if (us[i + 1] - us[i] < 0.0005f || vs[k + 1] - vs[k] < 0.0005f) continue;
            bool hole = false;
            for (const Hole* h : mine)
                hole = hole || (u > h->lo && u < h->hi && v > h->y0 && v < h->y1);
            if (hole) continue;
            const size_t first = m.vertices.size();
            Face(m, at(us[i], vs[k], plane), at(us[i + 1], vs[k], plane),
                 at(us[i + 1], vs[k + 1], plane), at(us[i], vs[k + 1], plane), normal);
            // Recolours just the corners that Face has added, from the first new index on.
            for (Vertex& vertex : std::span(m.vertices).subspan(first))
                vertex.color = shadeAt(vertex.pos);
        }
    if (!reveal) return;
    m.Ink(rim);
    for (size_t i = 0; i < real; ++i) {
        const Hole& h = *mine[i];
        // A hole whose middle lies behind another part of the house is not to be seen from here,
        // so it gets no reveal either.
        const float hu = (h.lo + h.hi) / 2, hv = (h.y0 + h.y1) / 2;
        if (std::any_of(covers.begin(), covers.end(), [&](const Hole& c) {
                return hu > c.lo && hu < c.hi && hv > c.y0 && hv < c.y1;
            }))
            continue;
        // The reveal runs from this face to the middle of the hole. The panel on the other side of
        // the wall draws the rest, and the two meet at the pane or the leaf. Holes that reach past
        // the panel are trimmed to it.
        const float a = std::max(h.lo, lo), b = std::min(h.hi, hi), s = std::max(h.y0, y0),
                    t = std::min(h.y1, y1), p = plane, q = h.mid;
        const Vec3 u = alongX ? Vec3{1, 0, 0} : Vec3{0, 0, 1};
        Face(m, at(a, s, p), at(a, t, p), at(a, t, q), at(a, s, q), u);
        Face(m, at(b, s, p), at(b, t, p), at(b, t, q), at(b, s, q), -u);
        Face(m, at(a, t, p), at(b, t, p), at(b, t, q), at(a, t, q), {0, -1, 0});
        Face(m, at(a, s, p), at(b, s, p), at(b, s, q), at(a, s, q), {0, 1, 0});
    }
}

// Blocks the thickness of a wall except at its doors and openings; windows stay closed to whoever
// walks there. The rectangles stand upright here: their z is the height.
void Frame::WallBoxes(bool alongX, float from, float to, float lo, float hi, float y0, float y1) {
    std::vector<Rect> list{{lo, y0, hi, y1}};
    for (const Hole& h : holes_)
        if (h.alongX == alongX && (from + to) / 2 > h.from && (from + to) / 2 < h.to &&
            h.kind != Window)
            list = Without(list, {h.lo, h.y0 - 0.3f, h.hi, h.y1});
    for (const Rect& r : list)
        alongX ? site_.Box({r.x0, r.z0, from}, {r.x1, r.z1, to})
               : site_.Box({from, r.z0, r.x0}, {to, r.z1, r.x1});
}

// Where a storey has no room there is nothing but wall.
void Frame::FillStoreys() {
    constexpr float kWall = 0.3f, kSliver = 0.5f;
    for (const Part& p : house_.parts)
        for (size_t floor = 0; floor < house_.floors.size(); ++floor) {
            const bool isLast = floor + 1 == house_.floors.size();
            const float y0 = house_.floors[floor],
                        y1 = isLast ? p.y1 : std::min(house_.floors[floor + 1], p.y1);
            // Skips storeys that lie below this part, or that have less than a metre of height in
            // it.
            if (y0 < p.y0 - 0.5f || y1 - y0 < 1) continue;
            const auto isHere = [&](float from, float to) { return from < y1 - 0.5f && to > y0; };
            std::vector<Rect> rest{p.rect};
            for (const Space& s : spaces_)
                if (isHere(s.y0, s.y1)) rest = Without(rest, s.rect.Grown(kWall));
            for (const auto& [shaft, heights] : shafts_)
                if (isHere(heights.first, heights.second)) rest = Without(rest, shaft.Grown(kWall));
            for (const Rect& r : rest)
                if (std::min(r.Width(), r.Depth()) > kSliver)
                    site_.Box({r.x0, y0 - 0.5f, r.z0}, {r.x1, y1, r.z1});
        }
}

// Draws the outer faces part by part and side by side. All of it goes into one mesh of the house,
// and the holes found before are cut by Panel. What other parts hide is handed over as covers, so
// that no wall runs on inside the house.
void Frame::Shell() {
    Mesh& m = site_.Shell(house_).mesh[Solid];
    for (size_t i = 0; i < house_.parts.size(); ++i) {
        const Part& p = house_.parts[i];
        for (int side = 0; side < 4; ++side) {
            const bool alongX = side % 2 == 0;
            const float out = side == 1 || side == 2 ? 1.f : -1.f;
            auto edge = [&](const Rect& r, int s) {
                return s == 0 ? r.z0 : s == 1 ? r.x1 : s == 2 ? r.z1 : r.x0;
            };
            const float plane = edge(p.rect, side), lo = alongX ? p.rect.x0 : p.rect.z0,
                        hi = alongX ? p.rect.x1 : p.rect.z1;
            std::vector<Hole> covers;
            for (size_t k = 0; k < house_.parts.size(); ++k) {
                if (k == i) continue;
                const Part& q = house_.parts[k];
                // Both distances are measured outwards from this wall: far is the other part's
                // face on the same side, back its opposite face. The other part covers the wall if
                // it starts at it or behind it and ends in front of it. Where two faces are flush,
                // the part listed first draws the common piece and the later one leaves it out, or
                // both would flicker.
                const float far = (edge(q.rect, side) - plane) * out,
                            back = (edge(q.rect, (side + 2) % 4) - plane) * out;
                if (back > 0.01f || far < -0.03f || (far < 0.03f && k > i)) continue;
                covers.push_back({Opening, alongX, alongX ? q.rect.x0 : q.rect.z0,
                                  alongX ? q.rect.x1 : q.rect.z1, q.y0, q.y1, 0, 0, 0, 0, "",
                                  false});
            }
            // The plinth ends at the ground floor, but at most a metre above the foot of the part.
            // The lower colour ends 0.1 m below the first upper floor, or at the top if the part
            // does not rise clearly above that floor.
            const float base = std::min(house_.floors[0], p.y0 + 1),
                        first = house_.floors.size() > 1 && p.y1 > house_.floors[1] + 0.5f
                                    ? house_.floors[1] - 0.1f
                                    : p.y1;
            const bool plinth = p.y0 < house_.ground + 0.1f && base > p.y0 + 0.05f;
            const float foot = plinth ? base : p.y0;
            if (plinth)
                Panel(m, alongX, plane + out * 0.03f, out, lo - 0.03f, hi + 0.03f, p.y0 - 0.4f,
                      base - 0.02f, look_.base, false, 0, covers);
            if (look_.lower && first >= p.y1)
                Panel(m, alongX, plane, out, lo, hi, foot - 0.05f, p.y1, look_.lower, true,
                      look_.frame, covers);
            else if (look_.lower) {
                Panel(m, alongX, plane, out, lo, hi, foot - 0.05f, first, look_.lower, true,
                      look_.frame, covers);
                Panel(m, alongX, plane, out, lo, hi, first, p.y1, look_.outside, true, look_.frame,
                      covers);
            } else
                Panel(m, alongX, plane, out, lo, hi, foot - 0.05f, p.y1, look_.outside, true,
                      look_.frame, covers);
            if (look_.pilaster && covers.empty()) {
                // A wall of 16.5 m has three fields of 5.5 m and so four pilasters; the outer two
                // are moved in by 0.22 m to stay near the corner. One that would come too close to
                // a door or a window is left out. Walls that are partly covered get none.
                const int n = std::max(1, int(std::round((hi - lo) / 5.5f)));
                for (int k = 0; k <= n; ++k) {
                    const float u =
                        std::clamp(lo + (hi - lo) * float(k) / float(n), lo + 0.22f, hi - 0.22f);
                    bool free = true;
                    for (const Hole& q : holes_)
                        free = free && !(q.alongX == alongX && plane > q.from && plane < q.to &&
                                         q.lo < u + 0.34f && q.hi > u - 0.34f);
                    if (!free) continue;
                    const float a = std::min(plane - out * 0.03f, plane + out * 0.16f),
                                b = std::max(plane - out * 0.03f, plane + out * 0.16f);
                    m.Ink(look_.pilaster);
                    alongX ? m.Box({u - 0.24f, p.y0 - 0.2f, a}, {u + 0.24f, p.y1 - 0.02f, b})
                           : m.Box({a, p.y0 - 0.2f, u - 0.24f}, {b, p.y1 - 0.02f, u + 0.24f});
                }
            }
            if (look_.band)
                for (size_t f = 1; f <= house_.floors.size(); ++f) {
                    // The last turn of the loop stands for the top of the part, the others for the
                    // upper floors. Heights outside the part, or less than a metre above its foot,
                    // are passed over.
                    const float y =
                        f < house_.floors.size() ? house_.floors[f] - 0.12f : p.y1 - 0.16f;
                    if (y < p.y0 + 1 || y > p.y1) continue;
                    const float a = plane - out * 0.02f, b = plane + out * 0.07f;
                    m.Ink(look_.band);
                    if (covers.empty())
                        alongX ? m.Box({lo - 0.07f, y - 0.1f, std::min(a, b)},
                                       {hi + 0.07f, y + 0.1f, std::max(a, b)})
                               : m.Box({std::min(a, b), y - 0.097f, lo - 0.06f},
                                       {std::max(a, b), y + 0.097f, hi + 0.06f});
                }
        }
    }
}

// A roof that leans against the wall on one side (0 south, 1 east, 2 north, 3 west).
void Frame::LeanTo(Carpenter& carpenter, Rect r, int wall, float y) {
    Mesh& m = carpenter.m;
    const Vec2 c = r.Middle();
    const Mat4 keep = m.frame;
    m.frame = Move({c.x, y, c.y}) * Turn(wall == 0   ? 0.f
                                         : wall == 1 ? -90.f
                                         : wall == 2 ? 180.f
                                                     : 90.f); // now the wall is at -z
    const float X = (wall % 2 ? r.Depth() : r.Width()) / 2,
                Z = (wall % 2 ? r.Width() : r.Depth()) / 2, e = 0.45f,
                h = std::min(Z * 0.55f, 1.1f), t = 0.1f;
    // The slope falls from h at the wall to 0 at the edge of the part, and this is how far it
    // sinks on the way to the eaves. With Z = 1.5, h is 0.825 and the eaves, 0.45 m further out,
    // lie 0.12 m lower.
    const float low = -h * e / (2 * Z);
    const int ribs = std::max(4, int(X * 3.6f));
    for (int i = 0; i < ribs; ++i) {
        const float a = -X - e * 0.6f + (2 * X + e * 1.2f) * float(i) / float(ribs),
                    b = a + (2 * X + e * 1.2f) / float(ribs);
        m.Ink(i % 2 ? Darker(look_.tiles, 0.1f) : look_.tiles)
            .Quad({a, low + t, Z + e}, {b, low + t, Z + e}, {b, h + t, -Z + 0.004f},
                  {a, h + t, -Z + 0.004f});
    }
    const float x = X + e * 0.6f;
    carpenter.Hold({-x, low + t, Z + e}, {x, low + t, Z + e}, {x, h + t, -Z}, {-x, h + t, -Z});
    m.Ink(pal::kWhite)
        .Quad({-x, low, Z + e}, {x, low, Z + e}, {x, low + t, Z + e}, {-x, low + t, Z + e});
    m.Quad({x, low, Z + e}, {-x, low, Z + e}, {-x, h, -Z + 0.004f}, {x, h, -Z + 0.004f});
    for (float s : {-1.f, 1.f}) {
        const Vec3 q[4] = {
            {s * x, low, Z + e}, {s * x, low + t, Z + e}, {s * x, h + t, -Z}, {s * x, h, -Z}};
        m.Ink(pal::kWhite);
        // The two ends look in opposite directions, so one of them takes its corners in reverse
        // order; the triangles below do the same.
        s < 0 ? m.Quad(q[0], q[1], q[2], q[3]) : m.Quad(q[3], q[2], q[1], q[0]);
        const Vec3 g[3] = {{s * X, 0, Z}, {s * X, 0, -Z}, {s * X, h, -Z}};
        m.Ink(UnderEaves(look_.lower ? look_.lower : look_.outside));
        s > 0 ? m.Fan(std::array{g[0], g[1], g[2]}) : m.Fan(std::array{g[2], g[1], g[0]});
    }
    m.frame = keep;
}

// Gives each part the roof that its neighbours leave room for: none if a higher part stands on all
// of it, a lean-to if one rises beside it, and otherwise the roof of the look. They are gathered
// in one building and added to the shell at the end.
void Frame::Roofs() {
    constexpr float kInWall = 0.011f; // metres: what lies in one plane with the wall would flicker
    if (look_.roof == Look::None || Bare()) return;
    Building b;
    Carpenter c(b);
    c.outside = look_.outside;
    int n = 0;
    for (const Part& p : house_.parts) {
        bool covered = false; // a higher part stands on all of it
        for (const Part& q : house_.parts)
            covered = covered ||
                      (q.y1 > p.y1 + 0.5f && q.y0 < p.y1 + 0.2f && q.rect.x0 <= p.rect.x0 &&
                       q.rect.x1 >= p.rect.x1 && q.rect.z0 <= p.rect.z0 && q.rect.z1 >= p.rect.z1);
        if (covered) continue;
        Rect r = p.rect;
        std::vector<Rect> ledges{r}; // where it stands out from below a higher part
        int wall = -1;               // the side on which a higher part rises
        for (const Part& q : house_.parts) {
            if (q.y1 < p.y1 + 0.5f || !q.rect.Meets(p.rect, -0.3f) || q.y0 > p.y1 - 0.5f) continue;
            // How much area would remain on the south, east, north and west of the higher part.
            // The largest piece becomes the roof and the opposite side its wall. A part of 10 by 6
            // with a higher one from x = 6 onwards keeps 36 in the west, so r ends at 6 and leans
            // against its east side.
            const float rest[] = {(q.rect.z0 - r.z0) * r.Width(), (r.x1 - q.rect.x1) * r.Depth(),
                                  (r.z1 - q.rect.z1) * r.Width(), (q.rect.x0 - r.x0) * r.Depth()};
            const int best = int(std::max_element(rest, rest + 4) - rest);
            if (best == 0) r.z1 = q.rect.z0;
            if (best == 1) r.x0 = q.rect.x1;
            if (best == 2) r.z0 = q.rect.z1;
            if (best == 3) r.x1 = q.rect.x0;
            wall = (best + 2) % 4;
            ledges = Without(ledges, q.rect);
        }
        if (wall >= 0) {
            LeanTo(c, r, wall, p.y1);
            // What neither the higher part nor the lean-to covers is closed with a flat slab 10 cm
            // thick.
            for (const Rect& whole : Without(ledges, r)) {
                const Rect ledge = whole.Grown(-kInWall);
                c.Box({ledge.x0, p.y1 - 0.087f, ledge.z0}, {ledge.x1, p.y1 + 0.013f, ledge.z1},
                      look_.frame);
            }
            continue;
        }
        const Vec2 m = p.rect.Middle();
        // Each further roof lies 2 cm higher and reaches 4 cm farther out than the last, because
        // roofs of parts of equal height would otherwise lie in one plane. The counter goes up
        // here, so the eaves below already see the new value.
        const float hx = p.rect.Width() / 2, hz = p.rect.Depth() / 2, y = p.y1 + 0.02f * float(n++);
        // The ridge follows the longer side; for a part that is deeper than wide, the frame is
        // turned by 90 degrees.
        const bool turned = hz > hx;
        const float X = turned ? hz : hx, Z = turned ? hx : hz, e = look_.eaves + 0.04f * float(n);
        b.solid.frame = Move({m.x, y, m.y}) * Turn(turned ? 90.f : 0.f);
        if (look_.roof == Look::Gable)
            c.Gable({0, 0, 0}, X, Z, Z * look_.rise, look_.tiles, e);
        else if (look_.roof == Look::Hip)
            c.Hip({0, 0, 0}, X, Z, Z * look_.rise * (1 + 0.05f * float(n)),
                  std::max(X - Z * 0.9f, 0.4f), look_.tiles, e, look_.curl,
                  std::clamp(int(X * 2.4f), 8, 40));
        else if (look_.roof == Look::Barrel)
            c.Barrel({0, 0, 0}, X, Z, Z * look_.rise, look_.tiles);
        else if (look_.roof == Look::Flat)
            c.Flat({0, 0, 0}, X, Z, Lighter(look_.outside, 0.4f), 0.45f);
        site_.Box({p.rect.x0, p.y1 - 0.2f, p.rect.z0}, {p.rect.x1, p.y1 + 0.04f, p.rect.z1});
        b.solid.frame = {};
        if (y > p.y1) { // no light falls in between wall and roof
            const Rect behind = p.rect.Grown(-kInWall);
            c.Box({behind.x0, p.y1 - 0.087f, behind.z0}, {behind.x1, y + 0.013f, behind.z1},
                  look_.outside);
        }
    }
    site_.Add(site_.Shell(house_), b, {0, 0, 0}, 0);
}

// Red must exceed blue by more than 40: 0xc8935c, with 200 against 92, is wood. Build tells the
// room by the same test whether its floor is wood, so the look of a floor and that note agree.
static bool IsWood(Color c) { return (c >> 16 & 255) > (c & 255) + 40; }

// Warm colours become boards along the room, cool ones tiles. None is long, so that it can be
// darker at one end than at the other.
void Frame::Floorboards(Mesh& m, Rect whole, const std::vector<Rect>& parts, float y, Color c) {
    // The second colour belongs to the look's own floor; a room with a colour of its own is not
    // checked.
    const bool isChecked = look_.checks && c == look_.floor;
    const bool boards = !isChecked && IsWood(c), alongX = whole.Width() > whole.Depth();
    const float area = whole.Width() * whole.Depth(), size = boards ? (area > 250 ? 1.2f : 0.6f)
                                                             : isChecked  ? 0.9f
                                                             : area > 250 ? 2.4f
                                                                          : 1.2f;
    const float length = area > 250 ? 3.6f : 2.1f;
    const float sx = boards && alongX ? length : size, sz = boards && !alongX ? length : size;
    for (const Rect& r : parts)
        for (int i = int((r.x0 - whole.x0) / sx); whole.x0 + float(i) * sx < r.x1 - 1e-3f; ++i)
            for (int k = int((r.z0 - whole.z0) / sz); whole.z0 + float(k) * sz < r.z1 - 1e-3f;
                 ++k) {
                const Rect q{std::max(r.x0, whole.x0 + float(i) * sx),
                             std::max(r.z0, whole.z0 + float(k) * sz),
                             std::min(r.x1, whole.x0 + float(i + 1) * sx),
                             std::min(r.z1, whole.z0 + float(k + 1) * sz)};
                if (q.Width() < 1e-3f || q.Depth() < 1e-3f) continue;
                const int board = alongX ? k : i;
                // Boards side by side go through 0, 2 and 1 times 3.5 percent darker, and then
                // from the start, so that neighbours differ. Plain tiles alternate between two
                // shades.
                const float dark = boards      ? 0.035f * float(board * 5 % 3)
                                   : isChecked ? 0
                                               : 0.06f * float((i + k) & 1);
                m.Ink(isChecked && (i + k) & 1 ? look_.checks : Darker(c, dark), kFloor);
                Face(m, {q.x0, y, q.z0}, {q.x1, y, q.z0}, {q.x1, y, q.z1}, {q.x0, y, q.z1},
                     {0, 1, 0});
            }
}

// Up to the face that one sees from outside, or what sticks to it would be hidden in there.
float Frame::ThicknessOf(const Space& s, int side) const {
    constexpr float kInside = 0.1f, kMost = 0.5f;
    const auto edge = [&](const Rect& r) {
        return side == 0 ? -r.z0 : side == 1 ? r.x1 : side == 2 ? r.z1 : -r.x0;
    };
    float thickness = kInside;
    for (const Part& p : house_.parts) {
        const float depth = edge(p.rect) - edge(s.rect);
        const bool isAround = p.y0 < s.y1 - 0.5f && p.y1 > s.y0 + 0.5f &&
                              p.rect.Has(s.rect.Middle().x, s.rect.Middle().y);
        if (isAround && depth < kMost) thickness = std::max(thickness, depth);
    }
    return thickness;
}

// Draws a room from the inside and blocks its floorless sides: floor, ceiling, walls with their
// trims, and at last the lamps. It reads holes_ and shafts_ and therefore runs after they are
// filled. Open spaces, such as the roof, have nothing to draw.
void Frame::AddRoom(const Space& s) {
    if (s.open) return;
    const int floor = FloorOf(s.y0);
    Cell& cell = site_.Inside(house_, floor, s.rect);
    Mesh& m = cell.mesh[Solid];
    auto paint = colors.find(s.id);
    const Color ground = paint != colors.end() ? paint->second.first : look_.floor,
                wall = paint != colors.end() ? paint->second.second : look_.inside;
    std::vector<Rect> below{s.rect}, above{s.rect};
    for (auto& [r, y] : shafts_) {
        // Shafts that end at this level cut the floor; those that start here and go through the
        // ceiling cut the ceiling. One staircase therefore opens the ceiling of the room it starts
        // in and the floor of the one above.
        if (std::abs(y.second - s.y0) < 0.3f) below = Without(below, r);
        if (std::abs(y.first - s.y0) < 0.3f && y.second > s.y1 - 0.3f) above = Without(above, r);
    }
    Floorboards(m, s.rect, below, s.y0, ground);
    m.Ink(look_.ceiling);
    for (const Rect& r : above) {
        Face(m, {r.x0, s.y1, r.z0}, {r.x1, s.y1, r.z0}, {r.x1, s.y1, r.z1}, {r.x0, s.y1, r.z1},
             {0, -1, 0});
        site_.Box({r.x0, s.y1, r.z0}, {r.x1, s.y1 + 0.1f, r.z1}); // no view slips in above it
    }
    for (auto& [r, y] : shafts_) // the edges of a cut floor
        if (std::abs(y.first - s.y0) < 0.3f && y.second > s.y1 - 0.3f &&
            s.rect.Has(r.Middle().x, r.Middle().y))
            for (int side = 0; side < 4; ++side) {
                // From this ceiling to the floor above: the thickness of the slab, seen from
                // within the hole.
                const float a = s.y1, t = y.second;
                if (side % 2 == 0) {
                    const float z = side ? r.z1 : r.z0;
                    Face(m, {r.x0, a, z}, {r.x1, a, z}, {r.x1, t, z}, {r.x0, t, z},
                         {0, 0, side ? -1.f : 1.f});
                } else {
                    const float x = side == 1 ? r.x1 : r.x0;
                    Face(m, {x, a, r.z0}, {x, a, r.z1}, {x, t, r.z1}, {x, t, r.z0},
                         {side == 1 ? -1.f : 1.f, 0, 0});
                }
            }
    for (int side = 0; side < 4; ++side) {
        const bool alongX = side % 2 == 0;
        const float in = side == 1 || side == 2 ? -1.f : 1.f;
        const float plane = side == 0   ? s.rect.z0
                            : side == 1 ? s.rect.x1
                            : side == 2 ? s.rect.z1
                                        : s.rect.x0;
        const float lo = alongX ? s.rect.x0 : s.rect.z0, hi = alongX ? s.rect.x1 : s.rect.z1;
        Panel(m, alongX, plane, in, lo, hi, s.y0, s.y1, wall, true, look_.frame, {}, 0.9f);
        const Mesh::Lod keep = m.lod;
        m.lod = Mesh::Near;
        // The trims stand before the wall by different amounts, from 9 to 20 mm, so that where
        // they meet it and each other nothing flickers. They are drawn only close by, and the
        // level of detail is put back afterwards.
        Panel(m, alongX, plane + in * 0.018f, in, lo, hi, s.y0, s.y0 + 0.09f, look_.skirting, false,
              0);
        if (look_.dado) {
            Panel(m, alongX, plane + in * 0.009f, in, lo, hi, s.y0 + 0.09f, s.y0 + 1.02f,
                  look_.dado, false, 0);
            Panel(m, alongX, plane + in * 0.02f, in, lo, hi, s.y0 + 1.02f, s.y0 + 1.08f,
                  Darker(look_.dado, 0.12f), false, 0);
        }
        Panel(m, alongX, plane + in * 0.012f, in, lo, hi, s.y1 - 0.07f, s.y1,
              Lighter(look_.ceiling, 0.5f), false, 0);
        m.lod = keep;
        const float back = plane - in * ThicknessOf(s, side);
        // The wall reaches 0.1 m past both ends, which closes the corners between it and its
        // neighbours.
        WallBoxes(alongX, std::min(plane, back), std::max(plane, back), lo - 0.1f, hi + 0.1f, s.y0,
                  s.y1);
    }
    KeepSunOut(s);
    if (s.id == "stairwell" || look_.light == Look::Unlit) return;
    HangLamps(s, m);
}

// Rooms cast no shadow into other storeys. What sun falls down through theirs ends in the slab.
void Frame::KeepSunOut(const Space& s) {
    constexpr float kInSlab = 0.1f, kInWall = 0.15f;
    const float y = s.y1 + kInSlab;
    const auto isWithin = [&](float from, float to) { return from < y && to > y; };
    // Works only where the slab lies in the metre below some floor. With floors at 0 and 3.5 and a
    // ceiling at 3.2, the height of 3.3 is such a place; under the roof there is none and nothing
    // is drawn.
    if (std::ranges::none_of(house_.floors, [&](float f) { return isWithin(f - 1, f); })) return;
    std::vector<Rect> slab{s.rect.Grown(kInWall)};
    // Shafts and taller rooms that pass through this height are cut out, or the sheet would hang
    // across them.
    for (const auto& [shaft, heights] : shafts_)
        if (isWithin(heights.first, heights.second)) slab = Without(slab, shaft);
    for (const Space& other : spaces_)
        if (isWithin(other.y0, other.y1)) slab = Without(slab, other.rect);
    Mesh& m = site_.Shell(house_).mesh[Solid];
    const Mesh::Lod keep = std::exchange(m.lod, Mesh::Near);
    m.Ink(look_.ceiling);
    for (const Rect& r : slab)
        Face(m, {r.x0, y, r.z0}, {r.x1, y, r.z0}, {r.x1, y, r.z1}, {r.x0, y, r.z1}, {0, 1, 0});
    m.lod = keep;
}

// Only some lamps shine; one hangs wherever light comes from, and in a wide gap two more beside it.
void Frame::HangLamps(const Space& s, Mesh& m) {
    // One light for about 9 m, up to six along x and four along z, so a hall never has more than
    // 24.
    const int lx = std::clamp(int(s.rect.Width() / 9 + 0.5f), 1, 6),
              lz = std::clamp(int(s.rect.Depth() / 9 + 0.5f), 1, 4);
    const auto lampsFor = [&](float length, int lights) {
        return lights * (length / float(lights) > 8.9f && lx * lz < 9 ? 3 : 1);
    };
    const int nx = lampsFor(s.rect.Width(), lx), nz = lampsFor(s.rect.Depth(), lz);
    // In a stall they hang before the keeper, above the counter.
    const float forward = house_.kind == "stand" ? s.rect.Depth() / 2 - 0.55f : 0;
    for (int i = 0; i < nx; ++i)
        for (int k = 0; k < nz; ++k) {
            const float x = s.rect.x0 + s.rect.Width() * (float(i) + 0.5f) / float(nx),
                        z = s.rect.z0 + s.rect.Depth() * (float(k) + 0.5f) / float(nz) + forward;
            bool hole = false;
            // No lamp hangs in the hole of stairs that start here, or within 0.6 m of it.
            for (auto& [r, y] : shafts_)
                hole = hole || (std::abs(y.first - s.y0) < 0.3f && r.Has(x, z, 0.6f));
            if (hole) continue;
            // Beams later keep their distance from the places noted here.
            site_.onCeilings.push_back({x, s.y1, z});
            HangLamp(m, look_, {x, s.y1, z}, s.y1 - s.y0);
        }
    // In a room 3 m high the light is 0.85 m below the ceiling, which is 2.15 m above the floor. A
    // low room still gets half a metre.
    const float area = s.rect.Width() * s.rect.Depth(), tall = s.y1 - s.y0,
                drop = std::min(kLightDrop, std::max(tall - kAboveFaces, 0.5f));
    for (int i = 0; i < lx; ++i)
        for (int k = 0; k < lz; ++k)
            site_.Lamp({s.rect.x0 + s.rect.Width() * (float(i) + 0.5f) / float(lx), s.y1 - drop,
                        s.rect.z0 + s.rect.Depth() * (float(k) + 0.5f) / float(lz) + forward},
                       look_.light == Look::Strips ? 0xfff4e0 : 0xffd8a0,
                       (60 + area / float(lx * lz) * 0.8f) * drop / kLightDrop,
                       5 + std::hypot(s.rect.Width() / float(lx), s.rect.Depth() / float(lz)) *
                               0.7f,
                       true);
}

// Makes a window twice: a transparent pane, and a painted one for the distance with bars and a
// sill for close by. The level of detail changes several times on the way and is restored at the
// end, as the mesh is shared with the rest of the shell.
void Frame::AddWindow(const Hole& h) {
    Cell& cell = site_.Shell(house_);
    Mesh &m = cell.mesh[Solid], &g = cell.mesh[Glass];
    auto at = [&](float u, float v, float p) { return h.alongX ? Vec3{u, v, p} : Vec3{p, v, u}; };
    const float out = h.yaw == 0 || h.yaw == 90 ? 1.f : -1.f, q = h.mid;
    const Vec3 n = h.alongX ? Vec3{0, 0, out} : Vec3{out, 0, 0};
    auto bar = [&](float a, float b, float s, float t, float thick = 0.025f) {
        const Vec3 u = at(a, s, q - thick), v = at(b, t, q + thick);
        m.Box(Min(u, v), Max(u, v));
    };
    g.Ink(pal::kGlass);
    Face(g, at(h.lo, h.y0, q), at(h.hi, h.y0, q), at(h.hi, h.y1, q), at(h.lo, h.y1, q), n);
    const Mesh::Lod keep = m.lod;
    // From afar the pane is painted and nothing needs to be behind it; high up it always is, to
    // those outside.
    m.lod = h.y0 > house_.ground + 11 ? Mesh::Both : Mesh::Far;
    m.lod == Mesh::Both ? Pane(m, look_.glass, at(h.lo, h.y0, q))
                        : m.Ink(look_.glass, Surface::Window);
    Face(m, at(h.lo, h.y0, q), at(h.hi, h.y0, q), at(h.hi, h.y1, q), at(h.lo, h.y1, q), n);
    m.lod = Mesh::Near;
    const float f = 0.05f;
    m.Ink(look_.frame);
    bar(h.lo, h.hi, h.y0, h.y0 + f);
    bar(h.lo, h.hi, h.y1 - f, h.y1);
    bar(h.lo, h.lo + f, h.y0 + f, h.y1 - f);
    bar(h.hi - f, h.hi, h.y0 + f, h.y1 - f);
    // One field for about 0.95 m: a window 1.8 m wide has two and a single bar between them.
    const int parts = std::max(1, int((h.hi - h.lo) / 0.95f + 0.3f));
    for (int i = 1; i < parts; ++i) {
        const float u = h.lo + (h.hi - h.lo) * float(i) / float(parts);
        bar(u - f / 2, u + f / 2, h.y0 + f, h.y1 - f, 0.02f);
    }
    const Vec3 a = at(h.lo - 0.05f, h.y0 - 0.05f, q),
               b = at(h.hi + 0.05f, h.y0, q + out * 0.17f); // the sill
    m.Box(Min(a, b), Max(a, b));
    m.lod = keep;
}

// To be called once the furniture stands, since the curtains end above it. A look without a
// curtain colour has none.
void Frame::HangCurtains() {
    if (!look_.curtain) return;
    for (const Hole& h : holes_)
        if (h.kind == Window) HangCurtains(h);
}

void Frame::HangCurtains(const Hole& h) {
    constexpr float kWide = 0.19f, kDeep = 0.05f, kBeyond = 0.12f, kShortest = 0.4f; // metres
    const auto at = [&](float u, float v, float p) {
        return h.alongX ? Vec3{u, v, p} : Vec3{p, v, u};
    };
    const bool isInsideBefore = h.yaw == 0 || h.yaw == 90;
    // The room lies on the lower side of a wall that looks north or east, and on the higher side
    // of the others. The curtain hangs 6 cm from that end of the hole, which is 9 cm before the
    // wall.
    const float plane = isInsideBefore ? h.from - 0.06f : h.to + 0.06f;
    Mesh& room =
        site_.Inside(house_, FloorOf(h.y0), h.alongX ? (h.lo + h.hi) / 2 : h.mid).mesh[Solid];
    for (const float u : {h.lo - 0.02f, h.hi + 0.02f}) {
        const float top = h.y1 + kBeyond;
        const Vec3 half = at(kWide, 0, kDeep), low = at(u, h.y0 - kBeyond, plane);
        // The foot is lifted above furniture below the window, and a curtain that would be shorter
        // than 0.4 m is left out. The rod is hung in any case.
        const float foot = AboveFurniture(site_.out, {low - half, at(u, top, plane) + half});
        if (top - foot < kShortest) continue;
        std::vector<Ring> fold;
        for (const float y : {foot, top}) {
            fold.push_back(FlatRing(at(u, y, plane), half.x, half.z));
            fold.back().pleat = 0.10f;
        }
        room.Ink(look_.curtain).Loft(fold, 12);
    }
    const float rod = h.y1 + 0.13f;
    room.Ink(0xc8935c, Surface::Satin)
        .Rod(at(h.lo - 0.3f, rod, plane), at(h.hi + 0.3f, rod, plane), 0.02f, 0.02f, 5);
}

// At night half the rooms are dark, and no lamp is as bright as the next; here and there somebody
// watches television.
Mesh& Pane(Mesh& m, Color glass, Vec3 at) {
    Chance dice(uint32_t(int(at.x * 31) + int(at.y * 57) * 101 + int(at.z * 17) * 7919));
    const float share = dice.Unit();
    if (share < 0.5f) return m.Ink(glass, Surface::Gloss);
    if (share < 0.55f) return m.Ink(0x46688c, Surface::Lamp);
    return m.Ink(Darker(glass, dice.Between(0, 0.3f)), Surface::Window);
}

// Outer doors get a dark panel for the distance. If the hole is a doorway, leaves are added as a
// mover; a plain opening ends after the panel. A door wider than 1.25 m has two leaves, and those
// slide whatever the look says.
void Frame::AddDoor(const Hole& h) {
    Cell& cell = h.outer
                     ? site_.Shell(house_)
                     : site_.Inside(house_, FloorOf(h.y0), h.alongX ? (h.lo + h.hi) / 2 : h.mid);
    Mesh& m = cell.mesh[Solid];
    auto at = [&](float u, float v, float p) { return h.alongX ? Vec3{u, v, p} : Vec3{p, v, u}; };
    const float out = h.alongX ? (std::cos(Rad(h.yaw)) > 0 ? 1.f : -1.f)
                               : (std::sin(Rad(h.yaw)) > 0 ? 1.f : -1.f);
    if (h.outer) {
        const Mesh::Lod keep = m.lod;
        m.lod = Mesh::Far;
        m.Ink(Darker(look_.frame, 0.35f), Surface::Window);
        Face(m, at(h.lo, h.y0, h.mid), at(h.hi, h.y0, h.mid), at(h.hi, h.y1, h.mid),
             at(h.lo, h.y1, h.mid), h.alongX ? Vec3{0, 0, out} : Vec3{out, 0, 0});
        m.lod = keep;
    }
    if (h.kind == Opening) return;
    // the leaves
    const float width = h.hi - h.lo, high = h.y1 - h.y0;
    const bool pair = width > 1.25f, turn = look_.leaf == Look::Turn && !pair;
    const float leaf = pair ? width / 2 : width;
    const char* style = look_.leaf == Look::Paper                  ? "paper"
                        : h.outer || look_.leaf == Look::Automatic ? "glass"
                        : turn                                     ? "wood"
                                                                   : "school";
    if (turn && h.outer) style = "front";
    char name[64];
    // The name carries what the shape of the leaf depends on, its style, width and height.
    // Anything new that changes the shape has to go into the name as well, so that different
    // leaves do not share one.
    std::snprintf(name, sizeof name, "Door %s %.2f x %.2f", style, leaf, high);
    const int model = site_.Model(name, [&](Building& b) {
        Mesh& s = b.solid;
        const std::string kind = style;
        const float w = leaf / 2 - 0.004f, t = 0.02f, y = high - 0.01f;
        auto box = [&](Vec3 lo, Vec3 hi, Color c, Surface f = Surface::Satin) {
            s.Ink(c, f).Box(lo, hi);
        };
        if (kind == "paper") {
            box({-w, 0, -t}, {w, y, t}, 0x6a4a34);
            // Paper, strips and handles are laid on both faces of the leaf, q being the face.
            for (float q : {-1.f, 1.f}) {
                box({-w + 0.06f, 0.12f, q * (t + 0.002f) - 0.002f},
                    {w - 0.06f, y - 0.08f, q * (t + 0.002f) + 0.002f}, 0xfff8e6);
                for (int i = 1; i < 4; ++i)
                    box({-w + 0.06f, y * float(i) / 4, q * (t + 0.004f) - 0.004f},
                        {w - 0.06f, y * float(i) / 4 + 0.018f, q * (t + 0.004f) + 0.004f},
                        0x6a4a34);
            }
        } else if (kind == "wood" || kind == "front") {
            const Color c = kind == "wood" ? 0xe2b888 : 0x9a5a3c;
            box({-w, 0, -t}, {w, y, t}, c);
            for (float q : {-1.f, 1.f}) {
                for (auto [a, e] : {std::pair{0.15f, 0.85f}, {1.05f, y - 0.18f}})
                    box({-w + 0.13f, a, q * t - 0.008f}, {w - 0.13f, e, q * t + 0.008f},
                        Lighter(c, 0.16f));
                s.Ink(pal::kGold, Surface::Gloss)
                    .Ball({w - 0.09f, 0.98f, q * (t + 0.04f)}, {0.03f, 0.03f, 0.03f}, 7, 4);
            }
        } else {
            const Color c = kind == "glass" ? 0xdfe4ea : 0xe8c593;
            const float low = kind == "glass" ? 0.12f : 0.92f;
            box({-w, 0, -t}, {w, low, t}, c);
            box({-w, y - 0.10f, -t}, {w, y, t}, c);
            box({-w, low, -t}, {-w + 0.08f, y - 0.10f, t}, c);
            // The handle sits on the +x side; the second leaf of a pair is turned by 180 degrees,
            // which brings both handles to the middle.
            box({w - 0.08f, low, -t}, {w, y - 0.10f, t}, c);
            b.glass.Ink(pal::kGlass)
                .Quad({-w + 0.08f, low, 0}, {w - 0.08f, low, 0}, {w - 0.08f, y - 0.10f, 0},
                      {-w + 0.08f, y - 0.10f, 0});
            for (float q : {-1.f, 1.f})
                box({w - 0.15f, 0.95f, q * t - 0.012f}, {w - 0.11f, 1.25f, q * t + 0.012f},
                    pal::kIron);
        }
    });
    Mover door{turn                                       ? Mover::TurningDoor
               : look_.leaf == Look::Automatic && h.outer ? Mover::AutomaticDoor
                                                          : Mover::SlidingDoor,
               "",
               house_.id,
               {},
               {}};
    const float u = (h.lo + h.hi) / 2;
    // The number is how many movers the house has so far, which keeps the names apart. It also
    // means that a door added earlier renames those after it.
    door.id = "Door " + house_.id + " " + (h.room.empty() ? "front" : h.room) + " " +
              std::to_string(std::ranges::count(site_.out.movers, house_.id, &Mover::building));
    door.nodes.push_back({"Door", -1, at(u, h.y0 + 0.004f, h.mid), h.yaw});
    // A turning leaf hangs from a hinge at its edge, half a leaf from the middle of the doorway.
    if (turn) door.nodes.push_back({"Hinge", 0, {-leaf / 2, 0, 0}, 0, -1, {}, 95});
    for (int i = 0; i < (pair ? 2 : 1); ++i) {
        // Of a pair, both have their handles in the middle.
        Node n{i ? "DoorR" : "DoorL", turn, {}, i ? 180.f : 0.f, model};
        // A turning leaf is moved back from its hinge by half its width, so that it fills the
        // doorway when closed. The leaves of a pair stand on both sides of the middle, a single
        // sliding one in the middle.
        n.at.x = turn || i ? leaf / 2 : pair ? -leaf / 2 : 0;
        // A sliding leaf stops 10 cm short of its own width, so an edge of it stays in sight: one
        // of 0.9 m moves by 0.8.
        if (!turn) n.slide = {pair ? 0.10f - leaf : leaf - 0.10f, 0, 0};
        n.colliders.push_back(
            {Collider::Box, Layer::Wall, {0, high / 2, 0}, {leaf / 2, high / 2, 0.03f}});
        door.nodes.push_back(n);
    }
    site_.out.movers.push_back(door);
}

// Builds stairs in a frame at their foot, either one straight flight or two with a landing, and
// then the railing around the hole above. What is drawn here is in that frame; blocks and ramps
// are turned into the world by Apply. The frame is put back at the end.
void Frame::AddStairs(const Stairs& s) {
    Cell& cell = site_.Inside(house_, FloorOf(s.y0), s.rect);
    Mesh& m = cell.mesh[Solid];
    const Vec2 mid = s.rect.Middle();
    const bool z = std::abs(std::cos(Rad(s.yaw))) > 0.5f;
    const float length = z ? s.rect.Depth() : s.rect.Width(),
                across = z ? s.rect.Width() : s.rect.Depth(), rise = s.y1 - s.y0;
    const Color tread = house_.kind == "school" ? 0xd9d2c4 : 0xc8935c,
                riser = house_.kind == "school" ? 0xf2ece0 : 0xe8c593;
    // In a frame whose z leads up the first flight, x to its right; the foot's corner line lies at
    // z = 0.
    const Vec3 foot = Away({mid.x, s.y0, mid.y}, s.yaw, -length / 2);
    const Mat4 keep = m.frame;
    m.frame = Move(foot) * Turn(s.yaw);
    // Where nobody fits in below, it is closed down to the floor, if there is one.
    const bool isLowest = std::ranges::none_of(site_.plan.stairs, [&](const Stairs& other) {
        return std::abs(other.y1 - s.y0) < 0.1f && other.rect.Has(mid.x, mid.y);
    });
    // Gives the height down to which a step is built. With more than 1.9 m below it, or with other
    // stairs underneath, it stays as it was. Otherwise the step goes down to the floor, and the
    // space below is blocked here as well, so each call may add a wall.
    auto closed = [&](float x0, float x1, float z0, float z1, float under) {
        constexpr float headroom = 1.9f, floor = 0.001f;
        if (!isLowest || under > headroom) return under;
        if (under > floor)
            site_.Block(Apply(m.frame, {(x0 + x1) / 2, under / 2, (z0 + z1) / 2}),
                        {(x1 - x0) / 2, under / 2, (z1 - z0) / 2}, s.yaw, Layer::Wall);
        return floor;
    };
    auto flight = [&](float x0, float x1, float z0, float z1, float y0,
                      float y1) { // rises from z0 to z1
        // No step is higher than 18.5 cm: a rise of 3.4 m takes 19 steps of 17.9 cm. At least two
        // are made.
        const int n = std::max(2, int(std::ceil((y1 - y0) / 0.185f)));
        for (int i = 0; i < n; ++i) {
            const float a = Blend(z0, z1, float(i) / float(n)),
                        b = Blend(z0, z1, float(i + 1) / float(n)),
                        y = Blend(y0, y1, float(i + 1) / float(n));
            const float lo = std::min(a, b), hi = std::max(a, b), nose = 0.02f;
            m.Ink(riser).Box({x0, std::max(closed(x0, x1, lo, hi, y - 0.35f), 0.001f), lo},
                             {x1, y - 0.035f, hi}, kNoTop);
            // The tread looks out 2 cm on the side from which one comes. For the returning flight
            // z falls, so this is the other end.
            const Vec3 under{x0, y - 0.035f, lo - (b > a ? nose : 0)},
                over{x1, y, hi + (b > a ? 0 : nose)};
            m.Ink(tread).Box(under, over);
            site_.Block(Apply(m.frame, (under + over) / 2), (over - under) / 2, s.yaw,
                        Layer::Steps);
        }
        // Besides the blocks of the single steps, the flight gets one ramp. It is turned by 180
        // degrees for a flight that climbs against the frame.
        site_.Ramp(Apply(m.frame, {(x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2}),
                   {(x1 - x0) / 2, (y1 - y0) / 2, std::abs(z1 - z0) / 2},
                   s.yaw + (z1 > z0 ? 0 : 180));
    };
    auto rail = [&](float x, float z0, float z1, float y0, float y1) {
        // The thin bars are drawn only close by, the handrail at any distance.
        const Mesh::Lod lod = m.lod;
        m.lod = Mesh::Near;
        const int n = std::max(2, int(std::abs(z1 - z0) / 0.3f));
        for (int i = 0; i <= n; ++i) {
            const float t = float(i) / float(n);
            m.Ink(0xf4f0e6).Box({x - 0.014f, Blend(y0, y1, t), Blend(z0, z1, t) - 0.014f},
                                {x + 0.014f, Blend(y0, y1, t) + 0.86f, Blend(z0, z1, t) + 0.014f},
                                kNoTop | kNoBottom);
        }
        m.lod = lod;
        m.Ink(pal::kDarkWood, Surface::Satin)
            .Rod({x, y0 + 0.88f, z0}, {x, y1 + 0.88f, z1}, 0.032f, 0.032f, 6);
    };
    // the first flight runs on the side of the lower coordinate
    const float low = (z ? -std::cos(Rad(s.yaw)) : std::sin(Rad(s.yaw))) > 0 ? 1.f : -1.f;
    if (s.back) {
        // The same start as in StairHole; if they differed, the hole above would not lie over the
        // steps. The flights are no wider than half the place, less 5 cm, so a gap remains between
        // them.
        const float start = std::max(0.f, length - s.run - std::max(s.width, 1.f)),
                    w = std::min(s.width, across / 2 - 0.05f);
        const float h = rise / 2;
        auto lane = [&](float side) {
            return side > 0 ? std::pair{across / 2 - w, across / 2}
                            : std::pair{-across / 2, -across / 2 + w};
        };
        const auto [a0, a1] = lane(low);
        const auto [b0, b1] = lane(-low);
        flight(a0, a1, start, start + s.run, 0, h);
        // Climbs from the landing back to where the first flight began, on the other side.
        flight(b0, b1, start + s.run, start, h, rise);
        const float edge = start + s.run;
        m.Ink(tread).Box(
            {-across / 2, closed(-across / 2, across / 2, edge, length, h - 0.2f), edge},
            {across / 2, h, length});
        const Vec3 c = Apply(m.frame, {0, h - 0.1f, (start + s.run + length) / 2});
        site_.Block(c, {across / 2, 0.1f, (length - start - s.run) / 2}, s.yaw, Layer::Ground);
        // Half of the gap between the flights. The rails stand just inside it, but at least 3 cm
        // from the middle, so that two remain even in a narrow gap.
        const float gap = across / 2 - w;
        for (float q : {-1.f, 1.f}) {
            const float x = q * std::max(gap - 0.03f, 0.03f);
            if (q == low)
                rail(x, start, start + s.run, 0, h);
            else
                rail(x, start + s.run, start, h, rise);
        }
    } else {
        // A millimetre narrower than the place on both sides, so that the steps do not share a
        // plane with what borders it.
        const float x = across / 2 - 0.001f;
        flight(-x, x, 0, s.run, 0, rise);
        if (rise > 1.5f) {
            rail(-x + 0.03f, 0, s.run, 0, rise);
            rail(x - 0.03f, 0, s.run, 0, rise);
        }
    }
    // a balustrade round the hole above, open where one steps off
    const Rect hole = StairHole(s);
    // Where the hole begins, counted from the foot: with a length of 6 and a hole of 4.2 it is 1.8
    // for stairs that turn back, and 0 for straight ones.
    const float len = z ? hole.Depth() : hole.Width(), off = s.back ? length - len : 0;
    auto guard = [&](float x0, float z0, float x1, float z1) {
        const float y = rise;
        m.Ink(pal::kDarkWood, Surface::Satin)
            .Rod({x0, y + 0.95f, z0}, {x1, y + 0.95f, z1}, 0.032f, 0.032f, 6);
        const int n = std::max(2, int(std::hypot(x1 - x0, z1 - z0) / 0.28f));
        for (int i = 0; i <= n; ++i) {
            const float t = float(i) / float(n), x = Blend(x0, x1, t), q = Blend(z0, z1, t);
            m.Ink(0xf4f0e6).Box({x - 0.014f, y, q - 0.014f}, {x + 0.014f, y + 0.93f, q + 0.014f},
                                kNoTop | kNoBottom);
        }
        const Vec3 c = Apply(m.frame, {(x0 + x1) / 2, y + 0.5f, (z0 + z1) / 2});
        site_.Block(c, {std::abs(x1 - x0) / 2 + 0.03f, 0.5f, std::abs(z1 - z0) / 2 + 0.03f}, s.yaw,
                    Layer::Wall);
    };
    bool wall[2] = {false, false}; // a wall stands there anyway
    for (const Space& r : spaces_)
        if (std::abs(r.y0 - s.y1) < 0.3f && r.rect.Has(mid.x, mid.y))
            for (int q : {0, 1}) {
                // Tries a point 0.35 m beside the hole. If it is no longer in the room above, a
                // wall stands there and needs no railing.
                const Vec3 e = Apply(m.frame, {(q ? 1 : -1) * (across / 2 + 0.35f), 0, len / 2});
                wall[q] = !r.rect.Has(e.x, e.z);
            }
    const bool goesOn = std::ranges::any_of(site_.plan.stairs, [&](const Stairs& next) {
        return std::abs(next.y0 - s.y1) < 0.1f && next.rect.Has(mid.x, mid.y);
    });
    // Closes only the lane of the first flight, as one steps off the second at the same edge. If
    // more stairs start up there, their own steps take this place.
    if (s.back && !goesOn) guard(low * 0.15f, off - 0.05f, low * across / 2, off - 0.05f);
    if (rise > 1.5f && !s.back) {
        for (int q : {0, 1})
            if (!wall[q])
                guard((q ? 1 : -1) * (across / 2 + 0.05f), off, (q ? 1 : -1) * (across / 2 + 0.05f),
                      off + len);
        // Straight stairs are closed off above their foot; the far end, where one arrives, stays
        // open.
        guard(-across / 2, off - 0.05f, across / 2, off - 0.05f);
    }
    m.frame = keep;
}

// Lays the ground to walk on: the slabs of the storeys in use, raised floors that belong to no
// storey, and steps before high thresholds. Build also calls it for houses without rooms, which
// have no slabs but may need the steps.
void Frame::Slabs() {
    for (const Part& p : house_.parts)
        if (!closed_)
            for (size_t f = 0; f < house_.floors.size(); ++f) {
                const float y = house_.floors[f];
                if (y < p.y0 - 0.6f || y > p.y1 - 1) continue;
                // The ground floor is laid in any case, an upper one only if some space has its
                // floor there.
                bool used = f == 0;
                for (const Space& s : spaces_) used = used || std::abs(s.y0 - y) < 0.1f;
                if (!used) continue;
                std::vector<Rect> list{p.rect};
                // Stairs and lifts that end at this floor come up through it.
                for (auto& [r, h] : shafts_)
                    if (std::abs(h.second - y) < 0.3f) list = Without(list, r);
                for (const Rect& r : list)
                    site_.Box({r.x0, f ? y - 0.2f : p.y0 - 0.5f, r.z0}, {r.x1, y, r.z1},
                              Layer::Ground);
            }
    for (const Space& s : spaces_) { // raised floors, such as a stage
        bool known = s.open;
        for (float y : house_.floors) known = known || std::abs(s.y0 - y) < 0.1f;
        if (!known && std::abs(s.y0 - house_.roof) > 0.2f)
            site_.Box({s.rect.x0 - 0.2f, s.y0 - 1, s.rect.z0 - 0.2f},
                      {s.rect.x1 + 0.2f, s.y0, s.rect.z1 + 0.2f}, Layer::Ground);
    }
    for (const Door& d : house_.entrances) { // a step where the threshold is high
        // The ground is measured 0.8 m before the door, where the steps will lie.
        const float dx = std::sin(Rad(d.yaw)), dz = std::cos(Rad(d.yaw));
        const float ground = site_.land.Height(d.x + dx * 0.8f, d.z + dz * 0.8f),
                    rise = d.y - ground;
        Mesh& m = site_.Shell(house_).mesh[Solid];
        const float w = d.width / 2 + 0.25f;
        auto step = [&](float deep, float top) {
            const Vec3 a{d.x - std::abs(dz) * w, ground - 0.3f, d.z - std::abs(dx) * w},
                b{d.x + std::abs(dz) * w, top, d.z + std::abs(dx) * w};
            // Both corners start in the plane of the door, and whichever lies ahead is moved
            // outwards by the depth. So one formula serves all four directions.
            const Vec3 lo = a + Vec3{std::min(dx, 0.f) * deep, 0, std::min(dz, 0.f) * deep},
                       hi = b + Vec3{std::max(dx, 0.f) * deep, 0, std::max(dz, 0.f) * deep};
            m.Ink(pal::kStone).Box(lo, hi, kNoBottom);
            site_.Box(lo, hi, Layer::Ground);
        };
        // For a rise of 0.5 m above ground at 0, the upper step ends at 0.486 and is 0.45 m deep;
        // the lower one ends at 0.25 and reaches 0.85 m out, which leaves 0.4 m to tread on. Up to
        // 0.22 m one needs no step, and from 0.7 m on none is made.
        if (rise > 0.22f && rise < 0.7f) {
            step(0.45f, d.y - rise * 0.02f - 0.004f);
            step(0.85f, ground + rise * 0.5f);
        }
    }
}

// Panes and doors laid on the wall where nothing is behind it.
void Frame::Painted() {
    constexpr float kSeenFromBelow = 16; // metres up to which a window's bars and sill are
    Mesh& m = site_.Shell(house_).mesh[Solid];
    auto lay = [&](Vec3 foot, float yaw, float w, float h, const FrontDoor* door) {
        const Mat4 keep = m.frame;
        m.frame = Move(foot) * Turn(yaw);
        const float f = 0.07f;
        m.Ink(door ? Darker(look_.frame, 0.1f) : look_.frame)
            .Box({-w / 2 - f, -f, -0.02f}, {w / 2 + f, h + f, 0.035f}, kNoBack);
        if (door) {
            Draw(m, *door);
        } else {
            // The place of the window goes in as the seed, so neighbours in one wall are lit
            // differently.
            Pane(m, look_.glass, foot)
                .Quad({-w / 2, 0, 0.042f}, {w / 2, 0, 0.042f}, {w / 2, h, 0.042f},
                      {-w / 2, h, 0.042f});
            m.lod = Mesh::Near;
            m.Ink(0xfffaf0).Quad({-w / 2, 0, 0.047f}, {-w * 0.34f, 0, 0.047f},
                                 {-w * 0.42f, h, 0.047f}, {-w / 2, h, 0.047f}); // curtains
            m.Quad({w * 0.36f, 0, 0.047f}, {w / 2, 0, 0.047f}, {w / 2, h, 0.047f},
                   {w * 0.43f, h, 0.047f});
            if (foot.y < house_.ground + kSeenFromBelow) {
                m.Ink(look_.frame).Box({-0.025f, 0, 0.03f}, {0.025f, h, 0.07f}, kNoBack);
                m.Box({-w / 2 - 0.12f, -0.11f, 0}, {w / 2 + 0.12f, -0.05f, 0.13f}, kNoBack);
            }
        }
        // The curtains and bars before were meant for close by; what is drawn next has to be seen
        // from afar again.
        m.lod = Mesh::Both;
        m.frame = keep;
    };
    if (closed_)
        for (const Door& d : house_.entrances) {
            const FrontDoor door{d.width, 2.1f, int(d.x * 7) & 1 ? 0x4f7f78u : 0x9a5a3cu,
                                 look_.glass};
            lay({d.x, d.y, d.z}, d.yaw, d.width, door.height, &door);
            if (!house_.home.empty()) AddLeaf(site_, house_, d, door);
        }
    for (size_t f = 0; f < house_.floors.size(); ++f) {
        bool lived = false;
        // A space that starts within 1.2 m of the floor makes the storey a real one, whose windows
        // FindWindows has made.
        for (const Space& s : spaces_) lived = lived || std::abs(s.y0 - house_.floors[f]) < 1.2f;
        if (lived || look_.window <= 0) continue;
        for (size_t i = 0; i < house_.parts.size(); ++i) {
            const Part& p = house_.parts[i];
            const float y = house_.floors[f],
                        next = f + 1 < house_.floors.size() ? house_.floors[f + 1] : p.y1;
            if (y < p.y0 - 0.6f || y + 2 > p.y1) continue;
            // In a low storey the sill sinks until 1.6 m remain above it, and the head stays at
            // least 0.45 m below the next floor.
            const float sill = std::min(look_.sill, next - y - 1.6f),
                        h = std::min(look_.head, next - y - 0.45f) - sill;
            for (int side = 0; side < 4; ++side) {
                const bool alongX = side % 2 == 0;
                const float out = side == 1 || side == 2 ? 1.f : -1.f, yaw = side == 0   ? 180.f
                                                                             : side == 1 ? 90.f
                                                                             : side == 2 ? 0.f
                                                                                         : -90.f;
                const float plane = side == 0   ? p.rect.z0
                                    : side == 1 ? p.rect.x1
                                    : side == 2 ? p.rect.z1
                                                : p.rect.x0;
                const float lo = alongX ? p.rect.x0 : p.rect.z0,
                            hi = alongX ? p.rect.x1 : p.rect.z1;
                const int n = std::max(1, int((hi - lo - 0.6f) / (look_.window + look_.gap)));
                for (int k = 0; k < n; ++k) {
                    const float u = lo + (hi - lo) * (float(k) + 0.5f) / float(n);
                    const Vec3 at = alongX ? Vec3{u, y + sill, plane} : Vec3{plane, y + sill, u};
                    // Leaves out panes that another part of the house would hide, and below those
                    // that would touch an entrance of the same storey.
                    bool free = !Within(at.x + (alongX ? 0 : out * 0.1f),
                                        at.z + (alongX ? out * 0.1f : 0), at.y);
                    for (const Door& d : house_.entrances)
                        free = free && !(std::abs(d.y - y) < 1 &&
                                         std::hypot(d.x - at.x, d.z - at.z) <
                                             d.width / 2 + look_.window / 2 + 0.4f);
                    if (free) lay(at, yaw, look_.window, h, nullptr);
                }
            }
        }
    }
}

// Lists where the sides of a room are open: at doors and windows, at shafts and where another
// space adjoins. The space must be passed as it lies in spaces_, since it is told from the others
// by its address; a copy would be found to open into itself.
std::vector<Bounds> Frame::OpeningsOf(const Space& s) const {
    const Bounds room{{s.rect.x0, s.y0, s.rect.z0}, {s.rect.x1, s.y1, s.rect.z1}};
    std::vector<Bounds> found;
    const auto take = [&](const Bounds& opening) {
        if (opening.Meets(room)) found.push_back(opening);
    };
    for (const Hole& h : holes_)
        take(h.alongX ? Bounds{{h.lo, h.y0, h.from}, {h.hi, h.y1, h.to}}
                      : Bounds{{h.from, h.y0, h.lo}, {h.to, h.y1, h.hi}});
    for (const auto& [r, heights] : shafts_) // through the floor
        take({{r.x0, heights.second - 0.7f, r.z0}, {r.x1, heights.second + 0.1f, r.z1}});
    for (const Space& other : spaces_) // there is no wall between them
        if (&other != &s)
            take({{other.rect.x0, other.y0, other.rect.z0},
                  {other.rect.x1, other.y1, other.rect.z1}});
    return found;
}

// The order matters. Spaces come before doors and windows, which are placed in their walls; doors
// come before windows, which avoid them; and only when the holes are complete may walls be drawn.
// Stairs follow the rooms, and the notes for others come last.
void Frame::Build() {
    FindSpaces();
    closed_ = spaces_.empty();
    // A house without spaces cannot be entered, so each of its parts is blocked as a whole and no
    // holes are looked for.
    if (closed_) {
        Shell();
        Painted();
        Roofs();
        for (const Part& p : house_.parts)
            site_.Box({p.rect.x0, p.y0 - 0.5f, p.rect.z0}, {p.rect.x1, p.y1, p.rect.z1});
        Slabs();
        return;
    }
    FindDoors();
    FindWindows();
    if (Bare()) { // something must keep the sun out, too
        // One box around the spaces with 0.4 m to spare takes the place of the walls and the roof;
        // Roofs does nothing for such a house.
        Vec3 lo{1e9f}, hi{-1e9f};
        for (const Space& s : spaces_) {
            lo = Min(lo, Vec3{s.rect.x0, s.y0, s.rect.z0});
            hi = Max(hi, Vec3{s.rect.x1, s.y1, s.rect.z1});
        }
        site_.Inside(house_, 0, lo.x)
            .mesh[Solid]
            .Ink(look_.base)
            .Box(lo - Vec3{0.4f}, hi + Vec3{0.4f});
        site_.Box({lo.x, hi.y, lo.z}, hi + Vec3{0, 0.4f, 0});
    } else {
        Shell();
        Painted();
        FillStoreys();
    }
    Slabs();
    for (const Space& s : spaces_) AddRoom(s);
    for (const Hole& h : holes_) {
        h.kind == Window ? AddWindow(h) : AddDoor(h);
        // Curtains hang beyond the window, so 0.2 m more on both sides is kept for them on the
        // wall. The box is made for a wall along x, and for the others x and z are swapped.
        const float beside = h.kind == Window && look_.curtain ? 0.2f : 0;
        const Vec3 lo{h.lo - beside, h.y0, h.from - 0.1f}, hi{h.hi + beside, h.y1, h.to + 0.1f};
        site_.onWalls.push_back(h.alongX ? Bounds{lo, hi}
                                         : Bounds{{lo.z, lo.y, lo.x}, {hi.z, hi.y, hi.x}});
    }
    for (const Stairs& s : site_.plan.stairs)
        if (s.building == house_.id) AddStairs(s);
    Roofs();
    const auto addShaft = [&](const Rect& r, float y0, float y1) {
        site_.out.shafts.push_back({"stairwell", house_.id, {r.x0, y0, r.z0}, {r.x1, y1, r.z1}});
    };
    for (const auto& [r, heights] : shafts_) addShaft(r, heights.first, heights.second);
    // Stairwells are noted among the shafts, other closed spaces as rooms. A room begins 0.3 m
    // below its floor, so that whoever stands exactly on it is inside.
    for (const Space& s : spaces_)
        if (s.id == "stairwell")
            addShaft(s.rect, s.y0, s.y1);
        else if (!s.open)
            site_.out.rooms.push_back(
                {s.id,
                 house_.id,
                 {s.rect.x0, s.y0 - 0.3f, s.rect.z0},
                 {s.rect.x1, s.y1, s.rect.z1},
                 IsWood(colors.contains(s.id) ? colors.at(s.id).first : look_.floor),
                 OpeningsOf(s)});
}

} // namespace art::town
