// Something that a mission gathers: the player takes it by touching it.
#pragma once

#include "engine/objects/Object.h"

class GetTriggerCollection : public ComponentOf<GetTriggerCollection> {
public:
    void Created() override;
    void TriggerEnter(Collider& other) override;
};
