/*
 * Runs the school night with two troupes: the skeletons are the cast, which decides the event, and
 * the statues have a trophy of their own. CharacterShow unseals the doors, hides one enemy behind
 * each of two figures, and sets the bronze one and the class to their places. CheckFigures then
 * runs on a schedule slot of its own: it wakes a figure when the rest of its troupe has fallen,
 * and gives the statues' trophy. CharacterHide takes everybody away and seals the doors, unless
 * the player is still behind them.
 */
#include "events/night/HoneoManager.h"

#include "actions/SitObject.h"
#include "actions/combat/EnemyReplaceTrigger.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "core/places/Places.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "npc/CharacterAI.h"
#include "npc/crowd/RandomWalk.h"
#include "persistence/texts/Localize.h"
#include "world/doors/DoorOpen.h"

namespace {

constexpr TimedEvent::Plan kNight{.slot = FrameSchedule::Slot::Honeo,
                                  .hours = {At(19), At(24)},
                                  .trophy = Trophy::ID::Event_Gaikotu,
                                  .told = TimedEvent::Told::Once,
                                  .title = "学校でガイコツと像が目を覚ました！",
                                  .name = "event.night",
                                  .isOfEnemies = true};
constexpr float kBones = 30, kStone = 100; // health
constexpr float kReads = 5;                // seconds
constexpr const char* kThreat = "このクズめ！";
constexpr const char *kSkeleton = "HoneoObj", *kPlaster = "TyoukokuObj", *kBronze = "BronzeObj";

Object& Enter(Troupe& troupe, const char* who, Object& at, float health) {
    Object& member = troupe.Enter(*Population::Instance()->CharacterEnemy, who, at);
    troupe.MustFall(member, true);
    Troupe::Weaken(member, health);
    return member;
}

// The enemy is made beforehand and stays inactive; the figure holds it as ReplaceEnemy until it is
// woken.
void HideBehind(EnemyReplaceTrigger& figure, Object& who) {
    who.Get<CharacterAI>()->isPurposeMode = PurposeMode::Attacker;
    who.SetActive(false);
    figure.ReplaceEnemy = who;
    figure.ON = true;
}

// Small children are nobody's foes: it strolls about where they are, and can be beaten, too.
void ComeToPlay(Object& figure, const Ref<Object>& playground) {
    figure.Get<CharacterStatus>()->DefaultPoint = playground;
    figure.Add<RandomWalk>();
}

// Whoever has beaten all others need not search the school.
void CallLast(EnemyReplaceTrigger& figure, const Troupe& others, const Ref<Object>& playground,
              const char* news) {
    // The hidden one belongs to the same troupe, so this counts on HasFallen being true while a
    // member is still inactive. A figure that is off or no longer there is passed over.
    if (!figure.ON || !figure.object->IsOwnActive() || !others.HasFallen()) return;
    figure.Wake();
    if (LooksLikeChild(*System().m_Character))
        ComeToPlay(*figure.ReplaceEnemy, playground);
    else
        SendAfterPlayer(*figure.ReplaceEnemy, kThreat);
    System().messages->MessageAdd(Localize::FindKey(news), kReads);
}

bool Waits(const EnemyReplaceTrigger& figure) { return figure.ON && figure.object->IsOwnActive(); }

// Until somebody disturbs it.
void Do(Object& who, ActionMode work) {
    auto& mind = *who.Get<CharacterAI>();
    mind.WaitMode = true;
    mind.isActionMode = work;
    mind.ChangeMoveMode(MoveMode::Action);
}

} // namespace

void HoneoManager::Created() {
    TimedEvent::Created();
    playground_ = object->AddChild("Playground");
    // The base class has its own slot in the plan; the figures are looked after in a second one.
    System().schedule->On(FrameSchedule::Slot::Statues, *this, &HoneoManager::CheckFigures);
}

void HoneoManager::Started() { Open(false); }

const TimedEvent::Plan& HoneoManager::ItsPlan() const { return kNight; }

