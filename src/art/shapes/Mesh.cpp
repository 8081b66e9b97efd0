/*
 * Turns simple forms into vertices and triangle indices. Shapes are given in the pen's frame and
 * reach the vertex list through Put, which applies it. Ball, Rod and Tube make rings for Loft,
 * which makes rows of points for Weave, while Box and Prism come down to Quad and Fan. Add copies
 * finished meshes through a matrix, and Hull::At finds places on a lofted surface for details.
 */
#include "art/shapes/Mesh.h"

#include <algorithm>
#include <array>

namespace art {

// Callers may pass a raw cross product as the normal, since its length is evened out here. One of
// no length, from a face without area, becomes straight up.
uint32_t Mesh::Put(Vec3 p, Vec3 n, Color c, Vec2 uv) {
    n = (frame * Vec4{n, 0}).Xyz(); // frames are rigid, or scaled evenly
    float len = Length(n);
    vertices.push_back({Apply(frame, p), len > 0 ? n / len : Vec3{0, 1, 0}, c, surface, skin, uv});
    return uint32_t(vertices.size() - 1);
}

void Mesh::Quad(Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec4 uv) {
    Vec3 n = Cross(b - a, c - a);
    uint32_t i = Put(a, n, color, {uv.z, uv.y});
    Put(b, n, color, {uv.x, uv.y});
    Put(c, n, color, {uv.x, uv.w});
    Put(d, n, color, {uv.z, uv.w});
    Tri(i, i + 1, i + 2);
    Tri(i, i + 2, i + 3);
}

void Mesh::Fan(std::span<const Vec3> p) {
    Vec3 n{0}; // of the whole outline: its first corners may lie in a row
    for (size_t i = 2; i < p.size(); ++i) n += Cross(p[i - 1] - p[0], p[i] - p[0]);
    uint32_t first = uint32_t(vertices.size());
    for (Vec3 q : p) Put(q, n, color);
    for (uint32_t i = 2; i < p.size(); ++i) Tri(first, first + i - 1, first + i);
}

void Mesh::Box(Vec3 a, Vec3 b, unsigned skip) {
    if (!(skip & kNoLeft)) Quad({a.x, a.y, b.z}, {a.x, b.y, b.z}, {a.x, b.y, a.z}, {a.x, a.y, a.z});
    if (!(skip & kNoRight))
        Quad({b.x, a.y, a.z}, {b.x, b.y, a.z}, {b.x, b.y, b.z}, {b.x, a.y, b.z});
    if (!(skip & kNoBottom))
        Quad({a.x, a.y, a.z}, {b.x, a.y, a.z}, {b.x, a.y, b.z}, {a.x, a.y, b.z});
    if (!(skip & kNoTop)) Quad({a.x, b.y, b.z}, {b.x, b.y, b.z}, {b.x, b.y, a.z}, {a.x, b.y, a.z});
    if (!(skip & kNoBack)) Quad({a.x, b.y, a.z}, {b.x, b.y, a.z}, {b.x, a.y, a.z}, {a.x, a.y, a.z});
    if (!(skip & kNoFront))
        Quad({a.x, a.y, b.z}, {b.x, a.y, b.z}, {b.x, b.y, b.z}, {a.x, b.y, b.z});
}

// A box with cut edges: 6 faces, 12 bevels, 8 corners. Smooth normals make the bevel read as round.
void Mesh::RoundBox(Vec3 lo, Vec3 hi, float r) {
    Vec3 c = (lo + hi) * 0.5f, h = (hi - lo) * 0.5f;
    // A bevel over half the shortest side would turn the box inside out: sides of 2, 1 and 0.1 cut
    // a bevel of 0.2 down to 0.05.
    r = std::min({r, h.x, h.y, h.z});
    auto corner = [&](int sx, int sy, int sz,
                      int axis) { // the corner's vertex that belongs to a face
        // Starts r inside the corner on all three axes, then goes out to the full half size along
        // one. With h = 1 and r = 0.1, corner (1, 1, 1) gives (1, 0.9, 0.9) for the x face.
        Vec3 s{float(sx), float(sy), float(sz)}, inset = h - r, p = c + s * inset, n{0};
        p[axis] = c[axis] + s[axis] * h[axis];
        n[axis] = s[axis];
        return Put(p, n, color);
    };
    uint32_t v[2][2][2][3];
    for (int x : {0, 1})
        for (int y : {0, 1})
            for (int z : {0, 1})
                for (int a : {0, 1, 2}) v[x][y][z][a] = corner(x * 2 - 1, y * 2 - 1, z * 2 - 1, a);
    // The four corners go round; swapping b and e turns the round about. Positions have been
    // through the frame, so out goes through it too, and a mirroring frame still gets the right
    // winding.
    auto face = [&](uint32_t a, uint32_t b, uint32_t d, uint32_t e, Vec3 out) {
        Vec3 n = Cross(vertices[b].pos - vertices[a].pos, vertices[d].pos - vertices[a].pos);
        if (Dot(n, (frame * Vec4{out, 0}).Xyz()) < 0) std::swap(b, e);
        Tri(a, b, d);
        Tri(a, d, e);
    };
    for (int s : {0, 1}) {
        float o = float(s * 2 - 1);
        face(v[s][0][0][0], v[s][1][0][0], v[s][1][1][0], v[s][0][1][0], {o, 0, 0});
        face(v[0][s][0][1], v[1][s][0][1], v[1][s][1][1], v[0][s][1][1], {0, o, 0});
        face(v[0][0][s][2], v[1][0][s][2], v[1][1][s][2], v[0][1][s][2], {0, 0, o});
        for (int t : {0, 1}) {
            float q = float(t * 2 - 1);
            face(v[s][t][0][0], v[s][t][0][1], v[s][t][1][1], v[s][t][1][0], {o, q, 0});
            face(v[s][0][t][0], v[s][0][t][2], v[s][1][t][2], v[s][1][t][0], {o, 0, q});
            face(v[0][s][t][1], v[0][s][t][2], v[1][s][t][2], v[1][s][t][1], {0, o, q});
            for (int u : {0, 1}) {
                auto* k = v[s][t][u];
                Vec3 n = Cross(vertices[k[1]].pos - vertices[k[0]].pos,
                               vertices[k[2]].pos - vertices[k[0]].pos);
                bool flip = Dot(n, (frame * Vec4{o, q, float(u * 2 - 1), 0}).Xyz()) < 0;
                Tri(k[0], k[flip ? 2 : 1], k[flip ? 1 : 2]);
            }
        }
    }
}

void Mesh::Weave(std::span<const Vec3> points, int sides, std::span<const Color> bands,
                 std::span<const uint8_t> creases, std::span<const float> folds, int way) {
    const int rows = int(points.size()) / sides;
    auto at = [&](int i, int j) { return points[size_t(i * sides + (j + sides) % sides)]; };
    auto centre = [&](int i) {
        Vec3 c{0};
        for (int j = 0; j < sides; ++j) c += at(i, j);
        return c / float(sides);
    };
    // lo and hi hold the difference to one strip: central inside it, one-sided at its ends. That
    // keeps a normal from looking across a crease.
    auto along = [&](int i, int j, int lo, int hi) {
        return at(std::min(i + 1, hi), j) - at(std::max(i - 1, lo), j);
    };
    float sign = float(way); // do the rows run one way round or the other?
    // Sums how far the numeric normals point away from each row's centre, so a few dents do not
    // outvote the whole.
    for (int i = 0; i < rows && !way; ++i) {
        Vec3 c = centre(i);
        for (int j = 0; j < sides; ++j)
            sign += Dot(Cross(along(i, j, 0, rows - 1), at(i, j + 1) - at(i, j - 1)), at(i, j) - c);
    }
    const bool flip = sign < 0;
    auto normal = [&](int i, int j, int lo, int hi) {
        Vec3 n = Cross(along(i, j, lo, hi), at(i, j + 1) - at(i, j - 1)) * (flip ? -1.f : 1.f);
        if (Dot(n, n) > 1e-14f) return n;
        const int k =
            i > lo ? i - 1 : i + 1; // a tip looks where the row beside it looks on the whole
        n = Vec3{0};
        for (int q = 0; q < sides; ++q)
            n += Cross(along(k, q, lo, hi), at(k, q + 1) - at(k, q - 1));
        return n * (flip ? -1.f : 1.f);
    };
    for (int lo = 0; lo + 1 < rows;) { // each strip between creases is smooth in itself
        // With 5 rows and a crease at row 2 the strips are rows 0 to 2 and 2 to 4; row 2 is put
        // twice, with a normal for each side.
        int hi = lo + 1;
        while (hi + 1 < rows && !(size_t(hi) < creases.size() && creases[hi])) ++hi;
        uint32_t below = 0;
        for (int i = lo; i < hi; ++i) {
            auto row = [&](int k) {
                uint32_t first = uint32_t(vertices.size());
                for (int j = 0; j < sides; ++j)
                    Put(at(k, j), normal(k, j, lo, hi),
                        folds.empty() ? bands[i] : Darker(bands[i], folds[size_t(j)]));
                return first;
            };
            // A vertex holds one colour, so the row is shared with the band below only when both
            // have the same; otherwise it is put again at the same place.
            uint32_t a = i > lo && bands[i] == bands[i - 1] ? below : row(i), b = row(i + 1);
            for (int j = 0; j < sides; ++j) {
                int k = (j + 1) % sides;
                uint32_t p = a + uint32_t(j), q = a + uint32_t(k), r = b + uint32_t(k),
                         t = b + uint32_t(j);
                if (flip) std::swap(q, t);
                Vec3 P = vertices[p].pos, Q = vertices[q].pos, R = vertices[r].pos,
                     T = vertices[t].pos;
                auto real = [](Vec3 u, Vec3 v) {
                    Vec3 n = Cross(u, v);
                    return Dot(n, n) > 1e-16f;
                };
                if (real(T - P, R - P)) Tri(p, t, r); // at tips one of the two has no area
                if (real(R - P, Q - P)) Tri(p, r, q);
            }
            below = b;
        }
        lo = hi;
    }
}

// Needs two rings or more, as a lid takes its outward direction from the neighbouring ring. The
// buffers keep their memory between calls, one set per thread, so they are cleared first.
void Mesh::Loft(std::span<const Ring> rings, int sides, bool capStart, bool capEnd) {
    static thread_local std::vector<Vec3> points;
    static thread_local std::vector<Color> bands;
    static thread_local std::vector<uint8_t> creases;
    static thread_local std::vector<float> folds;
    points.clear();
    bands.clear();
    creases.clear();
    folds.clear();
    // Columns go two out, two in, so sides should be a multiple of 4 for the folds to close
    // evenly. The last ring's pleat sets the shade: 0.1 darkens the inner columns by 0.3.
    if (rings.back().pleat > 0)
        for (int j = 0; j < sides; ++j)
            folds.push_back((j & 2) ? std::min(rings.back().pleat * 3, 0.6f) : 0);
    for (const Ring& r : rings) {
        bands.push_back(r.color ? r.color : color);
        creases.push_back(r.crease);
        for (int j = 0; j < sides; ++j) {
            float a = 2 * kPi * (float(j) + 0.5f) / float(sides), c = std::cos(a), s = std::sin(a);
            float k = (j & 2) ? 1 - r.pleat : 1;
            // Moves the point out to the superellipse. At 45 degrees with square = 1, power 8, k
            // is 1.30 and the point reaches 0.92 of both half axes, against 0.71 on an ellipse.
            if (r.square > 0)
                k *= std::pow(std::pow(std::abs(c), r.Power()) + std::pow(std::abs(s), r.Power()),
                              -1 / r.Power());
            points.push_back(r.c + (r.u * c + r.v * s) * k);
        }
    }
    Weave(points, sides, bands, creases, folds);
    for (bool end : {false, true})
        if (end ? capEnd : capStart) {
            const Ring& r = end ? rings.back() : rings.front();
            std::vector<Vec3> lid(end ? points.end() - sides : points.begin(),
                                  end ? points.end() : points.begin() + sides);
            Vec3 out = r.c - (end ? rings[rings.size() - 2] : rings[1]).c;
            if (Dot(Cross(lid[1] - lid[0], lid[2] - lid[0]), out) < 0)
                std::reverse(lid.begin(), lid.end());
            // Fan draws in the pen's colour, so the ring's own is lent to the pen and swapped back
            // after. The last ring starts no band; its colour shows on the end lid alone.
            std::swap(color, bands[end ? bands.size() - 1 : 0]);
            Fan(lid);
            std::swap(color, bands[end ? bands.size() - 1 : 0]);
        }
}

float Ring::Reach(float x) const {
    // Solves |x / u.x|^n + reach^n = 1: an ellipse with u.x = 0.5 reaches 0.8 at x = 0.3. The
    // limit of 0.995 keeps an x beyond the form just inside its edge, where the root still exists.
    const float n = Power(), q = std::min(std::abs(x / u.x), 0.995f);
    return n == 2 ? std::sqrt(1 - q * q) : std::pow(1 - std::pow(q, n), 1 / n);
}

Hull::Spot Hull::At(float x, float y, float lift, bool back) const {
    const float side = back ? -1.f : 1.f;
    const auto on = [&](const Ring& r) {
        const Vec3 reach = r.v * (r.Reach(x) * side);
        return Vec3{x, r.c.y + reach.y, r.c.z + reach.z};
    };
    // Goes up to the first pair of rings that reaches y. The last pair is the only other end, so
    // rings must hold at least two; heights outside the form are clamped to its lowest or highest
    // ring.
    for (size_t i = 1;; ++i) {
        const Ring &low = rings[i - 1], &high = rings[i];
        const bool isLast = i + 1 == rings.size();
        if (!isLast && y > high.c.y + std::abs(high.v.y)) continue; // all of it lies lower
        const Vec3 b = on(high);
        if (!isLast && y > b.y) continue;
        const Vec3 a = on(low);
        const float t = std::clamp((y - a.y) / std::max(b.y - a.y, 1e-5f), 0.f, 1.f);

        // The normal stands on the way round this height and on the way up between the rings.
        const Ring r{Blend(low.c, high.c, t), Blend(low.u, high.u, t), Blend(low.v, high.v, t), 0,
                     Blend(low.square, high.square, t)};
        const float q = std::min(std::abs(x / r.u.x), 0.995f), depth = std::max(r.Reach(x), 0.01f);
        // Slope of Reach at x: a unit circle at x = 0.6 has depth 0.8 and falls by 0.75.
        const float steep = std::pow(q / depth, r.Power() - 1) / r.u.x * (x < 0 ? 1.f : -1.f);
        const Vec3 round = Vec3{1, 0, 0} + r.v * (steep * side);
        const Vec3 up = high.c - low.c + (high.v - low.v) * (depth * side) +
                        (high.u - low.u) * (x < 0 ? -q : q);
        const Vec3 normal = Normalize(Cross(round, up) * side);
        return {Blend(a, b, t) + normal * lift, normal};
    }
}

void Mesh::Ball(Vec3 c, Vec3 r, int sides, int rows) {
    std::vector<Ring> rings;
    for (int i = 0; i <= rows; ++i) {
        // At the top sin can round to just below 0, which would turn the ring about. The end rings
        // are points, so no lids are needed.
        float a = kPi * float(i) / float(rows), s = std::max(std::sin(a), 0.f);
        rings.push_back(FlatRing(c + Vec3{0, -r.y * std::cos(a), 0}, r.x * s, r.z * s));
    }
    Loft(rings, sides);
}

// Two axes at right angles to a direction.
static std::array<Vec3, 2> Across(Vec3 d) {
    // Up serves as the helper axis until d comes within about 26 degrees of vertical, where the
    // cross product would shrink towards nothing.
    Vec3 side = std::abs(d.y) < 0.9f * Length(d) ? Vec3{0, 1, 0} : Vec3{0, 0, 1};
    Vec3 u = Normalize(Cross(side, d));
    return {u, Normalize(Cross(d, u))};
}

void Mesh::Rod(Vec3 a, Vec3 b, float ra, float rb, int sides, bool caps) {
    auto [u, v] = Across(b - a);
    Ring rings[2] = {{a, u * ra, v * ra}, {b, u * rb, v * rb}};
    Loft(rings, sides, caps, caps);
}

void Mesh::Tube(std::span<const Vec3> path, float r, int sides, float end, bool closed) {
    const size_t n = path.size();
    std::vector<Ring> rings;
    Vec3 u{0};
    for (size_t i = 0; i < n + closed; ++i) {
        const Vec3 before = path[closed ? (i + n - 1) % n
                                 : i    ? i - 1
                                        : 0],
                   after = path[closed ? (i + 1) % n : std::min(i + 1, n - 1)];
        const Vec3 d = Normalize(after - before);
        u = i ? Normalize(u - d * Dot(u, d))
              : Across(d)[0]; // carried along, so that bends do not twist it
        // Tapers by point count, not by length: the middle one of 5 points from 0.1 to 0.02 gets
        // 0.06.
        const float k = end < 0 ? r : Blend(r, end, float(i) / float(n - 1));
        rings.push_back({path[i % n], u * k, Cross(d, u) * k});
    }
    Loft(rings, sides, !closed, !closed);
}

void Mesh::Prism(std::span<const Vec2> o, float z0, float z1) {
    size_t n = o.size();
    float area = 0;
    for (size_t i = 0; i < n; ++i) area += o[i].x * o[(i + 1) % n].y - o[(i + 1) % n].x * o[i].y;
    std::vector<Vec2> p(o.begin(), o.end());
    if (area < 0)
        std::reverse(p.begin(), p.end()); // now counter-clockwise seen from +z, as numbers
    std::vector<Vec3> front, back;
    // The back runs the other way round so that it faces -z. This holds for z0 below z1; the other
    // way about, the whole prism would face inwards.
    for (Vec2 q : p) front.push_back({q.x, q.y, z1}), back.insert(back.begin(), Vec3{q.x, q.y, z0});
    Fan(front);
    Fan(back);
    for (size_t i = 0; i < n; ++i) {
        Vec2 a = p[i], b = p[(i + 1) % n];
        Quad({a.x, a.y, z0}, {b.x, b.y, z0}, {b.x, b.y, z1}, {a.x, a.y, z1});
    }
}

// A pen set to one list puts everything there that the other mesh shows at that distance.
static void TakeLists(Mesh& to, const Mesh& from, uint32_t first, bool flip) {
    for (int k : {Mesh::Near, Mesh::Both, Mesh::Far}) {
        if (to.lod != Mesh::Both && k != Mesh::Both && k != to.lod) continue;
        auto& list = to.lists[to.lod == Mesh::Both ? k : to.lod];
        const auto& source = from.lists[k];
        const size_t at = list.size();
        list.resize(at + source.size());
        // Indices move up by the count of vertices the target had before. A mirrored 4, 5, 6 with
        // first = 100 ends as 104, 106, 105.
        for (size_t i = 0; i < source.size(); ++i) list[at + i] = first + source[i];
        if (flip)
            for (size_t i = at; i + 2 < list.size(); i += 3) std::swap(list[i + 1], list[i + 2]);
    }
}

void Mesh::Add(const Mesh& other) { Add(other, frame); }

void Mesh::Add(const Mesh& other, const Mat4& at) {
    const Vec3 x = at[0].Xyz(), y = at[1].Xyz(), z = at[2].Xyz();
    // Stretched by 2 along x, a normal (1, 1, 0) has to lean like (1, 2, 0), not (2, 1, 0), and
    // the cofactors give that without an inverse. A mirror image turns them inwards, which side
    // undoes.
    const Vec3 cx = Cross(y, z), cy = Cross(z, x), cz = Cross(x, y); // normals go by the cofactors
    const float side = Dot(x, cx) < 0 ? -1.f : 1.f;
    const uint32_t first = uint32_t(vertices.size());
    vertices.resize(first + other.vertices.size());
    for (size_t i = 0; i < other.vertices.size(); ++i) {
        Vertex& v = vertices[first + i];
        v = other.vertices[i];
        v.pos = Apply(at, v.pos);
        const Vec3 n = (cx * v.normal.x + cy * v.normal.y + cz * v.normal.z) * side;
        const float len = Length(n);
        if (len > 0) v.normal = n / len;
    }
    TakeLists(*this, other, first, side < 0);
}

Bounds ExtentOf(const Mesh& mesh, const Mat4& at) {
    Bounds box{Vec3{1e9f}, Vec3{-1e9f}};
    for (const Vertex& v : mesh.vertices) {
        const Vec3 point = Apply(at, v.pos);
        box = Joined(box, {point, point});
    }
    return box;
}

} // namespace art
