// The targets of the archery range: the first arrow that hits one wins a trophy.
#pragma once

#include "engine/objects/Object.h"

class Collider;

class KyudoMatoTrigger : public ComponentOf<KyudoMatoTrigger> {
public:
    void TriggerEnter(Collider& other) override;
};
