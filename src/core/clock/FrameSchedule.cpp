/*
 * Runs each registered check in the frame whose number equals its slot, and in slot 8 also looks
 * for a new weekday.
 */
#include "core/clock/FrameSchedule.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/World.h"

// Without this, a game that begins on another day than Sunday would announce a change at the first
// look.
void FrameSchedule::Started() { weekb_ = System().clock->week(); }

void FrameSchedule::EventShowCheck() {
    if (Game::Instance().time.Scale < 1) return;
    const auto now = Slot(SystemManager::FrameCnt);
    std::erase_if(checks_, [](const Check& check) { return !check.run; });
    for (size_t i = 0; i < checks_.size(); ++i) // one may add others
        if (checks_[i].slot == now) checks_[i].run();
    if (now == Slot::Weekday) ResetOnNewWeekday();
}

void FrameSchedule::ResetOnNewWeekday() {
    const int week = System().clock->week();
    if (std::exchange(weekb_, week) != week)
        Game::Instance().world.CallEverywhere("WeekdayChanged");
}
