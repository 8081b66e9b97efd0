/*
 * Runs a game frame by frame and checks how scenes are built, swapped and unloaded. The builders
 * are coroutines that put objects with a Resident into the scene. A Resident writes into a shared
 * diary when it is created and when it starts, and Frame() advances the game and hands back what
 * was written since the last call. The tests therefore ask for a load first, then call Frame(),
 * and only then look at the world.
 */
#include "engine/objects/Scenes.h"

#include "CpuTime.h"
#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"

#include <fstream>
#include <unistd.h>

namespace {

// The fixture's constructor and each Frame() empty it, so no text runs over into the next test or
// frame.
std::string diary;

struct Resident : ComponentOf<Resident> {
    void Created() override { diary += object->name + "+ "; }
    void Started() override { diary += object->name + "! "; }
};

struct ScenesTest : testing::Test {
    Game game;

    ScenesTest() {
        diary.clear();
        ForgetLog();
    }
    std::string Frame() {
        game.Advance(0.02f);
        return std::exchange(diary, {});
    }
};

TEST_F(ScenesTest, OneThatCannotBeBuiltLeavesThePresentOne) {
    game.scenes.Register("broken", [](Scene& scene) -> SceneBuild {
        scene.Add("half").Add<Resident>();
        co_yield 0.5f;
        // Thrown when "half" has been added and one step yielded, so the build fails midway;
        // "half" must never get as far as writing "half+ ".
        throw std::runtime_error("no houses");
    });
    game.world.Add("here");
    const auto loading = game.scenes.LoadSlowly("broken");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Frame(), "");
    EXPECT_TRUE(loading->HasFailed);
    EXPECT_EQ(LogTotal().errors, 1);
    EXPECT_NE(game.world.Find("here"), nullptr);
}

TEST_F(ScenesTest, ReplaceEachOtherAndLoadSlowly) {
    const auto build = [](Scene& scene) -> SceneBuild {
        scene.Add(scene.name).Add<Resident>();
        // LoadSlowly shows the yielded 0.5 as Progress and goes on in a later frame, while Load
        // has both objects there by the first frame.
        co_yield 0.5f;
        scene.Add("second").Add<Resident>();
    };
    game.scenes.Register("s", build);
    game.scenes.Register("t", build);
    Object& kept = game.world.Add("kept");
    game.world.KeepThroughScenes(kept);
    game.scenes.Load("s");
    EXPECT_EQ(Frame(), "s+ second+ ");
    EXPECT_EQ(Frame(), "s! second! ") << "nobody starts before all are there";

    const auto loading = game.scenes.LoadSlowly("t");
    // Holds a finished scene back: Progress reaches 1 while "s" still stands, and the swap comes
    // with the frame after this turns true.
    loading->MayGoLive = false;
    Frame();
    EXPECT_EQ(loading->Progress, 0.5f);
    for (int i = 0; i < 3; ++i) Frame();
    EXPECT_EQ(loading->Progress, 1);
    EXPECT_NE(game.world.Find("s"), nullptr);
    loading->MayGoLive = true;
    Frame();
    EXPECT_EQ(game.world.Find("s"), nullptr);
    EXPECT_NE(game.world.Find("t"), nullptr);
    EXPECT_EQ(game.world.Find("kept"), &kept);

    game.scenes.Load("s", Scenes::How::Beside);
    Frame();
    EXPECT_NE(game.world.Find("t"), nullptr);
    game.scenes.Unload("s");
    game.scenes.Load("nowhere");
    Frame();
    EXPECT_EQ(game.world.Find("s"), nullptr);
    EXPECT_EQ(LogTotal().warnings, 1);
}

struct Hoard : ComponentOf<Hoard> {
    std::vector<std::string> things = std::vector(50'000, std::string(1000, '.'));
};

size_t MegabytesTaken() {
    size_t all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    // statm counts pages, and the multiplication binds before the shift: 25600 pages of 4096 bytes
    // give 100.
    return resident * size_t(sysconf(_SC_PAGESIZE)) >> 20;
}

TEST_F(ScenesTest, WhatAnOldOneHeldGoesBackToTheComputer) {
    if (kSlack > 1) GTEST_SKIP() << "memory checks keep it";
    for (const char* name : {"rich", "poor"})
        game.scenes.Register(name, [](Scene& scene) -> SceneBuild {
            if (scene.name == "rich") scene.Add("house").Add<Hoard>();
            scene.Add(std::string(100'000, 'o')); // lies behind the hoard, and stays
            co_return;
        });
    game.scenes.Load("rich");
    Frame();
    const size_t taken = MegabytesTaken();
    game.scenes.Load("poor");
    for (int i = 0; i < 30; ++i) Frame();
    // 50,000 strings of 1000 characters are some 47 of these megabytes, so a fall of more than 40
    // means that nearly all of the hoard was given back.
    EXPECT_LT(MegabytesTaken() + 40, taken);
}

} // namespace
