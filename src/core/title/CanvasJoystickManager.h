// Asks who plays with fingers how they want to look around.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasJoystickManager : public CanvasOf<CanvasJoystickManager> {
public:
    std::function<void()> onChosen; // not when the player closes it

private:
    void Build(ui::Canvas& canvas) override;
    void Choose(bool joystick);
};
