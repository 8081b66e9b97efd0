#include "vehicles/VehicleTireEffects.h"

#include "core/SystemManager.h"
#include "core/clock/TownClock.h"
#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Light.h"
#include "engine/render/MeshRenderer.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/fleet/CarManager.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr std::pair<std::string_view, const char*> kSirens[] = {
    {"KyukyuSya", "SirenAmbulance"}, {"Syoubou", "SirenFire"}, {"", "SirenPolice"}};

void Switch(const Ref<Object>& lamp, bool on) {
    if (lamp && lamp->IsOwnActive() != on) lamp->SetActive(on);
}

const char* SirenOf(const Object& car) {
    for (const auto& [word, clip] : kSirens)
        if (car.name.find(word) != std::string::npos) return clip;
    return "";
}

void AddBeam(Object& lamp) {
    lamp.AddChild("Beam", {0, 0.7f, 1.6f}, {8, 0, 0}).Add<Light>([](Light& beam) {
        beam.Shines = Light::Kind::Spot;
        beam.Tint = 0xfff0c8;
        beam.Strength = 30;
        beam.Reach = 22;
        beam.Angle = 70;
        beam.CastsShadow = false;
    });
}

} // namespace

VehicleTireEffects& VehicleTireEffects::AddTo(Object& car) {
    return car.Add<VehicleTireEffects>([&](VehicleTireEffects& lamps) {
        lamps.BrakeLamp = car.Below("BrakeLamp");
        lamps.TailLamp = car.Below("TailLamp");
        lamps.HeadLamp = car.Below("HeadLamp");
        if (lamps.HeadLamp) AddBeam(*lamps.HeadLamp);
        for (int i = 0;; ++i) {
            Object* lamp = car.Below("SirenLamp[" + std::to_string(i) + "]");
            if (!lamp) break;
            lamps.SirenLamp.emplace_back(lamp);
        }
        if (Object* horn = car.Below("SirenSound"))
            lamps.SirenSound = horn->Add<AudioSource>([&](AudioSource& siren) {
                siren.Clip = SirenOf(car);
                siren.Loop = true;
                siren.Near = 8, siren.Far = 120;
            });
    });
}

void VehicleTireEffects::Frame() {
    const auto* controller = object->Get<VehicleController>();
    if (!controller || !controller->IsEnabled()) return;
    ShowBrakes(controller->brake != 0 || controller->throttle < 0);
    if (Siren) FlashSiren();
}

void VehicleTireEffects::ShowBrakes(bool brakes) {
    if (brakes == std::exchange(brakes_, brakes)) return;
    Switch(BrakeLamp, brakes);
    Switch(TailLamp, brakes ? !TailLampOffWhenBrake : isDriven_);
}

void VehicleTireEffects::FlashSiren() {
    SirenCnt += Game::Instance().time.Delta;
    if (SirenCnt <= SirenWait || SirenLamp.empty()) return;
    SirenCnt = 0;
    SirenAnime = (SirenAnime + 1) % SirenLamp.size();
    for (size_t i = 0; i < SirenLamp.size(); ++i) Switch(SirenLamp[i], i == SirenAnime);
}

void VehicleTireEffects::SireONOFF() {
    if (!SirenSound) return SoundManager::PlaySe("car_horn1");
    if (Siren) return SirenOFF();
    Siren = true;
    SirenSound->Play();
    HeadLampONOFF(true);
}

void VehicleTireEffects::SirenOFF() {
    if (!SirenSound) return;
    Siren = false;
    SirenSound->Stop();
    for (const Ref<Object>& lamp : SirenLamp) Switch(lamp, false);
    const auto* town = SystemManager::Instance();
    if (!town || !town->clock->isNight()) HeadLampONOFF(false);
}

void VehicleTireEffects::HeadLampONOFF(bool on) { Switch(HeadLamp, on); }

void VehicleTireEffects::TailLampONOFF(bool on) {
    isDriven_ = on;
    Switch(TailLamp, on);
    if (!on) ShowBrakes(false);
}

void VehicleTireEffects::Disabled() {
    SirenOFF();
    for (const Ref<Object>& lamp : {BrakeLamp, TailLamp, HeadLamp}) Switch(lamp, false);
    brakes_ = false;
}

void VehicleTireEffects::Destroyed() {
    auto* cars = CarManager::Instance();
    if (cars && cars->SpotLight && cars->SpotLight->IsBelow(*object)) cars->HangSpotLight(nullptr);
}
