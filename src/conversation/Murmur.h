// What is said near by is heard, too: as a murmur, each in the one voice of their own. Animals cry.
#pragma once

#include <string>

class CharacterStatus;
class Object;

void Murmur(const CharacterStatus& who, const std::string& words);
void Murmur(Object& nameless, std::string_view voice, const std::string& words);
void Cry(const CharacterStatus& animal);
void CryOut(Object& who, std::string clip, float pitch = 1); // in place of what it was saying
void CryInPain(Object& who, std::string clip);               // beside it, and heard from afar
