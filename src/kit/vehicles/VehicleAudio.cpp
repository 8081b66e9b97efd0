#include "kit/vehicles/VehicleAudio.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "engine/objects/World.h"
#include "engine/physics/Wheel.h"
#include "kit/characters/SoftGround.h"
#include "kit/vehicles/VehicleController.h"

namespace {

float Slip(const VehicleController& car) {
    float most = 0;
    for (const auto* axle : {&car.FrontWheels, &car.BackWheels})
        for (const Ref<Wheel>& wheel : *axle)
            if (wheel && wheel->Hit().collider)
                most = std::max(most, std::abs(wheel->Hit().sidewaysSlip));
    return std::abs(car.Speed()) > 2 || most > 1 ? most : 0;
}

bool IsOnGround(const VehicleController& car) {
    return !car.BackWheels.empty() && car.BackWheels[0] && car.BackWheels[0]->Hit().collider;
}

} // namespace

void VehicleAudio::Enabled() {
    land_ = Game::Instance().world.FindFirst<SoftGround>();
    for (const Ref<AudioSource>& source : {Engine, Tyres, Road})
        if (source) source->Play();
}

void VehicleAudio::Disabled() {
    for (const Ref<AudioSource>& source : {Engine, Tyres, Road})
        if (source) source->Stop();
}

void VehicleAudio::Frame() {
    const auto* car = object->Get<VehicleController>();
    if (!car || !Engine || !Tyres || !Road) return;
    const float seconds = Game::Instance().time.Delta;
    const float revs = 0.7f + 1.1f * car->Revs() + 0.15f * std::abs(car->throttle);
    Engine->Pitch = Blend(Engine->Pitch, revs, Covered(seconds, 0.12f));
    Engine->Volume = Blend(0.35f, 0.6f, std::abs(car->throttle));
    Tyres->Volume =
        Blend(Tyres->Volume, Ramp(0.2f, 0.6f, Slip(*car)) * 0.5f, Covered(seconds, 0.08f));
    Roll(*car);
}

void VehicleAudio::Roll(const VehicleController& car) {
    const float speed = std::abs(car.Speed());
    Road->Volume = IsOnGround(car) ? Ramp(1, 16, speed) * 0.35f : 0;
    if (Road->Volume == 0) return;
    Road->Pitch = 0.8f + 0.02f * speed;
    const bool isSoft = land_ && land_->IsAt(object->Position());
    const char* clip = isSoft ? "RoadSoft" : "RoadHard";
    if (Road->Clip == clip) return;
    Road->Clip = clip;
    Road->Play();
}
