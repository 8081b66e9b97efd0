#pragma once

namespace ui {
struct Canvas;
}

// The list of what the player has placed, and all that can be done with the chosen thing.
void AddPropsPanel(ui::Canvas& canvas);
