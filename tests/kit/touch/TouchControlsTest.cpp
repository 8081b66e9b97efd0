/*
 * Sends fingers to the touch controls and checks that they arrive in the game's input as an axis
 * and a button, and that both let go when the controls vanish.
 */
#include "kit/touch/TouchControls.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/objects/World.h"
#include "engine/ui/Layers.h"
#include "engine/ui/Screen.h"

#include <gtest/gtest.h>

namespace {

TEST(TouchControls, WalkAndJumpWhileFingersPlay) {
    Game game;
    const Screen& touch = AddTouchControls(game.world.Add("touch"), {"Jump"});
    game.Advance(0.1f);
    const Vec2 stick = {144, 576}, jump = {1006, 640}; // pixels of a picture of 1280 x 720
    // This touch only brings the controls up, so it is lifted and a frame passes before the real
    // ones.
    EXPECT_FALSE(game.layers.Point(1, stick, true)) << "not there before somebody touches";
    game.layers.Point(1, stick, false);
    game.Advance(0.1f);

    EXPECT_TRUE(game.layers.Point(1, stick, true));
    // Dragging 96 pixels up is a full push. The jump has a finger of its own, so the stick stays
    // held.
    EXPECT_TRUE(game.layers.Point(1, stick + Vec2{0, -96}, true));
    EXPECT_TRUE(game.layers.Point(2, jump, true));
    game.Advance(0.1f);
    EXPECT_FLOAT_EQ(game.input.Axis("Vertical"), 1);
    EXPECT_TRUE(game.input.WasPressed("Jump"));

    // No finger is lifted here; switching the controls off must release everything by itself.
    touch.object->SetActive(false);
    game.Advance(0.1f);
    game.Advance(0.1f);
    EXPECT_EQ(game.input.Axis("Vertical"), 0);
    EXPECT_FALSE(game.input.IsDown("Jump"));
}

} // namespace
