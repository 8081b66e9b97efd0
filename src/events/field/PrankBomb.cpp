/*
 * Sets off confetti blasts: a mine as the player enters it, a tossed bomb when its fuse runs out.
 * The mine is only switched off afterwards, while the bomb returns to its pool.
 */
#include "events/field/PrankBomb.h"

#include "engine/physics/RigidBody.h"
#include "kit/characters/items/Explosion.h"
#include "kit/characters/items/Impact.h"
#include "kit/services/ObjectPool.h"

namespace {

constexpr float kUp = 6; // metres a second

} // namespace

void Bang(Vec3 at) {
    Object* blast = ShowEffect("Blast/Confetti", at, {0, 1, 0});
    if (auto* explosion = blast ? blast->Get<Explosion>() : nullptr) explosion->Explode(nullptr);
}

void Mine::Entered(Object&) {
    Bang(object->Position());
    object->SetActive(false);
}

void TossedBomb::Toss(float fuse) {
    auto& body = *object->Get<RigidBody>();
    // Both velocities are set outright, so nothing of an earlier flight remains.
    body.SetVelocity({0, kUp, 0});
    body.SetAngularVelocity({5, 0, 3});
    After(fuse, &TossedBomb::Burst);
}

void TossedBomb::Burst() {
    Bang(object->Position());
    ObjectPool::Return(*object);
}
