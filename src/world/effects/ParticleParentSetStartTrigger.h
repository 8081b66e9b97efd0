// A shower: water falls from the object while the player stands in its trigger.
#pragma once

#include "core/places/PlayerTrigger.h"
#include "world/effects/ParticleManager.h"

class GenericAnime;

class ParticleParentSetStartTrigger
    : public ComponentOf<ParticleParentSetStartTrigger, PlayerTrigger> {
public:
    Ref<Object> ParticleObj; // none: the one that all showers share
    ParticleManager::Ptype pType = ParticleManager::Ptype::Shower;

    void Entered(Object& player) override;
    void Left(Object& player) override;
    void Destroyed() override;

private:
    bool HasWater() const; // another shower may have taken it
    void EndRinsing();

    Ref<GenericAnime> guest_;
};
