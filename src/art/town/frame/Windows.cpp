/*
 * Draws a window and its curtains from a hole in the wall. DrawWindow puts glass in one mesh and a
 * painted pane in the shell, for the view from afar or for windows high up, then adds bars and a
 * sill for the near view. DrawCurtains works on the room side and ends the cloth above furniture,
 * so the furniture's colliders must be in the town before it runs. Pane picks the ink of a lit or
 * dark pane and leaves the drawing to its caller.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

// From afar the pane is painted and nothing needs to be behind it; high up it always is, to those
// outside.
void PaintPane(const Frame& frame, const Wall& wall, const Rect& pane) {
    constexpr float kHigh = 11;
    Mesh& m = frame.Shell();
    const bool isHigh = pane.z0 > frame.house.ground + kHigh;
    const Seen seen(m, isHigh ? Mesh::Both : Mesh::Far);
    isHigh ? Pane(m, frame.look.glass, wall.At(pane.x0, pane.z0))
           : m.Ink(frame.look.glass, Surface::Window);
    DrawFace(m, wall, pane);
}

void DrawBars(Mesh& m, const Wall& wall, const Rect& pane) {
    constexpr float kWide = 0.05f, kThick = 0.025f, kThin = 0.02f, kPitch = 0.95f;
    const Rect in = pane.Grown(-kWide);
    // Bottom and top take the whole width and the sides fit between them, so these bars do not
    // overlap at the corners.
    DrawBar(m, wall, {pane.x0, pane.z0, pane.x1, in.z0}, -kThick, kThick);
    DrawBar(m, wall, {pane.x0, in.z1, pane.x1, pane.z1}, -kThick, kThick);
    DrawBar(m, wall, {pane.x0, in.z0, in.x0, in.z1}, -kThick, kThick);
    DrawBar(m, wall, {in.x1, in.z0, pane.x1, in.z1}, -kThick, kThick);
    // A pane 1.4 wide stays whole, and one of 2 gets a bar in the middle; the second part comes at
    // about 1.6.
    const int parts = std::max(1, int(pane.Width() / kPitch + 0.3f));
    for (int i = 1; i < parts; ++i) {
        const float u = pane.x0 + pane.Width() * float(i) / float(parts);
        DrawBar(m, wall, {u - kWide / 2, in.z0, u + kWide / 2, in.z1}, -kThin, kThin);
    }
}

// Where something may hang down to there.
float AboveFurniture(const Town& town, const Bounds& thing) {
    constexpr float kApart = 0.05f;
    float foot = thing.lo.y;
    // A box that ends at 0.8 lifts the foot to 0.85; the highest one wins.
    for (const Collider& c : town.colliders)
        if (const Bounds box = BoundsOf(c); c.layer == Layer::Furniture && box.Meets(thing))
            foot = std::max(foot, box.hi.y + kApart);
    return foot;
}

void HangCurtain(const Frame& frame, Mesh& m, Vec3 low, Vec3 high, Vec3 half) {
    constexpr float kShortest = 0.4f;
    const float foot = AboveFurniture(frame.site.out, {low - half, high + half});
    // With the top at 2.3 and furniture up to 2, just 0.25 is left and no curtain hangs there.
    if (high.y - foot < kShortest) return;
    std::vector<Ring> fold;
    for (const float y : {foot, high.y}) {
        fold.push_back(FlatRing({high.x, y, high.z}, half.x, half.z));
        fold.back().pleat = 0.1f;
    }
    m.Ink(frame.look.curtain).Loft(fold, 12);
}

} // namespace

void DrawWindow(const Frame& frame, const Frame::Hole& window) {
    const Wall wall = WallOf(window);
    const Rect pane = AreaOf(window);
    DrawFace(frame.site.Shell(frame.house).mesh[Glass].Ink(pal::kGlass), wall, pane);
    PaintPane(frame, wall, pane);
    Mesh& m = frame.Shell();
    const Seen near(m, Mesh::Near);
    m.Ink(frame.look.frame);
    DrawBars(m, wall, pane);
    DrawBar(m, wall, {pane.x0 - 0.05f, pane.z0 - 0.05f, pane.x1 + 0.05f, pane.z0}, 0, 0.17f);
}

void DrawCurtains(const Frame& frame, const Frame::Hole& window) {
    constexpr float kBeyond = 0.12f, kApart = 0.06f; // metres
    Wall wall = WallOf(window);
    // The room lies against out, so the plane moves past that end of the hole's depth by kApart.
    wall.plane = wall.out > 0 ? window.from - kApart : window.to + kApart;
    Mesh& m = frame.Inside(window);
    const Vec3 half = AlongWall(wall.alongX, 0.19f, 0, 0.05f);
    for (const float u : {window.lo - 0.02f, window.hi + 0.02f})
        HangCurtain(frame, m, wall.At(u, window.y0 - kBeyond), wall.At(u, window.y1 + kBeyond),
                    half);
    const float rod = window.y1 + 0.13f;
    m.Ink(0xc8935c, Surface::Satin)
        .Rod(wall.At(window.lo - 0.3f, rod), wall.At(window.hi + 0.3f, rod), 0.02f, 0.02f, 5);
}

// At night half the rooms are dark, and no lamp is as bright as the next; here and there somebody
// watches television.
Mesh& Pane(Mesh& m, Color glass, Vec3 at) {
    // Seeded by the position alone, so a pane keeps its light when it is drawn again.
    Chance dice(uint32_t(int(at.x * 31) + int(at.y * 57) * 101 + int(at.z * 17) * 7919));
    const float share = dice.Unit();
    if (share < 0.5f) return m.Ink(glass, Surface::Gloss);
    if (share < 0.55f) return m.Ink(0x46688c, Surface::Lamp);
    return m.Ink(Darker(glass, dice.Between(0, 0.3f)), Surface::Window);
}

} // namespace art::town
