/*
 * Rewords the lines shared by many people in every manner the cast has, and searches the results
 * for broken Japanese. WrongEnding finds endings behind a sound they cannot follow, LostWord finds
 * words of the plain line that were cut up by a replacement. Both return the offending text or an
 * empty string, so the test joins the two and expects nothing.
 */
#include "conversation/Manners.h"

#include "conversation/Phrases.h"
#include "engine/Table.h"
#include "math/Words.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

namespace {

// Kana and the common kanji take three bytes each in UTF-8, so one sound back is three bytes back.
constexpr size_t kSound = 3; // bytes

std::string Before(const std::string& line, size_t at) {
    return at < kSound ? "" : line.substr(at - kSound, kSound);
}
bool IsOneOf(std::string_view sounds, const std::string& sound) {
    // Searching for an empty string succeeds at once, so without the first check a missing sound
    // would count as allowed.
    return !sound.empty() && sounds.find(sound) != sounds.npos;
}
bool Has(const std::string& line, const std::string& words) {
    return line.find(words) != line.npos;
}

// Some endings follow only verbs and adjectives, or what stands for 「だ」.
constexpr struct {
    const char *ending, *after;
} kEndings[] = {{"ぜ。", "うくすつぬぶむるいただ"},
                {"ぞ。", "うくすつぬぶむるいたゃ"},
                {"で。", "うくすつぬぶむるいたや"},
                {"じゃねえか。", "るん"}};

std::string WrongEnding(const std::string& plain, const std::string& own) {
    for (const auto& [ending, after] : kEndings)
        for (size_t at = 0; (at = own.find(ending, at)) != own.npos; ++at) {
            const std::string sound = Before(own, at);
            // What the plain line already had is accepted. For example, 「行くぜ。」 passes because く is
            // listed, while a new 「花ぜ。」 is returned.
            if (!IsOneOf(after, sound) && !Has(plain, sound + ending)) return sound + ending;
        }
    return "";
}

// 「ふんだ」 is no 「したんだ」, 「お客さん」 no 「の」, 「まだ」 no 「暇だ」, 「勝てる」 no
// 「見てる」.
std::string LostWord(const std::string& plain, const std::string& own) {
    constexpr std::string_view kExplains = "うくすつぬぶむるいただなも", kNames = "さばはほ";
    for (size_t at = 0; (at = plain.find("んだ", at)) != plain.npos; ++at) {
        const std::string sound = Before(plain, at);
        // After the sounds in kNames only the ん belongs to the word: 「お客さんだ」 has to keep 「さん」, but
        // its 「だ」 may change with the manner.
        const std::string word = sound + (IsOneOf(kNames, sound) ? "ん" : "んだ");
        if (!IsOneOf(kExplains, sound) && !Has(own, word)) return word;
    }
    for (const char* word : {"、まだ", "勝てる", "待てる", "持てる", "立てる", "育てる", "捨てる"})
        if (Has(plain, word) && !Has(own, word)) return word;
    return "";
}

// In each manner that somebody has, all that they may say.
TEST(Manners, TurnNoLineIntoWordsThatDoNotExist) {
    const Table lines = ReadTable("lines.tsv"), cast = ReadTable("cast.tsv");
    std::set<std::string> all;
    for (const Table::Row& row : cast.Rows()) all.insert(row.Text("manner"));
    const Manners manners;
    for (const Table::Row& row : lines.Rows()) {
        const std::vector<std::string> who = row.Words("who");
        const auto isFor = [&](const char* word) { return std::ranges::count(who, word) > 0; };
        if (row.Text("occasion").starts_with("ask.") || isFor("verbatim") || isFor("animal") ||
            !std::ranges::all_of(who, Phrases::IsForMany))
            continue;
        std::string plain = row.Text("Japanese");
        // kEndings are written with a full stop, so an ending before another mark would go
        // unnoticed if the marks were not made alike first.
        for (const char* end : {"！", "？", "…", "♪"}) plain = Replaced(plain, end, "。");
        for (const std::string& manner : all) {
            // Lines marked polite are tried only in manners whose name begins with "polite", and
            // unmarked lines only in the others.
            if (manner.starts_with("polite") != isFor("polite")) continue;
            const std::string own = manners.Reword(plain, manner);
            EXPECT_EQ(WrongEnding(plain, own) + LostWord(plain, own), "") << manner << ": " << own;
        }
    }
}

} // namespace
