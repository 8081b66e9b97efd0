/*
 * Deals damage and a push to the characters who enter its collider, if their tag is among those it
 * is meant for. Started may take the blame from whoever carries it, and each Enabled opens the
 * area again, for a moment or for good. A hit goes through CharacterHealth, which gets the point,
 * force and attacker.
 */
#include "actions/combat/ImpulseTrigger.h"

#include "actions/CharacterHealth.h"
#include "actions/combat/Sparks.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "engine/physics/Collider.h"

namespace {

constexpr float kBlastSeconds = 0.3f;

} // namespace

void ImpulseTrigger::Started() {
    const auto* carrier = AttackerAutoSet ? object->GetAbove<CharacterStatus>() : nullptr;
    if (carrier) Attacker = carrier->object;
}

void ImpulseTrigger::Enabled() {
    // The timer below leaves the collider off, so without this a second switching on would hit
    // nobody.
    if (auto* area = object->Get<Collider>()) area->SetEnabled(true);
    if (DisableTriggerAfterStart) After(kBlastSeconds, &ImpulseTrigger::DisableAfterStartInvoke);
}

void ImpulseTrigger::DisableAfterStartInvoke() {
    if (auto* area = object->Get<Collider>()) area->SetEnabled(false);
}

bool ImpulseTrigger::Means(const Object& who) const {
    if (DontAttackMe && &who == Attacker.Get()) return false;
    return who.tag == "Character 1" || (who.tag == "Enemy" && AttackEnemy) ||
           (who.tag == "Player" && AttackPlayer);
}

void ImpulseTrigger::TriggerEnter(Collider& other) {
    const auto* status = other.IsTrigger() ? nullptr : other.object->GetAbove<CharacterStatus>();
    if (!status || !Means(*status->object)) return;
    Object& who = *status->object;
    auto* health = who.Get<CharacterHealth>();
    const auto* ragdoll = who.Get<RagdollGenerater>();
    // Whoever is already down is not hit again. Somebody without a ragdoll is hit only when there
    // is an attacker.
    if (!health || health->m_Invincible || (ragdoll ? ragdoll->isRagDoll : !Attacker)) return;
    // With an attacker the blow starts halfway between the two: from 0 to a victim at 4 m, that is
    // 2 m, and the push leads away from the attacker.
    apos = Attacker ? (who.Position() + Attacker->Position()) / 2 : object->Position();
    apos.y = who.Position().y;
    // The small upward part keeps a direction even when the victim stands exactly on that point.
    // Of power only the length counts.
    const Vec3 away = Normalize(Level(who.Position() - apos) + Vec3{0, 0.01f, 0});
    health->Damage({.amount = DamageAmount,
                    .position = apos,
                    .force = away * Length(power) / Hit::kPerson,
                    .radius = radius,
                    .attacker = Attacker.Get(),
                    .part = object.Get()});
    if (!Attacker && DamageVoiceOn) health->SoundPlay();
    const Object* hips = ragdoll ? ragdoll->GetHipTrm() : nullptr;
    ShowBlow(hips ? hips->Position() : who.Position(), SoundName);
}
