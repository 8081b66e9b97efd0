// The sticks, the wheel and the buttons for fingers, there while touch is the device used last.
// Each is named like what it moves in Input.
#pragma once

#include "core/canvas/CanvasOf.h"

class TouchCanvas : public CanvasOf<TouchCanvas> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
};
