/*
 * Holds what the games on the field share: one current game, the pupils it has borrowed and the
 * notice it shows. A game calls Begin, which ends another one, then places its pupils, who are
 * interrupted in their day and kept in pupils_. Stop undoes all of it: pending calls, pupils,
 * flags and notice.
 */
#include "events/field/FieldGame.h"

#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/menus/Warp.h"
#include "core/messages/Messages.h"
#include "engine/navigation/NavAgent.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/SchoolBag.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"

#include <algorithm>

namespace {

constexpr Vec3 kFrom{15, 0, 207}, kTo{232, 0, 335};
constexpr double kIsNews = At(0, 5);
constexpr float kDoorstep = 5; // metres

bool IsAtHome(const Object& pupil) {
    const auto* who = pupil.Get<CharacterStatus>();
    return who && who->HomePoint &&
           Distance(who->HomePoint->Position(), pupil.Position()) < kDoorstep;
}

} // namespace

bool FieldGame::IsPlayerOnField() {
    const Vec3 at = System().cPos;
    return at.x >= kFrom.x && at.x <= kTo.x && at.z >= kFrom.z && at.z <= kTo.z;
}

bool FieldGame::IsPlayerUp() {
    const auto* health = System().m_Character->Get<Health>();
    return health && health->IsAlive();
}

bool FieldGame::MayBegin() { return !System().DriveModeNow() && !System().messages->IsPressed(); }

void FieldGame::Tell(std::string_view notice) {
    told_ = Localize::FindEvent(notice);
    System().messages->ShowEventNotice(told_, Messages::kForGood);
}

void FieldGame::TellResult(const std::string& result) {
    System().messages->ShowEventNotice(result, kIsNews);
}

void FieldGame::Begin() {
    // Stop does not clear playing_, so End can reach a game that is long over and must do nothing
    // then.
    if (playing_ && playing_ != this) playing_->End();
    playing_ = this;
    isOn = true;
    Goaled = false;
}

void FieldGame::Stop() {
    CancelAll();
    LetGo();
    isOn = Goaled = false;
    if (!told_.empty()) System().messages->TakeBack(std::exchange(told_, {}));
}

bool FieldGame::Keeps(const CharacterAI& mind) const {
    return std::ranges::find(pupils_, &mind, &Ref<CharacterAI>::Get) != pupils_.end();
}

// Who is at home, down or in a quarrel is left in peace.
bool FieldGame::CanPlay(const Object& pupil) const {
    const auto* mind = pupil.Get<CharacterAI>();
    // Whoever this game already holds was interrupted by the game itself, so Keeps lets them
    // through when they are placed again.
    return pupil.IsActive() && !IsAtHome(pupil) && mind && mind->IsAlive() && !mind->IsPlayed() &&
           (Keeps(*mind) || !IsInterrupted(*mind));
}

void FieldGame::CharacterSet(int c, int r) {
    PlacePupils(c, r);
    Warp(*StartPoint[0]);
}

void FieldGame::PlacePupils(int c, int r) {
    // Two classes to a grade, both counted from 1: class 2-2 gives 2 * 1 + 2 - 1 = 3.
    const auto& pupils = StudentManager::Instance()->Classes[size_t(2 * (c - 1) + r - 1)].pupils;
    std::vector<Ref<CharacterAI>> players;
    // Starts at 1 because StartPoint[0] is the player's; the first pupil of the list is left out
    // with it.
    for (size_t i = 1; i < std::min(StartPoint.size(), pupils.size()); ++i) {
        if (!pupils[i].object || !CanPlay(*pupils[i].object)) continue;
        auto& mind = *pupils[i].object->Get<CharacterAI>();
        Interrupt(mind, MoveMode::Stop, this);
        ShowBag(mind, false);
        mind.m_RigidbodyCC->SetPosition(StartPoint[i]->Position());
        mind.m_RigidbodyCC->SetRotation(StartPoint[i]->Rotation());
        players.emplace_back(mind);
    }
    // The swap comes first: players then holds the former list, and Keeps asks the new one, so
    // only those who dropped out are freed.
    std::swap(pupils_, players);
    for (const Ref<CharacterAI>& mind : players) // who is down by now, say
        if (mind && !Keeps(*mind)) Free(*mind);
}

void FieldGame::LetGo() {
    for (const Ref<CharacterAI>& mind : std::exchange(pupils_, {}))
        if (mind) Free(*mind);
}

void FieldGame::Free(CharacterAI& mind) {
    // Above 0, Speedtmp holds the pace from before the game; setting it to 0 keeps it from being
    // restored twice.
    if (mind.Speedtmp > 0) mind.m_Agent->Speed = std::exchange(mind.Speedtmp, 0.f);
    ShowBag(mind, mind.WearsUniform());
    GoOn(mind, this);
}
