/*
 * Sorts the rows of a book into trees of RecipeLine. Take keeps colours and pieces itself, hangs
 * an indented row into the open recipe, and returns false for a key, whose recipe the caller then
 * opens with Begin. The stack open_ points into vectors, the recipe's own among them, so an open
 * recipe must stay where it is in memory.
 */
#include "art/shapes/Outline.h"

#include "math/Numbers.h"

#include <cstdlib>

namespace art {

using Words = std::vector<std::string>;

bool Outline::Take(std::string_view row, const std::string& place,
                   const std::vector<Words>& instructions) {
    const Words& first = instructions.front();
    if (const size_t indent = row.find_first_not_of(' '); indent > 0) {
        Indent(indent);
        for (const Words& words : instructions)
            if (!words.empty()) open_.back().lines->push_back({place, words, {}});
        followsKey_ = false;
        return true;
    }
    if (first.empty()) Fail("begins with a comma");
    if (first[0] == "color") {
        for (size_t i = 1; i + 1 < first.size(); i += 2)
            colors[first[i]] = Color(std::strtoul(first[i + 1].c_str(), nullptr, 16));
        return true;
    }
    if (first[0] != "def") return false;
    Define(first);
    return true;
}

// Rows indented by 2, 4 and 2 take the stack to 0 2, then 0 2 4, then back to 0 2. The first
// indented level writes to the recipe itself, a deeper one to the inner lines of the last row
// above it. Deeper levels are popped before their parent list grows, because growing may move what
// they point to.
void Outline::Indent(size_t by) {
    while (!open_.empty() && open_.back().indent > by) open_.pop_back();
    if (open_.empty()) Fail("belongs to no recipe");
    if (open_.back().indent < by)
        open_.push_back(
            {by, open_.size() == 1 ? open_[0].lines : &open_.back().lines->back().inner});
}

void Outline::Define(const Words& words) {
    if (words.size() < 2) Fail("def needs a name");
    Macro& macro = macros[words[1]] = {};
    for (size_t i = 2; i < words.size(); ++i) {
        const size_t eq = std::min(words[i].find('='), words[i].size());
        macro.args.emplace_back(words[i].substr(0, eq),
                                eq < words[i].size() ? words[i].substr(eq + 1) : "");
    }
    open_ = {{0, &macro.body}};
    followsKey_ = false;
}

void Outline::Begin(std::vector<RecipeLine>& recipe) {
    open_ = {{0, &recipe}};
    followsKey_ = true;
}

// Unnamed values fill args in order, and a named one does not use up a turn: with args r and h,
// "lamp .3 h=2 at 0 1 0" gives r .3 and h 2, and end is 3.
Args Macro::ValuesIn(const Words& words, size_t& end) const {
    Args values(args.begin(), args.end());
    size_t next = 0;
    for (end = 1; end < words.size() && !IsPlacing(words[end]); ++end) {
        const std::string& w = words[end];
        const size_t eq = w.find('=');
        if (eq == w.npos && next >= args.size()) Fail(words[0] + " takes fewer values");
        const std::string name = eq == w.npos ? args[next++].first : w.substr(0, eq);
        if (!values.contains(name)) Fail(words[0] + " knows no " + name);
        values[name] = eq == w.npos ? w : w.substr(eq + 1);
    }
    // A value of 1+2 used as $n*2 would otherwise read as 1+2*2 = 5 instead of 6. Values that are
    // no number stay as they are.
    for (auto& [name, value] : values) // worked out here, so that it can be a factor inside
        if (const auto sum = NumberFrom(value)) value = TextOf(*sum);
    return values;
}

std::string_view KeyIn(std::string_view row) {
    row = row.substr(0, row.find(" //"));
    return row.substr(0, row.find_last_not_of(' ') + 1);
}

} // namespace art
