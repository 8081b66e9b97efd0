/*
 * Ties each bomb's end to the state of the whole lot. A step on a bomb kills it through its
 * Health, as a fatal blow does, and its death leads to GoOff, which switches it off; Disabled then
 * has the manager check whether that was the last one.
 */
#include "events/challenges/JiraiEventManager.h"

#include "core/trophies/TrophyManager.h"
#include "events/field/PrankBomb.h"
#include "kit/characters/EventHub.h"
#include "kit/characters/Events.h"
#include "kit/characters/Health.h"

const std::vector<NamedCall> JiraiEventManager::kCalls = {
    {"WeekdayChanged", &JiraiEventManager::LayAnew}};

bool JiraiEventManager::IsCleared() const {
    // An empty list would pass none_of, so it is ruled out first. A bomb that no longer exists
    // counts as removed.
    return !Jirais1.empty() && std::ranges::none_of(Jirais1, [](const Ref<Object>& bomb) {
        return bomb && bomb->IsOwnActive();
    });
}

void JiraiEventManager::CheckTrophy() const {
    if (IsCleared()) TrophyManager::Instance()->MissionClear(Trophy::ID::JiraiJokyo);
}

void JiraiEventManager::LayAnew() {
    // A lot with even one bomb left stays as it is overnight.
    if (!IsCleared()) return;
    for (const Ref<Object>& bomb : Jirais1) {
        if (!bomb) continue;
        auto* health = bomb->Get<Health>();
        health->SetHealthAmount(health->m_MaxHealth);
        bomb->SetActive(true);
    }
}

void JiraiEventCheck::Created() {
    EventHub::Register(*object, events::OnDeath, *this, &JiraiEventCheck::GoOff);
}

// Whatever hides the whole lot has removed none of them.
void JiraiEventCheck::Disabled() {
    auto* lot = JiraiEventManager::Instance();
    if (lot && !object->IsOwnActive()) lot->CheckTrophy();
}

void JiraiEventCheck::Entered(Object& /*player*/) { object->Get<Health>()->InstantDeath(); }

void JiraiEventCheck::GoOff() {
    Bang(object->Position());
    object->SetActive(false);
}
