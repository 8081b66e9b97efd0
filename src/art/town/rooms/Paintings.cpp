/*
 * Builds flat pictures from coloured convex polygons in a mesh. A motif describes its shapes to
 * one Brush in shares of the canvas; the Brush turns them into mesh coordinates, compares each
 * with what it has laid so far and sets it a layer before whatever it covers. The order of calls
 * is therefore the order of painting: backgrounds first, details last. Small pictures get motif
 * and colours from the dice, while the mural is composed of fixed numbers.
 */
#include "art/town/rooms/Paintings.h"

#include "art/shapes/Palette.h"

#include <functional>

namespace art::town {

namespace {

using Outline = std::vector<Vec3>; // convex

// Projects the points on `way`. That is not scaled to length one, so the ends only compare with
// others taken along the same `way`.
std::pair<float, float> EndsAlong(Vec3 way, const Outline& outline) {
    float least = 1e9f, most = -1e9f;
    for (const Vec3 point : outline) {
        least = std::min(least, Dot(way, point));
        most = std::max(most, Dot(way, point));
    }
    return {least, most};
}

// Unless some edge has all of the other outline beyond it.
bool Overlap(const Outline& a, const Outline& b) {
    for (const Outline& outline : {std::cref(a), std::cref(b)})
        for (size_t i = 0; i < outline.size(); ++i) {
            // Two equal neighbouring points would make this edge, and so `across`, zero; all ends
            // would then be 0 and the outlines would pass for separate. Outlines must not repeat a
            // point.
            const Vec3 edge = outline[(i + 1) % outline.size()] - outline[i];
            // At right angles to the edge and without z, so the depth an earlier outline already
            // has plays no part.
            const Vec3 across{edge.y, -edge.x, 0};
            const auto [leastOfA, mostOfA] = EndsAlong(across, a);
            const auto [leastOfB, mostOfB] = EndsAlong(across, b);
            // Outlines that merely touch count as apart and may share a layer.
            if (mostOfA <= leastOfB || mostOfB <= leastOfA) return false;
        }
    return true;
}

// What lies over something else is a layer before it, as two on one plane would flicker.
class Brush {
public:
    // Depth is worked out only against shapes of the same Brush, so one must serve for the whole
    // picture.
    Brush(Mesh& m, float wide, float high, float layer) : m_(m), size_{wide, high}, layer_(layer) {}

    // All measures are shares of the canvas, from its lower left corner.
    void Shape(Color color, std::initializer_list<Vec2> outline) {
        Outline points;
        for (const Vec2 p : outline) points.push_back(At(p));
        Lay(color, points);
    }
    void Band(Color color, float low, float high) {
        Shape(color, {{0, low}, {1, low}, {1, high}, {0, high}});
    }
    // As round as it is wide, whatever the canvas; `from` and `to` in half turns.
    void Round(Color color, Vec2 middle, float radius, float from = 0, float to = 2,
               int sides = 10) {
        const float r = radius * size_.y;
        Outline points;
        // A full circle leaves out its last point, which would fall on the first: 10 sides give 10
        // points. An arc needs both ends, so 10 sides give 11.
        for (int i = 0; i <= sides - (to - from == 2); ++i) {
            const float turn = kPi * (from + (to - from) * float(i) / float(sides));
            points.push_back(At(middle) + Vec3{r * std::cos(turn), r * std::sin(turn), 0});
        }
        Lay(color, points);
    }
    void Swallow(Vec2 at, float span, float tilt) {
        // Turns the bird before scaling it and measures its width by the canvas height, so it
        // keeps its form. On a canvas 3 wide and 1 high, a span of 0.15 becomes 0.05 of the width,
        // which is 0.15 again in mesh units.
        const float w = span * size_.y / size_.x, c = std::cos(tilt), s = std::sin(tilt);
        const auto p = [&](float x, float y) {
            return at + Vec2{(x * c - y * s) * w, (x * s + y * c) * span};
        };
        Shape(0x2f3f78, {p(-1, 0.35f), p(-0.1f, -0.12f), p(0.15f, 0.1f)});
        Shape(0x2f3f78, {p(0.1f, 0.12f), p(0.1f, -0.12f), p(0.75f, 0.75f)});
        Shape(0x3a4c8c, {p(-0.55f, -0.5f), p(0.1f, -0.14f), p(0.42f, 0.1f), p(0.1f, 0.16f)});
        Shape(pal::kWhite, {p(-0.1f, -0.18f), p(0.2f, -0.06f), p(0.1f, 0.04f)});
    }

private:
    Vec3 At(Vec2 p) const { return {(p.x - 0.5f) * size_.x, p.y * size_.y, 0}; }
    void Lay(Color color, Outline points) {
        // The foremost outline beneath decides, not the latest. In SailingBoat the sun and the sea
        // both cover only the sky and share 0.002; the hull, over the sea, gets 0.004.
        float z = 0;
        for (const Outline& below : done_)
            if (Overlap(below, points)) z = std::max(z, below[0].z + layer_);
        // One depth for the whole outline; that is why its first point can speak for it in later
        // comparisons.
        for (Vec3& p : points) p.z = z;
        m_.Ink(color).Fan(points);
        done_.push_back(std::move(points));
    }

