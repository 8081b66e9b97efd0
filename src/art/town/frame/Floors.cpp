/*
 * Covers the floors of rooms with boards, tiles or checks. PatternOf picks the kind and the size
 * of a piece from the colour and the area of the whole room; DrawFlooring lays that grid over the
 * parts it is given, cuts the pieces at their edges and inks each by its place in the grid.
 */
#include "art/town/frame/Parts.h"
#include "art/town/ground/Soils.h"

namespace art::town {

namespace {

// Of a floor: warm colours become boards along the room, cool ones tiles. None is long, so that it
// can be darker at one end than at the other.
struct Pattern {
    enum Kind { Boards, Tiles, Checks } kind;
    float wide, deep; // of one piece, along x and along z
    bool alongX;
};

Pattern PatternOf(const Look& look, const Rect& floor, Color color) {
    const bool alongX = floor.Width() > floor.Depth(), isHall = floor.Width() * floor.Depth() > 250;
    if (look.checks && color == look.floor) return {Pattern::Checks, 0.9f, 0.9f, alongX};
    if (!IsWood(color)) {
        const float tile = isHall ? 2.4f : 1.2f;
        return {Pattern::Tiles, tile, tile, alongX};
    }
    const float length = isHall ? 3.6f : 2.1f, wide = isHall ? 1.2f : 0.6f;
    return {Pattern::Boards, alongX ? length : wide, alongX ? wide : length, alongX};
}

Color ColorOf(const Pattern& pattern, const Look& look, Color color, int i, int k) {
    const bool isSecond = (i + k) & 1;
    switch (pattern.kind) {
    case Pattern::Boards:
        // The row alone counts, so boards that follow each other share a shade: rows 0, 1, 2 and 3
        // are darker by 0, 0.07, 0.035 and 0.
        return Darker(color, 0.035f * float((pattern.alongX ? k : i) * 5 % 3));
    case Pattern::Tiles:
        return Darker(color, isSecond ? 0.06f : 0);
    case Pattern::Checks:
        break;
    }
    return isSecond ? look.checks : Darker(color, 0);
}

} // namespace

// Red must exceed blue by more than 40: 0xdcb483 has 220 against 131 and is wood, 0xdce9e6 has 220
// against 230 and is not.
bool IsWood(Color floor) { return (floor >> 16 & 255) > (floor & 255) + 40; }

void DrawFlooring(const Frame& frame, const Frame::Space& room, const std::vector<Rect>& parts) {
    constexpr float kSliver = 1e-3f;
    const Rect& whole = room.rect;
    const Color color = frame.PaintOf(room).floor;
    const Pattern pattern = PatternOf(frame.look, whole, color);
    Mesh& m = frame.Inside(room);
    // Counted from the corner of the room, not of the part, so that the pattern runs on unbroken
    // from one part to the next.
    const auto x = [&](int i) { return whole.x0 + float(i) * pattern.wide; };
    const auto z = [&](int k) { return whole.z0 + float(k) * pattern.deep; };
    for (const Rect& r : parts)
        for (int i = int((r.x0 - whole.x0) / pattern.wide); x(i) < r.x1 - kSliver; ++i)
            for (int k = int((r.z0 - whole.z0) / pattern.deep); z(k) < r.z1 - kSliver; ++k) {
                const Rect piece{std::max(r.x0, x(i)), std::max(r.z0, z(k)),
                                 std::min(r.x1, x(i + 1)), std::min(r.z1, z(k + 1))};
                if (piece.Width() < kSliver || piece.Depth() < kSliver) continue;
                m.Ink(ColorOf(pattern, frame.look, color, i, k), kFloor);
                FaceUp(m, piece, room.y0);
            }
}

} // namespace art::town
