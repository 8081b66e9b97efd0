// Tells the player's place at the end of a race, and lets them race again. The others drive on
// behind it.
#pragma once

#include "core/canvas/CanvasOf.h"

class RaceEndPanel : public CanvasOf<RaceEndPanel> {
private:
    void Build(ui::Canvas& canvas) override;
};
