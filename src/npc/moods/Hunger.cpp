#include "npc/moods/Hunger.h"

#include "actions/GenericAnime.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "props/ItemSub.h"
#include "props/items/UseItem.h"

#include <ranges>

namespace {

constexpr float kMeal = 3; // seconds to stand still

constexpr struct {
    ItemSub::Type type;
    int hunger; // that it takes more than
} kAppetites[] = {{ItemSub::Type::Eat, 5}, {ItemSub::Type::Drink, 1}, {ItemSub::Type::Medicine, 1}};

// The latest meal that it has, under whatever it was given since, once it feels like it.
std::shared_ptr<ItemSub> WhatTempts(const CharacterStatus& who) {
    for (const auto& item : *who.items | std::views::reverse)
        for (const auto& [type, hunger] : kAppetites)
            if (item->type == type) return who.Hungry > hunger ? item : nullptr;
    return nullptr;
}

// A talk, a dance and sleep come first.
bool IsFree(const CharacterAI& ai) {
    const GenericAnime* anime = ai.m_GenericAnime.Get();
    const bool isPosing = anime && anime->m_Active && !anime->GetBaseState().empty();
    return ai.StopTalkWait <= 0 && !IsInterrupted(ai) && !isPosing &&
           !(ai.m_Sleep && ai.m_Sleep->m_Active);
}

// Who can be played keeps their things for the player, but for what they were given just now.
bool MayEat(const CharacterAI& ai) {
    const auto* system = SystemManager::Instance();
    const bool isPlayable = system && system->GetPlayerNum(*ai.object) != SystemManager::kNoPlayer;
    return !ai.IsPlayed() && (!isPlayable || ai.EatFlag);
}

} // namespace

void GetHungry(CharacterAI& ai) {
    if (!ai.m_CharacterStatus || ai.isDucking) return;
    CharacterStatus& who = *ai.m_CharacterStatus;
    who.AddHungry(1);
    if (!MayEat(ai) || !IsFree(ai)) return;
    const auto meal = WhatTempts(who);
    if (!meal) return;
    ai.EatFlag = false;
    InterruptFor(ai, kMeal);
    UseItem(who, meal);
}

void Feed(CharacterStatus& who, bool isDrink) {
    who.AddHungry(-20);
    who.AddMood(isDrink ? 5 : 10);
}
