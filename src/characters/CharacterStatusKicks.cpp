/*
 * Switches the colliders of the feet on for the length of a kick, and passes a collision on to the
 * melee weapon once for each time isKickHit was set.
 */
#include "actions/combat/Kicks.h"
#include "characters/CharacterStatus.h"
#include "engine/physics/Collider.h"
#include "kit/characters/items/MeleeWeapon.h"

void CharacterStatus::OnKickAttackStart() {
    // The right foot answers for both: without its collider, they are added first.
    if (!KickColliderR) KickAttackHitCollider::AddTo(*this);
    isKickAttack = true;
    for (const Ref<Collider>& foot : {KickColliderL, KickColliderR})
        if (foot) foot->SetEnabled(true);
}

void CharacterStatus::OnKickAttackEnd() {
    isKickAttack = isKickHit = false;
    for (const Ref<Collider>& foot : {KickColliderL, KickColliderR})
        if (foot) foot->SetEnabled(false);
}

void CharacterStatus::Kick(const Collision& KickCol) {
    if (isKickHit && isKickAttack && m_MeleeWeapon) m_MeleeWeapon->HitboxCollision(KickCol);
    isKickHit = false;
}
