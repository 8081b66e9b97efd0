// Whose voice somebody has: that of a Child, Boy, Girl, Man or Woman.
#pragma once

#include "characters/CharacterRecord.h"

inline std::string VoiceKind(bool isFemale, int age) {
    constexpr const char* kVoices[2][3] = {{"Child", "Boy", "Man"}, {"Child", "Girl", "Woman"}};
    return kVoices[isFemale][age < 13 ? 0 : age < 20 ? 1 : 2];
}
inline std::string VoiceKind(const CharacterRecord& who) {
    return VoiceKind(who.Sex == 1, who.Age);
}
