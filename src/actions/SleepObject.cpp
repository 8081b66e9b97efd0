/*
 * Keeps one flag for each place and a count that goes with them; Take hands out the lowest free
 * number, and the sleeper must bring it back to Leave.
 */
#include "actions/SleepObject.h"

#include <algorithm>

void SleepObject::Created() { Sleeping.assign(size_t(HowManyBed), false); }

bool SleepObject::CanSleep() const { return std::ranges::find(Sleeping, false) != Sleeping.end(); }

Object& SleepObject::GetSitPosition(CharacterHeightTypeID chID) const {
    Object* own = PointFor(chID);
    return own ? *own : SleepPosition ? *SleepPosition : *object;
}

int SleepObject::Take(Object& sleeper) {
    const auto place = std::ranges::find(Sleeping, false);
    if (place == Sleeping.end()) return -1;
    *place = true;
    ++SleepCnt;
    if (!SleepHuman) SleepHuman = sleeper;
    return int(place - Sleeping.begin());
}

void SleepObject::Leave(const Object& sleeper, int place) {
    // A number of -1 or a place already free is ignored, so SleepCnt never drops twice for one
    // sleeper.
    if (place < 0 || place >= int(Sleeping.size()) || !Sleeping[size_t(place)]) return;
    Sleeping[size_t(place)] = false;
    --SleepCnt;
    if (SleepHuman == &sleeper) SleepHuman = nullptr;
}
