// Whoever clicks at somebody may only want to talk. So bare hands first tap those who have done
// nothing: they turn round and ask, then they warn, and only the next one is a blow. In a fight,
// and shortly after a blow, the player means it.
#pragma once

#include "engine/objects/Object.h"

class Taps {
public:
    bool Tap(Object& player, Object& target); // false: it is to be a blow

private:
    Ref<Object> tapped_;
    size_t taps_ = 0;
    bool isMeant_ = false;
    double last_ = -1e9; // seconds of the game
};
