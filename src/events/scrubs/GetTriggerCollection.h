// Something that a mission gathers: the player takes it by touching it.
#pragma once

#include "core/places/PlayerTrigger.h"

class GetTriggerCollection : public ComponentOf<GetTriggerCollection, PlayerTrigger> {
public:
    void Created() override;
    void Entered(Object& player) override;
};
