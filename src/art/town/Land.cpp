/*
 * Turns the town's plan into ground: heights, colours, meshes to look at and to walk on, and
 * answers about a spot. The constructor gathers convex polygons into two lists, forms that set the
 * height and paints that set the colour, sorts the paints by rank and files both lists by grid
 * cell. In both, what comes first wins where things overlap, so ranks and the order of the calls
 * decide what lies on top. Draw cuts a cell by its forms, then the pieces by its paints; the
 * lookups walk the same bins.
 */
#include "art/town/Land.h"

#include "art/town/Masonry.h"
#include "art/town/Soils.h"

#include "art/shapes/Chance.h"
#include "art/shapes/Palette.h"

namespace art::town {

namespace {

// How far a pavement stands above its carriageway, in metres; Roads passes it on as the lift of a
// form.
constexpr float kKerb = 0.08f;

// Twice the signed area of the triangle: positive when a, b, c run counter-clockwise as numbers,
// so that c lies on the inner side of the edge from a to b. Divided by the length of that edge it
// is c's distance from it.
float TurnOf(Vec2 a, Vec2 b, Vec2 c) {
    return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x);
}

Poly RectPoly(Rect r) {
    Poly p;
    for (Vec2 q : {Vec2{r.x0, r.z0}, {r.x1, r.z0}, {r.x1, r.z1}, {r.x0, r.z1}}) p.Add(q);
    return p;
}
// Cut and Holds take the positive side of an edge for the inside, so a polygon that runs the other
// way has to be reversed before it is stored.
void Orient(Poly& p) { // counter-clockwise, as numbers
    if (p.Area() < 0) std::reverse(p.p, p.p + p.n);
}
// The polygon must be convex and counter-clockwise. Points on an edge count as inside; a positive
// margin in metres also lets in points that far outside, which is why it is scaled by the edge's
// length.
bool Holds(const Poly& s, Vec2 q, float margin = 0) {
    for (int i = 0; i < s.n; ++i) {
        const Vec2 a = s.p[i], b = s.p[(i + 1) % s.n];
        if (TurnOf(a, b, q) < -margin * std::max(Length(b - a), 1e-6f)) return false;
    }
    return true;
}

// Cuts a piece along a convex shape: returns the part inside, adds the others to `rest`.
Poly Cut(Poly piece, const Poly& shape, std::vector<Poly>& rest) {
    // Marks where this call's leftovers begin, so that they can be taken back if the piece turns
    // out to lie outside.
    const size_t before = rest.size();
    const Poly whole = piece;
    for (int e = 0; e < shape.n && piece.n; ++e) {
        const Vec2 a = shape.p[e], b = shape.p[(e + 1) % shape.n];
        const float len = std::max(Length(b - a), 1e-6f);
        Poly in, out;
        // Holds a distance for every corner of the piece, so a piece may not have more than 20.
        float side[20];
        bool any = false;
        for (int i = 0; i < piece.n; ++i) {
            side[i] = TurnOf(a, b, piece.p[i]) / len;
            // A corner within 0.2 mm of the edge counts as on it. Polygons that share an edge thus
            // do not shave slivers off each other.
            if (std::abs(side[i]) < 2e-4f) side[i] = 0;
            any = any || side[i] < 0;
        }
        // No corner lies beyond this edge, so it cuts nothing off.
        if (!any) continue;
        for (int i = 0; i < piece.n; ++i) {
            const int j = (i + 1) % piece.n;
            if (side[i] >= 0) in.Add(piece.p[i]);
            if (side[i] <= 0) out.Add(piece.p[i]);
            // The edge is crossed between two corners, and the new corner goes to both parts so
            // that they still fit together. With distances 3 and -1 it lies 3 / 4 of the way from
            // the first to the second.
            if (side[i] * side[j] < 0) {
                const Vec2 q =
                    piece.p[i] + (piece.p[j] - piece.p[i]) * (side[i] / (side[i] - side[j]));
                in.Add(q);
                out.Add(q);
            }
        }
        // Parts of 1 cm² or less are dropped. If the inner part is that small the piece becomes
        // empty, which ends the loop.
        if (out.n > 2 && out.Area() > 1e-4f) rest.push_back(out);
        piece = in.n > 2 && in.Area() > 1e-4f ? in : Poly{};
    }
    // The boxes tested by the callers can overlap where the shapes do not, and by then some edges
    // may already have sliced the piece.
    if (!piece.n) { // nothing inside after all: give the piece back uncut
        rest.resize(before);
        rest.push_back(whole);
    }
    return piece;
}

// An ellipse when the two radii differ. The angle grows, so the corners already run
// counter-clockwise.
Poly Disc(Vec2 middle, Vec2 radius, int corners) {
    Poly p;
    for (int i = 0; i < corners; ++i) {
        const float a = 2 * kPi * float(i) / float(corners);
        p.Add({middle.x + radius.x * std::cos(a), middle.y + radius.y * std::sin(a)});
    }
    return p;
}

// What ground of this colour is made of.
Surface SoilOf(Color color) {
    // The material is read from the colour, so a new tint can also change the surface. 0xa4d977 is
    // green enough for a lawn; 0xb7b3ae is a dark grey with r - b = 9 and becomes asphalt;
    // 0xf0dfc4 has r - b = 44 and becomes paving; 0xdfb386 with 89 becomes sand.
    const int r = color >> 16 & 255, g = color >> 8 & 255, b = color & 255;
    if (g > r + 12 && g > b + 40) return kLawn;
    if (r < g || g < b || r - g > 46) return Surface::Matt;
    if (r - b < 16) return r < 0xc8 ? kAsphalt : Surface::Matt;
    if (r < 0xc8) return Surface::Matt;
    return r - b < 47 ? kPaving : r - b < 100 ? kSand : Surface::Matt;
}

// The two sines add up to -2..2, which the factor and the offset bring to 0..1. The value depends
// on the place alone, so neighbouring cells agree along their common edge.
float Wave(float x, float z) { // large soft patches, 0..1
    return 0.5f + 0.25f * (std::sin(x * 0.031f + 1.3f * std::sin(z * 0.017f)) +
                           std::sin(z * 0.043f + 1.7f * std::sin(x * 0.023f + 2)));
}

} // namespace

Rect Poly::Box() const {
    Rect r{1e9f, 1e9f, -1e9f, -1e9f};
    for (int i = 0; i < n; ++i)
        r = {std::min(r.x0, p[i].x), std::min(r.z0, p[i].y), std::max(r.x1, p[i].x),
             std::max(r.z1, p[i].y)};
    return r;
}
// A signed sum over a fan from the first corner; a negative result means clockwise, which Orient
// relies on.
float Poly::Area() const {
    float a = 0;
    for (int i = 2; i < n; ++i) a += TurnOf(p[0], p[i - 1], p[i]) / 2;
    return a;
}
// The mean of the corners. In a convex polygon it lies inside, so Draw can use it to tell which
// side of an edge is outside.
Vec2 Poly::Middle() const {
    Vec2 m;
    for (int i = 0; i < n; ++i) m = m + p[i] / float(n);
    return m;
}

// The order of these calls is the priority of the forms: where two overlap, the one added first
// sets the height.
void Land::AddForm(Poly p, Rule rule, int index, int segment, float lift) {
    Orient(p);
    forms_.push_back({p, p.Box(), rule, index, segment, lift});
}
// `path` is the index of the road whose trodden edge this is. A negative one means plain colour.
void Land::AddPaint(Poly p, Color c, int rank, int path) {
    Orient(p);
    paints_.push_back({p, p.Box(), c, rank, path});
}
void Land::PaintRect(Rect r, Color c, int rank) { AddPaint(RectPoly(r), c, rank); }

