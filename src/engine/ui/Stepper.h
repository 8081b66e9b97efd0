// A label, and a value between a minus and a plus. For keys it is one widget: left and right step.
#pragma once

#include "engine/ui/Controls.h"

namespace ui {

struct Stepper : Button {
    Stepper(Place place, std::string label, std::function<void(int)> onStep);
    void Pressed() override { Step({1, 0}); }
    bool TakesPress() const override { return true; }
    void Hold(Vec2 at) override;
    void Release(bool isInside) override;
    bool Step(Vec2 direction) override;
    void LayChildren() override;
    void Update(float seconds) override;
    void Draw(Painter& p) override;

    std::string value;
    std::function<void(int)> onStep; // 1 or -1
    float valueWidth = 170;
    // Held down, it goes on stepping.
    bool repeats = false;

    // No children, so that the focus passes them by. One that is not usable does not step.
    Button less{{}, "", Icon::Minus}, more{{}, "", Icon::Plus};

private:
    int Direction() const { return more.isHeld - less.isHeld; }
    float heldFor_ = 0;
    bool hasRepeated_ = false;
};

} // namespace ui
