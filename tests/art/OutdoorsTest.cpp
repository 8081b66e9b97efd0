// Does everything outdoors hang on something that stands, and leave the ways and walls alone?
#include "art/town/Site.h"
#include "art/town/ground/Land.h"
#include "engine/Data.h"

#include <map>

namespace art {

using namespace town;

namespace {

using Triangle = std::array<Vec3, 3>;

// The clamp keeps the nearest point on the segment. When a and b coincide, the small divisor gives
// t = 0 and the distance to a, instead of a division by zero.
float ToSegment(Vec3 p, Vec3 a, Vec3 b) {
    const Vec3 way = b - a;
    const float t = std::clamp(Dot(p - a, way) / std::max(Dot(way, way), 1e-12f), 0.f, 1.f);
    return Distance(p, a + way * t);
}

// Finds the nearest points of the two endless lines, at shares s and t. From (0,0,0) to (2,0,0)
// and from (1,1,-1) to (1,1,1), slant is 16, s and t are both 0.5, and the distance is 1.
float Between(Vec3 a, Vec3 b, Vec3 c, Vec3 d) { // two segments
    const Vec3 u = b - a, v = d - c, w = a - c;
    const float uu = Dot(u, u), uv = Dot(u, v), vv = Dot(v, v), uw = Dot(u, w), vw = Dot(v, w),
                slant = uu * vv - uv * uv;
    // Slant is uu * vv times the squared sine of the angle between them, so the limit does not
    // depend on their lengths. Parallel segments and those without length go on to the ends below.
    if (slant > 1e-9f * uu * vv) {
        const float s = (uv * vw - vv * uw) / slant, t = (uu * vw - uv * uw) / slant;
        if (s >= 0 && s <= 1 && t >= 0 && t <= 1) return Distance(a + u * s, c + v * t);
    }
    // When the lines are nearest outside a segment, or run parallel, an end of one segment is
    // among the nearest points.
    return std::min(
        {ToSegment(a, c, d), ToSegment(b, c, d), ToSegment(c, a, b), ToSegment(d, a, b)});
}

// Tells whether p, moved along the normal, lands in the triangle; its distance from the plane is
// not looked at. The normal must follow the order of the corners. A point on an edge counts as
// inside.
bool IsOver(const Triangle& t, Vec3 normal, Vec3 p) {
    for (size_t i = 0; i < 3; ++i)
        if (Dot(Cross(t[(i + 1) % 3] - t[i], p - t[i]), normal) < 0) return false;
    return true;
}

// Do they come as near as `gap`, or cut each other?
bool Touch(const Triangle& a, const Triangle& b, float gap) {
    // Each triangle is once the face and once the one whose corners and edges are held against it,
    // since a small one may poke through the middle of a large one.
    for (const auto& [t, o] : {std::pair{&a, &b}, {&b, &a}}) {
        const Vec3 normal = Cross((*t)[1] - (*t)[0], (*t)[2] - (*t)[0]);
        const float size = Length(normal);
        // A triangle without area has no normal to measure along; its edges are still compared at
        // the end.
        if (size < 1e-9f) continue;
        const auto above = [&](size_t i) { return Dot((*o)[i] - (*t)[0], normal) / size; };
        for (size_t i = 0; i < 3; ++i) {
            const size_t next = (i + 1) % 3;
            const float from = above(i), to = above(next);
            if (std::abs(from) < gap && IsOver(*t, normal, (*o)[i])) return true;
            // The ends lie on different sides, so the edge cuts the plane. With heights of 0.3 and
            // -0.1 it does so at 0.3 / 0.4, three quarters of the way.
            if (from * to < 0 && IsOver(*t, normal, Blend((*o)[i], (*o)[next], from / (from - to))))
                return true;
        }
    }
    // What is left are edges that pass close by each other while no corner is near a face.
    for (size_t i = 0; i < 3; ++i)
        for (size_t k = 0; k < 3; ++k)
            if (Between(a[i], a[(i + 1) % 3], b[k], b[(k + 1) % 3]) < gap) return true;
    return false;
}

// Pieces of the town's meshes, and which of them hold together.
class Joints {
public:
    // Bodies get their pieces first, by shared corners and by the ground they reach. Neighbours
    // are joined last, because that needs the faces of all cells, and things may lean on what
    // belongs to another cell.
    Joints(const Town& t, const Land& land) : land_(land) {
        for (const Cell& c : t.cells) {
            for (const int m : {Solid, Glass}) AddBodies(c, c.mesh[m]);
            ForFaces(c.mesh[Ground], [&](const Triangle& t, auto) { AddGround(t); });
            ForFaces(c.mesh[Water], [&](const Triangle& t, auto) { waters_.push_back(Around(t)); });
        }
        JoinNeighbours();
    }

