// The places that the player can go to at once.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasTravel : public MenuWindowOf<CanvasTravel> {
public:
    static bool HasDestinations(); // in this scene

private:
    void Build(ui::Canvas& canvas) override;
};
