// A wheel that a finger turns; it goes back by itself.
#pragma once

#include "engine/ui/Controls.h"

struct SteeringWheel : ui::Control {
    SteeringWheel(ui::Place place, std::function<void(float)> onChange)
        : Control(place), onChange(std::move(onChange)) {}
    void Hold(Vec2 at) override;
    void Drag(Vec2 at) override;
    void Release(bool) override { isHeld_ = false; }
    void Update(float seconds) override;
    void Draw(ui::Painter& p) override;

    std::function<void(float)> onChange; // -1 left to 1 right

private:
    float AngleOf(Vec2 at) const;
    void TurnTo(float degrees);

    bool isHeld_ = false;
    float grip_ = 0; // where the finger was last, in degrees from the top
};
