// Takes a pooled mark off whoever is switched off with it.
#pragma once

#include "engine/objects/Object.h"

class ParticleRemoverOnActiveFalse : public ComponentOf<ParticleRemoverOnActiveFalse> {
public:
    bool CanHide = false; // once for each time that it is shown

    void HideInvoke();

    void Enabled() override { CanHide = true; }
    void Disabled() override { After(0.1f, &ParticleRemoverOnActiveFalse::HideInvoke); }
};
