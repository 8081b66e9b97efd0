/*
 * Draws a face as thin coloured strips laid on the front of a skull. HeadHull gives the bare skull
 * as rings, FaceGround turns its front into a grid of depths and normals, and FacePainter asks
 * that grid where each vertex goes. The painter scales the expression's weights to 0..1 once;
 * eyelids, brows and mouth are then plain formulas over them. Whites, lashes and pupils share one
 * lid formula, so DrawFace and DrawPupils need the same look and expression to fit each other.
 * Vertex counts depend on the look and the level of detail, not on the expression.
 */
#include "art/people/Face.h"

namespace art {

// Indexed by FaceShape, so both lists must keep the same order.
const char* const kFaceShapeName[FaceShapes] = {
    "EyeSmile",   "EyeClose",     "EyeOpen",      "Eyeanger",      "Eyesadness",
    "MouthSmile", "MouthOpen",    "MouthOpenBig", "MouthClose",    "MouthAfraid",
    "MouthGrin",  "EyeBrowAnger", "EyeBrowDown",  "EyeBrowAfraid", "EyeBrowAnger2"};
const char* const kPupilShapeName[PupilShapes] = {"EyeSmall", "EyeBig", "EyeSlim", "EyeFat"};

Hull HeadHull(const FaceLook& look) {
    struct Row {
        float y, width, front, back, drop;
    }; // drop: the jaw runs down towards the chin
    // Rings from the chin up to the crown; FaceGround relies on rising heights. Front and back are
    // z values: the first row's 0.097 and 0.035 give a centre at z 0.066 and a half depth of
    // 0.031, and its front lies 0.010 lower than the centre.
    constexpr Row rows[] = {
        {-0.076f, 0.024f, 0.097f, 0.035f, 0.010f},  {-0.062f, 0.055f, 0.111f, -0.015f, 0.020f},
        {-0.038f, 0.083f, 0.121f, -0.050f, 0.018f}, {-0.004f, 0.107f, 0.127f, -0.090f, 0.010f},
        {0.034f, 0.120f, 0.129f, -0.120f, 0},       {0.078f, 0.125f, 0.131f, -0.136f, 0},
        {0.122f, 0.121f, 0.127f, -0.137f, 0},       {0.163f, 0.104f, 0.110f, -0.122f, 0},
        {0.196f, 0.073f, 0.077f, -0.090f, 0},       {0.214f, 0.036f, 0.036f, -0.046f, 0},
        {0.219f, 0.0005f, -0.004f, -0.005f, 0}};
    Hull hull;
    for (const Row& r : rows) {
        // The jaw's factor fades out between y -0.05 and 0.05, so a wide or narrow jaw leaves eyes
        // and temples where they are.
        float w = r.width * Blend(look.jaw, 1, Ramp(-0.05f, 0.05f, r.y));
        hull.rings.push_back({{0, r.y, (r.front + r.back) / 2},
                              {w, 0, 0},
                              {0, -r.drop, (r.front - r.back) / 2},
                              0,
                              0.08f});
    }
    return hull;
}

// Samples the skull into a height field: each column is a line up the front at a fixed x, and its
// depth is read off at evenly spaced heights. Only x from 0 to 0.110 is kept, as the head is
// symmetric; y goes from -0.075 to 0.110.
FaceGround::FaceGround(const Hull& skull) {
    for (size_t column = 0; column < kColumns; ++column) {
        std::vector<Vec3> way; // up the front, ring by ring
        for (const Ring& ring : skull.rings)
            way.push_back(ring.c + ring.v * ring.Reach(float(column) * kCell));
        // Not reset for each row: the heights asked for only grow, so the search goes on from the
        // last segment. It starts at 1 because the segment below needs a ring, too.
        size_t above = 1;
        for (size_t row = 0; row < kRows; ++row) {
            const float y = kLowest + float(row) * kCell;
            while (above + 1 < way.size() && way[above].y < y) ++above;
            const Vec3 a = way[above - 1], b = way[above];
            // Clamped, so that a height beyond the first or last ring takes that ring's depth
            // instead of running on along the slope.
            spots_[row][column].z = Blend(a.z, b.z, std::clamp((y - a.y) / (b.y - a.y), 0.f, 1.f));
        }
    }
    for (size_t row = 0; row < kRows; ++row)
        for (size_t column = 0; column < kColumns; ++column) {
            // Slopes come from the neighbours on both sides, or from one side at the borders. In
            // column 0 left and right are both 1, which would divide by zero; the slope across is
            // 0 there anyway, because the other half mirrors this one.
            const size_t left = column ? column - 1 : 1, right = std::min(column + 1, kColumns - 1),
                         low = row ? row - 1 : 0, high = std::min(row + 1, kRows - 1);
            const float steepX = column ? (spots_[row][right].z - spots_[row][left].z) /
                                              (float(right - left) * kCell)
                                        : 0,
                        steepY = (spots_[high][column].z - spots_[low][column].z) /
                                 (float(high - low) * kCell);
            // The normal of a surface z(x, y) is (-dz/dx, -dz/dy, 1), brought to length one.
            spots_[row][column].normal = Normalize(Vec3{-steepX, -steepY, 1});
        }
}

Hull::Spot FaceGround::At(float x, float y, float lift) const {
    // The odd 1.001 keeps the next cell inside the grid: across is at most 21.999, so column is at
    // most 21 and column + 1 is 22, the last one. Points further out keep their x and y but get
    // the depth of the border.
    const float across = std::clamp(std::abs(x) / kCell, 0.f, float(kColumns) - 1.001f),
                up = std::clamp((y - kLowest) / kCell, 0.f, float(kRows) - 1.001f);
    const size_t column = size_t(across), row = size_t(up);
    const float s = across - float(column), t = up - float(row);
    const auto mixed = [&](auto Spot::*part) {
        const auto along = [&](const auto& line) {
            return Blend(line[column].*part, line[column + 1].*part, s);
        };
        return Blend(along(spots_[row]), along(spots_[row + 1]), t);
    };
    Vec3 normal = mixed(&Spot::normal);
    // Only the right half is stored. Depth is the same on the left, but the normal has to lean the
    // other way.
    if (x < 0) normal.x = -normal.x;
    return {Vec3{x, y, mixed(&Spot::z)} + normal * lift, normal};
}

namespace {

// The number of colours becomes the N of Strip, and with it the number of heights that a column
// must fill: N + 1.
template <class... C> auto Bands(C... c) { return std::array<Color, sizeof...(C)>{Color(c)...}; }

// Holds references to look, ground and expression, so it must not outlive them; it is made anew
// for each drawing. Shapes above the skin are kept apart by their lift alone, from 0.0008 for the
// whites to 0.0034 for the upper lashes.
class FacePainter {
public:
    FacePainter(const FaceLook& l, const FaceGround& h, const Expression& e, Color skin, bool fine)
        : look_(l), head_(h), ex_(e), skin_(skin), fine_(fine) {
        // Weights beyond 0..100 are cut: 150 counts as 1 and -20 as 0.
        for (int i = 0; i < FaceShapes; ++i) w_[i] = std::clamp(e.face[i] / 100, 0.f, 1.f);
        for (int i = 0; i < PupilShapes; ++i) p_[i] = std::clamp(e.pupil[i] / 100, 0.f, 1.f);
    }
    void Eye(Mesh& face, float side) const;
    void Pupil(Mesh& pupil, float side) const;
    void Brow(Mesh& face, float side) const;
    void Mouth(Mesh& face) const;
    void Blush(Mesh& face, float side) const;

private:
    const FaceLook& look_;
    const FaceGround& head_;
    const Expression& ex_;
    Color skin_;
    bool fine_;
    float w_[FaceShapes], p_[PupilShapes];

