/*
 * Lets a companion do what its leader does: ride, sit, eat and sleep. Defend calls SleepsAlong and
 * SitsAlong step by step; they compare the leader's Sit or Sleep with the companion's own, start
 * or stop the latter, and return whether it is active. Wide searches for seats and for beds to
 * walk to wait for LooksRound, while SleepMeanwhile and IsFetched put the companion in place
 * directly. Most functions here need DefendCharacter to be set, which Defend checks first.
 */
#include "npc/following/JoiningIn.h"

#include "actions/EatTrigger.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "actions/Situation.h"
#include "actions/Sleep.h"
#include "actions/SleepObject.h"
#include "characters/CharacterStatus.h"
#include "characters/ModelKinds.h"
#include "conversation/Memories.h"
#include "core/places/Walls.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "npc/actions/HandWork.h"
#include "npc/actions/Seats.h"
#include "npc/following/GuestBeds.h"
#include "npc/following/WaitsOutside.h"
#include "npc/homes/Bedrooms.h"
#include "props/ItemProp.h"
#include "props/shops/Meals.h"
#include "vehicles/horses/RideableObject.h"
#include "vehicles/ramming/CarAttack.h"

#include <algorithm>

namespace {

constexpr float kLastRow = 10;        // metres behind the leader of many, in a hallway
constexpr float kStorey = 2;          // metres
constexpr float kGetsOn = 4.5f;       // metres from the leader's car or horse
constexpr float kSeatsIn[] = {5, 20}; // metres around the leader
constexpr int kLooks = 25;            // steps from one look round to the next

// Height counts on its own, too: somebody 3 m right below the leader is near enough, but on
// another floor.
bool IsThere(const CharacterAI& ai) {
    const Vec3 way = ai.DefendCharacter->Position() - ai.object->Position();
    return Length(way) < kLastRow && std::abs(way.y) < kStorey;
}

// The leader's own seat is tried at each step, the others only when it is time to look round,
// within 5 m before 20 m. So null may just mean that nobody has looked yet.
SitObject* SeatFor(const CharacterAI& ai, SitObject& leaders) {
    if (leaders.CanSit()) return &leaders;
    if (!LooksRound(ai)) return nullptr;
    if (SitObject* seat = leaders.FreeWith()) return seat;
    for (const float radius : kSeatsIn)
        if (SitObject* seat = SitSearchCol(ai, *ai.DefendCharacter, radius)) return seat;
    return nullptr;
}

// From the kitchen that has served the leader, or what lies there anyway.
EatTrigger* MealFor(const CharacterAI& ai) {
    const auto* leader = ai.DefendCharacter->Get<Sit>();
    const Object* dish = leader ? leader->DisableObject.Get() : nullptr;
    const auto* order = dish ? dish->Get<ItemProp>() : nullptr;
    if (const auto meal = order ? AnotherMeal(*order->item) : nullptr)
        return ServeMeal(meal, *ai.m_CharacterStatus);
    auto* food = ai.m_Sit->m_SitObject->object->GetBelow<EatTrigger>();
    return food && !food->Ate ? food : nullptr;
}

// A new order interrupts a meal.
void EatAlong(CharacterAI& ai) {
    const bool isBusy = ai.m_GenericAnime && ai.m_GenericAnime->m_Active;
    // An order is taken up even during a meal, whereas a mere wish to eat waits until the running
    // animation is over. Both stay set until the companion has sat down, and are then cleared
    // before the search, so that a request for which there is no food is dropped instead of tried
    // again at each step.
    const bool isAsked = ai.isDefendCharaOrder || (ai.isDefendCharaEat && !isBusy);
    if (!isAsked || !ai.m_Sit->isSat) return;
    ai.isDefendCharaOrder = ai.isDefendCharaEat = false;
    EatTrigger* food = MealFor(ai);
    if (!food) return;
    food->TakeUp();
    if (const auto* dish = food->object->Get<ItemProp>(); dish && dish->item)
        Memories::Keep(*ai.m_CharacterStatus, "meal", dish->item->Name);
    WillDestroyObjReset(ai);
    StartMeal(ai, food->type, food->food);
    if (ai.m_Health) ai.m_Health->Heal(float(food->Recovery()));
}

// Cups and spoons stay behind.
void EndMeal(CharacterAI& ai) {
    if (ai.m_GenericAnime) ai.m_GenericAnime->StopAbility();
    WillDestroyObjReset(ai);
}

void GetUp(CharacterAI& ai) {
    // Requests are dropped even if it does not sit, or it would start to eat on the next chair.
    ai.isDefendCharaOrder = ai.isDefendCharaEat = false;
    if (!ai.m_Sit->m_Active) return;
    ai.m_Sit->StopAbility();
    ai.MoveComplite = false; // its chair may be a long way off
    EndMeal(ai);
}

// In a car, or behind the leader, to whom one holds on. None: it goes on foot, as a horse does
// beside the one that is ridden, and a grown-up beside a pupil's.
SitObject* SeatsAboard(const CharacterAI& ai) {
    const Object& leader = *ai.DefendCharacter;
    SitObject* seats = SeatsForCompanions(leader);
    const bool isBehind = seats && (seats->HorsePose || seats->Bike);
    const bool goesOnFoot = ai.object->Get<RideableObject>() || KeepDistance(*ai.object, leader);
    // This concerns only seats behind the leader: two who keep their distance may still share a
    // car.
    return isBehind && goesOnFoot ? nullptr : seats;
}

bool GetsOn(CharacterAI& ai, SitObject& seats) {
    if (!seats.CanSit()) return false;
    ai.NavMeshOFF();
    TakeSeat(ai, &seats);
    if (auto* car = seats.object->Get<CarAttack>()) car->Passenger_ChatEvent = ai.m_chatEvent;
    // TakeSeat may not have worked out; then the caller has to treat the companion as still on
    // foot.
    return ai.m_Sit->m_Active;
}

// While there is room, and it is near.
bool RidesAlong(CharacterAI& ai, SitObject& seats) {
    const bool isAboard = ai.m_Sit->m_Active && ai.m_Sit->m_SitObject == &seats;
    if (isAboard) return true;
    // It may still sit on a chair, or in what the leader rode before.
    ai.m_Sit->StopAbility();
    const float away = Distance(ai.DefendCharacter->Position(), ai.object->Position());
    return away <= kGetsOn && GetsOn(ai, seats);
}

// A class or a club has come in: nobody else stays on a chair of theirs.
bool IsInTheirWay(const CharacterAI& ai) {
    return LooksRound(ai) && std::ranges::count(ChairsOfOthers(ai), ai.m_Sit->m_SitObject.Get());
}

} // namespace

