// What nobody asks for is nothing that a player can meet.
#include "art/town/Plan.h"
#include "engine/Data.h"
#include "engine/Table.h"

#include <gtest/gtest.h>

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

// What stands between quotes. Of the backslashes, those of line breaks stay, as in the texts.
void AddQuoted(const std::string& text, Words& words) {
    // Quotes do not reach across a line break, so a lone quote sign in the code upsets no more
    // than its own line. Text is gathered just while inside, and both quote signs of a pair clear
    // it.
    std::string quoted;
    bool isInside = false;
    for (size_t at = 0; at < text.size(); ++at) {
        if (text[at] == '\n')
            isInside = false;
        else if (text[at] == '"') {
            if (isInside) words.insert(quoted);
            isInside = !isInside;
            quoted.clear();
        } else if (isInside) {
            // A backslash is dropped and the sign after it kept, so \" gives a plain quote sign.
            // Before an n both stay, since the texts spell a line break as these two signs.
            if (text[at] == '\\' && text[++at] == 'n') quoted += '\\';
            quoted += text[at];
        }
    }
}

void AddPieces(const std::string& text, const char* between, Words& words) {
    for (size_t from = 0; from < text.size();) {
        // Without a further separator the search gives npos, which min turns into the end of the
        // text, so the last piece counts too.
        const size_t to = std::min(text.find_first_of(between, from), text.size());
        words.insert(text.substr(from, to - from));
        from = to + 1;
    }
}

struct Asked {
    Words words, beginnings; // those stand between quotes
};

Asked AllAsked() {
    constexpr const char* kSigns = "\t\n !%&()*+,-./:;<=>?[]^{|}~\"'";
    Asked asked;
    for (const auto& file : fs::recursive_directory_iterator(SOURCE "/src"))
        if (file.path().extension() != ".md" && file.is_regular_file()) {
            const std::string code = ReadAll(file.path());
            AddQuoted(code, asked.beginnings);
            AddPieces(code, kSigns, asked.words);
        }
    // Splitting the code tears quoted names with spaces or dots apart; whole, they come back here.
    asked.words.insert(asked.beginnings.begin(), asked.beginnings.end());
    // The table of texts is left out because it lists the very keys in question: each would vouch
    // for itself.
    for (const auto& file : fs::directory_iterator(DataPath("")))
        if (file.is_regular_file() && file.path().filename() != "texts.tsv") {
            const std::string table = ReadAll(file.path());
            AddPieces(table, "\t\n", asked.words);
            AddPieces(table, "\t\n ,;:", asked.words);
        }
    AddQuoted(ReadData("town/timetables.json"), asked.words);
    // "@Lane+1" has its plus at 5, so four letters from 1 on give "Lane". Without a plus the rest
    // of the word is taken.
    for (const std::string& word : asked.words) // "@Lane+1" is one of a row
        if (word.starts_with('@')) asked.beginnings.insert(word.substr(1, word.find('+') - 1));
    return asked;
}

// "Row[" + number, "Manager." + part, trophy + ".how", and the like.
bool IsAskedFor(const std::string& name, const Asked& asked) {
    constexpr size_t kTelling = 8; // letters
    if (asked.words.contains(name)) return true;
    // Tries each cut from three letters on. "Row[3]" is cut after the bracket, which is a joint,
    // and "Row[" is looked up. A cut amid letters counts from eight on, as short beginnings would
    // fit by chance.
    for (size_t end = 3; end < name.size(); ++end) {
        const bool isJoint = !std::isalnum(name[end - 1]) || !std::isalpha(name[end]);
        const std::string_view whole = name, first = whole.substr(0, end);
        if ((isJoint || end >= kTelling) && asked.beginnings.contains(first)) return true;
        // The ending must stand in quotes and what is before it must itself be asked for. That
        // part is shorter each time, so the recursion ends.
        if (name[end] == '.' && asked.beginnings.contains(whole.substr(end)) &&
            IsAskedFor(std::string(first), asked))
            return true;
    }
    return false;
}

TEST(Unused, EveryPointAndVolumeOfThePlanIsAskedFor) {
    const Asked asked = AllAsked();
    const art::town::Plan plan{ReadData("town/town.json"), ReadData("town/timetables.json")};
    for (const auto& point : plan.points) EXPECT_TRUE(IsAskedFor(point.id, asked)) << point.id;
    for (const auto& volume : plan.volumes) EXPECT_TRUE(IsAskedFor(volume.id, asked)) << volume.id;
}

TEST(Unused, EveryTextIsAskedFor) {
    const Asked asked = AllAsked();
    const Table texts = ReadTable("texts.tsv");
    for (const Table::Row& row : texts.Rows())
        EXPECT_TRUE(IsAskedFor(row.Text("key"), asked)) << row.Text("key");
}

} // namespace
