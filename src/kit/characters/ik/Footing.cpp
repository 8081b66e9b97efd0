#include "kit/characters/ik/Footing.h"

#include "engine/Game.h"
#include "kit/characters/HeldBody.h"

#include <algorithm>

namespace {

// Metres are an adult's.
constexpr float kStretch = 0.999f; // legs get no straighter
constexpr float kHangs = 0.17f;    // with the floor so far below, the feet of who sits hang
constexpr float kSoft = 0.04f;     // how much a seat gives
// The body rises evenly, but makes haste if it is that late.
constexpr float kBodySeconds = 0.15f, kBodyLate = 0.18f;
constexpr float kFlySeconds = 0.08f;

const Vec3 kUp{0, 1, 0};

Quat Tilt(Vec3 normal) { return Normalize(Quat{Cross(kUp, normal), 1 + normal.y}); }

LimbPose PoseOf(const BentLimb& leg, const FootGround& ground, float level, float weight) {
    return {.place = leg.Tip() + kUp * (ground.Height() - level) * weight,
            .turn = Between({}, Tilt(ground.normal), weight) * leg.end->Rotation()};
}

} // namespace

float Footing::FindGround(const Object& figure, Legs legs) {
    const float seconds = Game::Instance().time.Delta;
    if (!isKnown_) body_ = need_ = {};
    for (size_t i = 0; i < legs.size(); ++i)
        body_.now -= grounds_[i].Look(figure, legs[i], !isKnown_) / 2;
    const float late = std::abs(body_.now) / (kBodyLate * legs[0].size);
    body_.Follow(0, kBodySeconds / (1 + late * late), seconds);
    need_.Follow(0, kBodySeconds, seconds);
    const bool stands = grounds_[0].isNear || grounds_[1].isNear;
    stands_ = Blend(stands_, stands, isKnown_ ? Covered(seconds, kFlySeconds) : 1);
    isKnown_ = true;
    return stands_;
}

bool Footing::IsLevel(float level) const {
    constexpr float kUnseen = 0.001f;
    return std::max(std::abs(body_.now), need_.now) < kUnseen &&
           std::ranges::all_of(grounds_, [&](const FootGround& ground) {
               return std::abs(ground.Height() - level) < kUnseen && ground.normal.y > 1 - kUnseen;
           });
}

// How far the hips have to come down, so that both legs get to their places. They come up again
// without haste.
float Footing::Need(Legs legs, const std::array<LimbPose, 2>& poses, float lift) {
    for (size_t i = 0; i < legs.size(); ++i) {
        const Vec3 way = legs[i].upper->Position() + kUp * lift - legs[i].EndFor(poses[i]);
        const float most = legs[i].Span() * kStretch, flat = way.x * way.x + way.z * way.z;
        const float need = way.y - std::sqrt(std::max(most * most - flat, 0.f));
        if (need_.now < need) need_ = {need};
    }
    return need_.now;
}

void Footing::Stand(const Object& figure, BentBone& hips, Legs legs, float weight) {
    const float level = figure.Position().y, size = legs[0].size;
    weight *= FindGround(figure, legs);
    const bool rests = HeldBody::IsHeld(figure, Hold::Weight);
    if (weight < 0.001f || (IsLevel(level) && !rests)) return;
    const float deepest = std::min(grounds_[0].Height(), grounds_[1].Height()) - level;
    if (rests && deepest < -kHangs * size) return;
    std::array<LimbPose, 2> poses;
    for (size_t i = 0; i < legs.size(); ++i) poses[i] = PoseOf(legs[i], grounds_[i], level, weight);
    const float middle = (grounds_[0].Level() + grounds_[1].Level()) / 2 - level;
    float lift = (middle + body_.now) * weight;
    if (rests)
        lift = std::max(lift / 2, -kSoft * size);
    else
        lift -= Need(legs, poses, lift);
    // Somebody who sits down is on the way from one clip to another, with feet in the floor.
    for (size_t i = 0; rests && i < legs.size(); ++i)
        poses[i].place.y = std::max(poses[i].place.y, grounds_[i].Height());
    hips.Shift(kUp * lift);
    for (size_t i = 0; i < legs.size(); ++i) legs[i].Reach(poses[i]);
}
