/*
 * Checks the rescue of a player who is below the land or far above it. FloorAbove finds a floor
 * height by position and gives nothing where no lift is due, while FallOverCheck moves the player.
 * In the street test, running frames alone must bring the player back.
 */
#include "core/places/FallOverCheck.h"

#include "engine/physics/Collider.h"
#include "game/InTown.h"

class FallTest : public InTownTest {
protected:
    void AddGround() {
        game.world.Add("Street", {0, -0.5f, 0}).Add<BoxCollider>().Size = {100, 1, 100};
        Frames(1);
    }
};

TEST_F(FallTest, TheFloorIsKnownForTheWholeLand) {
    struct Case {
        const char* where;
        Vec3 at;
        std::optional<float> floor;
    };
    // How deep counts as fallen depends on the place: at height 1 the shrine's steps give nothing
    // but the shrine gives 3.905, and in town -1 passes while -2 gives 1.
    const Case cases[] = {{"castle", {-350, 20, 500}, 27.65f},
                          {"on the shrine's steps", {-10, 1, -180}, {}},
                          {"below them", {-10, -2, -180}, 3.905f},
                          {"shrine", {-20, 1, -180}, 3.905f},
                          {"a step up to the chapel", {281, 8.4f, -183}, {}},
                          {"below the chapel", {281, 7, -183}, 8.435f},
                          {"in a ditch", {0, -1, 0}, {}},
                          {"town", {0, -2, 0}, 1.f},
                          {"north", {0, -2, 400}, 7.8f},
                          {"sea bed", {0, -7, -300}, {}},
                          {"under the sea", {0, -10, -300}, -6.2f},
                          {"far out", {0, -61, -900}, -14.f},
                          {"on a roof", {0, 90, 0}, {}}};
    for (const Case& one : cases) EXPECT_EQ(FloorAbove(one.at), one.floor) << one.where;
}

TEST_F(FallTest, WhoeverDropsThroughTheStreetStandsOnItAgain) {
    AddGround();
    player.SetPosition({20, -9, 20});
    Frames(SystemManager::kFrameSlots);
    // The box is 1 high around -0.5, so its top is at 0, and the player must end there.
    EXPECT_NEAR(Distance(player.Position(), {20, 0, 20}), 0, 0.1f);
}

TEST_F(FallTest, NobodyRisesOutOfTheSky) {
    player.SetPosition({5, 400, 5});
    EXPECT_FALSE(FallOverCheck(player));
    // The height is cut to 280 while x and z stay; the false above does not mean that the player
    // was left alone.
    EXPECT_EQ(player.Position(), Vec3(5, 280, 5));
}
