/*
 * Keeps clips by name, makes them on other threads and loads them into the speakers. Find only
 * notes that a clip is wanted; Make or MakeMeanwhile then run Load once for it, and isMade tells
 * when its other values may be read. MakeRoom forgets the clips that were wanted longest ago.
 */
#include "engine/audio/AudioClips.h"

#include "engine/Log.h"
#include "engine/audio/Speakers.h"

#include <cmath>
#include <span>

using namespace std::chrono_literals;

namespace {

constexpr size_t kRoom = 40 << 20; // bytes: all effects and three pieces of music

// Samples of 16384 and -16384 give a peak of 0.5 and a power of 0.25. Without samples both stay 0.
void Measure(LoadedClip& clip, std::span<const int16_t> samples) {
    double power = 0;
    for (const int16_t sample : samples) {
        const float level = float(sample) / 32768;
        clip.peak = std::max(clip.peak, std::abs(level));
        power += level * level;
    }
    clip.power = float(power / double(std::max<size_t>(samples.size(), 1)));
}

} // namespace

AudioClips::AudioClips(ClipLibrary library, Speakers* speakers)
    : library_(std::move(library)), speakers_(speakers) {}

AudioClips::~AudioClips() {
    work_.clear(); // waits for the clips that are being made
    for (const auto& [name, clip] : clips_)
        if (clip->buffer) speakers_->Unload(clip->buffer);
}

std::shared_ptr<LoadedClip> AudioClips::Find(std::string_view name) {
    auto found = clips_.find(name);
    if (found == clips_.end()) {
        if (!library_.knows || !library_.knows(name)) {
            LogWarningOnce("clip " + std::string(name), "No sound is called " + std::string(name));
            return nullptr;
        }
        found = clips_.emplace(name, std::make_shared<LoadedClip>()).first;
        found->second->name = name;
    }
    found->second->lastWanted = ++wanted_;
    return found->second;
}

void AudioClips::Make(LoadedClip& clip) {
    // If two threads want the same clip, the second waits here until the first has made it.
    if (!clip.isMade) std::call_once(clip.once, [&] { Load(clip); });
}

void AudioClips::MakeMeanwhile(std::shared_ptr<LoadedClip> clip) {
    // Only finished work is dropped, since destroying a future of std::async waits for its thread.
    std::erase_if(work_,
                  [](const auto& work) { return work.wait_for(0s) == std::future_status::ready; });
    if (clip->isMade) return;
    // The thread holds the clip as well, which keeps MakeRoom from forgetting it half made.
    work_.push_back(
        std::async(std::launch::async, [this, clip = std::move(clip)] { Make(*clip); }));
}

void AudioClips::Load(LoadedClip& clip) {
    try {
        const AudioClip made = library_.make(clip.name);
        clip.seconds = made.Seconds();
        clip.next = made.next;
        Measure(clip, made.samples);
        if (speakers_ && !made.samples.empty()) {
            clip.buffer = speakers_->Load(made);
            bytes_ += clip.bytes = made.samples.size() * sizeof made.samples[0];
        }
    } catch (const std::exception& fault) {
        LogError("The sound " + clip.name + " cannot be made: " + fault.what());
    }
    // This comes last, as readers on other threads look at it first. It is set after a failure
    // too, so nobody waits for that clip or tries it again.
    clip.isMade = true;
}

void AudioClips::MakeRoom() {
    while (bytes_ > kRoom) {
        auto oldest = clips_.end();
        for (auto clip = clips_.begin(); clip != clips_.end(); ++clip)
            // Whoever plays or makes it holds it, too.
            if (clip->second.use_count() == 1 && clip->second->buffer &&
                (oldest == clips_.end() || clip->second->lastWanted < oldest->second->lastWanted))
                oldest = clip;
        // All that is left is in use, so the limit may be exceeded for a while.
        if (oldest == clips_.end()) return;
        speakers_->Unload(oldest->second->buffer);
        bytes_ -= oldest->second->bytes;
        clips_.erase(oldest);
    }
}
