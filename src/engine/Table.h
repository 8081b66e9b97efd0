// Text in rows and columns: tabs between cells, names of the columns in the first line.
//   const Table goods = ReadTable("goods.tsv");
//   for (const Table::Row& row : goods.Rows()) prices[row.Text("item")] = row.Number<int>("value");
// A wrong cell is told with its file, line and column, and then counts as an empty one.
#pragma once

#include "math/Numbers.h"

#include <limits>
#include <map>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Table {
public:
    class Row {
    public:
        const std::string& Text(std::string_view column) const; // throws for unknown columns
        std::vector<std::string> Words(std::string_view column) const;
        template <class N>
        N Number(std::string_view column, N otherwise = {},
                 N least = std::numeric_limits<N>::lowest(),
                 N most = std::numeric_limits<N>::max()) const;

        // What `find` has by the cell's name, or by one of its words: a pointer or an optional.
        template <class F> auto Find(std::string_view column, F find) const {
            return Find(column, find, Text(column));
        }
        template <class F>
        auto Find(std::string_view column, F find, const std::string& name) const;
        // The cell's place among these names.
        std::optional<size_t> OneOf(std::string_view column,
                                    std::span<const std::string_view> names) const;

        // What else may be wrong with a cell. It is told only once.
        //   row.Tell("colour", "is no colour");     goods.tsv line 7, colour: "rde" is no colour
        void Tell(std::string_view column, std::string fault) const;
        bool IsFilled(std::string_view column) const;
        bool IsNew(std::string_view column, bool isTaken) const;

    private:
        friend class Table;
        void TellUnknown(std::string_view column, const std::string& name) const;
        void Log(std::string_view column, const std::string& fault) const;

        const Table* table_ = nullptr;
        std::vector<std::string> cells_;
        int line_ = 0; // of the file
    };

    Table(std::string file,
          const std::string& text); // throws when a row has more cells than columns
    Table(const Table&) = delete;
    const std::vector<Row>& Rows() const { return rows_; }

private:
    std::string file_;
    std::map<std::string, size_t, std::less<>> columns_;
    std::vector<Row> rows_;
};

Table ReadTable(const std::string& file); // of the game's data

template <class N>
N Table::Row::Number(std::string_view column, N otherwise, N least, N most) const {
    const std::string& text = Text(column);
    if (text.empty()) return otherwise;
    const std::optional<N> number = ReadNumber<N>(text);
    if (number && *number >= least && *number <= most) return *number;
    std::string fault = std::numeric_limits<N>::is_integer ? "is no whole number" : "is no number";
    if (number && least > std::numeric_limits<N>::lowest())
        fault += " from " + TextOf(float(least)) + " to " + TextOf(float(most));
    Tell(column, fault);
    return otherwise;
}

template <class F>
auto Table::Row::Find(std::string_view column, F find, const std::string& name) const {
    decltype(find(name)) found{};
    if (name.empty()) return found;
    found = find(name);
    if (!found) TellUnknown(column, name);
    return found;
}
