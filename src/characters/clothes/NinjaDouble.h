// Ninjas make a double of themselves with a button, and let it vanish with the next press.
#pragma once

#include "engine/objects/Object.h"

// Does whatever the player does, until somebody else is played, the player drives, rides or sleeps,
// or one of the two has fallen.
class NinjaDouble : public ComponentOf<NinjaDouble> {
public:
    Ref<Object> Original;

    void Vanish();
    void Frame() override;

private:
    void ComeAlong();
    void FlyAlong();
};

class NinjaArts : public ComponentOf<NinjaArts> {
public:
    void Started() override;

private:
    void MakeOrEndDouble();

    Ref<NinjaDouble> double_;
};