Vec2 SideOf(const std::vector<Vec3>& line, size_t i) {
    Vec2 d[2];
    int n = 0;
    // At the first point i - 1 wraps round to a huge number, and at the last point i is too large;
    // the test below drops both, so ends take the direction of their single segment.
    for (size_t k : {i - 1, i})
        if (k < line.size() - 1) {
            const Vec2 e{line[k + 1].x - line[k].x, line[k + 1].z - line[k].z};
            if (Length(e) > 1e-3f) d[n++] = e / Length(e);
        }
    if (!n) return Vec2{1, 0};
    Vec2 m = n == 2 ? d[0] + d[1] : d[0];
    m = m / std::max(Length(m), 1e-3f);
    // Lengthens the sideways step at a bend so that the band keeps its width. At a right angle the
    // dot product is 0.71 and the step 1.41 times as long; the 0.5 limits it to twice the length
    // in sharp bends.
    const float stretch = n == 2 ? 1 / std::max(Dot(m, d[0]), 0.5f) : 1;
    return Vec2{m.y, -m.x} * stretch;
}

// Hands over the convex pieces of a band beside a line, from `from` to `to` metres to its right,
// leaving out bridges.
void Land::Strip(const std::vector<Vec3>& line, float from, float to,
                 const std::vector<Vec3>& bridges, auto&& use) {
    // Consecutive quads use the same sideways vector at their common point, so the band has
    // neither gaps nor overlaps at bends.
    for (size_t i = 0; i + 1 < line.size(); ++i) {
        const Vec2 a{line[i].x, line[i].z}, b{line[i + 1].x, line[i + 1].z},
            na = SideOf(line, i), nb = SideOf(line, i + 1);
        const float len = Length(b - a);
        if (len < 1e-3f) continue;
        std::vector<Vec2> open{{0, 1}}; // shares of the segment that lie on the ground
        for (Vec3 br : bridges) {
            const Vec2 c{br.x, br.y}, d = (b - a) / len;
            // A bridge is a circle here: x and y are its middle, z its diameter. The chord it cuts
            // from the segment is taken out. On 100 m of road, a 20 m bridge in the middle gives
            // t0 = 0.4 and t1 = 0.6 and leaves 0 to 0.4 and 0.6 to 1.
            const float along = Dot(c - a, d), off = Length(c - a - d * along), half = br.z / 2;
            if (off >= half) continue;
            const float reach = std::sqrt(half * half - off * off), t0 = (along - reach) / len,
                        t1 = (along + reach) / len;
            std::vector<Vec2> next;
            for (Vec2 o : open) {
                if (t0 > o.x) next.push_back({o.x, std::min(o.y, t0)});
                if (t1 < o.y) next.push_back({std::max(o.x, t1), o.y});
            }
            open = next;
        }
        for (Vec2 o : open) {
            if (o.y - o.x < 1e-4f) continue;
            // The sideways vectors are blended by the same share as the points, so a shortened
            // quad keeps the edges of the full one.
            const Vec2 p = a + (b - a) * o.x, q = a + (b - a) * o.y, np = na + (nb - na) * o.x,
                       nq = na + (nb - na) * o.y;
            Poly poly;
            // With `from` beyond `to`, as for the pavement on the left, the corners run the other
            // way round; AddForm and AddPaint turn them.
            for (Vec2 v : {p + np * from, q + nq * from, q + nq * to, p + np * to}) poly.Add(v);
            use(poly, int(i));
        }
    }
}

Land::Land(const Plan& plan) : plan_(plan) {
    for (const Pond& w : plan.ponds) {
        // Lakes are kept as a box 10 m wider than the water together with the height of its
        // surface. Grass uses them to colour the shore and the bottom.
        if (w.kind != "lake") continue;
        Rect around{1e9f, 1e9f, -1e9f, -1e9f};
        for (const Vec2 q : w.shape)
            around = {std::min(around.x0, q.x), std::min(around.z0, q.y), std::max(around.x1, q.x),
                      std::max(around.z1, q.y)};
        lakes_.push_back({around.Grown(10), w.surface});
    }
    // The river goes in before all other forms, so its bed wins wherever something else overlaps
    // it.
    Strip(plan.river, -7.5f, 7.5f, {}, [&](const Poly& p, int s) { AddForm(p, River, 0, s); });
    for (size_t i = 0; i < plan.ponds.size(); ++i) {
        const Pond& w = plan.ponds[i];
        if (!w.dig) continue;
        Vec2 c;
        for (Vec2 q : w.shape) c = c + q / float(w.shape.size());
        // Four corners are taken as one piece and so must form a convex shape. Other ponds become
        // triangles about the mean of their corners, which has to see the whole outline.
        if (w.shape.size() == 4) {
            Poly p;
            for (Vec2 q : w.shape) p.Add(q);
            AddForm(p, Bed, int(i));
        } else
            for (size_t k = 0; k < w.shape.size(); ++k) { // round ponds: a fan about the middle
                Poly p;
                for (Vec2 q : {c, w.shape[k], w.shape[(k + 1) % w.shape.size()]}) p.Add(q);
                AddForm(p, Bed, int(i));
            }
    }
    Roads();
    // Added backwards, so that of two overlapping flats the later one in the plan wins. Roads are
    // already in the list and win over both.
    for (size_t i = plan.flats.size(); i-- > 0;)
        AddForm(RectPoly(plan.flats[i].rect), FlatRule, int(i));
    Markings();
    Things();
    Houses();
    // The sort must be stable: many shapes share a rank and count on the one added first staying
    // on top. It also has to come before the bins, which store positions in this list.
    std::stable_sort(paints_.begin(), paints_.end(),
                     [](auto& a, auto& b) { return a.rank < b.rank; });

    formBin_.resize(size_t(CellsX() * CellsZ()));
    paintBin_.resize(formBin_.size());
    // Files the index of an entry under all the cells its box touches, in list order, so a bin
    // keeps the priorities. The 0.1 m around the box lets a probe just across a cell's border
    // still find it. Indices are 16 bits wide, so neither list may pass 65,536 entries.
    auto sort = [&](auto& list, auto& bins) {
        for (size_t f = 0; f < list.size(); ++f) {
            const Rect& r = list[f].box;
            auto index = [&](float v, float o, int n) {
                return std::clamp(int(std::floor((v - o) / this->plan_.cell)), 0, n - 1);
            };
            for (int k = index(r.z0 - 0.1f, this->plan_.gridZ, CellsZ());
                 k <= index(r.z1 + 0.1f, this->plan_.gridZ, CellsZ()); ++k)
                for (int i = index(r.x0 - 0.1f, this->plan_.gridX, CellsX());
                     i <= index(r.x1 + 0.1f, this->plan_.gridX, CellsX()); ++i)
                    bins[size_t(k * CellsX() + i)].push_back(uint16_t(f));
        }
    };
    sort(forms_, formBin_);
    sort(paints_, paintBin_);
}

// A lower number lies on top. The lookups compare ranks, so the order matters beyond drawing:
// IsRoad takes all up to Pavement, and LawnAt refuses all below Verge. Apron + 1 and Apron + 2 are
// in use for the ground about houses and for yards, hence the gap before Verge.
enum Rank {
    Marking,
    Mended,
    Carriageway,
    LaneRank,
    MallRank,
    Pavement,
    PathRank,
    Line,
    Field,
    Apron,
    Verge = Apron + 3
};
constexpr float kVerge = 0.5f; // metres

// Where two paths meet at an angle, a round joint fills the notch between their ends.
bool Land::GoesOnFrom(Vec3 end, const Road& path) const {
    // An end of another path within 1 m, height included, is enough. The path itself is left out,
    // or its own end would always match.
    return std::ranges::any_of(plan_.roads, [&](const Road& other) {
        return &other != &path && other.kind == "path" &&
               std::min(Distance(other.line.front(), end), Distance(other.line.back(), end)) < 1;
    });
}