    struct Loose {
        std::string building;
        Bounds box;
    };
    std::vector<Loose> Find() { // what neither stands nor swims
        std::map<uint32_t, Loose> found;
        // Ground faces have no cell, but they are always in the whole of kGround, so the cell is
        // only read for loose ones. A loose whole takes the building of its first face and a box
        // around all its faces.
        for (const Face& f : faces_)
            if (const uint32_t whole = Whole(f.piece); whole != kGround) {
                const auto [at, isNew] = found.try_emplace(whole, f.cell->building, f.box);
                at->second.box = Joined(at->second.box, f.box);
            }
        std::vector<Loose> list;
        // Boxes are compared here, not shapes: a whole whose box meets that of one water triangle
        // counts as swimming.
        for (const auto& [whole, loose] : found)
            if (std::ranges::none_of(waters_, [&](const Bounds& w) { return w.Meets(loose.box); }))
                list.push_back(loose);
        return list;
    }

private:
    static constexpr float kGap = 0.0125f, kBin = 0.5f; // metres: prints lie just off their wall
    // The smallest number there is. Join keeps the smaller one as root, so whatever is joined to
    // the ground has exactly this root.
    static constexpr uint32_t kGround = 0;
    struct Face {
        Triangle corners;
        Bounds box;
        uint32_t piece;
        const Cell* cell;
    };

    // Follows the links to the root, and on the way lets each visited piece point to its
    // grandparent, which shortens later walks.
    uint32_t Whole(uint32_t piece) {
        while (up_[piece] != piece) piece = up_[piece] = up_[up_[piece]];
        return piece;
    }
    // Links root to root. Join(7, 3) sets up_[7] to 3; after Join(3, 0), Whole(7) is 0, so 7
    // stands on the ground too.
    void Join(uint32_t a, uint32_t b) {
        a = Whole(a), b = Whole(b);
        up_[std::max(a, b)] = std::min(a, b);
    }
    static void ForFaces(const Mesh& mesh, auto&& use) {
        for (const int lod : {Mesh::Near, Mesh::Both})
            for (size_t i = 0; i + 2 < mesh.lists[lod].size(); i += 3) {
                const uint32_t* const f = &mesh.lists[lod][i];
                const auto at = [&](int k) { return mesh.vertices[f[k]].pos; };
                use(Triangle{at(0), at(1), at(2)}, f);
            }
    }
    static Bounds Around(const Triangle& t) {
        return {Min(Min(t[0], t[1]), t[2]), Max(Max(t[0], t[1]), t[2])};
    }
    void Add(const Triangle& t, uint32_t piece, const Cell* cell) {
        faces_.push_back({t, Around(t), piece, cell});
    }
    // Its height tells where it is level; only its walls are needed as faces.
    void AddGround(const Triangle& t) {
        // At 0.2 the normal leans about 78 degrees from upright. Gentler slopes are left to
        // land_.Height in AddBodies; faces that look down are kept here.
        if (Normalize(Cross(t[1] - t[0], t[2] - t[0])).y < 0.2f) Add(t, kGround, nullptr);
    }
    void AddBodies(const Cell& cell, const Mesh& mesh) {
        std::map<std::array<long, 3>, uint32_t> spots; // what shares a corner is one piece
        std::vector<uint32_t> pieces;
        for (const Vertex& v : mesh.vertices) {
            // Corners are rounded to 2 mm: 1.0004 and 1.0006 both give 500, while 1.002 gives 501.
            // Close corners on two sides of a rounding limit stay apart here and are left to
            // JoinNeighbours.
            const auto spot = [](float x) { return std::lround(x * 500); };
            const auto [at, isNew] =
                spots.try_emplace({spot(v.pos.x), spot(v.pos.y), spot(v.pos.z)}, up_.size());
            // A new piece begins as its own root, so its number must be its index in up_.
            if (isNew) up_.push_back(at->second);
            pieces.push_back(at->second);
        }
        ForFaces(mesh, [&](const Triangle& t, const uint32_t* corners) {
            const uint32_t piece = pieces[corners[0]];
            for (size_t i = 0; i < 3; ++i) {
                Join(piece, pieces[corners[i]]);
                // What is inside counts as standing. Elsewhere one corner in the ground, or less
                // than kGap above it, is enough to hold the whole piece.
                if (cell.kind == Cell::Inside || t[i].y < land_.Height(t[i].x, t[i].z) + kGap)
                    Join(piece, kGround);
            }
            Add(t, piece, &cell);
        });
    }
    // Sorts the faces into cubes of kBin and compares only those that share a cube, as comparing
    // all pairs would take far too long.
    void JoinNeighbours() {
        struct Entry {
            uint64_t bin;
            uint32_t face;
        };
        std::vector<Entry> entries;
        const auto bin = [](float v) { return int(std::floor(v / kBin)); };
        for (uint32_t i = 0; i < faces_.size(); ++i) {
            const auto& [t, box, piece, cell] = faces_[i];
            // Widened by the gap, so that two faces that nearly touch across the border of two
            // cubes still meet in one.
            const Vec3 lo = box.lo - Vec3{kGap}, hi = box.hi + Vec3{kGap},
                       normal = Normalize(Cross(t[1] - t[0], t[2] - t[0]));
            for (int x = bin(lo.x); x <= bin(hi.x); ++x)
                for (int y = bin(lo.y); y <= bin(hi.y); ++y)
                    for (int z = bin(lo.z); z <= bin(hi.z); ++z) {
                        const Vec3 middle =
                            (Vec3{float(x), float(y), float(z)} + Vec3{0.5f}) * kBin;
                        // The box of a large slanting triangle covers many cubes it never comes
                        // near. From a cube's middle to its corner it is 0.433 m; with the gap
                        // that is 0.446, still below kBin, so no cube the triangle touches is
                        // dropped.
                        if (std::abs(Dot(middle - t[0], normal)) < kBin)
                            entries.push_back({uint64_t(x + 100000) << 40 |
                                                   uint64_t(z + 100000) << 20 | uint64_t(y + 10000),
                                               i});
                    }
        }
        std::ranges::sort(entries, {}, &Entry::bin);
        for (auto first = entries.begin(); first != entries.end();) {
            const auto last = std::find_if(first, entries.end(),
                                           [&](const Entry& e) { return e.bin != first->bin; });
            // A pair may share several cubes and come up again; once joined, it is turned away
            // before the costly test.
            for (auto a = first; a != last; ++a)
                for (auto b = a + 1; b != last; ++b) JoinIfNear(faces_[a->face], faces_[b->face]);
            first = last;
        }
    }
    void JoinIfNear(const Face& a, const Face& b) {
        if (a.piece == b.piece) return;
        const Bounds around{a.box.lo - Vec3{kGap}, a.box.hi + Vec3{kGap}};
        // From cheap to costly: the boxes, then the roots, then the triangles themselves.
        if (around.Meets(b.box) && Whole(a.piece) != Whole(b.piece) &&
            Touch(a.corners, b.corners, kGap))
            Join(a.piece, b.piece);
    }

