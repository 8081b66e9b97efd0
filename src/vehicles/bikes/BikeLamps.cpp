#include "vehicles/bikes/BikeLamps.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "vehicles/Lamps.h"
#include "vehicles/bikes/BikeControl.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kBlink = 0.2f; // seconds

} // namespace

void BikeLamps::AddTo(Object& bike) {
    bike.Add<BikeLamps>([&](BikeLamps& lamps) {
        lamps.brakeLightMesh = bike.Below("brakeLightMesh");
        lamps.headLightMesh = bike.Below("headLightMesh");
        if (lamps.headLightMesh) AddBeam(*lamps.headLightMesh, {0, 0, 0.1f}, 60);
        bike.ForEach([&](Object& part) {
            if (part.name.starts_with("SirenLamps[")) lamps.SirenLamps.emplace_back(part);
        });
        if (Object* horn = bike.Below("SirenSound"))
            lamps.SirenSound = horn->Add<AudioSource>([](AudioSource& siren) {
                siren.Clip = "SirenPolice";
                siren.Loop = true;
                siren.Near = 8, siren.Far = 120;
            });
    });
}

void BikeLamps::SireONOFF() {
    if (!SirenSound) return SoundManager::PlaySe("car_horn1");
    if (Siren) return SirenOFF();
    Siren = true;
    SirenSound->Play();
    Show(true);
}

void BikeLamps::SirenOFF() {
    if (!SirenSound) return;
    Siren = false;
    SirenSound->Stop();
    Show(false);
    if (!IsNight()) HeadLampONOFF(false);
}

void BikeLamps::HeadLampONOFF(bool on) { SwitchLamp(headLightMesh, on); }

void BikeLamps::Show(bool on) {
    isLit_ = on;
    SirenCnt = 0;
    for (const Ref<Object>& lamp : SirenLamps) SwitchLamp(lamp, on);
}

void BikeLamps::Frame() {
    const auto* bike = object->Get<BikeControl>();
    if (const bool isNight = IsNight(); std::exchange(isNight_, isNight) != isNight)
        HeadLampONOFF(isNight && bike->activeControl);
    SwitchLamp(brakeLightMesh, bike->activeControl && (bike->accel < 0 || bike->speed < 1));
    if (!Siren) return;
    SirenCnt += Game::Instance().time.Delta;
    if (SirenCnt > kBlink) Show(!isLit_);
}
