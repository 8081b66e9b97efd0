// Eats, drinks or puts down something that somebody carries. It is gone from their things.
#pragma once

#include <memory>

class CharacterStatus;
struct ItemSub;

void UseItem(CharacterStatus& user, const std::shared_ptr<ItemSub>& item);
