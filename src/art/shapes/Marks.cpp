/*
 * Paints stickers from functions that tell how far a point lies outside a shape, negative within.
 * PaintMark finds the mark's row in kStickers, asks its body and detail functions at each pixel's
 * centre and turns the answers into soft-edged coverage. The white rim is the body's own distance
 * let out by kRim, so a new mark needs just a shape and a row.
 */
#include "art/shapes/Marks.h"

#include "math/Color.h"

#include <initializer_list>

namespace art {
namespace {

// A shape tells how far a point is outside of it. The picture reaches from -1 to 1, y upwards.
using Shape = float (*)(Vec2);

// Measures to the nearest segment, so ends and joints come out round. Neighbouring points must
// differ, as the squared length divides.
float Stroke(Vec2 p, std::initializer_list<Vec2> points, float radius) {
    float least = 9;
    for (const Vec2* a = points.begin(); a + 1 != points.end(); ++a) {
        const Vec2 way = a[1] - *a;
        const float along = std::clamp(Dot(p - *a, way) / Dot(way, way), 0.f, 1.f);
        least = std::min(least, Length(p - *a - way * along));
    }
    return least - radius;
}
float Disc(Vec2 p, Vec2 middle, float radius) { return Length(p - middle) - radius; }
Vec2 Folded(Vec2 p) { return {std::abs(p.x), p.y}; }

float None(Vec2) { return 9; }
float Heart(Vec2 p) {
    p = Folded(p);
    // The line x - y = 0.72 and its mirror image meet in the tip at y = -0.72; 0.707 turns the
    // sums into distances. The cut at y = 0.3 keeps this wedge out of the notch between the discs,
    // which ends near y = 0.49.
    const float tip = std::max((p.x - p.y - 0.72f) * 0.707f, (p.x + p.y - 0.55f) * 0.707f);
    return std::min(Disc(p, {0.34f, 0.225f}, 0.43f), std::max(tip, p.y - 0.3f));
}
float Laugh(Vec2 p) {
    p = Folded(p);
    const float mouth = std::max(Disc(p, {0, 0.02f}, 0.3f), p.y - 0.02f);
    return std::min(mouth, Stroke(p, {{0.2f, 0.24f}, {0.3f, 0.34f}, {0.4f, 0.24f}}, 0.05f));
}
float Veins(Vec2 p) {
    return Stroke({std::abs(p.x), std::abs(p.y)},
                  {{0.22f, 0.68f}, {0.25f, 0.42f}, {0.31f, 0.31f}, {0.42f, 0.25f}, {0.68f, 0.22f}},
                  0.11f);
}
float Note(Vec2 p) {
    return std::min(Disc(p, {-0.22f, -0.45f}, 0.32f),
                    Stroke(p, {{0, -0.45f}, {0, 0.68f}, {0.4f, 0.4f}, {0.44f, 0.12f}}, 0.1f));
}
float Up(Vec2 p) {
    p = Folded(p);
    const float head = std::max((p.x + p.y - 0.74f) * 0.707f, 0.08f - p.y);
    return std::min(head, std::max(p.x - 0.24f, std::abs(p.y + 0.25f) - 0.45f)) - 0.04f;
}
float Down(Vec2 p) { return Up({p.x, -p.y}); }
float Face(Vec2 p) { return Disc(p, {}, 0.78f); }
float Smile(Vec2 p) {
    p = Folded(p);
    return std::min(Stroke(p, {{0.27f, 0.12f}, {0.27f, 0.28f}}, 0.08f),
                    Stroke(p, {{0, -0.44f}, {0.22f, -0.37f}, {0.4f, -0.18f}}, 0.06f));
}
float Frown(Vec2 p) {
    p = Folded(p);
    return std::min({Disc(p, {0.28f, 0.06f}, 0.09f),
                     Stroke(p, {{0.13f, 0.22f}, {0.45f, 0.38f}}, 0.06f),
                     Stroke(p, {{0, -0.28f}, {0.17f, -0.32f}, {0.3f, -0.43f}}, 0.06f)});
}
float Zed(Vec2 p) {
    return Stroke(p, {{-0.42f, 0.5f}, {0.5f, 0.58f}, {-0.48f, -0.58f}, {0.48f, -0.5f}}, 0.16f);
}
float Blades(Vec2 p) {
    const float x = std::abs(p.x), y = std::abs(p.y);
    // Reaches 0.24 / 0.33 = 0.73 along the axes but 0.27 along the diagonals, which makes four
    // points.
    return 0.33f * std::max(x, y) + 0.94f * std::min(x, y) - 0.24f;
}
float Hub(Vec2 p) { return Disc(p, {}, 0.11f); }

struct Sticker {
    Mark mark;
    Shape body;
    Color color;
    Shape detail = None;
    Color ink = 0x5a3a2a;
};
constexpr Sticker kStickers[] = {
    {Mark::Heart, Heart, 0xffc83e, Laugh}, // friends
    {Mark::Anger, Veins, 0xe8382e},
    {Mark::Note, Note, 0xffa81e},
    {Mark::Up, Up, 0xff8a2e},
    {Mark::Down, Down, 0x4f86e0},
    {Mark::Smile, Face, 0xffd23e, Smile},
    {Mark::Frown, Face, 0xf2644a, Frown},
    {Mark::Sleep, Zed, 0x5a8fe8},
    {Mark::ThrowingStar, Blades, 0x6a7484, Hub, 0x2a2e38},
};

constexpr float kRim = 0.085f, kPixel = 2.f / kMarkPixels;

// Softens an edge over two pixels, one on each side of the line.
float Within(float outside) { return Ramp(kPixel, -kPixel, outside); }

} // namespace

std::vector<uint8_t> PaintMark(Mark mark) {
    // The result of find is used unchecked, so each Mark needs its row.
    const Sticker& sticker = *std::ranges::find(kStickers, mark, &Sticker::mark);
    std::vector<uint8_t> rgba;
    for (int row = 0; row < kMarkPixels; ++row)
        for (int column = 0; column < kMarkPixels; ++column) {
            const Vec2 p{(float(column) + 0.5f) * kPixel - 1, 1 - (float(row) + 0.5f) * kPixel};
            const float outside = sticker.body(p);
            const Vec3 lit = Blend(Channels(sticker.color), Vec3{1}, 0.15f * (p.y + 1) / 2);
            // Outside the body the colour is plain white, which gives the rim its look; the alpha
            // below reaches 0.085 further, about 4 pixels.
            const Vec3 c = Blend(Blend(Vec3{1}, lit, Within(outside)), Channels(sticker.ink),
                                 Within(sticker.detail(p)));
            for (const float part : {c.x, c.y, c.z, Within(outside - kRim)})
                rgba.push_back(uint8_t(part * 255));
        }
    return rgba;
}

} // namespace art
