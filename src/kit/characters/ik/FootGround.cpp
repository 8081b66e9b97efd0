#include "kit/characters/ik/FootGround.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"

namespace {

// Metres are an adult's.
constexpr float kStepUp = 0.4f, kStepDown = 0.45f; // what a foot gets to
constexpr float kLowSeat = 0.25f; // whoever sits gets no higher: neither onto the seat nor a table
constexpr float kHeel = 0.03f, kToes = 0.1f; // what of a foot has to stand on something
constexpr float kStep = 0.04f;               // what is lower than this is no step
constexpr float kLedge = 0.1f;               // nobody stands on what is narrower
constexpr float kAir = 0.2f;                 // with so much below both feet, one flies

// A foot on its way feels for steps before it is there, and is quicker up than down.
constexpr float kAheadSeconds = 0.08f, kMostAhead = 0.3f;
constexpr float kUpSeconds = 0.05f, kDownSeconds = 0.12f;
constexpr float kTiltSeconds = 0.07f;

constexpr uint32_t kFloors = Layer::kGround | Layer::Bit(Layer::Steps);

const Vec3 kUp{0, 1, 0};

float FrameSeconds() { return Game::Instance().time.Delta; }

Vec3 ForwardOf(const BentLimb& leg) {
    const Vec3 forward = leg.end->Forward();
    return Normalize(Level(forward));
}

} // namespace

float StepThrough(const Object& figure, std::span<const BentLimb> limbs, const Object& hips) {
    constexpr float kSeat = 0.12f, kKnee = 0.07f; // from a joint to what rests on the floor
    const float level = figure.Position().y, size = limbs[0].size;
    float most = 0;
    const auto feel = [&](Vec3 part) {
        const float up = level + kStepUp * size;
        const auto step = Game::Instance().physics.Raycast({part.x, up, part.z}, -kUp, up - level,
                                                           {.mask = Layer::Bit(Layer::Steps)});
        if (step) most = std::max(most, step->point.y - std::max(part.y, level));
    };
    feel(hips.Position() - kUp * (kSeat * size));
    for (const BentLimb& limb : limbs) {
        feel(limb.Tip());
        if (!limb.isLeg) continue;
        feel(limb.Tip() + ForwardOf(limb) * (kToes * size));
        feel(limb.lower->Position() - kUp * (kKnee * size));
    }
    return most;
}

FootGround::Spot FootGround::Probe(const Object& figure, Vec3 at, float size) {
    const bool sits = HeldBody::IsHeld(figure, Hold::Weight);
    const float level = figure.Position().y, up = (sits ? kLowSeat : kStepUp) * size;
    const auto hit =
        Game::Instance().physics.Raycast({at.x, level + up, at.z}, -kUp, up + kStepDown * size,
                                         {.mask = kFloors, .ignore = &figure});
    return hit ? Spot{hit->point.y, hit->normal, true} : Spot{level, kUp, false};
}

float FootGround::Ahead(const BentLimb& leg) const {
    const float way = Dot(leg.Tip() - sole_, ForwardOf(leg));
    return std::clamp(way / std::max(FrameSeconds(), 1e-3f) * kAheadSeconds, 0.f,
                      kMostAhead * leg.size);
}

FootGround::Spot FootGround::Find(const Object& figure, const BentLimb& leg, float ahead) const {
    const Vec3 sole = leg.Tip(), forward = ForwardOf(leg);
    const float back = kHeel * leg.size, front = kToes * leg.size + ahead;
    const Spot heel = Probe(figure, sole + forward * back, leg.size),
               toes = Probe(figure, sole + forward * front, leg.size);
    if (!heel.isNear || !toes.isNear) return heel.isNear ? heel : toes;
    const Vec3 normal = Normalize(heel.normal + toes.normal);
    const float slope = -Dot(normal, forward) / normal.y, rise = toes.height - heel.height;
    const bool isStep = std::abs(rise - slope * (front - back)) > kStep * leg.size;
    if (isStep) {
        const Spot beyond = Probe(figure, sole + forward * (front + kLedge * leg.size), leg.size);
        const bool isWide = beyond.isNear && beyond.height > toes.height - kStep * leg.size;
        return rise > 0 && isWide ? toes : heel;
    }
    return {heel.height - slope * back, normal, true};
}

// Below a foot that rests there is seldom anything new.
FootGround::Spot FootGround::Feel(const Object& figure, const BentLimb& leg, bool isFirst) {
    constexpr float kRests = 0.005f, kLevel = 0.001f, kGlances = 0.3f; // metres, seconds
    const Vec3 sole = leg.Tip();
    since_ += FrameSeconds();
    const bool rests = !isFirst && since_ < kGlances &&
                       std::abs(figure.Position().y - level_) < kLevel &&
                       Distance(sole, felt_) < kRests * leg.size;
    if (rests) return spot_;
    since_ = 0;
    felt_ = sole;
    return spot_ = Find(figure, leg, isFirst ? 0 : Ahead(leg));
}

// A step comes suddenly both in the world and as seen from the figure. The ground of a foot that
// stands does not: it rests in the world, or is a lift that takes the figure along.
float FootGround::Look(const Object& figure, const BentLimb& leg, bool isFirst) {
    const Spot spot = Feel(figure, leg, isFirst);
    const float level = figure.Position().y;
    const float inWorld = spot.height - height_, onFigure = inWorld - (level - level_);
    const float jump = std::abs(inWorld) < std::abs(onFigure) ? inWorld : onFigure;
    late_.now -= jump;
    late_.Follow(0, late_.now < 0 ? kUpSeconds : kDownSeconds, FrameSeconds());
    if (isFirst) late_ = {};
    normal =
        Normalize(Blend(normal, spot.normal, isFirst ? 1 : Covered(FrameSeconds(), kTiltSeconds)));
    isNear = spot.isNear && spot.height > level - kAir * leg.size;
    height_ = spot.height;
    level_ = level;
    sole_ = leg.Tip();
    return isFirst ? 0 : jump;
}
