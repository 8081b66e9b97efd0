// All clips by name. Each is made when it is first wanted, and forgotten when others need its room.
#pragma once

#include "engine/audio/AudioClip.h"

#include <atomic>
#include <future>
#include <map>
#include <memory>
#include <mutex>

class Speakers;

struct LoadedClip {
    std::string name;
    std::once_flag once;
    std::atomic<bool> isMade = false; // the rest may be read from then on
    float seconds = 0;
    unsigned buffer = 0; // of the speakers
    size_t bytes = 0;    // there
    float peak = 0;      // of full strength
    float power = 0;     // its mean
    std::string next;    // clip
    uint64_t lastWanted = 0;
};

// For the main thread, which makes them on others.
class AudioClips {
public:
    AudioClips(ClipLibrary library, Speakers* speakers); // none: only lengths are kept
    ~AudioClips();
    AudioClips(const AudioClips&) = delete;

    std::shared_ptr<LoadedClip> Find(std::string_view name); // none if unknown, which is told once
    void Make(LoadedClip& clip);                             // if it is not made yet
    void MakeMeanwhile(std::shared_ptr<LoadedClip> clip);    // on another thread
    void MakeRoom();

private:
    void Load(LoadedClip& clip);

    const ClipLibrary library_;
    Speakers* const speakers_;
    std::map<std::string, std::shared_ptr<LoadedClip>, std::less<>> clips_;
    std::vector<std::future<void>> work_;
    std::atomic<size_t> bytes_ = 0;
    uint64_t wanted_ = 0;
};
