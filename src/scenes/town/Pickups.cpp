// Money and things that lie about in the town: the rows of data/pickups.tsv.
#include "characters/CharacterRecord.h"
#include "engine/Table.h"
#include "engine/objects/Scene.h"
#include "engine/physics/Collider.h"
#include "props/DeskObjManager.h"
#include "props/ItemSub.h"
#include "props/Props.h"
#include "props/items/ItemManager.h"
#include "props/pickups/ItemGetTrigger.h"
#include "props/pickups/PickupItemActiveManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

namespace {

constexpr float kReach = 0.6f; // metres
constexpr float kSize = 2;     // or nobody would find them in the grass

// Nobody stumbles over it.
void MakeLoose(Object& thing) {
    // The thing's own colliders go first; done after the sphere is added, this would take the
    // sphere away too.
    for (Collider* collider : thing.GetAllBelow<Collider>(Among::All)) collider->Destroy();
    thing.Add<SphereCollider>([](SphereCollider& reach) {
        // The radius is scaled with the thing: 0.6 / 2 = 0.3 here becomes 0.6 metres once
        // AddPickup has doubled its size.
        reach.Radius = kReach / kSize;
        reach.SetTrigger(true);
    });
}

// Money, or an item.
std::optional<PropType> TypeOf(const Table::Row& row) {
    // An empty cell means money. A name that no item has gives no type, and so no pickup.
    if (row.Text("item").empty()) return PropType::MoneyObj;
    const auto item = row.Find(
        "item", [](const std::string& name) { return ItemManager::Instance()->Find(name); });
    return item ? std::optional(item->objType) : std::nullopt;
}

// From the corner of a room, where it is in one.
Vec3 PlaceOf(const TownSite& site, const Table::Row& row) {
    const Vec3 at{row.Number<float>("x"), row.Number<float>("y"), row.Number<float>("z")};
    const auto corner = [&](const std::string& room) { return site.FindCorner(room); };
    // Without a room, or if the room isn't found, the row's numbers are taken as a place in the
    // town. A corner at x = 50 and a row with x = 2 give 52.
    const Vec3* from = row.Text("in").empty() ? nullptr : row.Find("in", corner);
    return from ? *from + at : at;
}

// Returns null, with nothing left in the scene by this function, if the type is unknown or the
// manager has no object of it.
Object* AddPickup(Object& parent, const TownSite& site, const Table::Row& row) {
    const auto type = TypeOf(row);
    Object* thing = type ? DeskObjManager::Instance()->GetObj(nullptr, *type, false) : nullptr;
    if (!thing) return nullptr;
    thing->SetParent(&parent);
    thing->SetPosition(PlaceOf(site, row));
    thing->SetLocalScale(kSize);
    MakeLoose(*thing);
    AddProp(*thing, "Effect/Glitter", {});
    // Zero where the row names no sum, as with items; otherwise kept between 0 and the most that a
    // character can hold.
    thing->Add<ItemGetTrigger>().amount = row.Number("money", 0, 0, CharacterRecord::kMostMoney);
    return thing;
}

} // namespace

void FitPickups(const TownSite& site) {
    Object& all = site.scene.Add("Pickups");
    // A reference to the manager's own map, so an id already in it counts as taken too.
    auto& items = PickupItemActiveManager::Instance()->Items;
    const Table pickups = ReadTable("pickups.tsv");
    // A row is used if its id is filled in and new; of two with the same id the first wins. The id
    // is entered after the pickup is made, so a row that yields nothing leaves its id free.
    for (const Table::Row& row : pickups.Rows())
        if (const std::string& id = row.Text("id");
            row.IsFilled("id") && row.IsNew("id", items.contains(id)))
            if (Object* thing = AddPickup(all, site, row)) items[id] = *thing;
}
