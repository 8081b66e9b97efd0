#include "events/cooking/KateikaManager.h"

#include "core/trophies/TrophyManager.h"
#include "events/cooking/AnkouAI.h"
#include "kit/characters/Health.h"

#include <algorithm>

// Whoever sleeps through the lesson finds them on the tables.
const std::vector<NamedCall> KateikaManager::kCalls = {
    {"ClockJumped", &KateikaManager::AnkouCookSet}};

void KateikaManager::Started() { AnkouCookSet(); }

void KateikaManager::AnkouLifeReset() {
    AnkouCookSet();
    AnkouInstantDeath = AnkouClearFlag = false;
    for (const Ref<Object>& fish : Ankous) fish->Get<AnkouAI>()->ResetDeath();
    KnifeForkVisible(true);
}

void KateikaManager::AnkouCookSet() {
    AnkouInstantDeath = true;
    for (const Ref<Object>& fish : Ankous) fish->Get<AnkouAI>()->LayOut();
}

bool KateikaManager::CheckClear(EventName ename) {
    const auto isBeaten = [](const Ref<Object>& fish) { return !fish->Get<Health>()->IsAlive(); };
    if (ename != EventName::Ankou || AnkouInstantDeath || !std::ranges::all_of(Ankous, isBeaten))
        return false;
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Ankou);
    return AnkouClearFlag = true;
}

void KateikaManager::KnifeForkVisible(bool bl) {
    for (const Ref<Object>& setting : KnifeFork) setting->SetActive(bl);
}