void Land::Roads() {
    // Kind by kind, because the first form wins: at a junction the road keeps its height and the
    // lane gives way. Pavements follow in the second loop, after all carriageways, so none of them
    // runs across one.
    for (const char* kind : {"road", "lane", "mall"})
        for (size_t i = 0; i < plan_.roads.size(); ++i) {
            const Road& r = plan_.roads[i];
            if (r.kind != kind) continue;
            const int rank = r.kind == "road"   ? Carriageway
                             : r.kind == "lane" ? LaneRank
                                                : MallRank;
            const Color c = r.kind == "road"   ? pal::kAsphalt
                            : r.kind == "lane" ? 0xb7b3ae
                                               : 0xe6cdb4;
            const float h = r.width / 2;
            // The same piece becomes form and paint, so height and colour end at the same edge.
            Strip(r.line, -h, h, r.bridges, [&](const Poly& p, int s) {
                AddForm(p, RoadRule, int(i), s);
                AddPaint(p, c, rank);
            });
        }
    for (size_t i = 0; i < plan_.roads.size(); ++i) {
        const Road& r = plan_.roads[i];
        const float h = r.width / 2;
        if (r.kind == "path") {
            const Color c = r.width > 4.5f ? 0xecdfc8 : pal::kPavement;
            // A path gets paint but no form, so it follows the land that is already there.
            Strip(r.line, -h, h, r.bridges, [&](const Poly& p, int) { AddPaint(p, c, PathRank); });
            // This band is 0.5 m wider on both sides and runs below the path as well, where the
            // path's better rank hides it. The index makes Draw ask Worn for the colour.
            Strip(r.line, -h - kVerge, h + kVerge, r.bridges,
                  [&](const Poly& p, int) { AddPaint(p, pal::kGrass, Verge, int(i)); });
            for (const Vec3 end : {r.line.front(), r.line.back()})
                if (GoesOnFrom(end, r)) AddPaint(Disc({end.x, end.z}, {h, h}, 10), c, PathRank);
        } else if (r.walk > 0)
            for (float s : {-1.f, 1.f})
                Strip(r.line, s * h, s * (h + r.walk), r.bridges, [&](const Poly& p, int k) {
                    // A form of its own, lifted by the kerb. Because it differs from the
                    // carriageway's form, Draw finds the step between them and puts a wall there.
                    AddForm(p, RoadRule, int(i), k, kKerb);
                    AddPaint(p, pal::kPavement, Pavement);
                });
    }
}

// Where the road was opened: lids, and patches that are younger than the rest.
void Land::Mendings() {
    // The seed is fixed, so the patches stay where they are from run to run. One more or one less
    // draw moves all that follow.
    Chance dice(77);
    for (const Road& r : plan_.roads) {
        if (r.kind != "road" && r.kind != "lane") continue;
        // Metres to the next spot, counted from the start of the segment. What is left over is
        // carried on at the segment's end: with next at 60 and a length of 50, it lies 10 m into
        // the following one.
        float next = dice.Between(8, 30);
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 a = r.line[i], b = r.line[i + 1];
            const float length = std::hypot(b.x - a.x, b.z - a.z);
            const Vec2 d{(b.x - a.x) / length, (b.z - a.z) / length}, n{d.y, -d.x};
            for (; next < length; next += dice.Between(18, 46)) {
                const Vec2 at =
                    Vec2{a.x, a.z} + d * next + n * (r.width * dice.Between(-0.3f, 0.3f));
                if (dice.Unit() < 0.5f) {
                    // The smaller disc is added first and stays on top in the same rank, so 7 cm
                    // of the larger one show as a darker rim.
                    AddPaint(Disc(at, {0.29f, 0.29f}, 8), 0x8f8c90, Marking);
                    AddPaint(Disc(at, {0.36f, 0.36f}, 8), 0x706d74, Marking);
                    continue;
                }
                const float along = dice.Between(0.7f, 2.2f), across = dice.Between(0.5f, 0.9f);
                Poly patch;
                for (auto [s, t] : {std::pair{-1.f, -1.f}, {1.f, -1.f}, {1.f, 1.f}, {-1.f, 1.f}})
                    patch.Add(at + d * (s * along) + n * (t * across));
                // Mended ranks below Marking, so stripes run on across a patch.
                AddPaint(patch, 0x9d9a9c, Mended);
            }
            next -= length;
        }
    }
}

void Land::Markings() {
    // Called first because lids share the rank Marking with the stripes: added earlier, a lid
    // covers a stripe that crosses it.
    Mendings();
    for (const Rect& z : plan_.zebras) {
        const bool acrossZ = z.Depth() > 6.5f; // the road runs along x
        // Gives seven bars, from 0.45 to 5.85, each 0.45 m wide with gaps just as wide.
        for (float t = 0.45f; t + 0.45f < 7; t += 0.9f)
            PaintRect(acrossZ ? Rect{z.x0, z.z0 + t, z.x1, z.z0 + t + 0.45f}
                              : Rect{z.x0 + t, z.z0, z.x0 + t + 0.45f, z.z1},
                      pal::kPaint, Marking);
    }
    auto busy = [&](const Road& own, float x,
                    float z) { // another carriageway or a crossing is here
        for (const Rect& q : plan_.zebras)
            if (q.Has(x, z, 2.2f)) return true;
        for (const Road& r : plan_.roads) {
            if (&r == &own || r.kind == "path") continue;
            for (size_t i = 0; i + 1 < r.line.size(); ++i) {
                const Vec3 a = r.line[i], d = r.line[i + 1] - a;
                // The share along the segment where the point is nearest, held to 0..1 so that the
                // road does not go on beyond its ends. The 1e-6 guards against a segment without
                // length.
                const float t = std::clamp(((x - a.x) * d.x + (z - a.z) * d.z) /
                                               std::max(d.x * d.x + d.z * d.z, 1e-6f),
                                           0.f, 1.f);
                if (std::hypot(x - a.x - d.x * t, z - a.z - d.z * t) < r.width / 2 + 1.4f)
                    return true;
            }
        }
        return false;
    };
    for (const Road& r : plan_.roads) {
        if (r.kind != "road") continue;
        // Keeps the rhythm of the dashes across the corners of the line. After 20 m the remainder
        // is 5, so the next dash starts 2.5 m into the segment, at 22.5 = 3 x 7.5.
        float walked = 0;
        for (size_t i = 0; i + 1 < r.line.size(); ++i) {
            const Vec3 a = r.line[i], b = r.line[i + 1];
            const float len = std::hypot(b.x - a.x, b.z - a.z);
            const Vec2 d{(b.x - a.x) / len, (b.z - a.z) / len}, n{d.y, -d.x};
            auto bar = [&](float s, float e, float from, float to, Color c) {
                const Vec2 o{a.x, a.z};
                Poly p;
                for (Vec2 v : {o + d * s + n * from, o + d * e + n * from, o + d * e + n * to,
                               o + d * s + n * to})
                    p.Add(v);
                AddPaint(p, c, Marking);
            };
            const float step = 7.5f;
            // A dash that would reach past the end of the segment is left out, since the bar is
            // straight and would miss the bend.
            for (float s = step - std::fmod(walked, step); s + 3 < len; s += step)
                if (!busy(r, a.x + d.x * (s + 1.5f), a.z + d.y * (s + 1.5f)))
                    bar(s, s + 3, -0.07f, 0.07f, pal::kPaint);
            if (r.walk > 0)
                for (float s = 0; s < len; s += 5) {
                    // Pieces of up to 5 m are tested at their middle and left out whole, so edge
                    // lines and guide blocks break off at junctions and crossings.
                    const float e = std::min(s + 5, len), mx = a.x + d.x * (s + e) / 2,
                                mz = a.z + d.y * (s + e) / 2;
                    if (busy(r, mx, mz)) continue;
                    for (float q : {-1.f, 1.f}) {
                        const float x = q * (r.width / 2 - 0.32f),
                                    y = q * (r.width / 2 + r.walk * 0.42f);
                        bar(s, e, x - 0.06f, x + 0.06f, pal::kPaint);
                        bar(s, e, y - 0.15f, y + 0.15f, 0xf2cf5a); // guide blocks for the blind
                    }
                }
            walked += len;
        }
    }
}

