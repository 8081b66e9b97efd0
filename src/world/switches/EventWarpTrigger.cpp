#include "world/switches/EventWarpTrigger.h"

#include "core/menus/Warp.h"
#include "core/trophies/TrophyManager.h"
#include "world/sound/SoundManager.h"

// Nobody gets in before the boss on the tower was beaten.
bool EventWarpTrigger::CanAct(const Object& player) const {
    const bool isOpen = etype != ActionSwitchType::MomogumiDungeonEnter ||
                        TrophyManager::Instance()->MissionCheck(Trophy::ID::Event_Momogumi);
    return isOpen && WorldSwitch::CanAct(player);
}

void EventWarpTrigger::Act(Object&) {
    if (etype != ActionSwitchType::MomogumiDungeonEnter) return Go();
    ShowSentakusi(*this, "", {{"桃組に入る", &EventWarpTrigger::Go}});
}

void EventWarpTrigger::Go() {
    Warp(*To);
    SoundManager::PlaySe("se_button_enter");
}
