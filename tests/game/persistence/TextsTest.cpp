// Whatever the game can say or write has words in both languages.
#include "engine/Data.h"
#include "engine/Table.h"
#include "math/Words.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

namespace {

constexpr const char* kFolders[] = {"actions", "characters", "conversation", "core",
                                    "events",  "npc",        "props",        "world"};
// What stands before a text decides in which table its row must be: a text after FindShop( has to
// be a key of shop, and the same key in another table does not count.
constexpr std::pair<std::string_view, std::string_view> kTables[] = {
    {"FindKey(", "word"},      {"FindChat(", "chat"},   {"FindName(", "Name"},
    {"FindDamage(", "Damage"}, {"FindDie(", "Die"},     {"FindShop(", "shop"},
    {"FindAisatu(", "Aisatu"}, {"FindCloth(", "Cloth"}, {"FindEvent(", "EventNotice"}};

std::string Unescaped(std::string_view text) {
    return Replaced(Replaced(std::string(text), "\\n", "\n"), "\\\"", "\"");
}

// Has kana, or a sign that Japanese and Chinese share.
bool IsSentence(std::string_view text) {
    for (size_t i = 0; i + 1 < text.size(); ++i) {
        const auto first = uint8_t(text[i]), second = uint8_t(text[i + 1]);
        // In UTF-8, E3 81 and above begins with the kana, while E3 80 holds marks such as 。 that
        // do not count; E4 to E9 lead the shared signs, as in 音, which is E9 9F B3. Later bytes of
        // a sign stay below C0, so they are not taken for a first one.
        if ((first == 0xE3 && second >= 0x81) || (first >= 0xE4 && first <= 0xE9)) return true;
    }
    return false;
}

class TextsTest : public testing::Test {
protected:
    TextsTest() {
        const Table texts = ReadTable("texts.tsv"), cast = ReadTable("cast.tsv");
        for (const Table::Row& row : texts.Rows())
            Note(row.Text("table"), Unescaped(row.Text("key")), row.Text("English"),
                 row.Text("Japanese"));
        // These lines have no key column in use: the Japanese text is itself the key, in the table
        // chat.
        for (const char* file : {"lines.tsv", "lessons.tsv"}) {
            const Table lines = ReadTable(file);
            for (const Table::Row& row : lines.Rows())
                Note("chat", row.Text("Japanese"), row.Text("English"), row.Text("Japanese"));
        }
        for (const Table::Row& row : cast.Rows())
            for (const std::string line : {"greeting", "line", "name"})
                Note("chat", row.Text(line + "_ja"), row.Text(line + "_en"),
                     row.Text(line + "_ja"));
    }

    const std::set<std::string>& Shown() const { return shown_; }

    // The texts of a file that have no row. What stands before one may name its table.
    std::set<std::string> MissingIn(const std::filesystem::path& file) const {
        std::ifstream in(file);
        const std::string code(std::istreambuf_iterator<char>(in), {});
        std::set<std::string> missing;
        for (size_t at = 0; (at = code.find('"', at)) != code.npos; ++at) {
            const size_t begin = at + 1;
            // Goes from the opening quote to the closing one. A backslash takes the next sign with
            // it, so an escaped quote does not end the text.
            for (++at; code[at] != '"'; ++at) at += code[at] == '\\';
            const std::string text = Unescaped(std::string_view(code).substr(begin, at - begin));
            // A text with a plus after it is a piece of a longer one, so it is not looked up by
            // itself.
            const bool isPart = code.compare(at + 1, 2, " +") == 0;
            if (!isPart && !IsKnown(std::string_view(code).substr(0, begin - 1), text))
                missing.insert(text);
        }
        return missing;
    }

private:
    void Note(const std::string& table, const std::string& key, const std::string& english,
              const std::string& japanese) {
        EXPECT_EQ(english.empty(), japanese.empty()) << key;
        EXPECT_FALSE(IsSentence(english)) << key;
        // Kept with its table and also bare, since a text outside the calls in kTables may be a
        // key of any table.
        keys_.insert({table + key, key});
        shown_.insert({english, japanese});
    }
    bool IsKnown(std::string_view before, const std::string& text) const {
        // Cuts spaces and line ends, so that a call broken before its text still ends in its
        // bracket. If nothing else is there, npos + 1 is 0 and before becomes empty.
        before = before.substr(0, before.find_last_not_of(" \n") + 1);
        for (const auto& [call, table] : kTables)
            if (before.ends_with(call)) return keys_.contains(std::string(table) + text);
        // Without such a call, a text needs a row only if it is a sentence; the name of a header
        // passes.
        return !IsSentence(text) || keys_.contains(text);
    }

