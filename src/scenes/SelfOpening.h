// Opens a door for whoever comes near, and closes it behind them.
#pragma once

#include "engine/objects/Object.h"

class Opening;

class SelfOpening : public ComponentOf<SelfOpening> {
public:
    float Seconds = 0.5f;  // to open
    float Patience = 0.8f; // stays open so long after the last one has left

    void TriggerStay(Collider& other) override;
    void Frame() override;

private:
    float share_ = 0;
    double lastVisit_ = -10;
    bool isOpening_ = false;
};

// To all doors below the object. Gates stand open.
void OpenDoorsByThemselves(Object& town);
