// Text in rows and columns: tabs between cells, names of the columns in the first line.
#pragma once

#include "math/Numbers.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class Table {
public:
    class Row {
    public:
        const std::string& Text(std::string_view column) const; // throws for unknown columns
        int Line() const { return line_; }                      // of the file
        template <class T> T Number(std::string_view column, T otherwise = {}) const {
            return ReadNumber<T>(Text(column)).value_or(otherwise);
        }

    private:
        friend class Table;
        std::vector<std::string> cells_;
        const std::map<std::string, size_t, std::less<>>* columns_ = nullptr;
        int line_ = 0;
    };

    explicit Table(const std::string& text); // throws when a row has more cells than columns
    Table(const Table&) = delete;
    const std::vector<Row>& Rows() const { return rows_; }

private:
    std::map<std::string, size_t, std::less<>> columns_;
    std::vector<Row> rows_;
};
