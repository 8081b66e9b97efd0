// Which controls the player has just now, on whatever device, and what their buttons do.
#pragma once

#include "engine/objects/Object.h"

class Controls : public ComponentOf<Controls> {
public:
    // Gives all of them, and lets time run; or takes them away. Who wants a pause stops time, too.
    void SousaCanvasActive(bool on) { areGiven_ = on; }
    bool AreGiven() const { return areGiven_; }

    // By the names of the buttons, such as "Talk". What is not available does nothing.
    void SetAvailable(std::string_view /*button*/, bool /*on*/) {}
    bool IsAvailable(std::string_view /*button*/) const { return true; }

    // What a button does for as long as that component lives. A button of the menu row that nobody
    // handles is not offered.
    template <class T> void On(std::string_view /*button*/, T& /*who*/, void (T::*)()) {}

    void Advance() {}

private:
    bool areGiven_ = true;
};
