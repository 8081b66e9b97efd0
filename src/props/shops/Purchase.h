// Buying: either it is paid and delivered, or neither.
#pragma once

#include <memory>

class CharacterStatus;
struct ItemSub;

bool IsForSale(const ItemSub& goods, const CharacterStatus& buyer); // ammunition: for what they own
// False: the buyer has been told why not.
bool CanPay(const ItemSub& goods, const CharacterStatus& buyer);
bool Buy(const std::shared_ptr<ItemSub>& goods, CharacterStatus& buyer);
