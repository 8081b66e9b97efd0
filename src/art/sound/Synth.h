// The synthesiser. A sound is a list of layers, each with one oscillator, a level that rises and
// falls, a pitch that may glide, and one filter.
#pragma once

#include "art/sound/Sounds.h"

namespace sound {

using Samples = std::vector<float>;

enum class Shape { Sine, Triangle, Saw, Pulse, Noise, Crackle, String, Voice };
using enum Shape;

struct Glide { // moves evenly to the ear; `to` 0 stays at `from`
    float from = 0, to = 0;
};

struct Wobble {
    float depth = 0, hz = 0;
};

struct Layer {
    Shape shape = Sine;
    std::string_view say = "a"; // Voice: the sounds it speaks
    Glide hz = {1}; // pitch, for an instrument a multiple of the note's; Crackle: clicks a second
    float at = 0;   // seconds after the start
    float sec = 0;  // length; 0: as long as the note, or the whole loop
    float rise = .002f; // seconds to full level; it ends in the same way
    float fall = 0;     // 0 holds the level, 1 dies away evenly, 4 sounds struck
    float level = 1;
    Glide low = {}, band = {}, high = {}; // the filter: what it lets through, by its corner in Hz
    float sharp = .7f;                    // its resonance
    float mouth = 1;                      // Voice: see Person
    Wobble vibrato = {}, tremolo = {};
};

using Recipe = std::vector<Layer>;

// Adds a layer to the samples. A loop has its length already: what goes past its end comes in again
// at its start, so that it has no joint. Other sounds grow as needed.
void Play(const Layer& layer, Samples& out, float pitch = 1, float seconds = 0, bool loop = false);

// Adds the echoes of a small hall, at amount 1 as loud as the sound itself. Left and right may be
// the same.
void Hall(Samples& left, Samples& right, float amount, bool loop);

// More of what lies above 3 kHz, by a factor.
void Brighten(Samples& samples, float by);

// What brings a sound to a loudness in dB: mono by its loudest tenth of a second, stereo (music) by
// the whole. `right` is empty for mono.
float GainTo(float loudness, const Samples& left, const Samples& right);

// Rounds off peaks and cuts the silence at the end, unless it is a loop.
Clip Finish(const Samples& left, const Samples& right, float gain, bool loop);

} // namespace sound
