/*
 * Picks one action for the player from the food before them, the seat they are on or the zone they
 * stand in, and runs it until they push the stick, lose the seat or lunch break ends. LookAround
 * settles type, food, isSeated_ and isLunch_, and the start, Begin, Move and AbilityStopped all go
 * by what it left there. Whoever has food ahead but is not seated is made to sit first, and Move
 * calls Begin once they are; all others begin at once.
 */
#include "actions/GenericAction.h"

#include "actions/Companions.h"
#include "actions/EatTrigger.h"
#include "actions/EmptyHands.h"
#include "actions/GenericAnime.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "conversation/ChatEvent.h"
#include "core/clock/Timetable.h"
#include "core/trophies/TrophyManager.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Health.h"
#include "npc/CharacterAI.h"
#include "npc/actions/HandWork.h"
#include "npc/school/StudentManager.h"
#include "persistence/texts/Localize.h"
#include "props/DeskObjManager.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

using Type = ActionType;

constexpr float kPush = 0.1f; // of the stick: ends it

struct Prompt {
    Type type;
    const char* label;
};
constexpr Prompt kPrompts[] = {
    {Type::PC, "点击动作:玩电脑"},      {Type::Piano02, "点击动作:弹钢琴"},
    {Type::Danberu, "点击动作:举哑铃"}, {Type::ReadBook, "点击动作:读书"},
    {Type::Squat, "点击动作: 蹲 "},     {Type::DeskAction, "prompt.Desk"},
    {Type::Drink, "点击动作:喝"},       {Type::DrinkCup, "点击动作:喝"},
    {Type::DrinkSadou, "点击动作:喝"},
};
constexpr const char* kEat = "点击动作:吃";

const char* LabelOf(Type type) {
    // A type without a row is labelled as eating, so a new one that is no meal needs a row above.
    const auto* const prompt = std::ranges::find(kPrompts, type, &Prompt::type);
    return prompt == std::end(kPrompts) ? kEat : prompt->label;
}

// What makes stronger or cleverer. With each time on one day it tires more and gains less.
struct Exercise {
    Type type;
    // Pointers to members let Train raise the right count and call the right gain from one table
    // row.
    int GenericAction::*count;
    void (CharacterStatus::*Gain)(float num, bool MessageON);
};
constexpr Exercise kExercises[] = {
    {Type::Danberu, &GenericAction::LifeArmCnt, &CharacterStatus::AddArmStrength},
    {Type::Squat, &GenericAction::LifeLegCnt, &CharacterStatus::AddLegStrength},
    {Type::ReadBook, &GenericAction::LifeInteliCnt, &CharacterStatus::AddIntelligence},
};
constexpr int kTires = 8;    // the count from which on it costs health
constexpr float kCosts = 20; // of health; who has little left keeps some
constexpr float kGains = 0.125f;

void ChatTired(const Object& who) {
    if (auto* chat = who.Get<ChatEvent>()) chat->Chat(Localize::FindChat("疲れた！！"), 10);
}

constexpr float kClose = 4.5f; // metres

// While a lesson is on, and the teacher sees it.
void PCTrophyCheck(const Object& player) {
    const auto* school = StudentManager::Instance();
    auto* trophies = TrophyManager::Instance();
    if (!school || !trophies) return;
    for (const Ref<Object>& teacher : school->Teachers) {
        const auto* mind = teacher ? teacher->Get<CharacterAI>() : nullptr;
        if (mind && teacher->IsActive() && mind->AItitle.starts_with("Teach PC") &&
            Distance(teacher->Position(), player.Position()) < kClose)
            trophies->MissionClear(Trophy::ID::Jugyou_PC);
    }
}

} // namespace

const std::vector<NamedCall> GenericAction::kCalls = {
    {"WeekdayChanged", &GenericAction::ResetTired}, {"MinutesPass", &GenericAction::MinutesPass}};

GenericAction::GenericAction() {
    m_InputName = "Action";
    m_StartType = AbilityStartType::ButtonDown;
    m_StopType = AbilityStopType::ButtonToggle;
}

void GenericAction::ResetTired() { LifeArmCnt = LifeLegCnt = LifeInteliCnt = kRested; }

void GenericAction::MinutesPass() {
    if (m_Active) StopAbility(true);
}

const Sit* GenericAction::Seated() const {
    const auto* sit = object->Get<::Sit>();
    // Callers follow m_SitObject without a check of their own, so a Sit that has none counts as
    // not seated.
    return sit && sit->isSat && sit->m_SitObject ? sit : nullptr;
}

// Before a free seat.
EatTrigger* GenericAction::MealAhead() const {
    auto* sit = object->Get<::Sit>();
    const bool isFree = sit && !sit->m_Active && sit->CanStartAbility();
    // This relies on Sit having its m_SitObject whenever it says that it can start.
    return isFree ? sit->m_SitObject->object->GetBelow<EatTrigger>() : nullptr;
}

void GenericAction::LookAround() {
    const Sit* sit = Seated();
    isSeated_ = sit;
    food = sit ? sit->m_SitObject->object->GetBelow<EatTrigger>() : MealAhead();
    // Food goes before the seat, and the seat before the zone. With a drink on the desk the type
    // is the drink's, not DeskAction, and so it is no lunch either.
    type = food ? food->type : sit ? sit->m_SitObject->ActionType : ofZone;
    isLunch_ = type == Type::DeskAction && IsLunchBreak();
    m_Indicator = isLunch_ ? kEat : LabelOf(type);
}

