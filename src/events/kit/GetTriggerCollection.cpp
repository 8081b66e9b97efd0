/*
 * Puts a trigger sphere round an object and, when the player enters it, reports one more to the
 * mission in Of, shows a charm effect and removes the object.
 */
#include "events/kit/GetTriggerCollection.h"

#include "engine/physics/Collider.h"
#include "events/kit/Mission.h"
#include "world/effects/ParticleManager.h"

namespace {

constexpr float kReach = 0.3f; // of its own metres

} // namespace

void GetTriggerCollection::Created() {
    object->Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kReach;
        reach.SetTrigger(true);
    });
}

void GetTriggerCollection::Entered(Object& player) {
    // Without a mission it is still taken, but nothing counts it.
    if (Of) Of->AddOne();
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(player, ParticleManager::Ptype::Charm, true, false);
    object->SetActive(false);
    object->Destroy();
}
