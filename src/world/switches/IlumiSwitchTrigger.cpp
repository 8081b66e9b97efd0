/*
 * Copies decorations from a resource into the world and destroys them again; Gobj, the copy, is
 * also the state of the switch. Festive lights ask first, then choose the music and may offer to
 * change the hour. Decorations of the other kind are flipped at once and leave music and clock
 * alone.
 */
#include "world/switches/IlumiSwitchTrigger.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "core/music/Music.h"
#include "engine/Game.h"
#include "engine/objects/Resources.h"
#include "engine/objects/World.h"
#include "world/sound/SoundManager.h"

#include <algorithm>

namespace {

std::vector<IlumiSwitchTrigger*> Illuminations() {
    return Game::Instance().world.FindAll<IlumiSwitchTrigger>(Among::All);
}

// "Off" at a dark place leaves the music to the lights elsewhere.
void ChooseMusic() {
    Music& music = *System().music;
    music.BGM_EventON = std::ranges::any_of(Illuminations(), [](const IlumiSwitchTrigger* one) {
        return one->rtype == ActionSwitchType::Illumi && one->Gobj;
    });
    // Comes after the flag is set, so that the choice of music can take it into account.
    music.FollowTheDay();
}

} // namespace

void IlumiSwitchTrigger::ONOFF() { Gobj ? DestroyObj() : GetObj(); }

void IlumiSwitchTrigger::GetObj() {
    if (Gobj) return;
    // This switch is in the list too, but its Gobj is still empty here, so only others lose their
    // lights.
    if (rtype == ActionSwitchType::Illumi)
        for (IlumiSwitchTrigger* other : Illuminations()) other->DestroyObj();
    Game& game = Game::Instance();
    // If the resource is not found Gobj stays empty, and Switch then does not ask about the night.
    if (const Object* original = game.resources.Find(ResourcePath))
        Gobj = game.world.Copy(*original);
    game.resources.Release(ResourcePath); // its megabytes go with the one copy
}

void IlumiSwitchTrigger::DestroyObj() {
    if (Gobj) std::exchange(Gobj, {})->Destroy();
}

void IlumiSwitchTrigger::Act(Object&) {
    if (rtype == ActionSwitchType::Illumi)
        return ShowSentakusi(*this, "照明",
                             {{"开启", &IlumiSwitchTrigger::Switch, true},
                              {"关闭", &IlumiSwitchTrigger::Switch, false}});
    ONOFF();
    SoundManager::PlaySe("FX76");
}

void IlumiSwitchTrigger::Switch(bool on) {
    on ? GetObj() : DestroyObj();
    SoundManager::PlaySe("FX76");
    // Only now, as it reads the Gobj of all the switches.
    ChooseMusic();
    if (Gobj && !System().clock->isMidnight())
        ShowSentakusi(*this, "夜にしますか？",
                      {{"确认", &IlumiSwitchTrigger::ChangeToMidnight}, {"取消"}});
}

void IlumiSwitchTrigger::ChangeToMidnight() {
    // JumpBy takes a span: at At(18) it is At(20) - At(18).
    System().clock->JumpBy(At(20) - System().clock->GameTime());
}
