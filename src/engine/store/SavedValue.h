// What a save can hold: a yes or no, a number, a text, or a list of such, which may hold lists
// itself. A record of the game joins in by naming its fields in a function beside its type:
//   auto SavedFields(Item& item) { return std::tie(item.Name, item.Amount); }
// Their order is the format. New ones go to the end, and none is ever moved or taken away: what an
// earlier save lacks stays as it was, and what a later one has more is passed over.
#pragma once

#include "math/Vec.h"

#include <cmath>
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

template <class T>
concept HasSavedFields = requires(T& record) {
    SavedFields(record);
};

class SavedValue {
public:
    using List = std::vector<SavedValue>;

    SavedValue() = default;
    SavedValue(List list) : value_(std::move(list)) {}
    template <class T>
    requires(!std::same_as<T, SavedValue> && !std::same_as<T, List>) SavedValue(const T& value)
        : value_(Hold(value)) {}

    // False if it is something else, or a number that has no place there; nothing changes then.
    template <class T> bool Read(T& into) const;
    template <class... T> bool ReadFields(std::tuple<T&...> into) const;
    bool Continues(const SavedValue& shorter) const; // the same, with more at the end of its lists

    std::string Text() const;
    static std::optional<SavedValue> FromText(std::string_view text);
    bool operator==(const SavedValue&) const = default;

private:
    using Held = std::variant<bool, int64_t, double, std::string, List>;
    template <class T> static Held Hold(const T& value);

    Held value_;
};

template <class T> SavedValue::Held SavedValue::Hold(const T& value) {
    if constexpr (HasSavedFields<T>) {
        T record = value;
        return std::apply([](const auto&... field) { return List{field...}; }, SavedFields(record));
    } else if constexpr (std::same_as<T, bool>)
        return value;
    else if constexpr (std::integral<T> || std::is_enum_v<T>)
        return int64_t(value);
    else if constexpr (std::floating_point<T>)
        return double(value);
    else if constexpr (std::convertible_to<const T&, std::string_view>)
        return std::string(std::string_view(value));
    else if constexpr (std::same_as<T, Vec3>)
        return List{value.x, value.y, value.z};
    else {
        List list;
        for (const typename T::value_type& item : value) list.emplace_back(item);
        return list;
    }
}

template <class T> bool SavedValue::Read(T& into) const {
    if constexpr (HasSavedFields<T>) {
        return ReadFields(SavedFields(into));
    } else if constexpr (std::same_as<T, SavedValue>) {
        into = *this;
        return true;
    } else if constexpr (std::same_as<T, bool> || std::same_as<T, std::string>) {
        const T* held = std::get_if<T>(&value_);
        if (held) into = *held;
        return held;
    } else if constexpr (std::is_enum_v<T>) {
        std::underlying_type_t<T> number{};
        if (!Read(number)) return false;
        into = T(number);
        return true;
    } else if constexpr (std::integral<T>) {
        const int64_t* held = std::get_if<int64_t>(&value_);
        if (!held || !std::in_range<T>(*held)) return false;
        into = T(*held);
        return true;
    } else if constexpr (std::floating_point<T>) {
        const int64_t* whole = std::get_if<int64_t>(&value_);
        const double* held = std::get_if<double>(&value_);
        const T number = whole ? T(*whole) : held ? T(*held) : T(NAN);
        if (!std::isfinite(number)) return false;
        into = number;
        return true;
    } else if constexpr (std::same_as<T, Vec3>) {
        const List* list = std::get_if<List>(&value_);
        return list && list->size() == 3 && ReadFields(std::tie(into.x, into.y, into.z));
    } else {
        const List* list = std::get_if<List>(&value_);
        if (!list) return false;
        T items;
        for (const SavedValue& saved : *list) {
            typename T::value_type item{};
            if (!saved.Read(item)) return false;
            items.push_back(std::move(item));
        }
        into = std::move(items);
        return true;
    }
}

template <class... T> bool SavedValue::ReadFields(std::tuple<T&...> into) const {
    const List* list = std::get_if<List>(&value_);
    if (!list) return false;
    std::tuple<T...> read = into;
    auto saved = list->begin();
    const auto fits = [&](auto& field) { return saved == list->end() || (saved++)->Read(field); };
    if (!std::apply([&](T&... field) { return (fits(field) && ...); }, read)) return false;
    into = std::move(read);
    return true;
}
