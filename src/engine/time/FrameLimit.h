// Holds the main loop back to so many turns a second.
#pragma once

#include <algorithm>
#include <chrono>

class FrameLimit {
public:
    using Clock = std::chrono::steady_clock;

    // When the next turn may begin. Time lost in a slow one is not made up for.
    Clock::time_point NextTurn(Clock::time_point now, int perSecond) {
        return due_ = std::max(now, due_ + Clock::duration(std::chrono::seconds(1)) / perSecond);
    }

private:
    Clock::time_point due_;
};
