// On a trigger volume: the air turns black, or clear again, for the player who walks or drives in.
#pragma once

#include "core/places/PlayerTrigger.h"

class Daylight;

class FogTrigger : public ComponentOf<FogTrigger, PlayerTrigger> {
public:
    Ref<Daylight> m_light;
    bool FogON = true;

    void Created() override { SetEnabled(false); }
    void Stays(Object& player) override;
    void Frame() override; // only while its fog lasts
};
