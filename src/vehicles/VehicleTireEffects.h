// The lamps of a car, and how one sits in it. Dark while the car is a wreck.
#pragma once

#include "engine/objects/Object.h"

class VehicleTireEffects : public ComponentOf<VehicleTireEffects> {
public:
    enum class SeatType { Compact, Sports, Keitora, Miniban, Sedan };

    SeatType seatType = SeatType::Compact;
    Ref<Object> BrakeLamp, TailLamp, HeadLamp;
    bool TailLampOffWhenBrake = true;

    static VehicleTireEffects& AddTo(Object& car); // with the lamps of the model

    void SetDriven(bool on);
    void HeadLampONOFF(bool on);

    void Frame() override;
    void Disabled() override;
    void Destroyed() override; // the town's spot light stays
    void Wrecked() { SetEnabled(false); }
    void Mended() { SetEnabled(true); }
    static inline const std::vector<NamedCall> kCalls = {{"Wrecked", &VehicleTireEffects::Wrecked},
                                                         {"Mended", &VehicleTireEffects::Mended}};

private:
    void ShowBrakes(bool brakes);

    bool brakes_ = false, isDriven_ = false, isNight_ = false;
};
