// A cell of the ground: what one sees of it, and what one walks on.
#include "art/shapes/Palette.h"
#include "art/town/ground/Land.h"
#include "art/town/ground/Lines.h"
#include "art/town/ground/Masonry.h"
#include "art/town/ground/Soils.h"

namespace art::town {

namespace {

constexpr Color kPoolBed = 0x8fd4ee, kBed = 0x8fb4a4;
constexpr Color kPoolWall = 0x9adcf2, kHighWall = 0xcbc3b2, kLowWall = 0xc2b592;
constexpr float kHigh = 0.5f; // metres: from here on, a wall is of stones

// Takes what lies within a shape out of the pieces.
std::vector<Poly> TakeOut(std::vector<Poly>& pieces, const Poly& shape, const Rect& box) {
    // Takes the pieces apart in place: what lies inside the shape is returned, and `pieces` is
    // left with the remainder. Calling it for one shape after the other therefore gives each spot
    // to the first shape that covers it.
    std::vector<Poly> taken, rest;
    for (const Poly& piece : pieces) {
        // A piece clear of the shape's box stays whole and needs no cutting.
        if (!box.Meets(piece.Box())) {
            rest.push_back(piece);
            continue;
        }
        const Poly inside = Cut(piece, shape, rest);
        if (inside.n) taken.push_back(inside);
    }
    pieces.swap(rest);
    return taken;
}

// Of a piece, from one corner to the next.
struct Edge {
    // `outwards` has length 1 and points away from the piece, so Beyond gives a spot 12 mm inside
    // the neighbour.
    Vec2 from, way, outwards;
    float height, endHeight;

    Vec2 At(float share) const { return from + way * share; }
    Vec2 Beyond(float share) const { return At(share) + outwards * 0.012f; }
    Vec3 Top(float share) const {
        return {At(share).x, Blend(height, endHeight, share), At(share).y};
    }
};

// The share of the edge where it crosses the line from a to b.
std::optional<float> Crossing(const Edge& edge, Vec2 a, Vec2 b) {
    const Vec2 way = edge.way, other = b - a, off = a - edge.Beyond(0);
    const float turn = way.x * other.y - way.y * other.x;
    // Parallel lines have no single crossing, and the divisions below would blow up.
    if (std::abs(turn) < 1e-5f) return {};
    const float share = (off.x * other.y - off.y * other.x) / turn,
                along = (off.x * way.y - off.y * way.x) / turn;
    // Crossings at the very ends are dropped, since StopsAlong has 0 and 1 already. The slack on
    // the other line keeps a crossing at a shape's corner from slipping between its two edges.
    if (share > 0.002f && share < 0.998f && along >= -0.001f && along <= 1.001f) return share;
    return {};
}

} // namespace

struct Land::Drawing {
    struct Piece {
        Poly poly;
        // Null for open land. Wall compares it with what FormAt returns, so it must point into the
        // Land's own list and not at a copy.
        const Form* form;
        float heights[Poly::kMost] = {};
    };

    const Land& land;
    Mesh& out;
    SurfaceMesh& body;
    const Indices &forms, &paints; // of the cell

