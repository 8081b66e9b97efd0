/*
 * Plays the engine while it is switched on, bends its pitch and volume to the controller's revs
 * and throttle, and switches the vehicle's Tyres on and off with itself.
 */
#include "kit/vehicles/VehicleAudio.h"

#include "engine/Game.h"
#include "engine/audio/AudioSource.h"
#include "kit/vehicles/Tyres.h"
#include "kit/vehicles/VehicleController.h"

void VehicleAudio::Enabled() {
    Engine->Play();
    if (auto* tyres = object->Get<Tyres>()) tyres->SetEnabled(true);
}

void VehicleAudio::Disabled() {
    if (Engine) Engine->Stop();
    if (auto* tyres = object->Get<Tyres>()) tyres->SetEnabled(false);
}

void VehicleAudio::Frame() {
    const auto* car = object->Get<VehicleController>();
    if (!car) return;
    // Half revs at full throttle aim at 0.7 + 0.55 + 0.15 = 1.4, backwards as well as forwards.
    const float revs = 0.7f + 1.1f * car->Revs() + 0.15f * std::abs(car->throttle);
    Engine->Pitch = Blend(Engine->Pitch, revs, Covered(Game::Instance().time.Delta, 0.12f));
    Engine->Volume = Blend(0.55f, 1.f, std::abs(car->throttle));
}
