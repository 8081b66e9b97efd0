// Of a foe who takes many blows: each one shows how much life is left, and a word from whoever has
// lost half of it, and more.
#pragma once

#include "engine/objects/Object.h"

class Groans : public ComponentOf<Groans> {
public:
    const char* Kind = "foe.person"; // key of its name, and the beginning of those of its words

    void Created() override;

private:
    void TookDamage(float amount, Vec3 position, Vec3 force, Object* attacker);

    Ref<Object> mouth_; // of who has no head to speak of
};
