/*
 * Keeps the state of the cooking lesson and serves its meal. AnkouLifeReset brings the fish to
 * life, each beaten fish reports to CheckClear, and AnkouCookSet ends the hunt by laying them all
 * out without a victory. AnkouInstantDeath tells the two kinds of death apart. Apart from that, a
 * timer looks every second whether the player sits where a class is eating.
 */
#include "events/cooking/KateikaManager.h"

#include "actions/EatTrigger.h"
#include "actions/Sit.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/places/TownMap.h"
#include "core/trophies/TrophyManager.h"
#include "events/cooking/AnkouAI.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/school/InClass.h"
#include "props/items/ItemManager.h"
#include "props/shops/Meals.h"

#include <algorithm>

// Whoever sleeps through the lesson finds them on the tables.
const std::vector<NamedCall> KateikaManager::kCalls = {
    {"ClockJumped", &KateikaManager::AnkouCookSet}};

void KateikaManager::Started() {
    AnkouCookSet();
    Every(1, 1, &KateikaManager::ServePlayer);
}

void KateikaManager::AnkouLifeReset() {
    // Laying them out first takes any fish off its wearer, which ResetDeath does not do. It also
    // sets AnkouInstantDeath, so the flag is cleared only afterwards.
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
    // Laid out fish have no health either, so AnkouInstantDeath has to rule them out below.
    const auto isBeaten = [](const Ref<Object>& fish) { return !fish->Get<Health>()->IsAlive(); };
    if (ename != EventName::Ankou || AnkouInstantDeath || !std::ranges::all_of(Ankous, isBeaten))
        return false;
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Ankou);
    return AnkouClearFlag = true;
}

bool KateikaManager::IsPlayerAtWork() const {
    const auto isAbout = [](const Ref<Object>& fish) { return !fish->Get<AnkouAI>()->isDie; };
    return std::ranges::any_of(Ankous, isAbout) &&
           IsPlayerIn(NameOf(Trophy::ID::Jugyou_Kateika_Ankou));
}

bool KateikaManager::IsMealtimeAt(Vec3 place) {
    const Object* cook = TeacherAt(place);
    return cook && cook->Get<CharacterAI>()->AItitle == "Teach Kateika taste";
}

// However late they sit down, wherever, and again: there is enough for seconds.
void KateikaManager::ServePlayer() {
    const auto* sit = System().m_Character->Get<Sit>();
    const bool isAtTable = sit && sit->isSat && IsMealtimeAt(System().cPos);
    // A meal not yet eaten goes when the player gets up or the mealtime ends.
    if (!isAtTable && served_ && !served_->Ate) served_->object->Destroy();
    const auto hotPot = ItemManager::Instance()->Find("Shiro_SisiNabe");
    if (isAtTable && !sit->DisableObject && hotPot)
        served_ = ServeMeal(hotPot, *System().m_CharacterStatus);
}

void KateikaManager::KnifeForkVisible(bool bl) {
    for (const Ref<Object>& setting : KnifeFork) setting->SetActive(bl);
}
