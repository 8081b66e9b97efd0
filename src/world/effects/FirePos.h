// Where a fire burns. Its flames are as high as the object's scale, in metres.
#pragma once

#include "world/effects/ParticleManager.h"

class FirePos : public ComponentOf<FirePos> {
public:
    bool AutoMake = false;
    bool ScaleHierarchy = false; // all of the effect is scaled, also by the parents
    bool Smoke = false;          // steam in its place
    ParticleManager::Ptype ptype = ParticleManager::Ptype::Fire;

    Object* Make(); // a new effect, playing; none where the scene has no effects

    void Started() override;
};
