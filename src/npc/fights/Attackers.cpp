// Whom somebody is angry with, the latest first.
#include "characters/ModelKinds.h"
#include "core/hud/Battles.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/IsRendered.h"
#include "npc/fights/Arms.h"
#include "npc/fights/Fighting.h"
#include "npc/fights/PoliceManager.h"

#include <algorithm>

// Nobody is angry with a small child, or afraid of one.
void CharacterAI::AttackerAdd(Object* attacker) {
    if (!attacker || attacker == object.Get() || LooksLikeChild(*attacker)) return;
    const auto known = std::ranges::find(m_Attacker, attacker, &Ref<Object>::Get);
    const auto last = known == m_Attacker.end() ? known - 1 : known;
    std::rotate(m_Attacker.begin(), last, last + 1);
    m_Attacker[0] = attacker;
    if (auto* battles = Battles::Instance()) battles->Join(*this);
}

void CharacterAI::AttackerReset() { m_Attacker = {}; }

// A jolt or a fall does not end it.
bool CharacterAI::isAttacker() const {
    return std::ranges::find(Interruptions, MoveMode::Attack, &Interruption::mode) !=
           Interruptions.end();
}

// Whether it was angry or afraid.
void CharacterAI::ResetAim() {
    const Ref<Object> forgiven = GetAttacker();
    AttackerReset();
    if (auto* police = PoliceManager::Instance(); police && forgiven && IsOfficer(*object))
        police->CallOff(*forgiven);
    if (!IsPlayed()) PutAway(*this);
    ::GoOn(*this);
    if (m_IsRendered) m_IsRendered->LookAgain();
}
