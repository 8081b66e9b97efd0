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
};

enum class Folder { Effects, Voices, Music };

std::vector<std::string> ClipNames(Folder folder);
bool HasClip(std::string_view name);
Clip MakeClip(std::string_view name); // without samples when nothing has that name

struct Person {
    float hz;    // pitch of the voice
    float mouth; // its size: 1 a man's, 1.3 a child's
};
Person VoiceOf(std::string_view name, bool female, bool child); // everybody has an own one

// Friendly babble for a line of talk. The same text always sounds the same, and a question rises.
Clip Murmur(std::string_view text, Person who);

} // namespace sound
