// On a button that leads to the trophies, until the player has opened the list as it is now.
#pragma once

#include "engine/ui/Panels.h"

struct TrophyCheckMark : ui::Text {
    explicit TrophyCheckMark(ui::Place place);
    void Update(float seconds) override;
    void Draw(ui::Painter& p) override;
};
