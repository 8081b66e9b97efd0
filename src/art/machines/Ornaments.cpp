/*
 * Builds small ornaments from simple shapes, and two meshes of pure light. Pinwheel and
 * WeatherVane keep what stands still in the root and put the rest in "Turn", whose origin lies on
 * the turning axis, so its shapes are measured from there. The light meshes are made of Glimmer
 * triangles that are bright at the middle and black at the rim.
 */
#include "art/machines/Ornaments.h"

#include "art/shapes/Forms.h"

namespace art {

namespace {

constexpr Color kWhite = 0xfdfbf5, kIron = 0x3a3e4c, kGold = 0xf5c542;
constexpr Color kSweets[] = {0xf2688a, 0xffc43c, 0x5cc98a, 0x4fa7ea, 0xa480dc, 0xff8a4a};

// Draws the outline in both windings, so that a flat shape shows from either side. The outline is
// a copy, so reversing it leaves the caller's own points alone.
void TwoSided(Mesh& m, std::vector<Vec3> outline) {
    m.Fan(outline);
    std::ranges::reverse(outline);
    m.Fan(outline);
}

// Bright at its first corner.
void Glimmer(Mesh& m, Color bright, Vec3 from, Vec3 b, Vec3 c) {
    const Vec3 normal = Normalize(Cross(b - from, c - from));
    const uint32_t first = m.Put(from, normal, bright), second = m.Put(b, normal, 0),
                   third = m.Put(c, normal, 0);
    m.Tri(first, second, third);
    // The same three corners the other way round show the back without new vertices.
    m.Tri(first, third, second);
}

} // namespace

Model Pinwheel() {
    Model v;
    v.Root().plain.Ink(kWhite, Surface::Satin).Rod({0, -0.1f, 0}, {0, 1.25f, 0}, 0.014f, 0.012f, 5);
    Mesh& m = v.Part("Turn", {0, 1.22f, 0.03f}).plain;
    for (int i = 0; i < 6; ++i) {
        Local blade(m, Tilt(0, 0, 60.f * float(i)));
        TwoSided(m.Ink(kSweets[i], Surface::Satin), {{0}, {0, 0.32f, 0}, {0.16f, 0.16f, 0.06f}});
    }
    m.Ink(kWhite, Surface::Gloss).Ball({0, 0, 0.02f}, Vec3{0.035f}, 6, 4);
    return v;
}

Model WeatherVane() {
    Model v;
    Mesh& pole = v.Root().plain.Ink(kIron, Surface::Satin);
    pole.Rod({0, -0.8f, 0}, {0, 1.1f, 0}, 0.035f, 0.02f, 6);
    pole.Rod({-0.35f, 0.6f, 0}, {0.35f, 0.6f, 0}, 0.015f, 0.015f, 4);
    pole.Rod({0, 0.6f, -0.35f}, {0, 0.6f, 0.35f}, 0.015f, 0.015f, 4);
    Mesh& m = v.Part("Turn", {0, 1.0f, 0}).plain.Ink(kGold, Surface::Gloss);
    m.Rod({0, 0, -0.6f}, {0, 0, 0.5f}, 0.018f, 0.018f, 5);
    m.Rod({0, 0, 0.5f}, {0, 0, 0.72f}, 0.07f, 0.002f, 5);
    // a swallow
    m.Ball({0, 0.26f, 0}, {0.05f, 0.1f, 0.3f}, 8, 6);
    m.Ball({0, 0.33f, 0.28f}, {0.05f, 0.08f, 0.1f}, 8, 6);
    TwoSided(m, {{0, 0.3f, 0.18f}, {0, 0.62f, 0}, {0, 0.8f, -0.4f}, {0, 0.3f, -0.1f}});
    for (float y : {0.42f, 0.1f})
        TwoSided(m, {{0, 0.31f, -0.2f}, {0, y, -0.7f}, {0, 0.21f, -0.2f}});
    return v;
}

Model Frog() {
    constexpr Color green = 0xc4e04a;
    Model v;
    Mesh& m = v.Root().plain;
    m.Ink(green, Surface::Gloss).Ball({0, 0.075f, 0}, {0.1f, 0.075f, 0.12f}, 10, 6);
    // The belly is shifted forward and reaches z 0.035 + 0.092 = 0.127, past the green body's
    // 0.12, so it shows in front.
    m.Ink(0xf4f0c0, Surface::Satin).Ball({0, 0.058f, 0.035f}, {0.08f, 0.052f, 0.092f}, 10, 5);
    for (float s : kSides) {
        m.Ink(green, Surface::Gloss).Ball({s * 0.05f, 0.14f, 0.05f}, Vec3{0.036f}, 8, 5);
        m.Ball({s * 0.1f, 0.04f, -0.04f}, {0.035f, 0.04f, 0.07f}, 7, 4);
        m.Ball({s * 0.07f, 0.014f, 0.09f}, {0.026f, 0.014f, 0.036f}, 6, 3);
    }
    Eyes(m, {0, 0.146f, 0.076f}, 0.05f, 0.022f);
    v.Root().Solid({0.2f, 0.15f, 0.22f}, {0, 0.075f, 0});
    return v;
}

Mesh LighthouseBeams(float length) {
    constexpr int Sides = 10, Shells = 5; // one in the other, so that the edges are soft
    Mesh m;
    // For a length of 10 the radii are 0.14, 0.28 and so on up to 0.7. A look through the axis
    // crosses all the shells, one near the rim only the outermost, so the added light grows
    // towards the middle.
    for (int shell = 1; shell <= Shells; ++shell) {
        const float radius = length * 0.07f * float(shell) / Shells;
        const auto rim = [&](int i, float way) {
            return Apply(Tilt(0, 0, 360.f * float(i) / Sides), {radius, 0, length * way});
        };
        for (float way : kSides)
            for (int i = 0; i < Sides; ++i) Glimmer(m, 0x2e2b1d, {0}, rim(i, way), rim(i + 1, way));
    }
    return m;
}

Mesh Halo(float radius) {
    constexpr int Sides = 20;
    Mesh m;
    const auto rim = [&](int i) {
        return Apply(Tilt(0, 0, 360.f * float(i) / Sides), {radius, 0, 0});
    };
    for (int i = 0; i < Sides; ++i) Glimmer(m, 0xd8c088, {0}, rim(i), rim(i + 1));
    return m;
}

} // namespace art
