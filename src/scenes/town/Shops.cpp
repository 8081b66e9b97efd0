// Who sells what, and where: the rows of data/shops.tsv.
#include "actions/SitObject.h"
#include "characters/CharacterRecord.h"
#include "engine/Data.h"
#include "engine/Table.h"
#include "events/sushi/SusiyaManager.h"
#include "kit/services/Volumes.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"
#include "props/shops/ShopEnterTrigger.h"
#include "props/shops/ShoppingTrigger.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
#include "scenes/town/TownSite.h"
#include "world/doors/DoorOpen.h"

#include <sstream>

namespace {

std::vector<std::shared_ptr<ItemSub>> Offer(const std::string& items) {
    std::vector<std::shared_ptr<ItemSub>> offer;
    std::istringstream names(items);
    for (std::string name; names >> name;)
        if (const auto item = ItemManager::Instance()->Find(name)) offer.push_back(item);
    return offer;
}

std::vector<Object*> TablesIn(const TownSite& site, const std::string& rooms) {
    std::vector<Object*> places;
    std::istringstream names(rooms);
    for (std::string room; names >> room;)
        for (const auto& place : site.seats.Children())
            if (place->name.starts_with(room + ".")) places.push_back(place.get());
    return places;
}

// From the counter towards the customers, with all that sit at its tables.
Object& AddFloor(Object& counter, float width, float depth, const std::vector<Object*>& tables) {
    constexpr Vec3 kGuest{0.5f, 1.5f, 0.5f};
    Bounds floor{{-width / 2, 0, 0}, {width / 2, 3, depth}};
    for (const Object* place : tables) {
        const Vec3 middle = counter.ToLocal(place->Position()) + Vec3{0, kGuest.y, 0};
        floor = Joined(floor, {middle - kGuest, middle + kGuest});
    }
    return AddZone(counter, "Shop", floor.Center(), floor.Size());
}

void AskAtTables(const std::vector<Object*>& tables, Object& floor) {
    for (Object* place : tables) {
        auto& seat = *place->GetBelow<SitObject>(Among::All);
        seat.SitEventON = true;
        seat.m_Event.Bindings.push_back({floor, "OrderStart"});
    }
}

constexpr std::string_view kSushiShop = "寿司屋";

void FitSushiShop(const TownSite& site, SusiyaManager& shop) {
    Object& door = site.Mover("Door sushi front 0");
    shop.DoorTrigger = door.Get<DoorOpen>();
    shop.ClosedPlate = AddFurnishing(door, {"Scene/ClosedPlate", {0, 0.95f, 0.13f}, 180});
}

} // namespace

void FitShops(const TownSite& site) {
    const Table shops(ReadData("shops.tsv"));
    for (const Table::Row& row : shops.Rows()) {
        const std::vector<Object*> tables = TablesIn(site, row.Text("tables"));
        Object& floor = AddFloor(site.Point(row.Text("counter")), row.Number<float>("width"),
                                 row.Number<float>("depth"), tables);
        const auto fit = [&](ShoppingTrigger& shop) {
            shop.Title = row.Text("name");
            shop.Keeper = row.Number<int>("keeper", CharacterRecord::kNobody);
            shop.itemsub = Offer(row.Text("offer"));
        };
        floor.Add<ShopEnterTrigger>();
        if (row.Text("name") == kSushiShop)
            floor.Add<SusiyaManager>([&](SusiyaManager& shop) {
                fit(shop);
                FitSushiShop(site, shop);
            });
        else
            floor.Add<ShoppingTrigger>(fit);
        AskAtTables(tables, floor);
    }
}
