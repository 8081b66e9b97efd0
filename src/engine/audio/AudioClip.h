// Recorded or computed sound, and where the engine gets it from.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct AudioClip {
    std::string name;
    int channels = 1; // only clips with one channel are heard from a place
    int rate = 32000; // samples a second
    std::vector<int16_t> samples;
    bool loop = false; // made to repeat; whether it does is up to the source
    std::string next;  // the clip that a source that loops plays after it, without a gap

    float Seconds() const { return float(samples.size()) / float(channels * rate); }
};

// Both are called from several threads at once.
struct ClipLibrary {
    std::function<bool(std::string_view name)> knows;
    std::function<AudioClip(std::string_view name)> make;
};
