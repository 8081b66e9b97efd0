// Makes an object an item.
//   if (const auto* thing = prop.Get<ItemProp>()) status.AddItem(thing->item);
#pragma once

#include "engine/objects/Object.h"
#include "props/ItemSub.h"

class ItemProp : public ComponentOf<ItemProp> {
public:
    std::shared_ptr<ItemSub> item; // it outlives the object in everybody's lists
};
