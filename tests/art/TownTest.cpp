// Is there ground everywhere, and does nothing flicker?
#include "art/town/Town.h"
#include "art/town/Frame.h"
#include "engine/Data.h"

#include <map>
#include <sstream>

namespace art {

using namespace town;

namespace {

// Triangles seen from above, by squares of 20 m.
class Map {
public:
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
            auto side = [&](Vec3 a, Vec3 b) {
                return (b.x - a.x) * (z - a.z) - (b.z - a.z) * (x - a.x);
            };
            const float u = side(t[0], t[1]), v = side(t[1], t[2]), w = side(t[2], t[0]), e = 2e-3f;
            if ((u >= -e && v >= -e && w >= -e) || (u <= e && v <= e && w <= e)) return true;
        }
        return false;
    }

private:
    static int Square(float v) { return int(std::floor(v / 20)); }
    std::map<std::pair<int, int>, std::vector<std::array<Vec3, 3>>> bins_;
};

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
        for (const Map* map : {&stood, &seen})
            if (!map->Covers(x, z) && ++holes <= 8)
                ADD_FAILURE() << "hole in the " << (map == &seen ? "picture" : "ground") << " at "
                              << x << ' ' << z;
    };
    const Rect& all = plan.bounds;
    for (float x = all.x0; x <= all.x1; x += 5)
        for (float z = all.z0; z <= all.z1; z += 5) drop(x + 0.013f, z + 0.017f);
    for (float x = -290; x <= 530; x += 1)
        for (float z = -300; z <= 410; z += 1) drop(x + 0.371f, z + 0.237f);
    EXPECT_EQ(holes, 0);
}

struct Nearest {
    float away = 1e9f, height = 0;
};
Nearest OnRoad(const Road& road, Vec3 at) {
    Nearest best;
    for (size_t i = 0; i + 1 < road.line.size(); ++i) {
        const Vec3 a = road.line[i], way = road.line[i + 1] - a;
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
            Map deck;
            for (const Cell& c : t.cells) {
                const auto& v = c.mesh[Solid].vertices;
                for (const auto& list : c.mesh[Solid].lists)
                    for (size_t i = 0; i + 2 < list.size(); i += 3)
                        if (const Vec3 at = v[list[i]].pos;
                            std::hypot(at.x - bridge.x, at.z - bridge.y) < bridge.z &&
                            std::abs(at.y - OnRoad(road, at).height) < 0.1f)
                            deck.Add(at, v[list[i + 1]].pos, v[list[i + 2]].pos);
            }
            int gaps = 0;
            const float reach = bridge.z / 2 - 0.5f;
            for (float x = -reach; x < reach; x += 0.1f)
                for (float z = -reach; z < reach; z += 0.1f) {
                    const Vec3 at{bridge.x + x, 0, bridge.y + z};
                    if (std::hypot(x, z) < reach && OnRoad(road, at).away < road.width / 2 - 0.2f)
                        gaps += !deck.Covers(at.x, at.z);
                }
            EXPECT_EQ(gaps, 0) << road.id;
        }
}

struct Face {
    Vec2 p[3];
    Color color;
    const Cell* cell;
    Vec3 at;
};

float Overlap(const Face& a, const Face& b) { // its area, by clipping
    std::vector<Vec2> p(a.p, a.p + 3);
    const float turn = (b.p[1].x - b.p[0].x) * (b.p[2].y - b.p[0].y) -
                       (b.p[1].y - b.p[0].y) * (b.p[2].x - b.p[0].x);
    for (int e = 0; e < 3 && p.size() > 2; ++e) {
        const Vec2 u = b.p[e], v = b.p[(e + 1) % 3];
        auto side = [&](Vec2 w) {
            return ((v.x - u.x) * (w.y - u.y) - (v.y - u.y) * (w.x - u.x)) *
                   (turn > 0 ? 1.f : -1.f);
        };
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
    for (size_t i = 2; i < p.size(); ++i)
        sum += std::abs((p[i - 1].x - p[0].x) * (p[i].y - p[0].y) -
                        (p[i - 1].y - p[0].y) * (p[i].x - p[0].x)) /
               2;
    return sum;
}

bool Apart(const Face& a, const Face& b, float Vec2::*axis) {
    auto range = [&](const Face& f) {
        return std::minmax({f.p[0].*axis, f.p[1].*axis, f.p[2].*axis});
    };
    return range(a).first >= range(b).second || range(b).first >= range(a).second;
}

// Two faces that look the same way, on one plane, overlapping, of different colours.
void NoFlicker(const Town& t) {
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
                    if (size < 0.004f) continue;
                    for (size_t axis = 0; axis < 3; ++axis) {
                        if (std::abs(n[axis]) < size * 0.9999f) continue;
                        Face f{{}, v[0]->color ^ (v[0]->uv.x > 0 ? 0x1000000u : 0), &c, v[0]->pos};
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

// Furniture before a door, or where one steps onto stairs and off them.
void NothingInTheWay(const Plan& plan, const Town& t) {
    constexpr float kRoom = 0.6f, kLow = 0.3f, kTall = 1.7f; // metres
    const auto check = [&](const std::string& id, Vec3 middle, float yaw, float wide, float deep) {
        const float s = std::abs(std::sin(Rad(yaw))), k = std::abs(std::cos(Rad(yaw)));
        const Vec3 half{(wide * k + deep * s) / 2, 0, (wide * s + deep * k) / 2};
        const Bounds way{middle - half + Vec3{0, kLow, 0}, middle + half + Vec3{0, kTall, 0}};
        for (const town::Collider& c : t.colliders)
            if (c.layer == Layer::Furniture && BoundsOf(c).Meets(way))
                ADD_FAILURE() << id << ": something stands at " << c.at.x << ' ' << c.at.y << ' '
                              << c.at.z;
    };
    for (const Stairs& s : plan.stairs) {
        const Vec2 middle = s.rect.Middle();
        const bool alongX = std::abs(std::sin(Rad(s.yaw))) > 0.5f;
        const float length = alongX ? s.rect.Width() : s.rect.Depth(),
                    wide = alongX ? s.rect.Depth() : s.rect.Width(), out = (length + kRoom) / 2;
        check(s.id, Away({middle.x, s.y0, middle.y}, s.yaw, -out), s.yaw, wide, kRoom);
        check(s.id, Away({middle.x, s.y1, middle.y}, s.yaw, s.back ? -out : out), s.yaw, wide,
              kRoom);
    }
    for (const Room& r : plan.rooms)
        for (const Door& d : r.doors)
            check(r.id, {d.x, d.y, d.z}, d.yaw, d.width - 0.2f, 2 * kRoom);
}

} // namespace

TEST(TownSlow, IsWhole) {
    const Texts texts{ReadData("town/town.json"), ReadData("town/timetables.json"),
                      ReadData("props.txt"), ""};
    const Plan plan(texts.plan, texts.timetables);
    const Town t = Build(texts);
    EXPECT_LE(t.Triangles(), 3'080'000u);
    NothingInTheWay(plan, t);
    NoHoles(plan, t);
    NoGapsInBridges(plan, t);
    NoFlicker(t);
}

} // namespace art
