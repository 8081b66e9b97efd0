// How all books of recipes are laid out: keys at the left edge, what belongs to them indented
// below, and in between colours ("color name hex") and pieces with values ("def name
// value=default").
#pragma once
#include "art/shapes/Notation.h"

namespace art {

struct RecipeLine {
    std::string place; // "line 12"
    std::vector<std::string> words;
    std::vector<RecipeLine> inner;
};

struct Macro {                                             // a piece that recipes use by name
    std::vector<std::pair<std::string, std::string>> args; // with what they are by default
    std::vector<RecipeLine> body;

    // From a line that uses it. The words from `end` on say where it goes.
    Args ValuesIn(const std::vector<std::string>& words, size_t& end) const;
};

class Outline {
public:
    std::map<std::string, Macro, std::less<>> macros;
    std::map<std::string, Color, std::less<>> colors;

    // One row's instructions. False when they are none of these, but a key.
    bool Take(std::string_view row, const std::string& place,
              const std::vector<std::vector<std::string>>& instructions);
    // What comes next belongs to a key's recipe.
    void Begin(std::vector<RecipeLine>& recipe);
    bool FollowsKey() const { return followsKey_; } // then both have the same recipe

private:
    void Indent(size_t by);
    void Define(const std::vector<std::string>& words);

    struct Level {
        size_t indent;
        std::vector<RecipeLine>* lines;
    };
    std::vector<Level> open_;
    bool followsKey_ = false;
};

std::string_view KeyIn(std::string_view row); // without comment and blanks

template <class F> void ForEachRow(std::string_view text, F use) { // row, number
    for (int number = 1; !text.empty(); ++number) {
        std::string_view row = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(text.size(), row.size() + 1));
        if (row.ends_with('\r')) row.remove_suffix(1);
        use(row, number);
    }
}

} // namespace art
