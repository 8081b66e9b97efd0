// Shows that a figure is in the air, and that it lands.
#pragma once

#include "engine/objects/Object.h"

class Animator;

class Leaping : public ComponentOf<Leaping> {
public:
    void Started() override;
    void Frame() override;

private:
    void Show(const char* state, float fade, float start = 0);
    void Land();
    void StandUp();

    Ref<Animator> animator_;
    float airTime_ = 0;
};