// True at steps 0, 25, 50 and so on. Within one step all callers get the same answer as long as
// frameCnt stays, which Defend relies on when it tests this right after SleepsAlong.
bool LooksRound(const CharacterAI& ai) { return ai.frameCnt % kLooks == 0; }

bool IsInTheSameRoom(const CharacterAI& ai) {
    const Vec3 ear{0, 1.2f, 0}; // metres
    return !IsWallBetween(ai.DefendCharacter->Position() + ear, ai.object->Position() + ear);
}

bool SitsAlong(CharacterAI& ai) {
    if (!ai.m_Sit) return false;
    // Seats aboard come before chairs, and while there are some, the leader's Sit is not looked
    // at.
    if (SitObject* seats = SeatsAboard(ai)) return RidesAlong(ai, *seats);
    const auto* leader = ai.DefendCharacter->Get<Sit>();
    if (!leader || !leader->m_Active || !leader->m_SitObject) {
        GetUp(ai);
    } else if (ai.m_Sit->m_Active && IsInTheirWay(ai)) {
        // It looks for another seat at a later step, as this branch excludes the next one.
        GetUp(ai);
    } else if (!ai.m_Sit->m_Active && leader->isSat && IsThere(ai) && IsInTheSameRoom(ai) &&
               !WaitsOutside(*ai.object, *leader->object, leader->object->Position())) {
        SitObject* seat = SeatFor(ai, *leader->m_SitObject);
        if (seat) ai.NavMeshOFF();
        TakeSeat(ai, seat);
    }
    if (ai.m_Sit->m_Active) EatAlong(ai);
    return ai.m_Sit->m_Active;
}

