// Music from a short notation. A tune is written in steps of the song's scale, 1 to 7, with ' an
// octave up, , an octave down, # and b half a tone off. The signs of a bar share it evenly, - holds
// the note before it, . is silence and | ends the bar: "5-3-1---" is two quarters and a half note,
// "1" a whole one.
#pragma once

#include "art/sound/Synth.h"

namespace sound {

enum class Role {
    Tune,   // plays the melody of the section
    Chords, // plays a pattern over the chord: 1 its lowest note, 2 the next ..., x all of them
    Bass,   // plays a pattern: 1 the bass note of the chord, 3 and 5 its other notes, 8 the octave
    Beat    // plays a pattern: x a stroke, o a softer one
};
using enum Role;

struct Part {
    Role role;
    const char* instrument;
    float level = 0;          // dB, as heard, against a tune at 0
    float pan = 0;            // -1 left .. 1 right
    const char* pattern = ""; // one bar or more, repeated
    int octave = 0;
    const char* in = ""; // the sections in which it plays; empty: all
};

struct Section {
    char name;
    const char* chords; // by the step on which they stand; 7 adds the seventh, # b move the third,
                        // / sets the bass
    const char* tune;
};

struct Song {
    const char* name;
    const char* key;  // "G", "F#m"
    float tempo;      // beats a minute
    int beats;        // in a bar
    const char* form; // its sections in order; a small letter: without the beat; a dot: a rest
    std::vector<Section> sections;
    std::vector<Part> parts;
    float swing = .5f; // where in a beat its second half begins
    float hall = .25f;
};

const std::vector<Song>& Songs();

// A song is made section by section while it plays. Clips are called by its name, then "Name 2"...
struct Piece {
    const Song* song = nullptr;
    int number = 0;
};
Piece FindSong(std::string_view clip);
Clip Perform(const Song& song, int piece);

// A few notes as the layers of an effect.
Recipe Jingle(std::string_view instrument, std::string_view key, float bar, std::string_view notes);

} // namespace sound