// Within a rank the first paint stays on top. So the branches below add lines and small shapes
// before the ground they lie on, unless the ground has a weaker rank.
void Land::Things() {
    auto lines = [&](Rect r, float w, Color c) { // an outline
        for (Rect q : {Rect{r.x0, r.z0, r.x1, r.z0 + w},
                       {r.x0, r.z1 - w, r.x1, r.z1},
                       {r.x0, r.z0, r.x0 + w, r.z1},
                       {r.x1 - w, r.z0, r.x1, r.z1}})
            PaintRect(q, c, Line);
    };
    auto bays = [&](Rect r) { // parking places along both long sides
        PaintRect(r, 0xb9b7b4, Field);
        const bool alongZ = r.Depth() > r.Width();
        // A row is at most 5 m deep and at most 36% of the width. Places 14 m wide get two rows of
        // 5 m with a 4 m lane between them; below 9 m the second row is dropped.
        const float len = alongZ ? r.Depth() : r.Width(), other = alongZ ? r.Width() : r.Depth(),
                    deep = std::min(5.f, other * 0.36f);
        for (float t = 0.6f; t < len; t += 2.7f)
            for (float e : {0.f, other - deep}) {
                if (e > 0 && other < 9) continue;
                PaintRect(alongZ
                              ? Rect{r.x0 + e, r.z0 + t - 0.06f, r.x0 + e + deep, r.z0 + t + 0.06f}
                              : Rect{r.x0 + t - 0.06f, r.z0 + e, r.x0 + t + 0.06f, r.z0 + e + deep},
                          pal::kPaint, Line);
            }
    };
    auto disc = [&](float x, float z, float rx, float rz, Color c, int rank, int corners = 18) {
        AddPaint(Disc({x, z}, {rx, rz}, corners), c, rank);
    };
    // Stripes side by side along x in two greens. pitch asks for the rank Line and calls this
    // last, so its markings stay on top and the grass still covers the Field paint of what lies
    // around it.
    const auto mown = [&](Rect r, int stripes, int rank = Field) {
        for (int i = 0; i < stripes; ++i)
            PaintRect({Blend(r.x0, r.x1, float(i) / float(stripes)), r.z0,
                       Blend(r.x0, r.x1, float(i + 1) / float(stripes)), r.z1},
                      i % 2 ? 0x96cf68 : 0xa4d977, rank);
    };
    const auto pitch = [&](Rect r) { // goals at its western and eastern ends
        constexpr float line = 0.12f;
        const Vec2 m = r.Middle();
        for (auto [deep, wide] : {std::pair{4.f, 6.f}, {11.f, 12.f}})
            for (const Rect& box : {Rect{r.x0, m.y - wide, r.x0 + deep, m.y + wide},
                                    {r.x1 - deep, m.y - wide, r.x1, m.y + wide}})
                lines(box, line, pal::kPaint);
        lines(r, line, pal::kPaint);
        PaintRect({m.x - line / 2, r.z0, m.x + line / 2, r.z1}, pal::kPaint, Line);
        // The inner disc comes first and leaves a ring 12 cm wide of the white one. The halfway
        // line was added before both and so runs through the circle.
        disc(m.x, m.y, 6 - line, 6 - line, 0x9bd56e, Line);
        disc(m.x, m.y, 6, 6, pal::kPaint, Line);
        mown(r, 12, Line);
    };
    // The first branch that matches is taken, kinds before names. A thing that matches none gets
    // no paint of its own.
    for (const Thing& t : plan_.things) {
        const Rect r = t.rect;
        const Vec2 m = r.Middle();
        if (t.kind.find("car park") == 0 || t.kind == "ambulance car park" ||
            t.kind == "bicycle park")
            bays(r);
        else if (t.kind == "drive")
            PaintRect(r, 0xd3cdc2, Field);
        else if (t.kind == "plaza") {
            lines(r, 0.35f, 0xd9a878);
            PaintRect(r, 0xf0dfc4, Field);
        } else if (t.id == "tennis") {
            PaintRect(r, 0x5f9fc4, Field);
            for (float x : {r.x0 + 1.3f, r.x0 + 14.7f})
                for (float z : {r.z0 + 6.f}) {
                    // A court of 11 by 23.8 m. Its blue ground has the same rank as its lines and
                    // therefore comes last.
                    const Rect c{x, z, x + 11, z + 23.8f};
                    lines(c, 0.12f, pal::kPaint);
                    lines({c.x0 + 1.4f, c.z0 + 5.5f, c.x1 - 1.4f, c.z1 - 5.5f}, 0.10f, pal::kPaint);
                    PaintRect({c.x0 + 5.45f, c.z0 + 5.5f, c.x0 + 5.55f, c.z1 - 5.5f}, pal::kPaint,
                              Line);
                    PaintRect(c, 0x4f8fd0, Line);
                }
        } else if (t.id == "archery") {
            PaintRect({r.x0 + 5, r.z0 + 1, r.x0 + 8.4f, r.z1 - 1}, 0xe6dcc4, Line);
            PaintRect(r, 0xa6d97a, Field);
        } else if (t.id == "baseball") {
            // home plate in the south-west; grass outfield, clay infield
            const float hx = r.x0 + 12,
                        hz = r.z1 - 12; // the plate, as the club's positions have it
            for (auto [x, z] : {std::pair{0.f, 0.f}, {27.4f, 0.f}, {27.4f, -27.4f}, {0.f, -27.4f}})
                PaintRect({hx + x - 0.3f, hz + z - 0.3f, hx + x + 0.3f, hz + z + 0.3f}, 0xffffff,
                          Marking);
            PaintRect({hx, hz - 0.05f, r.x1 - 3, hz + 0.05f}, pal::kPaint, Line);
            PaintRect({hx - 0.05f, r.z0 + 3, hx + 0.05f, hz}, pal::kPaint, Line);
            disc(hx + 13.7f, hz - 13.7f, 2.6f, 2.6f, 0xd9a878, Line);
            PaintRect({hx + 3, hz - 24.4f, hx + 24.4f, hz - 3}, 0x9fd672, Line + 0);
            // The clay has the rank of the outfield and is added before it, so it cuts a round
            // patch out of the mown grass. The square above ranks higher and turns its middle
            // green again.
            disc(hx + 13.7f, hz - 13.7f, 24, 24, 0xdfb386, Field);
            mown(r, 8);
        } else if (t.id == "track") {
            const float h = r.Depth() / 2;
            // The pitch goes in before the rings, whose inner discs would otherwise cover it.
            pitch({r.x0 + h - 2, m.y - 19, r.x1 - h + 2, m.y + 19});
            for (int lane = 0; lane <= 6;
                 ++lane) { // white lines by painting rings from the inside out
                // The distance of the ring from the outer edge, from 8 m down to 0.5. With h = 40
                // the first ring fills up to 31.9 and its white line reaches 32; the next ones are
                // 33.15 and 33.25.
                const float in = 8.f - 1.25f * float(lane);
                auto ring = [&](float w, Color c) {
                    const float k = h - w;
                    for (const float x : {r.x0 + h, r.x1 - h}) // corners where the straights begin
                        disc(x, m.y, k, k, c, Line, 20);
                    PaintRect({r.x0 + h, m.y - k, r.x1 - h, m.y + k}, c, Line);
                };
                ring(in + 0.10f, lane ? 0xde8b6a : 0x9bd56e);
                ring(in, pal::kPaint);
            }
        } else if (t.id == "paddock") {
            lines(r, 1.2f, 0xe6cfa4);
            PaintRect(r, 0xdcc294, Field);
        } else if (t.id == "kinder_yard" || t.id == "sandbox")
            PaintRect(r, 0xf0dfba, Field);
        else if (t.id == "flowerbeds") {
            for (float z = r.z0 + 1; z + 2 < r.z1; z += 3.6f)
                for (float x = r.x0 + 1; x + 5 < r.x1; x += 6.6f)
                    PaintRect({x, z, x + 5.6f, z + 2.2f}, 0x9a7256, Line);
            PaintRect(r, 0xe9dfcd, Field);
        } else if (t.id == "mine_lot")
            PaintRect(r, 0xd8c49a, Field);
        else if (t.id == "park_lawn")
            mown(r, 8);
        else if (t.id == "arena") {
            // Four nested frames, 1.6 m further in each time; a negative Grown shrinks the
            // rectangle.
            for (int i = 0; i < 4; ++i) lines(r.Grown(-float(i) * 1.6f), 0.25f, 0xffe7b8);
            PaintRect(r, 0xe8b8a0, Field);
        } else if (t.id == "demolition")
            PaintRect(r, 0xd9c29a, Field);
        else if (t.id == "lookout")
            disc(m.x, m.y, 4.5f, 4.5f, pal::kPavement, Field);
        else if (t.id == "dance") {
            constexpr Color tones[] = {0xff9ab8, 0xffd76a, 0x8fd8ff, 0xb8f09a, 0xd8b0ff};
            for (int i = 0; i < 8; ++i)
                for (int k = 0; k < 8; ++k)
                    PaintRect({r.x0 + 2 * float(i), r.z0 + 2 * float(k), r.x0 + 2 * float(i + 1),
                               r.z0 + 2 * float(k + 1)},
                              tones[(i * 2 + k * 3) % 5], Field);
        } else if (t.id == "carousel" || t.id == "cups" || t.id == "swing" || t.id == "balloon" ||
                   t.id == "freefall") {
            disc(m.x, m.y, r.Width() / 2 + 1.5f, r.Depth() / 2 + 1.5f, 0xffead1, Line);
            disc(m.x, m.y, r.Width() / 2 + 2.1f, r.Depth() / 2 + 2.1f, 0xff9fb4, Field);
        } else if (t.id == "neko_park") {
            disc(m.x, m.y, 9, 9, 0xf2e4c6, Line);
            disc(m.x, m.y, 10, 10, 0xd9cbb0, Field);
        } else if (t.id == "pasture")
            PaintRect(r, 0xa8dc70, Field);
        else if (t.id == "rice_w" || t.id == "rice_e")
            for (float x = r.x0; x + 4 < r.x1; x += 20)
                for (float z = r.z0; z + 4 < r.z1; z += 16) {
                    // Half a metre stays free on all sides, so the earth painted below shows as a
                    // dike 1 m wide between neighbouring fields.
                    const Rect f{x + 0.5f, z + 0.5f, std::min(x + 19.5f, r.x1),
                                 std::min(z + 15.5f, r.z1)};
                    PaintRect(f, IsFlooded(x, z) ? 0x9fd2d0 : 0x9ccc62, Line);
                    PaintRect({x, z, x + 20, z + 16}, 0xb89a6a, Field);
                }
    }
    // No thing of the plan stands behind these lawns; their corners are fixed here in the town's
    // metres.
    mown({92, 40, 142, 85}, 18);
    mown({150, 64, 184, 88}, 12);
    for (const Rect& lawn : {Rect{771, 1484.6f, 787, 1496}, // about the lake hotel
                             {795, 1484.6f, 811, 1496},
                             {771, 1465, 783.4f, 1482.4f},
                             {799.6f, 1465, 811, 1482.4f}})
        mown(lawn, 6);
    // yards that are not grass
    PaintRect({-424, 469, -323.2f, 570}, 0xe8dcc0, Apron + 2);
    PaintRect({-74, 984, 60, 1122}, 0xa9dc7e, Apron + 2);
    // Lies within the yard above, so it needs the stronger rank Apron + 1 to show.
    PaintRect({-38, 1002, 22, 1067}, 0xf0e6d2, Apron + 1);
    PaintRect({-45.3f, -218.4f, -2.2f, -171.7f}, 0xe2d8c2, Apron + 2);
    PaintRect({262, 484, 330, 532}, 0xd2c6ac, Apron + 2);
    PaintRect({182, -262, 246, -233.6f}, 0xcfccc4, Apron + 2);
    PaintRect({241, -304, 246, -262}, 0xcfccc4, Apron + 2);
    PaintRect({-57, -238.6f, 182, -233.6f}, 0xe4d8c0, Apron + 2);
    PaintRect({64, -244, 82, -238.6f}, 0xe9dfcd, Apron + 2);
    PaintRect({66, 146, 104, 172}, 0xcfe3ea, Apron + 2);
    PaintRect({287, 14, 295, 136}, 0xb8b4aa, Apron + 2);
    PaintRect({770, 1452, 812, 1497}, 0xe9dfcd, Apron + 2);
    PaintRect({702, 1466, 734, 1497}, 0xe0d4bc, Apron + 2);
    PaintRect({868, 543, 904, 592}, 0xdccaa0, Apron + 2);
    PaintRect({11, -20, 236.9f, -12}, 0xf0dcc4, MallRank);
    for (float x = 14; x < 236; x += 6)
        PaintRect({x, -19.9f, x + 0.35f, -12.1f}, 0xdcb99a, MallRank - 0);
    PaintRect({20.03f, 86.2f, 143.36f, 88}, pal::kPavement, Apron);
    PaintRect({20.03f, 103.3f, 143.36f, 105.4f}, pal::kPavement, Apron);
    for (const Flat& flat : plan_.flats)
        if (flat.id == "ramp_school_n" || flat.id == "ramp_school_w")
            PaintRect({flat.rect.x0 - 0.7f, flat.rect.z0, flat.rect.x1 + 0.7f, flat.rect.z1},
                      pal::kPavement, Apron); // nor does grass grow under the steps beside it
    PaintRect({324, 25, 372, 32}, 0xc4c0b8, Apron);
    disc(-27, -134, 4, 4, pal::kPavement, Field); // below the hero show's stage
}

