// The hands of a clock on a wall: they tell the town's time.
#pragma once

#include "engine/objects/Object.h"

class ClockHands : public ComponentOf<ClockHands> {
public:
    Ref<Object> Hour, Minute; // both point up at noon

    void Frame() override;

private:
    int shown_ = -1; // the minute of the day
};
