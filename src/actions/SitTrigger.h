// Ground from which the player can take a seat.
#pragma once

#include "engine/objects/Object.h"

class SitObject;

class SitTrigger : public ComponentOf<SitTrigger> {
public:
    Ref<SitObject> Sitobj; // none: on the same object
    bool SitEventInstant = false;

    void Created() override;
    void TriggerEnter(Collider& other) override { TriggerStay(other); }
    void TriggerStay(Collider& other) override; // a place may become free meanwhile
    void TriggerExit(Collider& other) override;
};
