// The gamepads that are plugged in. They may come and go.
#pragma once

#include "math/Vec.h"

#include <map>

struct _SDL_GameController;

class Gamepads {
public:
    ~Gamepads();
    void Open(int device);
    void Close(int id);
    bool AreNone() const { return pads_.empty(); }

    // Of all of them, whichever is pushed furthest.
    struct Sticks {
        Vec2 left, right;
        float leftTrigger = 0, rightTrigger = 0;
    };
    Sticks Read() const;

private:
    std::map<int, _SDL_GameController*> pads_;
};
