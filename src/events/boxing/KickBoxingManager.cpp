#include "events/boxing/KickBoxingManager.h"

#include "actions/CharacterRespawner.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/audio/Audio.h"
#include "kit/characters/Health.h"
#include "math/Bounds.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/fights/Fighting.h"
#include "persistence/texts/Localize.h"

#include <span>

namespace {

constexpr Vec3 kHall{10, 6, 9.5f}; // from the ring to a step beyond the door: the bout ends there
constexpr float kGreets = 2.5f;    // seconds before the bell
constexpr float kBreath = 2;       // seconds between the two
constexpr float kStamina = 70;     // of health
constexpr float kLiesDown = 3.f;   // seconds after the last blow
constexpr float kBows = 3.4f, kRests = 15;

constexpr double kIsNews = At(0, 5);
constexpr const char *kInvites = "まずは握手だ！", *kUntilTomorrow = "いい試合だった！また明日！";

void Tell(const char* result) {
    System().messages->ShowEventNotice(Localize::FindKey(result), kIsNews);
}

} // namespace

const std::vector<NamedCall> KickBoxingManager::kCalls = {
    {"MissionBegins", &KickBoxingManager::BreakOff},
    {"HoursPass", &KickBoxingManager::BreakOff},
    {"WeekdayChanged", &KickBoxingManager::Invite}};

bool KickBoxingManager::IsWonToday() const { return Clear && clearedOn_ == System().clock->day(); }

// The second one also says so to whoever talks to him.
void KickBoxingManager::Invite() {
    const bool isOver = IsWonToday();
    for (const Ref<Object>& fighter : Members)
        if (fighter) fighter->Get<ChatEvent>()->ComeNearTalk = !isOver;
    if (Members[1]) Talker::Of(*Members[1]).GreetWith(isOver ? kUntilTomorrow : kInvites, false);
}

void KickBoxingManager::Join(size_t number, Object& fighter) {
    Members.at(number) = fighter;
    Invite();
}

// Nobody is struck before his turn.
void KickBoxingManager::EventStart() {
    if (IsWonToday()) {
        if (!IsWaiting(&KickBoxingManager::ShakeHands)) Greet(kUntilTomorrow);
        return;
    }
    if (Clear) EventBegined = Clear = false;
    if (EventBegined || !std::ranges::all_of(Members, [](const Ref<Object>& fighter) {
            return fighter && CanFight(*fighter);
        }))
        return;
    EventBegined = true;
    next_ = 0;
    for (const Ref<Object>& fighter : Members) fighter->Get<Health>()->m_Invincible = true;
    Interrupt(*Members[0]->Get<CharacterAI>(), MoveMode::Stop, this);
    auto& second = *Members[1]->Get<CharacterAI>();
    Interrupt(second, MoveMode::Goto, this);
    second.SetRoute(*Corner);
    second.Patrol = true;
    second.m_chatEvent->ComeNearTalk = false; // has said what he greets with
    Greet(kInvites);
    SetEnabled(true);
    After(kGreets, &KickBoxingManager::Fight);
}

bool KickBoxingManager::Keeps(const CharacterAI& mind) const {
    const auto waiting = std::span(Members).subspan(next_);
    return EventBegined && std::ranges::find(waiting, mind.object) != waiting.end();
}

void KickBoxingManager::Fight() {
    const Ref<Object> fighter = Members[next_++];
    if (!fighter) return GiveUp();
    Ring();
    fighter->Get<Health>()->m_Invincible = false;
    Troupe::Weaken(*fighter, kStamina);
    cast_.MustFall(*fighter);
    KeepAtIt(*fighter);
    GoOn(*fighter->Get<CharacterAI>(), this);
}

// Whoever has just got up again is left alone for a moment, but the bout goes on.
void KickBoxingManager::KeepAtIt(const Object& fighter) {
    auto& mind = *fighter.Get<CharacterAI>();
    Object& player = *System().m_Character;
    if (!mind.isAttacker() && CanFight(player)) AttackStart(mind, player);
}

void KickBoxingManager::CheckGameClear() {
    if (Clear) return;
    const bool isInGym = Bounds{-kHall, kHall}.Has(System().cPos - object->Position());
    if (!isInGym || !System().m_Character->Get<Health>()->IsAlive()) return GiveUp();
    if (next_ == 0 || IsWaiting(&KickBoxingManager::Fight)) return;
    if (const Ref<Object>& fighter = Members[next_ - 1]; fighter) KeepAtIt(*fighter);
    if (!cast_.HasFallen()) return;
    if (next_ < Members.size()) {
        Tell("boxing.next");
        return After(kBreath, &KickBoxingManager::Fight);
    }
    Clear = true;
    Tell("boxing.won");
    clearedOn_ = System().clock->day();
    Ring();
    TrophyManager::Instance()->MissionClear(Trophy::ID::KickBox);
    After(kLiesDown, &KickBoxingManager::ShakeHands);
}

// Nor does anybody who has lost bow hours later, to whoever comes for the next bout.
void KickBoxingManager::BreakOff() {
    if (EventBegined && !Clear) GiveUp();
    if (!IsWaiting(&KickBoxingManager::ShakeHands)) return;
    Cancel(&KickBoxingManager::ShakeHands);
    EndBout();
}

// The player may try again at any time.
void KickBoxingManager::GiveUp() {
    Cancel(&KickBoxingManager::Fight);
    if (std::exchange(EventBegined, false)) Tell("boxing.lost");
    for (const Ref<Object>& fighter : Members) {
        if (!fighter) continue;
        fighter->Get<Health>()->m_Invincible = false;
        auto& mind = *fighter->Get<CharacterAI>();
        GoOn(mind, this);
        mind.ResetAim();
    }
    EndBout();
}

// Whoever has fought here belongs to the gym as before, and is there only while the player is.
void KickBoxingManager::EndBout() {
    SetEnabled(false);
    cast_.GetUp();
    for (const Ref<Object>& fighter : Members)
        if (fighter) fighter->Get<CharacterStatus>()->MovedFlag = false;
    Invite();
}

// No blow that comes too late hits them.
void KickBoxingManager::ShakeHands() {
    EndBout();
    for (const Ref<Object>& fighter : Members) {
        if (!fighter) continue;
        auto& mind = *fighter->Get<CharacterAI>();
        fighter->Get<Health>()->m_Invincible = true;
        fighter->Get<CharacterRespawner>()->After(kRests, &CharacterRespawner::HealthStart);
        InterruptFor(mind, kBows);
        mind.m_RigidbodyCC->TryStartGenericAnime("sitsuji_ojigi", "", false, false, true, false);
    }
    Greet(kUntilTomorrow);
}

void KickBoxingManager::Greet(const char* line) const {
    if (Members[1]) Members[1]->Get<ChatEvent>()->Chat(Localize::FindChat(line), 10);
}

void KickBoxingManager::Ring() const {
    Game::Instance().audio.PlayAt("ChapelBell", object->Position());
}

void Event_KickBoxingStart::Entered(Object&) {
    if (!System().messages->IsPressed()) BattleStart();
}

void ResourceCharaEventRegist::Started() {
    if (auto* bout = KickBoxingManager::Instance()) bout->Join(size_t(ArrayNum), *object);
}