    std::set<std::string> keys_, shown_;
};

TEST_F(TextsTest, NothingThatTheGameSaysLacksALanguage) {
    int files = 0;
    for (const std::string folder : kFolders)
        for (const auto& file : std::filesystem::recursive_directory_iterator("src/" + folder)) {
            const auto kind = file.path().extension();
            if (kind != ".cpp" && kind != ".h") continue;
            EXPECT_EQ(MissingIn(file.path()), std::set<std::string>{}) << file.path();
            ++files;
        }
    // Were hardly any files found, the loop would pass with nothing read.
    EXPECT_GT(files, 300);
}

// Seven-year-olds read along. None of these is a part of a harmless word that the game says.
TEST_F(TextsTest, NoneIsUnfitForChildren) {
    // The English words need a boundary on both sides, so bets? finds bet but not better. The
    // Japanese ones are found anywhere in a text.
    const std::regex unfit(
        "\\b(kill(s|ed)?|die[ds]?|dead|death|stupid|idiot|ugly|fat|punk|creep|stinks?|bets?|casino|"
        "beer|wine|sake|drunk|sexy|love[ds]?|kiss(es)?|coffin|a+gh|nooo+|urgh|done for)\\b|"
        "殺|死|クズ|バカ|デブ|ブサイク|テメ|コノヤロ|しばく|ビール|お神酒|賭|恋|彼氏|ひつぎ|"
        "もうダメ|ぐはぁ",
        std::regex::icase);
    for (const std::string& text : Shown()) EXPECT_FALSE(std::regex_search(text, unfit)) << text;
}

// Two buttons of the game have the same words if they are the same key.
TEST(Prompts, NameTheKeyThatActs) {
    const Table texts = ReadTable("texts.tsv"), keys = ReadTable("keys.tsv");
    for (const std::string_view device : {"keyboard.", "gamepad."}) {
        std::map<std::string_view, std::string_view> controls, words; // by button; by control
        // Two answers are compared: controls that begin with Pad belong to the gamepad's turn, the
        // others to the keyboard's.
        for (const Table::Row& key : keys.Rows())
            if (key.Text("control").starts_with("Pad ") == (device == "gamepad."))
                controls.insert({key.Text("name"), key.Text("control")});
        for (const Table::Row& text : texts.Rows()) {
            std::string_view button = text.Text("key"), named = text.Text("English");
            if (!button.starts_with(device)) continue;
            button.remove_prefix(device.size());
            const auto control = controls.find(button);
            if (control == controls.end()) continue;
            // Drops the place where a key acts, so that E in town would be compared as E. Without
            // such an ending, find gives npos and the whole text stays.
            named = named.substr(0, named.find(" in "));
            // insert keeps the first words of a control and returns them, so a later button on the
            // same control is held against them.
            EXPECT_EQ(words.insert({control->second, named}).first->second, named) << button;
        }
        std::set<std::string_view> different;
        // The other way round: two controls with the same words would leave the player guessing
        // which key is meant.
        for (const auto& [control, named] : words)
            EXPECT_TRUE(different.insert(named).second) << control << " is not " << named;
        EXPECT_GT(different.size(), 14);
    }
}

} // namespace
