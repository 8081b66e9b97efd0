/*
 * Decides who stands with whom and against whom in a fight. IsFoeOf goes by the tag and by the
 * list of attackers that a CharacterAI keeps; IsOnSideOf looks for any one reason to stand
 * together, from friendship to a common foe.
 */
#include "npc/fights/Sides.h"

#include "actions/Companions.h"
#include "characters/ModelKinds.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Comrades.h"

#include <algorithm>

namespace {

bool IsAfter(const CharacterAI& mind, const Object& whom) {
    // Looks through the whole list, not just at the one whom GetAttacker names.
    return std::ranges::count(mind.m_Attacker, &whom, &Ref<Object>::Get);
}

// A passer-by who helps, or an officer. Whoever is after both of them is no help to either.
bool HasSameFoe(const Object& who, const Object& fighter) {
    const auto* mind = who.Get<CharacterAI>();
    // An officer after a thief helps whomever the thief is after, unless the officer is after that
    // one too.
    if (!mind || !mind->isAttacker() || IsFoeOf(who, fighter)) return false;
    const Object* foe = mind->GetAttacker();
    const auto* foes = foe ? foe->Get<CharacterAI>() : nullptr;
    return foes && IsAfter(*foes, fighter);
}

} // namespace

bool GoAlongTogether(const Object& one, const Object& other) {
    const auto *mind = one.Get<CharacterAI>(), *others = other.Get<CharacterAI>();
    // The first check matters: two who accompany nobody would otherwise be equal, and so together.
    return mind && others && mind->DefendCharacter &&
           mind->DefendCharacter == others->DefendCharacter;
}

bool IsFoeOf(const Object& who, const Object& fighter) {
    const auto* mind = who.Get<CharacterAI>();
    // The tag alone is enough: an "Enemy" is a foe of everybody, even of another "Enemy".
    return who.tag == "Enemy" || (mind && mind->isAttacker() && IsAfter(*mind, fighter));
}

bool IsOnSideOf(const Object& who, const Object& fighter) {
    const auto* comrades = who.Get<Comrades>();
    const bool isFriend =
        comrades && std::ranges::count(comrades->Friends, &fighter, &Ref<Object>::Get);
    return isFriend || IsCompanionOf(fighter, who) || GoAlongTogether(who, fighter) ||
           (IsOfficer(who) && IsOfficer(fighter)) || HasSameFoe(who, fighter);
}
