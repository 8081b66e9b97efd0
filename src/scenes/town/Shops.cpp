// Who sells what, and where: the rows of data/shops.tsv.
#include "engine/Data.h"
#include "engine/Table.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"
#include "props/shops/ShopEnterTrigger.h"
#include "props/shops/ShoppingTrigger.h"
#include "scenes/Volumes.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

#include <sstream>

namespace {

std::vector<std::shared_ptr<ItemSub>> Offer(const std::string& items) {
    std::vector<std::shared_ptr<ItemSub>> offer;
    std::istringstream names(items);
    for (std::string name; names >> name;)
        if (const auto item = ItemManager::Instance()->Find(name)) offer.push_back(item);
    return offer;
}

// From the counter towards the customers.
Object& AddFloor(Object& counter, float width, float depth) {
    return AddZone(counter, "Shop", {0, 1.5f, depth / 2}, {width, 3, depth});
}

} // namespace

void FitShops(const TownSite& site) {
    const Table shops(ReadData("shops.tsv"));
    for (const Table::Row& row : shops.Rows()) {
        Object& floor = AddFloor(site.Point(row.Text("counter")), row.Number<float>("width"),
                                 row.Number<float>("depth"));
        floor.Add<ShopEnterTrigger>();
        floor.Add<ShoppingTrigger>([&](ShoppingTrigger& shop) {
            shop.Title = row.Text("name");
            shop.Keeper = row.Number<int>("keeper");
            shop.itemsub = Offer(row.Text("offer"));
        });
    }
}
