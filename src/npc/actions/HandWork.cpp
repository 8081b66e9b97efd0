/*
 * Turns a HandWork into an animation and props on the table and in the hands. The props made here
 * are listed in the mind's WillDestroyObj, and WillDestroyObjReset destroys what is on that list.
 * SetOut only adds to it, so a change of job has to clear first, as TakeTurns does. Meals go from
 * WorkFor through MealFor to SetOut, and then to Feed if they are to have an effect.
 */
#include "npc/actions/HandWork.h"

#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "characters/CharacterStatus.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Hunger.h"
#include "props/DeskObjManager.h"

#include <algorithm>

namespace {

using Type = ActionType;
using Prop = PropType;

// MealFor knows a meal with chopsticks by this text, so whatever should be raised in the eel
// restaurant has to use it.
constexpr const char* kWithChopsticks = "eat 01_LhandDown";
constexpr HandWork kEat{.state = "eat01"};

struct Way {
    Type type;
    HandWork work;
};
// Only ways whose props don't depend on the food. WorkFor answers EatObj and whatever IsDrink
// accepts before it looks here.
constexpr Way kWays[] = {
    {Type::PC, {.state = "pc01"}},
    {Type::Piano02, {.state = "piano02"}},
    {Type::Danberu, {.state = "danberu", .right = Prop::Danberu, .left = Prop::Danberu}},
    {Type::Squat, {.state = "squat_otoko", .isWhole = true}},
    {Type::ReadBook, {.state = "ReadBook", .table = Prop::Book}},
    {Type::DrinkSadou, {.state = "sado_otoko", .right = Prop::Cha_Maze, .table = Prop::Cha_Yunomi}},
    {Type::Eat, kEat},
    {Type::EatHand, kEat},
    {Type::EatSushi, {.state = "Eat", .right = Prop::Hasi}},
    {Type::EatHasi, {.state = kWithChopsticks, .right = Prop::Hasi}},
    {Type::EatFork, {.state = "eat01", .right = Prop::Fork}},
    {Type::EatSpoon, {.state = "eat01", .right = Prop::Spoon}},
    {Type::EatSpoonH, {.state = "eat 01 high", .right = Prop::Spoon}},
    {Type::EatKnifeFork, {.state = "eat02", .right = Prop::Knife, .left = Prop::ForkLeft}},
};

// What one takes in hand of a dish that several eat from.
struct Piece {
    Prop dish, piece;
};
constexpr Piece kPieces[] = {
    {Prop::FarmBoneSteak, Prop::FarmBoneSteak1},
    {Prop::Shiro_Dango, Prop::Shiro_dango1},
    {Prop::Shiro_PirelMochi, Prop::Shiro_pirelmochi1},
    {Prop::Table_RoastChickens, Prop::Food_ChickenOnePiece},
};

// A dish without a row is its own piece: FarmBoneSteak gives FarmBoneSteak1, Fork gives Fork.
Prop PieceOf(Prop dish) {
    const auto* const piece = std::ranges::find(kPieces, dish, &Piece::dish);
    return piece == std::end(kPieces) ? dish : piece->piece;
}

// Without a prop type, a holder or the manager nothing is made. That lets SetOut pass on the null
// table of somebody who stands.
void Give(CharacterAI& ai, Object* holder, Prop type) {
    auto* props = DeskObjManager::Instance();
    if (type == Prop::None || !holder || !props) return;
    const int sex = ai.m_CharacterStatus->Sex;
    if (Object* prop =
            props->GetObj(holder, type, true, sex, nullptr, ai.object.Get(), true, false))
        SetWillDestroyObj(ai, *prop);
}

// Null unless they are seated right now on a known seat, so the table prop of a job is left out
// for those who stand.
Object* TableOf(const CharacterAI& ai) {
    const bool sits = ai.m_Sit && ai.m_Sit->m_Active && ai.m_Sit->m_SitObject;
    return sits ? ai.m_Sit->m_SitObject->object.Get() : nullptr;
}

constexpr float kLeast = 8, kMost = 20; // seconds at a time

// Sits on the person's object and so remembers the present job from one call of TakeTurns to the
// next.
class Turn : public ComponentOf<Turn> {
public:
    HandWork Work;
    double Until = 0; // second of the game

    // Compares the state alone, not the props. Of the cooking works three share "desk_write", so
    // after any of them only "thinkingtime" counts as another.
    bool LooksLike(const HandWork& other) const {
        return Work.state == std::string_view(other.state);
    }
};

} // namespace

