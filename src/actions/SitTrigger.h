// Ground from which the player can take a seat.
#pragma once

#include "core/places/PlayerTrigger.h"

class SitObject;

class SitTrigger : public ComponentOf<SitTrigger, PlayerTrigger> {
public:
    Ref<SitObject> Sitobj; // none: on the same object
    bool SitEventInstant = false;

    void Created() override;
    void Stays(Object& player) override; // a place may become free meanwhile
    void Left(Object& player) override;
};
