// Money and things that lie about in the town: the rows of data/pickups.tsv.
#include "engine/Data.h"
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
    for (Collider* collider : thing.GetAllBelow<Collider>(Among::All)) collider->Destroy();
    thing.Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kReach / kSize;
        reach.SetTrigger(true);
    });
}

Object* AddPickup(Object& parent, const Table::Row& row) {
    const auto item = ItemManager::Instance()->Find(row.Text("item"));
    const PropType type = item ? item->objType : PropType::MoneyObj;
    Object* thing = DeskObjManager::Instance()->GetObj(nullptr, type, false);
    if (!thing) return nullptr;
    thing->SetParent(&parent);
    thing->SetPosition({row.Number<float>("x"), row.Number<float>("y"), row.Number<float>("z")});
    thing->SetLocalScale(kSize);
    MakeLoose(*thing);
    AddProp(*thing, "Effect/Glitter", {});
    thing->Add<ItemGetTrigger>().amount = row.Number<int>("money");
    return thing;
}

} // namespace

void FitPickups(const TownSite& site) {
    Object& all = site.scene.Add("Pickups");
    auto& manager = *PickupItemActiveManager::Instance();
    const Table pickups(ReadData("pickups.tsv"));
    for (const Table::Row& row : pickups.Rows())
        if (Object* thing = AddPickup(all, row)) manager.Items[row.Text("id")] = *thing;
}
