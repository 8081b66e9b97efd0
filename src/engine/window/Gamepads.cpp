/*
 * Keeps the plugged-in controllers open and merges them into one reading, so that whichever pad is
 * pushed furthest counts. Open and Close follow SDL's device events, and the destructor closes
 * what is left.
 */
#include "engine/window/Gamepads.h"

#include "engine/input/Input.h"

#include <SDL_gamecontroller.h>

namespace {

float Axis(SDL_GameController* pad, SDL_GameControllerAxis axis) {
    return float(SDL_GameControllerGetAxis(pad, axis)) / 32767;
}

Vec2 Stick(SDL_GameController* pad, SDL_GameControllerAxis x, SDL_GameControllerAxis y) {
    // SDL's y grows downwards; here up is positive.
    return Steady({Axis(pad, x), -Axis(pad, y)});
}

float Trigger(SDL_GameController* pad, SDL_GameControllerAxis axis) {
    return Steady(Axis(pad, axis));
}

Vec2 Further(Vec2 a, Vec2 b) { return Length(a) > Length(b) ? a : b; }

} // namespace

Gamepads::~Gamepads() {
    for (const auto& [id, pad] : pads_) SDL_GameControllerClose(pad);
}

// SDL announces a new pad by its device index but a removed one by its instance id, so the map is
// keyed by the latter, which Close is given.
void Gamepads::Open(int device) {
    SDL_GameController* const pad = SDL_GameControllerOpen(device);
    if (pad) pads_[SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(pad))] = pad;
}

void Gamepads::Close(int id) {
    const auto pad = pads_.find(id);
    if (pad == pads_.end()) return;
    SDL_GameControllerClose(pad->second);
    pads_.erase(pad);
}

Gamepads::Sticks Gamepads::Read() const {
    Sticks all;
    for (const auto& [id, pad] : pads_) {
        all.left =
            Further(all.left, Stick(pad, SDL_CONTROLLER_AXIS_LEFTX, SDL_CONTROLLER_AXIS_LEFTY));
        all.right =
            Further(all.right, Stick(pad, SDL_CONTROLLER_AXIS_RIGHTX, SDL_CONTROLLER_AXIS_RIGHTY));
        // Triggers are compared one by one, so the two may come from different pads, while a
        // stick's x and y stay together.
        all.leftTrigger = std::max(all.leftTrigger, Trigger(pad, SDL_CONTROLLER_AXIS_TRIGGERLEFT));
        all.rightTrigger =
            std::max(all.rightTrigger, Trigger(pad, SDL_CONTROLLER_AXIS_TRIGGERRIGHT));
    }
    return all;
}
