// Mists that change how large people are. The player passes through them unchanged.
#pragma once

#include "engine/objects/Object.h"

class SmallTrigger : public ComponentOf<SmallTrigger> {
public:
    void TriggerEnter(Collider& other) override;
};

class BigFaceTrigger : public ComponentOf<BigFaceTrigger> {
public:
    void TriggerEnter(Collider& other) override;

private:
    std::vector<Ref<Object>> instanceIDs_; // each head grows once in the same mist
};
