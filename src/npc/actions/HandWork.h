// What people do with their hands, and what lies in them and on the table meanwhile. All of it is
// gone when the next job begins.
//   SetOut(mind, {.state = "eat01", .right = PropType::Hasi, .table = PropType::Bentou});
//   SetOut(mind, WorkFor(ActionType::ReadBook));
#pragma once

#include "actions/ActionType.h"
#include "props/PropType.h"

#include <span>
#include <vector>

class CharacterAI;
class Object;

struct HandWork {
    const char* state = ""; // of the body from the hips up
    PropType right = PropType::None, left = PropType::None;
    PropType table = PropType::None;       // in front of the seat
    bool canWalk = false, isWhole = false; // whole: of the legs, too
    bool keepsItem = false;                // that it carries anyway
};

inline constexpr HandWork kWriteNotes{
    .state = "desk_write", .right = PropType::Enpitu, .table = PropType::Note};
inline constexpr HandWork kUsePhone{.state = "desk_smapho", .left = PropType::SmartPhone};
inline constexpr HandWork kDeskWork[] = {kWriteNotes,
                                         {.state = "desk_sleep"},
                                         {.state = "desk_sit_03"},
                                         {.state = "desk_sit_04"},
                                         kUsePhone};

inline constexpr HandWork kLunchBox{
    .state = "eat01", .right = PropType::Hasi, .table = PropType::Bentou};
inline constexpr int kLunchFills = 80;

// Without AnimeON somebody else plays the state.
void SetOut(CharacterAI& ai, const HandWork& work, bool AnimeON = true);
// One of them, and after a while another: nobody is a statue. True whenever one begins. The job
// itself may begin with one of the first few.
bool TakeTurns(CharacterAI& ai, std::span<const HandWork> works, size_t first = 0);
void SetWillDestroyObj(CharacterAI& ai, Object& obj);
void WillDestroyObjReset(CharacterAI& ai);
std::vector<Object*> ToolsIn(const Object* hand, const Object& who); // of that work
void SadouMazeDeleteAndYunomiHand(CharacterAI& ai); // the tea is ready: takes the bowl

// How one does it; the food or drink is what lies on the table.
HandWork WorkFor(ActionType type, PropType food = PropType::None);
HandWork MealFor(const CharacterAI& eater, ActionType type, PropType food); // where they are
// Fills the stomach and lifts the mood, unless the Effect is none.
void StartMeal(CharacterAI& ai, ActionType type, PropType food, bool AnimeON = true,
               bool Effect = true);
