// Holds the main loop back to so many turns a second.
#pragma once

#include <algorithm>
#include <chrono>
#include <cmath>

class FrameLimit {
public:
    using Clock = std::chrono::steady_clock;

    // When the next turn may begin. Time lost in a slow one is not made up for.
    Clock::time_point NextTurn(Clock::time_point now, float perSecond) {
        const std::chrono::duration<double> turn(1 / double(perSecond));
        return due_ = std::max(now, due_ + std::chrono::round<Clock::duration>(turn));
    }

    // The even share of a screen's rate that is nearest to the wanted one: each picture stays for
    // as many of the screen's turns as the next. 0: the screen does not tell.
    static float ShareOf(float screenRate, float wanted) {
        const float less = std::max(std::floor(screenRate / wanted), 1.f);
        const float high = screenRate / less, low = screenRate / (less + 1);
        if (screenRate <= 0) return wanted;
        return high - wanted <= wanted - low ? high : low;
    }

private:
    Clock::time_point due_;
};
