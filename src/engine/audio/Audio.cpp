#include "engine/audio/Audio.h"

#include "engine/objects/Object.h"

Audio::Audio(bool) {}
Audio::~Audio() = default;
void Audio::SetClips(ClipLibrary) {}
void Audio::Prepare(std::vector<std::string>) {}
void Audio::PlayAt(std::string_view, Vec3, float) {}
void Audio::SetVolume(AudioGroup group, float decibels) { decibels_[size_t(group)] = decibels; }
void Audio::ListenFrom(Object* object) { listener_ = object; }
void Audio::Advance(const Time&) {}
