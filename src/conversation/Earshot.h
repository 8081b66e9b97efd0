// Around those who can be played: tells whoever comes near the player. One such sphere does the
// work of one around everybody.
#pragma once

#include "engine/objects/Object.h"

class Earshot : public ComponentOf<Earshot> {
public:
    static void AddTo(Object& character);

    void TriggerEnter(Collider& other) override;
    void TriggerExit(Collider& other) override;
};
