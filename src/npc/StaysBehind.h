// "Characters you leave go on by themselves", off: whom the player leaves stands there until that
// is on again, or until they are played.
#pragma once

#include "engine/objects/Object.h"

class StaysBehind : public ComponentOf<StaysBehind> {
public:
    static void Begin(Object& left); // if the player has chosen so
    static void End(Object& played);
    static bool Does(const Object& who);

    void Started() override { Every(kLooks, kLooks, &StaysBehind::Look); }

private:
    static constexpr float kLooks = 1; // second
    void Look();
};
