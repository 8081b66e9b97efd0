// Somebody without a name, who has a word for whoever speaks to them.
#pragma once

#include "engine/objects/Object.h"

class Nameless : public ComponentOf<Nameless> {
public:
    const char* Title = "talk.townsperson"; // key of what they are called
    std::string_view Kinds = "guest grown"; // whose lines they say: see Phrases
    std::string_view Occasion = "talk";
    std::string Voice = "Man"; // see VoiceKind

    void Answer(float heardFrom = 5); // metres
    std::string Name() const;
};
