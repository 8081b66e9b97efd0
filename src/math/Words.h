// Small changes to texts.
#pragma once

#include <string>
#include <string_view>

// Everywhere in it. Nothing is found of what is empty.
inline std::string Replaced(std::string text, std::string_view what, std::string_view by) {
    for (size_t at = 0; !what.empty() && (at = text.find(what, at)) != text.npos; at += by.size())
        text.replace(at, what.size(), by);
    return text;
}
