/*
 * Checks how scene changes hide behind a fade. The fixture registers two scenes that append their
 * name to one string, so the string shows what was built and in what order. The fade's object is
 * kept through scenes, because the fade must outlive the load it starts.
 */
#include "Playing.h"
#include "core/start/FadeManager.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/Controls.h"

namespace {

class FadeTest : public PlayingTest {
protected:
    FadeTest() {
        for (const char* name : {"a", "b"})
            game.scenes.Register(name, [this](Scene& scene) { return Note(scene); });
    }
    SceneBuild Note(Scene& scene) {
        built += scene.name;
        co_return;
    }
    Object& Lasting() {
        Object& managers = game.world.Add("Managers");
        game.world.KeepThroughScenes(managers);
        return managers;
    }

    FadeManager& fade = FadeManager::AddTo(Lasting());
    std::string built;
};

TEST_F(FadeTest, FirstRequestHoldsWhileItDarkens) {
    fade.LoadScene("a", 0.5f);
    Live(0.3f);
    fade.LoadScene("a", 0.5f);
    // By the check below, 0.3 + 0.16 = 0.46 s of the first 0.5 s have passed; had this request
    // replaced it, its 0.1 s would be over and "b" built.
    fade.LoadScene("b", 0.1f);
    Live(0.16f);
    EXPECT_EQ(built, "");
    Live(2);
    EXPECT_EQ(built, "a");

    fade.LoadScene("a", 0.5f);
    Live(2);
    EXPECT_EQ(built, "aa");
}

TEST_F(FadeTest, NewSceneMaySendThePlayerOn) {
    fade.LoadScene("a", 1);
    Live(1.2f);
    fade.LoadScene("b", 0.1f);
    Live(0.3f);
    EXPECT_EQ(built, "ab");
    EXPECT_FALSE(fade.IsOpen());
}

TEST_F(FadeTest, TakesAllInputUntilItIsOverAlsoInAPause) {
    game.layers.Add<ui::Canvas>(20, true).Add<ui::Button>(ui::Place{}, "OK").name = "ok";
    game.time.Scale = 0;
    fade.LoadScene("a", 0.5f);
    // Clicks are blocked at 0.4 s and 0.8 s and free again at 1.2 s, so the fade has to run on
    // although Scale is 0.
    for (int half = 0; half < 2; ++half) {
        Live(0.4f);
        EXPECT_FALSE(CanClick("ok"));
    }
    Live(0.4f);
    EXPECT_TRUE(CanClick("ok"));
    EXPECT_EQ(built, "a");
}

} // namespace
