/*
 * Passes the wishes of one source on to Audio, which owns the sounds and finds them again by the
 * source's address. Play leaves what PlayOnce started alone, while Stop ends both.
 */
#include "engine/audio/AudioSource.h"

#include "engine/Game.h"
#include "engine/audio/Sound.h"

void AudioSource::Play() {
    Audio& audio = Game::Instance().audio;
    audio.Stop(*this, false);
    // A source that does not run yet only remembers the call, and Enabled makes up for it.
    // PlayOnce remembers nothing: its sound is then dropped.
    waits_ = !IsRunning(); // it may have been made in this very frame
    if (!waits_) audio.Play(*this, Clip, 1, false);
}

void AudioSource::PlayOnce(std::string_view clip, float volume) {
    if (IsRunning()) Game::Instance().audio.Play(*this, clip, volume, true);
}

void AudioSource::Stop() {
    waits_ = false;
    Game::Instance().audio.Stop(*this, true);
}

void AudioSource::Pause() { SetPaused(true); }
void AudioSource::Resume() { SetPaused(false); }

void AudioSource::SetPaused(bool isPaused) {
    if (Sound* sound = Game::Instance().audio.Find(*this)) sound->isPaused = isPaused;
}

bool AudioSource::IsPlaying() const {
    const Sound* sound = Game::Instance().audio.Find(*this);
    return sound && !sound->isPaused;
}

float AudioSource::Seconds() const {
    const Sound* sound = Game::Instance().audio.Find(*this);
    return sound ? float(sound->seconds) : 0;
}

void AudioSource::Enabled() {
    if (PlayOnEnable || waits_) Play();
}

void AudioSource::Disabled() { Stop(); }