bool GenericAction::CanStartAbility() {
    if (!IsPlayer() || !IsEnabled()) return false;
    const auto* anime = object->Get<GenericAnime>();
    // This has to come before the checks below, which read what it finds.
    LookAround();
    // Nobody squats in mid-air.
    if (!isSeated_ && !food && !object->Get<CharacterController>()->m_Grounded) return false;
    return type != Type::None && !(anime && anime->m_Active);
}

const Object* GenericAction::Aim() const { return food ? food->object.Get() : nullptr; }

void GenericAction::AbilityStarted() {
    LetGoOfFriends(*object);
    // The names of the last action are cleared, or they would still be asked for while the player
    // is only sitting down. Begin fills them in.
    m_BaseStateName = m_UpperBodyStateName = "";
    NamedStates::AbilityStarted();
    if (food && !isSeated_) // nobody eats standing at a table
        object->Get<::Sit>()->StartAbility();
    else
        Begin();
}

void GenericAction::Begin() {
    auto& mind = *object->Get<CharacterAI>();
    // The order matters: lunch has the type DeskAction too, so it must be asked for before the
    // desk's own work.
    const HandWork work = isLunch_                   ? kLunchBox
                          : type == Type::DeskAction ? kDeskWork[size_t(DeskActionNum)]
                          : food                     ? MealFor(mind, type, food->food)
                                                     : WorkFor(type);
    m_UpperBodyStateName = work.state;
    // Work that is not for the whole body leaves the base layer empty, so that this ability does
    // not claim the legs.
    m_BaseStateName = work.isWhole ? work.state : "";
    ShowState();
    if (food)
        Serve(mind);
    else
        SetOut(mind, work, false);
    if (isLunch_) mind.m_CharacterStatus->AddHungry(-kLunchFills);
    if (type == Type::Piano02) SoundManager::PlaySeLoop("Piano_NekoFunjatta");
    if (type == Type::PC) PCTrophyCheck(*object);
    ShowDumbbells(false);
    Train();
}

// Whoever keeps the player company eats along.
void GenericAction::Serve(CharacterAI& mind) {
    food->TakeUp();
    const int recovery = food->Recovery();
    if (mind.m_Health) mind.m_Health->Heal(float(recovery));
    StartMeal(mind, type, food->food, false, IsDrink(type) || recovery != 0);
    for (const Object* companion : CompanionsOf(*object))
        if (auto* other = companion->Get<CharacterAI>())
            other->isDefendCharaEat = other->isDefendCharaSit = true;
}

void GenericAction::Train() {
    const auto* const exercise = std::ranges::find(kExercises, type, &Exercise::type);
    auto* health = object->Get<Health>();
    if (exercise == std::end(kExercises) || !health) return;
    int& count = this->*exercise->count;
    const float left = health->m_CurrentHealth;
    // With 100 left it costs 20. With 15 left it costs 20 + 1 - 15 = 6, which leaves 9. With 5
    // left it comes to 16, and the max below keeps health at 1.
    const float cost = left - kCosts > 1 ? kCosts : kCosts + 1 - left;
    // Counts start the day at 5, so the rounds at 5, 6 and 7 are free and the fourth is the first
    // to cost health.
    if (cost > 0 && count >= kTires) {
        health->SetHealthAmount(std::max(left - cost, 1.f));
        ChatTired(*object);
    }
    ++count;
    // The count has been raised already. In good health the first round gives (20 - 6) / 8 = 1.75,
    // cut to 1; at a count of 12 it is exactly 1, and from 13 on it is below 1 and nothing is
    // added until ResetTired. A low cost lowers the gain too, even in rounds that take no health.
    const float gain = std::trunc((std::max(cost, 1.f) - float(count)) * kGains);
    if (gain >= 1) (object->Get<CharacterStatus>()->*exercise->Gain)(gain, true);
}

// Those that lie there; the player has them in hand meanwhile.
void GenericAction::ShowDumbbells(bool bl) const {
    auto* props = DeskObjManager::Instance();
    if (props && type == Type::Danberu) props->ShowDanbel(bl);
}

// Whoever gets up has finished.
bool GenericAction::Move() {
    // Begin has not run yet here. Either Sit gets them seated and the meal begins, or Sit has
    // ended without that and this ends as well; the stick is not looked at until then.
    if (food && !isSeated_) {
        isSeated_ = Seated();
        if (isSeated_)
            Begin();
        else if (!object->Get<::Sit>()->m_Active)
            StopAbility();
        return true;
    }
    const Vec3 stick = m_Controller->m_RelativeInput;
    // Pushing forward does not count, only back or to a side.
    const bool wantsToGo = stick.z < -kPush || std::abs(stick.x) > kPush;
    const bool isOver = isLunch_ && !IsLunchBreak();
    if (wantsToGo || isOver || (isSeated_ && !Seated())) StopAbility();
    return true;
}

void GenericAction::AbilityStopped() {
    NamedStates::AbilityStopped();
    // The next time at a desk shows the next row of kDeskWork, and the first again after the last.
    if (type == Type::DeskAction) DeskActionNum = (DeskActionNum + 1) % int(std::size(kDeskWork));
    if (type == Type::Piano02) SoundManager::StopSe();
    // This goes by type, so type must still be that of the action that ends.
    ShowDumbbells(true);
    WillDestroyObjReset(*object->Get<CharacterAI>());
    // Food whose Ate is not set stays where it is.
    if (food && food->Ate) food->object->Destroy();
}
