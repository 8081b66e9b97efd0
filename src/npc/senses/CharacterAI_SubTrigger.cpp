/*
 * When a character who has a voice and is able to act enters the player's sphere facing the
 * player, it looks at the player's head for a moment.
 */
#include "npc/senses/CharacterAI_SubTrigger.h"

#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/senses/Around.h"

namespace {

constexpr float kRadius = 7;    // metres
constexpr float kGlance = 2.5f; // seconds

} // namespace

void CharacterAI_SubTrigger::AddTo(Object& character) {
    AddAround<CharacterAI_SubTrigger>(character, "Noticed from here", kRadius);
}

void CharacterAI_SubTrigger::TriggerEnter(Collider& other) {
    const Object &player = *object->Parent(), &who = *other.object;
    auto* voice = who.Get<ChatEvent>();
    if (player.tag != "Player" || !voice || !Ability::CanAct(who)) return;
    // In the other's own space positive z lies ahead, so nobody turns to a player behind them.
    const bool isAhead = who.ToLocal(player.Position()).z > 0;
    if (isAhead) voice->LookAt(player.Get<CharacterStatus>()->Headtrm.Get(), kGlance);
}
