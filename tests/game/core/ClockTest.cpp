// The day goes by: its hours, its chimes, and the work that has a slot in it.
#include "game/Centre.h"

#include "core/clock/FrameSchedule.h"
#include "core/clock/TownClock.h"
#include "engine/audio/AudioSource.h"
#include "world/sound/SoundManager.h"

namespace {

class Listener : public ComponentOf<Listener> {
public:
    int checks = 0, weekdays = 0, jumps = 0;
    void Check() { ++checks; }
    void WeekdayChanged() { ++weekdays; }
    void ClockJumped() { ++jumps; }
    // These two are found by their names. Check is missing because the schedule is given a pointer
    // to it.
    static inline const std::vector<NamedCall> kCalls = {
        {"WeekdayChanged", &Listener::WeekdayChanged}, {"ClockJumped", &Listener::ClockJumped}};
};

class ClockTest : public CentreTest {
protected:
    // The moments at which a chime begins, until then.
    std::vector<std::string> ChimesUntil(double time, float frame = 1 / 30.f) {
        std::vector<std::string> chimes;
        while (clock.GameTime() < time) {
            game.Advance(frame);
            for (AudioSource* source : SoundManager::Instance()->object->GetAll<AudioSource>()) {
                if (source->Clip != "chime_longs" || !source->IsPlaying()) continue;
                // Cuts off the weekday: "Mon 08:30" becomes "08:30".
                chimes.push_back(game.clock.Text().substr(4));
                // Stopped at once, or the same chime would be counted again in the next frame.
                source->Stop();
            }
        }
        return chimes;
    }

    TownClock& clock = *system.clock;
    Listener& listener = game.world.Add("listener").Add<Listener>();
};

TEST_F(ClockTest, BeginsOnMondayMorningAndStandsStillInAPause) {
    EXPECT_EQ(game.clock.Text(), "Mon 07:21");
    EXPECT_EQ(clock.week(), 1);
    const double start = clock.GameTime();
    Live(2);
    // Two seconds move the clock by 30, so it runs fifteen times as fast as the time of the game.
    EXPECT_NEAR(clock.GameTime(), start + 30, 0.1);
    game.time.Scale = 0;
    Live(2);
    EXPECT_NEAR(clock.GameTime(), start + 30, 0.1);
}

TEST_F(ClockTest, NextTimeEndsOnTheDot) {
    const struct {
        // Just before a stop the jump ends on it, but exactly on 07:30 it goes on to 08:40 instead
        // of staying. The times are compared without tolerance.
        double from, to;
    } jumps[] = {{At(7, 30) - 0.3, At(7, 30)},
                 {At(7, 30), At(8, 40)},
                 {At(12, 31) + 0.7, At(13, 10)},
                 {At(0), At(1)},
                 {At(23), At(0)}};
    // This is the Saturday. Of the five jumps only the one from 23:00 passes midnight, which makes
    // it Sunday, and there week() begins again at 0.
    game.clock.Weekday = 5;
    for (const auto& jump : jumps) {
        game.clock.Seconds = jump.from;
        clock.NextTime();
        EXPECT_EQ(clock.GameTime(), jump.to) << jump.from;
    }
    EXPECT_EQ(clock.day(), 1);
    EXPECT_EQ(clock.week(), 0) << "Sunday follows Saturday";
    EXPECT_EQ(listener.jumps, 5);
}

TEST_F(ClockTest, EachChimeRingsOnce) {
    const std::vector<std::string> all = {"08:30", "08:40", "09:40", "10:30", "10:40", "11:30",
                                          "11:40", "12:30", "13:10", "14:00", "14:10", "15:00"};
    EXPECT_EQ(ChimesUntil(At(15, 30)), all);
    game.JumpTo("Tue 08:20");
    // Leads to 08:40, as from 07:30 above. The chime of 08:30 lies in the time skipped and stays
    // silent; the one at the end rings once.
    clock.NextTime();
    EXPECT_EQ(ChimesUntil(At(8, 50)), std::vector<std::string>{"08:40"});
    // A frame of 0.2 seconds is 3 seconds on the clock, against half a second before, so a chime
    // must not depend on a frame that hits its moment.
    EXPECT_EQ(ChimesUntil(At(9, 50), 0.2f), std::vector<std::string>{"09:40"}) << "slow machines";
}

TEST_F(ClockTest, ChecksHaveTheirSlotAndWaitInAPause) {
    system.schedule->On(FrameSchedule::Slot::Chapel, listener, &Listener::Check);
    // A slot comes round once in kFrameSlots frames, so three rounds make three checks.
    Frames(3 * SystemManager::kFrameSlots);
    EXPECT_EQ(listener.checks, 3);
    game.time.Scale = 0;
    // The day changes during the pause, but the listener hears of it only when time runs again,
    // and then once.
    game.JumpTo("Tue 00:00");
    Frames(3 * SystemManager::kFrameSlots);
    EXPECT_EQ(listener.checks, 3);
    EXPECT_EQ(listener.weekdays, 0);
    game.time.Scale = 1;
    Frames(3 * SystemManager::kFrameSlots);
    EXPECT_EQ(listener.weekdays, 1);
    listener.Destroy();
    // A full round, so that the slot comes up once more after its listener has gone.
    Frames(SystemManager::kFrameSlots); // and nobody is asked who is gone
}

} // namespace
