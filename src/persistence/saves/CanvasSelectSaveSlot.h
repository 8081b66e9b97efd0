// Asks into which slot the game is saved.
#pragma once

#include "core/canvas/CanvasOf.h"

class CanvasSelectSaveSlot : public CanvasOf<CanvasSelectSaveSlot> {
public:
    void Show() {} // pauses the game, which goes on when it closes

private:
    void Build(ui::Canvas&) override {}
};
