// What nobody asks for is nothing that a player can meet.
#include "engine/Data.h"
#include "engine/Table.h"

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

// What stands between quotes, without its backslashes.
void AddQuoted(const std::string& text, Words& words) {
    std::string quoted;
    bool isInside = false;
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] == '\n')
            isInside = false;
        else if (text[at] == '"') {
            if (isInside) words.insert(quoted);
            isInside = !isInside;
            quoted.clear();
        } else if (isInside)
            quoted += text[at] == '\\' ? text[++at] : text[at];
    }
}

void AddPieces(const std::string& text, const char* between, Words& words) {
    for (size_t from = 0; from < text.size();) {
        const size_t to = std::min(text.find_first_of(between, from), text.size());
        words.insert(text.substr(from, to - from));
        from = to + 1;
    }
}

Words AllWords() {
    constexpr const char* kSigns = "\t\n !%&()*+,-./:;<=>?[]^{|}~\"'";
    Words words;
    for (const auto& file : fs::recursive_directory_iterator(SOURCE "/src"))
        if (file.path().extension() != ".md" && file.is_regular_file()) {
            const std::string code = ReadAll(file.path());
            AddQuoted(code, words);
            AddPieces(code, kSigns, words);
        }
    for (const auto& file : fs::directory_iterator(DataPath("")))
        if (file.is_regular_file() && file.path().filename() != "texts.tsv") {
            const std::string table = ReadAll(file.path());
            AddPieces(table, "\t\n", words);
            AddPieces(table, "\t\n ,;", words);
        }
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

TEST(Unused, EveryTextIsAskedFor) {
    const Words words = AllWords();
    const Table texts(ReadData("texts.tsv"));
    for (const Table::Row& row : texts.Rows())
        EXPECT_TRUE(IsAskedFor(row.Text("key"), words)) << row.Text("key");
}

} // namespace
