// The lamps and the siren of a car, and how one sits in it. Dark while the car is a wreck.
#pragma once

#include "engine/objects/Object.h"

class AudioSource;

class VehicleTireEffects : public ComponentOf<VehicleTireEffects> {
public:
    enum class SeatType { Compact, Sports, Keitora, Miniban, Sedan };

    SeatType seatType = SeatType::Compact;
    Ref<Object> BrakeLamp, TailLamp, HeadLamp;
    bool TailLampOffWhenBrake = true;
    std::vector<Ref<Object>> SirenLamp; // light up in turn
    Ref<AudioSource> SirenSound;        // none: it has a horn instead
    float SirenWait = 0.2f;             // seconds from one to the next
    bool Siren = false;

    static VehicleTireEffects& AddTo(Object& car); // with the lamps of the model

    void SireONOFF();
    void SirenOFF();
    void HeadLampONOFF(bool on);
    void TailLampONOFF(bool on);

    void Frame() override;
    void Disabled() override;
    void Destroyed() override; // the town's spot light stays
    void Wrecked() { SetEnabled(false); }
    void Mended() { SetEnabled(true); }
    static inline const std::vector<NamedCall> kCalls = {
        {"SireONOFF", &VehicleTireEffects::SireONOFF},
        {"Wrecked", &VehicleTireEffects::Wrecked},
        {"Mended", &VehicleTireEffects::Mended}};

private:
    void ShowBrakes(bool brakes);
    void FlashSiren();

    bool brakes_ = false, isDriven_ = false, isNight_ = false;
    float SirenCnt = 0;
    size_t SirenAnime = 0; // the one that is lit
};
