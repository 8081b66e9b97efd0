/*
 * Tests whether points of a pose would land on a nearby body that has no free hands.
 * TouchesNeighbour gathers such bodies once and places each point in the world, then IsOn measures
 * it against thick lines between bones. Bones are read as they stand at the call, so the answer
 * holds for that moment only.
 */
#include "editor/poses/SeatNeighbours.h"

#include "actions/Situation.h"
#include "art/people/Skeleton.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <algorithm>

namespace {

// With room for a hand, in metres of an adult.
constexpr struct {
    HumanBone from, to;
    // From hips to head the line runs on by a quarter: joints 0.6 m apart are tested as 0.75 m.
    float girth, length = 1; // a head goes on above its joint
} kBody[] = {{HumanBone::Hips, HumanBone::Head, 0.21f, 1.25f},
             {HumanBone::LeftUpperArm, HumanBone::RightUpperArm, 0.1f},
             {HumanBone::LeftUpperLeg, HumanBone::LeftLowerLeg, 0.14f},
             {HumanBone::RightUpperLeg, HumanBone::RightLowerLeg, 0.14f}};

// Clamping keeps the nearest point between the two ends. The way must not be zero, since its
// squared length is the divisor.
float FromLine(Vec3 at, Vec3 from, Vec3 way) {
    const float along = std::clamp(Dot(at - from, way) / Dot(way, way), 0.f, 1.f);
    return Distance(at, from + way * along);
}

bool IsOn(const Animator& body, Vec3 hand) {
    return std::ranges::any_of(kBody, [&](const auto& part) {
        const Vec3 from = body.Bone(part.from)->Position();
        const Vec3 way = (body.Bone(part.to)->Position() - from) * part.length;
        return FromLine(hand, from, way) < part.girth * body.BodySize;
    });
}

std::vector<const Animator*> NeighboursOf(const Object& sitter) {
    constexpr float kAround = 1.5f; // metres
    std::vector<const Animator*> found;
    for (const Collider* part : Game::Instance().physics.OverlapSphere(
             sitter.Position(), kAround, {.mask = Layer::Bit(Layer::Player), .ignore = &sitter})) {
        const auto* body = part->object->GetAbove<Animator>();
        // A body with several colliders is listed several times, which cannot change the answer.
        if (body && body->object != &sitter && body->Bone(HumanBone::Hips) &&
            !HasFreeHands(*body->object))
            found.push_back(body);
    }
    return found;
}

} // namespace

bool TouchesNeighbour(const Object& sitter, std::span<const Vec3> hands) {
    static const Vec3 kHips = art::AdultSkeleton().rest[art::Hips];
    const auto* own = sitter.Get<Animator>();
    const Object* hips = own ? own->Bone(HumanBone::Hips) : nullptr;
    if (!hips) return false;
    const std::vector<const Animator*> neighbours = NeighboursOf(sitter);
    return std::ranges::any_of(hands, [&](Vec3 hand) {
        // Counted from the hips, wherever the seat has them: 0.5 m ahead of an adult's becomes 0.4
        // m at a BodySize of 0.8.
        const Vec3 place = hips->Position() + sitter.Rotation() * ((hand - kHips) * own->BodySize);
        return std::ranges::any_of(neighbours, [&](auto* body) { return IsOn(*body, place); });
    });
}
