#include "npc/following/Duties.h"

#include "actions/Carry.h"
#include "actions/EmptyHands.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "conversation/Phrases.h"
#include "conversation/Talker.h"
#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/hud/Battles.h"
#include "core/messages/Messages.h"
#include "core/places/Walls.h"
#include "creator/CharaLook.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/following/Following.h"
#include "npc/following/JoiningIn.h"
#include "npc/following/WaitsOutside.h"
#include "npc/homes/Bedrooms.h"
#include "npc/school/ChairManager.h"
#include "npc/timetable/CharacterAI_Time.h"
#include "persistence/texts/Localize.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace {

constexpr int kSunday = 0, kStarving = 50;
constexpr double kMoment = 180; // seconds of the clock, to sit down together
constexpr float kFarOff = 8;    // metres

// Occasions of data/lines.tsv.
constexpr std::string_view kLesson = "bell", kLunch = "lunch", kBedtime = "bedtime";

struct Duty {
    double from, until;
    std::string_view words;
};
constexpr Duty kDuties[] = {
    {At(8, 40), At(9, 30), kLesson},   {At(9, 40), At(10, 30), kLesson},
    {At(10, 40), At(11, 30), kLesson}, {At(11, 40), At(12, 30), kLesson},
    {At(12, 42), At(13), kLunch},      {At(13, 10), At(14), kLesson},
    {At(14, 10), At(15), kLesson},     {At(22), At(24), kBedtime},
    {At(0), At(5), kBedtime},
};

// Of whoever finds no bed where the player has gone to sleep, at any hour of the night.
constexpr Duty kNoBed{At(0), At(24), kBedtime};

double Midnight() { return At(24) * System().clock->day(); }
double Now() { return System().clock->Now(); }

// Who has fainted stays there.
bool IsInPlayersArms(const CharacterAI& ai) {
    const Carry* arms = ArmsAround(*ai.object);
    return arms && arms->object->tag == "Player" && !arms->IsSomebodyLimp();
}

// Follows, is led by the hand, or carried.
bool IsLedByPlayer(const CharacterAI& ai) {
    const bool follows = ai.DefendCharacter && ai.DefendCharacter->tag == "Player";
    return follows || (ai.isHoldHands && !ai.IsPlayed()) || IsInPlayersArms(ai);
}

bool IsWithPlayer(const Object& who) {
    constexpr float kNear = 10; // metres
    const Vec3 eyes{0, 1.4f, 0}, here = who.Position() + eyes, player = System().cPos + eyes;
    return who.IsActive() && Distance(here, player) < kNear && !IsWallBetween(here, player);
}

class Outing : public ComponentOf<Outing> {
public:
    static const std::vector<NamedCall> kCalls;

    double Since = 0;      // second of the town's time
    bool WasAsked = false; // to follow
    double Excused = -1e9; // second of the game

    bool WasOverrun(const Duty& duty) const; // by the clock, just now
    void Excuse(std::string_view why);       // in its own words
    void TellSoon(std::string_view why);     // it has left

private:
    void MinutesPass() { jumpedAt_ = Now(); }
    void Tell();

    std::string_view leftFor_; // and nobody has told the player yet
    double jumpedAt_ = 0;      // second of the town's time
};

const std::vector<NamedCall> Outing::kCalls = {{"MinutesPass", &Outing::MinutesPass}};

bool Outing::WasOverrun(const Duty& duty) const {
    return std::ranges::any_of(std::array{Midnight() - At(24), Midnight()}, [&](double day) {
        return Since < day + duty.from && jumpedAt_ < day + duty.until && day + duty.until <= Now();
    });
}

void Outing::Excuse(std::string_view why) {
    Excused = Game::Instance().time.Now;
    if (auto* voice = object->Get<ChatEvent>())
        voice->Chat(Phrases::Draw(*object->Get<CharacterStatus>(), why), kFarOff);
    Talker::Of(*object).Part();
}

// Once the player looks at the town again, however often the clock jumps until then.
void Outing::TellSoon(std::string_view why) {
    constexpr float kSoon = 1.2f; // seconds, in which others leave, too
    leftFor_ = why;
    After(kSoon, &Outing::Tell);
}

// Of all who have left for the same, but of nobody whom the player sees there.
void Outing::Tell() {
    const std::string_view why = leftFor_;
    if (why.empty()) return;
    std::vector<std::string> names;
    for (Outing* each : Game::Instance().world.FindAll<Outing>(Among::All)) {
        if (each->leftFor_ != why) continue;
        each->leftFor_ = {};
        if (IsWithPlayer(*each->object)) continue;
        names.push_back(Localize::GetName(*each->object->Get<CharacterStatus>()));
    }
    if (!names.empty())
        System().messages->ShowEventNotice(
            Localize::FindKey("left." + std::string(why), Localize::List(names)));
}

