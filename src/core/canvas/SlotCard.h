// The save slots as cards: the faces, names and money of the two main characters.
#pragma once

#include "engine/ui/Controls.h"

constexpr Vec2 kSlotCards{1000, 118};     // a size that suits the row
constexpr Vec2 kEmptySlotCards{1000, 52}; // while there is no game in any

// Side by side, named "slot0" and so on; one of them is chosen. They show the slots as they are
// now.
ui::Group& AddSlotCards(ui::Widget& to, ui::Place place, int chosen,
                        const std::function<void(int slot)>& onChoose);
