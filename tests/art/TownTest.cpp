// Is there ground everywhere, and does nothing flicker?
#include "art/town/Town.h"
#include "art/town/frame/Frame.h"
#include "art/town/premises/Premises.h"
#include "engine/Data.h"

#include <map>
#include <sstream>

namespace art {

using namespace town;

namespace {

// Triangles seen from above, by squares of 20 m.
class Map {
public:
    // Files the triangle under every square that its bounding box touches, because Covers looks
    // into one square only. Faces that stand upright or look down are dropped, as are those more
    // than 200 m wide in x.
    void Add(Vec3 a, Vec3 b, Vec3 c) {
        const Vec3 lo = Min(Min(a, b), c), hi = Max(Max(a, b), c);
        if (hi.x - lo.x > 200 || Cross(b - a, c - a).y <= 1e-6f) return;
        for (int x = Square(lo.x); x <= Square(hi.x); ++x)
            for (int z = Square(lo.z); z <= Square(hi.z); ++z) bins_[{x, z}].push_back({a, b, c});
    }
    bool Covers(float x, float z) const {
        const auto bin = bins_.find({Square(x), Square(z)});
        if (bin == bins_.end()) return false;
        for (const auto& t : bin->second) {
            // Twice the area of the triangle between the edge and the spot, with a sign for the
            // side. The tolerance is therefore an area: 2e-3 beside an edge 2 m long is 1 mm. It
            // lets a spot on a shared edge count as covered.
            auto side = [&](Vec3 a, Vec3 b) {
                return (b.x - a.x) * (z - a.z) - (b.z - a.z) * (x - a.x);
            };
            const float u = side(t[0], t[1]), v = side(t[1], t[2]), w = side(t[2], t[0]), e = 2e-3f;
            if ((u >= -e && v >= -e && w >= -e) || (u <= e && v <= e && w <= e)) return true;
        }
        return false;
    }

private:
    // Needs floor, not a plain cast: -5 belongs to square -1, while a cast would put it into
    // square 0 together with +5.
    static int Square(float v) { return int(std::floor(v / 20)); }
    std::map<std::pair<int, int>, std::vector<std::array<Vec3, 3>>> bins_;
};

// Gathers the ground twice, once from the colliders that carry the player and once from the meshes
// that are drawn, and probes both at the same spots. So ground that is seen but cannot be stood on
// fails, and the reverse too.
void NoHoles(const Plan& plan, const Town& t) {
    Map stood, seen;
    for (const town::Collider& c : t.colliders) {
        if (c.kind != town::Collider::Surface || c.layer != Layer::Ground) continue;
        const SurfaceMesh& s = t.surfaces[c.surface];
        for (size_t i = 0; i + 2 < s.triangles.size(); i += 3)
            stood.Add(s.points[s.triangles[i]], s.points[s.triangles[i + 1]],
                      s.points[s.triangles[i + 2]]);
    }
    for (const Cell& c : t.cells)
        for (const auto& list : c.mesh[Ground].lists)
            for (size_t i = 0; i + 2 < list.size(); i += 3) {
                const auto& v = c.mesh[Ground].vertices;
                seen.Add(v[list[i]].pos, v[list[i + 1]].pos, v[list[i + 2]].pos);
            }
    int holes = 0;
    auto drop = [&](float x, float z) {
        // A spot that is missing in both maps counts twice. All holes are counted, but only the
        // first eight are reported one by one.
        for (const Map* map : {&stood, &seen})
            if (!map->Covers(x, z) && ++holes <= 8)
                ADD_FAILURE() << "hole in the " << (map == &seen ? "picture" : "ground") << " at "
                              << x << ' ' << z;
    };
    const Rect& all = plan.bounds;
    // The whole plan is probed every 5 m. The odd offsets keep the spots off edges that lie at
    // whole metres, where a tolerance would decide.
    for (float x = all.x0; x <= all.x1; x += 5)
        for (float z = all.z0; z <= all.z1; z += 5) drop(x + 0.013f, z + 0.017f);
    // A fixed part of the land is probed again every metre, which makes more than 580 thousand
    // spots.
    for (float x = -290; x <= 530; x += 1)
        for (float z = -300; z <= 410; z += 1) drop(x + 0.371f, z + 0.237f);
    EXPECT_EQ(holes, 0);
}

// All of the ground that one stands on or walks against.
class Body {
public:
    using Triangle = std::array<Vec3, 3>;

