// Petals that fall around the lens or the player, of four kinds.
#pragma once

#include "core/Manager.h"

class FollowTarget;

class Petals : public ManagerOf<Petals> {
public:
    Ref<Object> PirelObj;
    int pirelsel = -1; // the kind that fell last; -1: none yet

    void PirelChange(bool on);  // the next kind, or none
    void CameraPirelChange();   // the other one has them
    const char* Target() const; // who has them: a key of the texts; empty without any

private:
    FollowTarget* Follower() const;
};