void FinishMeal(CharacterAI& ai) {
    const bool sits = ai.m_Sit && ai.m_Sit->m_Active && ai.m_Sit->m_SitObject;
    if (!sits) return;
    ai.isDefendCharaOrder = ai.isDefendCharaEat = false;
    for (const EatTrigger* food :
         ai.m_Sit->m_SitObject->object->GetAllBelow<EatTrigger>(Among::All)) {
        // Dishes that nobody has begun stay, and MealFor can still find them.
        if (!food->Ate) continue;
        EndMeal(ai);
        food->object->Destroy();
    }
}

bool IsFetched(CharacterAI& ai) {
    SitObject* seats = ai.m_Sit ? SeatsAboard(ai) : nullptr;
    if (!seats || !seats->CanSit()) return false;
    // Being put beside the leader stands in for the limit of kGetsOn in RidesAlong. That there is
    // a free seat is known by now, so nobody is moved for a full car.
    ai.object->Get<CharacterController>()->SetPosition(ai.DefendCharacter->Position());
    return GetsOn(ai, *seats);
}

bool MayStayOvernight(const CharacterAI& ai) {
    const Object& leader = *ai.DefendCharacter;
    // Last, as it may have to try hundreds of places on the floor.
    return IsInAHome(leader.Position()) && !KeepDistance(*ai.object, leader) &&
           HasGuestBed(leader, *ai.object);
}

bool SleepsAlong(CharacterAI& ai) {
    if (!ai.m_Sleep) return false;
    const auto* leader = ai.DefendCharacter->Get<Sleep>();
    if (!leader || !leader->m_Active) {
        ai.m_Sleep->StopAbility();
    } else if (ai.m_Sleep->m_Active) {
        if (LooksRound(ai) && !HasOwnRoom(*ai.object)) ai.m_Sleep->StopAbility(); // it is night
    } else if (IsThere(ai) && LooksRound(ai)) {
        // This may lay out a futon, so the sleep has to start in the same step, before the futon
        // finds itself empty and is put away.
        if (SleepObject* bed = MakeGuestBed(*ai.DefendCharacter, *ai.object)) {
            ai.NavMeshOFF();
            ai.m_Sleep->SetSleepObject(bed);
            ai.m_Sleep->StartAbility();
        }
    }
    return ai.m_Sleep->m_Active;
}

void SleepMeanwhile(CharacterAI& ai) {
    const auto* leader = ai.DefendCharacter ? ai.DefendCharacter->Get<Sleep>() : nullptr;
    const bool goesToBed = ai.m_Sleep && leader && leader->m_Active && ai.IsAlive() &&
                           !ai.WaitMode && !ai.WaitsOutside && !IsInterrupted(ai) &&
                           !ai.m_CharacterStatus->PoseMode &&
                           !KeepDistance(*ai.object, *leader->object);
    // Whoever already lies in a proper place is left alone; otherwise this would move them to
    // another bed at each call.
    const bool liesThere = ai.m_Sleep && ai.m_Sleep->SatOnFlag && HasOwnRoom(*ai.object);
    if (!goesToBed || liesThere) return;
    ai.m_Sleep->StopAbility(true); // on its way, it has a bed already
    if (SleepObject* bed = MakeGuestBed(*leader->object, *ai.object)) ai.m_Sleep->BeLaidIn(*bed);
    if (auto* glide = ai.object->Get<Glide>()) glide->SetEnabled(false); // not through walls
}

bool FindsNoSeat(const CharacterAI& ai) {
    const auto* leader = ai.DefendCharacter ? ai.DefendCharacter->Get<Sit>() : nullptr;
    // LooksRound has to be asked here: at other steps SeatFor returns null without a search, which
    // would pass for a lack of seats.
    const bool looksForOne = leader && leader->isSat && leader->m_SitObject && ai.m_Sit &&
                             !ai.m_Sit->m_Active && LooksRound(ai) && IsThere(ai) &&
                             IsInTheSameRoom(ai);
    return looksForOne && !SeatFor(ai, *leader->m_SitObject);
}

bool FindsNoBed(const CharacterAI& ai) {
    const Object *leader = ai.DefendCharacter.Get(), &own = *ai.object;
    if (!leader || !SleepsTonight(*leader) || !IsBedtime(own)) return false;
    if (SleepsTonight(own) && HasOwnRoom(own)) return false;
    // Whoever has been told to wait does not come along to a guest bed, so a free one is of no use
    // to them.
    return ai.WaitMode || !HasGuestBed(*leader, own);
}
