#include "editor/Tabs.h"

void BuildLookTab(ui::Canvas&) {}
