/*
 * Cuts convex polygons along straight lines and builds the strips that run beside a line of
 * points. Cut takes one edge of the shape after another: Sides measures the corners against it and
 * Split parts them. BandsAlong offsets each stretch by SideOf and leaves out what OffBridges finds
 * below bridges. Cut needs both its polygons convex and counter-clockwise, since left of an edge
 * means inside.
 */
#include "art/town/ground/Polygon.h"

#include "art/town/ground/Lines.h"

namespace art::town {

namespace {

constexpr float kSmallest = 1e-4f; // square metres

float TurnOf(Vec2 a, Vec2 b, Vec2 c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

// How far each corner is to the left of the line from a to b.
struct Sides {
    float of[Poly::kMost];
    bool anyRight = false;
    Sides(const Poly& piece, Vec2 a, Vec2 b) {
        const float length = std::max(Length(b - a), 1e-6f);
        for (int i = 0; i < piece.n; ++i) {
            of[i] = TurnOf(a, b, piece.p[i]) / length;
            // Corners within 0.2 mm count as on the line, so polygons that share an edge cut no
            // slivers off each other.
            if (std::abs(of[i]) < 2e-4f) of[i] = 0;
            anyRight = anyRight || of[i] < 0;
        }
    }
};

// A corner on the line goes to both parts. An edge adds a crossing just where its ends lie
// strictly on opposite sides: with 3 m and -1 m it is 3/4 of the way along.
void Split(const Poly& piece, const Sides& sides, Poly& left, Poly& right) {
    for (int i = 0; i < piece.n; ++i) {
        const int next = (i + 1) % piece.n;
        const float side = sides.of[i], other = sides.of[next];
        if (side >= 0) left.Add(piece.p[i]);
        if (side <= 0) right.Add(piece.p[i]);
        if (side * other >= 0) continue;
        const Vec2 crossing = piece.p[i] + (piece.p[next] - piece.p[i]) * (side / (side - other));
        left.Add(crossing);
        right.Add(crossing);
    }
}

// A clockwise piece has a negative area and counts as nothing too.
bool IsAnything(const Poly& piece) { return piece.n > 2 && piece.Area() > kSmallest; }

// Shares of a stretch that lie on the ground.
std::vector<Vec2> OffBridges(Vec2 from, Vec2 to, const std::vector<Vec3>& bridges) {
    const float length = Length(to - from);
    const Vec2 way = (to - from) / length;
    std::vector<Vec2> open{{0, 1}};
    for (const Vec3 bridge : bridges) {
        const Vec2 off = Vec2{bridge.x, bridge.y} - from;
        const float along = Dot(off, way), aside = Length(off - way * along), half = bridge.z / 2;
        if (aside >= half) continue;
        const float reach = std::sqrt(half * half - aside * aside);
        open = Without(open, (along - reach) / length, (along + reach) / length);
    }
    return open;
}

} // namespace

Rect BoxOf(std::span<const Vec2> corners) {
    Rect box{1e9f, 1e9f, -1e9f, -1e9f};
    for (const Vec2 q : corners)
        box = {std::min(box.x0, q.x), std::min(box.z0, q.y), std::max(box.x1, q.x),
               std::max(box.z1, q.y)};
    return box;
}

Vec2 MiddleOf(std::span<const Vec2> corners) {
    Vec2 middle;
    for (const Vec2 q : corners) middle += q / float(corners.size());
    return middle;
}

Rect Poly::Box() const { return BoxOf({p, size_t(n)}); }
Vec2 Poly::Middle() const { return MiddleOf({p, size_t(n)}); }

// Positive when the corners go counter-clockwise; Oriented and IsAnything rely on the sign.
float Poly::Area() const {
    float area = 0;
    for (int i = 2; i < n; ++i) area += TurnOf(p[0], p[i - 1], p[i]) / 2;
    return area;
}

bool Poly::Holds(Vec2 at, float margin) const {
    for (int i = 0; i < n; ++i) {
        const Vec2 a = p[i], b = p[(i + 1) % n];
        // TurnOf is the distance from the edge times its length, so the margin is scaled by the
        // length instead of dividing.
        if (TurnOf(a, b, at) < -margin * std::max(Length(b - a), 1e-6f)) return false;
    }
    return true;
}

Poly PolyOf(std::initializer_list<Vec2> corners) {
    Poly poly;
    for (const Vec2 corner : corners) poly.Add(corner);
    return poly;
}

Poly RectPoly(Rect r) { return PolyOf({{r.x0, r.z0}, {r.x1, r.z0}, {r.x1, r.z1}, {r.x0, r.z1}}); }

// Keep corners within Poly::kMost, as Add ignores the ones after it.
Poly Disc(Vec2 middle, Vec2 radius, int corners) {
    Poly disc;
    for (int i = 0; i < corners; ++i) {
        const float angle = 2 * kPi * float(i) / float(corners);
        disc.Add({middle.x + radius.x * std::cos(angle), middle.y + radius.y * std::sin(angle)});
    }
    return disc;
}

Poly Oriented(Poly poly) {
    if (poly.Area() < 0) std::reverse(poly.p, poly.p + poly.n);
    return poly;
}

// What lies right of an edge goes to the rest, and what is left meets the next edge. A 4 m square
// cut by a 2 m one at its centre gives rests of 4, 3, 3 and 2 square metres and 4 inside.
Poly Cut(const Poly& piece, const Poly& shape, std::vector<Poly>& rest) {
    const size_t before = rest.size();
    Poly inside = piece;
    for (int edge = 0; edge < shape.n && inside.n; ++edge) {
        const Sides sides(inside, shape.p[edge], shape.p[(edge + 1) % shape.n]);
        if (!sides.anyRight) continue;
        Poly left, right;
        Split(inside, sides, left, right);
        if (IsAnything(right)) rest.push_back(right);
        inside = IsAnything(left) ? left : Poly{};
    }
    if (!inside.n) { // nothing inside after all: give the piece back uncut
        // The parts already split off have to go, or they would lie in the rest twice.
        rest.resize(before);
        rest.push_back(piece);
    }
    return inside;
}

std::vector<Band> BandsAlong(const std::vector<Vec3>& line, float from, float to,
                             const std::vector<Vec3>& bridges) {
    std::vector<Band> bands;
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const Vec2 a{line[i].x, line[i].z}, b{line[i + 1].x, line[i + 1].z};
        const Vec2 sideOfA = SideOf(line, i), sideOfB = SideOf(line, i + 1);
        // OffBridges divides by this length.
        if (Length(b - a) < 1e-3f) continue;
        for (const Vec2 open : OffBridges(a, b, bridges)) {
            if (open.y - open.x < 1e-4f) continue;
            const Vec2 p = a + (b - a) * open.x, q = a + (b - a) * open.y;
            // Blending the sides of both ends lets neighbouring bands share their edge at a bend.
            // With `from` below `to` the corners go clockwise as numbers, so a band needs Oriented
            // before Cut.
            const Vec2 sideOfP = sideOfA + (sideOfB - sideOfA) * open.x,
                       sideOfQ = sideOfA + (sideOfB - sideOfA) * open.y;
            bands.push_back({PolyOf({p + sideOfP * from, q + sideOfQ * from, q + sideOfQ * to,
                                     p + sideOfP * to}),
                             int(i)});
        }
    }
    return bands;
}

} // namespace art::town
