/*
 * Passes the player's input to the CharacterController on the same object. Each step hands over
 * the stick with the direction of the view, and each frame turns button changes into presses and
 * releases of abilities. Both rest while gameplay input is forbidden, and the stick also rests
 * while the controller walks to a target. The controller keeps the last stick it was given, so it
 * has to be set to zero whenever this stops.
 */
#include "kit/characters/ControllerHandler.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Events.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

#include <set>

namespace {

constexpr float kDoublePress = 0.35f, kPatience = 0.15f; // seconds

// Several abilities may share one.
std::set<std::string> ButtonsOf(const CharacterController& controller) {
    // A set, so that a shared button is pressed once a frame and not once for each ability.
    std::set<std::string> buttons;
    for (const Ref<Ability>& ability : controller.m_Abilities)
        if (ability && !ability->m_InputName.empty()) buttons.insert(ability->m_InputName);
    return buttons;
}

// A view that makes way for a wall must not lead whoever goes straight on astray.
Quat StraightOn(const Object& player) {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera) return player.Rotation();
    const auto* view = camera->object->Get<CameraController>();
    return view && view->IsRunning() ? view->Look() : camera->object->Rotation();
}

} // namespace

void ControllerHandler::Created() {
    EventHub::Register(*object, events::OnAllowGameplayInput, *this,
                       &ControllerHandler::AllowInput);
}

void ControllerHandler::AllowInput(bool allow) {
    allowsInput_ = allow;
    if (!allow) LetGo();
}

// The look is passed back unchanged, so only the stick is cleared.
void ControllerHandler::LetGo() {
    if (auto* controller = object->Get<CharacterController>())
        controller->Move(0, 0, controller->m_LookRotation);
}

bool ControllerHandler::Holds(std::string_view button) const {
    return IsRunning() && allowsInput_ && Game::Instance().input.IsDown(button);
}

void ControllerHandler::Disabled() {
    LetGo();
    // Frame no longer runs now, so a button still held would never be released.
    if (auto* controller = object->Get<CharacterController>())
        for (const std::string& button : ButtonsOf(*controller))
            controller->ReleaseAbilityButton(button);
}

void ControllerHandler::Step() {
    auto* controller = object->Get<CharacterController>();
    if (!controller || !allowsInput_ || controller->IsMovingToTarget()) return;
    const Input& input = Game::Instance().input;
    controller->Move(input.Axis("Horizontal"), input.Axis("Vertical"), StraightOn(*object));
}

void ControllerHandler::Frame() {
    auto* controller = object->Get<CharacterController>();
    if (controller && allowsInput_) FollowButtons(*controller);
}

void ControllerHandler::FollowButtons(CharacterController& controller) {
    const Game& game = Game::Instance();
    for (const std::string& button : ButtonsOf(controller)) {
        // It may have gone up while nobody followed it.
        if (!game.input.IsDown(button)) controller.ReleaseAbilityButton(button);
        const double now = game.time.RealNow;
        Press& press = presses_[button];
        if (game.input.WasPressed(button)) {
            // The time starts at -1, so a first press at 0 or later is at least a second away and
            // counts as single.
            const bool isDouble = now - press.at < kDoublePress;
            // A double press that no ability takes is tried again as a plain one.
            const bool isTaken = (isDouble && controller.PressAbilityButton(button, true)) ||
                                 controller.PressAbilityButton(button);
            press = {now, !isTaken};
        } else if (press.isOpen) { // a little too early, as before landing
            // Tried again each frame until it is taken or 0.15 s have passed, even if the button
            // is up by then. Refused at 10.00, it can still be taken at 10.10, but not at 10.20.
            press.isOpen = now - press.at < kPatience && !controller.PressAbilityButton(button);
        }
    }
}
