/*
 * Keeps a car's lamps in step with night, driver, brakes and siren. Frame() compares night and
 * brakes with what it saw last and switches lamps on a change, while SetDriven() does so when
 * somebody gets in or out. The head lamp is shared with the Siren that AddTo() also adds, and
 * later methods count on that Siren being there.
 */
#include "vehicles/VehicleTireEffects.h"

#include "kit/vehicles/VehicleController.h"
#include "vehicles/Lamps.h"
#include "vehicles/Siren.h"
#include "vehicles/fleet/CarManager.h"

VehicleTireEffects& VehicleTireEffects::AddTo(Object& car) {
    return car.Add<VehicleTireEffects>([&](VehicleTireEffects& lamps) {
        lamps.BrakeLamp = car.Below("BrakeLamp");
        lamps.TailLamp = car.Below("TailLamp");
        lamps.HeadLamp = car.Below("HeadLamp");
        if (lamps.HeadLamp) AddBeam(*lamps.HeadLamp, {0, 0.7f, 1.6f}, 70);
        Siren::AddTo(car).HeadLamp = lamps.HeadLamp;
    });
}

void VehicleTireEffects::Frame() {
    // Only nightfall and daybreak get here; at daybreak a running siren keeps the head lamp lit.
    if (const bool isNight = IsNight(); std::exchange(isNight_, isNight) != isNight)
        HeadLampONOFF(object->Get<Siren>()->IsOn() || (isNight && isDriven_));
    const auto* controller = object->Get<VehicleController>();
    const bool runs = controller && controller->IsEnabled();
    ShowBrakes(runs && (controller->brake != 0 || controller->throttle < 0));
}

void VehicleTireEffects::ShowBrakes(bool brakes) {
    if (brakes == std::exchange(brakes_, brakes)) return;
    SwitchLamp(BrakeLamp, brakes);
    // With TailLampOffWhenBrake the brake lamp takes the tail lamp's place; afterwards the tail
    // lamp shines again only if somebody drives.
    SwitchLamp(TailLamp, brakes ? !TailLampOffWhenBrake : isDriven_);
}

void VehicleTireEffects::HeadLampONOFF(bool on) { SwitchLamp(HeadLamp, on); }

void VehicleTireEffects::SetDriven(bool on) {
    if (!on) object->Get<Siren>()->SirenOFF();
    if (on || !IsNight()) HeadLampONOFF(IsNight()); // a parked one keeps its light
    isDriven_ = on;
    SwitchLamp(TailLamp, on);
    // Comes after isDriven_ is set, or letting go of the brakes would light the tail lamp again.
    if (!on) ShowBrakes(false);
}

void VehicleTireEffects::Disabled() {
    for (const Ref<Object>& lamp : {BrakeLamp, TailLamp, HeadLamp}) SwitchLamp(lamp, false);
    brakes_ = false;
}

void VehicleTireEffects::Destroyed() {
    auto* cars = CarManager::Instance();
    if (cars && cars->SpotLight && cars->SpotLight->IsBelow(*object)) cars->HangSpotLight(nullptr);
}
