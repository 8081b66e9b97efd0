// What nobody asks for is nothing that a player can meet.
#include "engine/Data.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <set>

namespace {

namespace fs = std::filesystem;
using Words = std::set<std::string, std::less<>>;

std::string ReadAll(const fs::path& file) {
    std::ifstream stream(file);
    return {std::istreambuf_iterator(stream), {}};
}

void AddQuoted(const std::string& text, Words& words) {
    for (size_t from = text.find('"'); from != text.npos; from = text.find('"', from)) {
        size_t to = from + 1;
        while (to < text.size() && text[to] != '"' && text[to] != '\n')
            to += text[to] == '\\' ? 2 : 1;
        if (to >= text.size()) return;
        words.insert(text.substr(from + 1, to - from - 1));
        from = to + 1;
    }
}

void AddCells(const std::string& text, Words& words) {
    constexpr const char* kBetween = "\t\n ,;";
    for (size_t from = 0; from < text.size();) {
        const size_t to = std::min(text.find_first_of(kBetween, from), text.size());
        words.insert(text.substr(from, to - from));
        from = to + 1;
    }
}

Words AllWords() {
    Words words;
    for (const auto& file : fs::recursive_directory_iterator(SOURCE "/src"))
        if (file.path().extension() == ".cpp" || file.path().extension() == ".h")
            AddQuoted(ReadAll(file.path()), words);
    for (const auto& file : fs::directory_iterator(DataPath("")))
        if (file.path().extension() == ".tsv") AddCells(ReadAll(file.path()), words);
    AddQuoted(ReadData("town/timetables.json"), words);
    return words;
}

// "Row[" + number, "Manager." + part, and the like.
bool IsAskedFor(const std::string& name, const Words& words) {
    constexpr size_t kTelling = 8; // letters
    if (words.contains(name)) return true;
    for (size_t end = 3; end < name.size(); ++end) {
        const bool isJoint = !std::isalnum(name[end - 1]) || !std::isalpha(name[end]);
        if ((isJoint || end >= kTelling) && words.contains(std::string_view(name).substr(0, end)))
            return true;
    }
    return false;
}

TEST(Unused, EveryPointAndVolumeOfThePlanIsAskedFor) {
    const Words words = AllWords();
    const auto plan = nlohmann::json::parse(ReadData("town/town.json"));
    for (const char* kind : {"points", "volumes"})
        for (const auto& one : plan[kind]) {
            const std::string name = one["id"];
            EXPECT_TRUE(IsAskedFor(name, words)) << name;
        }
}

} // namespace
