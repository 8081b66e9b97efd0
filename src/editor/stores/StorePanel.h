// Chooses a store, saves what stands, and brings back what it keeps.
#pragma once

namespace ui {
class Widget;
}

void AddStores(ui::Widget& to); // a column, as wide as it is
