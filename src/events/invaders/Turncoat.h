// A tyre robot that has changed sides: it rolls at the nearest invader, bumps it, and bounces off.
// Bosses it leaves to the player. It harms nobody else, nobody harms it, and it is gone with the
// mission.
#pragma once

#include "engine/objects/Object.h"

class Turncoat : public ComponentOf<Turncoat> {
public:
    void Started() override; // says whose side it is on
    void Step() override;

private:
    Object* NearestInvader() const; // none: they fly too high, or have a shield
    void Bump(Object& invader);

    double bumpsAgain_ = 0; // second of the game
};
