// Lets the player lead a character: the stick goes by the way the main camera looks, and buttons
// start and end abilities. Enabled on the one that is being played.
#pragma once

#include "engine/objects/Object.h"

#include <map>

class CharacterController;

class ControllerHandler : public ComponentOf<ControllerHandler> {
public:
    static constexpr int kOrder = -10; // before the controllers

    bool AllowsInput() const { return allowsInput_; }
    bool Holds(std::string_view button) const; // the player, for this character

    void Created() override;
    void Step() override;
    void Frame() override;
    void Disabled() override;

private:
    struct Press {
        double at = -1;
        bool isOpen = false; // nobody could do anything about it yet
    };
    void AllowInput(bool allow);
    void LetGo(); // of the stick
    void FollowButtons(CharacterController& controller);

    bool allowsInput_ = true;
    std::map<std::string, Press> presses_; // the last one of each button
};
