// A bed for one or several: who lies where.
#pragma once

#include "actions/SizePoints.h"

class SleepObject : public ComponentOf<SleepObject>, public SizePoints {
public:
    Ref<Object> SleepPosition;  // below the sleeper's back, facing the feet; none: the bed itself
    bool IsKinematicON = false; // moved by its parent alone
    bool Freeze = false;
    bool ParentSet = false; // hangs on the bed
    bool ColliderON = true; // can be touched
    Ref<Object> Furniture;  // sleepers pass through it; none: the bed itself
    int HowManyBed = 1;
    bool SleepNearDefender = false; // companions lie down, too

    int SleepCnt = 0;
    std::vector<bool> Sleeping; // places taken
    Ref<Object> SleepHuman;     // the first one in it

    bool CanSleep() const;
    Object& GetSitPosition(CharacterHeightTypeID chID) const;
    int Take(Object& sleeper); // answers the place's number; -1: all are taken
    void Leave(const Object& sleeper, int place);
    Object& Around() { return Furniture ? *Furniture : *object; }

    void Created() override;
};
