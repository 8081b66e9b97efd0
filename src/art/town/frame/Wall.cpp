/*
 * Draws the face of a wall as a grid of quads with the openings left out, shades it by the colours
 * of its vertices and adds the sides of deep openings. DrawPanel leads: it cuts in the holes whose
 * depth takes in the wall's plane, then the covers, then the lines for the gradients, and draws
 * what remains before the rims. Within Grid a Rect holds u as x and v as z.
 */
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

// Walls are warmer above the ground, which throws light at them, and cooler under the eaves.
constexpr float kShadeReach = 1.1f;
constexpr Color kWarmShade = 0xb07a50, kCornerShade = 0x7a5038;

// Above a height of 2.2 the lower and upper gradients cannot overlap; colour 0 stays unshaded.
bool IsShaded(const Panel& panel) { return panel.y1 - panel.y0 > 2 * kShadeReach && panel.color; }
bool HasDarkCorners(const Panel& panel) {
    return IsShaded(panel) && panel.corner > 0 && panel.wall.hi - panel.wall.lo > 2 * panel.corner;
}

// The ends of the wall darken first, then the foot is warmed and the top put under the eaves; the
// point must be in the same coordinates as the panel's wall.
Color ShadeAt(const Panel& panel, Vec3 at) {
    if (!IsShaded(panel)) return panel.color;
    Color color = panel.color;
    if (HasDarkCorners(panel)) {
        const float u = panel.wall.alongX ? at.x : at.z;
        const float toCorner = std::min(u - panel.wall.lo, panel.wall.hi - u);
        color = Mixed(color, kCornerShade, 0.17f * Ramp(panel.corner, 0, toCorner));
    }
    color = Mixed(color, kWarmShade, 0.16f * Ramp(panel.y0 + kShadeReach, panel.y0, at.y));
    return UnderEaves(color, Ramp(panel.y1 - kShadeReach, panel.y1, at.y));
}

// Lines through all corners of the openings, so that the pieces between them meet.
class Grid {
public:
    // whole_ must stay declared before us_ and vs_, which start from its edges.
    explicit Grid(const Panel& panel)
        : panel_(panel), whole_{panel.wall.lo, panel.y0, panel.wall.hi, panel.y1},
          us_{whole_.x0, whole_.x1}, vs_{whole_.z0, whole_.z1} {}

    bool Cut(const Rect& opening);
    void CutShade();
    void Draw(Mesh& m);

private:
    const Panel& panel_;
    const Rect whole_;
    std::vector<Rect> openings_;
    std::vector<float> us_, vs_;

    void DrawPiece(Mesh& m, const Rect& piece) const;
};

// In a panel from 0 to 4 a door from 3 to 5 adds just the line at 3. Openings that share an edge
// add a line twice; Draw drops the empty pieces this makes.
bool Grid::Cut(const Rect& opening) {
    if (!whole_.Meets(opening, -0.001f)) return false;
    openings_.push_back(opening);
    for (const float u : {opening.x0, opening.x1})
        if (u > whole_.x0 && u < whole_.x1) us_.push_back(u);
    for (const float v : {opening.z0, opening.z1})
        if (v > whole_.z0 && v < whole_.z1) vs_.push_back(v);
    return true;
}

// The gradient ends at a line that is there anyway, if it can.
void CutNear(std::vector<float>& lines, float at) {
    // Colour is set at the corners of pieces, so without a line the gradient would stretch over a
    // whole piece. A blank wall 3 high gets lines at 1.1 and 1.9, but a sill at 0.9 takes the
    // place of the first.
    if (std::ranges::none_of(lines, [&](float x) { return std::abs(x - at) < 0.65f; }))
        lines.push_back(at);
}

void Grid::CutShade() {
    if (IsShaded(panel_))
        for (const float v : {whole_.z0 + kShadeReach, whole_.z1 - kShadeReach}) CutNear(vs_, v);
    if (HasDarkCorners(panel_))
        for (const float u : {whole_.x0 + panel_.corner, whole_.x1 - panel_.corner})
            CutNear(us_, u);
}

