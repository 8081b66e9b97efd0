/*
 * Finds somebody to blame for the shots: the Originater already set, else the owner of a Health
 * above, else the turret itself. Each shot takes over its friendly fire, and a seeking one its
 * tag.
 */
#include "actions/combat/shots/ToyTurret.h"

#include "actions/combat/shots/SeekingShot.h"
#include "kit/characters/Health.h"

void ToyTurret::Created() {
    SimpleTurret::Created();
    if (Originater) return;
    const auto* owner = object->GetAbove<Health>();
    Originater = owner ? owner->object : object;
}

void ToyTurret::Fired(Projectile& shot) {
    shot.FriendlyFire = FriendlyFire;
    if (auto* seeker = shot.object->Get<SeekingShot>()) seeker->Seek(SeekTag);
}
