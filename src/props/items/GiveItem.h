// Hands something over to whoever stands in front: the giver's GiveChara. What is not accepted
// stays where it was.
#pragma once

#include <memory>

class CharacterStatus;
struct ItemSub;

void GiveItem(CharacterStatus& giver, const std::shared_ptr<ItemSub>& item);
