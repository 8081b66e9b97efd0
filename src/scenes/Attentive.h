// Looks at whoever comes near.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

class Attentive : public ComponentOf<Attentive> {
public:
    void Started() override { Notice(); }

private:
    void Notice();
    CharacterStatus* SomebodyNear() const;
};
