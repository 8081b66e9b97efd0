#include "engine/Table.h"

#include <sstream>
#include <stdexcept>

namespace {

std::vector<std::string> Cells(std::string line) {
    if (line.ends_with('\r')) line.pop_back();
    std::vector<std::string> cells;
    std::istringstream rest(line + '\t');
    for (std::string cell; std::getline(rest, cell, '\t');) cells.push_back(cell);
    return cells;
}

} // namespace

Table::Table(const std::string& text) {
    std::istringstream lines(text);
    std::string line;
    std::getline(lines, line);
    for (const std::string& name : Cells(line)) columns_.emplace(name, columns_.size());
    for (int number = 2; std::getline(lines, line); ++number) {
        if (line.empty()) continue;
        Row row;
        row.cells_ = Cells(line);
        row.columns_ = &columns_;
        row.line_ = number;
        if (row.cells_.size() > columns_.size())
            throw std::runtime_error("too many cells in the row \"" + row.cells_[0] + '"');
        row.cells_.resize(columns_.size());
        rows_.push_back(std::move(row));
    }
}

const std::string& Table::Row::Text(std::string_view column) const {
    const auto found = columns_->find(column);
    if (found == columns_->end())
        throw std::runtime_error("no column \"" + std::string(column) + '"');
    return cells_[found->second];
}
