/*
 * Warps the player to To: from the entrance after a choice, for other kinds at once. The entrance
 * depends on a trophy check, which both the prompt and the message on arrival ask through IsOpen.
 */
#include "world/switches/EventWarpTrigger.h"

#include "core/SystemManager.h"
#include "core/menus/Warp.h"
#include "core/messages/Messages.h"
#include "core/trophies/TrophyManager.h"
#include "persistence/texts/Localize.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kTold = 7; // seconds

} // namespace

// Nobody gets in before the boss on the tower was beaten.
bool EventWarpTrigger::IsOpen() const {
    // Kinds other than the entrance skip the check, so the way out is never shut.
    return etype != ActionSwitchType::MomogumiDungeonEnter ||
           TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_Momogumi);
}

bool EventWarpTrigger::CanAct(const Object& player) const {
    return IsOpen() && WorldSwitch::CanAct(player);
}

void EventWarpTrigger::Entered(Object& player) {
    // The base call ends the rest of the last visit, which CanAct looks at.
    WorldSwitch::Entered(player);
    if (!IsOpen()) System().messages->MessageAdd(Localize::FindKey("hideout.shut"), kTold);
}

void EventWarpTrigger::Act(Object&) {
    if (etype != ActionSwitchType::MomogumiDungeonEnter) return Go();
    ShowSentakusi(*this, "", {{"桃組に入る", &EventWarpTrigger::Go}});
}

void EventWarpTrigger::Go() {
    Warp(*To);
    SoundManager::PlaySe("se_button_enter");
}
