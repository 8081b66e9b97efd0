/*
 * Puts roofs on the parts of a building. DrawRoofs passes over parts wholly covered by a higher
 * one and asks LeanOf about the rest: where a higher part cuts into one, a LeanTo rests against it
 * and flat ledges fill what is left, and otherwise DrawRoofOf sets a free roof. Free roofs are
 * numbered by `step`, which shifts their height and eaves a little so that overlapping ones do not
 * share planes. All drawing goes through one Carpenter into one Structure, which joins the
 * building's shell at the end.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

constexpr float kInWall = 0.011f; // metres: what lies in one plane with the wall would flicker

// A roof that leans against the wall of a higher part, which is at -z.
class LeanTo {
public:
    // Turned so that the higher wall is at local -z whichever side it is on. Members are set in
    // the order of their declaration, which matters here: rise_ needs z_, and foot_ needs both. At
    // 3 deep, z_ is 1.5, rise_ 0.825 and foot_ -0.124, which carries the slope on downwards over
    // the eaves.
    LeanTo(Carpenter& carpenter, const Look& look, const Rect& r, Side wall, float y)
        : carpenter_(carpenter), m_(carpenter.m), look_(look),
          here_(m_, Move({r.Middle().x, y, r.Middle().y}) * Turn(kFacing[wall] + 180)),
          x_((IsAlongX(wall) ? r.Width() : r.Depth()) / 2),
          z_((IsAlongX(wall) ? r.Depth() : r.Width()) / 2), rise_(std::min(z_ * 0.55f, 1.1f)),
          foot_(-rise_ * kEaves / (2 * z_)) {}
    void Draw() {
        DrawTiles();
        DrawBoards();
        for (const float side : kSides) DrawEnd(side);
    }

private:
    // The tiles and the underside stop kBeforeWall short of the higher wall, so as not to lie in
    // its plane.
    static constexpr float kEaves = 0.45f, kThick = 0.1f, kBeforeWall = 0.004f;
    Carpenter& carpenter_;
    Mesh& m_;
    const Look& look_;
    const Local here_;
    const float x_, z_, rise_, foot_; // half as wide and deep as what it covers

    // Half the width with the overhang at the ends, 0.27 on each side.
    float End() const { return x_ + kEaves * 0.6f; }
    void DrawTiles();
    void DrawBoards();
    void DrawEnd(float side);
};

void LeanTo::DrawTiles() {
    // Stripes in two shades stand for rows of tiles: with x_ at 3 there are 10, each 0.654 wide.
    const int ribs = std::max(4, int(x_ * 3.6f));
    const float wide = 2 * End() / float(ribs), low = foot_ + kThick, high = rise_ + kThick;
    for (int i = 0; i < ribs; ++i) {
        const float a = wide * float(i) - End(), b = a + wide;
        m_.Ink(i % 2 ? Darker(look_.tiles, 0.1f) : look_.tiles)
            .Quad({a, low, z_ + kEaves}, {b, low, z_ + kEaves}, {b, high, kBeforeWall - z_},
                  {a, high, kBeforeWall - z_});
    }
    // The whole slope in one piece, without stripes.
    carpenter_.Hold({-End(), low, z_ + kEaves}, {End(), low, z_ + kEaves}, {End(), high, -z_},
                    {-End(), high, -z_});
}

void LeanTo::DrawBoards() { // along the eaves, and below
    const float x = End(), front = z_ + kEaves, back = kBeforeWall - z_;
    m_.Ink(pal::kWhite)
        .Quad({-x, foot_, front}, {x, foot_, front}, {x, foot_ + kThick, front},
              {-x, foot_ + kThick, front});
    // Corners run the other way round than those of the tiles, so that this side faces down. It is
    // still white from the board before.
    m_.Quad({x, foot_, front}, {-x, foot_, front}, {-x, rise_, back}, {x, rise_, back});
}

void LeanTo::DrawEnd(float side) {
    const float x = side * End(), front = z_ + kEaves;
    DrawFace(m_.Ink(pal::kWhite), {x, foot_, front}, {x, foot_ + kThick, front},
             {x, rise_ + kThick, -z_}, {x, rise_, -z_}, {side, 0, 0});
    // The underside of the roof crosses height 0 just above the outer wall, at z_, so this
    // triangle closes the gap between the top of the side wall and the slope.
    const Vec3 wall[] = {{side * x_, 0, z_}, {side * x_, 0, -z_}, {side * x_, rise_, -z_}};
    m_.Ink(UnderEaves(look_.lower ? look_.lower : look_.outside));
    // Reversed for the other end, or it would face inwards.
    side > 0 ? m_.Fan(wall) : m_.Fan(std::array{wall[2], wall[1], wall[0]});
}

// How the roof of a part meets higher ones.
struct Lean {
    Rect roof;
    std::optional<Side> wall; // on which side a higher part rises, if one does
    std::vector<Rect> ledges; // beside the roof
};

// Of what is left of it, the largest piece beside a higher part keeps the roof.
Side CutBeside(Rect& r, const Rect& higher) {
    // In the order of Side, as the index becomes one. For a part 10 by 8 and a higher one from x =
    // 6 across its full depth, West keeps 6 * 8 = 48 and wins, so the roof ends at x = 6 and leans
    // on its East side. A strip that does not exist counts as zero or less.
    const float left[] = {(higher.z0 - r.z0) * r.Width(), (r.x1 - higher.x1) * r.Depth(),
                          (r.z1 - higher.z1) * r.Width(), (higher.x0 - r.x0) * r.Depth()};
    const Side largest = Side(std::ranges::max_element(left) - left);
    if (largest == South) r.z1 = higher.z0;
    if (largest == East) r.x0 = higher.x1;
    if (largest == North) r.z0 = higher.z1;
    if (largest == West) r.x1 = higher.x0;
    return Opposite(largest);
}

Lean LeanOf(const Frame& frame, const Part& part) {
    Lean lean{part.rect, {}, {part.rect}};
    for (const Part& other : frame.house.parts) {
        // Higher means at least 0.5 above this top and starting at least 0.5 below it, so that
        // there is wall to lean on.
        const bool isHigher = other.y1 >= part.y1 + 0.5f && other.y0 <= part.y1 - 0.5f;
        if (!isHigher || !other.rect.Meets(part.rect, -0.3f)) continue;
        // Each higher part cuts what the ones before it left, and `wall` belongs to the last cut.
        lean.wall = CutBeside(lean.roof, other.rect);
        lean.ledges = Without(lean.ledges, other.rect);
    }
    // Only now is the roof's final shape known; what neither it nor a higher part covers stays as
    // ledges.
    lean.ledges = Without(lean.ledges, lean.roof);
    return lean;
}

void DrawLean(const Frame& frame, Carpenter& carpenter, const Part& part, const Lean& lean) {
    // Needs lean.wall to be set, as DrawRoofs checks. The LeanTo is gone at the end of this
    // statement, and its local frame with it, so the ledges below use the building's coordinates.
    LeanTo(carpenter, frame.look, lean.roof, *lean.wall, part.y1).Draw();
    for (const Rect& whole : lean.ledges) {
        const Rect r = whole.Grown(-kInWall);
        carpenter.Box({r.x0, part.y1 - 0.087f, r.z0}, {r.x1, part.y1 + 0.013f, r.z1},
                      frame.look.frame);
    }
}

bool IsBelowAnother(const Frame& frame, const Part& part) { // which stands on all of it
    return std::ranges::any_of(frame.house.parts, [&](const Part& other) {
        const Rect &r = part.rect, &q = other.rect;
        // The strict comparison of tops also keeps a part from covering itself.
        return other.y1 > part.y1 + 0.5f && other.y0 < part.y1 + 0.2f && q.x0 <= r.x0 &&
               q.x1 >= r.x1 && q.z0 <= r.z0 && q.z1 >= r.z1;
    });
}

// Its ridge runs along the longer side; `step` sets it off from the others.
void DrawRoof(Carpenter& carpenter, const Look& look, const Rect& r, float y, int step) {
    const bool alongX = r.Width() >= r.Depth();
    // x is half the longer side and z half the shorter, whichever way the part lies; the turn by
    // 90 makes up for it.
    const float x = (alongX ? r.Width() : r.Depth()) / 2, z = (alongX ? r.Depth() : r.Width()) / 2;
    const Local here(carpenter.m, Move({r.Middle().x, y, r.Middle().y}) * Turn(alongX ? 0 : 90));
    const float eaves = look.eaves + 0.04f * float(step), high = z * look.rise;
    switch (look.roof) {
    case Look::Gable:
        return carpenter.Gable({0, 0, 0}, x, z, high, look.tiles, eaves);
    case Look::Hip:
        return carpenter.Hip({0, 0, 0}, x, z, high * (1 + 0.05f * float(step)),
                             std::max(x - z * 0.9f, 0.4f), look.tiles, eaves, look.curl,
                             std::clamp(int(x * 2.4f), 8, 40));
    case Look::Barrel:
        return carpenter.Barrel({0, 0, 0}, x, z, high, look.tiles);
    case Look::Flat:
        return carpenter.Flat({0, 0, 0}, x, z, Lighter(look.outside, 0.4f), 0.45f);
    case Look::None:
        return;
    }
}

void DrawRoofOf(const Frame& frame, Carpenter& carpenter, const Part& part, int step) {
    const Rect& r = part.rect;
    // The first roof lies right on the part, the third 0.04 higher.
    const float y = part.y1 + 0.02f * float(step - 1);
    DrawRoof(carpenter, frame.look, r, y, step);
    frame.site.Box({r.x0, part.y1 - 0.2f, r.z0}, {r.x1, part.y1 + 0.04f, r.z1});
    if (step == 1) return;
    // Fills that gap from below the part's top to just above the raised foot of the roof, so the
    // first roof needs none.
    const Rect behind = r.Grown(-kInWall); // no light falls in between wall and roof
    carpenter.Box({behind.x0, part.y1 - 0.087f, behind.z0}, {behind.x1, y + 0.013f, behind.z1},
                  frame.look.outside);
}

} // namespace

void DrawRoofs(const Frame& frame) {
    if (frame.look.roof == Look::None || !frame.HasOutside()) return;
    Structure b;
    // Draws into `b`, which is handed over only after the loop.
    Carpenter carpenter(b);
    carpenter.outside = frame.look.outside;
    int step = 0;
    for (const Part& part : frame.house.parts) {
        if (IsBelowAnother(frame, part)) continue;
        const Lean lean = LeanOf(frame, part);
        // `step` grows only for free roofs, so lean-tos do not use up a number.
        lean.wall ? DrawLean(frame, carpenter, part, lean)
                  : DrawRoofOf(frame, carpenter, part, ++step);
    }
    frame.site.Add(frame.site.Shell(frame.house), b, {0, 0, 0}, 0);
}

} // namespace art::town
