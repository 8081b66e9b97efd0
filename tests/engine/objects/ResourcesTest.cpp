/*
 * Registers functions that build templates under paths and counts how often they run. Find builds
 * a template on first use and then returns the same inactive object, which is copied to get a
 * living one. Prepare queues several paths, and each frame builds one of them.
 */
#include "engine/objects/Resources.h"

#include "engine/Game.h"
#include "engine/Log.h"
#include "engine/objects/World.h"

namespace {

struct ResourcesTest : testing::Test {
    Game game;
    int built = 0;

    ResourcesTest() {
        ForgetLog();
        for (const char* path : {"Obj/Teddy", "Obj/Kite", "Obj/Ball"})
            game.resources.Register(path, [&](Object& root) {
                // Counts in the fixture's own member, so the tests can tell a fresh build from a
                // template that was kept.
                root.AddChild("part");
                ++built;
            });
        game.resources.Register("Obj/Broken",
                                [](Object&) { throw std::runtime_error("no wheels"); });
    }
};

} // namespace

TEST_F(ResourcesTest, TemplatesAreBuiltOnceUnderTheirExactPath) {
    Object* teddy = game.resources.Find("Obj/Teddy");
    ASSERT_TRUE(teddy);
    EXPECT_EQ(game.resources.Find("Obj/Teddy"), teddy);
    EXPECT_EQ(built, 1);
    EXPECT_FALSE(teddy->IsActive());
    EXPECT_TRUE(game.world.Copy(*teddy).Child("part")->IsActive());
    EXPECT_EQ(LogTotal().warnings, 0);
    for (int i = 0; i < 2; ++i) {
        EXPECT_FALSE(game.resources.Find("Obj/teddy"));
        EXPECT_FALSE(game.resources.Find("Obj/Broken"));
    }
    // Each failure was asked for twice but is logged once: a warning for the path in the wrong
    // case, an error for the builder that throws.
    EXPECT_EQ(LogTotal().warnings, 1);
    EXPECT_EQ(LogTotal().errors, 1);
}

TEST_F(ResourcesTest, PreparingIsSpreadOverFrames) {
    game.resources.Prepare({"Obj/Teddy", "Obj/Kite", "Obj/Ball"});
    for (int frame = 1; frame <= 3; ++frame) {
        game.Advance(0.02f);
        EXPECT_EQ(built, frame);
    }
    EXPECT_EQ(game.resources.Waiting(), 0u);
}
