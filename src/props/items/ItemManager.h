// Every item that there is: the rows of data/goods.tsv.
#pragma once

#include "core/Manager.h"
#include "props/PropType.h"

#include <memory>
#include <string_view>
#include <vector>

struct ItemSub;

class ItemManager : public ManagerOf<ItemManager> {
public:
    using Item = std::shared_ptr<ItemSub>;

    ItemManager();

    std::vector<Item> itemsubs; // of several with one name, the first counts

    Item Find(std::string_view object) const; // as data know it, or none
    Item Named(std::string_view Name) const;  // as saves know it, or none
    void Complete(ItemSub& saved) const;      // with what saves leave out
    void Describe(Object& prop,
                  PropType type) const; // makes it an item, if there is one of its kind
};
