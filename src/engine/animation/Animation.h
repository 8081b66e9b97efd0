// Moves everybody who has an animator.
#pragma once

class Animation {
public:
    void Advance(float seconds);
};