bool TakeTurns(CharacterAI& ai, std::span<const HandWork> works, size_t first) {
    auto* turn = ai.object->Get<Turn>();
    if (!turn) turn = &ai.object->Add<Turn>();
    const double now = Game::Instance().time.Now;
    // False as well when another animation has taken over. Then a new job begins at once, even
    // before Until.
    const bool isAtIt = ai.m_GenericAnime && ai.m_GenericAnime->Keeps(turn->Work.state);
    if (isAtIt && now < turn->Until) return false;
    // Limits the opening choice only; later turns draw from the whole list. The number must not
    // exceed the size of the list.
    if (!isAtIt && first > 0) works = works.first(first);
    std::vector<const HandWork*> others;
    for (const HandWork& work : works)
        if (!isAtIt || !turn->LooksLike(work)) others.push_back(&work);
    // With a single work that is still going on there is no other to choose. It simply continues,
    // and Until stays in the past.
    if (others.empty()) return false;
    Random& random = Game::Instance().random;
    const HandWork& next = *random.OneOf(others);
    turn->Work = next;
    turn->Until = now + random.Range(kLeast, kMost);
    // Must come before SetOut, which puts the new props on the same list; the other way round they
    // would be destroyed at once.
    WillDestroyObjReset(ai);
    SetOut(ai, next);
    return true;
}

void SetOut(CharacterAI& ai, const HandWork& work, bool AnimeON) {
    // AnimeON holds back the animation alone; the props below are handed out either way.
    if (AnimeON && ai.m_RigidbodyCC)
        ai.m_RigidbodyCC->TryStartGenericAnime(work.isWhole ? work.state : "", work.state,
                                               work.keepsItem, work.canWalk, false, false);
    Give(ai, TableOf(ai), work.table);
    Give(ai, ai.m_CharacterStatus->HandLtrm.Get(), work.left);
    Give(ai, ai.m_CharacterStatus->HandRtrm.Get(), work.right);
}

void SetWillDestroyObj(CharacterAI& ai, Object& obj) { ai.WillDestroyObj.push_back(obj); }

void WillDestroyObjReset(CharacterAI& ai) {
    // The list is emptied before the first Destroy, so a change to it meanwhile does not disturb
    // this loop. Props that are gone already are skipped.
    for (const Ref<Object>& prop : std::exchange(ai.WillDestroyObj, {}))
        if (prop) prop->Destroy();
}

// Takes only props that hang directly on this hand. Somebody without a CharacterAI has none.
std::vector<Object*> ToolsIn(const Object* hand, const Object& who) {
    std::vector<Object*> tools;
    if (const auto* mind = who.Get<CharacterAI>())
        for (const Ref<Object>& tool : mind->WillDestroyObj)
            if (tool && tool->Parent() == hand) tools.push_back(tool.Get());
    return tools;
}

void SadouMazeDeleteAndYunomiHand(CharacterAI& ai) {
    WillDestroyObjReset(ai);
    Give(ai, ai.m_CharacterStatus->HandRtrm.Get(), Prop::Cha_Yunomi);
}

// An unlisted type gives an empty HandWork: no state and no props. The food matters for drinks and
// EatObj only; EatFork, for example, ignores it.
HandWork WorkFor(ActionType type, PropType food) {
    if (IsDrink(type))
        return {.state = type == Type::DrinkCup ? "drink 04" : "drink 03", .right = food};
    if (type == Type::EatObj) return {.state = kWithChopsticks, .right = PieceOf(food)};
    const auto* const way = std::ranges::find(kWays, type, &Way::type);
    return way == std::end(kWays) ? HandWork{} : way->work;
}

// From the deep boxes of the eel restaurant one eats with the chopsticks raised.
HandWork MealFor(const CharacterAI& eater, ActionType type, PropType food) {
    HandWork work = WorkFor(type, food);
    // Compares the text, since state is a plain pointer. Only the state changes below; the props
    // stay as WorkFor chose them.
    const bool hasChopsticks = work.state == std::string_view(kWithChopsticks);
    if (hasChopsticks && IsIn("Unagiya", eater.object->Position()))
        work.state = "eat 01_LhandDown high";
    return work;
}

// Adds its props to those already there. Feed depends on Effect alone, so a meal fills the stomach
// even when somebody else plays the animation.
void StartMeal(CharacterAI& ai, ActionType type, PropType food, bool AnimeON, bool Effect) {
    SetOut(ai, MealFor(ai, type, food), AnimeON);
    if (Effect) Feed(*ai.m_CharacterStatus, IsDrink(type));
}
