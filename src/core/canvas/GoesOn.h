// A button that is held down acts again and again. What a finger does on letting go does not count
// then.
#pragma once

#include "engine/ui/Controls.h"

struct GoesOn : ui::Widget {
    struct Pace {
        float first, next; // real seconds
    };
    GoesOn(
        ui::Button& button, std::function<void()> act, Pace pace,
        std::function<bool()> isThere = [] { return false; })
        : Widget({.floats = true}), button(button), act(std::move(act)), pace(pace),
          isThere(std::move(isThere)) {
        button.onPress = [this, press = std::move(button.onPress)] {
            hasActed = true; // keys do so at once
            if (!hasRepeated) press();
        };
    }
    void Update(float seconds) override {
        left = button.isHeld ? left - seconds : pace.first;
        hasActed &= button.isHeld;
        hasRepeated &= button.isHeld;
        if (left > 0 || (hasActed && isThere())) return;
        left = pace.next;
        hasActed = hasRepeated = true;
        act();
    }

    ui::Button& button;
    std::function<void()> act;
    Pace pace;
    std::function<bool()> isThere; // and stops
    float left = 0;
    bool hasActed = false, hasRepeated = false; // since it is held
};
