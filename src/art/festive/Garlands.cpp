/*
 * Adds lamps, and what holds them, to a mesh the caller owns. Sagging turns two ends into points
 * on a hanging curve; the wire, the bulbs of a garland and the hooks of the lanterns are all taken
 * from it, each with its own gap, so they lie along one line. Sprinkle strews bulbs over another
 * mesh's triangles instead. Tones are picked by the remainder of a count, so a list of them must
 * not be empty.
 */
#include "art/festive/Garlands.h"

#include "art/shapes/Chance.h"
#include "art/shapes/Forms.h"
#include "art/shapes/Palette.h"

namespace art {

namespace {

constexpr Color kWire = 0x2a3040;

void Wire(Mesh& m, Vec3 from, Vec3 to, float sag) {
    m.Ink(kWire).Tube(Sagging(from, to, sag, Distance(from, to) / 8), 0.009f, 3);
}

Vec3 SomewhereOn(Vec3 a, Vec3 b, Vec3 c, Chance& dice) {
    // The root makes up for the triangle growing wider from a towards the far edge; without it the
    // points would crowd at a.
    const float out = std::sqrt(dice.Unit());
    return Blend(a, Blend(b, c, dice.Unit()), out);
}

} // namespace

// Six corners: there are tens of thousands of them.
void Bulb(Mesh& m, Vec3 at, Color color, float radius) {
    constexpr Vec3 kCorners[] = {{1, 0, 0},  {0, 0, 1}, {-1, 0, 0},
                                 {0, 0, -1}, {0, 1, 0}, {0, -1, 0}};
    const auto first = uint32_t(m.Ink(color, Surface::Lamp).vertices.size());
    for (const Vec3 corner : kCorners) m.Put(at + corner * radius, corner, color);
    for (uint32_t i = 0; i < 4; ++i) {
        // Top and bottom go round in opposite orders, so that both face outward.
        m.Tri(first + 4, first + (i + 1) % 4, first + i);
        m.Tri(first + 5, first + i, first + (i + 1) % 4);
    }
}

void Lantern(Mesh& m, Vec3 hook, Color color, float radius) {
    const Vec3 half{0, radius * 1.25f, 0}, middle = hook - half * 1.15f;
    m.Ink(color, Surface::Lamp).Ball(middle, {radius, half.y, radius}, 10, 6);
    m.Ink(kWire).Rod(hook, middle - half * 1.08f, radius * 0.42f, radius * 0.42f, 7);
}

void LitStar(Mesh& m, Vec3 at, Color color, float radius) {
    Local upright(m, Move(at) * Tilt(-90));
    Star(m.Ink(color, Surface::Lamp), radius, radius * 0.45f, 5, -radius * 0.1f, radius * 0.1f);
}

std::vector<Vec3> Sagging(Vec3 from, Vec3 to, float sag, float gap) {
    // Rounded to whole steps, so the gap is only near the one asked for: 8.6 at a gap of 1.1 gives
    // 8 steps and 9 points, both ends among them.
    const int steps = std::max(1, int(std::round(Distance(from, to) / gap)));
    std::vector<Vec3> points;
    for (int i = 0; i <= steps; ++i) {
        const float t = float(i) / float(steps);
        // Halfway, 4 * t * (1 - t) is 1, so sag is the deepest drop; at the ends it is 0.
        points.push_back(Blend(from, to, t) - Vec3{0, 4 * sag * t * (1 - t), 0});
    }
    return points;
}

void Garland(Mesh& m, Vec3 from, Vec3 to, float sag, Tones tones) {
    Wire(m, from, to, sag);
    for (size_t i = 0; const Vec3 at : Sagging(from, to, sag, 0.3f))
        Bulb(m, at, tones[i++ % tones.size()]);
}

void Lanterns(Mesh& m, Vec3 from, Vec3 to, float sag, Tones tones) {
    Wire(m, from, to, sag);
    const std::vector<Vec3> hooks = Sagging(from, to, sag, 1.1f);
    // The two ends stay bare: 9 hooks carry 7 lanterns.
    for (size_t i = 1; i + 1 < hooks.size(); ++i) Lantern(m, hooks[i], tones[i % tones.size()]);
}

void Pole(Mesh& m, Vec3 foot, float height, Color color) {
    const Vec3 top = foot + Vec3{0, height, 0};
    m.Ink(color, Surface::Satin).Rod(foot - Vec3{0, 0.2f, 0}, top, 0.06f, 0.04f, 7, false);
    m.Ink(pal::kGold, Surface::Gloss).Ball(top, Vec3{0.08f}, 8, 5);
}

void Sprinkle(Mesh& m, const MeshData& over, Vec4 within, float perSquareMetre, Tones tones) {
    Chance dice(7);
    const std::vector<uint32_t>& corners = over.lists[MeshData::Near];
    float due = 0;
    for (size_t i = 0; i + 2 < corners.size(); i += 3) {
        const Vec3 a = over.VertexAt(corners[i]).pos, b = over.VertexAt(corners[i + 1]).pos,
                   c = over.VertexAt(corners[i + 2]).pos, out = Cross(b - a, c - a);
        // Only the first corner is asked, so a triangle across the border counts wholly or not at
        // all.
        if (a.x < within.x || a.z < within.y || a.x > within.z || a.z > within.w) continue;
        // Fractions carry over to the next triangle, or small ones would get no bulb: at 0.45
        // each, the third brings 1.35, hangs one and leaves 0.35.
        for (due += Length(out) / 2 * perSquareMetre; due >= 1; --due)
            Bulb(m, SomewhereOn(a, b, c, dice) + Normalize(out) * 0.04f,
                 tones[dice.Next() % tones.size()]);
    }
}

} // namespace art