void Land::Houses() { // a way from each door to the road
    for (const House& h : plan_.houses) {
        if (h.kind == "tunnel" || h.kind == "gate") continue;
        // The ground about a building reaches 1.1 m beyond its bounds, 0.5 m for a house, and
        // ranks below the way to the door.
        const Rect b = h.Bounds();
        if (h.kind != "house")
            PaintRect(b.Grown(1.1f), h.kind == "castle" ? 0xcdc3ac : pal::kPavement, Apron + 1);
        else
            PaintRect(b.Grown(0.5f), 0xd8d0c0, Apron + 1);
        for (const Door& d : h.entrances) {
            // The yaw is rounded to whole steps along the axes: 90 gives dx = 1 and dz = 0. The
            // way is an upright rectangle, so doors are expected to face along x or z.
            const float dx = std::round(std::sin(Rad(d.yaw))),
                        dz = std::round(std::cos(Rad(d.yaw))),
                        w = std::max(d.width * 0.5f, 0.6f) + 0.1f;
            float len = 1.5f;
            // Houses look for a road in steps of half a metre, up to 12 m. Once a road has moved
            // len off its initial 1.5, later steps leave it, so the way ends near the road's
            // closer edge. Without a road it stays a doorstep of 1.5 m.
            for (float t = 1.5f; t < 12 && h.kind == "house"; t += 0.5f)
                for (const Road& r : plan_.roads) {
                    if (r.kind == "path") continue;
                    for (size_t i = 0; i + 1 < r.line.size(); ++i) {
                        const Vec3 a = r.line[i], e = r.line[i + 1] - a;
                        const float x = d.x + dx * t - a.x, z = d.z + dz * t - a.z;
                        const float s = std::clamp(
                            (x * e.x + z * e.z) / std::max(e.x * e.x + e.z * e.z, 1e-6f), 0.f, 1.f);
                        if (std::hypot(x - e.x * s, z - e.z * s) < r.width / 2 && len == 1.5f)
                            len = t;
                    }
                }
            const float x1 = d.x + dx * len, z1 = d.z + dz * len;
            // min and max put the corners in order when the door faces towards smaller x or z; w
            // widens the strip across its direction.
            PaintRect({std::min(d.x, x1) - std::abs(dz) * w, std::min(d.z, z1) - std::abs(dx) * w,
                       std::max(d.x, x1) + std::abs(dz) * w, std::max(d.z, z1) + std::abs(dx) * w},
                      0xeae0cc, Apron);
        }
    }
}

// Cells are numbered row by row along x. Spots outside the grid fall into the nearest cell at its
// border.
size_t Land::Bin(float x, float z) const {
    const int i = std::clamp(int(std::floor((x - plan_.gridX) / plan_.cell)), 0, CellsX() - 1);
    const int k = std::clamp(int(std::floor((z - plan_.gridZ) / plan_.cell)), 0, CellsZ() - 1);
    return size_t(k * CellsX() + i);
}