    const Land& land_;
    std::vector<uint32_t> up_{kGround}; // towards the first piece of the same whole
    std::vector<Face> faces_;
    std::vector<Bounds> waters_;
};

struct Plot { // seen from above, turned
    Vec3 at, half;
    float yaw;
};
// Two rectangles are apart exactly when a line along a side of one of them parts them, so four
// directions are enough. With reaches of 1 and 0.5 they meet at 1.4 and are parted at 1.6;
// touching counts as meeting. Heights are for the caller to compare.
bool Meet(const Plot& a, const Plot& b) {
    const Vec3 off = b.at - a.at;
    for (const float yaw : {a.yaw, a.yaw + 90, b.yaw, b.yaw + 90}) {
        const Vec3 axis = Away({}, yaw, 1);
        const auto reach = [&](const Plot& p) {
            return std::abs(Dot(axis, Away({}, p.yaw, 0, p.half.x))) +
                   std::abs(Dot(axis, Away({}, p.yaw, p.half.z)));
        };
        if (std::abs(Dot(off, axis)) > reach(a) + reach(b)) return false;
    }
    return true;
}

// The members are built in the order they are declared, and plan, land and town need those before
// them. Every test gets its own set.
class OutdoorsSlow : public testing::Test {
protected:
    const Texts texts{ReadData("town/town.json"), ReadData("town/timetables.json"),
                      ReadData("props.txt"), ""};
    const Plan plan{texts.plan, texts.timetables};
    const Land land{plan};
    const Town town = Build(texts);

