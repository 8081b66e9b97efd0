#include "art/people/Skeleton.h"

#include "math/ShortestTurn.h"

#include <algorithm>

namespace art {

Skeleton AdultSkeleton(float scale) {
    constexpr Vec3 offset[BoneCount] = {
        // from the parent bone
        {0, 0.95f, 0},  {-0.09f, -0.05f, 0}, {0.09f, -0.05f, 0}, {0, -0.42f, 0}, {0, -0.42f, 0},
        {0, -0.40f, 0}, {0, -0.40f, 0},      {0, 0.10f, 0},      {0, 0.15f, 0},  {0, 0.22f, 0},
        {0, 0.08f, 0},  {-0.04f, 0.17f, 0},  {0.04f, 0.17f, 0},  {-0.12f, 0, 0}, {0.12f, 0, 0},
        {-0.26f, 0, 0}, {0.26f, 0, 0},       {-0.24f, 0, 0},     {0.24f, 0, 0}};
    Skeleton s;
    for (int b = 0; b < BoneCount; ++b)
        s.rest[b] = offset[b] * scale + (kParent[b] < 0 ? Vec3{0} : s.rest[kParent[b]]);
    return s;
}

Matrices BonesOf(const Skeleton& s, const Pose& p, float scale) {
    Matrices m;
    for (int b = 0; b < BoneCount; ++b) { // parents come first
        const Mat4 r{p.turn[b]};
        m[b] = kParent[b] < 0 ? Move(s.rest[b] + p.hips * scale) * r
                              : m[kParent[b]] * Move(s.rest[b] - s.rest[kParent[b]]) * r;
    }
    return m;
}

std::array<Mat4, kSkinBones> SkinOf(const Skeleton& s, const Matrices& bones) {
    std::array<Mat4, kSkinBones> m;
    for (size_t b = 0; b < BoneCount; ++b) m[b] = bones[b] * Move(-s.rest[b]);
    std::ranges::copy(ClothOf(s, bones), m.begin() + BoneCount);
    return m;
}

static Quat TurnOf(const Mat4& bone) { // which may be scaled
    return RotationOf(Normalize(bone[0].Xyz()), Normalize(bone[1].Xyz()), Normalize(bone[2].Xyz()));
}

// Away from the shortest way there. That begins half raised: no thigh ever points the other way.
float TwistOf(const Mat4& thigh, const Mat4& hips) {
    static const Quat raised = Turned({-60, 0, 0});
    const Quat turn = Inverse(TurnOf(hips)) * TurnOf(thigh) * Inverse(raised);
    const float along = Dot(turn.Xyz(), raised * Vec3{0, 1, 0});
    return WrappedAngle(std::atan2(along, turn.w) * 360 / kPi);
}

float LapOf(std::span<const Mat4> bones) {
    const auto lifted = [&](Bone leg) { // sine of the thigh's angle
        return std::max(0.f, -Dot(bones[leg][1].Xyz(), bones[Hips][2].Xyz()));
    };
    return std::min(lifted(LegL), lifted(LegR));
}

// Of whoever leans over, what hangs from them does so all the same; of whoever lies, it lies along.
static Mat4 Raised(const Mat4& chest) {
    const Vec3 up = Normalize(chest[1].Xyz());
    const float share = Ramp(0.2f, 0.5f, up.y);
    return Mat4(ShortestTurn(up, Normalize(up * (1 - share) + Vec3{0, share, 0}))) * chest;
}

std::array<Mat4, kSkinBones - BoneCount> ClothOf(const Skeleton& s, const Matrices& bones) {
    const float lap = LapOf(bones);
    const Mat4 breast = Raised(bones[Chest]);
    std::array<Mat4, kSkinBones - BoneCount> m;
    for (int side : {0, 1}) {
        const size_t leg = size_t(LegL + side);
        // Of whoever lies, it sinks onto the legs.
        const float lying = (1 - std::abs(bones[Hips][1].y)) * (1 - std::abs(bones[leg][1].y));
        const float flat = std::max(0.58f * lap, 0.45f * lying);
        m[size_t(side)] = bones[leg] * Turn(-TwistOf(bones[leg], bones[Hips])) *
                          Move({0, 0, 0.012f * lap}) *
                          Mat4::Scaling(Vec3{1 - 0.35f * lap, 1, 1 - flat}) * Move(-s.rest[leg]);

        const size_t elbow = size_t(ElbowL + side), wrist = size_t(WristL + side);
        const Vec3 along = bones[elbow][0].Xyz() *
                           (side ? 1.f : -1.f); // the lower the arm, the further back the bag turns
        const float lowered =
            std::asin(std::clamp(-Dot(along, bones[Chest][1].Xyz()), 0.f, 1.f)) * 180 / kPi;
        const Vec3 grip = (s.rest[elbow] + s.rest[wrist]) * 0.5f,
                   now = (bones[elbow][3].Xyz() + bones[wrist][3].Xyz()) * 0.5f;
        Mat4 upright = breast * Turn(side ? lowered : -lowered);
        upright[3] = Vec4{now, 1};
        m[size_t(2 + side)] = upright * Move(-grip);
    }
    return m;
}

} // namespace art