Outing& OutingOf(const CharacterAI& ai) {
    auto* outing = ai.object->Get<Outing>();
    return outing ? *outing : ai.object->Add<Outing>();
}

bool Concerns(const Duty& duty, const CharacterStatus& who) {
    if (duty.words == kBedtime) return true;
    if (who.ClassRoom <= 0 || System().clock->week() == kSunday) return false;
    return duty.words != kLunch || who.Hungry >= kStarving;
}

// Those whom one can play belong together, day and night, while one of them is played.
bool HasDuties(const CharacterAI& ai) {
    const CharacterStatus* who = ai.m_CharacterStatus.Get();
    const bool isAmongOwn = who && PlayedNumber(who->ID) && IsLedByPlayer(ai);
    return who && !who->isAnimal && ai.m_CharacterAI_Time && !isAmongOwn;
}

template <class F> const Duty* FindDuty(const CharacterAI& ai, F calls) {
    if (!HasDuties(ai)) return nullptr;
    const auto* const found = std::ranges::find_if(kDuties, [&](const Duty& duty) {
        return calls(duty) && Concerns(duty, *ai.m_CharacterStatus);
    });
    return found == std::end(kDuties) ? nullptr : found;
}

const Duty* DutyOf(const CharacterAI& ai) {
    const double now = System().clock->GameTime();
    return FindDuty(ai, [&](const Duty& duty) { return now >= duty.from && now < duty.until; });
}

bool Sits(const CharacterAI& ai) { return ai.m_Sit && ai.m_Sit->m_Active; }

bool SitsInClass(const Object& who) {
    const auto* chairs = ChairManager::Instance();
    const auto* sit = who.Get<Sit>();
    const SitObject* seat = sit && sit->m_Active ? sit->m_SitObject.Get() : nullptr;
    return chairs && seat && chairs->RoomOf(*seat) != Room::None;
}

// Nobody stands through a lesson who has one of their own.
bool FindsNoChair(const CharacterAI& ai, const Duty& duty) {
    return duty.words == kLesson && ai.DefendCharacter && SitsInClass(*ai.DefendCharacter) &&
           FindsNoSeat(ai);
}

// In class one sits on, and over lunch; nobody does so on a bench until morning.
bool SitsThrough(const CharacterAI& ai, const Duty& duty) {
    if (!Sits(ai) || duty.words == kBedtime) return false;
    return duty.words == kLunch || Rides(ai) || SitsInClass(*ai.object);
}

bool StaysOvernight(const CharacterAI& ai, const Duty& duty) {
    return duty.words == kBedtime && ai.DefendCharacter && !ai.WaitMode && MayStayOvernight(ai);
}

// Only a lesson gets one out of bed.
bool SleepsOn(const CharacterAI& ai, const Duty& duty) {
    const bool sleeps = ai.m_Sleep && ai.m_Sleep->m_Active;
    return sleeps && duty.words != kLesson && HasOwnRoom(*ai.object);
}

bool StaysFor(const CharacterAI& ai, const Duty& duty) {
    const bool poses = ai.m_CharacterStatus->PoseMode && duty.words != kBedtime;
    const bool isBusy = IsInterrupted(ai) && !ai.isHoldHands && !IsInPlayersArms(ai);
    return SitsThrough(ai, duty) || SleepsOn(ai, duty) || isBusy || poses ||
           StaysOvernight(ai, duty);
}

// Where it was told to, or before the house.
bool Waits(const CharacterAI& ai) {
    const Object* leader = ai.DefendCharacter.Get();
    return ai.WaitMode || (leader && KeepsOutOfHome(*ai.object, *leader, leader->Position()));
}

// Nobody waits through the night.
bool StaysAnyway(const CharacterAI& ai, const Outing& outing, const Duty& duty) {
    return ai.DefendHuman && outing.WasAsked && !(duty.words == kBedtime && Waits(ai));
}

// Whoever is asleep as the clock jumps to the bell would have got up in time.
const Duty* MissedWayToClass(const CharacterAI& ai, const Outing& outing) {
    const Duty* duty = ai.m_Sleep && ai.m_Sleep->m_Active ? DutyOf(ai) : nullptr;
    const bool isLesson = duty && duty->words == kLesson && !StaysAnyway(ai, outing, *duty);
    return isLesson && outing.Since < Midnight() + duty->from ? duty : nullptr;
}

// What called it while the clock jumped.
const Duty* MissedDuty(const CharacterAI& ai, const Outing& outing) {
    const Duty* duty = FindDuty(ai, [&](const Duty& each) {
        return outing.WasOverrun(each) && !StaysAnyway(ai, outing, each);
    });
    return duty ? duty : MissedWayToClass(ai, outing);
}

