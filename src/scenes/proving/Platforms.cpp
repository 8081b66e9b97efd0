/*
 * Moves platforms a little at each step. Lift swaps between travelling and waiting through
 * isWaiting_: Leave picks the other height and Step goes there, beeps and books the next Leave.
 */
#include "scenes/proving/Platforms.h"

#include "engine/Game.h"
#include "engine/audio/Audio.h"

#include <algorithm>

void Lift::Started() {
    goal_ = Low;
    After(Wait, &Lift::Leave);
}

void Lift::Leave() {
    goal_ = goal_ == Low ? High : Low;
    isWaiting_ = false;
}

void Lift::Step() {
    if (isWaiting_) return;
    Vec3 at = object->LocalPosition();
    const float way = Speed * Game::Instance().time.StepSeconds;
    at.y = Approach(at.y, goal_, way);
    object->SetLocalPosition(at);
    // An exact comparison, which relies on Approach ending on the goal itself.
    if (at.y != goal_) return;
    isWaiting_ = true;
    Game::Instance().audio.PlayAt("ElevatorBeep", object->Position(), 0.4f);
    After(Wait, &Lift::Leave);
}

void Turntable::Step() {
    const float turn = DegreesPerSecond * Game::Instance().time.StepSeconds;
    object->SetLocalRotation(object->LocalRotation() * About({0, 1, 0}, turn));
}