float Land::RasterHeight(float x, float z) const {
    // Held just below the last grid point, so that i + 1 and k + 1 still exist. Outside the grid
    // the height of the border goes on.
    const float u = std::clamp((x - plan_.gridX) / plan_.cell, 0.f, float(plan_.nx) - 1.001f),
                v = std::clamp((z - plan_.gridZ) / plan_.cell, 0.f, float(plan_.nz) - 1.001f);
    const int i = int(u), k = int(v);
    const float a = u - float(i), b = v - float(k);
    auto h = [&](int p, int q) { return plan_.heights[size_t(q * plan_.nx + p)]; };
    return (h(i, k) * (1 - a) + h(i + 1, k) * a) * (1 - b) +
           (h(i, k + 1) * (1 - a) + h(i + 1, k + 1) * a) * b;
}

// Returns the level distance to the nearest of the segments from..to and writes the line's height
// there to y. The range is cut to what exists, so callers may pass segment - 1 and segment + 1 at
// the ends. If no segment is left, y stays as it was.
static float Along(const std::vector<Vec3>& line, int from, int to, Vec2 p, float& y) {
    float best = 1e9f;
    for (int s = std::max(from, 0); s <= std::min(to, int(line.size()) - 2); ++s) {
        const Vec3 a = line[size_t(s)], d = line[size_t(s) + 1] - a;
        const float t = std::clamp(((p.x - a.x) * d.x + (p.y - a.z) * d.z) /
                                       std::max(d.x * d.x + d.z * d.z, 1e-9f),
                                   0.f, 1.f);
        const float e = std::hypot(p.x - a.x - t * d.x, p.y - a.z - t * d.z);
        if (e < best) best = e, y = a.y + t * d.y;
    }
    return best;
}

// Beside a road the open land starts at the road's height.
std::optional<float> Land::Kerbside(Vec2 p, const std::vector<uint16_t>& near) const {
    // The 2 cm of margin catch corners that lie on the road's edge but were rounded to the wrong
    // side. The height is that of the road's line, without the lift of a pavement.
    for (uint16_t i : near) {
        const Form& r = forms_[i];
        if (r.rule != RoadRule || !Holds(r.poly, p, 0.02f)) continue;
        float y = 0;
        Along(plan_.roads[size_t(r.index)].line, r.segment - 1, r.segment + 1, p, y);
        return y;
    }
    return {};
}

// Where two cells meet, one may have a corner that the other lacks. So the land goes straight
// there, from road to road.
float Land::OpenHeight(Vec2 p, const std::vector<uint16_t>& near) const {
    if (const auto road = Kerbside(p, near)) return *road;
    const auto isRoad = [&](uint16_t i) { return forms_[i].rule == RoadRule; };
    if (!std::ranges::all_of(near, isRoad)) return RasterHeight(p.x, p.y); // walls stand there
    const Vec2 origin{plan_.gridX, plan_.gridZ};
    // Tries the grid lines across x, then those across z. A point more than 1 mm away from both
    // belongs to a single cell and takes the plain raster height at the end.
    for (const size_t across : {0, 1}) {
        const size_t along = 1 - across;
        const float line = (p[across] - origin[across]) / plan_.cell;
        if (std::abs(line - std::round(line)) * plan_.cell > 1e-3f) continue;
        Vec2 from = p, to = p;
        // The stretch begins as the cell's edge from grid point to grid point. The loop below
        // shortens it to the nearest road edge on either side of p.
        from[along] =
            origin[along] + std::floor((p[along] - origin[along]) / plan_.cell) * plan_.cell;
        to[along] = from[along] + plan_.cell;
        for (const uint16_t i : near) {
            const Poly& road = forms_[i].poly;
            for (int e = 0; e < road.n; ++e) {
                const Vec2 u = road.p[e], way = road.p[(e + 1) % road.n] - u;
                // An edge that runs along the grid line has no width across it, and the division
                // gives infinity or NaN. The negated test below turns both away.
                const float t = (p[across] - u[across]) / way[across];
                if (!(t >= 0 && t <= 1)) continue;
                const float crossing = u[along] + way[along] * t;
                if (crossing <= p[along])
                    from[along] = std::max(from[along], crossing);
                else
                    to[along] = std::min(to[along], crossing);
            }
        }
        const auto height = [&](Vec2 q) {
            return Kerbside(q, near).value_or(RasterHeight(q.x, q.y));
        };
        // Straight between the two ends: for a stretch from 2 to 6 and p at 3, a quarter of the
        // way. Both cells work from the same ends, so their heights agree.
        return Blend(height(from), height(to),
                     (p[along] - from[along]) / (to[along] - from[along]));
    }
    return RasterHeight(p.x, p.y);
}

float Land::At(const Form* f, Vec2 p, const std::vector<uint16_t>& near) const {
    float y = 0;
    // No form means open land, which takes its height from the raster.
    switch (f ? f->rule : Raster) {
    case Raster:
        return OpenHeight(p, near);
    case FlatRule: {
        const Flat& q = plan_.flats[size_t(f->index)];
        // With axis 1 the flat rises along x, with any other value but 0 along z, from y to y1.
        // With 0 it is level and t is not used.
        const float t =
            q.axis == 1 ? (p.x - q.rect.x0) / q.rect.Width() : (p.y - q.rect.z0) / q.rect.Depth();
        return q.axis ? Blend(q.y, q.y1, std::clamp(t, 0.f, 1.f)) : q.y;
    }
    case RoadRule:
        // The neighbouring segments are searched too, so two pieces that meet at a bend get the
        // same height at their common corners.
        Along(plan_.roads[size_t(f->index)].line, f->segment - 1, f->segment + 1, p, y);
        return y + f->lift;
    case Bed:
        return plan_.ponds[size_t(f->index)].bed;
    case River:
        Along(plan_.river, f->segment - 1, f->segment + 1, p, y);
        // The line gives the height at the river; the bed lies 1.6 m below it.
        return y - 1.6f;
    }
    return 0;
}

const Land::Form* Land::FormAt(float x, float z) const {
    // The first hit counts, in the order Draw cuts in, so a lookup finds the form that was drawn
    // there.
    for (uint16_t i : formBin_[Bin(x, z)])
        if (forms_[i].box.Has(x, z) && Holds(forms_[i].poly, {x, z})) return &forms_[i];
    return nullptr;
}

float Land::Height(float x, float z, bool* painted) const {
    const size_t b = Bin(x, z);
    if (painted) {
        *painted = false;
        // Yards of rank Apron + 2 and the trodden verges do not count as painted. The pointer may
        // be null if the caller has no use for the answer.
        for (uint16_t i : paintBin_[b])
            if (paints_[i].rank < Apron + 2 && Holds(paints_[i].poly, {x, z})) *painted = true;
    }
    return At(FormAt(x, z), {x, z}, formBin_[b]);
}

bool Land::IsRoad(float x, float z) const {
    // Relies on the order in Rank: carriageways, lanes, malls and pavements come no later than
    // Pavement, while paths come after it and do not count.
    for (uint16_t i : paintBin_[Bin(x, z)])
        if (paints_[i].rank <= Pavement && Holds(paints_[i].poly, {x, z})) return true;
    return false;
}

bool Land::IsLawn(float x, float z) const {
    Color c = Grass(x, z, Height(x, z));
    // The bin is sorted by rank, so the first paint that holds the spot is the visible one.
    // Without any, the colour of the open land decides.
    for (uint16_t i : paintBin_[Bin(x, z)])
        if (Holds(paints_[i].poly, {x, z})) {
            c = paints_[i].color;
            break;
        }
    return SoilOf(c) == kLawn;
}

bool Land::IsSoft(Vec3 at) const {
    if (std::abs(Height(at.x, at.z) - at.y) > 0.1f) return false; // on a floor or a bridge
    const auto isPainted = [&](uint16_t i) { return Holds(paints_[i].poly, {at.x, at.z}); };
    // Unpainted ground is soft even if it is not lawn, such as a beach.
    return IsLawn(at.x, at.z) || std::ranges::none_of(paintBin_[Bin(at.x, at.z)], isPainted);
}

