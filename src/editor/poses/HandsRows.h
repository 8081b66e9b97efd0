// How two who hold hands stand, for a picture.
#pragma once

namespace ui {
class Widget;
}

void AddHandsRows(ui::Widget& to); // there while the player holds somebody's hand
