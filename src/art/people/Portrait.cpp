/*
 * Poses a figure's meshes on the processor and draws them to a Film through a view matrix. The
 * three painters differ in how they frame the person: by the head, by the standing height, or by a
 * box around the posed joints. Each view is scaled so that half the visible height becomes 1.
 */
#include "art/people/Portrait.h"

#include "art/shapes/Film.h"

namespace art {
namespace {

constexpr float kTurned = -10;

// Moved by its bones.
Mesh Held(Mesh mesh, std::span<const Mat4> bones) {
    // Weights are bytes, so 255 is a full share. The normal goes in with w = 0, which keeps the
    // bones' shifts out of it.
    for (Vertex& vertex : mesh.vertices) {
        Vec3 at{0}, normal{0};
        for (int i = 0; i < 4; ++i) {
            const Mat4& bone = bones[vertex.skin.bone[i]];
            const float share = float(vertex.skin.weight[i]) / 255;
            at += Apply(bone, vertex.pos) * share;
            normal += (bone * Vec4{vertex.normal, 0}).Xyz() * share;
        }
        vertex.pos = at;
        vertex.normal = normal;
    }
    return mesh;
}

void Draw(const Figure& figure, const Matrices& bones, const Mat4& view, Film& film) {
    const std::vector<Mat4> skin = SkinOf(figure, bones);
    for (const Mesh* mesh : figure.Meshes()) film.Draw(Held(*mesh, skin), view);
}

void Draw(const Figure& figure, const Mat4& view, Film& film) {
    constexpr float kArms = 72; // degrees below the T-pose
    Pose pose;
    pose.turn[ArmL] = Turned({0, 0, kArms});
    pose.turn[ArmR] = Turned({0, 0, -kArms});
    // No scale is passed, since it bears only on a shift of the hips, and this pose has none.
    Draw(figure, BonesOf(figure.skeleton, pose), view, film);
}

// Whoever lies along the view is seen from the side, and from above.
Mat4 ViewOf(const Matrices& bones) {
    const Vec3 length = bones[Head][3].Xyz() - bones[Hips][3].Xyz();
    // Stays 0 until the body's direction is more than half along z, then rises to 1. Upright gives
    // a tilt of -12 and a turn of -20 degrees, fully along z -26 and -60.
    const float lies = std::clamp(std::abs(length.z) / Length(length) * 2 - 1, 0.f, 1.f);
    return Euler({-12 - 14 * lies, 0, 0}) * Turn((2 + 4 * lies) * kTurned);
}

} // namespace

std::vector<uint8_t> PaintPortrait(const Figure& figure, int side, Color ground, float zoom) {
    constexpr float kHalfView = 0.205f;   // in the measures in which faces are drawn
    constexpr Vec3 kMiddle{0, 0.048f, 0}; // of the picture, from the head joint
    Film film(side, side, ground);
    // Read from the right: the head joint comes to the origin, then the turn, the shift to the
    // picture's middle and the scale.
    Draw(figure,
         Mat4::Scaling(Vec3{zoom / kHalfView}) * Move(-kMiddle) * Turn(kTurned) *
             Inverse(figure.HeadPlace()),
         film);
    return film.Develop();
}

std::vector<uint8_t> PaintStanding(const Figure& figure, int width, int height, Color ground) {
    constexpr float kBelow = 0.04f, kLeast = 1.94f; // metres of an adult
    float top = kLeast * figure.scale;              // tall hats need more
    for (const Mesh* mesh : figure.Meshes())
        for (const Vertex& vertex : mesh->vertices) top = std::max(top, vertex.pos.y);
    // For scale 1 without a tall hat, half is 0.99 and the shift -0.95, so 1.94 lands on the upper
    // edge and -0.04 on the lower.
    const float half = (top + kBelow * figure.scale) / 2;
    Film film(width, height, ground);
    Draw(figure, Mat4::Scaling(Vec3{1 / half}) * Move({0, half - top, 0}) * Turn(2 * kTurned),
         film);
    return film.Develop();
}

std::vector<uint8_t> PaintPosed(const Figure& figure, const Pose& pose, int width, int height,
                                Color ground, std::optional<Mat4> turned) {
    constexpr float kFlesh = 0.13f, kNearest = 0.62f; // metres of an adult
    constexpr Vec3 kCrown{0, 0.24f, 0};               // over the head's joint
    const Matrices bones = BonesOf(figure.skeleton, pose, figure.scale);
    const Mat4 view = turned.value_or(ViewOf(bones));
    // The joints end at the base of the head, so the crown is added by hand.
    Vec3 min = Apply(view * bones[Head], kCrown * figure.headScale), max = min;
    for (const Mat4& bone : bones) {
        const Vec3 at = Apply(view, bone[3].Xyz());
        min = Min(min, at), max = Max(max, at);
    }
    const Vec3 half = (max - min) / 2 + Vec3{kFlesh * figure.scale};
    const float shape = float(width) / float(height);
    // Half the height to be shown. Width counts by the picture's shape: in one twice as wide as
    // high, a half width of 1 needs only 0.5. The last value keeps somebody curled up from being
    // enlarged too far.
    const float reach = std::max({half.y, half.x / shape, kNearest * figure.scale});
    Film film(width, height, ground);
    Draw(figure, bones, Mat4::Scaling(Vec3{1 / reach}) * Move((min + max) / -2) * view, film);
    return film.Develop();
}

} // namespace art
