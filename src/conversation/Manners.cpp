/*
 * Turns plain speech into somebody's own manner by replacing phrases from a table, which is read
 * and expanded in the constructor.
 */
#include "conversation/Manners.h"

#include "engine/Table.h"
#include "math/Words.h"

namespace {

// At the end of a row, "。" stands for all of them.
constexpr const char* kEnds[] = {"。", "！", "？", "…", "♪"};

std::string EndingWith(const char* end, const std::string& words) {
    const std::string_view stop = kEnds[0];
    return words.ends_with(stop) ? words.substr(0, words.size() - stop.size()) + end : words;
}

} // namespace

Manners::Manners() {
    const Table table = ReadTable("manners.tsv");
    for (const Table::Row& row : table.Rows()) {
        const std::string &plain = row.Text("plain"), &own = row.Text("own");
        const bool isEnding = plain.ends_with(kEnds[0]);
        for (const char* end : kEnds) {
            rows_.push_back({row.Text("manner"), EndingWith(end, plain), EndingWith(end, own)});
            // A phrase that ends in "。" becomes five rows, one for each end; another would just
            // give the same row five times.
            if (!isEnding) break;
        }
    }
}

std::string Manners::Reword(std::string line, std::string_view manners) const {
    // The order of the table counts: later rows work on what earlier ones have made.
    for (const Row& row : rows_)
        if (manners.find(row.manner) != manners.npos) line = Replaced(line, row.plain, row.own);
    return line;
}
