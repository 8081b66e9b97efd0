// On a trigger volume: the air turns black, or clear again, for the player who walks or drives in.
#pragma once

#include "engine/objects/Object.h"

class Daylight;

class FogTrigger : public ComponentOf<FogTrigger> {
public:
    Ref<Daylight> m_light;
    bool FogON = true;

    void Created() override { SetEnabled(false); }
    void TriggerStay(Collider& other) override;
    void Frame() override; // only while its fog lasts
};
