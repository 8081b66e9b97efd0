#include "editor/Tabs.h"

void BuildItemsTab(ui::Canvas&) {}
