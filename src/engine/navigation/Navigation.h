// Everybody who finds the way on foot.
#pragma once

class Navigation {
public:
    void Advance(float seconds);
};
