// A size that something has given to somebody lasts until the opposite change, or the next morning;
// that of a giant only until they are wanted indoors.
#pragma once

#include "engine/objects/Object.h"

class WearsOff : public ComponentOf<WearsOff> {
public:
    static const std::vector<NamedCall> kCalls;
    static void Begin(Object& who);

    void Started() override { Every(kLooks, kLooks, &WearsOff::Look); }

private:
    static constexpr float kLooks = 5; // seconds
    void Look() { EndIfOver(false); }
    void ClockJumped() { EndIfOver(true); }
    void EndIfOver(bool isJump);

    double until_ = 0; // second of the town's time
};
