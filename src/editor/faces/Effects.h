// What the studio puts on a face, and where it lies there.
#pragma once

#include <span>

class CharacterStatus;

struct FaceEffect {
    const char* name; // a key of the texts
    void (*make)(CharacterStatus&);
    void (*remove)(CharacterStatus&);
    bool (*isOn)(const CharacterStatus&);
    void (*move)(CharacterStatus&, float up, float forwards) = nullptr; // none: has its place
};
std::span<const FaceEffect> FaceEffects(); // sweat, tears, a blush, a shadow, the tongue

void SetFaceEffect(CharacterStatus& who, const FaceEffect& effect, bool on);
void StepTears(CharacterStatus& who, int step); // all tears in town take the next colour
