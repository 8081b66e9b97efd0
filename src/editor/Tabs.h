// What each tab of the studio shows: panels at the left and right edges, never in the middle, where
// the picture is.
#pragma once

namespace ui {
class Widget;
}

void BuildLookTab(ui::Widget& to);
void BuildPosesTab(ui::Widget& to);
void BuildItemsTab(ui::Widget& to);
void BuildCameraTab(ui::Widget& to);
