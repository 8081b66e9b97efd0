/*
 * Builds the meshes that a recipe can ask for by name. ShapeNamed hands back a function that reads
 * its measures from the call's numbers by position and its extras from the options, and adds
 * triangles to the mesh it is given. Cylinders, balls, domes and lathed bodies go through Revolve,
 * which turns a profile about the y axis, while sheet and slab share Plate, which cuts an outline
 * into triangles. Strip is not in that table and takes its measures directly.
 */
#include "art/shapes/Shape.h"

#include <array>
#include <map>

namespace art {

namespace {

using std::vector;

int Roundness(float r) {
    return r < 0.006f   ? 5
           : r < 0.014f ? 6
           : r < 0.032f ? 8
           : r < 0.05f  ? 12
           : r < 0.12f  ? 14
           : r < 0.6f   ? 16
                        : 20;
}
int SidesOf(const Call& c, float r, int most = 20) {
    constexpr float kLeast = 3, kMost = 200; // fewer enclose nothing
    const float sides = c.Get("sides", float(std::min(Roundness(r), most)));
    // Written this way round, the test also refuses NaN. The cap in most does not limit a number
    // that the recipe names.
    if (!(sides >= kLeast && sides <= kMost))
        throw std::runtime_error(c.verb + " has from 3 to 200 sides");
    return int(sides);
}

void Lid(Mesh& m, std::span<const Vec3> rim,
         bool up) { // a flat fan; the rim runs from +x towards +z
    const uint32_t first = uint32_t(m.vertices.size());
    for (Vec3 p : rim) m.Put(p, {0, up ? 1.f : -1.f, 0}, m.color);
    for (uint32_t j = 2; j < rim.size(); ++j) m.Tri(first, first + j - !up, first + j - up);
}

// Turns a profile (radius, height) round the y axis. Sharp corners of the profile stay sharp unless
// told to be smooth.
void Revolve(Mesh& m, const vector<Vec2>& profile, const Call& c, bool smooth = false,
             bool open = false) {
    float widest = 0, rising = 0;
    for (size_t i = 0; i < profile.size(); ++i) {
        const float a = profile[i ? i - 1 : 0].x, b = profile[i].x;
        widest = std::max(widest, b);
        // Adds the volume of a slice times three over pi: a cylinder of radius 1 and height 2
        // gives 6 when listed upwards and -6 when listed downwards.
        rising += (a * a + a * b + b * b) *
                  (profile[i].y - profile[i ? i - 1 : 0].y); // its sign tells the outside
    }
    // Lobes need points on crests and in valleys: 5 lobes get 20 sides and 8 get 16, unless the
    // recipe names sides.
    const int lobes = std::clamp(int(c.Get("lobes", 0)), 0, 50),
              sides = lobes && !c.Has("sides") ? lobes * (lobes < 7 ? 4 : 2) : SidesOf(c, widest);
    const float depth = c.Get("lobes", 0.2f, 1), square = c.Get("square", 0),
                power = 2 + 6 * square, twist = Rad(c.Get("twist", 0));
    smooth = smooth || c.Has("smooth");
    vector<Vec3> points;
    vector<uint8_t> creases(profile.size(), 0);
    for (size_t i = 0; i < profile.size(); ++i) {
        for (int j = 0; j < sides; ++j) {
            // Half a step of offset lays four sides along the axes, with corners at 45 degrees.
            // Lobes go without it: at two points a lobe it would miss crests and valleys alike.
            const float a = 2 * kPi * (float(j) + (lobes ? 0.f : 0.5f)) / float(sides);
            float r = profile[i].x;
            // Square 1 gives power 8: on the axes r stays as it is, at 45 degrees it grows to
            // about 1.3 r.
            if (square > 0)
                r *= std::pow(std::pow(std::abs(std::cos(a)), power) +
                                  std::pow(std::abs(std::sin(a)), power),
                              -1 / power);
            if (lobes) r *= 1 - depth * (0.5f - 0.5f * std::cos(a * float(lobes)));
            // The twist goes by the number of the profile point, not by its height. A profile
            // needs two points, or this divides by zero.
            const float t = a + twist * float(i) / float(profile.size() - 1);
            points.push_back({r * std::cos(t), profile[i].y, r * std::sin(t)});
        }
        if (smooth || !i || i + 1 == profile.size()) continue;
        const Vec2 a = profile[i] - profile[i - 1], b = profile[i + 1] - profile[i];
        creases[i] = Dot(a, b) < 0.78f * Length(a) * Length(b); // more than about 39 degrees
    }
    const bool down = rising < -1e-12f;
    m.Weave(points, sides, vector<Color>(profile.size(), m.color), creases, {}, down ? -1 : 1);
    if (open || c.Has("open")) return;
    const std::span<const Vec3> all(points);
    // An end that lies on the axis is closed already and gets no lid. In a profile listed
    // downwards the first ring is the top, so its lid faces up, and that is the one nobase leaves
    // out.
    if (profile.front().x > widest * 0.02f && !c.Has("nobase"))
        Lid(m, all.first(size_t(sides)), down);
    if (profile.back().x > widest * 0.02f) Lid(m, all.last(size_t(sides)), !down);
}

void Cylinder(Mesh& m, const Call& c) { // cyl radius height [top radius]; round edge
    const float r = c.Arg(0), h = c.Arg(1), top = c.Arg(2, r),
                e = std::min({c.Get("round", 0), h / 2, std::max(r, top)});
    if (e <= 0) return Revolve(m, {{r, 0}, {top, h}}, c);
    // A rounded edge is three points on a quarter circle, the middle one about .3 e in from both
    // faces. At h = 2 e the two curves meet at one height, so one of the meeting points is
    // dropped.
    vector<Vec2> p{{std::max(r - e, 0.f), 0},      {r - e * 0.3f, e * 0.3f},   {r, e}, {top, h - e},
                   {top - e * 0.3f, h - e * 0.3f}, {std::max(top - e, 0.f), h}};
    if (h <= 2.01f * e) p.erase(p.begin() + 3);
    Revolve(m, p, c, true);
}

template <class V> vector<V> Points(const Call& c, size_t first, size_t least) {
    vector<V> p(c.numbers.size() > first ? (c.numbers.size() - first) / V::kSize : 0);
    // The numbers after first must fill whole points: for a tube, 7 are a radius and two points,
    // while 8 fail instead of losing one.
    if (p.size() < least || first + p.size() * V::kSize != c.numbers.size())
        throw std::runtime_error(c.verb + " has too few or odd numbers");
    for (size_t i = 0; i < p.size(); ++i)
        for (size_t k = 0; k < V::kSize; ++k) p[i][k] = c.numbers[first + i * V::kSize + k];
    return p;
}

void Lathe(Mesh& m, const Call& c) {
    Revolve(m, Points<Vec2>(c, 0, 2), c);
} // lathe radius height, radius height ...

void Ball(Mesh& m, const Call& c) { // ball radius [height radius, depth radius], about its middle
    const float r = c.Arg(0), ry = c.Arg(1, r), rz = c.Arg(2, r);
    const int sides = SidesOf(c, std::max({r, ry, rz}), 14), rows = sides <= 6    ? 3
                                                                    : sides <= 8  ? 4
                                                                    : sides <= 12 ? 6
                                                                                  : 8;
    vector<Vec2> p;
    for (int i = 0; i <= rows; ++i)
        p.push_back({r * std::max(std::sin(kPi * float(i) / float(rows)), 0.f),
                     -ry * std::cos(kPi * float(i) / float(rows))});
    // Revolve would choose the sides from r alone, so the count for the largest radius goes along
    // as an option. With lobes it is left out, because it would override the count that they need.
    Call round = c;
    if (!c.Has("lobes")) round.options.push_back({"sides", {float(sides)}});
    Revolve(m, p, round, true);
    // Revolve made a body of depth r, which is stretched here; normals take the inverse factor to
    // stay at right angles to the surface. The loop covers the whole mesh, so m must hold nothing
    // else, and r must not be 0.
    for (Vertex& v : m.vertices)
        v.pos.z *= rz / r, v.normal = Normalize(Vec3{v.normal.x, v.normal.y, v.normal.z * r / rz});
}

void Dome(Mesh& m, const Call& c) { // dome radius height: half a ball; closed below only with base
    const float r = c.Arg(0), h = c.Arg(1);
    const int rows = r < 0.02f ? 2 : r < 0.1f ? 3 : 4;
    vector<Vec2> p;
    for (int i = 0; i <= rows; ++i)
        p.push_back({i < rows ? r * std::cos(kPi / 2 * float(i) / float(rows)) : 0,
                     h * std::sin(kPi / 2 * float(i) / float(rows))});
    Revolve(m, p, c, true, !c.Has("base"));
}

void Hoop(Mesh& m,
          const Call& c) { // ring radius thickness; arc from to: lies flat, about its middle
    const float r = c.Arg(0), t = c.Arg(1), from = c.Get("arc", 0), to = c.Get("arc", 360, 1),
                part = std::abs(to - from) / 360;
    const int steps = std::max(3, int(float(Roundness(r)) * part + 0.5f));
    vector<Ring> rings;
    for (int i = 0; i <= steps; ++i) {
        const float a = Rad(Blend(from, to, float(i) / float(steps)));
        const Vec3 out{std::cos(a), 0, std::sin(a)};
        rings.push_back({out * r, out * t, {0, t, 0}});
    }
    m.Loft(rings, SidesOf(c, t, 8), part < 0.99f, part < 0.99f);
}

void Box(Mesh& m, const Call& c) { // box width height depth; round edge
    const Vec3 lo{-c.Arg(0) / 2, 0, -c.Arg(2) / 2}, hi{-lo.x, c.Arg(1), -lo.z};
    if (c.Has("round"))
        m.RoundBox(lo, hi, c.Get("round", 0));
    else
        m.Box(lo, hi);
}

template <class V>
vector<V> Curve(const vector<V>& p, bool closed) { // Catmull-Rom, three steps a span
    const int n = int(p.size());
    auto at = [&](int i) {
        return closed ? p[size_t((i + n) % n)] : p[size_t(std::clamp(i, 0, n - 1))];
    };
    vector<V> out;
    for (int i = 0; i + !closed < n; ++i)
        for (float t : {0.f, 1 / 3.f, 2 / 3.f})
            out.push_back((at(i) * 2.f + (at(i + 1) - at(i - 1)) * t +
                           (at(i - 1) * 2.f - at(i) * 5.f + at(i + 1) * 4.f - at(i + 2)) * (t * t) +
                           (at(i) * 3.f - at(i - 1) - at(i + 1) * 3.f + at(i + 2)) * (t * t * t)) *
                          0.5f);
    // A span leaves out its end, with which the next one begins, so an open curve still lacks its
    // last point: 4 points give 10, or 12 when closed.
    if (!closed) out.push_back(p.back());
    return out;
}

void Tube(Mesh& m, const Call& c) { // tube radius x y z x y z ...; taper radius, sharp
    const auto p = Points<Vec3>(c, 1, 2);
    const int sides = SidesOf(c, c.Arg(0), 8);
    if (c.Has("sharp"))
        for (size_t i = 1; i < p.size(); ++i)
            m.Rod(p[i - 1], p[i], c.Arg(0), c.Arg(0), sides, false);
    else
        m.Tube(p.size() > 2 ? Curve(p, false) : p, c.Arg(0), sides, c.Get("taper", -1));
}

vector<std::array<uint32_t, 3>>
Triangulated(const vector<Vec2>& p) { // cuts ears off a counter-clockwise outline
    vector<std::array<uint32_t, 3>> out;
    vector<uint32_t> left(p.size());
    for (uint32_t i = 0; i < left.size(); ++i) left[i] = i;
    auto area = [&](uint32_t a, uint32_t b, uint32_t c) {
        return (p[b].x - p[a].x) * (p[c].y - p[a].y) - (p[c].x - p[a].x) * (p[b].y - p[a].y);
    };
    // The count in idle starts again after a cut. When it reaches the number of corners left the
    // loop gives up, so an outline that crosses itself cannot keep it running for ever.
    for (size_t i = 0, idle = 0; left.size() > 2 && idle < left.size(); ++i, ++idle) {
        const size_t n = left.size();
        const uint32_t a = left[(i + n - 1) % n], b = left[i % n], c = left[(i + 1) % n];
        bool ear = area(a, b, c) > 0;
        for (uint32_t q : left)
            ear = ear && (q == a || q == b || q == c || area(a, b, q) < 0 || area(b, c, q) < 0 ||
                          area(c, a, q) < 0);
        if (!ear) continue;
        out.push_back({a, b, c});
        // Stepping back makes the next try start with the corner that moved into the gap; at 0 the
        // index wraps, and ++i brings it back.
        left.erase(left.begin() + long(i-- % n));
        idle = 0;
    }
    return out;
}

// An outline with a thickness: sheet stands upright (x y), slab lies (x z).
void Plate(Mesh& m, const Call& c, bool upright) {
    auto p = Points<Vec2>(c, 1, 3);
    const bool smooth = c.Has("smooth"), base = !c.Has("nobase");
    if (smooth) p = Curve(p, true);
    const uint32_t n = uint32_t(p.size());
    float area = 0;
    for (uint32_t i = 0; i < n; ++i) area += p[i].x * p[(i + 1) % n].y - p[(i + 1) % n].x * p[i].y;
    // The cutting, the walls and their normals count on a counter-clockwise outline; with this a
    // recipe may list it either way round.
    if (area < 0) std::reverse(p.begin(), p.end());
    const float d = c.Arg(0), z0 = upright ? -d / 2 : 0, z1 = z0 + d;
    Mesh flat;
    flat.Ink(m.color, m.surface);
    for (Vec2 q : p) flat.Put({q.x, q.y, z1}, {0, 0, 1}, m.color);
    if (base)
        for (Vec2 q : p) flat.Put({q.x, q.y, z0}, {0, 0, -1}, m.color);
    // Front corners are 0 to n - 1 and back ones n to 2 n - 1, so n + a lies behind a. The back
    // triangles run the other way round to face -z.
    for (auto [a, b, e] : Triangulated(p)) {
        flat.Tri(a, b, e);
        if (base) flat.Tri(n + a, n + e, n + b);
    }
    if (d > 0)
        for (uint32_t i = 0; i < n; ++i) {
            const uint32_t k = (i + 1) % n, first = uint32_t(flat.vertices.size());
            flat.Quad({p[i].x, p[i].y, z0}, {p[k].x, p[k].y, z0}, {p[k].x, p[k].y, z1},
                      {p[i].x, p[i].y, z1});
            if (smooth)
                for (uint32_t corner = 0; corner < 4; ++corner) {
                    const uint32_t at = corner == 0 || corner == 3 ? i : k;
                    // The neighbours on both sides give the direction of the outline, and a
                    // right-angled turn of it points outwards. Walls that meet at a corner thus
                    // get the same normal there and look like one curve.
                    const Vec2 way = p[(at + 1) % n] - p[(at + n - 1) % n];
                    flat.vertices[first + corner].normal = Normalize(Vec3{way.y, -way.x, 0});
                }
        }
    // Swaps y and z, so that the outline lies flat and its thickness rises from 0 to d.
    const Mat4 lying{Vec4{1, 0, 0, 0}, Vec4{0, 0, 1, 0}, Vec4{0, 1, 0, 0}, Vec4{0, 0, 0, 1}};
    m.Add(flat, upright ? Mat4{} : lying);
}

void Cloth(Mesh& m, const Call& c) { // cloth width height [folds depth]: hangs upright, two-sided
    const float w = c.Arg(0), h = c.Arg(1), folds = c.Arg(2, 0), deep = c.Arg(3, 0);
    const int n = std::max(1, int(folds * 4));
    for (float side : {1.f, -1.f})
        for (int i = 0; i < n; ++i) {
            auto at = [&](int k, float y) {
                const float t = float(k) / float(n);
                return Vec3{w * (t - 0.5f), y,
                            deep * std::sin(2 * kPi * folds * t) + side * 0.0005f};
            };
            // The back runs from b to a so that it faces the other way. The shift of .0005 to
            // either side keeps the two faces from lying in one plane.
            const int a = side > 0 ? i : i + 1, b = side > 0 ? i + 1 : i;
            m.Quad(at(a, 0), at(b, 0), at(b, h), at(a, h));
            for (Vertex& v : std::span(m.vertices).last(4))
                v.normal = Normalize(Vec3{-2 * kPi * folds / w * deep *
                                              std::cos(2 * kPi * folds * (v.pos.x / w + 0.5f)),
                                          0, 1}) *
                           side;
        }
}

} // namespace

Shape ShapeNamed(std::string_view name) {
    static const std::map<std::string_view, Shape> kAll = {
        {"box", Box},
        {"cyl", Cylinder},
        {"lathe", Lathe},
        {"ball", Ball},
        {"dome", Dome},
        {"ring", Hoop},
        {"tube", Tube},
        {"cloth", Cloth},
        {"disc",
         [](Mesh& m, const Call& c) {
             // A profile at one height encloses no volume, so Revolve takes it as listed upwards;
             // running from the rim inwards it then faces up.
             Revolve(m, {{c.Arg(0), 0}, {0, 0}}, c, true, true);
         }}, // disc radius: only an upper face
        {"sheet", [](Mesh& m, const Call& c) { Plate(m, c, true); }},
        {"slab", [](Mesh& m, const Call& c) { Plate(m, c, false); }}};
    auto it = kAll.find(name);
    return it == kAll.end() ? nullptr : it->second;
}

void Strip(Mesh& m, float w, float h, float bend) {
    // The angle in radians is w / bend: a width of 1 on a radius of .5 makes 2, which takes 8
    // strips. Below, x is a length along the arc, so bending keeps the width.
    const int n = bend > 0 ? std::max(2, int(w / bend * 4)) : 1;
    for (int i = 0; i < n; ++i) {
        auto at = [&](float t, float y) {
            const float x = (t - 0.5f) * w, a = bend > 0 ? x / bend : 0;
            return bend > 0 ? Vec3{bend * std::sin(a), y, -bend * std::cos(a)} : Vec3{x, y, 0};
        };
        const float a = float(i) / float(n), b = float(i + 1) / float(n);
        // Going from b back to a turns the face to -z, the outside of the bend.
        m.Quad(at(b, 0), at(a, 0), at(a, h), at(b, h), {a, 1, b, 0});
    }
}

} // namespace art
