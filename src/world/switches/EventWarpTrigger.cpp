#include "world/switches/EventWarpTrigger.h"

#include "core/menus/Warp.h"
#include "world/sound/SoundManager.h"

void EventWarpTrigger::Act(Object&) {
    if (etype != ActionSwitchType::MomogumiDungeonEnter) return Go();
    ShowSentakusi(*this, "", {{"桃組に入る", &EventWarpTrigger::Go}});
}

void EventWarpTrigger::Go() {
    Warp(*To);
    SoundManager::PlaySe("se_button_enter");
}
