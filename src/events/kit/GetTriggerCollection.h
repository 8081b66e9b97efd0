// Something that a mission gathers: the player takes it by touching it.
#pragma once

#include "core/places/PlayerTrigger.h"

class Mission;

class GetTriggerCollection : public ComponentOf<GetTriggerCollection, PlayerTrigger> {
public:
    Ref<Mission> Of;

    void Created() override;
    void Entered(Object& player) override;
};
