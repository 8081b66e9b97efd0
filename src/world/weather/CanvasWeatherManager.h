// The window in which the player makes the weather. It stands aside, and the town lives on.
#pragma once

#include "core/menus/MenuWindowOf.h"

class CanvasWeatherManager : public MenuWindowOf<CanvasWeatherManager> {
private:
    void Build(ui::Canvas& canvas) override;

    int page_ = 0;
};
