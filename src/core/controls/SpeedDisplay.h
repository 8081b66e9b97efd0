// The speedometer, while the player drives.
#pragma once

#include "core/canvas/CanvasOf.h"

class SpeedDisplay : public CanvasOf<SpeedDisplay> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    Ref<ui::Widget> dial_;
};
