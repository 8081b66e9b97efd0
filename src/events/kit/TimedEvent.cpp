/*
 * Decides at each turn of its schedule slot whether an event begins, is won or goes. Showed
 * selects the half of CharacterBeginCheck that applies: while it is false, hours, place and wishes
 * may lead to Begin; while it is true, the check looks for a victory or a reason for CallOff. If
 * CharacterHide answers false, Showed and isLeaving_ both stay set, and the next check asks again.
 */
#include "events/kit/TimedEvent.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/hud/Battles.h"
#include "core/messages/Messages.h"
#include "core/population/Population.h"
#include "core/trophies/TrophyManager.h"
#include "engine/Game.h"
#include "engine/time/Routines.h"
#include "events/kit/Mission.h"
#include "npc/CharacterAI.h"
#include "npc/fights/Comrades.h"
#include "persistence/texts/Localize.h"

#include <utility>

namespace {

constexpr float kNear = 40; // metres
constexpr double kIsNews = At(0, 5);

double Now() { return System().clock->Now(); }

bool FightsPlayer(const Ref<Object>& foe) {
    if (!foe || Distance(foe->Position(), System().cPos) > kNear) return false;
    const auto* gang = foe->Get<Comrades>();
    const auto* mind = foe->Get<CharacterAI>();
    return (gang && gang->KnowsPlayer) || (mind && mind->GetAttacker() == System().m_Character);
}

std::string Clock(double time) {
    // Whole minutes of the day: 17:30 gives 1050, thus hour 17 and minute 30. Hour 24 is written
    // as 0.
    const int minutes = int(time / At(0, 1));
    char text[16];
    std::snprintf(text, sizeof text, "%d:%02d", minutes / 60 % 24, minutes % 60);
    return text;
}

} // namespace

std::string Hours::Text() const { return Clock(from) + "-" + Clock(to); }

const std::vector<NamedCall> TimedEvent::kCalls = {{"HoursPass", &TimedEvent::HoursPass}};

void TimedEvent::Created() {
    System().schedule->On(ItsPlan().slot, *this, &TimedEvent::CharacterBeginCheck);
}

bool TimedEvent::IsPlayerThere() const { return ItsPlan().stage.Has(System().cPos - Corner); }

bool TimedEvent::HasTrophy() const {
    return TrophyManager::Instance()->MissionCheck(ItsPlan().trophy);
}

// Whoever sleeps from one evening to the next finds a new one.
void TimedEvent::CharacterBeginCheck() {
    MarkFoes();
    const Plan& plan = ItsPlan();
    const bool isTime = plan.hours.Has(System().clock->GameTime());
    const bool isWanted = !plan.isOfEnemies || Population::Instance()->CharacterEnemy->IsActive();
    if (Showed) {
        // While the routine runs, more of the cast may still come, and the first few having fallen
        // would pass for a victory.
        const bool isComplete = !Game::Instance().routines.IsRunning(showing_);
        if (isComplete && !Clear && IsWon()) {
            Clear = true;
            TrophyManager::Instance()->MissionClear(plan.trophy);
            Won();
        }
        // Has to come before CallOff, which sends away the very foes that TellEnd looks at.
        if (!isTime) TellEnd();
        if (!isTime || !isWanted || isLeaving_ || IsDueAgain()) CallOff();
        haveHoursPassed_ = false; // whoever is still there is met again, and looked at
        return;
    }
    if (!isTime) return;
    // Told as soon as the hours have begun, wherever the player is; an event told each time waits
    // for Begin.
    if (plan.told == Told::Once) Tell();
    if (isWanted && IsPlayerThere() && MayBegin()) Begin();
}

bool TimedEvent::IsDueAgain() const {
    const Hours& hours = ItsPlan().hours;
    // With hours from 17:30 to 21:00 and a start at 18:00, the 3.5 hours are over at 21:30,
    // outside the hours, so this holds only after 17:30 the next day. An event without hours has
    // an endless length and is never due again.
    return hours.Has(System().clock->GameTime()) && Now() - begun_ > hours.Length();
}

// Whoever is on a mission looks for others.
void TimedEvent::MarkFoes() const {
    auto* battles = Battles::Instance();
    if (!battles || !ItsPlan().isOfEnemies) return;
    const bool isSought = Showed && !Mission::Current();
    battles->Seek(*this, isSought ? Sought() : std::vector<Ref<Object>>{});
}

void TimedEvent::Begin() {
    Showed = true;
    Clear = haveHoursPassed_ = false;
    begun_ = Now();
    if (ItsPlan().told == Told::EachTime) Tell();
    showing_ = Start(CharacterShow());
}

void TimedEvent::CallOff() {
    // Stopped first, so that the routine brings nobody in once the cast has been sent away.
    Game::Instance().routines.Stop(showing_);
    CancelAll();
    Showed = isLeaving_ = !CharacterHide();
}

bool TimedEvent::CharacterHide() {
    cast.Leave();
    return true;
}

void TimedEvent::TellEnd() {
    const Plan& plan = ItsPlan();
    if (Clear || isLeaving_ || !plan.isOfEnemies || std::ranges::none_of(Sought(), FightsPlayer))
        return;
    System().messages->ShowEventNotice(
        Localize::FindKey("event.over", Localize::FindKey(plan.name)) + "\n" + plan.hours.Text(),
        kIsNews);
}

void TimedEvent::Tell() {
    const Plan& plan = ItsPlan();
    const bool isNews = !EventBegined || plan.told == Told::EachTime;
    // Set even if the trophy keeps the notice back, so an event told once does not come up with it
    // later.
    EventBegined = true;
    if (!isNews || HasTrophy()) return;
    // The time left counts across midnight: at 23:00, hours that end at 2:00 leave three.
    System().messages->ShowEventNotice(Localize::FindEvent(plan.title) + "\n" + plan.hours.Text(),
                                       plan.hours.Left(System().clock->GameTime()));
}
