#include "kit/characters/items/ItemTypes.h"

#include "engine/Log.h"
#include "math/Numbers.h"

#include <algorithm>
#include <array>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace {

constexpr std::pair<std::string_view, ItemKind> kKinds[] = {
    {"primary", ItemKind::Primary},
    {"off hand", ItemKind::OffHand},
    {"ammunition", ItemKind::Ammunition},
};

ItemKind KindOf(const std::string& word) {
    const auto* found =
        std::ranges::find(kKinds, word, &std::pair<std::string_view, ItemKind>::first);
    if (found == std::end(kKinds)) throw std::runtime_error("unknown kind " + word);
    return found->second;
}

int NumberOf(const std::string& cell) {
    const auto number = ReadNumber<int>(cell);
    if (!number || *number < 0) throw std::runtime_error("not a number: " + cell);
    return *number;
}

} // namespace

ItemTypes::ItemTypes(const std::filesystem::path& file) {
    std::ifstream in(file);
    std::string row;
    std::getline(in, row);
    for (int number = 2; std::getline(in, row); ++number) try {
            Read(row);
        } catch (const std::exception& fault) {
            LogError(file.string() + ':' + std::to_string(number) + ": " + fault.what());
        }
}

void ItemTypes::Read(const std::string& row) {
    std::array<std::string, 6> cells;
    std::istringstream in(row);
    for (std::string& cell : cells) std::getline(in, cell, '\t');
    const auto& [id, name, kind, thing, ammunition, clip] = cells;
    ItemType type{NumberOf(id),     name,
                  KindOf(kind),     thing,
                  Find(ammunition), clip.empty() ? 0 : NumberOf(clip)};
    if (name.empty()) throw std::runtime_error("no name");
    if (Find(type.m_ID) || Find(name)) throw std::runtime_error(name + " is there already");
    if (!ammunition.empty() && !type.ammunition)
        throw std::runtime_error("no " + ammunition + " above it");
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
