/*
 * Reads and moves the day clock that Game holds; the town's hour is not stored here. A jump starts
 * the frame count anew, tells components according to its length, calls EatMeanwhile, moves the
 * game and then has everybody make room. RingChimes compares the present minute with a list and
 * also blocks or opens ways by the hour.
 */
#include "core/clock/TownClock.h"

#include "core/SystemManager.h"
#include "core/hud/CanvasInfoManager.h"
#include "core/music/Music.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "npc/moods/SkippedMeals.h"
#include "persistence/saves/SavedGame.h"

#include <algorithm>

namespace {

constexpr double kFirstMorning = 26500;
constexpr int kMostDays = 999'999;
constexpr double kLongestFight = 1800; // seconds: after more, nobody is angry or lies there
constexpr double kLongestNotice = 60;  // after more, what was announced may be over

constexpr double kChimes[] = {At(8, 30),  At(8, 40),  At(9, 40),  At(10, 30),
                              At(10, 40), At(11, 30), At(11, 40), At(12, 30),
                              At(13, 10), At(14),     At(14, 10), At(15)};

// Has to stay in ascending order for upper_bound, and At(24) has to close it, so that the last
// hour finds an entry, too.
constexpr double kNextTimes[] = {
    At(1),     At(2),     At(3),      At(4),      At(5),      At(6),      TownClock::kMorning,
    At(8, 40), At(9, 40), At(10, 40), At(11, 40), At(12, 30), At(13, 10), At(14, 10),
    At(15),    At(16),    At(17),     At(18),     At(19),     At(20),     At(21),
    At(22),    At(23),    At(24)};

DayClock& Wall() { return Game::Instance().clock; }

} // namespace

// On a Monday, unless a loaded game brings another day.
void TownClock::Created() { Wall() = {.Seconds = kFirstMorning}; }

double TownClock::GameTime() const { return Wall().Seconds; }
int TownClock::day() const { return Wall().Day; }
double TownClock::Now() const { return day() * At(24) + GameTime(); }
// Wall counts from Monday as 0, this from Sunday as 0: its 6 becomes 0.
int TownClock::week() const { return (Wall().Weekday + 1) % 7; }
void TownClock::SetDay(int passed) {
    Wall().Day = passed;
    Wall().Weekday = passed % 7; // the first was a Monday
}
bool TownClock::isNight() const { return GameTime() < At(4) || GameTime() > At(18); }
bool TownClock::isMidnight() const { return GameTime() < At(4) || GameTime() > At(20); }

double TownClock::NextDawn() const {
    constexpr double kDawn = At(5);
    // At 4:00 it is today's 5:00, at 5:00 sharp already tomorrow's: on day 2, that is 277200.
    return At(24) * (day() + (GameTime() < kDawn ? 0 : 1)) + kDawn;
}

int TownClock::DayOf(SavedGame& game) {
    int passed = 0;
    // A negative count would give SetDay a negative weekday, as % keeps the sign.
    game.LoadInto("day", passed, [](int& read) { read = std::clamp(read, 0, kMostDays); });
    return passed;
}

void TownClock::Save(SavedGame& game) const { game.Save("day", day()); }

double TownClock::AfterSkipping() const {
    return *std::ranges::upper_bound(kNextTimes, std::floor(GameTime()));
}

void TownClock::NextTime() {
    // Whole seconds first, so that the jump ends on the dot.
    Wall().Seconds = std::floor(GameTime());
    // From 8:12:30 to 8:40 it is 1650 seconds: JumpBy then sends MinutesPass, but not HoursPass.
    JumpBy(AfterSkipping() - GameTime());
}

// Everybody goes on with what they do, and whoever walks is a minute further.
void TownClock::TimePlus() {
    SystemManager::FrameCnt = 0;
    Wall().Forward(59);
    Game::Instance().world.CallEverywhere("MinutePassed");
}

void TownClock::JumpBy(double seconds) {
    SystemManager::FrameCnt = 0;
    // Both calls go out before the jump, so whoever hears them still reads the old time.
    if (seconds > kLongestNotice) Game::Instance().world.CallEverywhere("MinutesPass");
    if (seconds > kLongestFight) Game::Instance().world.CallEverywhere("HoursPass");
    EatMeanwhile(seconds);
    Game::Instance().Jump(seconds);
    Game::Instance().world.CallEverywhere("MakeRoom"); // once everybody is in place
    if (auto* info = CanvasInfoManager::Instance()) info->MessageProcessingShow(true);
}

void TownClock::RingChimes() {
    // Stands before the early return, so the ways follow the hour in minutes without a chime, too.
    BlockWays(GameTime() >= At(15) && GameTime() <= At(18));
    // Rounded down to the minute: 8:40:37 is 31237, which becomes 31200 and so finds 8:40. As this
    // holds for the whole minute, chimeFlag_ lets the chime ring once in it.
    const auto chime = std::ranges::find(kChimes, std::floor(GameTime() / 60) * 60);
    if (chime == std::end(kChimes)) return;
    const int number = int(chime - kChimes);
    if (std::exchange(chimeFlag_, number) != number) System().music->Play_chime();
}

void TownClock::BlockWays(bool on) {
    for (const Ref<Object>& obstacle : NavMeshObstacleAfterSchool)
        if (obstacle) obstacle->SetActive(on);
}
