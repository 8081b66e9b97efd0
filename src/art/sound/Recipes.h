// What instruments and effects are made of, in words. The layers of a recipe are joined by +. A
// layer is a shape with its pitch, then words with numbers: a>b glides from a to b, a@b sways by a,
// b times a second. "for" is its length in seconds; without it a layer lasts as long as the note or
// the loop. A layer can also be a tune: an instrument, a key, the seconds of a bar, and notes.
#pragma once

#include "art/sound/Synth.h"

namespace sound {

struct Instrument {
    const char* name;
    const char* recipe;
};

struct Effect {
    const char* names; // its key, then the clips that sound so, when they have other names
    const char* recipe;
    float loop = 0; // seconds; 0 plays once
    float hall = 0;
    int variants = 0; // "Step1", "Step2" ...: so that it is not the same each time
};

struct Kind {
    float loudness; // dB, the same for all
    std::vector<Effect> effects;
};

const std::vector<Instrument>& Instruments();
const std::vector<Kind>& Kinds();

const Recipe& RecipeOf(std::string_view instrument);

std::vector<std::string_view> Split(std::string_view text,
                                    std::string_view by); // without empty pieces

} // namespace sound
