#include "engine/audio/AudioSource.h"

void AudioSource::Play() {}
void AudioSource::PlayOnce(std::string_view, float) {}
void AudioSource::Stop() {}
void AudioSource::Pause() {}
void AudioSource::Resume() {}
bool AudioSource::IsPlaying() const { return false; }
float AudioSource::Seconds() const { return 0; }
void AudioSource::Enabled() {}
void AudioSource::Disabled() {}
