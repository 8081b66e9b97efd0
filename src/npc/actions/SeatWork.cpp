// What people do on a seat: pupils write, doze, cook and eat their lunch.
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Seats.h"
#include "npc/actions/Steps.h"

namespace {

using Prop = PropType;

constexpr HandWork kListen{}; // with their hands on the desk
constexpr HandWork kLesson[] = {
    kWriteNotes, kWriteNotes, {.state = "desk_sleep"},   {.state = "desk_sit_03"},
    kUsePhone,   kUsePhone,
    kListen, // from here on only once the lesson has begun
    kListen,     kListen,     {.state = "thinkingtime"}, {.state = "TalkArmUp"}};
// Index of the first kListen in kLesson: two kWriteNotes, two plain poses and two kUsePhone come
// before it. It has to change with any entry added or removed there.
constexpr size_t kBegins = 6;

constexpr HandWork kNotes[] = {
    kWriteNotes, {.state = "thinkingtime"}, kWriteNotes, {.state = "desk_sit_03"}};

constexpr HandWork kTyping[] = {
    {.state = "pc01"}, {.state = "pc02"}, {.state = "pc03"}, {.state = "thinkingtime"}};

constexpr HandWork kSinging[] = {kListen, {.state = "aprouds01_boy"}, kWriteNotes};

constexpr HandWork kRiceBall{.state = "eat_standL", .right = Prop::Onigiri};
constexpr HandWork kSandwich{.state = "eat_standL", .right = Prop::Sandwich};
constexpr HandWork kBun{.state = "eat_standL", .right = Prop::YakisobaPan};
constexpr HandWork kTea{.state = "drink 03", .right = Prop::Greentea};
constexpr HandWork kCoffee{.state = "drink 03", .right = Prop::Coffee};
constexpr HandWork kLunch[] = {kRiceBall, kRiceBall, kSandwich, kSandwich, kBun,
                               kBun,      kLunchBox, kLunchBox, kTea,      kCoffee};

constexpr float kBowl = 15;      // seconds
constexpr float kBesideSeat = 3; // metres

// Needs m_Sit, because TakeSeat uses it unchecked; IsReady has made sure of it.
void ReturnToSeat(CharacterAI& ai) {
    SitObject* seat = SeatOfJob(ai);
    if (!seat) return;
    // At 2.9 metres the seat is taken at once. From 3 metres on, the job is left and taken up
    // again instead.
    if (Distance(seat->object->Position(), ai.object->Position()) < kBesideSeat)
        return TakeSeat(ai, seat);
    LeaveWork(ai);
    ReturnToWork(ai);
}

// Whoever has got up meanwhile goes back to their seat first: nobody writes in the air.
bool IsReady(CharacterAI& ai) {
    // Without the ability to sit there is nothing to wait for, so the work is done wherever they
    // are.
    if (!ai.m_Sit) return true;
    // Only one of the two happens in a call: the spare chair is given up first, and a later call,
    // finding nobody seated, sends them to their own.
    if (SitsOnSpareChair(ai))
        ai.m_Sit->StopAbility();
    else if (!ai.m_Sit->m_Active)
        ReturnToSeat(ai);
    // An active ability is not enough, SatOnFlag has to be set as well. Until then the callers
    // answer Stay and set nothing out.
    return ai.m_Sit->m_Active && ai.m_Sit->SatOnFlag;
}

Then Work(CharacterAI& ai, const HandWork& work) {
    if (!IsReady(ai)) return Then::Stay;
    SetOut(ai, work);
    return Then::GoOn;
}

} // namespace

Then WriteNotes(CharacterAI& ai) {
    if (!IsReady(ai)) return Then::Stay;
    return TakeTurns(ai, kNotes, 1) ? Then::Repeat : Then::Stay;
}

Then FollowLesson(CharacterAI& ai) {
    if (!IsReady(ai)) return Then::Stay;
    // The title decides the lesson. Cooking has its own routine and leaves here at once; computers
    // and music have their own lists, and any other room, or none, gets kLesson.
    const Room room = RoomIn(ai.AItitle, Room::None); // none: the staff room, too
    if (room == Room::Kateika) return CookAlong(ai);
    const bool begins = room == Room::PC       ? TakeTurns(ai, kTyping)
                        : room == Room::Ongaku ? TakeTurns(ai, kSinging)
                                               : TakeTurns(ai, kLesson, kBegins);
    return begins ? Then::Repeat : Then::Stay;
}

Then ReadBook(CharacterAI& ai) {
    constexpr static HandWork kReading[] = {{.state = "ReadBook", .table = Prop::Book},
                                            {.state = "thinkingtime", .table = Prop::Book},
                                            {.state = "desk_sit_03", .table = Prop::Book},
                                            kWriteNotes};
    if (!IsReady(ai)) return Then::Stay;
    return TakeTurns(ai, kReading, 1) ? Then::Repeat : Then::Stay;
}

Then TasteDish(CharacterAI& ai) {
    if (!IsReady(ai)) return Then::Stay;
    WillDestroyObjReset(ai);
    SetOut(ai, {.table = Prop::Shiro_SisiNabe}, false);
    StartMeal(ai, ActionType::EatKnifeFork, Prop::None);
    return Then::GoOn;
}

Then EatLunch(CharacterAI& ai) {
    // Hunger falls only in a call where TakeTurns returns true, not in each one while they eat.
    // Someone not seated yet never gets as far as TakeTurns.
    if (!IsReady(ai) || !TakeTurns(ai, kLunch)) return Then::Stay;
    ai.m_CharacterStatus->AddHungry(-kLunchFills);
    return Then::Repeat;
}

// Bowl after bowl, as long as there is time.
Then DrinkTea(CharacterAI& ai) {
    // ChatWait serves as the countdown to the next bowl and runs on even while nobody sits. If it
    // ends before they are seated, the first bowl comes as soon as they are; after that 15 seconds
    // pass between two. The step never ends by itself, as each path returns Stay.
    ai.ChatWait -= ai.Seconds();
    if (ai.ChatWait > 0 || !IsReady(ai)) return Then::Stay;
    ai.ChatWait = kBowl;
    WillDestroyObjReset(ai);
    SetOut(ai, WorkFor(ActionType::DrinkSadou));
    return Then::Stay;
}

Then Do(CharacterAI& ai, ActionType type) { return Work(ai, WorkFor(type)); }
