/*
 * Turns values into text and back, with one overload of Written for each kind and a Reader that
 * consumes its view from the front. Both sides must agree on the marks: quotes for texts, brackets
 * for lists, and one of ".en" for fractional numbers. Text that does not fit yields no value
 * instead of an exception.
 */
#include "engine/store/SavedValue.h"

#include "math/Numbers.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr int kDeepest = 32; // lists within lists: more is no save of ours

template <class N> std::string Written(N number) {
    char text[32];
    return {text, std::to_chars(text, std::end(text), number).ptr};
}

std::string Written(bool value) { return value ? "true" : "false"; }

// A mark tells it from a whole number, also when there is nothing behind the point.
std::string Written(double number) {
    // The explicit argument picks the template; a plain call would choose this overload again and
    // never end.
    const std::string text = Written<double>(number);
    // 3 becomes "3.0", while "1e+20", "inf" and "nan" already carry a mark.
    return text.find_first_of(".en") == text.npos ? text + ".0" : text;
}

std::string Written(const std::string& value) {
    std::string text = "\"";
    for (char c : value) {
        if (c == '"' || c == '\\') text += '\\';
        text += c;
    }
    return text + '"';
}

std::string Written(const SavedValue::List& list) {
    std::string text = "[";
    for (const SavedValue& item : list) text += (text.size() > 1 ? "," : "") + item.Text();
    return text + "]";
}

class Reader {
public:
    explicit Reader(std::string_view text) : rest_(text) {}

    std::optional<SavedValue> Value(int depth = 0) {
        if (Take("true")) return true;
        if (Take("false")) return false;
        if (Take("\"")) return String();
        // The outermost list is read at depth 0, so 32 lists within each other are accepted and
        // the 33rd is refused. This bounds the recursion between Value and List.
        if (Take("[")) return depth < kDeepest ? List(depth + 1) : std::nullopt;
        return Number();
    }
    bool IsAtEnd() const { return rest_.empty(); }

private:
    bool Take(std::string_view expected) {
        if (!rest_.starts_with(expected)) return false;
        rest_.remove_prefix(expected.size());
        return true;
    }
    char Next() {
        const char c = rest_[0];
        rest_.remove_prefix(1);
        return c;
    }
    std::optional<SavedValue> String() {
        std::string text;
        while (!Take("\"")) {
            // Once a backslash is dropped, the next character is taken as it is, so an escaped
            // quote does not end the text.
            Take("\\");
            if (rest_.empty()) return {}; // the closing mark is missing
            text += Next();
        }
        return text;
    }
    std::optional<SavedValue> List(int depth) {
        SavedValue::List list;
        if (Take("]")) return list;
        do {
            std::optional<SavedValue> item = Value(depth);
            if (!item) return {};
            list.push_back(std::move(*item));
        } while (Take(","));
        if (!Take("]")) return {};
        return list;
    }
    std::optional<SavedValue> Number() {
        // A number reaches to the next comma or bracket, or to the end of the text.
        const std::string_view text = rest_.substr(0, rest_.find_first_of(",]"));
        rest_.remove_prefix(text.size());
        if (text.find_first_of(".en") == text.npos) return Read<int64_t>(text);
        return Read<double>(text);
    }
    template <class N> static std::optional<SavedValue> Read(std::string_view text) {
        const auto number = ReadNumber<N>(text);
        return number ? std::optional<SavedValue>(*number) : std::nullopt;
    }

    std::string_view rest_;
};

} // namespace

std::string SavedValue::Text() const {
    return std::visit([](const auto& value) { return Written(value); }, value_);
}

bool SavedValue::Continues(const SavedValue& shorter) const {
    const List *list = std::get_if<List>(&value_), *start = std::get_if<List>(&shorter.value_);
    if (!list || !start) return *this == shorter;
    // The length is compared first because std::equal reads as many items from list as start has.
    // [[1,2],3] continues [[1]], since the rule holds for inner lists too.
    return list->size() >= start->size() &&
           std::equal(start->begin(), start->end(), list->begin(),
                      [](const auto& one, const auto& other) { return other.Continues(one); });
}

std::optional<SavedValue> SavedValue::FromText(std::string_view text) {
    Reader reader(text);
    std::optional<SavedValue> value = reader.Value();
    // Anything left over, as in "5]", makes the whole text invalid.
    return reader.IsAtEnd() ? value : std::nullopt;
}
