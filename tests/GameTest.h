// A game of a test's own, and time that passes in it.
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"

#include <gtest/gtest.h>

struct RunningGame {
    explicit RunningGame(const Game::Options& options = {}) : game(options) {}

    void Live(float seconds, float frame = 0.02f) {
        for (float t = 0; t < seconds - 1e-4f; t += frame) game.Advance(frame);
    }

    Game game;
};

class GameTest : public testing::Test, public RunningGame {};
