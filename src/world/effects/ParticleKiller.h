// Ends an effect that has played out; one that is from a pool returns there.
#pragma once

#include "engine/objects/Object.h"

class ParticleSystem;

class ParticleKiller : public ComponentOf<ParticleKiller> {
public:
    Ref<ParticleSystem> ps;

    void Started() override;
    void Frame() override;
    // With whoever wears it: it would begin anew when they are seen again.
    void Disabled() override { After(0.1f, &ParticleKiller::End); }

private:
    void End();
};