    // Unlike Map this keeps the steep and upright triangles too, since Stops needs the walls.
    explicit Body(const Town& t) {
        for (const town::Collider& c : t.colliders) {
            if (c.kind != town::Collider::Surface || c.layer != Layer::Ground) continue;
            const SurfaceMesh& s = t.surfaces[c.surface];
            for (size_t i = 0; i + 2 < s.triangles.size(); i += 3)
                Add({s.points[s.triangles[i]], s.points[s.triangles[i + 1]],
                     s.points[s.triangles[i + 2]]});
        }
    }
    const std::vector<Triangle>& All() const { return all_; }
    // The highest spot that is not above `top`.
    float Below(float x, float top, float z) const {
        float best = kNothing;
        for (const size_t i : At(x, z)) {
            const auto& [a, b, c] = all_[i];
            const Vec3 n = Cross(b - a, c - a);
            // Upright faces have an n.y of about zero, so this also keeps the division below from
            // blowing up.
            if (n.y <= 1e-6f || !Holds(all_[i], x, z)) continue;
            // The plane's equation solved for y. On a plane through height 2 at x = 0 with a
            // normal of (-1, 2, 0), x = 4 gives 2 - (4 * -1) / 2 = 4.
            const float y = a.y - ((x - a.x) * n.x + (z - a.z) * n.z) / n.y;
            if (y <= top) best = std::max(best, y);
        }
        return best;
    }
    // Tells whether a triangle crosses the way, seen from either side. Only the square of the
    // start is searched, so the way has to be short; NoOpenEdges asks for 27 cm.
    bool Stops(Vec3 from, Vec3 to) const {
        const Vec3 way = to - from;
        return std::ranges::any_of(At(from.x, from.z), [&](size_t i) {
            const auto& [a, b, c] = all_[i];
            const Vec3 n = Cross(b - a, c - a);
            const float toward = Dot(way, n), t = Dot(a - from, n) / toward;
            // A way parallel to the plane makes t useless, so that is asked first. Otherwise t is
            // the share of the way at which the plane is met.
            if (std::abs(toward) < 1e-9f || t < 0 || t > 1) return false;
            const Vec3 at = from + way * t;
            // Each value is the spot's share of the triangle times Dot(n, n), and the three add up
            // to Dot(n, n). The tolerance thus lets a share fall to -1 %, so that a way through
            // the seam of two triangles is stopped.
            const float u = Dot(Cross(b - a, at - a), n), v = Dot(Cross(c - b, at - b), n),
                        w = Dot(Cross(a - c, at - c), n), e = -1e-2f * Dot(n, n);
            return u >= e && v >= e && w >= e;
        });
    }
    // Callers compare with this exactly, so Below must hand it back untouched when it finds no
    // ground.
    static constexpr float kNothing = -1e9f;

private:
    static int Square(float v) { return int(std::floor(v / 5)); }
    // The sides are negative inside a triangle that looks up, so only this winding can hold a
    // spot. Below has turned the others away before it asks.
    static bool Holds(const Triangle& t, float x, float z) {
        const auto side = [&](Vec3 a, Vec3 b) {
            return (b.x - a.x) * (z - a.z) - (b.z - a.z) * (x - a.x);
        };
        return std::max({side(t[0], t[1]), side(t[1], t[2]), side(t[2], t[0])}) <= 2e-3f;
    }
    void Add(const Triangle& t) {
        const Vec3 lo = Min(Min(t[0], t[1]), t[2]), hi = Max(Max(t[0], t[1]), t[2]);
        // The margin of 10 cm files a triangle under the neighbouring square too when it ends
        // close to the border, so that a lookup just across still finds it.
        for (int x = Square(lo.x - 0.1f); x <= Square(hi.x + 0.1f); ++x)
            for (int z = Square(lo.z - 0.1f); z <= Square(hi.z + 0.1f); ++z)
                squares_[{x, z}].push_back(all_.size());
        all_.push_back(t);
    }
    const std::vector<size_t>& At(float x, float z) const {
        // At answers with a reference, so the empty answer has to outlive the call.
        static const std::vector<size_t> kNone;
        const auto found = squares_.find({Square(x), Square(z)});
        return found == squares_.end() ? kNone : found->second;
    }
    std::vector<Triangle> all_;
    std::map<std::pair<int, int>, std::vector<size_t>> squares_;
};

// Wherever the ground ends above the next piece, a wall leads down: nobody looks or gets in below
// the land.
void NoOpenEdges(const Plan& plan, const Town& t) {
    constexpr float kApart = 0.7f, kOut = 0.03f, kSlit = 0.15f; // metres
    constexpr float kDeep = 8, kHeights[] = {0.1f, 0.5f, 0.9f}; // times kOut, shares
    const Body body(t);
    int open = 0;
    for (const Body::Triangle& piece : body.All()) {
        // Pieces steeper than about 73 degrees are walls themselves and need none at their edges.
        if (Normalize(Cross(piece[1] - piece[0], piece[2] - piece[0])).y < 0.3f) continue;
        for (size_t v = 0; v < 3; ++v) {
            const Vec3 from = piece[v], way = piece[(v + 1) % 3] - from;
            const float length = std::hypot(way.x, way.z);
            // Skips edges that are nearly upright or tiny; the next line divides by this length.
            if (length < 0.1f) continue;
            // Points away from a piece that looks up, 3 cm long. For the corners (0,0,0), (0,0,1),
            // (1,0,0) the first edge runs along z and out is -x, away from the third corner.
            const Vec3 out = Vec3{-way.z, 0, way.x} / length * kOut;
            // An edge of 2 m gets int(2.86) + 1 = 3 spots, at a sixth, a half and five sixths of
            // its length.
            const int steps = int(length / kApart) + 1;
            for (int i = 0; i < steps; ++i) {
                const Vec3 edge = from + way * ((float(i) + 0.5f) / float(steps)),
                           beside = edge + out;
                // Within a metre of the plan's border the land may simply end.
                if (!plan.bounds.Grown(-1).Has(beside.x, beside.z)) continue;
                // A neighbour up to 15 cm higher or lower joins on well enough, and with nothing
                // below there is no foot for a wall. With the edge at 2 and the foot at 1.2, a
                // wall is sought at the heights 1.92, 1.6 and 1.28.
                const float foot = body.Below(beside.x, edge.y + kSlit, beside.z);
                if (foot == Body::kNothing || foot > edge.y - kSlit) continue;
                const bool isClosed = std::ranges::all_of(kHeights, [&](float share) {
                    const float y = edge.y + (foot - edge.y) * share;
                    // From 3 cm outside the edge to 24 cm behind it, so that a wall set back a
                    // little is still found.
                    return body.Stops({beside.x, y, beside.z},
                                      {edge.x - out.x * kDeep, y, edge.z - out.z * kDeep});
                });
                if (!isClosed && ++open <= 8)
                    ADD_FAILURE() << "open below the land at " << beside.x << ' ' << edge.y << ' '
                                  << beside.z;
            }
        }
    }
    EXPECT_EQ(open, 0);
}

struct Nearest {
    float away = 1e9f, height = 0;
};
// Finds the nearest spot of the road as seen from above, and the road's height there. A road of
// fewer than two points leaves the distance at 1e9.
Nearest OnRoad(const Road& road, Vec3 at) {
    Nearest best;
    for (size_t i = 0; i + 1 < road.line.size(); ++i) {
        const Vec3 a = road.line[i], way = road.line[i + 1] - a;
        // This is the square of the length, so the product need not be divided by a root. The
        // lower limit keeps two equal points from dividing by zero. For a piece from x = 0 to 10
        // and a spot at x = 5, t is 50 / 100.
        const float length = std::max(way.x * way.x + way.z * way.z, 1e-6f),
                    t = std::clamp(((at.x - a.x) * way.x + (at.z - a.z) * way.z) / length, 0.f,
                                   1.f);
        const Vec3 there = a + way * t;
        const float away = std::hypot(at.x - there.x, at.z - there.z);
        if (away < best.away) best = {away, there.y};
    }
    return best;
}

// Neither piers nor the water's bed count.
void NoGapsInBridges(const Plan& plan, const Town& t) {
    for (const Road& road : plan.roads)
        for (const Vec3& bridge : road.bridges) {
            // A bridge keeps its x and z on the map in x and y, and its size in metres in z.
            Map deck;
            for (const Cell& c : t.cells) {
                // A triangle belongs to the deck if its first corner lies within 10 cm of the
                // road's height at that place, which leaves out what is far below.
                const auto& v = c.mesh[Solid].vertices;
                for (const auto& list : c.mesh[Solid].lists)
                    for (size_t i = 0; i + 2 < list.size(); i += 3)
                        if (const Vec3 at = v[list[i]].pos;
                            std::hypot(at.x - bridge.x, at.z - bridge.y) < bridge.z &&
                            std::abs(at.y - OnRoad(road, at).height) < 0.1f)
                            deck.Add(at, v[list[i + 1]].pos, v[list[i + 2]].pos);
            }
            int gaps = 0;
            // A size of 21 gives a reach of 10 m round the middle, so the outermost half metre is
            // not probed.
            const float reach = bridge.z / 2 - 0.5f;
            for (float x = -reach; x < reach; x += 0.1f)
                for (float z = -reach; z < reach; z += 0.1f) {
                    const Vec3 at{bridge.x + x, 0, bridge.y + z};
                    // Spots must lie in the circle and on the road, 20 cm in from its sides: with
                    // a width of 8 that is up to 3.8 m from its line.
                    if (std::hypot(x, z) < reach && OnRoad(road, at).away < road.width / 2 - 0.2f)
                        gaps += !deck.Covers(at.x, at.z);
                }
            EXPECT_EQ(gaps, 0) << road.id;
        }
}

// Rooms above one cast no shadow into it, so something in the house itself must.
void NoSunThroughCeilings(const Plan& plan, const Town& t) {
    constexpr float kSlab = 0.6f; // metres
    // Lifts and stairs need their openings, so spots in these shafts may go without a ceiling.
    std::vector<Rect> shafts{LiftHole(plan)};
    for (const Stairs& s : plan.stairs) shafts.push_back(StairHole(s));
    const auto isOpen = [&](float x, float z) {
        return std::ranges::any_of(shafts, [&](const Rect& r) { return r.Has(x, z, 0.1f); });
    };
    for (const Room& room : plan.rooms) {
        Map slab;
        for (const Cell& c : t.cells) {
            if (c.kind != Cell::Shell || c.building != room.building) continue;
            const auto& v = c.mesh[Solid].vertices;
            for (const auto list : {Mesh::Near, Mesh::Both})
                for (size_t i = 0; i + 2 < c.mesh[Solid].lists[list].size(); i += 3) {
                    const uint32_t* corner = &c.mesh[Solid].lists[list][i];
                    // Takes what begins within 60 cm above the room's top. Map keeps only faces
                    // that look up, so it is the upper side of the slab that counts.
                    if (const Vec3 at = v[corner[0]].pos; at.y > room.y1 && at.y < room.y1 + kSlab)
                        slab.Add(at, v[corner[1]].pos, v[corner[2]].pos);
                }
        }
        // Only spots with another room of the same house right above are asked.
        const auto isBelowRoom = [&](float x, float z) {
            return std::ranges::any_of(plan.rooms, [&](const Room& r) {
                return r.building == room.building && r.y0 > room.y1 && r.y0 < room.y1 + kSlab &&
                       r.rect.Has(x, z);
            });
        };
        int open = 0;
        for (float x = room.rect.x0 + 0.3f; x < room.rect.x1; x += 0.7f)
            for (float z = room.rect.z0 + 0.3f; z < room.rect.z1; z += 0.7f)
                open += isBelowRoom(x, z) && !isOpen(x, z) && !slab.Covers(x, z);
        EXPECT_EQ(open, 0) << room.id;
    }
}

// A triangle laid flat on its plane. The cell and the first corner serve the report; the pointer
// holds as long as the town does.
struct Face {
    Vec2 p[3];
    Color color;
    const Cell* cell;
    Vec3 at;
};

float Overlap(const Face& a, const Face& b) { // its area, by clipping
    std::vector<Vec2> p(a.p, a.p + 3);
    // Its sign tells the winding of b. With it, side is positive inside b whichever way b turns.
    const float turn = (b.p[1].x - b.p[0].x) * (b.p[2].y - b.p[0].y) -
                       (b.p[1].y - b.p[0].y) * (b.p[2].x - b.p[0].x);
    for (int e = 0; e < 3 && p.size() > 2; ++e) {
        const Vec2 u = b.p[e], v = b.p[(e + 1) % 3];
        auto side = [&](Vec2 w) {
            return ((v.x - u.x) * (w.y - u.y) - (v.y - u.y) * (w.x - u.x)) *
                   (turn > 0 ? 1.f : -1.f);
        };
        // Cuts the polygon along one edge of b: corners inside stay, and where an edge crosses the
        // line a new corner is put. With s = 1 and t = -3 it lies at 1 / 4 of the way.
        std::vector<Vec2> q;
        for (size_t i = 0; i < p.size(); ++i) {
            const Vec2 w = p[i], x = p[(i + 1) % p.size()];
            const float s = side(w), t = side(x);
            if (s >= 0) q.push_back(w);
            if (s * t < 0) q.push_back(w + (x - w) * (s / (s - t)));
        }
        p = q;
    }
    float sum = 0;
    // What is left is convex, so a fan of triangles from the first corner covers it exactly.
    for (size_t i = 2; i < p.size(); ++i)
        sum += std::abs((p[i - 1].x - p[0].x) * (p[i].y - p[0].y) -
                        (p[i - 1].y - p[0].y) * (p[i].x - p[0].x)) /
               2;
    return sum;
}

// A cheap question before Overlap. Ranges that merely touch count as apart, so neighbours in a
// wall are no pair.
bool Apart(const Face& a, const Face& b, float Vec2::*axis) {
    auto range = [&](const Face& f) {
        return std::minmax({f.p[0].*axis, f.p[1].*axis, f.p[2].*axis});
    };
    return range(a).first >= range(b).second || range(b).first >= range(a).second;
}

// Two faces that look the same way, on one plane, overlapping, of different colours.
void NoFlicker(const Town& t) {
    // The key holds the axis and the direction, the place along the axis in steps of 2 mm, the
    // block of 8 m in x and z, and for walls the storey of 6 m. Only faces under one key are
    // compared, which spares comparing each with all others.
    std::map<std::array<int, 5>, std::vector<Face>> planes;
    for (const Cell& c : t.cells)
        for (int m : {Solid, Ground})
            for (int l : {Mesh::Near, Mesh::Both}) {
                const auto& list = c.mesh[m].lists[l];
                for (size_t i = 0; i + 2 < list.size(); i += 3) {
                    const Vertex* v[3];
                    for (size_t k = 0; k < 3; ++k) v[k] = &c.mesh[m].vertices[list[i + k]];
                    const Vec3 n = Cross(v[1]->pos - v[0]->pos, v[2]->pos - v[0]->pos);
                    const float size = Length(n);
                    // Length(n) is twice the area, so this drops triangles below 20 square
                    // centimetres.
                    if (size < 0.004f) continue;
                    for (size_t axis = 0; axis < 3; ++axis) {
                        // Only faces square to an axis go on, within about 0.8 degrees.
                        if (std::abs(n[axis]) < size * 0.9999f) continue;
                        // Flips one more bit if uv.x is above zero, so that two faces of equal
                        // colour still differ when only one of them has it.
                        Face f{{}, v[0]->color ^ (v[0]->uv.x > 0 ? 0x1000000u : 0), &c, v[0]->pos};
                        // Leaves out the axis that the face looks along: z and y remain for x, x
                        // and z for y, x and y for z.
                        for (size_t k = 0; k < 3; ++k)
                            f.p[k] = {v[k]->pos[axis == 0 ? 2 : 0], v[k]->pos[axis == 1 ? 2 : 1]};
                        const Vec3 middle = (v[0]->pos + v[1]->pos + v[2]->pos) / 3,
                                   lo = Min(Min(v[0]->pos, v[1]->pos), v[2]->pos),
                                   hi = Max(Max(v[0]->pos, v[1]->pos), v[2]->pos);
                        for (int x = int(std::floor(lo.x / 8)); x <= int(std::floor(hi.x / 8));
                             ++x) // big faces go into every block that they touch
                            for (int z = int(std::floor(lo.z / 8)); z <= int(std::floor(hi.z / 8));
                                 ++z)
                                planes[{int(axis) * 2 + (n[axis] > 0),
                                        int(std::lround(middle[axis] * 500)), x, z,
                                        axis == 1 ? 0 : int(std::floor(middle.y / 6))}]
                                    .push_back(f);
                    }
                }
            }
    // A pair that shares several blocks is counted in each of them, which matters when the limit
    // below is changed.
    int pairs = 0;
    std::ostringstream where;
    for (const auto& plane : planes)
        for (auto a = plane.second.begin(); a != plane.second.end(); ++a)
            for (auto b = a + 1; b != plane.second.end(); ++b)
                if (a->color != b->color && !Apart(*a, *b, &Vec2::x) && !Apart(*a, *b, &Vec2::y) &&
                    Overlap(*a, *b) >= 0.006f)
                    ++pairs, where << "  " << a->cell->building << " at " << a->at.x << ' '
                                   << a->at.y << ' ' << a->at.z << '\n';
    EXPECT_LE(pairs, 6) << "known are six small ones, out of sight\n" << where.str();
}

// A collider counts as a counter if its bounds hold the spot half a metre above a counter's place.
bool IsCounter(const town::Collider& c, const Town& t) { // shops have it opposite the door
    return std::ranges::any_of(t.counters, [&](const auto& counter) {
        return BoundsOf(c).Has(counter.at + Vec3{0, 0.5f, 0});
    });
}

// Furniture before a door, or where one steps onto stairs and off them.
void NothingInTheWay(const Plan& plan, const Town& t) {
    constexpr float kRoom = 0.6f, kAhead = 1.4f, kIntoHouse = 1.8f, kLow = 0.3f, kTall = 1.7f;
    const auto check = [&](const std::string& id, Vec3 middle, float yaw, float wide, float deep) {
        // The yaw can turn either part negative, and half a size must not be.
        const Vec3 half = Abs(Away({}, yaw, deep / 2, wide / 2));
        // Starts 30 cm above the floor, so what is lower may lie there, and ends at 1.7 m, so what
        // hangs higher may stay.
        const Bounds way{middle - half + Vec3{0, kLow, 0}, middle + half + Vec3{0, kTall, 0}};
        for (const town::Collider& c : t.colliders)
            if (c.layer == Layer::Furniture && BoundsOf(c).Meets(way) && !IsCounter(c, t))
                ADD_FAILURE() << id << ": something stands at " << c.at.x << ' ' << c.at.y << ' '
                              << c.at.z;
    };
    for (const Stairs& s : plan.stairs) {
        const Vec2 middle = s.rect.Middle();
        const bool alongX = std::abs(std::sin(Rad(s.yaw))) > 0.5f;
        // Half the length plus half the free space puts the middle of the box just beyond the end
        // of the stairs. For 4 m of stairs it is 2.3 m, and the box reaches from 2 to 2.6.
        const float length = alongX ? s.rect.Width() : s.rect.Depth(),
                    wide = alongX ? s.rect.Depth() : s.rect.Width(), out = (length + kRoom) / 2;
        check(s.id, Away({middle.x, s.y0, middle.y}, s.yaw, -out), s.yaw, wide, kRoom);
        // Stairs that turn back arrive on the side where they began, one level higher.
        check(s.id, Away({middle.x, s.y1, middle.y}, s.yaw, s.back ? -out : out), s.yaw, wide,
              kRoom);
    }
    // The box is centred on the door and so reaches 1.4 m into the rooms on both sides.
    for (const Room& r : plan.rooms)
        for (const Door& d : r.doors)
            check(r.id, {d.x, d.y, d.z}, d.yaw, d.width - 0.2f, 2 * kAhead);
    // Here the box is moved back by half its depth, so it begins at the door and covers only the
    // inner side.
    for (const House& h : plan.houses)
        for (const Door& d : h.entrances)
            check(h.id, Away({d.x, d.y, d.z}, d.yaw, -kIntoHouse / 2), d.yaw, d.width - 0.6f,
                  kIntoHouse);
}

// The floor of a room in small squares: where a body has room, and which of them hang together.
class Floor {
public:
    // Whatever is low enough to step on or high enough to walk under takes no space. A remainder
    // smaller than a square is cut off: 4.27 m makes 42 squares.
    Floor(const Room& room, const Town& t)
        : room_(room.rect), wide_(int(room_.Width() / kSquare)),
          deep_(int(room_.Depth() / kSquare)), isTaken_(size_t(wide_ * deep_)) {
        for (const town::Collider& c : t.colliders) {
            const Bounds box = BoundsOf(c);
            if (c.layer == Layer::Furniture && box.hi.y > room.y0 + kStep &&
                box.lo.y < room.y0 + kTall)
                Take(c, box);
        }
    }
    // Flood uses up the squares it counts, so each part is met once and a second call would find
    // nothing. A part needs more than 100 squares to count.
    std::vector<Vec2> Parts() { // a place in each of them
        std::vector<Vec2> parts;
        for (int z = 0; z < deep_; ++z)
            for (int x = 0; x < wide_; ++x)
                if (Flood(x, z) * kSquare * kSquare > kNiche) parts.push_back(At(x, z));
        return parts;
    }

private:
    static constexpr float kSquare = 0.1f, kBody = 0.26f, kStep = 0.52f, kTall = 1.6f; // metres
    static constexpr float kNiche = 1; // square metres in a corner that nobody misses

