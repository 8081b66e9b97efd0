#include "npc/fights/Sides.h"

#include "actions/Companions.h"
#include "characters/ModelKinds.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Comrades.h"

#include <algorithm>

namespace {

// Both stand by somebody else, or are police.
bool AreMates(const Object& one, const Object& other) {
    if (IsOfficer(one) && IsOfficer(other)) return true;
    const auto *mind = one.Get<CharacterAI>(), *others = other.Get<CharacterAI>();
    return mind && others && mind->DefendCharacter &&
           mind->DefendCharacter == others->DefendCharacter;
}

// A passer-by who helps, or an officer.
bool HasSameFoe(const Object& who, const Object& fighter) {
    const auto* mind = who.Get<CharacterAI>();
    const Object* foe = mind && mind->isAttacker() ? mind->GetAttacker() : nullptr;
    const auto* foes = foe && foe != &fighter ? foe->Get<CharacterAI>() : nullptr;
    return foes && std::ranges::count(foes->m_Attacker, &fighter, &Ref<Object>::Get);
}

} // namespace

bool IsOnSideOf(const Object& who, const Object& fighter) {
    const auto* comrades = who.Get<Comrades>();
    const bool isFriend =
        comrades && std::ranges::count(comrades->Friends, &fighter, &Ref<Object>::Get);
    return isFriend || IsCompanionOf(fighter, who) || AreMates(who, fighter) ||
           HasSameFoe(who, fighter);
}
