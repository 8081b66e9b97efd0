#include "core/clock/FrameSchedule.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/objects/World.h"

void FrameSchedule::Started() { weekb_ = System().clock->week(); }

void FrameSchedule::EventShowCheck() {
    if (Game::Instance().time.Scale < 1) return;
    const auto now = Slot(SystemManager::FrameCnt);
    std::erase_if(checks_, [](const Check& check) { return !check.who; });
    for (size_t i = 0; i < checks_.size(); ++i) {
        if (checks_[i].slot != now || !checks_[i].who) continue;
        const Check check = checks_[i]; // it may add others
        World::Guarded(*check.who, "its check", [&] { check.run(*check.who); });
    }
    if (now == Slot::Weekday) ResetOnNewWeekday();
}

void FrameSchedule::ResetOnNewWeekday() {
    const int week = System().clock->week();
    if (std::exchange(weekb_, week) != week)
        Game::Instance().world.CallEverywhere("WeekdayChanged");
}
