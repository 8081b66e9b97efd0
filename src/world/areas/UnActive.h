// Ways for an object to switch itself off. None of them switches it on again.
#pragma once

#include "engine/objects/Object.h"

// A while after each time that it was switched on.
class UnActive : public ComponentOf<UnActive> {
public:
    float second = 5;
    bool DestroyON = false;

    void Enabled() override { After(second, &UnActive::UnActiveInvoke); }
    void Disabled() override { Cancel(&UnActive::UnActiveInvoke); }

private:
    void UnActiveInvoke();
};

// When the player is far away.
class DistanceCheckUnvisible : public ComponentOf<DistanceCheckUnvisible> {
public:
    float dis = 500; // squared

    void Frame() override;
};

// In its first frame, when all its parts have started.
class CharacterUnActiveOnStart : public ComponentOf<CharacterUnActiveOnStart> {
public:
    void Frame() override;
};
