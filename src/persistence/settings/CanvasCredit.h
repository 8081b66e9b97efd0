// Who is to be thanked for the game.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasCredit : public CanvasOf<CanvasCredit> {
    void Build(ui::Canvas& canvas) override;
};