    // There is no lower limit: whatever is below the top of a part, even under its floor, counts
    // as in the house.
    bool IsInHouse(Vec3 at, float around = 0) const {
        return std::ranges::any_of(plan.houses, [&](const House& h) {
            return std::ranges::any_of(h.parts, [&](const Part& p) {
                return p.rect.Has(at.x, at.z, around) && at.y < p.y1 + around;
            });
        });
    }
    // What one walks or drives against, but for houses and the ends of the world.
    std::vector<town::Collider> Obstacles() const {
        std::vector<town::Collider> list;
        for (const town::Collider& c : town.colliders)
            if (c.kind == town::Collider::Box && std::max(c.half.x, c.half.z) < 300 &&
                c.layer != Layer::Ground && c.layer != Layer::Water && c.layer != Layer::Steps &&
                !IsInHouse(c.at, 0.5f))
                list.push_back(c);
        return list;
    }
};

std::string Of(Vec3 v) { return testing::PrintToString(std::tuple{v.x, v.y, v.z}); }

} // namespace

TEST_F(OutdoorsSlow, NothingHangsInTheAir) {
    // A loose whole is forgiven only when both ends of its box are in houses.
    for (const auto& [building, box] : Joints(town, land).Find())
        if (!IsInHouse(box.lo) || !IsInHouse(box.hi))
            ADD_FAILURE() << building << " at " << Of(box.Center()) << ", size " << Of(box.Size());
}

TEST_F(OutdoorsSlow, NoGrassGrowsThroughTheHeroShowsStage) {
    const auto stage = std::ranges::find(town.movers, "Rotating stage", &Mover::id);
    ASSERT_NE(stage, town.movers.end());
    const Vec3 middle = stage->nodes[0].at;
    constexpr float kInside = 3.9f; // metres
    // Rings at 0, 1.3, 2.6 and 3.9 metres, with eight spots on each.
    for (float away = 0; away <= kInside; away += 1.3f)
        for (int i = 0; i < 8; ++i) {
            const Vec3 spot = middle + Away({}, 45 * float(i), away);
            EXPECT_FALSE(land.LawnAt(spot.x, spot.z)) << Of(spot);
        }
}

TEST_F(OutdoorsSlow, NothingStandsInTheWay) {
    constexpr float kEdge = 0.55f, kShare = 0.1f; // of a way: metres, and of its width
    constexpr float kEnd = 1.2f;                  // metres, before a door or a barrier
    constexpr float kKnee = 0.3f, kHead = 1.8f;
    const std::vector<town::Collider> obstacles = Obstacles();
    for (const Road& r : plan.roads)
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 way = r.line[i + 1] - r.line[i];
            // Only the two ends of the whole road are held back; at bends the stretches are
            // checked right up to the joint.
            const float length = std::hypot(way.x, way.z), start = i ? 0 : kEnd,
                        end = length - (i + 2 < r.line.size() ? 0 : kEnd);
            // Also turns away points that coincide, so the division by length below is never by
            // zero.
            if (end <= start) continue;
            // On a first stretch of 10 m with more to follow, start is 1.2 and end 10: the middle
            // lies at 5.6 and the plot reaches 4.4 both ways.
            const Vec3 middle = r.line[i] + way * ((start + end) / 2 / length);
            // A way 2 m wide gives up 0.55 on each side and keeps 0.45 from its middle; one of 8 m
            // gives up 0.8 and keeps 3.2.
            const float free = r.width / 2 - std::max(kEdge, r.width * kShare);
            const Plot plot{
                middle, {free, 0, (end - start) / 2}, std::atan2(way.x, way.z) * 180 / kPi};
            for (const town::Collider& c : obstacles) {
                // A path is measured from the land under the obstacle, other roads from the height
                // of the stretch's middle. What ends below the knee or begins above the head is in
                // nobody's way.
                const float y = r.kind == "path" ? land.Height(c.at.x, c.at.z) : middle.y;
                if (c.at.y - c.half.y < y + kHead && c.at.y + c.half.y > y + kKnee &&
                    Meet(plot, {c.at, c.half, c.yaw}))
                    ADD_FAILURE() << r.id << " at " << Of(c.at) << ", size " << Of(c.half * 2);
            }
        }
}

TEST_F(OutdoorsSlow, NoPostStandsInAWall) {
    constexpr float kThick = 0.3f, kRail = 0.06f,
                    kEnd = 0.4f;    // halves; where a fence's own post is
    constexpr float kRests = 0.01f; // how deep a roof may sit on its posts
    const std::vector<town::Collider> obstacles = Obstacles();
    for (const town::Collider& post : obstacles) {
        if (std::max(post.half.x, post.half.z) > kThick || post.half.y < kThick) continue;
        for (const town::Collider& wall : obstacles) {
            // Shortened at both ends, so a fence does not run into its own end posts. This also
            // keeps a post from being compared with itself: its longer half is at most 0.3, which
            // leaves less than nothing.
            const float length = std::max(wall.half.x, wall.half.z) - kEnd,
                        thick = std::min(wall.half.x, wall.half.z);
            const bool alongX = wall.half.x > wall.half.z;
            // Passes over short walls, thin rails, pairs that overlap by no more than kRests in
            // height, trunks in anything but a wall, and all hedges.
            if (length < kThick || thick < kRail ||
                std::abs(post.at.y - wall.at.y) > post.half.y + wall.half.y - kRests ||
                (post.layer == Layer::Trunk && wall.layer != Layer::Wall) ||
                wall.layer == Layer::Hedge)
                continue;
            if (Meet({post.at, post.half, post.yaw},
                     {wall.at, alongX ? Vec3{length, 0, thick} : Vec3{thick, 0, length}, wall.yaw}))
                ADD_FAILURE() << Of(post.at) << " in " << Of(wall.at) << ", size "
                              << Of(wall.half * 2);
        }
    }
}

} // namespace art