    Vec2 At(int x, int z) const {
        return {room_.x0 + (float(x) + 0.5f) * kSquare, room_.z0 + (float(z) + 0.5f) * kSquare};
    }
    void Take(const town::Collider& c, const Bounds& box) {
        if (!room_.Meets({box.lo.x, box.lo.z, box.hi.x, box.hi.z}, kBody)) return;
        for (int z = 0; z < deep_; ++z)
            for (int x = 0; x < wide_; ++x) {
                const Vec2 at = At(x, z);
                // Turns the middle of the square into the collider's own axes, where the box is
                // straight. What is left beyond its half size is the distance: with a half size of
                // 0.5, a spot at 0.7 is 0.2 away and taken, one at 0.8 is free.
                const Vec3 from = Apply(Turn(-c.yaw), {at.x - c.at.x, 0, at.y - c.at.z});
                const Vec3 apart = Max(Abs(from) - c.half, Vec3{0});
                if (std::hypot(apart.x, apart.z) < kBody) isTaken_[size_t(z * wide_ + x)] = true;
            }
    }
    // Keeps its own stack instead of calling itself. A square may be pushed more than once, but it
    // is marked when first taken up and skipped after that. Squares that touch only at a corner do
    // not hang together, and a start that is taken answers 0.
    float Flood(int fromX, int fromZ) { // answers how many squares it took
        std::vector<std::pair<int, int>> open{{fromX, fromZ}};
        int count = 0;
        while (!open.empty()) {
            const auto [x, z] = open.back();
            open.pop_back();
            // Must come before the lookup, as neighbours are pushed without asking whether they
            // are on the floor.
            if (x < 0 || z < 0 || x >= wide_ || z >= deep_) continue;
            if (isTaken_[size_t(z * wide_ + x)]) continue;
            isTaken_[size_t(z * wide_ + x)] = true;
            ++count;
            for (const auto& [u, v] : {std::pair{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
                open.push_back({x + u, z + v});
        }
        return float(count);
    }

    // Members are set up in the order of their declaration: the sizes need the rectangle, and the
    // squares need both sizes.
    const Rect room_;
    const int wide_, deep_;
    std::vector<bool> isTaken_;
};

void NoRoomIsCutInTwo(const Plan& plan, const Town& t) {
    for (const Room& r : plan.rooms) {
        const std::vector<Vec2> parts = Floor(r, t).Parts();
        // The first part stands for the room, and every further one is reported as cut off from
        // it. No part at all means that nobody has room.
        for (size_t i = 1; i < parts.size(); ++i)
            ADD_FAILURE() << r.id << ": no way to " << parts[i].x << ' ' << parts[i].y;
        EXPECT_FALSE(parts.empty()) << r.id;
    }
}

// What is thrown at a house from outside would stick behind the wall that one sees.
void WallsAreSolidUpToTheirFaces(const Plan& plan, const Town& t) {
    constexpr float kOneSees = 0.03f, kAcross = 0.5f, kUp = 1.2f; // metres
    // Only boxes count as solid here, judged by their bounds.
    const auto isSolid = [&](Vec3 at) {
        return std::ranges::any_of(t.colliders, [&](const town::Collider& c) {
            return c.kind == town::Collider::Box && BoundsOf(c).Has(at);
        });
    };
    for (const Room& r : plan.rooms) {
        const auto house = std::ranges::find(plan.houses, r.building, &House::id);
        if (house == plan.houses.end() || house->kind == "hideout" || r.id == "roof") continue;
        for (const Part& p : house->parts) {
            // Seeks the part of the house that holds the room's middle and still has a wall at the
            // tested height of 1.2 m above its floor.
            const Vec2 middle = r.rect.Middle();
            if (!p.rect.Has(middle.x, middle.y) || r.y0 < p.y0 - 0.5f || r.y0 + kUp > p.y1)
                continue;
            for (const bool isNorth : {false, true}) {
                const float face = isNorth ? p.rect.z1 : p.rect.z0,
                            room = isNorth ? r.rect.z1 : r.rect.z0;
                // Only faces towards z are tested, and only where the room itself reaches within
                // half a metre of the face.
                if (std::abs(face - room) > kAcross) continue; // another room is there
                // Three centimetres behind the face, seen from outside, on either side of the
                // house.
                const float z = face + (isNorth ? -kOneSees : kOneSees);
                bool isWall = false; // and not all doors
                // One solid spot is enough, so doors and windows along the wall do not fail it.
                for (float x = r.rect.x0 + 0.1f; x < r.rect.x1 && !isWall; x += kAcross)
                    isWall = isSolid({x, r.y0 + kUp, z});
                EXPECT_TRUE(isWall) << r.id << " at z " << face;
            }
        }
    }
}

// A building whose file is not listed would be bare.
void WhereOneGetsInIsFurnished(const Plan& plan) {
    for (const Room& room : plan.rooms)
        EXPECT_FALSE(PremisesOf(room.building).id.empty()) << room.building;
}

// They are made by their numbers.
void GuestsShareNoNumber(const Town& t) {
    std::map<int, std::string> known;
    for (const Gathering& gathering : t.contents.gatherings)
        for (const Guest& guest : gathering.guests) {
            // An entry that exists stays as it is, so other names the place that used the number
            // first.
            const auto [other, isNew] = known.try_emplace(guest.number, gathering.place);
            EXPECT_TRUE(isNew) << guest.number << " in " << gathering.place << " and "
                               << other->second;
        }
}

} // namespace

// The town is built once, and all checks read the same copy. They report without stopping, so one
// run shows the faults of all of them.
TEST(TownSlow, IsWhole) {
    const Texts texts{ReadData("town/town.json"), ReadData("town/timetables.json"),
                      ReadData("props.txt"), ""};
    const Plan plan(texts.plan, texts.timetables);
    const Town t = Build(texts);
    EXPECT_LE(t.Triangles(), 3'080'000u);
    WhereOneGetsInIsFurnished(plan);
    GuestsShareNoNumber(t);
    NothingInTheWay(plan, t);
    NoRoomIsCutInTwo(plan, t);
    WallsAreSolidUpToTheirFaces(plan, t);
    NoHoles(plan, t);
    NoOpenEdges(plan, t);
    NoGapsInBridges(plan, t);
    NoSunThroughCeilings(plan, t);
    NoFlicker(t);
}

} // namespace art
