/*
 * Works out the points and windings of ready-made shapes and hands them to a mesh as rings, tubes,
 * quads, fans or balls. Shapes take the colour the mesh's pen holds, except that Eyes, Words,
 * Hollow and Skinning::Draw also set it. Button rests on Lathe and Star on Plate; Hollow fills a
 * Skinning with points, lets it draw the walls, then adds the floor.
 */
#include "art/shapes/Forms.h"

namespace art {

// A Catmull-Rom curve: the stretch from b to c is shaped by the points on either side, a and d. An
// open curve repeats its end points as neighbours, a closed one wraps. Four points at 5 steps give
// 3 * 5 + 1 = 16 points open, 20 closed.
std::vector<Vec3> Bent(std::span<const Vec3> p, int steps, bool closed) {
    std::vector<Vec3> out;
    const int n = int(p.size());
    auto at = [&](int i) {
        return closed ? p[size_t((i + n) % n)] : p[size_t(std::clamp(i, 0, n - 1))];
    };
    for (int i = 0; i < (closed ? n : n - 1); ++i)
        for (int s = 0; s < steps; ++s) {
            const Vec3 a = at(i - 1), b = at(i), c = at(i + 1), d = at(i + 2);
            const float t = float(s) / float(steps);
            out.push_back(((b * 2.f) + (c - a) * t + (a * 2.f - b * 5.f + c * 4.f - d) * (t * t) +
                           (b * 3.f - a - c * 3.f + d) * (t * t * t)) *
                          0.5f);
        }
    if (!closed) out.push_back(p.back());
    return out;
}

void Lathe(Mesh& m, std::initializer_list<Vec2> profile, int sides) {
    const std::vector<Vec2> p(profile);
    std::vector<Ring> rings;
    for (size_t i = 0; i < p.size(); ++i) {
        Ring r = FlatRing({0, p[i].y, 0}, p[i].x, p[i].x);
        // Turns sharper than about 44 degrees, whose cosine is 0.72, get a crease. The first and
        // last ring have no turn to measure.
        if (i && i + 1 < p.size())
            r.crease = Dot(Normalize(p[i] - p[i - 1]), Normalize(p[i + 1] - p[i])) < 0.72f;
        rings.push_back(r);
    }
    m.Loft(rings, sides, p.front().x > 0, p.back().x > 0);
}

void Hoop(Mesh& m, float radius, float thick, int steps, int sides, float from, float to) {
    const bool closed = to - from >= 360;
    std::vector<Vec3> path;
    // An open arc needs a point at both ends; on a full turn the last would fall on the first.
    for (int i = 0; i < steps + !closed; ++i) {
        const float a = Rad(from + (to - from) * float(i) / float(steps));
        path.push_back({radius * std::sin(a), 0, radius * std::cos(a)});
    }
    m.Tube(path, thick, sides, -1, closed);
}

void Sheet(Mesh& m, float x, float y, float wide, float high, float z) {
    m.Quad({x, y, z}, {x + wide, y, z}, {x + wide, y + high, z}, {x, y + high, z});
}

void Beam(Mesh& m, Vec3 a, Vec3 b, float wide, float high, Vec3 up) {
    // up must not run along the bar, or the cross product vanishes and leaves no sideways
    // direction: an upright bar needs another up than the default.
    const Vec3 z = Normalize(b - a), x = Normalize(Cross(up, z)), y = Cross(z, x);
    Local at(m, Mat4{Vec4{x, 0}, Vec4{y, 0}, Vec4{z, 0}, Vec4{a, 1}});
    m.Box({-wide / 2, -high / 2, 0}, {wide / 2, high / 2, Length(b - a)});
}

void Plate(Mesh& m, std::span<const Vec2> outline, float low, float high, float bevel) {
    const int n = int(outline.size());
    Vec2 heart{0};
    float area = 0;
    for (int i = 0; i < n; ++i) {
        const Vec2 a = outline[size_t(i)], b = outline[size_t((i + 1) % n)];
        heart += a / float(n);
        // Twice the signed area. Its sign tells which way the outline runs, and point reads a
        // negative one backwards, so both directions give the same winding.
        area += a.x * b.y - b.x * a.y;
    }
    auto point = [&](int i, float y, float in) {
        const Vec2 p = outline[size_t(area < 0 ? n - 1 - i % n : i % n)], d = p - heart;
        // Moves p towards the heart, but never past it: at a distance of 10, an in of 2 takes a
        // fifth of the way; at a distance of 1, all of it.
        const Vec2 q = p - d * (in / std::max(Length(d), in));
        return Vec3{q.x, y, q.y};
    };
    const float ys[] = {low, low + bevel, high - bevel, high};
    // With a bevel the bands are slanted, upright, slanted; without one only the middle band is
    // left, from low to high.
    for (int band = bevel > 0 ? 0 : 1; band < (bevel > 0 ? 3 : 2); ++band) {
        const float in0 = band == 0 ? bevel : 0, in1 = band == 2 ? bevel : 0;
        for (int i = 0; i < n; ++i)
            m.Quad(point(i, ys[band], in0), point(i, ys[band + 1], in1),
                   point(i + 1, ys[band + 1], in1), point(i + 1, ys[band], in0));
    }
    for (bool top : {false, true})
        for (int i = 0; i < n; ++i) {
            const float y = top ? high : low;
            const Vec3 a = point(i, y, bevel), b = point(i + 1, y, bevel), c{heart.x, y, heart.y};
            const Vec3 t[] = {c, top ? b : a, top ? a : b};
            m.Fan(t);
        }
}

void Button(Mesh& m, Vec3 at, float radius, float high, int sides) {
    Local here(m, Move(at) * Tilt(90));
    Lathe(m, {{radius, 0}, {radius * 0.94f, high * 0.45f}, {radius * 0.5f, high * 0.9f}, {0, high}},
          sides);
}

void Star(Mesh& m, float outer, float inner, int points, float low, float high) {
    std::vector<Vec2> o;
    for (int i = 0; i < points * 2; ++i) {
        const float a = kPi * float(i) / float(points), r = i % 2 ? inner : outer;
        o.push_back({r * std::sin(a), r * std::cos(a)});
    }
    Plate(m, o, low, high);
}

void Eyes(Mesh& m, Vec3 c, float apart, float size, Color iris, Vec3 look) {
    for (float s : kSides) {
        const Vec3 e = c + Vec3{s * apart, 0, 0}, out = Normalize(look + Vec3{s * 0.18f, 0, 0});
        m.Ink(iris, Surface::Ink).Ball(e, Vec3{0.82f, 1, 0.6f} * size, 10, 7);
        // The glint shifts to -x on both eyes instead of being mirrored, as if one light made it.
        // The pen is left white.
        m.Ink(0xffffff, Surface::Ink)
            .Ball(e + out * size * 0.50f + Vec3{-0.24f, 0.36f, 0} * size,
                  Vec3{0.27f, 0.29f, 0.17f} * size, 6, 4);
    }
}

void Words(Node& n, std::string text, float height, Color ink, Color ground, const Mat4& at,
           float width) {
    if (width <= 0) { // Japanese letters are square, others half as wide
        float units = 0.7f;
        // Continuation bytes add nothing, so a letter counts once: two ASCII letters and a
        // three-byte one make 0.7 + 1.24 + 1.02 = 2.96 units.
        for (unsigned char c : text) units += c < 0x80 ? 0.62f : (c & 0xc0) == 0xc0 ? 1.02f : 0;
        width = height * units * 0.92f;
    }
    Local here(n.plain, at);
    n.plain.Ink(0xffffff, Surface::Ink);
    // The label finds its quad by index, and LabelSheet::Paint rewrites the uv of these four
    // vertices, so they must keep their places until then.
    const uint32_t first = uint32_t(n.plain.vertices.size());
    n.plain.Quad({-width / 2, 0, 0}, {width / 2, 0, 0}, {width / 2, height, 0},
                 {-width / 2, height, 0}, {0, 1, 1, 0});
    n.labels.push_back({std::move(text), ink, ground, width, height, first, 4});
}

void Along(Mesh& m, std::initializer_list<Slice> slices, int sides, float square) {
    std::vector<Ring> rings;
    for (const Slice& s : slices) {
        rings.push_back({{0, s.y, s.z}, {s.wide, 0, 0}, {0, s.high, 0}});
        rings.back().square = square;
    }
    m.Loft(rings, sides, true, true);
}

void Hollow(Mesh& m, std::initializer_list<Loop> loops, int sides, float thick, Color inside,
            Mesh* lining) {
    Skinning skin(int(loops.size()), sides, true);
    int r = 0;
    for (const Loop& l : loops) {
        Ring ring = FlatRing({0, l.y, l.z}, l.rx, l.rz, 0, l.square);
        for (int c = 0; c < sides; ++c) {
            // Half a step on, so that with 4 sides the corners lie on the diagonals and the flat
            // sides face the axes.
            const float a = 2 * kPi * (float(c) + 0.5f) / float(sides), x = std::cos(a),
                        z = std::sin(a), n = ring.Power();
            // Pushes the point out to the curve |x|^n + |z|^n = 1: with n = 4 on the diagonal the
            // sum is 0.5 and k is 1.19, so x grows from 0.71 to 0.84.
            const float k =
                l.square > 0 ? std::pow(std::pow(std::abs(x), n) + std::pow(std::abs(z), n), -1 / n)
                             : 1;
            skin.At(r, c) = ring.c + (ring.u * x + ring.v * z) * k;
        }
        ++r;
    }
    // Skinning::Draw changes the pen, so its state is kept for the floor and for the caller.
    const Color color = m.color;
    const Surface surface = m.surface;
    skin.Draw([&](int, int) { return Skinning::Cell{&m, color, surface, thick, inside, lining}; });
    std::vector<Vec3> low, pit; // the bottom, from below and from inside
    for (int c = 0; c < sides; ++c)
        low.push_back(skin.At(0, c)), pit.push_back(skin.At(0, c) + Vec3{0, thick, 0});
    // The first three corners tell which way the loop winds; one of the two lists is reversed so
    // that low looks down and pit up.
    if (Cross(low[1] - low[0], low[2] - low[0]).y > 0)
        std::reverse(low.begin(), low.end());
    else
        std::reverse(pit.begin(), pit.end());
    m.Ink(color, surface).Fan(low);
    (lining ? lining : &m)->Ink(inside, Surface::Satin).Fan(pit);
    m.Ink(color, surface);
}

void Skinning::Draw(const std::function<Cell(int, int)>& cell) {
    const int across = closed ? columns : columns - 1, down = rows - 1;
    auto corner = [&](int r, int c) { return At(r, c); };
    std::vector<Vec3> faces(size_t(down * across));
    Vec3 heart{0};
    for (const Vec3& p : points) heart += p / float(points.size());
    float turn = 0; // do the rows run one way round or the other?
    for (int r = 0; r < down; ++r)
        for (int c = 0; c < across; ++c) {
            // The cross product of the diagonals still gives a direction when two neighbouring
            // corners coincide. It grows with the cell's area, so larger cells weigh more in a
            // smoothed normal.
            const Vec3 n =
                Cross(corner(r + 1, c + 1) - corner(r, c), corner(r + 1, c) - corner(r, c + 1));
            faces[size_t(r * across + c)] = n;
            turn += Dot(n, (corner(r, c) + corner(r + 1, c + 1)) * 0.5f - heart);
        }
    // turn is positive when the faces mostly point away from the heart. One sign serves the whole
    // skin, so a dent is not turned inside out.
    const float out = turn < 0 ? -1.f : 1.f;
    auto face = [&](int r, int c) -> Vec3 {
        if (r < 0 || r >= down || (!closed && (c < 0 || c >= across))) return Vec3{0};
        return faces[size_t(r * across + (c + across) % across)] * out;
    };
    std::vector<Cell> cells;
    // Cells are asked for once each and before any drawing, so that an edge can look at neighbours
    // still to come.
    for (int r = 0; r < down; ++r)
        for (int c = 0; c < across; ++c) cells.push_back(cell(r, c));
    auto cellAt = [&](int r, int c) -> Cell {
        if (r < 0 || r >= down || (!closed && (c < 0 || c >= across))) return {};
        return cells[size_t(r * across + (c + across) % across)];
    };
    for (int r = 0; r < down; ++r)
        for (int c = 0; c < across; ++c) {
            const Cell k = cellAt(r, c);
            if (!k.to) continue;
            const Vec3 own = face(r, c);
            if (Dot(own, own) < 1e-14f) continue;
            auto normal =
                [&](int i,
                    int j) { // of a corner: of all cells around it that do not turn away sharply
                    Vec3 n{0};
                    for (int a : {i - 1, i})
                        for (int b : {j - 1, j}) {
                            // Holes and cells of other meshes count here too, which keeps the
                            // shading smooth across borders.
                            const Vec3 f = face(a, b);
                            if (Dot(f, f) > 1e-14f && Dot(Normalize(f), Normalize(own)) > 0.72f)
                                n += f;
                        }
                    return Normalize(n);
                };
            const int order[4][2] = {{r, c}, {r, c + 1}, {r + 1, c + 1}, {r + 1, c}};
            Vec3 p[4], n[4];
            for (int i = 0; i < 4; ++i)
                p[i] = corner(order[i][0], order[i][1]), n[i] = normal(order[i][0], order[i][1]);
            Mesh& m = *k.to;
            m.Ink(k.color, k.surface);
            auto quad = [&](Mesh& m, const Vec3* q, const Vec3* w, bool back) {
                uint32_t v[4];
                for (int i = 0; i < 4; ++i) v[i] = m.Put(q[i], back ? -w[i] : w[i], m.color);
                // Adding both triangles' directions judges the winding even when one of them has
                // collapsed. The back is wound against own, to match its negated normals.
                const bool flip =
                    (Dot(Cross(q[1] - q[0], q[2] - q[0]) + Cross(q[2] - q[0], q[3] - q[0]), own) <
                     0) != back;
                if (flip) std::swap(v[1], v[3]);
                auto real = [&](uint32_t a, uint32_t b, uint32_t d) {
                    const Vec3 x = Cross(m.vertices[b].pos - m.vertices[a].pos,
                                         m.vertices[d].pos - m.vertices[a].pos);
                    if (Dot(x, x) > 1e-16f) m.Tri(a, b, d);
                };
                real(v[0], v[1], v[2]);
                real(v[0], v[2], v[3]);
            };
            quad(m, p, n, false);
            if (k.thick <= 0) continue;
            Vec3 in[4];
            for (int i = 0; i < 4; ++i) in[i] = p[i] - n[i] * k.thick;
            quad((k.lining ? k.lining : &m)->Ink(k.inside, Surface::Satin), in, n, true);
            // In step with order: the side from corner i to the next borders on next[i]. Where two
            // meshes meet, each thick cell gets its own rim.
            const int next[4][2] = {{r - 1, c}, {r, c + 1}, {r + 1, c}, {r, c - 1}};
            for (int i = 0; i < 4; ++i)
                if (cellAt(next[i][0], next[i][1]).to != k.to) { // an edge
                    // Drawing the inside may have changed this mesh's pen.
                    m.Ink(k.color, k.surface);
                    const int j = (i + 1) % 4;
                    // away points from the cell's middle out over this side, and the rim is wound
                    // to face that way.
                    const Vec3 e[4] = {p[i], p[j], in[j], in[i]},
                               away = (p[i] + p[j]) * 0.5f - (p[0] + p[1] + p[2] + p[3]) * 0.25f;
                    if (Dot(Cross(e[1] - e[0], e[2] - e[0]), away) > 0)
                        m.Quad(e[0], e[1], e[2], e[3]);
                    else
                        m.Quad(e[3], e[2], e[1], e[0]);
                }
        }
}

} // namespace art
