// Somebody without a name who serves in a shop, and has a word for whoever speaks to them.
#pragma once

#include "engine/objects/Object.h"

class Attendant : public ComponentOf<Attendant> {
public:
    void Answer();
    static std::string Name(); // the same for all of them
};
