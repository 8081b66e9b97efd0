// Who sells what, and where: the rows of data/shops.tsv.
#include "actions/SitObject.h"
#include "engine/Table.h"
#include "events/sushi/SusiyaManager.h"
#include "kit/models/Opening.h"
#include "kit/services/Volumes.h"
#include "props/ItemSub.h"
#include "props/items/ItemManager.h"
#include "props/shops/ShopEnterTrigger.h"
#include "props/shops/ShoppingTrigger.h"
#include "scenes/Content.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/Furnishings.h"
#include "scenes/town/TownSite.h"
#include "world/doors/DoorOpen.h"

namespace {

// Unknown names are left out, and the row's order is kept.
std::vector<std::shared_ptr<ItemSub>> Offer(const Table::Row& row) {
    const auto known = [](const std::string& item) { return ItemManager::Instance()->Find(item); };
    std::vector<std::shared_ptr<ItemSub>> offer;
    for (const std::string& name : row.Words("offer"))
        if (const auto item = row.Find("offer", known, name)) offer.push_back(item);
    return offer;
}

// The lambda is both test and work: it collects a room's tables while Find asks whether the room
// is known, which it is if at least one was added. The dot keeps farm_in from taking farm_inner.0.
std::vector<Object*> TablesIn(const TownSite& site, const Table::Row& row) {
    std::vector<Object*> places;
    const auto add = [&](const std::string& room) {
        const size_t before = places.size();
        for (const auto& place : site.seats.Children())
            if (place->name.starts_with(room + ".")) places.push_back(place.get());
        return places.size() > before;
    };
    for (const std::string& room : row.Words("tables")) row.Find("tables", add, room);
    return places;
}

// An id that is no number is searched for as kNobody, which is also the answer when no keeper is
// found.
int KeeperOf(const TownSite& site, const Table::Row& row) {
    const CastMember* keeper = row.Find("keeper", [&](const std::string& id) {
        return site.content.cast.Find(ReadNumber<int>(id).value_or(CharacterRecord::kNobody));
    });
    return keeper ? keeper->record.ID : CharacterRecord::kNobody;
}

// From the counter towards the customers, with all that sit at its tables.
Object& AddFloor(Object& counter, float width, float depth, const std::vector<Object*>& tables) {
    constexpr Vec3 kGuest{0.5f, 1.5f, 0.5f};
    // Measured from the counter, 3 m high. A table adds a box 1 m square around itself, lifted by
    // 1.5 so that it stands on the table's ground. With width and depth 4, a table at (3, 0, 6)
    // stretches x from -2..2 to -2..3.5 and z from 0..4 to 0..6.5.
    Bounds floor{{-width / 2, 0, 0}, {width / 2, 3, depth}};
    for (const Object* place : tables) {
        const Vec3 middle = counter.ToLocal(place->Position()) + Vec3{0, kGuest.y, 0};
        floor = Joined(floor, {middle - kGuest, middle + kGuest});
    }
    return AddZone(counter, "Shop", floor.Center(), floor.Size());
}

// Comes last in AddShop, when the floor that receives OrderStart has its shop. There must be a
// SitObject below each place; bindings it already has are kept.
void AskAtTables(const std::vector<Object*>& tables, Object& floor) {
    for (Object* place : tables) {
        auto& seat = *place->GetBelow<SitObject>(Among::All);
        seat.SitEventON = true;
        seat.m_Event.Bindings.push_back({floor, "OrderStart"});
    }
}

// Compared with the whole name in the row; any other spelling makes an ordinary shop.
constexpr std::string_view kSushiShop = "寿司屋";

void FitSushiShop(const TownSite& site, SusiyaManager& shop) {
    Object& door = site.Mover("Door sushi front 0");
    shop.DoorTrigger = door.Get<DoorOpen>();
    shop.ClosedPlate = AddFurnishing(door, {"Scene/ClosedPlate", {-0.4f, 0.95f, 0.08f}, 180});
    shop.ClosedPlate->SetParent(door.Get<Opening>()->DoorL.Get()); // slides aside with it
}

void AddShop(const TownSite& site, const Table::Row& row, Object& counter) {
    constexpr float kLeast = 1, kMost = 99; // metres
    const std::vector<Object*> tables = TablesIn(site, row);
    Object& floor = AddFloor(counter, row.Number("width", 4.f, kLeast, kMost),
                             row.Number("depth", 4.f, kLeast, kMost), tables);
    // Serves both kinds of shop, since a SusiyaManager is a ShoppingTrigger too. It refers to
    // locals, so Add must run it before AddShop returns.
    const auto fit = [&](ShoppingTrigger& shop) {
        shop.Title = row.Text("name");
        shop.Keeper = KeeperOf(site, row);
        shop.itemsub = Offer(row);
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

} // namespace

void FitShops(const TownSite& site) {
    const auto point = [&](const std::string& name) { return site.points.Child(name); };
    const Table shops = ReadTable("shops.tsv");
    // Rows with an empty counter are passed over without a look-up, and a counter that names no
    // known point adds no shop.
    for (const Table::Row& row : shops.Rows())
        if (row.IsFilled("counter"))
            if (Object* counter = row.Find("counter", point)) AddShop(site, row, *counter);
}
