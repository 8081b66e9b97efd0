/*
 * Reads text in lines of cells parted by tabs, where the first line names the columns, and hands
 * out cells by row and column name. A row that is too long or an unknown column throws. The checks
 * of single cells only log where the fault is, so that the caller can go on and find more.
 */
#include "engine/Table.h"

#include "engine/Data.h"
#include "engine/Log.h"

#include <algorithm>
#include <iterator>
#include <sstream>
#include <stdexcept>

namespace {

std::vector<std::string> Cells(std::string line) {
    if (line.ends_with('\r')) line.pop_back();
    std::vector<std::string> cells;
    // The added tab keeps an empty last cell, which getline would drop: a line of "a" and a tab
    // gives "a" and "", not just "a".
    std::istringstream rest(line + '\t');
    for (std::string cell; std::getline(rest, cell, '\t');) cells.push_back(cell);
    return cells;
}

} // namespace

Table ReadTable(const std::string& file) { return {file, ReadData(file)}; }

Table::Table(std::string file, const std::string& text) : file_(std::move(file)) {
    std::istringstream lines(text);
    std::string line;
    std::getline(lines, line);
    for (const std::string& name : Cells(line)) columns_.emplace(name, columns_.size());
    // Empty lines are skipped but counted, so that messages name the line that an editor shows.
    for (int number = 2; std::getline(lines, line); ++number) {
        if (line.empty()) continue;
        Row row;
        // Rows point back to their table, so it must stay in its place while they are used.
        // ReadTable builds it directly in the caller's.
        row.table_ = this;
        row.cells_ = Cells(line);
        row.line_ = number;
        if (row.cells_.size() > columns_.size())
            throw std::runtime_error(file_ + " line " + std::to_string(number) +
                                     ": more cells than columns");
        // Short rows are filled up with empty cells, so that Text can use any column's index.
        row.cells_.resize(columns_.size());
        rows_.push_back(std::move(row));
    }
}

const std::string& Table::Row::Text(std::string_view column) const {
    const auto found = table_->columns_.find(column);
    if (found == table_->columns_.end())
        throw std::runtime_error(table_->file_ + " has no column \"" + std::string(column) + '"');
    return cells_[found->second];
}

std::vector<std::string> Table::Row::Words(std::string_view column) const {
    std::istringstream cell(Text(column));
    // Splits at any white space, so two spaces in a row make no empty word and an empty cell gives
    // an empty list.
    return {std::istream_iterator<std::string>(cell), {}};
}

std::optional<size_t> Table::Row::OneOf(std::string_view column,
                                        std::span<const std::string_view> names) const {
    return Find(column, [&](std::string_view name) -> std::optional<size_t> {
        const auto found = std::ranges::find(names, name);
        return found == names.end() ? std::nullopt : std::optional(size_t(found - names.begin()));
    });
}

bool Table::Row::IsFilled(std::string_view column) const {
    if (Text(column).empty()) Tell(column, "is empty");
    return !Text(column).empty();
}

bool Table::Row::IsNew(std::string_view column, bool isTaken) const {
    if (isTaken) Tell(column, "is taken");
    return !isTaken;
}

void Table::Row::Tell(std::string_view column, std::string fault) const {
    const std::string& text = Text(column);
    // A cell with "chair" that is taken reads "chair" is taken, with its quotes; an empty cell
    // leaves the fault alone.
    Log(column, text.empty() ? fault : '"' + text + "\" " + fault);
}

void Table::Row::TellUnknown(std::string_view column, const std::string& name) const {
    Log(column, "there is no \"" + name + '"');
}

void Table::Row::Log(std::string_view column, const std::string& fault) const {
    const std::string text = table_->file_ + " line " + std::to_string(line_) + ", " +
                             std::string(column) + ": " + fault;
    // The whole text is its own key, so asking twice about the same cell logs the fault once.
    LogErrorOnce(text, text);
}
