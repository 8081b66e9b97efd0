/*
 * Keeps the minds that have joined a fight and the objects that events seek, and tells from both
 * who threatens the player. Count, called from the frame schedule, drops minds without an
 * attacker, then stores the number of foes and passes on to the music whether there are any. The
 * queries filter the lists anew at each call, while BattleCnt is as old as the last Count.
 */
#include "core/hud/Battles.h"

#include "core/SystemManager.h"
#include "core/clock/FrameSchedule.h"
#include "core/music/Music.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/fights/PoliceManager.h"

#include <algorithm>

namespace {

constexpr float kLost = -200;   // metres: has fallen out of the town
constexpr float kInBattle = 30; // metres from an enemy

// The mind must not be null: callers test that first. Whoever has no Health does not count as
// fighting.
bool Fights(const Ref<CharacterAI>& mind) {
    const auto* health = mind->object->Get<Health>();
    return mind->IsRunning() && mind->isAttacker() && mind->object->Position().y > kLost &&
           health && health->IsAlive();
}

bool FightsPlayer(const Ref<CharacterAI>& mind) {
    return Fights(mind) && mind->m_Attacker[0] == System().m_Character;
}

} // namespace

void Battles::Started() {
    System().schedule->On(FrameSchedule::Slot::Battles, *this, &Battles::Count);
}

void Battles::Seek(const Component& event, std::vector<Ref<Object>> whom) {
    sought_[event.id()] = std::move(whom);
    // Rebuilt from all events, so one event replaces its own objects and leaves those of the
    // others; an empty list withdraws them. Anything put into EnemyObjs by another way is lost
    // here.
    EnemyObjs.clear();
    for (const auto& [of, sought] : sought_)
        EnemyObjs.insert(EnemyObjs.end(), sought.begin(), sought.end());
}

void Battles::Join(CharacterAI& angry) {
    if (std::ranges::find(angry_, &angry, &Ref<CharacterAI>::Get) == angry_.end())
        angry_.emplace_back(angry);
}

std::vector<Object*> Battles::Foes() const {
    std::vector<Object*> foes;
    for (const Ref<CharacterAI>& mind : angry_)
        if (mind && FightsPlayer(mind)) foes.push_back(mind->object.Get());
    // Police cars are foes here, but FoeWithin goes by angry_ alone and leaves them out.
    const auto* police = PoliceManager::Instance();
    const Object* player = System().m_Character.Get();
    if (police && player) {
        const std::vector<Object*> cars = police->CarsAfter(*player);
        foes.insert(foes.end(), cars.begin(), cars.end());
    }
    return foes;
}

std::vector<Object*> Battles::Treasures() const {
    std::vector<Object*> treasures;
    for (const Ref<Object>& sought : EnemyObjs)
        if (sought && sought->IsActive() && !sought->Get<Health>())
            treasures.push_back(sought.Get());
    return treasures;
}

Object* Battles::FoeWithin(float metres) const {
    const Object* player = System().m_Character.Get();
    Object* nearest = nullptr;
    for (const Ref<CharacterAI>& mind : angry_) {
        // The limit is also the best distance so far, and whoever does not count gets just that,
        // which fails the strict test below. From 10 metres, with foes at 12, 7 and 9, only the
        // one at 7 passes; 9 is then too far.
        const float away = mind && player && FightsPlayer(mind)
                               ? Distance(mind->object->Position(), player->Position())
                               : metres;
        if (away < metres) metres = away, nearest = mind->object.Get();
    }
    return nearest;
}

bool Battles::IsOn() {
    constexpr float kAround = 15; // metres
    const Battles* battles = Instance();
    if (!battles) return false;
    const Object& player = *System().m_Character;
    const auto fightsHere = [&](const Ref<CharacterAI>& mind) {
        return mind && Fights(mind) &&
               Distance(mind->object->Position(), player.Position()) < kAround;
    };
    // Foes of the player count at any distance as of the last Count, other fights below 15 metres,
    // sought enemies below 30.
    return battles->BattleCnt > 0 || std::ranges::any_of(battles->angry_, fightsHere) ||
           DangerTo(player);
}

Object* Battles::DangerTo(const Object& who) {
    const Battles* battles = Instance();
    if (!battles) return nullptr;
    // Takes the first one in the order of EnemyObjs, which need not be the nearest.
    const auto danger = std::ranges::find_if(battles->EnemyObjs, [&](const Ref<Object>& enemy) {
        const auto* health = enemy && enemy->tag == "Enemy" ? enemy->Get<Health>() : nullptr;
        return health && health->IsAlive() &&
               Distance(enemy->Position(), who.Position()) < kInBattle;
    });
    return danger == battles->EnemyObjs.end() ? nullptr : danger->Get();
}

void Battles::Count() {
    std::erase_if(angry_,
                  [](const Ref<CharacterAI>& mind) { return !mind || !mind->GetAttacker(); });
    BattleCnt = int(Foes().size());
    System().music->FollowFight(BattleCnt > 0);
}
