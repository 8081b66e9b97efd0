/*
 * Keeps track of things to pick up, in three groups: those placed in the world (Items), those
 * hidden until found (Hidden) and those put down by somebody (putDown_). Save writes what differs
 * from the start, and Load applies it by name, so Items and Hidden have to be filled before Load.
 */
#include "props/pickups/PickupItemActiveManager.h"

#include "engine/physics/Collider.h"
#include "persistence/saves/SavedGame.h"
#include "props/DeskObjManager.h"
#include "props/ItemProp.h"
#include "props/PlaceAhead.h"
#include "props/items/ItemManager.h"
#include "props/pickups/ItemGetTrigger.h"
#include "props/pickups/LetLie.h"
#include "props/pickups/StaysInTown.h"

namespace {

constexpr size_t kMost = 1000; // put down

struct Lying {
    std::string item; // its name
    Vec3 at, turn;
};
auto SavedFields(Lying& thing) { return std::tie(thing.item, thing.at, thing.turn); }

} // namespace

Object* PickupItemActiveManager::Hide(const std::string& name) {
    // Taken out of Items because Save counts everything inactive there as taken, and a hidden
    // thing is not.
    const auto known = Items.extract(name);
    if (!known || !known.mapped()) return nullptr;
    known.mapped()->SetActive(false);
    return (Hidden[name] = known.mapped()).Get();
}

Object* PickupItemActiveManager::PutDown(const ItemSub& item, Vec3 at, Quat turn) {
    Object* thing = DeskObjManager::Instance()->GetObj(nullptr, item.objType, false);
    if (!thing) return nullptr;
    thing->SetParent(object.Get());
    thing->SetPose(at, turn);
    thing->tag = "Item";
    LetLie(*thing);
    // A child of its own carries the reach; ItemGetTrigger looks upwards from it for the ItemProp
    // and destroys that whole object.
    Object& spot = thing->AddChild("Reach");
    spot.Add<SphereCollider>([](SphereCollider& reach) {
        reach.Radius = kHandy;
        reach.SetTrigger(true);
    });
    // With the button only, or whoever stands there would pick it up again at once.
    spot.Add<ItemGetTrigger>().Indicator = true;
    thing->Add<StaysInTown>();
    // Drops entries whose object is gone, so the list does not grow with everything ever put down.
    std::erase_if(putDown_, [](const Ref<Object>& one) { return !one; });
    putDown_.emplace_back(*thing);
    return thing;
}

void PickupItemActiveManager::Save(SavedGame& game) const {
    std::vector<std::string> taken;
    for (const auto& [name, thing] : Items)
        if (!thing || !thing->IsOwnActive()) taken.push_back(name);
    // A hidden thing that was found and then taken is inactive again, so it is not listed and
    // stays hidden after loading.
    std::vector<std::string> found; // and not taken yet
    for (const auto& [name, thing] : Hidden)
        if (thing && thing->IsOwnActive()) found.push_back(name);
    std::vector<Lying> lying;
    // Each thing needs an ItemProp here, since its name is what Load finds the item by.
    for (const Ref<Object>& thing : putDown_)
        if (thing && !thing->IsEnding())
            lying.push_back(
                {thing->Get<ItemProp>()->item->Name, thing->Position(), thing->Angles()});
    game.Save("PickupsTaken", taken);
    game.Save("PickupsFound", found);
    game.Save("PutDown", lying);
}

void PickupItemActiveManager::Load(SavedGame& game) {
    std::vector<std::string> taken;
    game.LoadInto("PickupsTaken", taken, [](auto&) {});
    // Names that the map does not know, or whose object is gone, are skipped.
    for (const std::string& name : taken)
        if (const auto thing = Items.find(name); thing != Items.end() && thing->second)
            thing->second->SetActive(false);
    std::vector<std::string> found;
    game.LoadInto("PickupsFound", found, [](auto&) {});
    for (const std::string& name : found)
        if (const auto thing = Hidden.find(name); thing != Hidden.end() && thing->second)
            thing->second->SetActive(true);
    std::vector<Lying> lying;
    game.LoadInto("PutDown", lying, [](auto& read) {
        if (read.size() > kMost) read.resize(kMost);
    });
    // Each thing goes through PutDown again and so is back in putDown_ for the next save. Names
    // that the item table does not know are left out.
    for (const Lying& thing : lying)
        if (const auto item = ItemManager::Instance()->Named(thing.item))
            PutDown(*item, InTown(thing.at), Turned(thing.turn));
}