    std::vector<Piece> Pieces(const Rect& cell) const;
    void Draw(const Piece& piece) const;
    void Tread(const Piece& piece) const;
    void Coat(const Piece& piece) const;
    void Show(const Piece& piece, const Poly& part, const Paint* paint) const;
    Color ColorAt(Vec3 at, const Paint* paint) const;
    Surface SoilAt(Vec3 at, const Paint* paint) const;
    Vec3 SlopeAt(Vec3 at) const;
    void Hem(const Piece& piece) const;
    void Walls(const Piece& piece) const;
    std::vector<float> StopsAlong(const Edge& edge) const;
    void Wall(const Piece& piece, const Edge& edge, float from, float to) const;
    void Wall(const std::array<Vec3, 4>& corners, Vec3 outwards, Color color, bool isMasonry) const;
    bool IsPool(const Form* form) const {
        return form && form->rule == Rule::Pond &&
               land.plan_.ponds[size_t(form->index)].kind == "pool";
    }
};

// Takes one cell with the shapes and paints noted for it. The picture goes to `out` and the
// walkable surface to `body`, both from the same pieces, so that they agree. Column and row must
// lie within the raster.
void Land::Draw(int column, int row, Mesh& out, SurfaceMesh& body) const {
    const size_t bin = size_t(row * CellsX() + column);
    const Drawing drawing{*this, out, body, formBin_[bin], paintBin_[bin]};
    const auto x = [&](int line) { return plan_.gridX + float(line) * plan_.cell; };
    const auto z = [&](int line) { return plan_.gridZ + float(line) * plan_.cell; };
    for (const auto& piece : drawing.Pieces({x(column), z(row), x(column + 1), z(row + 1)}))
        drawing.Draw(piece);
}

std::vector<Land::Drawing::Piece> Land::Drawing::Pieces(const Rect& cell) const {
    std::vector<Piece> pieces;
    std::vector<Poly> rest{RectPoly(cell)};
    // The shapes come in their order of precedence and each takes its share of what is left, so
    // the pieces agree with what FormAt finds. The remainder is open land.
    for (const uint16_t i : forms) {
        const Form& form = land.forms_[i];
        for (const Poly& poly : TakeOut(rest, form.poly, form.box)) pieces.push_back({poly, &form});
    }
    for (const Poly& poly : rest) pieces.push_back({poly, nullptr});
    // Heights come last, with this cell's own shapes, even for corners that lie on the border to
    // the next cell.
    for (Piece& piece : pieces)
        for (int v = 0; v < piece.poly.n; ++v)
            piece.heights[v] = land.HeightOf(piece.form, piece.poly.p[v], forms);
    return pieces;
}

void Land::Drawing::Draw(const Piece& piece) const {
    Tread(piece);
    Coat(piece);
    // Only open land and roads are hemmed; flats and beds do not get their height from beside a
    // road.
    if (!piece.form || piece.form->rule == Rule::Road) Hem(piece);
    Walls(piece);
}

// To walk on.
void Land::Drawing::Tread(const Piece& piece) const {
    const uint32_t first = uint32_t(body.points.size());
    for (int v = 0; v < piece.poly.n; ++v)
        body.points.push_back({piece.poly.p[v].x, piece.heights[v], piece.poly.p[v].y});
    // A fan from the first corner, which needs a convex piece: four corners give the triangles
    // 0-2-1 and 0-3-2, both facing up.
    for (uint32_t v = 2; v < uint32_t(piece.poly.n); ++v)
        body.triangles.insert(body.triangles.end(), {first, first + v, first + v - 1});
}

// To look at: the same piece, cut by colour.
void Land::Drawing::Coat(const Piece& piece) const {
    if (piece.form && (piece.form->rule == Rule::Pond || piece.form->rule == Rule::River)) {
        // Stands in for the paints, so none of them shows on a bed. The path of -1 makes ColorAt
        // return the colour as it is, and the rank of Verge keeps SoilAt from making turf of it.
        const Paint bed{{}, {}, IsPool(piece.form) ? kPoolBed : kBed, Rank::Verge, -1};
        return Show(piece, piece.poly, &bed);
    }
    std::vector<Poly> rest{piece.poly};
    for (const uint16_t i : paints) {
        // The paints come by rank, so once the piece is used up the rest of them would be hidden
        // anyway.
        if (rest.empty()) return;
        const Paint& paint = land.paints_[i];
        for (const Poly& part : TakeOut(rest, paint.poly, paint.box)) Show(piece, part, &paint);
    }
    for (const Poly& part : rest) Show(piece, part, nullptr);
}

void Land::Drawing::Show(const Piece& piece, const Poly& part, const Paint* paint) const {
    const uint32_t first = uint32_t(out.vertices.size());
    Vec3 corners[Poly::kMost];
    // Cutting by colour makes new corners, so the heights are worked out afresh instead of taken
    // from the piece.
    for (int v = 0; v < part.n; ++v)
        corners[v] = {part.p[v].x, land.HeightOf(piece.form, part.p[v], forms), part.p[v].y};
    Vec3 up = Cross(corners[2] - corners[0], corners[1] - corners[0]);
    // A sliver may have no usable normal of its own and is lit as level ground.
    if (up.y <= 0) up = {0, 1, 0};
    // The mesh keeps this setting, so it is set before the corners are put and goes back to Matt
    // after them.
    out.surface = SoilAt(corners[0], paint); // one for the whole piece
    for (const Vec3 corner : std::span(corners, size_t(part.n)))
        out.Put(corner, piece.form ? up : SlopeAt(corner), ColorAt(corner, paint));
    out.surface = Surface::Matt;
    for (uint32_t v = 2; v < uint32_t(part.n); ++v) out.Tri(first, first + v, first + v - 1);
}

// Rolling land is shaded smoothly.
Vec3 Land::Drawing::SlopeAt(Vec3 at) const {
    // Reads the raster 5 m to either side and not the pieces' own heights. The result depends on
    // the spot alone, so neighbours get the same normal at a shared corner and no seam shows.
    constexpr float kOff = 5;
    const auto height = [&](float x, float z) { return land.RasterHeight(at.x + x, at.z + z); };
    return {height(-kOff, 0) - height(kOff, 0), 2 * kOff, height(0, -kOff) - height(0, kOff)};
}

Color Land::Drawing::ColorAt(Vec3 at, const Paint* paint) const {
    if (paint && paint->path < 0) return paint->color;
    const Color grass = land.Grass(at.x, at.z, at.y);
    // A path's worn edge shows on lawn only; on sand the ground keeps its colour.
    if (!paint || SoilOf(grass) != kLawn) return grass;
    const Road& path = land.plan_.roads[size_t(paint->path)]; // many feet miss it by a little
    // At the path's edge the worn colour is pure, 0.25 m out it is half grass, and from kVerge on
    // there is only grass.
    const float away = NearestOn(path.line, at.x, at.z).away - path.width / 2;
    return Mixed(0xc8cf8c, grass, std::clamp(away / kVerge, 0.f, 1.f));
}

Surface Land::Drawing::SoilAt(Vec3 at, const Paint* paint) const {
    // Must come first, because SoilOf goes by colour alone.
    if (paint && paint->rank == Rank::Mall) return kPaving; // its slabs have the colour of sand
    const bool isPainted = paint && paint->path < 0;
    const Surface soil = SoilOf(isPainted ? paint->color : land.Grass(at.x, at.z, at.y));
    // Of painted grass, what ranks up to Field becomes turf; yards and verges stay lawn.
    return soil == kLawn && paint && paint->rank <= Rank::Field ? kTurf : soil;
}

// Where a road pulls a corner of open land up, the next piece may not go along: this closes the
// gap.
void Land::Drawing::Hem(const Piece& piece) const {
    const Poly& poly = piece.poly;
    const auto top = [&](int v) {
        // 2 mm lower, so that the hem starts just under the piece's surface.
        return Vec3{poly.p[v].x, piece.heights[v] - 0.002f, poly.p[v].y};
    };
    const auto lift = [&](int v) {
        return piece.heights[v] - land.RasterHeight(poly.p[v].x, poly.p[v].y);
    };
    for (int v = 0; v < poly.n; ++v) {
        const int next = (v + 1) % poly.n;
        // The skirt is as deep as the corner that stands higher above the raster. Below 0.25 m
        // none is made.
        const Vec3 down{0, std::max(lift(v), lift(next)), 0};
        if (down.y < 0.25f) continue;
        // The foot leans in under the piece by a tenth of the depth: 1 m down gives 0.1 m.
        const Vec3 in =
            Normalize(Cross(top(next) - top(v), {0, 1, 0})) * (0.1f * down.y); // off walls
        const uint32_t first = uint32_t(out.vertices.size()),
                       firstPoint = uint32_t(body.points.size());
        out.surface = kLawn;
        // The same four corners go into the picture and into the body, so the gap is closed for
        // walking as well. The normals point up, as on level ground.
        for (const Vec3 p : {top(v), top(next), top(next) - down + in, top(v) - down + in}) {
            out.Put(p, {0, 1, 0}, land.Grass(p.x, p.z, p.y));
            body.points.push_back(p);
        }
        out.surface = Surface::Matt;
        out.Tri(first, first + 1, first + 2);
        out.Tri(first, first + 2, first + 3);
        for (const uint32_t i : {0, 1, 2, 0, 2, 3}) body.triangles.push_back(firstPoint + i);
    }
}

// Where the neighbour lies lower.
void Land::Drawing::Walls(const Piece& piece) const {
    const Poly& poly = piece.poly;
    const Vec2 middle = poly.Middle();
    for (int v = 0; v < poly.n; ++v) {
        const int next = (v + 1) % poly.n;
        const Vec2 from = poly.p[v], way = poly.p[next] - from;
        const float length = Length(way);
        // Also guards the division by the length just below.
        if (length < 0.02f) continue;
        Vec2 outwards{way.y / length, -way.x / length};
        // The middle of a convex piece lies inside it, so a normal that points towards it is
        // turned round.
        if (Dot(outwards, middle - from) > 0) outwards = outwards * -1.f;
        const Edge edge{from, way, outwards, piece.heights[v], piece.heights[next]};
        const std::vector<float> stops = StopsAlong(edge);
        for (size_t i = 0; i + 1 < stops.size(); ++i)
            if ((stops[i + 1] - stops[i]) * length >= 0.01f)
                Wall(piece, edge, stops[i], stops[i + 1]);
    }
}

// The neighbour may change along the way.
std::vector<float> Land::Drawing::StopsAlong(const Edge& edge) const {
    // Begins with both ends of the edge, so there is at least one stretch. Where two shapes share
    // a border the same stop comes twice; Walls skips the empty stretch between.
    std::vector<float> stops{0, 1};
    for (const uint16_t i : forms) {
        const Poly& other = land.forms_[i].poly;
        for (int v = 0; v < other.n; ++v)
            if (const auto stop = Crossing(edge, other.p[v], other.p[(v + 1) % other.n]))
                stops.push_back(*stop);
    }
    std::ranges::sort(stops);
    return stops;
}

void Land::Drawing::Wall(const Piece& piece, const Edge& edge, float from, float to) const {
    // Between two stops the neighbour stays the same, so one look from the middle is enough.
    const Vec2 beyond = edge.Beyond((from + to) / 2);
    const Form* other = land.FormAt(beyond.x, beyond.y);
    // Open land beside open land ends here too, as both forms are null.
    if (other == piece.form) return;
    // The neighbour may lie in the next cell, so its height is worked out with the shapes of that
    // cell.
    const Indices& near = land.formBin_[land.Bin(beyond.x, beyond.y)];
    const auto foot = [&](Vec3 top) {
        // Never above the top. If the neighbour is higher, the wall has no height and is left to
        // the neighbour's own turn, so each step is built once, from above.
        return Vec3{top.x, std::min(top.y, land.HeightOf(other, {top.x, top.z}, near)), top.z};
    };
    const Vec3 a = edge.Top(from), b = edge.Top(to);
    const float high = std::max(a.y - foot(a).y, b.y - foot(b).y);
    // Also ends the inner edges of a round pond: its triangles are different forms, but share one
    // bed.
    if (high < 0.004f) return;
    // The kerb counts by the upper piece, the pool by the lower one. Otherwise height decides: a
    // drop of 0.3 m gets the low wall's colour, one of 0.8 m the high wall's and stones.
    const bool isKerb = piece.form && piece.form->lift > 0, isPlain = isKerb || IsPool(other);
    const Color color = isKerb         ? pal::kCurb
                        : isPlain      ? kPoolWall
                        : high > kHigh ? kHighWall
                                       : kLowWall;
    Wall({foot(a), foot(b), b, a}, {edge.outwards.x, 0, edge.outwards.y}, color,
         !isPlain && high > kHigh);
}

void Land::Drawing::Wall(const std::array<Vec3, 4>& corners, Vec3 outwards, Color color,
                         bool isMasonry) const {
    // Both starts are read before LayStones, which may add corners of its own. Picture and body
    // count separately.
    const uint32_t first = uint32_t(out.vertices.size()), firstPoint = uint32_t(body.points.size());
    for (const Vec3 corner : corners) {
        out.Put(corner, outwards, color);
        body.points.push_back(corner);
    }
    if (isMasonry) LayStones(out, corners, outwards, color);
    const Vec3 a = corners[0], diagonal = corners[2] - a;
    // Adds the normals of both triangles, so the direction holds even where one has shrunk to
    // nothing because foot and top meet at an end.
    const Vec3 face = Cross(corners[1] - a, diagonal) + Cross(diagonal, corners[3] - a);
    // Where stones are laid, the flat wall is marked for the distance. Made after LayStones, so
    // the mark is for these two triangles alone.
    const Seen seen(out, isMasonry ? Mesh::Far : Mesh::Both);
    for (uint32_t i : {1, 2}) {
        uint32_t next = i + 1;
        // The corners may run either way round, so the winding is swapped if the face would look
        // into the piece.
        if (Dot(face, outwards) < 0) std::swap(i, next);
        out.Tri(first, first + i, first + next);
        body.triangles.insert(body.triangles.end(),
                              {firstPoint, firstPoint + i, firstPoint + next});
    }
}

} // namespace art::town
