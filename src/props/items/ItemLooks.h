// How lists show items.
#pragma once

#include "engine/ui/Controls.h"

struct ItemSub;

ui::Button& AddItemButton(ui::Widget& to, const ItemSub& item,
                          const std::function<void()>& onPress);
