/*
 * Turns the stop flag into lamps and a stop line: green while it is false, else two seconds of
 * orange and then red. The line's colliders are enabled unless the signal is green, and the cars'
 * sensor finds them by an overlap query.
 */
#include "vehicles/traffic/USR_TrafficLight.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"

namespace {

constexpr float kOrange = 2; // seconds

void Switch(const USR_TrafficLight::Lamps& lamps, bool on) {
    for (const Ref<Object>& lamp : lamps) lamp->SetActive(on);
}

} // namespace

void USR_TrafficLight::Created() {
    for (BoxCollider* line : object->GetAll<BoxCollider>()) m_Colliders.emplace_back(line);
}

void USR_TrafficLight::Frame() {
    timeElapsed = stop ? timeElapsed + Game::Instance().time.Delta : 0;
    Show(!stop ? State::Green : timeElapsed < kOrange ? State::Orange : State::Red);
}

void USR_TrafficLight::Show(State state) {
    // state_ begins as Dark, which Frame never asks for, so the first call always sets the lamps.
    if (std::exchange(state_, state) == state) return;
    Switch(greenLights, state == State::Green);
    Switch(orangeLights, state == State::Orange);
    Switch(redLights, state == State::Red);
    for (const Ref<BoxCollider>& line : m_Colliders) line->SetEnabled(state != State::Green);
    if (state == State::Orange) return; // walkers go on waiting
    Switch(greenLightsWalk, state == State::Red);
    Switch(redLightsWalk, state == State::Green);
}
