// What a place sounds like at each hour of the day. Birds and insects are silent while it rains or
// snows.
#pragma once

#include "engine/objects/Object.h"

#include <span>

class HourlySound : public ComponentOf<HourlySound> {
public:
    struct Hours {
        double from, until; // seconds of the day
        const char* clip;
        float volume;
    };
    std::span<const Hours> Day;
    bool IsOfSchool = false; // silent when there is none

    static const std::vector<NamedCall> kCalls;

    void Started() override { Every(0, 5, &HourlySound::Sound); }

private:
    void Sound();
    const Hours* Now() const;

    const Hours* heard_ = nullptr;
};
