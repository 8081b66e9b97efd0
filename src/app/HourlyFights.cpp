/*
 * Stages a fight about once an hour by the town's clock. Follow waits for next_ and the right time
 * of day, then has SomebodyElsewhere draw a victim away from last_. The player is moved there,
 * revived first if dead, and the blow is dealt in the player's name.
 */
#include "app/HourlyFights.h"

#include "actions/CharacterRespawner.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"

namespace {

constexpr double kFrom = At(9), kUntil = At(21), kHour = 3600;
constexpr float kElsewhere = 40, kArm = 1; // metres
constexpr float kBlow = 10;

} // namespace

void HourlyFights::Follow() {
    const TownClock& clock = *System().clock;
    const double now = clock.Now();
    // The half hour after 21:00 is slack: frames make each fight slightly late, so a series begun
    // at 9:00 reaches its last one just past 21:00.
    if (now < next_ || clock.GameTime() < kFrom || clock.GameTime() > kUntil + kHour / 2) return;
    // Set before the search, so an hour without a suitable victim is skipped, not searched again
    // each frame.
    next_ = now + kHour;
    CharacterAI* victim = SomebodyElsewhere();
    if (!victim) return;
    last_ = victim->object->Position();
    Object& player = *System().m_Character;
    if (!player.Get<Health>()->IsAlive()) player.Get<CharacterRespawner>()->SpawnThere();
    player.Get<CharacterController>()->SetPosition(victim->object->ToWorld({0, 0, kArm}));
    victim->m_Health->Damage({.amount = kBlow, .position = last_, .attacker = &player});
    ++Count;
}

CharacterAI* HourlyFights::SomebodyElsewhere() const {
    std::vector<CharacterAI*> people = Game::Instance().world.FindAll<CharacterAI>();
    std::erase_if(people, [&](const CharacterAI* who) {
        return who->IsPlayed() || !who->m_Health || !who->IsAlive() || !who->m_CharacterStatus ||
               who->m_CharacterStatus->isAnimal ||
               Distance(who->object->Position(), last_) < kElsewhere;
    });
    return people.empty() ? nullptr : Game::Instance().random.OneOf(people);
}
