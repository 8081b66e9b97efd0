// Around those who can be played: people who see the player come into it look up. One such sphere
// does the work of one around everybody.
#pragma once

#include "engine/objects/Object.h"

class CharacterAI_SubTrigger : public ComponentOf<CharacterAI_SubTrigger> {
public:
    static void AddTo(Object& character);

    void TriggerEnter(Collider& other) override;
};
