#include "editor/Tabs.h"

void BuildPosesTab(ui::Canvas&) {}
