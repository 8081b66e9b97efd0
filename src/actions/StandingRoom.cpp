#include "actions/StandingRoom.h"

#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <algorithm>

namespace {

constexpr Query kSolid{.mask = Layer::kGround};

// Metres above the point, and below it.
constexpr float kBreast = 1, kStepUp = 0.2f, kBank = 0.7f, kStepDown = 0.6f, kJumpDown = 2;
constexpr float kFlat = 0.99f;    // how upright the ground is under a table top
constexpr float kSteepest = 0.7f; // and under whoever can still stand
constexpr float kWide = 0.5f;     // of somebody
constexpr float kWalkable = 2;    // metres from the point
constexpr float kOntoWay = 0.4f;  // metres: no way is as near to a wall as somebody can stand

// Round the point, where none of the usual places is free.
constexpr float kDiagonal = 0.7071f;
constexpr Vec3 kRound[] = {
    {0, 0, 1},  {kDiagonal, 0, kDiagonal},   {1, 0, 0},  {kDiagonal, 0, -kDiagonal},
    {0, 0, -1}, {-kDiagonal, 0, -kDiagonal}, {-1, 0, 0}, {-kDiagonal, 0, kDiagonal}};
constexpr float kFarther[] = {1, 1.5f, 2.2f}; // metres

} // namespace

struct StandingRoom::Ground {
    Vec3 point, normal;
};

StandingRoom::StandingRoom(const Object& point, const Object& who, Vec3 nearTo, bool keepsOffPeople)
    : point_(point), who_(who), from_(point.Position()), nearTo_(nearTo),
      keepsOffPeople_(keepsOffPeople), size_(who.WorldScale().y),
      turn_(Turned({0, point.Angles().y, 0})) {}

StandingRoom& StandingRoom::SeenFrom(Vec3 feet) {
    from_ = feet;
    return *this;
}

// What is higher than a step is a table, unless it slopes.
std::optional<StandingRoom::Ground> StandingRoom::GroundAt(Vec3 place, float deepest) const {
    const Physics& physics = Game::Instance().physics;
    const Vec3 breast = from_ + Vec3{0, kBreast, 0} * size_;
    const Vec3 above = breast + turn_ * place * size_;
    if (physics.Linecast(breast, above, kSolid)) return {}; // behind a wall
    const auto ground = physics.Raycast(above, {0, -1, 0}, (kBreast + deepest) * size_, kSolid);
    if (!ground || ground->normal.y < kSteepest) return {};
    const float highest = ground->normal.y < kFlat ? kBank : kStepUp;
    if (ground->point.y > from_.y + highest * size_) return {};
    return Ground{ground->point, ground->normal};
}

// From just above the ankles: a low table is in the way, too.
bool StandingRoom::HasRoom(const Ground& ground) const {
    const Physics& physics = Game::Instance().physics;
    const float bank = kWide * Length(Level(ground.normal)) / ground.normal.y;
    const Vec3 middle = ground.point + Vec3{0, 0.86f + bank, 0} * size_;
    if (!physics.OverlapBox(middle, Vec3{kWide, 1.28f, kWide} * size_, turn_, kSolid).empty())
        return false;
    const Query people{.mask = Layer::Bit(Layer::Player), .ignore = &who_};
    if (!keepsOffPeople_) return true;
    const auto near = physics.OverlapSphere(ground.point + Vec3{0, 0.7f, 0}, 0.4f, people);
    return std::ranges::all_of(
        near, [&](const Collider* other) { return other->object->IsBelow(point_); });
}

std::optional<Vec3> StandingRoom::Among(Places places, float deepest, Then then) const {
    const Navigation& ways = Game::Instance().navigation;
    std::optional<Vec3> best;
    for (const Vec3 place : places) {
        const auto ground = GroundAt(place, deepest);
        if (!ground || !HasRoom(*ground)) continue;
        if (then == Then::WalksOn && !ways.Nearest(ground->point, kOntoWay)) continue;
        if (!best || Distance(ground->point, nearTo_) < Distance(*best, nearTo_))
            best = ground->point;
    }
    return best;
}

std::optional<Vec3> StandingRoom::Among(Places places) const {
    return Among(places, kStepDown, Then::Stays);
}

std::optional<Vec3> StandingRoom::Farther(float deepest, Then then) const {
    for (const float radius : kFarther) {
        std::array<Vec3, std::size(kRound)> ring;
        std::ranges::transform(kRound, ring.begin(), [&](Vec3 way) { return way * radius; });
        if (const auto place = Among(ring, deepest, then)) return place;
    }
    return {};
}

Vec3 StandingRoom::Find(std::span<const Places> rows) const {
    for (const Then then : {Then::WalksOn, Then::Stays}) {
        for (const Places row : rows)
            if (const auto place = Among(row, kStepDown, then)) return *place;
        if (const auto place = Farther(kStepDown, then)) return *place;
    }
    if (const auto place = Farther(kJumpDown, Then::Stays)) return *place;
    return Game::Instance().navigation.Nearest(from_, kWalkable).value_or(from_);
}