bool Land::IsBelowBridge(float x, float z) const {
    float y = 0;
    for (const Road& r : plan_.roads)
        for (const Vec3& b : r.bridges)
            if (std::hypot(b.x - x, b.y - z) < std::hypot(b.z, r.width) / 2 &&
                Along(r.line, 0, int(r.line.size()), {x, z}, y) < r.width / 2)
                return true;
    return false;
}

std::optional<float> Land::LawnAt(float x, float z) const {
    // Gives a height only where grass may grow: not under a bridge, on a road, in a bed or on a
    // sloping flat, nor where a paint stronger than Verge lies. The trodden strips beside paths
    // still qualify.
    if (IsBelowBridge(x, z)) return {};
    const Form* form = FormAt(x, z);
    if (form && (form->rule != FlatRule || plan_.flats[size_t(form->index)].axis))
        return {}; // steps cover slopes
    for (uint16_t i : paintBin_[Bin(x, z)])
        if (paints_[i].rank < Verge && Holds(paints_[i].poly, {x, z})) return {};
    const float y = At(form, {x, z}, formBin_[Bin(x, z)]);
    if (SoilOf(Grass(x, z, y)) != kLawn) return {};
    return y;
}

// Many feet miss the path by a little.
Color Land::Worn(const Road& path, Vec3 at) const {
    const Color grass = Grass(at.x, at.z, at.y);
    // Where the ground is not lawn, such as on sand, a path leaves no trodden strip.
    if (SoilOf(grass) != kLawn) return grass;
    float y = 0;
    // The distance beyond the path's edge. At the edge the trodden colour is pure, 0.25 m away it
    // is half mixed with grass, and from 0.5 m on the grass is pure.
    const float away = Along(path.line, 0, int(path.line.size()), {at.x, at.z}, y) - path.width / 2;
    return Mixed(0xc8cf8c, grass, std::clamp(away / kVerge, 0.f, 1.f));
}

Color Land::Grass(float x, float z, float y) const {
    // The colour depends on the place and the height alone, so pieces and cells that meet in a
    // corner match there.
    const float w = Wave(x, z);
    if (z < -233 && y < -0.25f) // the sea bed turns blue with the depth
        return Mixed(Mixed(0xf3e3bd, y < -1.8f ? 0xe6dcb4 : 0xfbeecb, w), 0x6fc0cc,
                     Ramp(2.2f, 7, -y));
    // Within a lake's box the shore is sandy up to 0.3 m above the water, and the bottom turns
    // towards blue between 0.5 and 4 m of depth.
    for (const auto& [around, surface] : lakes_)
        if (y < surface + 0.3f && around.Has(x, z))
            return Mixed(Mixed(0xe9dcb2, 0xdccd9e, w), 0x6fa8a8, Ramp(0.5f, 4, surface - y));
    // The rise over 8 m along x plus that along z. Above 7 m rock mixes in: a sum of 10 gives a
    // share of 0.27, and 0.7 is the most.
    const float steep = std::abs(RasterHeight(x + 4, z) - RasterHeight(x - 4, z)) +
                        std::abs(RasterHeight(x, z + 4) - RasterHeight(x, z - 4));
    Color c = Mixed(0x9bd26d, 0x86c45c, w);
    if (z > 352 || x < -280 || x > 530) {
        c = Mixed(c, 0x6fb25a, 0.35f + 0.3f * w);
        c = Mixed(c, 0x55853f, 0.6f * Ramp(-0.25f, 0.45f, Woodedness(x, z))); // ferns and moss
    }
    if (steep > 7) c = Mixed(c, 0xb7ac8e, std::min((steep - 7) * 0.09f, 0.7f));
    return c;
}

// Where a road pulls a corner of open land up, the next piece may not go along: this closes the
// gap.
void Land::Hem(const Poly& piece, const float* heights, Mesh& out, SurfaceMesh& body) const {
    const auto top = [&](int v) { return Vec3{piece.p[v].x, heights[v] - 0.002f, piece.p[v].y}; };
    // How far the corner stands above the raster, which is where a neighbouring piece may have
    // stayed.
    const auto lift = [&](int v) { return heights[v] - RasterHeight(piece.p[v].x, piece.p[v].y); };
    for (int v = 0; v < piece.n; ++v) {
        const int w = (v + 1) % piece.n;
        // The apron hangs down by the larger lift of the two corners, and below 0.25 m there is
        // none. It leans inwards by 0.1 m for each metre of depth.
        const Vec3 down{0, std::max(lift(v), lift(w)), 0};
        if (down.y < 0.25f) continue;
        const Vec3 in = Normalize(Cross(top(w) - top(v), {0, 1, 0})) * (0.1f * down.y); // off walls
        const uint32_t first = uint32_t(out.vertices.size()), stop = uint32_t(body.points.size());
        out.surface = kLawn;
        for (const Vec3 p : {top(v), top(w), top(w) - down + in, top(v) - down + in}) {
            // Normals point straight up and the colour is that of grass, so the flap is lit like
            // the land around it and not like a wall.
            out.Put(p, {0, 1, 0}, Grass(p.x, p.z, p.y));
            body.points.push_back(p);
        }
        out.surface = Surface::Matt;
        out.Tri(first, first + 1, first + 2);
        out.Tri(first, first + 2, first + 3);
        for (const uint32_t i : {0, 1, 2, 0, 2, 3}) body.triangles.push_back(stop + i);
    }
}

