#include "kit/characters/ik/Footing.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"

namespace {

// Metres are an adult's.
constexpr float kStepUp = 0.4f, kStepDown = 0.45f; // what a foot gets to
constexpr float kToes = 0.13f;                     // in front of the ankle
constexpr float kAir = 0.2f;                       // with so much of it below both feet, one flies
constexpr float kHangs = 0.17f;   // the floor so far below the feet of somebody who sits
constexpr float kSoft = 0.04f;    // how much a seat gives
constexpr float kSteepest = 0.8f; // a foot lies on it; what is steeper is a step
constexpr float kSettleRate = 14, kFlyRate = 12; // shares a second
constexpr float kStretch = 0.998f;               // legs get no straighter

const Vec3 kUp{0, 1, 0};

float Share(float rate) { return 1 - std::exp(-rate * Game::Instance().time.Delta); }

Quat Tilt(Vec3 normal) { return Normalize(Quat{Cross(kUp, normal), 1 + normal.y}); }

// How far the hips have to come down, so that the leg gets to its place.
float Need(const BentLimb& leg, const LimbPose& pose, float lift) {
    const Vec3 top = leg.upper->Position() + kUp * lift, way = top - leg.EndFor(pose);
    const float most = leg.Span() * kStretch, flat = way.x * way.x + way.z * way.z;
    return std::max(way.y - std::sqrt(std::max(most * most - flat, 0.f)), 0.f);
}

} // namespace

Footing::Ground Footing::Probe(const Object& figure, Vec3 at, float size) {
    const float level = figure.Position().y, up = kStepUp * size;
    const auto hit =
        Game::Instance().physics.Raycast({at.x, level + up, at.z}, -kUp, up + kStepDown * size,
                                         {.mask = Layer::kGround, .ignore = &figure});
    return hit ? Ground{hit->point.y, hit->normal, true} : Ground{level, kUp, false};
}

Footing::Ground Footing::Under(const Object& figure, const BentLimb& leg) {
    const Vec3 sole = leg.Tip(), ahead = leg.end->Forward();
    const float length = kToes * leg.size;
    const Vec3 forward = Normalize(Vec3{ahead.x, 0, ahead.z}) * length;
    const Ground heel = Probe(figure, sole, leg.size),
                 toes = Probe(figure, sole + forward, leg.size);
    if (!heel.isNear || !toes.isNear) return heel.isNear ? heel : toes;
    const float rise = toes.height - heel.height;
    if (std::abs(rise) > kSteepest * length) return rise > 0 ? toes : heel;
    const Vec3 along = forward + kUp * rise, side = Cross(heel.normal + toes.normal, along);
    return {heel.height, Normalize(Cross(along, side)), true};
}

// A step comes suddenly both in the world and as seen from the figure. A foot that stands does not:
// it rests in the world, or on a lift that takes the figure along.
void Footing::Follow(Sole& sole, const Ground& ground, float rise) const {
    const float inWorld = ground.height - sole.ground.height, onFigure = inWorld - rise;
    const float jump = std::abs(inWorld) < std::abs(onFigure) ? inWorld : onFigure;
    const float share = isKnown_ ? Share(kSettleRate) : 1;
    sole.late = (sole.late - jump) * (1 - share);
    sole.normal = Normalize(Blend(sole.normal, ground.normal, share));
    sole.ground = ground;
}

float Footing::FindGround(const Object& figure, Legs legs) {
    const float level = figure.Position().y;
    bool stands = false;
    for (size_t i = 0; i < legs.size(); ++i) {
        const Ground ground = Under(figure, legs[i]);
        Follow(soles_[i], ground, level - height_);
        stands |= ground.isNear && ground.height > level - kAir * legs[i].size;
    }
    stands_ = Blend(stands_, stands, isKnown_ ? Share(kFlyRate) : 1);
    height_ = level;
    isKnown_ = true;
    return stands_;
}

void Footing::Stand(const Object& figure, BentBone& hips, Legs legs, float weight) {
    const bool rests = HeldBody::IsHeld(figure, Hold::Weight);
    weight *= FindGround(figure, legs);
    std::array<LimbPose, 2> poses;
    float low = 1e9f, high = -1e9f, need = 0;
    for (size_t i = 0; i < legs.size(); ++i) {
        const Sole& sole = soles_[i];
        const float lift = (sole.ground.height + sole.late - height_) * weight;
        const Quat tilt = Tilt(Normalize(Blend(kUp, sole.normal, weight)));
        poses[i] = {.place = legs[i].Tip() + kUp * lift, .turn = tilt * legs[i].end->Rotation()};
        low = std::min(low, lift);
        high = std::max(high, lift);
    }
    if (rests && low < -kHangs * legs[0].size) return; // too high a seat: the feet hang
    // The body goes with its feet where both are higher or lower than it.
    float lift = std::clamp(0.f, low, high);
    if (rests) lift = std::max(lift / 2, -kSoft * legs[0].size);
    for (size_t i = 0; i < legs.size(); ++i) need = std::max(need, Need(legs[i], poses[i], lift));
    hips.Shift(kUp * (rests ? lift : lift - need));
    for (size_t i = 0; i < legs.size(); ++i) legs[i].Reach(poses[i]);
}
