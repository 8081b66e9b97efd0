/*
 * Reads the goods table once, at construction, into a list of shared items and answers lookups in
 * it by object, by name or by prop type. The lookups go through FirstOf, so the order of the rows
 * decides between several that fit. Complete and Describe use them to fill in saved items and to
 * mark props.
 */
#include "props/items/ItemManager.h"

#include "engine/Table.h"
#include "props/ItemProp.h"

#include <algorithm>

namespace {

using Type = ItemSub::Type;

constexpr std::pair<std::string_view, Type> kKinds[] = {
    {"Eat", Type::Eat},
    {"Drink", Type::Drink},
    {"Medicine", Type::Medicine},
    {"FireWorks", Type::FireWorks},
    {"SmallMist", Type::SmallMist},
    {"BigFaceMist", Type::BigFaceMist},
    {"DanceMist", Type::DanceMist},
    {"CalmdownMist", Type::CalmdownMist},
    {"LandMine", Type::LandMine},
    {"RollingPlate", Type::RollingPlate},
    {"Bouquet", Type::Bouquet},
    {"Charm", Type::Charm},
    {"PistolBullet", Type::PistolBullet},
    {"ShotGunBullet", Type::ShotGunBullet},
    {"AssaultRifleBullet", Type::AssaultRifleBullet},
    {"SniperRifleBullet", Type::SniperRifleBullet},
    {"RocketBullet", Type::RocketBullet},
};

// The result points into kKinds, which lasts as long as the program. An unknown name gives
// nullptr, which Read turns into Type::None.
const Type* KindNamed(std::string_view name) {
    const auto found = std::ranges::find(kKinds, name, [](auto& kind) { return kind.first; });
    return found == std::end(kKinds) ? nullptr : &found->second;
}

ItemSub Read(const Table::Row& row) {
    constexpr int most = 9'999'999;
    const Type* type = row.Find("type", KindNamed);
    return {.Name = row.Text("name"),
            .Amount = row.Number("amount", 0, 0, most),
            .Recovery = row.Number("recovery", 0, -most, most),
            .type = type ? *type : Type::None,
            .value = row.Number("value", 0, 0, most),
            .objType = row.Find("prop", PropNamed).value_or(PropType::None),
            .object = row.Text("item")};
}

// Some names end in blanks.
std::string_view Trimmed(std::string_view name) {
    // "Tea" with two blanks after it has its last other character at index 2, so 3 characters
    // stay. For an empty or blank name find_last_not_of gives npos, and npos + 1 wraps to 0, which
    // leaves an empty name.
    return name.substr(0, name.find_last_not_of(' ') + 1);
}

template <class F> ItemManager::Item FirstOf(const std::vector<ItemManager::Item>& items, F fits) {
    const auto found = std::ranges::find_if(items, fits);
    return found == items.end() ? nullptr : *found;
}

} // namespace

ItemManager::ItemManager() {
    const Table goods = ReadTable("goods.tsv");
    // Find sees only the rows taken so far, so each row is checked against the earlier ones.
    for (const Table::Row& row : goods.Rows())
        if (row.IsNew("item", Find(row.Text("item")) != nullptr))
            itemsubs.push_back(std::make_shared<ItemSub>(Read(row)));
}

ItemManager::Item ItemManager::Find(std::string_view object) const {
    return FirstOf(itemsubs, [&](const Item& item) { return item->object == object; });
}

// Blanks at the end are dropped on both sides, so a name matches with or without them.
ItemManager::Item ItemManager::Named(std::string_view Name) const {
    return FirstOf(itemsubs,
                   [&](const Item& item) { return Trimmed(item->Name) == Trimmed(Name); });
}

// Only objType and object are overwritten; the other fields stay as saved. A name that the table
// does not know leaves the item untouched.
void ItemManager::Complete(ItemSub& saved) const {
    const Item known = Named(saved.Name);
    if (!known) return;
    saved.objType = known->objType;
    saved.object = known->object;
}

void ItemManager::Describe(Object& prop, PropType type) const {
    const Item kind = FirstOf(itemsubs, [&](const Item& item) { return item->objType == type; });
    // A prop that already has an ItemProp keeps it. A new one shares the item in the table and
    // does not copy it, so a change to it would show everywhere.
    if (kind && !prop.Get<ItemProp>())
        prop.Add<ItemProp>([&](ItemProp& thing) { thing.item = kind; });
}