    // A strip of columns; each column lists heights from bottom to top, colours lie between them
    // (or run into each other).
    template <size_t N>
    void Strip(Mesh& m, int columns, float lift, const std::array<Color, N>& colors, auto&& column,
               bool gradient = false) const {
        // Coarse faces take half the columns but no fewer than two: 8 become 4, 5 become 2, and 3
        // become 2.
        if (!fine_) columns = std::max(2, columns / 2);
        uint32_t first = uint32_t(m.vertices.size());
        for (int i = 0; i <= columns; ++i) {
            float x, y[N + 1];
            column(float(i) / float(columns), x, y);
            // Each band has its own lower and upper vertex, so neighbours meet at the same height
            // in different colours and the edge stays sharp. With a gradient the upper vertex
            // takes the next band's colour; the topmost band has no next one and stays even.
            for (size_t k = 0; k < N; ++k)
                for (int end : {0, 1}) {
                    auto s = head_.At(x, y[k + size_t(end)], lift);
                    m.Put(s.pos, s.normal, colors[gradient ? std::min(k + size_t(end), N - 1) : k]);
                }
        }
        for (int i = 0; i < columns; ++i)
            for (uint32_t k = 0; k < N; ++k) {
                // A column holds 2 * N vertices, a lower and an upper one per band. With N = 2,
                // column 1 and band 1 begin at first + 6, and the same band of the next column at
                // first + 10. The triangles face outwards only if x grows from column to column.
                uint32_t a = first + uint32_t(i) * 2 * N + k * 2, b = a + 2 * N;
                m.Tri(a, b, b + 1);
                m.Tri(a, b + 1, a + 1);
            }
    }
    // Eyelid heights at t (-1 inner corner .. 1 outer corner), from the eye's centre.
    Vec2 Lids(float t) const {
        // 1 in the middle and 0 at both corners. The max keeps pow from a negative base, which
        // would give NaN.
        float round = std::pow(std::max(1 - std::pow(std::abs(t), 2.3f), 0.f), 0.52f);
        float top = look_.eyeH * round * (1 + 0.14f * w_[EyeOpen]),
              bottom = -look_.eyeH * 0.92f * round * (1 + 0.08f * w_[EyeOpen]);
        auto cover = [&](float amount, float inner,
                         float outer) { // the lid comes down to a slanted line
            // The lid can only come down: the lower one of lid and line is taken. With full anger
            // and eyeH 0.036 the line is at 0.0036 at the inner corner and 0.0342 at the outer
            // one, which gives the scowl.
            top = Blend(top, std::min(top, look_.eyeH * Blend(inner, outer, t * 0.5f + 0.5f)),
                        amount);
        };
        cover(look_.lid, 0.45f, 0.45f);
        cover(w_[Eyeanger], 0.10f, 0.95f);
        cover(w_[Eyesadness], 0.95f, 0.20f);
        bottom = Blend(bottom, bottom * 0.72f, std::max(w_[MouthGrin] * 0.6f, w_[Eyeanger]));
        // Both ways to shut the eye end in a single line: EyeClose sags to -0.54 eyeH in the
        // middle, EyeSmile arches up to +0.10 eyeH. Their ratio picks the curve, and the 1e-4
        // avoids dividing by zero while the eye is open.
        float arch = 1 - t * t, shut = std::max(w_[EyeClose], w_[EyeSmile]);
        float line =
            Blend(-look_.eyeH * (0.28f + 0.26f * arch), look_.eyeH * (-0.42f + 0.52f * arch),
                  w_[EyeSmile] / std::max(shut, 1e-4f));
        float corner = look_.tilt * t * 0.010f;
        // The lower lid is x, the upper one y. Lids that would cross meet instead, because Pupil
        // clamps between them and std::clamp needs its bounds in order. The tilt moves both alike.
        return Vec2{Blend(bottom, line, shut), Blend(std::max(top, bottom), line, shut)} + corner;
    }
};

void FacePainter::Eye(Mesh& face, float side) const {
    const float cx = look_.eyeX, cy = look_.eyeY;
    auto X = [&](float t) { return side * (cx + t * look_.eyeW); };
    // columns must run from -x to +x on both sides, so that all triangles face outwards
    auto T = [&](float k) { return side > 0 ? k * 2 - 1 : 1 - k * 2; };

    face.surface = Surface::Ink;
    // The white, with a shadow of the upper lid over its top 28 percent.
    Strip(face, 6, 0.0008f, Bands(0xffffff, 0xc9cbe4), [&](float k, float& x, float* y) {
        float t = T(k);
        Vec2 l = Lids(t);
        x = X(t);
        y[0] = cy + l.x;
        y[2] = cy + l.y;
        y[1] = Blend(y[0], y[2], 0.72f);
    });

    Color lash = Darker(look_.browColor, 0.45f);
    Strip(face, 8, 0.0034f, Bands(lash), [&](float k, float& x, float* y) {
        // The lashes run past the outer corner, to t = 1.13. There the lid's height is held at t =
        // 1, while the line drops by 0.020 * 0.13 = 0.0026 m and thins to about 15 percent.
        float t = Blend(-1.02f, 1.13f, side > 0 ? k : 1 - k), in = std::clamp(t, -1.f, 1.f),
              over = std::max(t - 1, 0.f);
        Vec2 l = Lids(in);
        float thick = look_.lash * (0.45f + 0.75f * Ramp(-1, 0.5f, t)) * (1 - over * 6.5f);
        x = X(t);
        y[0] = cy + l.y - thick * 0.25f - over * 0.020f;
        y[1] = y[0] + thick;
    });
    // What follows is too fine for the coarse face.
    if (!fine_) return;
    Strip(face, 4, 0.0030f, Bands(Mixed(lash, skin_, 0.45f)), [&](float k, float& x, float* y) {
        float t = Blend(-0.35f, 0.92f, side > 0 ? k : 1 - k);
        Vec2 l = Lids(t);
        x = X(t);
        y[1] = cy + l.x;
        // A shut eye makes this line flat instead of leaving it out, so that the number of
        // vertices stays the same.
        y[0] = y[1] - 0.0016f * (1 - std::max(w_[EyeClose], w_[EyeSmile]));
    });
    if (look_.wrinkles > 0)
        Strip(face, 4, 0.0012f, Bands(Darker(skin_, 0.22f)), [&](float k, float& x, float* y) {
            float t = Blend(-0.7f, 0.8f, side > 0 ? k : 1 - k);
            x = X(t);
            y[0] = cy - look_.eyeH * (1.28f + 0.22f * (1 - t * t));
            y[1] = y[0] + 0.0016f;
        });
}

void FacePainter::Pupil(Mesh& pupil, float side) const {
    const float cx = look_.eyeX, cy = look_.eyeY;
    auto X = [&](float t) { return side * (cx + t * look_.eyeW); };
    pupil.surface = Surface::Ink;
    float size = 1 - 0.28f * p_[EyeSmall] + 0.16f * p_[EyeBig];
    float rx = look_.iris * size * (1 - 0.30f * p_[EyeSlim] + 0.16f * p_[EyeFat]);
    float ry = std::max(look_.eyeH * 0.93f, look_.iris * 1.05f) * size * (1 - 0.16f * p_[EyeFat]);
    // In units of eyeW, counted outwards from the nose; hence side, which makes both eyes look the
    // same way. With gaze.x = 1 the shift is 0.16 on the right and -0.28 on the left, which moves
    // each by 0.22 eyeW towards +x.
    float ix = -0.06f + side * ex_.gaze.x * 0.22f,
          iy = -0.0012f + ex_.gaze.y * 0.006f; // a little towards the nose
    // an upright ellipse (dx, dy: shift; a, b: half axes, all metres), cut by the lids
    auto disc = [&](int columns, float lift, const auto& colors, float dx, float dy, float a,
                    float b, std::initializer_list<float> cuts) {
        Strip(
            pupil, columns, lift, colors,
            [&](float k, float& x, float* y) {
                // Columns are spaced by the cosine, closer together near the ends, where the
                // outline of an ellipse turns fastest.
                float c = -std::cos(kPi * k), h = std::sqrt(std::max(1 - c * c, 0.f)) * b;
                // side * dx cancels the mirroring in X, so a highlight sits on the same side in
                // both eyes.
                float t = (side > 0 ? c : -c) * a / look_.eyeW + ix + side * dx / look_.eyeW;
                Vec2 l = Lids(std::clamp(t, -0.98f, 0.98f));
                x = X(t);
                // Heights beyond a lid land on it. Hidden bands thus shrink to nothing but keep
                // their vertices.
                auto cut = [&](float v) { return cy + std::clamp(iy + dy + v, l.x, l.y); };
                int i = 0;
                y[i++] = cut(-h);
                // Borders between colours, as shares of b: one fewer than there are colours. Near
                // the ends, where the column is shorter, they are held within it.
                for (float q : cuts) y[i++] = cut(std::clamp(q * b, -h, h));
                y[i] = cut(h);
            },
            true);
    };
    Color dark = Darker(look_.eye, 0.62f),
          light = Lighter(Mixed(look_.eye, 0xffffff, 0.12f), 0.38f);
    // Iris, pupil and highlights are stacked by lift: above the white at 0.0008, below the lower
    // lashes at 0.0030. The iris is lightest at the bottom.
    disc(7, 0.0016f, Bands(light, look_.eye, dark), 0, 0, rx, ry, {-0.35f, 0.30f});
    disc(6, 0.0022f, Bands(Darker(look_.eye, 0.86f)), 0, 0.001f, rx * 0.46f, ry * 0.50f, {});
    disc(5, 0.0028f, Bands(0xffffff), -rx * 0.36f, ry * 0.42f, rx * 0.33f, ry * 0.29f,
         {}); // the light comes from one side
    if (fine_)
        disc(3, 0.0028f, Bands(0xf2f8ff), rx * 0.40f, -ry * 0.46f, rx * 0.17f, ry * 0.13f, {});
}

void FacePainter::Brow(Mesh& face, float side) const {
    face.surface = Surface::Ink;
    Strip(face, 5, 0.0030f, Bands(look_.browColor), [&](float k, float& x, float* y) {
        float t = side > 0 ? k * 2 - 1 : 1 - k * 2, in = (1 - t) / 2,
              out = 1 - in; // -1 inner .. 1 outer end
        float anger = std::max(w_[EyeBrowAnger], w_[EyeBrowAnger2]);
        float h = look_.eyeY + look_.eyeH * 0.55f + look_.browY + look_.browArch * (1 - t * t) +
                  look_.browTilt * t * 0.006f + (side > 0 ? 0.007f : -0.001f) * look_.browLift;
        // EyeBrowAnger2 counts as anger and adds its own drop: at full weight the inner end sinks
        // by 0.013 + 0.007 = 0.020 m, while the outer one ends 0.003 lower.
        h += -0.013f * in * anger + 0.004f * out * anger - 0.007f * w_[EyeBrowAnger2];
        h += -0.009f * w_[EyeBrowDown];
        h += (0.010f * in - 0.006f * out) * w_[EyeBrowAfraid];
        h += 0.006f * std::max(w_[EyeOpen], w_[EyeSmile]);
        x = side *
            (look_.eyeX + 0.002f + t * look_.eyeW * look_.browLong - 0.005f * w_[EyeBrowAnger2]);
        // Thicker towards the nose, and tapering over the last quarter to each end, down to a
        // quarter of its thickness there.
        float thick =
            look_.brow * (0.95f - 0.25f * t) * std::min(1.f, 3 * (1 - std::abs(t)) + 0.25f);
        y[0] = h - thick;
        y[1] = h + thick * 0.6f;
    });
}

void FacePainter::Mouth(Mesh& face) const {
    // half width, corners up, opening, upper lip's share of it, teeth, wave
    struct Form {
        float width, curl, open, top, teeth, wave;
    };
    // Nobody keeps smiling under angry or sad brows, unless the mouth is told to.
    const float gloom = std::max({w_[Eyeanger], w_[Eyesadness], w_[EyeBrowAnger], w_[EyeBrowDown],
                                  w_[EyeBrowAfraid] * 0.7f});
    const Form rest{look_.mouth,         Blend(look_.smile, -0.6f, gloom),
                    0.010f * look_.ajar, 0.1f,
                    0.25f * look_.ajar,  0};
    Form f = rest;
    // Adds the difference from the resting mouth, not from the current one, so the order of the
    // calls doesn't matter and shapes add up. Full MouthSmile and MouthOpen give a width of 1 +
    // 0.45 - 0.10 = 1.35 times the resting one.
    auto mixIn = [&](float k, Form to) {
        f.width += (to.width - rest.width) * k;
        f.curl += (to.curl - rest.curl) * k;
        f.open += (to.open - rest.open) * k;
        f.top += (to.top - rest.top) * k;
        f.teeth += (to.teeth - rest.teeth) * k;
        f.wave += (to.wave - rest.wave) * k;
    };
    mixIn(w_[MouthSmile], {look_.mouth * 1.45f, 1.25f, 0.000f, 0.3f, 0, 0});
    mixIn(w_[MouthOpen], {look_.mouth * 0.90f, 0.10f, 0.022f, 0.3f, 0.10f, 0});
    mixIn(w_[MouthOpenBig], {look_.mouth * 1.25f, 0.55f, 0.033f, 0.2f, 0.18f, 0});
    mixIn(w_[MouthAfraid], {look_.mouth * 1.15f, -0.75f, 0.010f, 0.5f, 0.0f, 1});
    mixIn(w_[MouthGrin], {look_.mouth * 1.60f, 1.00f, 0.017f, 0.1f, 0.72f, 0});
    // Several at once open it no further than a jaw goes, and not up to the nose.
    f.open = std::min(f.open, 0.036f);
    // The upper lip's share of the opening. With ajar 0, both open shapes at full weight ask for
    // 0.055, which is cut to 0.036 before the share is taken.
    const float rise = std::min(f.open * f.top, 0.012f);
    constexpr float line = 0.0015f;
    face.surface = Surface::Ink;
    Color edge = look_.lips;
    Strip(face, 6, 0.0014f, Bands(edge, 0xe88a8a, 0x7c2836, 0xffffff, edge),
          [&](float k, float& x, float* y) {
              float t = k * 2 - 1, arch = 1 - t * t, full = std::pow(std::max(arch, 0.f), 0.5f);
              // A positive curl lifts the corners (t * t - 0.45 is 0.55 there) and lowers the
              // middle, so that the mouth bends about its place rather than moving up.
              float mid = look_.mouthY + f.curl * 0.0062f * (t * t - 0.45f) +
                          look_.smirk * 0.0035f * t + f.wave * 0.0016f * std::sin(t * 9);
              // The opening is an ellipse that closes at the corners. With f.open at 0, low and up
              // coincide, the inner bands have no height, and the two edges form one line.
              float up = mid + rise * full, low = mid - (f.open - rise) * full;
              float thick = line * (0.55f + 0.45f * arch);
              x = t * f.width;
              y[0] = low - thick;
              y[1] = low;
              y[4] = up;
              y[5] = up + thick;
              // The white band hangs down from the upper lip by its share of the opening; the pink
              // one below shrinks as it grows.
              y[3] = Blend(up, low, std::clamp(f.teeth, 0.f, 0.95f));
              y[2] = Blend(low, y[3], std::clamp(0.42f * (1 - f.teeth) * arch, 0.f, 1.f));
          });
}

void FacePainter::Blush(Mesh& face, float side) const {
    face.surface = Surface::Satin; // lit like the skin around it, into which it fades
    Color pink = Mixed(skin_, 0xff6f6f, 0.34f * look_.blush);
    Vec3 c{side * 0.066f, -0.012f, 0};
    // The middle stands a little higher than the rim; the rim has the plain skin colour, so the
    // pink fades out without an edge.
    auto s = head_.At(c.x, c.y, 0.0034f);
    uint32_t centre = face.Put(s.pos, s.normal, pink);
    constexpr int N = 8;
    for (int i = 0; i < N; ++i) {
        float a = 2 * kPi * float(i) / N;
        auto r = head_.At(c.x + std::cos(a) * 0.019f, c.y + std::sin(a) * 0.012f, 0.0030f);
        face.Put(r.pos, r.normal, skin_);
    }
    // The remainder joins the last point of the rim to the first one.
    for (uint32_t i = 0; i < N; ++i) face.Tri(centre, centre + 1 + i, centre + 1 + (i + 1) % N);
    // A fraction is dropped: 2.9 gives two freckles on each cheek. Every other one sits higher.
    for (int i = 0; i < int(look_.freckles); ++i) {
        const float x = side * (0.048f + 0.011f * float(i)),
                    y = -0.008f + (i % 2 ? 0.005f : -0.002f);
        face.Ink(Mixed(skin_, 0xa5603c, 0.55f), Surface::Satin);
        const uint32_t first = uint32_t(face.vertices.size());
        for (Vec2 q : {Vec2{-1, 0}, Vec2{0, -1}, Vec2{1, 0}, Vec2{0, 1}}) {
            auto spot = head_.At(x + q.x * 0.0019f, y + q.y * 0.0019f, 0.0042f);
            face.Put(spot.pos, spot.normal, face.color);
        }
        face.Tri(first, first + 1, first + 2);
        face.Tri(first, first + 2, first + 3);
    }
}

} // namespace

// Appends to the mesh and doesn't clear it; that is up to the caller.
void DrawFace(const FaceLook& look, const FaceGround& head, const Expression& e, Color skin,
              Mesh& face, bool fine) {
    const FacePainter painter(look, head, e, skin, fine);
    for (float side : {-1.f, 1.f}) {
        if (fine) painter.Blush(face, side);
        painter.Eye(face, side);
        painter.Brow(face, side);
    }
    painter.Mouth(face);
}

void DrawPupils(const FaceLook& look, const FaceGround& head, const Expression& e, Mesh& pupils,
                bool fine) {
    // No skin colour is needed here, as Pupil paints only with the eye's colour and fixed ones.
    const FacePainter painter(look, head, e, 0, fine);
    for (float side : {-1.f, 1.f}) painter.Pupil(pupils, side);
}

} // namespace art
