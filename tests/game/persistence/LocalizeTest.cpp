/*
 * Tests the lookup of texts: by key and language, for people's names, for the keys of the device
 * in use and for what teachers say. Most tests set CurrentLanguage and compare single answers. One
 * starts the component again to see which language it picks, and the last one goes through the
 * data files to find lines without an English text.
 */
#include "game/Centre.h"

#include "engine/Data.h"
#include "engine/Table.h"
#include "persistence/texts/Localize.h"

#include <regex>

namespace {

class LocalizeTest : public CentreTest {
protected:
    Localize& localize = *Localize::Instance();
};

TEST_F(LocalizeTest, FindsByExactKeyInItsOwnTable) {
    // An unknown language, or one in the wrong case, falls back to English. A key that is not
    // found is given back as it is, so the space after "back" is enough to miss the entry.
    const struct {
        const char *language, *key, *text;
    } cases[] = {{"English", "back", "Back"},
                 {"Japanese", "back", "戻る"},
                 {"japanese", "back", "Back"},
                 {"French", "back", "Back"},
                 {"English", "back ", "back "},
                 {"English", "", ""},
                 {"English", "国語の授業", "国語の授業"}};
    for (const auto& each : cases) {
        localize.CurrentLanguage = each.language;
        EXPECT_EQ(Localize::FindKey(each.key), each.text) << each.language;
    }
    // Here the language is still English from the last case. The same key has just failed in
    // FindKey, which shows that events have a table of their own.
    EXPECT_EQ(Localize::FindEvent("国語の授業"), "Japanese Class");
    EXPECT_EQ(Localize::FindKey("clock.day", "3"), "Day 3");
    EXPECT_NE(Localize::FindKey("点击动作:\n"), "点击动作:\n") << "keys may have line breaks";
}

TEST_F(LocalizeTest, NamesFollowTheLanguageUnlessThePlayerChoseThem) {
    localize.CurrentLanguage = "Japanese";
    EXPECT_EQ(Localize::GetName(status), "秋津 ひより");
    // The name is a key with a Japanese text on purpose. Without NameChange it could come back
    // translated.
    status.Name = "back";
    status.NameChange = true;
    EXPECT_EQ(Localize::GetName(status), "back");
    CharacterRecord passerby;
    passerby.Name = "Sanpo Inukaino";
    EXPECT_EQ(Localize::GetName(passerby), "犬飼野 散歩") << "without an ID";
    passerby.Name = "Dancing Bear Blue3";
    EXPECT_EQ(Localize::GetName(passerby), "おどるベア・あお3") << "the third of that name";
}

TEST_F(LocalizeTest, KeysAreNamedForTheDeviceUsedLast) {
    localize.CurrentLanguage = "English";
    // The bytes 1 and 2 frame the name of a key within the text. They are octal escapes, which end
    // before the letter E; a hexadecimal one would take it in as a digit.
    for (const auto& [device, key] : {std::pair{ui::Device::Keyboard, "\1E\2"},
                                      {ui::Device::Gamepad, "\1X\2"},
                                      {ui::Device::Touch, "\1Action\2"}}) {
        game.layers.device = device;
        EXPECT_EQ(game.layers.WithKeys("{Action}"), key);
    }
}

TEST_F(LocalizeTest, TheChosenLanguageGoesBeforeTheComputers) {
    // A new component chooses its language as at a start of the game, so the setting and the
    // environment can be tried without a second run.
    const auto atNextStart = [&] {
        return game.world.Add("again").Add<Localize>().CurrentLanguage;
    };
    setenv("LANGUAGE", "ja_JP", true);
    EXPECT_EQ(atNextStart(), "Japanese");
    localize.ChangeLanguage("English");
    EXPECT_EQ(atNextStart(), "English");
    // The environment belongs to the whole process, and a value left behind would reach the tests
    // that run later.
    unsetenv("LANGUAGE");
}

TEST_F(LocalizeTest, WhatTeachersSayIsInBothLanguages) {
    const std::string days = ReadData("town/timetables.json");
    const std::regex line("\"([^\"]+)\"");
    localize.CurrentLanguage = "English";
    int lines = 0;
    const auto check = [&](const std::string& key) {
        const std::string english = Localize::FindChat(key);
        // In UTF-8 kana and kanji begin with bytes from 0xE3 on, while curly quotes and long
        // dashes begin with 0xE2 and are allowed. The cast matters where char is signed, since
        // such bytes would be negative there.
        EXPECT_TRUE(std::ranges::none_of(english, [](char c) { return uint8_t(c) > 0xE2; }))
            << english;
        ++lines;
    };
    const Table lessons = ReadTable("lessons.tsv");
    for (const Table::Row& row : lessons.Rows()) check(row.Text("Japanese"));
    // The search goes on from the bracket of the list just read, so it moves forward each time. A
    // list ends at the next closing bracket, which means that no line may contain one.
    for (size_t at = 0; (at = days.find("\"Chatstrs\": [", at)) != days.npos;) {
        at = days.find('[', at);
        const std::string list = days.substr(at, days.find(']', at) - at);
        for (std::sregex_iterator it(list.begin(), list.end(), line), end; it != end; ++it)
            check((*it)[1].str());
    }
    // Guards against passing without work: if the files changed their form and nothing matched, no
    // check above would fail.
    EXPECT_GT(lines, 50);
}

} // namespace
