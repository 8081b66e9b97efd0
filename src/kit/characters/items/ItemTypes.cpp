/*
 * Builds the list of item types from a table, row by row, and finds them by number or name. A type
 * also tells which effects its hits have on a surface.
 */
#include "kit/characters/items/ItemTypes.h"

#include "engine/Table.h"
#include "engine/objects/Object.h"
#include "kit/Layers.h"

#include <algorithm>

namespace {

constexpr const char* kBody = "Body"; // in place of the tags of people, animals and foes
constexpr uint32_t kBodies =
    Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy) | Layer::Bit(Layer::Ragdoll);
// In the order of ItemKind, since the index found here is cast to it.
constexpr std::string_view kKinds[] = {"primary", "off hand", "ammunition"};

} // namespace

const SurfaceEffects* ItemType::EffectsOn(const Object& hit) const {
    // The shift binds tighter than the &, so this tests the bit of the object's layer.
    const bool isBody = kBodies >> hit.Layer() & 1;
    return surfaces ? surfaces->Find(isBody ? kBody : hit.tag, name) : nullptr;
}

ItemTypes::ItemTypes(const Table& table, std::shared_ptr<const Surfaces> surfaces) {
    // Searches the types kept so far, so ammunition must stand in a row above whatever uses it.
    const auto above = [this](const std::string& name) { return Find(name); };
    for (const Table::Row& row : table.Rows()) {
        ItemType type{.m_ID = row.Number("number", 0, 1, 999),
                      .name = row.Text("name"),
                      .kind = ItemKind(row.OneOf("kind", kKinds).value_or(0)),
                      .thing = row.Text("thing"),
                      .ammunition = row.Find("ammunition", above),
                      .surfaces = surfaces};
        const int clip = row.Number("clip", 1, 1, 999);
        // What uses up nothing keeps a clip of 0.
        if (type.ammunition) type.clip = clip;
        const bool hasNumber = row.IsFilled("number") && type.m_ID > 0;
        // The first of two rows with the same number or name stays, the later one is dropped. The
        // checks come before the move, which empties the type.
        if (hasNumber && row.IsNew("number", Find(type.m_ID) != nullptr) && row.IsFilled("name") &&
            row.IsNew("name", Find(type.name) != nullptr))
            types_.push_back(std::make_shared<ItemType>(std::move(type)));
    }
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
