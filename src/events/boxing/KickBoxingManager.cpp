#include "events/boxing/KickBoxingManager.h"

#include "actions/RigidbodyCharacterController.h"
#include "conversation/ChatEvent.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Fighting.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr float kRingSide = 9;   // metres: whoever is farther off has given up
constexpr float kGreets = 2.5f;  // seconds before the bell
constexpr float kLiesDown = 3.f; // seconds after the last blow
constexpr float kBows = 3.4f;

} // namespace

void KickBoxingManager::EventStart() {
    if (Clear && clearedOn_ != System().clock->day()) EventBegined = Clear = false;
    if (EventBegined || !std::ranges::all_of(Members, [](const Ref<Object>& fighter) {
            return fighter && CanFight(*fighter);
        }))
        return;
    EventBegined = true;
    for (const Ref<Object>& fighter : Members) {
        Interrupt(*fighter->Get<CharacterAI>(), MoveMode::Stop, this);
        cast_.MustFall(*fighter);
    }
    Greet("まずは握手だ！");
    SetEnabled(true);
    After(kGreets, &KickBoxingManager::Fight);
}

void KickBoxingManager::Fight() {
    Ring();
    for (const Ref<Object>& fighter : Members) {
        if (!fighter) continue;
        auto& mind = *fighter->Get<CharacterAI>();
        AttackStart(mind, *System().m_Character);
        GoOn(mind, this);
    }
}

void KickBoxingManager::CheckGameClear() {
    if (Clear) return;
    const Vec3 ring = object->Position();
    if (Distance(System().cPos, ring) > kRingSide || !CanFight(*System().m_Character))
        return GiveUp();
    if (!cast_.HasFallen()) return;
    Clear = true;
    clearedOn_ = System().clock->day();
    Cancel(&KickBoxingManager::Fight);
    Ring();
    TrophyManager::Instance()->MissionClear(Trophy::ID::KickBox);
    After(kLiesDown, &KickBoxingManager::ShakeHands);
}

// They may try again at any time.
void KickBoxingManager::GiveUp() {
    Cancel(&KickBoxingManager::Fight);
    SetEnabled(false);
    EventBegined = false;
    for (const Ref<Object>& fighter : Members)
        if (fighter) GoOn(*fighter->Get<CharacterAI>(), this);
    cast_.GetUp();
}

void KickBoxingManager::ShakeHands() {
    SetEnabled(false);
    cast_.GetUp();
    for (const Ref<Object>& fighter : Members) {
        if (!fighter) continue;
        auto& mind = *fighter->Get<CharacterAI>();
        InterruptFor(mind, kBows);
        mind.m_RigidbodyCC->TryStartGenericAnime("sitsuji_ojigi", "", false, false, true, false);
    }
    Greet("いい試合だった！また明日！");
}

void KickBoxingManager::Greet(const char* line) const {
    if (Members[1]) Members[1]->Get<ChatEvent>()->Chat(Localize::FindChat(line), 10);
}

void KickBoxingManager::Ring() const {
    Game::Instance().audio.PlayAt("ChapelBell", object->Position());
}

void ResourceCharaEventRegist::Started() {
    if (auto* bout = KickBoxingManager::Instance()) bout->Members.at(size_t(ArrayNum)) = object;
}
