// Hand to hand the player's own back would hide the foe: the view goes round to the side by itself,
// unless the player turns it or walks. Beside a giant it is farther away, and looks at it.
#pragma once

class CameraController;
class Object;

class FightView {
public:
    void Advance(CameraController& view);

private:
    static const Object* GiantBeside(const Object& player, bool wasThere);
    static void LookAtGiant(CameraController& view, const Object& player, const Object& giant);

    float stillFor_ = 0; // seconds since the player last did
};
