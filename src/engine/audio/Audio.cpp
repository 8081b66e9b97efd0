#include "engine/audio/Audio.h"

Audio::Audio(bool) {}
void Audio::Advance(const Time&) {}
