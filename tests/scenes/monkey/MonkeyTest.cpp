// Whatever somebody tries, the game goes on as it should. For more of it:
//   MONKEY_SEED=7 MONKEY_MINUTES=600 build/release/tests/test-scenes --gtest_filter=MonkeySlow.*
#include "scenes/monkey/Monkey.h"
#include "CpuTime.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Scenes.h"
#include "engine/objects/World.h"
#include "scenes/Content.h"
#include "scenes/monkey/Order.h"

#include <gtest/gtest.h>
#include <set>
#include <sstream>

namespace {

// Compared only after it is multiplied by kSlack, so the true limit is not 60 by itself.
constexpr double kSlowestFrame = 60; // milliseconds
// Checked at seconds 300, 600 and so on, and once more at the last second; a run of 60 seconds
// therefore has a single walk, at its end.
constexpr int kWalksEach = 300;      // seconds

// Joins everything wrong at this moment into one text, a line for each fault. An empty text means
// that all is well, and PlayAndWatch compares with exactly that.
std::string FaultsNow(const Game& game) {
    std::string faults;
    for (const std::string& fault : FaultsIn(game)) faults += fault + "\n";
    const LogCounts log = LogTotal();
    if (log.errors + log.warnings > 0) faults += "the log tells of a fault\n";
    return faults;
}

std::string PlayerNow() {
    const Object& player = *SystemManager::Instance()->m_Character;
    const Vec3 at = player.Position();
    std::ostringstream text;
    text << player.name << " at " << at.x << ' ' << at.y << ' ' << at.z << " plays "
         << player.Get<Animator>()->State();
    return text.str();
}

// Hitches: the seconds with a slow frame.
void PlayAndWatch(uint64_t seed, int seconds, std::set<int>& hitches) {
    // Comes before the game is made: messages of an earlier run must not count against this one,
    // while those written during loading must.
    ForgetLog();
    Game game({.seed = seed});
    const Content content{game};
    game.scenes.Load("proving-ground");
    game.Advance(0);
    const Vec3 start = game.world.Find("Start")->Position();
    Monkey monkey(game, seed);
    for (int second = 1; second <= seconds; ++second) {
        monkey.Play(1);
        if (monkey.SlowestFrame() > kSlowestFrame * kSlack) hitches.insert(second);
        const std::string faults = FaultsNow(game);
        ASSERT_EQ(faults, "") << "seed " << seed << ", second " << second << ": the monkey "
                              << monkey.Doing() << "; " << PlayerNow();
        const bool isTimeToWalk = second % kWalksEach == 0 || second == seconds;
        // WalkTo stands behind the "or", so the monkey is sent back to the start only when a walk
        // is due; in other seconds the condition holds without moving anybody.
        ASSERT_TRUE(!isTimeToWalk || monkey.WalkTo(start, 90))
            << "seed " << seed << ", second " << second << ": cannot walk any more; "
            << PlayerNow();
    }
}

// A hitch of the game comes again with the same seed; one of the machine does not.
void Check(uint64_t seed, int seconds) {
    std::set<int> hitches;
    PlayAndWatch(seed, seconds, hitches);
    for (int replay = 0; replay < 2 && !hitches.empty(); ++replay) {
        std::set<int> again;
        PlayAndWatch(seed, seconds, again);
        // Keeps the seconds that were slow in every run so far. With {12, 40} at first and {40,
        // 51} in the replay, {40} is left; if the second replay has no slow frame at 40, nothing
        // is left and the test passes. No replay is played once the set is empty.
        std::erase_if(hitches, [&](int second) { return !again.contains(second); });
    }
    EXPECT_EQ(hitches, std::set<int>{}) << "slow frames in these seconds of seed " << seed;
}

TEST(Monkey, BreaksNothing) { Check(1, 60); }

TEST(MonkeySlow, BreaksNothing) {
    Check(uint64_t(MonkeySetting("MONKEY_SEED", 2)), 60 * MonkeySetting("MONKEY_MINUTES", 20));
}

} // namespace
