// What one hears of a car: its engine, and its tyres as they roll and as they slide.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;
class SoftGround;
class VehicleController;

class VehicleAudio : public ComponentOf<VehicleAudio> {
public:
    Ref<AudioSource> Engine, Tyres, Road;

    void Enabled() override;
    void Disabled() override;
    void Frame() override;

private:
    void Roll(const VehicleController& car);

    Ref<SoftGround> land_;
};
