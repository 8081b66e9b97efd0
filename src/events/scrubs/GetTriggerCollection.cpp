/*
 * Gives its object a small spherical trigger. When the player's body enters it, the find is
 * reported to ScrubManager, with a sound and an effect, and the object is removed.
 */
#include "events/scrubs/GetTriggerCollection.h"

#include "engine/physics/Collider.h"
#include "events/scrubs/ScrubManager.h"
#include "world/effects/ParticleManager.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kReach = 0.3f; // of its own metres

} // namespace

void GetTriggerCollection::Created() {
    object->Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kReach;
        reach.SetTrigger(true);
    });
}

void GetTriggerCollection::TriggerEnter(Collider& other) {
    // The check for an active object keeps a second collider of the player from counting the same
    // find twice.
    if (other.IsTrigger() || other.object->tag != "Player" || !object->IsActive()) return;
    ScrubManager::Instance()->AddScrub();
    SoundManager::PlaySe("itemgd");
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(*other.object, ParticleManager::Ptype::Charm, true, false);
    object->SetActive(false);
    object->Destroy();
}
