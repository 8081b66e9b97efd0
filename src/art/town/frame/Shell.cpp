/*
 * Draws the outer walls of a building, part by part and side by side. CoversOf finds what other
 * parts hide of a wall, and DrawWall leaves that out of its panels for plinth, ground floor and
 * upper floors. Pilasters and bands follow only on walls that nothing covers, even in part, as
 * they are drawn without regard to covers. DrawWall and DrawBands need at least one floor in the
 * house.
 */
#include "art/town/frame/Parts.h"
#include "art/town/frame/Wall.h"

namespace art::town {

namespace {

// Other parts of the building that stand against this one, in u and v of its wall.
std::vector<Rect> CoversOf(const Frame& frame, size_t part, Side side) {
    constexpr float kFlush = 0.03f;
    const std::vector<Part>& parts = frame.house.parts;
    const Wall wall = WallOf(parts[part].rect, side);
    std::vector<Rect> covers;
    for (size_t i = 0; i < parts.size(); ++i) {
        if (i == part) continue;
        const Part& other = parts[i];
        const Wall face = WallOf(other.rect, side), back = WallOf(other.rect, Opposite(side));
        // Distances outwards from this wall to the near and far faces of the other part.
        const float before = (face.plane - wall.plane) * wall.out,
                    behind = (back.plane - wall.plane) * wall.out;
        // Covers if it starts at or behind this wall and reaches beyond it. Where two faces are
        // flush, `before` is 0: the later part finds itself covered, the earlier does not, and so
        // exactly one of them is drawn.
        if (behind <= 0.01f && before >= (i < part ? -kFlush : kFlush)) // the first of two
            covers.push_back({face.lo, other.y0, face.hi, other.y1});
    }
    return covers;
}

// Between a plinth and the roof; the ground floor may have a colour of its own.
void DrawWall(const Frame& frame, const Part& part, const Wall& wall,
              std::span<const Rect> covers) {
    const Look& look = frame.look;
    const std::vector<float>& floors = frame.house.floors;
    Mesh& m = frame.Shell();
    // The plinth ends at the ground floor, but is at most 1 high.
    const float base = std::min(floors[0], part.y0 + 1);
    const bool hasPlinth = part.y0 < frame.house.ground + 0.1f && base > part.y0 + 0.05f;
    if (hasPlinth)
        DrawPanel(m, frame,
                  {wall.Before(0.03f).Longer(0.03f), part.y0 - 0.4f, base - 0.02f, look.base},
                  covers);
    // Starts 0.03 below the plinth's upper edge, hidden behind it, so no slit shows between them.
    const float foot = (hasPlinth ? base : part.y0) - 0.05f;
    const bool hasUpperFloor = floors.size() > 1 && part.y1 > floors[1] + 0.5f;
    // Where the colour changes. Without a lower colour this is the foot, and the first panel falls
    // away; without an upper floor it is the top, and the second does. With floors at 0.3 and 3.3
    // and a top of 6.5 it is 3.2.
    const float lower = !look.lower ? foot : hasUpperFloor ? floors[1] - 0.1f : part.y1;
    if (lower > foot) DrawPanel(m, frame, {wall, foot, lower, look.lower, look.frame}, covers);
    if (lower < part.y1)
        DrawPanel(m, frame, {wall, lower, part.y1, look.outside, look.frame}, covers);
}

void DrawPilasters(const Frame& frame, const Part& part, const Wall& wall) {
    constexpr float kHalf = 0.24f, kPitch = 5.5f, kInset = 0.22f, kApart = 0.34f;
    Mesh& m = frame.Shell();
    m.Ink(frame.look.pilaster);
    const float length = wall.hi - wall.lo;
    // One more pilaster than fields: a wall 12 long has 2 fields and pilasters at 0.22, 6 and
    // 11.78. The outer ones are moved in from the corners.
    const int fields = std::max(1, int(std::round(length / kPitch)));
    for (int i = 0; i <= fields; ++i) {
        const float u = std::clamp(wall.lo + length * float(i) / float(fields), wall.lo + kInset,
                                   wall.hi - kInset);
        // Height is not looked at: a pilaster runs the full height, so a hole in one storey is
        // enough to leave it out.
        const bool isInTheWay = std::ranges::any_of(frame.holes, [&](const Frame::Hole& hole) {
            return wall.Has(hole) && hole.lo < u + kApart && hole.hi > u - kApart;
        });
        if (!isInTheWay)
            DrawBar(m, wall, {u - kHalf, part.y0 - 0.2f, u + kHalf, part.y1 - 0.02f}, -0.03f,
                    0.16f);
    }
}

void DrawBands(const Frame& frame, const Part& part, const Wall& wall) { // at each floor
    const std::vector<float>& floors = frame.house.floors;
    // They meet at the corners, where no face may lie in another.
    const float beyond = wall.alongX ? 0.07f : 0.06f, half = wall.alongX ? 0.1f : 0.097f;
    frame.Shell().Ink(frame.look.band);
    const auto band = [&](float y) {
        // Keeps bands off the lowest metre of a part and off floors above its top.
        if (y >= part.y0 + 1 && y <= part.y1)
            DrawBar(frame.Shell(), wall, {wall.lo - beyond, y - half, wall.hi + beyond, y + half},
                    -0.02f, 0.07f);
    };
    // The ground floor is left out. A floor at 3.3 has its band around 3.18, so the band ends just
    // below it.
    for (const float floor : std::span(floors).subspan(1)) band(floor - 0.12f);
    band(part.y1 - 0.16f);
}

} // namespace

void DrawShell(const Frame& frame) {
    const std::vector<Part>& parts = frame.house.parts;
    for (size_t i = 0; i < parts.size(); ++i)
        for (const Side side : kAllWalls) {
            const Wall wall = WallOf(parts[i].rect, side);
            const std::vector<Rect> covers = CoversOf(frame, i, side);
            DrawWall(frame, parts[i], wall, covers);
            if (!covers.empty()) continue;
            if (frame.look.pilaster) DrawPilasters(frame, parts[i], wall);
            if (frame.look.band) DrawBands(frame, parts[i], wall);
        }
}

} // namespace art::town