void Grid::Draw(Mesh& m) {
    constexpr float kSliver = 0.0005f;
    std::ranges::sort(us_);
    std::ranges::sort(vs_);
    m.Ink(panel_.color);
    for (size_t i = 0; i + 1 < us_.size(); ++i)
        for (size_t k = 0; k + 1 < vs_.size(); ++k) {
            const Rect piece{us_[i], vs_[k], us_[i + 1], vs_[k + 1]};
            // Lines run along the edges of the openings, so a piece is either open or closed as a
            // whole and its middle tells which.
            const Vec2 middle = piece.Middle();
            const bool isOpen = std::ranges::any_of(
                openings_, [&](const Rect& o) { return o.Has(middle.x, middle.y); });
            if (!isOpen && piece.Width() >= kSliver && piece.Depth() >= kSliver)
                DrawPiece(m, piece);
        }
}

void Grid::DrawPiece(Mesh& m, const Rect& piece) const {
    // An index, since adding vertices may move the vector's storage; those from here on are the
    // new ones.
    const size_t first = m.vertices.size();
    DrawFace(m, panel_.wall, piece);
    for (Vertex& vertex : std::span(m.vertices).subspan(first))
        vertex.color = ShadeAt(panel_, vertex.pos);
}

// From the face of the wall to the pane or the leaf.
void DrawRim(Mesh& m, const Panel& panel, const Frame::Hole& hole) {
    const Wall& wall = panel.wall;
    const float lo = std::max(hole.lo, wall.lo), hi = std::min(hole.hi, wall.hi),
                y0 = std::max(hole.y0, panel.y0), y1 = std::min(hole.y1, panel.y1);
    const Vec3 along = AlongWall(wall.alongX, 1, 0, 0), up{0, 1, 0};
    const auto side = [&](Vec2 from, Vec2 to, Vec3 normal) {
        const auto at = [&](Vec2 corner, float plane) {
            return AlongWall(wall.alongX, corner.x, corner.y, plane);
        };
        DrawFace(m, at(from, wall.plane), at(to, wall.plane), at(to, hole.mid), at(from, hole.mid),
                 normal);
    };
    m.Ink(panel.rim);
    side({lo, y0}, {lo, y1}, along);
    side({hi, y0}, {hi, y1}, -along);
    side({lo, y1}, {hi, y1}, -up);
    side({lo, y0}, {hi, y0}, up);
}

} // namespace

Wall WallOf(const Rect& r, Side side) {
    const bool alongX = IsAlongX(side);
    return {alongX, EdgeOf(r, side), alongX ? r.x0 : r.z0, alongX ? r.x1 : r.z1,
            side == East || side == North ? 1.f : -1.f};
}

Wall WallOf(const Frame::Hole& hole) {
    const float out = hole.alongX ? std::cos(Rad(hole.yaw)) : std::sin(Rad(hole.yaw));
    return {hole.alongX, hole.mid, hole.lo, hole.hi, out > 0 ? 1.f : -1.f};
}

void DrawBar(Mesh& m, const Wall& wall, const Rect& area, float from, float to) {
    // With out at -1 a greater distance before the wall is a lower coordinate, hence Min and Max.
    const Vec3 a = wall.At(area.x0, area.z0, from), b = wall.At(area.x1, area.z1, to);
    m.Box(Min(a, b), Max(a, b));
}

void DrawFace(Mesh& m, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Vec3 normal) {
    // The corners must go round the quad, in either direction; their order is turned where the
    // face would look away from normal.
    if (Dot(Cross(b - a, c - a), normal) > 0)
        m.Quad(a, b, c, d);
    else
        m.Quad(d, c, b, a);
}

void DrawFace(Mesh& m, const Wall& wall, const Rect& area) {
    DrawFace(m, wall.At(area.x0, area.z0), wall.At(area.x1, area.z0), wall.At(area.x1, area.z1),
             wall.At(area.x0, area.z1), wall.Normal());
}

void DrawPanel(Mesh& m, const Frame& frame, const Panel& panel, std::span<const Rect> covers) {
    Grid grid(panel);
    std::vector<const Frame::Hole*> holes;
    // Cut runs just for holes that pierce this wall, and those outside the panel get no rim.
    for (const Frame::Hole& hole : frame.holes)
        if (panel.wall.Has(hole) && grid.Cut(AreaOf(hole))) holes.push_back(&hole);
    for (const Rect& cover : covers) grid.Cut(cover);
    grid.CutShade();
    grid.Draw(m);
    if (!panel.rim) return;
    for (const Frame::Hole* hole : holes) {
        const Vec2 middle = AreaOf(*hole).Middle();
        const bool isCovered = std::ranges::any_of(
            covers, [&](const Rect& cover) { return cover.Has(middle.x, middle.y); });
        if (!isCovered) DrawRim(m, panel, *hole);
    }
}

} // namespace art::town
