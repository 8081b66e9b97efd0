// What people do with what they hold. The player strikes back at once, though a blow still hurts.
#pragma once

#include "kit/characters/items/ItemHandler.h"

class CharacterItemHandler : public ComponentOf<CharacterItemHandler, ItemHandler> {
protected:
    void BeforeUse() override;
};
