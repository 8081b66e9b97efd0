// Hand to hand the player's own back would hide the foe: the view goes round to the side by itself,
// unless the player turns it or walks. Beside a giant it is farther away.
#pragma once

class CameraController;

class FightView {
public:
    void Advance(CameraController& view);

private:
    void StepBack(CameraController& view) const; // from a giant

    float stillFor_ = 0; // seconds since the player last did
};
