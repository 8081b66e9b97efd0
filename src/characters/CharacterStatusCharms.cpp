/*
 * Starts charms, and ends them when their time is up. Each start stores an end time and sets
 * TimeCharmON; LateFrame then calls TimeMinusCharm now and again until no end time is left.
 */
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "engine/time/DayClock.h"
#include "persistence/texts/Localize.h"
#include "world/effects/ParticleManager.h"

#include <algorithm>

namespace {

using CharmType = CharacterStatus::CharmType;

constexpr int kBarrierSeconds = 18'000;

struct Charm {
    CharmType type;
    int64_t CharacterStatus::*end;
    const char* name;
};
constexpr Charm kCharms[] = {
    {CharmType::RecoverUp, &CharacterStatus::TimeCharmRecoverUp, "お守り(回復量増加)"},
    {CharmType::DamageDown, &CharacterStatus::TimeCharmDamageDown, "お守り(ダメージ減)"},
    {CharmType::LikabilityUp, &CharacterStatus::TimeCharmLikabilityUp, "お守り(好感度増加)"},
    {CharmType::Barrier, &CharacterStatus::TimeCharmBarrier, "バリア"},
};

// Counted on across midnight.
int64_t Now() {
    const TownClock& clock = *System().clock;
    return int64_t(clock.day()) * int64_t(DayClock::kDay) + int64_t(clock.GameTime());
}

} // namespace

void CharacterStatus::TimeCharmStart(CharmType type, int ctime) {
    // The end is set, not extended: a second charm of the same kind counts from now. The search
    // result is used unchecked, so each CharmType needs a row in kCharms.
    this->*std::ranges::find(kCharms, type, &Charm::type)->end = Now() + ctime;
    TimeCharmON = true;
    SetEnabled(true);
    if (auto* effects = ParticleManager::Instance())
        effects->MakeParticle(*object, ParticleManager::Ptype::Charm, true, false);
}

void CharacterStatus::TimeBarrierStart() {
    const int today = System().clock->day();
    // The exchange notes today and returns the day noted before, so a second call on the same day
    // stops here.
    if (std::exchange(System().SaisenDay, today) == today) return;
    TimeCharmStart(CharmType::Barrier, kBarrierSeconds);
    System().messages->ShowEventNotice(Localize::FindKey("バリア"));
}

// Clears the flag and rebuilds it from the ends that remain. An end of 118000 still holds at
// 118000 and is gone at 118001. Only System().m_Character gets a notice.
void CharacterStatus::TimeMinusCharm() {
    TimeCharmON = false;
    for (const auto& [type, end, name] : kCharms) {
        if (this->*end != 0 && this->*end < Now()) {
            this->*end = 0;
            if (object == System().m_Character)
                System().messages->ShowEventNotice(Localize::FindKey(name) + "\n" +
                                                   Localize::FindKey("の効果が切れた！"));
        }
        TimeCharmON |= this->*end != 0;
    }
}
