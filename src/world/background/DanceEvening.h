// A dance floor in the open: while its evening lasts there is music, and whoever comes by dances.
#pragma once

#include "engine/objects/Object.h"

class DanceTrigger;
class PlaceMusic;

class DanceEvening : public ComponentOf<DanceEvening> {
public:
    double From = 0, Until = 0; // seconds of the day

    void Created() override;

private:
    void KeepGoing();

    Ref<PlaceMusic> music_;
    Ref<DanceTrigger> floor_;
    int rest_ = 0; // seconds until the floor is free again
};
