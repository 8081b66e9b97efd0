#include "editor/Tabs.h"

void BuildCameraTab(ui::Canvas&) {}
