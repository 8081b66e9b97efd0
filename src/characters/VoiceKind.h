// Whose voice somebody has: that of a Child, Boy, Girl, Man or Woman.
#pragma once

#include "characters/CharacterRecord.h"

inline std::string VoiceKind(const CharacterRecord& who) {
    constexpr const char* kVoices[2][3] = {{"Child", "Boy", "Man"}, {"Child", "Girl", "Woman"}};
    return kVoices[who.Sex == 1][who.Age < 13 ? 0 : who.Age < 20 ? 1 : 2];
}
