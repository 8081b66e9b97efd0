#include "world/water/PoolTransformUp.h"

#include "engine/physics/Collider.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Townsperson.h"

namespace {

constexpr float kFromEdge = 1.2f; // metres; clear of the starting blocks

Vec3 BesideNearestEdge(const Bounds& pool, Vec3 at) {
    const Vec3 choices[] = {{pool.lo.x - kFromEdge, at.y, at.z},
                            {pool.hi.x + kFromEdge, at.y, at.z},
                            {at.x, at.y, pool.lo.z - kFromEdge},
                            {at.x, at.y, pool.hi.z + kFromEdge}};
    return std::ranges::min(choices, {}, [&](Vec3 one) { return Distance(one, at); });
}

} // namespace

// Straight up, they would only fall in again.
void PoolTransformUp::TriggerEnter(Collider& other) {
    Object& who = *other.object;
    auto* controller = who.Get<CharacterController>();
    if (other.IsTrigger() || !controller || !IsTownsperson(who) || who.Position().y >= py) return;
    const Vec3 at = BesideNearestEdge(object->Get<Collider>()->Bounds(), who.Position());
    controller->SetPosition({at.x, py, at.z});
    controller->SetVelocity({});
}
