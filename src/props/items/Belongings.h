// What somebody carries along.
#pragma once

#include <memory>

class CharacterStatus;
struct ItemSub;

constexpr size_t kRoomForItems = 10;

// False if there is no room, which the player is told.
bool AddItem(CharacterStatus& who, std::shared_ptr<ItemSub> item);
