// What of the player's doings ends when somebody else is played. What cannot go on alone does at
// once: each Situation answers for itself. Whom she carries, and who goes along with her, lasts
// until the day of anybody in it calls; that she is a giant, until the next lesson or morning.
#pragma once

#include "engine/objects/Object.h"

class Unplayed : public ComponentOf<Unplayed> {
public:
    static void Begin(Object& left);
    static void End(Object& played); // the player is back, and it goes on

    static void ClockJumps(); // over what called them, before it puts anybody elsewhere

    void Started() override;

private:
    bool IsOver() const;
    void LookAtClock();
    void EndDoings(bool isJump);

    double until_ = 0, sizeUntil_ = 0; // seconds of the town's time
};