    Mesh& m_;
    const Vec2 size_;
    const float layer_;
    std::vector<Outline> done_;
};

void Mountain(Brush& b, Chance& dice) {
    b.Band(dice.Pick({0x9fd4f4u, 0xffd9b0u, 0xc8c0f0u}), 0, 1);
    const Color rock = dice.Pick({0x6fa8c8u, 0x8f9fd0u, 0x7fb48au});
    b.Shape(rock, {{0.1f, 0.25f}, {0.98f, 0.25f}, {0.62f, 0.8f}, {0.52f, 0.8f}});
    // The snow shares the summit with the rock and must stay within its slopes, which at height
    // 0.66 run from about 0.41 to 0.71.
    b.Shape(pal::kWhite, {{0.46f, 0.66f}, {0.71f, 0.66f}, {0.62f, 0.8f}, {0.52f, 0.8f}});
    b.Shape(0x86c45c, {{0, 0}, {1, 0}, {1, 0.36f}, {0, 0.3f}});
}

void SailingBoat(Brush& b, Chance& dice) {
    b.Band(0xbfe6f8, 0, 1);
    b.Round(0xfff0c0, {0.78f, 0.76f}, 0.1f);
    b.Band(0x4fa8d0, 0, 0.4f);
    b.Shape(0xa8683e, {{0.32f, 0.3f}, {0.58f, 0.3f}, {0.66f, 0.42f}, {0.24f, 0.42f}});
    b.Shape(dice.Pick({0xf06a55u, 0xffc23au, 0xfdfbf5u}),
            {{0.46f, 0.45f}, {0.68f, 0.45f}, {0.46f, 0.88f}});
    b.Shape(pal::kWhite, {{0.28f, 0.45f}, {0.43f, 0.45f}, {0.43f, 0.78f}});
    b.Band(0x3f90bc, 0, 0.16f);
}

void Flowers(Brush& b, Chance& dice) {
    b.Band(dice.Pick({0xfff0d0u, 0xdff0e4u, 0xf8dfe6u}), 0, 1);
    b.Band(0xc8935c, 0, 0.18f);
    // Stems come before the vase, whose rim at 0.48 hides their feet at 0.4.
    for (const Vec2 stem : {Vec2{0.36f, 0.7f}, {0.5f, 0.8f}, {0.64f, 0.68f}})
        b.Shape(0x5f9f56, {{0.49f, 0.4f}, {0.52f, 0.4f}, stem + Vec2{0.02f, 0}, stem});
    b.Shape(dice.Pick({0x5f8fb0u, 0xe8824au, 0x7f6ac0u}), {{0.43f, 0.12f},
                                                           {0.57f, 0.12f},
                                                           {0.63f, 0.32f},
                                                           {0.56f, 0.48f},
                                                           {0.44f, 0.48f},
                                                           {0.37f, 0.32f}});
    const Color bloom = dice.Pick({0xf0607au, 0xffb52eu, 0xb088e8u});
    for (const Vec2 at : {Vec2{0.36f, 0.7f}, {0.5f, 0.82f}, {0.65f, 0.68f}}) {
        b.Round(bloom, at, 0.13f, 0, 2, 7);
        b.Round(0xfff0a8, at, 0.05f, 0, 2, 6);
    }
}

void Cat(Brush& b, Chance& dice) {
    b.Band(dice.Pick({0xffd98au, 0xa8dcd4u, 0xf7c0d0u}), 0, 1);
    const Color fur = dice.Pick({0x4a4658u, 0xfdf6ecu, 0xe89a4au});
    b.Round(fur, {0.5f, 0}, 0.46f, 0, 1);
    b.Shape(fur, {{0.33f, 0.62f}, {0.45f, 0.72f}, {0.35f, 0.9f}});
    b.Shape(fur, {{0.55f, 0.72f}, {0.67f, 0.62f}, {0.65f, 0.9f}});
    b.Round(fur, {0.5f, 0.57f}, 0.24f);
    for (const float x : {0.44f, 0.56f}) b.Round(0x3a8f6a, {x, 0.6f}, 0.045f, 0, 2, 6);
    b.Round(0xf08a9a, {0.5f, 0.5f}, 0.028f, 0, 2, 5);
}

void Moon(Brush& b, Chance& dice) {
    b.Band(dice.Pick({0x3f4a86u, 0x5a4a80u, 0x2f6078u}), 0, 1);
    b.Round(0xfff0b8, {0.64f, 0.64f}, 0.23f);
    b.Shape(0x2c3560, {{0, 0}, {1, 0}, {1, 0.16f}, {0, 0.3f}});
    for (const float x : {0.16f, 0.26f, 0.38f})
        b.Shape(0x243050, {{x - 0.05f, 0.16f}, {x + 0.05f, 0.16f}, {x, 0.42f + x * 0.4f}});
}

void SunWithRays(Brush& b, float shape) { // how high the picture is for its width
    constexpr Vec2 kSun{0.31f, 0.3f};
    // Odd steps of 15 degrees give six rays, from 15 to 165; each is about 13 degrees wide, so the
    // last ends just short of the horizontal and none overlaps another.
    for (int i = 1; i < 12; i += 2) {
        const float a = kPi * float(i) / 12, e = a + kPi / 14, far = 0.66f;
        const auto ray = [&](float turn) {
            // `shape` turns a share of the height into one of the width, or the rays would be
            // stretched with the picture.
            return kSun + Vec2{far * std::cos(turn) * shape, far * std::sin(turn)};
        };
        b.Shape(0xfff4d0, {kSun, ray(a), ray(e)});
    }
    b.Round(0xff8a5a, kSun, 0.36f, 0, 1, 14);
}

void Castle(Brush& b) {
    for (int i = 0; i < 3; ++i) {
        const float x = 0.86f, w = 0.034f - 0.008f * float(i), y = 0.6f + 0.1f * float(i);
        b.Shape(pal::kWhite, {{x - w, y}, {x + w, y}, {x + w, y + 0.07f}, {x - w, y + 0.07f}});
        b.Shape(0x4a5a78, {{x - w * 1.5f, y + 0.06f}, {x + w * 1.5f, y + 0.06f}, {x, y + 0.13f}});
    }
}

void HousesByShore(Brush& b) {
    constexpr Color kRoofs[] = {0xe0604a, 0x3f8fa8, 0xf2a03a, 0x6a7ac0, 0x4f9f7a};
    constexpr Color kFronts[] = {0xfff6e4, 0xffe0c8, 0xeaf4e0, 0xfdf0d0};
    for (int i = 0; i < 8; ++i) {
        // `i * 5 % 3` runs 0, 2, 1, so the eaves go 0.24, 0.30, 0.27 and neighbours always differ.
        // Four fronts against five roofs repeat as a pair only after 20 houses.
        const float x = 0.545f + 0.058f * float(i), w = 0.026f,
                    y = 0.24f + 0.03f * float(i * 5 % 3);
        b.Shape(kFronts[i % 4], {{x - w, 0.05f}, {x + w, 0.05f}, {x + w, y}, {x - w, y}});
        b.Shape(kRoofs[i % 5], {{x - w * 1.25f, y}, {x + w * 1.25f, y}, {x, y + 0.15f}});
        b.Shape(0xffc85a,
                {{x - 0.009f, 0.12f}, {x + 0.009f, 0.12f}, {x + 0.009f, 0.2f}, {x - 0.009f, 0.2f}});
    }
}

} // namespace

void PaintPicture(Mesh& m, Chance& dice, float wide, float high) {
    constexpr void (*kMotifs[])(Brush&, Chance&) = {Mountain, SailingBoat, Flowers, Cat, Moon};
    Brush brush(m, wide, high, 0.002f);
    dice.Pick(kMotifs)(brush, dice);
}

void PaintMural(Mesh& m, float wide, float high) {
    Brush b(m, wide, high, 0.004f);
    // Each band reaches down to 0 and covers the last, so no gaps can open between the strips of
    // sky.
    b.Band(0x8fd0f0, 0, 1);
    b.Band(0xbfe4f0, 0, 0.82f);
    b.Band(0xffe8c0, 0, 0.62f);
    b.Band(0xffcf9a, 0, 0.46f);
    SunWithRays(b, high / wide);
    b.Shape(0x9fb0d8, {{0.42f, 0.3f}, {0.7f, 0.3f}, {0.6f, 0.56f}, {0.53f, 0.5f}});
    b.Shape(0x7fb8a0, {{0.56f, 0.3f}, {1, 0.3f}, {1, 0.58f}, {0.86f, 0.62f}, {0.7f, 0.48f}});
    Castle(b);
    b.Band(0x5fb8d4, 0, 0.3f);
    for (int i = 0; i < 9; ++i) // waves
        b.Round(i % 2 ? 0x4fa4c8 : 0x7fd0e0, {0.02f + 0.06f * float(i), 0.12f}, 0.15f, 0, 1, 8);
    HousesByShore(b);
    // Laid after the houses to cover their feet, which start at 0.05.
    b.Band(0x8fcf6a, 0, 0.06f);
    b.Swallow({0.52f, 0.76f}, 0.15f, 0.15f);
    b.Swallow({0.63f, 0.87f}, 0.10f, -0.1f);
    b.Swallow({0.42f, 0.85f}, 0.09f, 0.35f);
    // a branch in bloom
    b.Shape(0x7a5240, {{0, 0.9f}, {0.17f, 0.74f}, {0.175f, 0.77f}, {0, 1}});
    // Blossoms follow the branch down from 0.9 to about 0.74, strewn by the sine up to 0.05 either
    // way. Every third is pale, and these are the smallest.
    for (int i = 0; i < 14; ++i)
        b.Round(i % 3 ? pal::kBlossom : Color(0xffe2ec),
                {0.01f + 0.0125f * float(i),
                 0.9f - 0.012f * float(i) + 0.05f * std::sin(float(i) * 2.4f)},
                0.06f + 0.02f * float(i % 3), 0, 2, 6);
}

} // namespace art::town
