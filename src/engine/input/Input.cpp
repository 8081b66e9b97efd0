/*
 * Turns what controls do into named actions that the game asks for. Turn, Move and SetAxis take in
 * events between frames; Advance then settles for each action its value and whether it is down,
 * was pressed or was released, which stays so for the frame. Positions last until they change,
 * while movements add up and are used up by one Advance. LoadBindings says which controls drive
 * which action.
 */
#include "engine/input/Input.h"

#include "engine/Log.h"
#include "engine/Table.h"
#include "engine/input/ControlNames.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <utility>

namespace {

constexpr float kPressed = 0.5f; // from here on a trigger or stick counts as a button

template <class Map> float ValueIn(const Map& map, std::string_view name) {
    const auto found = map.find(name);
    return found == map.end() ? 0 : found->second;
}

} // namespace

const Input::Action& Input::Find(std::string_view name) const {
    // Unknown names share this one, so asking for an action never creates it.
    static const Action atRest;
    const auto found = actions_.find(name);
    return found == actions_.end() ? atRest : found->second;
}

float Input::Axis(std::string_view name) const { return Find(name).value; }

bool Input::IsDown(std::string_view button) const {
    const Action& action = Find(button);
    // SetAvailable leaves isDown as it is until the next Advance, so availability is tested here
    // as well.
    return action.isAvailable && action.isDown;
}

bool Input::WasPressed(std::string_view button) const { return Find(button).wasPressed; }
bool Input::WasReleased(std::string_view button) const { return Find(button).wasReleased; }

Input::Action& Input::Known(std::string_view name) {
    const auto found = actions_.find(name);
    return found == actions_.end() ? actions_[std::string(name)] : found->second;
}

bool Input::TakePress(std::string_view button) {
    // Who asks later in the same frame no longer sees the press, so one press does one thing.
    return std::exchange(Known(button).wasPressed, false);
}

void Input::SetAvailable(std::string_view name, bool on) {
    Action& action = Known(name);
    action.isAvailable = on;
    // isDown stays, so that the next Advance still reports the release.
    if (!on) action.value = 0, action.wasPressed = false;
}

void Input::MakeAllAvailable() {
    for (auto& [name, action] : actions_) action.isAvailable = true;
}

void Input::SetAxis(std::string_view axis, float value) {
    Action& action = Known(axis);
    action.set = value;
    Hold(action);
}

void Input::Press(std::string_view button) { SetAxis(button, 1); }
void Input::Release(std::string_view button) { SetAxis(button, 0); }

void Input::ReleaseAll() {
    positions_.clear();
    movements_.clear();
    // isPressed is kept: a press that came before this still counts in the next Advance.
    for (auto& [name, action] : actions_) action.set = 0, action.isHeld = false;
}

void Input::Turn(std::string_view control, float position) {
    positions_.insert_or_assign(std::string(control), position);
    // Several actions may be bound to the same control, so each is looked at again.
    for (auto& [name, action] : actions_) Hold(action);
}

void Input::Move(std::string_view control, float by) { movements_[std::string(control)] += by; }

void Input::Hold(Action& action) {
    const bool wasHeld = action.isHeld;
    action.isHeld = std::abs(Position(action)) > kPressed;
    // Only the step from rest to held is a press. Whoever holds a button while its action becomes
    // available gets isDown, but no press.
    action.isPressed |= action.isAvailable && action.isHeld && !wasHeld;
}

float Input::Position(const Action& action) const {
    // A value set directly goes before all bindings, until it is set to 0.
    if (action.set != 0) return action.set;
    float sum = 0;
    for (const Binding& binding : action.bindings)
        if (!binding.isRate) sum += ValueIn(positions_, binding.control) * binding.scale;
    // Opposite keys cancel out: 1 and -1 give 0. Two controls pushing the same way give no more
    // than 1.
    return std::clamp(sum, -1.0f, 1.0f);
}

float Input::Movement(const Action& action, float seconds) const {
    float sum = 0;
    for (const Binding& binding : action.bindings) {
        sum += ValueIn(movements_, binding.control) * binding.scale;
        // A position held over time acts like a movement: a stick at 0.5 with a scale of 120 adds
        // 1.2 in a frame of 0.02 s, whatever the frame rate.
        if (binding.isRate) sum += ValueIn(positions_, binding.control) * binding.scale * seconds;
    }
    return sum * action.sensitivity;
}

void Input::Advance(float realSeconds) {
    for (auto& [name, action] : actions_) {
        const bool wasDown = action.isDown;
        // The press is used up even if the action is not available, so that it does not turn up
        // later.
        action.wasPressed = std::exchange(action.isPressed, false) && action.isAvailable;
        // Who taps faster than the frames come is down for one of them.
        action.isDown = action.isAvailable && (action.isHeld || action.wasPressed);
        // A button let go and pressed again between two frames was down before and after. The new
        // press shows that there was a release, too.
        action.wasReleased = wasDown && (action.wasPressed || !action.isDown);
        const float movement = action.set == 0 ? Movement(action, realSeconds) : 0;
        action.value = action.isAvailable ? Position(action) + movement : 0;
    }
    // This waits until all actions are done, as several may read the same movement.
    movements_.clear();
}

void Input::SetSensitivity(std::string_view axis, float factor) {
    Known(axis).sensitivity = factor;
}

std::string Input::KeyFor(std::string_view button, bool onGamepad) const {
    // The first binding of the wanted kind wins, so the order of rows in the file decides which
    // key is shown.
    for (const Binding& binding : Find(button).bindings)
        if (IsOnGamepad(binding.control) == onGamepad)
            return std::string(ShortName(binding.control));
    return {};
}

void Input::LoadBindings(const std::filesystem::path& file) {
    std::ifstream in(file);
    if (!in) return LogError(file.string() + ": cannot be read, so no key does anything");
    const Table table(file.filename(), {std::istreambuf_iterator<char>(in), {}});
    // Old bindings go only once the file could be opened. The actions themselves stay, with their
    // sensitivity and availability.
    for (auto& [name, action] : actions_) action.bindings.clear();
    for (const Table::Row& row : table.Rows()) {
        const bool isControl = row.IsFilled("control") && row.Find("control", IsControl);
        std::string scale = row.Text("scale");
        // A scale of "120/s" becomes 120 with isRate set. An empty scale keeps the binding's
        // default.
        Binding binding{.control = row.Text("control"), .isRate = scale.ends_with("/s")};
        if (binding.isRate) scale.resize(scale.size() - 2);
        const auto factor = scale.empty() ? binding.scale : ReadNumber<float>(scale);
        if (!factor) row.Tell("scale", "is no number");
        if (!row.IsFilled("name") || !isControl) continue;
        // A scale that cannot be read is reported, but the row still counts, with the default
        // scale.
        binding.scale = factor.value_or(binding.scale);
        Known(row.Text("name")).bindings.push_back(binding);
    }
}

float Steady(float trigger) {
    constexpr float rest = 0.05f, end = 0.95f;
    // Stretches what lies between rest and end over 0 to 1: 0.23 becomes 0.2, and 0.95 or more
    // becomes 1.
    return std::clamp((trigger - rest) / (end - rest), 0.0f, 1.0f);
}

Vec2 Steady(Vec2 stick) {
    constexpr float middle = 0.2f, rim = 0.95f;
    const float way = Length(stick);
    // Only the length changes, not the direction: a length of 0.575 becomes 0.375 / 0.75 = 0.5.
    // Dividing by at least middle avoids a division by 0 when the stick is at rest.
    return stick *
           (std::clamp((way - middle) / (rim - middle), 0.0f, 1.0f) / std::max(way, middle));
}
