#pragma once

namespace ui {
class Widget;
}

// The list of what the player has placed, and all that can be done with the chosen thing.
void AddPropsPanel(ui::Widget& to);
