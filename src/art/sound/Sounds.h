// The game has no sound files: every clip is made here when it is first asked for.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace sound {

constexpr int kRate = 32000; // samples a second

struct Clip {
    int channels = 1;
    bool loop = false;
    std::vector<std::int16_t> pcm;
    std::string next; // music: what follows without a gap, made while this one plays
};

bool HasClip(std::string_view name);
Clip MakeClip(std::string_view name); // without samples when nothing has that name

// Friendly babble for a line of talk, in the voice of a Child, Boy, Girl, Man or Woman. The same
// line always sounds the same, and a question rises.
std::string TalkClip(std::string_view voice, std::string_view line);

} // namespace sound
