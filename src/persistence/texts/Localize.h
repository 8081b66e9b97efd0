// Every text in the player's language, by its key. A key that no table has is its own text.
//   Localize::FindKey("menu.save")
#pragma once

#include "core/Manager.h"

#include <map>

struct CharacterRecord;

class Localize : public ManagerOf<Localize> {
public:
    using Key = std::string_view;

    std::string CurrentLanguage = "English"; // all but "Japanese" read English

    // "{Jump}" stays in a text until it is shown: see ui::Layers::WithKeys.
    static std::string FindKey(Key key) { return Find("word", key); }
    static std::string FindChat(Key key) { return Find("chat", key); }
    static std::string FindName(Key key) { return Find("Name", key); }
    static std::string FindDamage(Key key) { return Find("Damage", key); }
    static std::string FindDie(Key key) { return Find("Die", key); }
    static std::string FindShop(Key key) { return Find("shop", key); }
    static std::string FindAisatu(Key key) { return Find("Aisatu", key); }
    static std::string FindEvent(Key key) { return Find("EventNotice", key); }
    static std::string FindCloth(Key key) { return Find("Cloth", key); }
    static std::string FindKey(Key key, const std::string& value); // in place of "{0}"

    static std::string GetName(const CharacterRecord& who);         // or what the player calls them
    static std::string List(const std::vector<std::string>& names); // "Koharu, Wataru"
    // How the family's name is said, which its Japanese letters don't tell; or nothing.
    static std::string GetReading(const CharacterRecord& who);
    // What the player has typed names no keys, draws no icons and breaks no lines.
    static std::string AsPlainText(std::string typed);
    static bool IsJapanese();

    void ChangeLanguage(const std::string& name); // and keeps it
    void SaveCurrentLanguage();                   // if it has changed here

    void Created() override;

private:
    struct Word {
        std::string English, Japanese;
    };
    using Words = std::map<std::string, Word, std::less<>>;

    static std::string Find(std::string_view table, Key key);
    void ReadTexts();
    void ReadCast();
    void NameKeys() const;

    std::string kept_; // the language, as loaded or saved last
    std::map<std::string, Words, std::less<>> tables_;
    std::map<int, Word> names_;           // by the people's numbers
    std::map<int, std::string> readings_; // the same
};
