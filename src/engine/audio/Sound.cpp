/*
 * Copies a source's settings into its sound and works out where in the clip it is.
 */
#include "engine/audio/Sound.h"

#include "engine/audio/AudioSource.h"
#include "engine/objects/Object.h"
#include "engine/time/Time.h"

#include <cmath>

void Sound::Follow(const AudioSource& from) {
    group = from.Group;
    tone = {.gain = from.Mute ? 0 : volume * from.Volume,
            .pitch = from.Pitch,
            .loops = from.Loop && !isOnce,
            .isInWorld = from.Spatial,
            .place = from.object->Position()};
    near = from.Near;
    far = from.Far;
}

float Sound::Offset() const {
    // With seconds 7, late 1 and a clip of 4 s this gives 2. The lower limit avoids a remainder by
    // 0.
    return float(std::fmod(seconds - late, std::max(clip->seconds, 0.001f)));
}

bool Sound::IsStill(const Time& time) const {
    return isPaused || (tone.isInWorld && time.Scale == 0);
}
