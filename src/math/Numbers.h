// Numbers as texts, the same in every language of the system.
#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>

// At most seven digits, and no zeros at the end: 3, 2.5, 0.1.
std::string TextOf(float number);

// What lies in the middle goes to the even neighbour: 0.125 becomes 0.12.
float Rounded(float number, int decimals = 0);

// None unless all of the text is one number.
template <class N> std::optional<N> ReadNumber(std::string_view text) {
    N number{};
    const char* const end = text.data() + text.size();
    const auto [stop, fault] = std::from_chars(text.data(), end, number);
    return fault == std::errc() && stop == end ? std::optional(number) : std::nullopt;
}
