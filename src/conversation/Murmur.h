// What is said near by is heard, too: as a murmur, each in a voice of their own.
#pragma once

#include <string>

class CharacterStatus;

void Murmur(const CharacterStatus& who, const std::string& words);
