#include "kit/vehicles/VehicleInput.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/vehicles/VehicleController.h"

namespace {

// A key is pulled at once, a steering wheel is not: shares of the way a second. Somebody who has
// never driven presses too long, and would swerve from side to side with faster ones.
constexpr float kTurnsIn = 2, kTurnsBack = 6;

} // namespace

void VehicleInput::Frame() {
    auto* car = object->Get<VehicleController>();
    if (!car || !car->IsEnabled()) return;
    const Game& game = Game::Instance();
    const float wanted = game.input.Axis("Steer");
    const bool isBack = std::abs(wanted) < std::abs(car->steer) || wanted * car->steer < 0;
    car->steer = Approach(car->steer, wanted, (isBack ? kTurnsBack : kTurnsIn) * game.time.Delta);
    car->throttle = game.input.Axis("Gas") - game.input.Axis("Brake");
    car->handbrake = game.input.IsDown("Handbrake");
}

void VehicleInput::Disabled() {
    auto* car = object->Get<VehicleController>();
    if (!car) return;
    car->steer = car->throttle = car->brake = 0;
    car->handbrake = false;
}
