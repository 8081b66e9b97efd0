// What shows the town's television.
#pragma once

#include "engine/ui/Panels.h"

// The picture. Each look begins with a card, behind which the place takes shape.
struct TvScreen : ui::Widget {
    using Widget::Widget;
    void Update(float seconds) override;
    void Draw(ui::Painter& p) override;
};

// Who speaks, of which shop, and what they say.
void AddKeeper(ui::Widget& to, float face, float letters);
