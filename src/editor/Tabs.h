// What each tab of the studio shows: panels at the left and right edges, never in the middle, where
// the picture is.
#pragma once

namespace ui {
struct Canvas;
}

void BuildLookTab(ui::Canvas& canvas);
void BuildPosesTab(ui::Canvas& canvas);
void BuildItemsTab(ui::Canvas& canvas);
void BuildCameraTab(ui::Canvas& canvas);
