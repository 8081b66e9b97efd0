// What the player has heard: nobody else near by says the same again at once, nor for some days
// what need not be said.
#pragma once

#include <string>

class Object;

namespace hearsay {

void Note(const Object& speaker, const std::string& words);
bool HasSaid(const Object& speaker, const std::string& words);
bool IsEcho(const Object& speaker, const std::string& words); // of somebody else
bool IsStale(const std::string& words);                       // was heard in the last days
double LastHeard(const std::string& words);                   // second of the game; never: below 0
void Forget(const std::string& words);                        // it may be said again, as an answer

} // namespace hearsay
