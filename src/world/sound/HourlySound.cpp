/*
 * Looks up the entry of Day for the present time, every five seconds and when the clock jumps, and
 * changes what the AudioSource plays only if the entry is a new one.
 */
#include "world/sound/HourlySound.h"

#include "core/SystemManager.h"
#include "core/clock/Timetable.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "world/weather/Weather.h"

#include <algorithm>

const std::vector<NamedCall> HourlySound::kCalls = {{"ClockJumped", &HourlySound::Sound}};

const HourlySound::Hours* HourlySound::Now() const {
    const Weather* weather = Weather::Instance();
    if (weather && (weather->RainObj || weather->SnowObj)) return nullptr;
    if (IsOfSchool && !IsSchoolDay(System().clock->week())) return nullptr;
    const double now = Game::Instance().clock.Seconds;
    // An entry holds from its start up to, but not including, its end, so a night across midnight
    // takes two.
    const auto hours = std::ranges::find_if(
        Day, [&](const Hours& each) { return now >= each.from && now < each.until; });
    return hours == Day.end() ? nullptr : &*hours;
}

void HourlySound::Sound() {
    const Hours* now = Now();
    // Entries are compared by address. Without this the clip would begin anew every five seconds.
    if (std::exchange(heard_, now) == now) return;
    auto& source = *object->Get<AudioSource>();
    source.Stop();
    if (!now) return;
    source.Clip = now->clip;
    source.Volume = now->volume;
    source.Play();
}
