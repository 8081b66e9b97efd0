// Waits through fades and the loading screen. Other threads build the town, in their own time.
#pragma once

#include "Playing.h"
#include "core/start/FadeManager.h"

#include <thread>

inline void ReachScene(
    Playing& playing, const std::string& scene, const std::function<void()>& eachFrame = [] {}) {
    const auto where = [&] { return playing.game.world.ActiveScene().name; };
    for (int i = 0; i < 60'000 && (where() != scene || FadeManager::Instance()->IsOpen()); ++i) {
        playing.Frames(1);
        eachFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_EQ(where(), scene);
    playing.Frames(2);
}
