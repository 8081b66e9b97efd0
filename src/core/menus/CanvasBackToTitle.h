// Asks before the player leaves the town, since what is not saved is lost.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasBackToTitle : public MenuWindowOf<CanvasBackToTitle> {
    void Build(ui::Canvas& canvas) override;
};
