// The light of a charm: it rises through somebody and into the sky.
#pragma once

#include "engine/objects/Object.h"

class EffectAnime : public ComponentOf<EffectAnime> {
public:
    float spd = 2; // metres a second
    int MaxY = 10; // where it ends

    void StartAnime(Object& trm);

    void Step() override;
};