void Land::Draw(int i, int k, Mesh& out, SurfaceMesh& body) const {
    const size_t b = size_t(k * CellsX() + i);
    const Rect cell{plan_.gridX + float(i) * plan_.cell, plan_.gridZ + float(k) * plan_.cell,
                    plan_.gridX + float(i + 1) * plan_.cell,
                    plan_.gridZ + float(k + 1) * plan_.cell};
    struct Piece {
        Poly poly;
        const Form* form;
    };
    std::vector<Piece> pieces;
    std::vector<Poly> rest{RectPoly(cell)}, next;
    // A form takes its share of what is left, and the remainder goes on to the next form, so
    // earlier forms win. What no form has claimed becomes open land with a null form.
    for (uint16_t f : formBin_[b]) {
        if (!forms_[f].box.Meets(cell)) continue;
        next.clear();
        for (const Poly& p : rest) {
            if (!forms_[f].box.Meets(p.Box())) {
                next.push_back(p);
                continue;
            }
            const Poly in = Cut(p, forms_[f].poly, next);
            if (in.n) pieces.push_back({in, &forms_[f]});
        }
        rest.swap(next);
    }
    for (const Poly& p : rest) pieces.push_back({p, nullptr});

    for (const Piece& piece : pieces) {
        // to walk on
        const uint32_t first = uint32_t(body.points.size());
        // The heights at the corners are used again below, by Hem and for the walls.
        float y[20];
        for (int v = 0; v < piece.poly.n; ++v) {
            y[v] = At(piece.form, piece.poly.p[v], formBin_[b]);
            body.points.push_back({piece.poly.p[v].x, y[v], piece.poly.p[v].y});
        }
        // The corners run counter-clockwise in x and z, which is the other way round for a normal
        // along +y. Hence v comes before v - 1, here and in the visible mesh, so that the
        // triangles face up.
        for (uint32_t v = 2; v < uint32_t(piece.poly.n); ++v)
            body.triangles.insert(body.triangles.end(), {first, first + v, first + v - 1});
        // to look at: the same piece, cut by colour
        auto show = [&](const Poly& p, Color c, bool open, const Road* path = nullptr,
                        int rank = Verge) {
            const uint32_t a = uint32_t(out.vertices.size());
            Vec3 q[20];
            for (int v = 0; v < p.n; ++v)
                q[v] = {p.p[v].x, At(piece.form, p.p[v], formBin_[b]), p.p[v].y};
            // Taken from the first triangle. If that is degenerate the normal does not point up,
            // and straight up is used instead.
            Vec3 n = Cross(q[2] - q[0], q[1] - q[0]);
            if (n.y <= 0) n = {0, 1, 0};
            for (int v = 0; v < p.n; ++v) {
                Vec3 m = n;
                if (!piece.form) { // rolling land is shaded smoothly
                    const float d = 5;
                    // The slope is measured on the raster 5 m to either side rather than on the
                    // piece, so the shading runs on across the borders of pieces and cells.
                    m = {RasterHeight(q[v].x - d, q[v].z) - RasterHeight(q[v].x + d, q[v].z), 2 * d,
                         RasterHeight(q[v].x, q[v].z - d) - RasterHeight(q[v].x, q[v].z + d)};
                }
                const Color own = path   ? Worn(*path, q[v])
                                  : open ? Grass(q[v].x, q[v].z, q[v].y)
                                         : c;
                if (v == 0) { // one for the whole piece
                    // On a verge the material comes from the untrodden grass, because the mixed
                    // colour could be read as something else.
                    out.surface = SoilOf(path ? Grass(q[v].x, q[v].z, q[v].y) : own);
                    if (rank == MallRank)
                        out.surface = kPaving; // its slabs have the colour of sand
                    // Lawns painted up to the rank Field, such as mown stripes, become turf. Open
                    // land passes the default rank Verge and stays lawn.
                    if (rank <= Field && out.surface == kLawn) out.surface = kTurf;
                }
                out.Put(q[v], m, own);
            }
            out.surface = Surface::Matt;
            for (uint32_t v = 2; v < uint32_t(p.n); ++v) out.Tri(a, a + v, a + v - 1);
        };
        out.surface = Surface::Matt;
        std::vector<Poly> left{piece.poly};
        // Beds are shown in one colour and skip the paints, so a road or yard that overlaps the
        // water does not show on its bottom.
        const bool bed = piece.form && (piece.form->rule == Bed || piece.form->rule == River);
        if (bed) {
            show(piece.poly,
                 piece.form->rule == Bed && plan_.ponds[size_t(piece.form->index)].kind == "pool"
                     ? 0x8fd4ee
                     : 0x8fb4a4,
                 false);
            left.clear();
        }
        for (uint16_t f : paintBin_[b]) {
            if (left.empty()) break;
            next.clear();
            for (const Poly& p : left) {
                if (!paints_[f].box.Meets(p.Box())) {
                    next.push_back(p);
                    continue;
                }
                // The part inside is shown and the rest waits for weaker paints, so no spot is
                // drawn twice. If the shapes do not meet after all, the whole piece comes back
                // through `next`.
                const Poly in = Cut(p, paints_[f].poly, next);
                const Paint& paint = paints_[f];
                if (in.n)
                    show(in, paint.color, false,
                         paint.path < 0 ? nullptr : &plan_.roads[size_t(paint.path)], paint.rank);
            }
            left.swap(next);
        }
        for (const Poly& p : left) show(p, 0, true);
        // Flats and beds are left out, since their heights do not come from the raster.
        if (!piece.form || piece.form->rule == RoadRule) Hem(piece.poly, y, out, body);
        // walls where the neighbour lies lower
        const Vec2 mid = piece.poly.Middle();
        for (int v = 0; v < piece.poly.n; ++v) {
            const int w = (v + 1) % piece.poly.n;
            const Vec2 p = piece.poly.p[v], q = piece.poly.p[w], d = q - p;
            const float len = Length(d);
            if (len < 0.02f) continue;
            Vec2 n{d.y / len, -d.x / len};
            // Turns the normal away from the middle of the piece, so that it points to the
            // neighbour.
            if (Dot(n, mid - p) > 0) n = n * -1.f;
            // the neighbour may change along the way
            std::vector<float> stops{0, 1};
            // The line is moved 12 mm outwards, like the probe below, so that it crosses the edges
            // of the neighbours and not those of the piece itself.
            const Vec2 o = p + n * 0.012f;
            for (uint16_t f : formBin_[b])
                for (int e = 0; e < forms_[f].poly.n; ++e) {
                    const Vec2 u = forms_[f].poly.p[e],
                               w2 = forms_[f].poly.p[(e + 1) % forms_[f].poly.n], r = w2 - u;
                    const float den = d.x * r.y - d.y * r.x;
                    if (std::abs(den) < 1e-5f) continue;
                    // t is the share along this edge and q2 the share along the other one. A
                    // crossing counts if it lies on the other edge and not right at a corner of
                    // this one.
                    const float t = ((u.x - o.x) * r.y - (u.y - o.y) * r.x) / den,
                                q2 = ((u.x - o.x) * d.y - (u.y - o.y) * d.x) / den;
                    if (t > 0.002f && t < 0.998f && q2 >= -0.001f && q2 <= 1.001f)
                        stops.push_back(t);
                }
            std::sort(stops.begin(), stops.end());
            for (size_t k2 = 0; k2 + 1 < stops.size(); ++k2) {
                const float t0 = stops[k2], t1 = stops[k2 + 1];
                if ((t1 - t0) * len < 0.01f) continue;
                const Vec2 from = p + d * t0, to = p + d * t1,
                           probe = p + d * ((t0 + t1) / 2) + n * 0.012f;
                // Between two stops the neighbour stays the same, so one probe in the middle
                // answers for the whole stretch. The same form on both sides needs no wall, as its
                // surface goes on.
                const Form* other = FormAt(probe.x, probe.y);
                if (other == piece.form) continue;
                // The probe may lie in the next cell, whose bin can hold other roads than this
                // one's.
                const auto& near = formBin_[Bin(probe.x, probe.y)];
                const float a1 = Blend(y[v], y[w], t0), b1 = Blend(y[v], y[w], t1),
                            a0 = At(other, from, near), b0 = At(other, to, near);
                // The neighbour has to be at least 4 mm lower at one end or the other. Where it is
                // higher instead, it builds the wall itself when its own piece is drawn.
                if (a0 > a1 - 0.004f && b0 > b1 - 0.004f) continue;
                const float drop = std::max(a1 - a0, b1 - b0);
                const bool kerb = piece.form && piece.form->lift > 0,
                           pool = other && other->rule == Bed &&
                                  plan_.ponds[size_t(other->index)].kind == "pool";
                const Color c = kerb          ? pal::kCurb
                                : pool        ? 0x9adcf2
                                : drop > 0.5f ? 0xcbc3b2
                                              : 0xc2b592;
                // Where the neighbour is higher at one end, min closes the wall to a point there
                // instead of letting it stick out upwards.
                const Vec3 A{from.x, std::min(a0, a1), from.y}, B{to.x, std::min(b0, b1), to.y},
                    C{to.x, b1, to.y}, D{from.x, a1, from.y}, normal{n.x, 0, n.y};
                const uint32_t first2 = uint32_t(out.vertices.size()),
                               e = uint32_t(body.points.size());
                for (Vec3 s : {A, B, C, D}) out.Put(s, normal, c), body.points.push_back(s);
                const bool isMasonry = !kerb && !pool && drop > 0.5f;
                if (isMasonry) LayStones(out, {A, B, C, D}, normal, c);
                // Behind laid stones the flat wall is drawn for the far view alone; its triangles
                // still go into the body, so it stops walkers at any distance.
                out.lod = isMasonry ? Mesh::Far : Mesh::Both;
                // Both triangles are added up because one of them may have no area, when the wall
                // narrows to a point. The sum still tells whether the order must be swapped to
                // face outwards.
                const bool flip = Dot(Cross(B - A, C - A) + Cross(C - A, D - A), normal) < 0;
                for (auto [s, t] : {std::pair{1u, 2u}, {2u, 3u}}) {
                    const uint32_t i1 = flip ? t : s, i2 = flip ? s : t;
                    out.Tri(first2, first2 + i1, first2 + i2);
                    body.triangles.insert(body.triangles.end(), {e, e + i1, e + i2});
                }
                // Put back, or the ground drawn next would be missing from the near view.
                out.lod = Mesh::Both;
            }
        }
    }
}

} // namespace art::town
