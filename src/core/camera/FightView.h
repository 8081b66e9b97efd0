// Hand to hand the player's own back would hide the foe: the view goes round to the side by itself,
// unless the player turns it or walks.
#pragma once

class CameraController;

class FightView {
public:
    void Advance(CameraController& view);

private:
    float stillFor_ = 0; // seconds since the player last did
};
