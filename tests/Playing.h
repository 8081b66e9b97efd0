// A game in a player's hands: buttons by their names, and widgets as a finger finds them.
#pragma once

#include "GameTest.h"
#include "engine/Log.h"
#include "engine/input/Input.h"
#include "engine/ui/Layers.h"

struct Playing : RunningGame {
    using RunningGame::RunningGame;

    void Frames(int count) {
        for (int i = 0; i < count; ++i) game.Advance(1 / 30.f);
    }
    void Press(const char* button) {
        game.input.Press(button);
        Frames(1);
        game.input.Release(button);
        Frames(2);
    }
    bool CanClick(std::string_view name) const {
        const ui::Widget* widget = game.layers.Find(name);
        return widget && widget->IsReachable();
    }
    void Click(std::string_view name) {
        ASSERT_TRUE(CanClick(name)) << name;
        game.layers.Find(name)->Press();
        Frames(2);
    }
};

class PlayingTest : public testing::Test, public Playing {
protected:
    PlayingTest() { ForgetLog(); }
    ~PlayingTest() override { EXPECT_EQ(LogTotal().errors, expectedErrors); }

    int expectedErrors = 0;
};
