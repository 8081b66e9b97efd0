/*
 * Lights the brake lamp from what BikeControl reports in each frame, and switches the headlight
 * when day and night change.
 */
#include "vehicles/bikes/BikeLamps.h"

#include "vehicles/Lamps.h"
#include "vehicles/Siren.h"
#include "vehicles/bikes/BikeControl.h"

void BikeLamps::AddTo(Object& bike) {
    bike.Add<BikeLamps>([&](BikeLamps& lamps) {
        lamps.brakeLightMesh = bike.Below("brakeLightMesh");
        lamps.headLightMesh = bike.Below("headLightMesh");
        if (lamps.headLightMesh) AddBeam(*lamps.headLightMesh, {0, 0, 0.1f}, 60);
        Siren::AddTo(bike).isInTurn = false;
    });
}

void BikeLamps::HeadLampONOFF(bool on) { SwitchLamp(headLightMesh, on); }

void BikeLamps::Frame() {
    const auto* bike = object->Get<BikeControl>();
    // Only the change touches the headlight, so what others set through HeadLampONOFF lasts until
    // the next dusk or dawn.
    if (const bool isNight = IsNight(); std::exchange(isNight_, isNight) != isNight)
        HeadLampONOFF(isNight && bike->activeControl);
    SwitchLamp(brakeLightMesh, bike->activeControl && (bike->IsPulledBack() || bike->speed < 1));
}
