/*
 * Reads table rows into poses and puts together those that fit a prop and a part of the body. The
 * constructor keeps a row only if its "held by" cell names a known part. Find goes through the
 * kept rows in the order of the table, so a later row replaces just the columns that it fills.
 */
#include "props/PropPoses.h"

#include "engine/Table.h"
#include "props/DeskObjManager.h"

#include <algorithm>

namespace {

using Part = Holder::Part;

constexpr std::pair<std::string_view, Part> kParts[] = {
    {"right hand", Part::RightHand}, {"left hand", Part::LeftHand}, {"head", Part::Head},
    {"shoulder", Part::Shoulder},    {"seat", Part::Seat},
};

const Part* PartNamed(const std::string& name) {
    const auto found = std::ranges::find(kParts, name, [](auto& part) { return part.first; });
    return found == std::end(kParts) ? nullptr : &found->second;
}

std::vector<PropType> ReadTypes(const Table::Row& row) {
    std::vector<PropType> types;
    for (const std::string& word : row.Words("props"))
        if (const auto type = row.Find("props", PropNamed, word)) types.push_back(*type);
    return types;
}

// An empty cell gives nothing and is not reported. A word that is no number leaves fewer numbers
// than words, so "1 x 2" is reported rather than read as two numbers.
std::optional<Vec3> ReadVec3(const Table::Row& row, const char* column) {
    const std::vector<std::string> words = row.Words(column);
    std::vector<float> numbers;
    for (const std::string& word : words)
        if (const auto number = ReadNumber<float>(word)) numbers.push_back(*number);
    const bool isWhole = numbers.size() == words.size();
    if (isWhole && words.size() == 1) return Vec3{numbers[0]};
    if (isWhole && words.size() == 3) return Vec3{numbers[0], numbers[1], numbers[2]};
    if (!words.empty()) row.Tell(column, "is neither 1 nor 3 numbers");
    return {};
}

} // namespace

PropPoses::PropPoses(const Table& table) {
    for (const Table::Row& row : table.Rows())
        if (const Part* part = row.IsFilled("held by") ? row.Find("held by", PartNamed) : nullptr)
            rows_.push_back({.types = ReadTypes(row),
                             .part = *part,
                             .at = ReadVec3(row, "at"),
                             .turn = ReadVec3(row, "turn"),
                             .size = ReadVec3(row, "size")});
}

// Nothing comes back if no row fits, while a fitting row without any numbers gives the default
// pose. If one row sets the size to 2 and a later one only a turn, the pose has both.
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