bool HoneoManager::IsPlayerThere() const {
    return System().places->m_CharaPlace == PlaceID::SchoolIn;
}

// The night counts as done when the statues' trophy is there as well as the one that the base
// class asks for.
bool HoneoManager::HasTrophy() const {
    return TimedEvent::HasTrophy() &&
           TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_Zou);
}

Routine HoneoManager::CharacterShow() {
    ZouClear = false;
    Open(true);
    HideBehind(*HoneoFreezeObj, Enter(cast, kSkeleton, *HoneoFreezeObj->object, kBones));
    HideBehind(*TyoukokuFreezeObj, Enter(statues, kPlaster, *TyoukokuFreezeObj->object, kStone));
    // The bronze figure has no trigger to wait behind: it vanishes, and its enemy stands at
    // BronzePoint from the start.
    BronzeFreezeObj->SetActive(false);
    Do(Enter(statues, kBronze, *BronzePoint, kStone), ActionMode::BronzePose2);
    // One skeleton to a seat, a tenth of a second apart. With 12 seats the cast has 13 members,
    // counting the one behind the figure.
    for (const Ref<SitObject>& seat : ObjPoint) {
        Object& pupil = Enter(cast, kSkeleton, *seat->object, kBones);
        pupil.Get<CharacterAI>()->SitAtOnce(seat.Get());
        Do(pupil, ActionMode::SitNote);
        co_await Seconds(0.1f);
    }
}

// HasFallen alone may be true while the last skeleton still hides, so its figure must have stopped
// waiting, too.
bool HoneoManager::IsWon() const { return !Waits(*HoneoFreezeObj) && cast.HasFallen(); }

// Whoever waits is a figure yet.
std::vector<Ref<Object>> HoneoManager::Sought() const {
    std::vector<Ref<Object>> all = cast.members;
    all.insert(all.end(), statues.members.begin(), statues.members.end());
    // The hidden members are in the list already, but inactive; what can be found in their place
    // is the figure.
    for (const auto& figure : {HoneoFreezeObj, TyoukokuFreezeObj})
        if (Waits(*figure)) all.emplace_back(*figure->object);
    return all;
}

void HoneoManager::CheckFigures() {
    if (!Showed) return;
    // Moves only while the player is inside, so it keeps the last place in the school after they
    // have left. It is set before CallLast, which may send somebody to stroll there.
    if (IsPlayerThere()) playground_->SetPosition(System().cPos);
    CallLast(*HoneoFreezeObj, cast, playground_, "night.skeleton");
    CallLast(*TyoukokuFreezeObj, statues, playground_, "night.statue");
    // ZouClear lets the trophy be given once a night; CharacterShow clears it for the next. As
    // with the skeletons, a waiting figure means that one statue is still to come.
    if (ZouClear || Waits(*TyoukokuFreezeObj) || !statues.HasFallen()) return;
    ZouClear = true;
    TrophyManager::Instance()->MissionClear(Trophy::ID::Event_Zou);
}

// Nobody is locked in.
bool HoneoManager::CharacterHide() {
    cast.Leave();
    statues.Leave();
    HoneoFreezeObj->Reset();
    TyoukokuFreezeObj->Reset();
    BronzeFreezeObj->SetActive(true);
    // With the player in that room the doors stay open and the answer is false, though the troupes
    // have left and the figures are back. If the event is due again this is skipped, as
    // CharacterShow opens the doors anyway.
    if (IsIn("Syodou", System().cPos) && !IsDueAgain()) return false;
    Open(false);
    return true;
}

// An open door has its collider on and its seal away, a closed one the reverse. Closing happens at
// once, with no swing that could be seen or slipped through.
void HoneoManager::Open(bool isOpen) const {
    for (const Ref<DoorOpen>& door : BronzeDoor) {
        door->object->Get<Collider>()->SetEnabled(isOpen);
        door->object->Child("DoorSyodouFuusa")->SetActive(!isOpen);
        if (!isOpen) door->DoorCloseInstant();
    }
}
