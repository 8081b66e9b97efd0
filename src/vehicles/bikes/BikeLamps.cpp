#include "vehicles/bikes/BikeLamps.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Light.h"
#include "vehicles/bikes/BikeControl.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr float kBlink = 0.2f; // seconds

void Switch(const Ref<Object>& lamp, bool on) {
    if (lamp && lamp->IsOwnActive() != on) lamp->SetActive(on);
}

void AddBeam(Object& lamp) {
    lamp.AddChild("Beam", {0, 0, 0.1f}, {8, 0, 0}).Add<Light>([](Light& beam) {
        beam.Shines = Light::Kind::Spot;
        beam.Tint = 0xfff0c8;
        beam.Strength = 30;
        beam.Reach = 22;
        beam.Angle = 60;
        beam.CastsShadow = false;
    });
}

} // namespace

void BikeLamps::AddTo(Object& bike) {
    bike.Add<BikeLamps>([&](BikeLamps& lamps) {
        lamps.brakeLightMesh = bike.Below("brakeLightMesh");
        lamps.headLightMesh = bike.Below("headLightMesh");
        if (lamps.headLightMesh) AddBeam(*lamps.headLightMesh);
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
    const auto* town = SystemManager::Instance();
    if (!town || !town->clock->isNight()) HeadLampONOFF(false);
}

void BikeLamps::HeadLampONOFF(bool on) { Switch(headLightMesh, on); }

void BikeLamps::Show(bool on) {
    isLit_ = on;
    SirenCnt = 0;
    for (const Ref<Object>& lamp : SirenLamps) Switch(lamp, on);
}

void BikeLamps::Frame() {
    const auto* bike = object->Get<BikeControl>();
    Switch(brakeLightMesh, bike->activeControl && (bike->accel < 0 || bike->speed < 1));
    if (!Siren) return;
    SirenCnt += Game::Instance().time.Delta;
    if (SirenCnt > kBlink) Show(!isLit_);
}
