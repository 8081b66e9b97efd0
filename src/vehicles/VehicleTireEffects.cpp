#include "vehicles/VehicleTireEffects.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/Lamps.h"
#include "vehicles/fleet/CarManager.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr std::pair<std::string_view, const char*> kSirens[] = {
    {"KyukyuSya", "SirenAmbulance"}, {"Syoubou", "SirenFire"}, {"", "SirenPolice"}};

const char* SirenOf(const Object& car) {
    for (const auto& [word, clip] : kSirens)
        if (car.name.find(word) != std::string::npos) return clip;
    return "";
}

} // namespace

VehicleTireEffects& VehicleTireEffects::AddTo(Object& car) {
    return car.Add<VehicleTireEffects>([&](VehicleTireEffects& lamps) {
        lamps.BrakeLamp = car.Below("BrakeLamp");
        lamps.TailLamp = car.Below("TailLamp");
        lamps.HeadLamp = car.Below("HeadLamp");
        if (lamps.HeadLamp) AddBeam(*lamps.HeadLamp, {0, 0.7f, 1.6f}, 70);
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
    if (const bool isNight = IsNight(); std::exchange(isNight_, isNight) != isNight)
        HeadLampONOFF(Siren || (isNight && isDriven_));
    const auto* controller = object->Get<VehicleController>();
    const bool runs = controller && controller->IsEnabled();
    ShowBrakes(runs && (controller->brake != 0 || controller->throttle < 0));
    if (Siren) FlashSiren();
}

void VehicleTireEffects::ShowBrakes(bool brakes) {
    if (brakes == std::exchange(brakes_, brakes)) return;
    SwitchLamp(BrakeLamp, brakes);
    SwitchLamp(TailLamp, brakes ? !TailLampOffWhenBrake : isDriven_);
}

void VehicleTireEffects::FlashSiren() {
    SirenCnt += Game::Instance().time.Delta;
    if (SirenCnt <= SirenWait || SirenLamp.empty()) return;
    SirenCnt = 0;
    SirenAnime = (SirenAnime + 1) % SirenLamp.size();
    for (size_t i = 0; i < SirenLamp.size(); ++i) SwitchLamp(SirenLamp[i], i == SirenAnime);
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
    for (const Ref<Object>& lamp : SirenLamp) SwitchLamp(lamp, false);
    if (!IsNight()) HeadLampONOFF(false);
}

void VehicleTireEffects::HeadLampONOFF(bool on) { SwitchLamp(HeadLamp, on); }

void VehicleTireEffects::TailLampONOFF(bool on) {
    isDriven_ = on;
    SwitchLamp(TailLamp, on);
    if (!on) ShowBrakes(false);
}

void VehicleTireEffects::Disabled() {
    SirenOFF();
    for (const Ref<Object>& lamp : {BrakeLamp, TailLamp, HeadLamp}) SwitchLamp(lamp, false);
    brakes_ = false;
}

void VehicleTireEffects::Destroyed() {
    auto* cars = CarManager::Instance();
    if (cars && cars->SpotLight && cars->SpotLight->IsBelow(*object)) cars->HangSpotLight(nullptr);
}
