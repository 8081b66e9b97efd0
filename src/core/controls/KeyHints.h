// With keys or a gamepad there are no buttons on the screen, only what can be done just now.
#pragma once

#include "core/canvas/CanvasOf.h"

class KeyHints : public CanvasOf<KeyHints> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;
};
