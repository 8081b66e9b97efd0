// What one hears of a car: its engine, and its tyres with it.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class VehicleAudio : public ComponentOf<VehicleAudio> {
public:
    Ref<AudioSource> Engine;

    void Enabled() override;
    void Disabled() override;
    void Frame() override;
};
