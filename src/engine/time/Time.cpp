#include "engine/time/Time.h"

#include <algorithm>

namespace {
// After a long stall the game goes on slowly instead of catching up.
constexpr float kLongestFrame = 1 / 3.f;
} // namespace

void Time::Begin(float realSeconds) {
    RealDelta = std::clamp(realSeconds, 0.f, kLongestFrame);
    Delta = RealDelta * Scale;
    RealNow += RealDelta;
    Now += Delta;
    waiting_ += Delta;
    ++Frame;
}

bool Time::TakeStep() {
    // A hair less than a step is a whole one: sums of frame times are not exact.
    if (StepSeconds <= 0 || waiting_ < StepSeconds - 1e-6) return false;
    waiting_ -= StepSeconds;
    return true;
}

float Time::Blend() const {
    return StepSeconds > 0 ? std::clamp(float(waiting_ / StepSeconds), 0.f, 1.f) : 1;
}
