// What the player has just heard: nobody else near by says the same again.
#pragma once

#include <string>

class Object;

namespace hearsay {

void Note(const Object& speaker, const std::string& words);
bool HasSaid(const Object& speaker, const std::string& words);
bool IsEcho(const Object& speaker, const std::string& words); // of somebody else
void Forget(const std::string& words);                        // it may be said again, as an answer

} // namespace hearsay
