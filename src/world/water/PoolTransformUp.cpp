/*
 * Puts a character who falls into the trigger's box beside the nearest of its four sides, at deck
 * height and at rest. Whoever is at that height already, or patrols through the pool, is left
 * alone.
 */
#include "world/water/PoolTransformUp.h"

#include "kit/characters/CharacterController.h"
#include "kit/characters/PasserBy.h"
#include "npc/CharacterAI.h"

namespace {

constexpr float kFromEdge = 1.2f; // metres; clear of the starting blocks

Vec3 BesideNearestEdge(const Bounds& pool, Vec3 at) {
    const Vec3 choices[] = {{pool.lo.x - kFromEdge, at.y, at.z},
                            {pool.hi.x + kFromEdge, at.y, at.z},
                            {at.x, at.y, pool.lo.z - kFromEdge},
                            {at.x, at.y, pool.hi.z + kFromEdge}};
    return std::ranges::min(choices, {}, [&](Vec3 one) { return Distance(one, at); });
}

// The swimming club's way leads through it.
bool SwimsHere(const Object& who, const Bounds& pool) {
    const auto* ai = who.Get<CharacterAI>();
    return ai && ai->Patrol && std::ranges::any_of(ai->PatrolPoint, [&](const Ref<Object>& point) {
               return point && pool.Has(point->Position());
           });
}

} // namespace

// Straight up, they would only fall in again.
void PoolTransformUp::TriggerEnter(Collider& other) {
    auto* controller = PasserBy<CharacterController>(other);
    if (!controller || controller->object->Position().y >= py) return;
    const Object& who = *controller->object;
    const Bounds pool = object->Get<Collider>()->Bounds();
    if (SwimsHere(who, pool)) return;
    const Vec3 at = BesideNearestEdge(pool, who.Position());
    controller->SetPosition({at.x, py, at.z});
    // Else the speed of the fall would go on at the new place.
    controller->SetVelocity({});
}
