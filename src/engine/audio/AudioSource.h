// Sounds that come from an object. They move and end with it.
#pragma once

#include "engine/audio/Audio.h"
#include "engine/objects/Component.h"

class AudioSource : public ComponentOf<AudioSource> {
public:
    std::string Clip;
    AudioGroup Group = AudioGroup::Effects;
    float Volume = 1, Pitch = 1;
    bool Loop = false, Mute = false;
    bool Spatial = true;       // heard from its place, and silent while the world stands still
    float Near = 1, Far = 50;  // metres: full volume up to near, silence from far on
    bool PlayOnEnable = false; // each time that it is switched on

    void Play(); // from the start, as soon as the source runs
    void PlayOnce(std::string_view clip, float volume = 1); // beside all that plays already
    void Stop();                                            // those, too
    void Pause();
    void Resume();
    bool IsPlaying() const; // what Play started, unless it is paused
    float Seconds() const;  // for which that has played

    void Enabled() override;
    void Disabled() override;

private:
    void SetPaused(bool isPaused);

    bool waits_ = false; // for being switched on
};
