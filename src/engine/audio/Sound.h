// One sound that plays, heard or not.
#pragma once

#include "engine/audio/Audio.h"
#include "engine/audio/AudioClips.h"
#include "engine/audio/Speakers.h"

struct Sound {
    std::shared_ptr<LoadedClip> clip;
    std::shared_ptr<LoadedClip> next; // where the clip has one
    bool isNextQueued = false;
    Ref<AudioSource> source; // none: it stands alone
    bool isOnce = false;     // of PlayOnce
    bool isPaused = false;
    float volume = 1;
    AudioGroup group = AudioGroup::Effects;
    Tone tone;
    float near = 1, far = 50; // metres
    double seconds = 0;       // of the clip that have passed
    double late = 0;          // of these, how many had passed when it began
    int voice = -1;           // none while it is out of hearing
    float distance = 0;       // from the ears
    float gain = 0;           // there

    void Follow(const AudioSource& from);
    float Offset() const; // where in the clip it is
    bool IsStill(const Time& time) const;
};
