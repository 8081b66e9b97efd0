// The first stop on the way into the town, while the main characters are dressed.
#pragma once

#include "core/canvas/CanvasOf.h"

class LoadGameLaunch : public CanvasOf<LoadGameLaunch> {
public:
    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    int Initialize = 0; // frames so far
};
