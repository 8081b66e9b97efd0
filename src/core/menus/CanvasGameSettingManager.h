// The menu: a tile for each thing that it offers, the time, and those who can be played.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasGameSettingManager : public CanvasOf<CanvasGameSettingManager> {
public:
    void Show(bool fromTheTop); // else the focus is on the tile that was used last

    void Frame() override;

private:
    void Build(ui::Canvas& canvas) override;

    std::vector<bool> offered_; // tiles and characters
};
