// What the player does, by the names of axes and buttons.
#pragma once

class Input {
public:
    void Advance(float seconds);
};
