/*
 * Gives a vehicle its siren and lamps, or a horn if the model has no place for the siren's sound.
 * While the siren is on, Frame() counts the time and moves the lamps on a step, and ShowLamps()
 * turns that step into light.
 */
#include "vehicles/Siren.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "vehicles/Lamps.h"
#include "world/sound/SoundManager.h"

namespace {

constexpr std::pair<std::string_view, const char*> kSirens[] = {
    {"KyukyuSya", "SirenAmbulance"}, {"Syoubou", "SirenFire"}, {"", "SirenPolice"}};

const char* SoundOf(const Object& vehicle) {
    // The first word found in the vehicle's name decides, so the order of the table counts.
    for (const auto& [word, clip] : kSirens)
        if (vehicle.name.find(word) != std::string::npos) return clip;
    return "";
}

} // namespace

Siren& Siren::AddTo(Object& vehicle) {
    return vehicle.Add<Siren>([&](Siren& siren) {
        vehicle.ForEach([&](Object& part) {
            if (part.name.starts_with("SirenLamp")) siren.SirenLamp.emplace_back(part);
        });
        if (Object* horn = vehicle.Below("SirenSound"))
            siren.SirenSound = horn->Add<AudioSource>([&](AudioSource& sound) {
                sound.Clip = SoundOf(vehicle);
                sound.Loop = true;
                sound.Near = 8, sound.Far = 160;
                sound.Volume = 0.4f;
            });
    });
}

void Siren::SireONOFF() {
    if (!SirenSound) return SoundManager::PlaySe("car_horn1");
    isOn_ ? SirenOFF() : SirenON();
}

void Siren::SirenON() {
    if (!SirenSound || isOn_) return;
    isOn_ = true;
    // Several at once are each a little off.
    SirenSound->Pitch = 0.96f + 0.08f * std::fmod(std::abs(object->Position().x), 1.f);
    SirenSound->Play();
    SwitchLamp(HeadLamp, true);
    SirenCnt = 0;
    ShowLamps();
}

void Siren::SirenOFF() {
    if (!isOn_) return;
    isOn_ = false;
    SirenSound->Stop();
    for (const Ref<Object>& lamp : SirenLamp) SwitchLamp(lamp, false);
    // At night the head lamp stays on, as the driver still needs it.
    if (!IsNight()) SwitchLamp(HeadLamp, false);
}

void Siren::Frame() {
    if (!isOn_) return;
    SirenCnt += Game::Instance().time.Delta;
    if (SirenCnt <= SirenWait) return;
    SirenCnt = 0;
    // In turn, three lamps go 0, 1, 2, 0. Together there are two steps, lit and dark. At least 1,
    // as a siren without lamps would otherwise divide by zero.
    SirenAnime = (SirenAnime + 1) % std::max<size_t>(isInTurn ? SirenLamp.size() : 2, 1);
    ShowLamps();
}

void Siren::ShowLamps() {
    for (size_t i = 0; i < SirenLamp.size(); ++i)
        SwitchLamp(SirenLamp[i], SirenAnime == (isInTurn ? i : 0));
}
