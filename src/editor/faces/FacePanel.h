// The studio's buttons for expressions, and for what lies on a face.
#pragma once

namespace ui {
class Widget;
}

void AddFaces(ui::Widget& to); // a column, as wide as it is
