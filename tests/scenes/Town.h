// The whole town in a player's hands. It takes a second or two to build.
#pragma once

#include "Playing.h"
#include "core/SystemManager.h"
#include "engine/objects/Scenes.h"
#include "scenes/Content.h"

// Shared by all tests, so that only the first works out the ways.
inline std::string TownCache() {
    return testing::TempDir() + "tsubame-town-" + std::to_string(getuid());
}

class TownTest : public PlayingTest {
protected:
    TownTest() {
        game.scenes.Load("velmaren");
        Frames(2);
    }

    Content content{game, TownCache()};
};
