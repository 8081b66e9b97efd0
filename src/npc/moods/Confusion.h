// Staggers or flaps about for a while, and talks gibberish.
#pragma once

#include "engine/objects/Object.h"

class Confusion : public ComponentOf<Confusion> {
public:
    static void StartInvoke(Object& who, float seconds); // from now

private:
    void Begin();
};