bool IsFree(const CharacterAI& ai, const Duty& duty) {
    const bool isFighting = Battles::Instance() && Battles::Instance()->BattleCnt > 0;
    return !SitsThrough(ai, duty) && !Rides(ai) && !isFighting && !ai.isHoldHands &&
           !IsInterrupted(ai) && ai.StopTalkWait <= 0 && !ai.m_CharacterStatus->PoseMode &&
           !SleepsOn(ai, duty) && !StaysOvernight(ai, duty);
}

} // namespace

bool Rides(const CharacterAI& ai) {
    const SitObject* seat = Sits(ai) ? ai.m_Sit->m_SitObject.Get() : nullptr;
    return seat && (seat->Exit || seat == SeatsForCompanions(*ai.DefendCharacter));
}

void SetOut(CharacterAI& ai) { OutingOf(ai).Since = Now(); }
void NoteAsked(CharacterAI& ai, bool wasAsked) { OutingOf(ai).WasAsked = wasAsked; }
bool WasAsked(const CharacterAI& ai) { return OutingOf(ai).WasAsked; }

bool HasToBeElsewhere(const CharacterAI& ai) { return DutyOf(ai); }

// Clubs and strolls can wait; of all others their timetable knows.
double NextDuty(const CharacterAI& ai) {
    const double now = System().clock->GameTime();
    const auto* day = ai.m_CharacterAI_Time.Get();
    const Duty* next = FindDuty(ai, [&](const Duty& duty) { return now < duty.from; });
    const double own = next ? next->from : At(24);
    return day && ai.m_CharacterStatus->ClassRoom <= 0 ? std::min<double>(own, day->NextCall())
                                                       : own;
}

bool HasLessonLeft(const CharacterAI& ai) {
    const double now = System().clock->GameTime();
    return FindDuty(ai,
                    [&](const Duty& duty) { return duty.words == kLesson && now < duty.until; });
}

bool IsCalledAway(const CharacterAI& ai) {
    const Duty* duty = DutyOf(ai);
    const auto* outing = ai.object->Get<Outing>();
    const bool isTime = duty && outing && !StaysAnyway(ai, *outing, *duty) &&
                        outing->Since < Midnight() + duty->from &&
                        System().clock->GameTime() > duty->from + kMoment;
    return (duty && (isTime || FindsNoChair(ai, *duty)) && IsFree(ai, *duty)) ||
           (LooksRound(ai) && FindsNoBed(ai) && IsFree(ai, kNoBed));
}

// Whoever has fallen behind catches up first, and stays until it has been heard, and until the
// player has had their answers. A notice tells of those whom the player could not hear.
bool HasTakenLeave(const CharacterAI& ai) {
    constexpr double kLeast = 2, kForgotten = 10; // seconds
    const Duty* duty = DutyOf(ai);
    const std::string_view why = duty ? duty->words : kNoBed.words;
    auto* outing = ai.object->Get<Outing>();
    if (!outing || !ai.m_chatEvent) return true;
    const double now = Game::Instance().time.Now;
    if (now < outing->Excused + kForgotten) {
        const bool isSpeaking = ai.m_chatEvent->IsSpeaking();
        if (isSpeaking) outing->Excused = std::max(outing->Excused, now - kLeast); // once is enough
        if (isSpeaking || now < outing->Excused + kLeast) return false;
        if (!IsWithPlayer(*ai.object)) outing->TellSoon(why);
        return true;
    }
    const bool sleeps = ai.m_Sleep && ai.m_Sleep->m_Active;
    const bool isOnItsWay = !ai.WaitMode && !ai.MoveComplite && !sleeps;
    if (isOnItsWay && Distance(ai.object->Position(), ai.DefendCharacter->Position()) > kFarOff)
        return false;
    outing->Excuse(why);
    return false;
}

void GoHome(CharacterAI& ai) {
    auto* outing = ai.object->Get<Outing>();
    if (outing && HasDuties(ai) && IsLedByPlayer(ai) && IsBedtime(*ai.object)) {
        outing->Excuse(kBedtime);
        outing->TellSoon(kBedtime);
    }
    DefendEnd(ai);
}

void GoMeanwhile(CharacterAI& ai) {
    auto* outing = ai.object->Get<Outing>();
    if (!outing || !IsLedByPlayer(ai)) return;
    const Duty* duty = MissedDuty(ai, *outing);
    if (!duty && FindsNoBed(ai)) duty = &kNoBed;
    if (!duty || StaysFor(ai, *duty)) return;
    const Duty* now = DutyOf(ai);
    outing->TellSoon((now ? now : duty)->words);
    LetGoOfHands(*ai.object);
    if (IsInPlayersArms(ai)) LeaveArms(*ai.object);
    DefendEnd(ai);
}
