// Level ground for whoever moves about in a test.
#pragma once

#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"

#include <gtest/gtest.h>

class OpenField : public testing::Test {
protected:
    OpenField() {
        game.world.Add("Ground", {0, -1, 0}).Add<BoxCollider>([](BoxCollider& box) {
            box.Size = {100, 2, 100};
        });
    }
    void Live(float seconds) {
        for (float t = 0; t < seconds; t += 0.02f) game.Advance(0.02f);
    }

    Game game;
};
