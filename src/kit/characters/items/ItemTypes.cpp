#include "kit/characters/items/ItemTypes.h"

#include "engine/Log.h"
#include "engine/Table.h"
#include "engine/objects/Object.h"

#include <algorithm>
#include <stdexcept>

namespace {

constexpr std::string_view kKinds[] = {"primary", "off hand", "ammunition"};

ItemKind KindOf(const std::string& word) {
    const auto* found = std::ranges::find(kKinds, word);
    if (found == std::end(kKinds)) throw std::runtime_error("unknown kind " + word);
    return ItemKind(found - kKinds);
}

} // namespace

const SurfaceEffects* ItemType::EffectsOn(const Object& hit) const {
    return surfaces ? surfaces->Find(hit.tag, name) : nullptr;
}

ItemTypes::ItemTypes(const Table& table, std::shared_ptr<const Surfaces> surfaces) {
    for (const Table::Row& row : table.Rows()) try {
            const std::string& ammunition = row.Text("ammunition");
            ItemType type{.m_ID = row.Number<int>("number"),
                          .name = row.Text("name"),
                          .kind = KindOf(row.Text("kind")),
                          .thing = row.Text("thing"),
                          .ammunition = Find(ammunition),
                          .clip = row.Number<int>("clip"),
                          .surfaces = surfaces};
            if (!ammunition.empty() && !type.ammunition)
                throw std::runtime_error("no " + ammunition + " above it");
            Add(std::move(type));
        } catch (const std::exception& fault) {
            LogError("item " + row.Text("name") + ": " + fault.what());
        }
}

void ItemTypes::Add(ItemType type) {
    if (type.m_ID <= 0 || type.name.empty()) throw std::runtime_error("no number or no name");
    if (Find(type.m_ID) || Find(type.name)) throw std::runtime_error("is there twice");
    if (type.ammunition && type.clip <= 0) throw std::runtime_error("its clip holds nothing");
    types_.push_back(std::make_shared<ItemType>(std::move(type)));
}

std::shared_ptr<const ItemType> ItemTypes::Find(int id) const {
    const auto found = std::ranges::find(types_, id, [](auto& type) { return type->m_ID; });
    return found == types_.end() ? nullptr : *found;
}

std::shared_ptr<const ItemType> ItemTypes::Find(std::string_view name) const {
    const auto found =
        std::ranges::find(types_, name, [](auto& type) { return std::string_view(type->name); });
    return found == types_.end() ? nullptr : *found;
}
