// Whatever those whom one can play are doing at midnight, alone or together: in the morning the
// game goes on, and there is no more of anything than on other mornings. For more of it:
//   MONKEY_SEED=7 MONKEY_NIGHTS=200 build/release/tests/test-scenes
//   --gtest_filter=NightsMonkeySlow.*
#include "core/clock/TownClock.h"
#include "core/menus/Menus.h"
#include "engine/Heap.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/time/Calls.h"
#include "engine/time/Routines.h"
#include "scenes/monkey/Order.h"
#include "scenes/monkey/Whims.h"

#include <map>

namespace {

// Handed to FaultsIn in place of its default heights, which are narrower at both ends.
constexpr float kSeaBed = -21, kSky = 250; // metres

class NightsMonkeySlow : public WhimsTest {
protected:
    NightsMonkeySlow() : WhimsTest(AllWhims(), true) {}
    // Weights are added up over the joined list, 93 for the road and 47 for leisure. A whim of
    // weight 14 thus comes 14 times in 140 here, not 14 in 93.
    static Whims AllWhims() {
        Whims all = OnTheRoad();
        std::ranges::copy(AtItsLeisure(), std::back_inserter(all));
        return all;
    }

    // Moves the clock forward, never back. From 23:00 to 7:30 the difference is minus 15.5 hours,
    // and a day added makes 8.5. If the clock already shows the wanted time, a whole day passes.
    void SkipTo(double time) {
        const double left = time - System().clock->GameTime();
        System().clock->JumpBy(left > 0 ? left : left + At(24));
    }
    // Each does something else, and most of them are left to it.
    void SpendEvening() {
        // The upper bound of a whole-number range is left out, so the evening begins between 23:10
        // and 23:39.
        SkipTo(At(23, chance.Range(10, 40)));
        for (int who = 0; who < 5; ++who) {
            System().menus->ChangeCharacter(who);
            GetsOffAndWalks(); // out of bed
            for (int i = chance.Range(1, 6); i > 0; --i) DoSomething();
        }
    }
    void LiveThroughMidnight() {
        const auto time = [] { return System().clock->GameTime(); };
        if (time() > At(1) && time() < At(23)) SkipTo(At(23, 55)); // a loaded game begins at home
        // Late in the evening the time is above one o'clock, and it drops below that once the
        // clock has passed midnight, which ends the loop. If it is already between midnight and
        // one, nothing is waited for. The bound of 600 rounds turns a clock that stands still into
        // a failure instead of an endless test.
        for (int second = 0; time() > At(1); ++second) {
            ASSERT_LT(second, 600) << "midnight never comes: time runs at " << game.time.Scale;
            if (game.layers.IsWindowOpen()) CloseAll(); // time stands still
            Live(1, 0.1f);
        }
        Live(60, 0.1f);
    }
    // Runs before the first count and after each night, so that all counts are taken at the same
    // hour, with the windows closed and the player sent home. Otherwise the numbers could not be
    // compared.
    void BeginDay() {
        SkipTo(At(7, 30));
        CloseAll();
        EXPECT_TRUE(GetsOffAndWalks());
        System().menus->WarpHome();
        CloseAll();
        Live(20, 0.1f);
    }

    using Amounts = std::map<std::string, size_t>;
    // The names must be the same as in the table of usual amounts in the test: at() throws for a
    // name that is missing there.
    Amounts Count() const {
        const World::Count all = game.world.CountAll();
        const auto sources = game.world.FindAll<AudioSource>();
        return {{"delayed calls", game.calls.Size()},
                {"routines", game.routines.Size()},
                {"objects", all.objects},
                {"components", all.components},
                {"playing sounds", size_t(std::ranges::count_if(sources, &AudioSource::IsPlaying))},
                {"megabytes", HeapInUse() >> 20}};
    }
    // Counts components by the name of their class. This is too fine for a limit and only tells,
    // when a night has failed, which kinds have grown.
    Amounts CountKinds() const {
        Amounts kinds;
        game.world.ForEachRoot([&](Object& root) {
            root.ForEach([&](Object& object) {
                for (const auto& part : object.Components()) ++kinds[part->Class().name];
            });
        });
        return kinds;
    }
    // Lists only what has grown. Three before and five now give " +2" and the name; a kind unknown
    // before counts as zero, and one that has shrunk is left out.
    static std::string More(const Amounts& now, const Amounts& before) {
        std::string more;
        for (const auto& [what, amount] : now) {
            const auto former = before.find(what);
            const size_t had = former == before.end() ? 0 : former->second;
            if (amount > had) more += " +" + std::to_string(amount - had) + " " + what;
        }
        return more;
    }
};

TEST_F(NightsMonkeySlow, LeaveTheTownAsItWas) {
    // Crowds and caches have that much more on some mornings than on the first.
    const Amounts usual{{"delayed calls", 50}, {"routines", 5},        {"objects", 1000},
                        {"components", 2000},  {"playing sounds", 20}, {"megabytes", 100}};
    BeginDay();
    // Each morning is compared with this first one, not with the morning before, so small leaks
    // add up. With 400 more objects each night, two nights pass with 800, and the third fails with
    // 1200 against the 1000 allowed.
    const Amounts first = Count(), kinds = CountKinds();
    const int nights = MonkeySetting("MONKEY_NIGHTS", 3);
    for (int night = 1; night <= nights && !HasFailure(); ++night) {
        SpendEvening();
        ASSERT_NO_FATAL_FAILURE(LiveThroughMidnight()) << "night " << night << Past();
        BeginDay();
        const Amounts now = Count();
        std::printf("night %d:", night);
        for (const auto& [what, amount] : now) {
            std::printf(" %zu %s", amount, what.c_str());
            EXPECT_LE(amount, first.at(what) + usual.at(what)) << what;
        }
        // Flushed at once, so that the numbers of this night are still seen if the game crashes in
        // the next.
        std::printf("\n"), std::fflush(stdout);
        EXPECT_EQ(FaultsIn(game, kSeaBed, kSky), std::vector<std::string>{});
        EXPECT_EQ(LogTotal().errors + LogTotal().warnings, 0);
        EXPECT_FALSE(HasFailure()) << "night " << night << Past() << "\n"
                                   << More(CountKinds(), kinds);
    }
}

} // namespace
