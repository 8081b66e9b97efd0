#include "props/PropPoses.h"

#include "engine/Table.h"
#include "props/DeskObjManager.h"

#include <sstream>
#include <stdexcept>

namespace {

using Part = Holder::Part;

constexpr std::pair<std::string_view, Part> kParts[] = {
    {"right hand", Part::RightHand}, {"left hand", Part::LeftHand}, {"head", Part::Head},
    {"shoulder", Part::Shoulder},    {"seat", Part::Seat},
};

Part PartNamed(const std::string& name) {
    for (const auto& [word, part] : kParts)
        if (word == name) return part;
    throw std::runtime_error("props are held by no \"" + name + '"');
}

std::vector<PropType> TypesNamed(const std::string& names) {
    std::vector<PropType> types;
    std::istringstream words(names);
    for (std::string word; words >> word;) {
        const auto type = PropNamed(word);
        if (!type) throw std::runtime_error("there is no prop \"" + word + '"');
        types.push_back(*type);
    }
    return types;
}

std::optional<Vec3> ReadVec3(const std::string& text) {
    if (text.empty()) return {};
    std::istringstream words(text);
    std::string x, y, z;
    words >> x >> y >> z;
    const auto a = ReadNumber<float>(x), b = ReadNumber<float>(y), c = ReadNumber<float>(z);
    if (a && y.empty()) return Vec3{*a};
    if (!a || !b || !c) throw std::runtime_error("\"" + text + "\" is no place, turn or size");
    return Vec3{*a, *b, *c};
}

} // namespace

PropPoses::PropPoses(const Table& table) {
    for (const Table::Row& row : table.Rows()) try {
            rows_.push_back({.types = TypesNamed(row.Text("props")),
                             .part = PartNamed(row.Text("held by")),
                             .at = ReadVec3(row.Text("at")),
                             .turn = ReadVec3(row.Text("turn")),
                             .size = ReadVec3(row.Text("size"))});
        } catch (const std::runtime_error& fault) {
            throw std::runtime_error("props-held.tsv line " + std::to_string(row.Line()) + ": " +
                                     fault.what());
        }
}

std::optional<PropPose> PropPoses::Find(PropType type, Part part) const {
    std::optional<PropPose> pose;
    for (const Row& row : rows_) {
        if (row.part != part || std::ranges::find(row.types, type) == row.types.end()) continue;
        if (!pose) pose.emplace();
        if (row.at) pose->at = *row.at;
        if (row.turn) pose->turn = *row.turn;
        if (row.size) pose->size = *row.size;
    }
    return pose;
}
