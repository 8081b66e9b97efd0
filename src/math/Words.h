// Small changes to texts.
#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

// Everywhere in it. Nothing is found of what is empty.
inline std::string Replaced(std::string text, std::string_view what, std::string_view by) {
    for (size_t at = 0; !what.empty() && (at = text.find(what, at)) != text.npos; at += by.size())
        text.replace(at, what.size(), by);
    return text;
}

// Of a text in any language.
inline bool BeginsLetter(char byte) { return (byte & 0xC0) != 0x80; }
inline size_t LetterCount(std::string_view text) {
    return size_t(std::ranges::count_if(text, BeginsLetter));
}
// At most so many, and whole ones. What is no text in any language is no longer than one.
inline std::string_view FirstLetters(std::string_view text, size_t count) {
    constexpr size_t kLongest = 4; // bytes of a letter
    size_t end = 0;
    for (size_t letters = 0; end < std::min(text.size(), count * kLongest); ++end)
        if (BeginsLetter(text[end]) && ++letters > count) break;
    return text.substr(0, end);
}
inline std::vector<std::string> LettersOf(std::string_view text) {
    std::vector<std::string> letters;
    for (const char byte : text) {
        if (BeginsLetter(byte)) letters.emplace_back();
        if (!letters.empty()) letters.back() += byte;
    }
    return letters;
}
// Nobody sees anything of it. The last one is that of Japanese keyboards.
inline bool IsBlank(std::string_view text) {
    constexpr std::string_view kBlanks[] = {" ", "\u00A0", "\u3000"};
    return std::ranges::all_of(LettersOf(text), [&](const std::string& letter) {
        return std::ranges::count(kBlanks, letter) > 0;
    });
}
