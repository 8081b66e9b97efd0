#include "npc/fights/Fighting.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Arms.h"
#include "npc/moods/Moods.h"

namespace {

constexpr float kTemper = 20;         // seconds after the last offence
constexpr float kGotAway = 18;        // metres
constexpr float kRecovers = 0.8f;     // seconds, from a blow
constexpr float kBetweenBlows = 0.5f; // seconds

// Who is down or away is no foe any more.
Object* AttackerCheck(CharacterAI& ai) {
    auto& foes = ai.m_Attacker;
    const auto rest = std::ranges::stable_partition(
        foes, [](const Ref<Object>& foe) { return foe && CanFight(*foe); });
    std::ranges::fill(rest, nullptr);
    return ai.GetAttacker();
}

// None: it has calmed down.
Object* FoeOf(CharacterAI& ai) {
    ai.AttackTime += ai.Seconds();
    ai.waitcnt += ai.Seconds();
    Object* foe = AttackerCheck(ai);
    const bool isOver = !foe || ai.AttackTime > kTemper ||
                        Distance(foe->Position(), ai.object->Position()) >
                            (ai.ShootableWeaponNow ? 2 : 1) * kGotAway;
    if (isOver) ai.ResetAim();
    return isOver ? nullptr : foe;
}

} // namespace

bool CanFight(const Object& who) {
    const auto* health = who.Get<Health>();
    return who.IsActive() && health && health->IsAlive() && !health->m_Invincible;
}

void AttackStart(CharacterAI& ai, Object& gobj) {
    ai.AttackerAdd(&gobj);
    AttackerStart(ai);
}

void AttackerStart(CharacterAI& ai) {
    if (!ai.IsAlive() || ai.IsPlayed() || !ai.GetAttacker()) return;
    ai.AttackTime = 0;
    ai.waitcnt = -kRecovers;
    if (ai.isAttacker()) return;
    Interrupt(ai, MoveMode::Attack);
    Draw(ai);
    CheckMoodParticle(ai);
    if (ai.m_CharacterStatus) ai.m_CharacterStatus->SetShapeAnger(kTemper);
}

void Attack(CharacterAI& ai) {
    Object* foe = FoeOf(ai);
    if (!foe) return;
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->m_AimAt = foe->Position();
    if (!Reaches(ai, *foe)) return ai.ChangeMoveMode(MoveMode::Chase);
    if (ai.waitcnt <= ai.AttackWait || !Strike(ai, *foe)) return;
    ai.AttackWait = kBetweenBlows;
    ai.waitcnt = 0;
    CheckMoodParticle(ai);
}

bool Chase(CharacterAI& ai) {
    Object* foe = FoeOf(ai);
    if (!foe) return true;
    ai.Agent_Target = foe;
    if (!Reaches(ai, *foe)) return false;
    ai.ChangeMoveMode(MoveMode::Attack);
    return true;
}

void LowerFists(CharacterAI& ai) {
    if (ai.m_RigidbodyCC) ai.m_RigidbodyCC->m_AimAt.reset();
}
