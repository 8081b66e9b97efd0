/*
 * Reads the texts into tables and looks them up in the language that is set. Created settles the
 * language first, then reads the general texts before those of the cast, and at last puts its own
 * look-up of button names before the one the screen had. The look-ups by table all end in Find,
 * which gives back the key where there is no instance, table, row or text. The language is asked
 * at each look-up, so a change counts from the next one on.
 */
#include "persistence/texts/Localize.h"

#include "characters/CharacterRecord.h"
#include "engine/Game.h"
#include "engine/Table.h"
#include "engine/store/Store.h"
#include "engine/ui/Layers.h"
#include "math/Words.h"
#include "persistence/settings/SettingManager.h"

#include <cstdlib>

namespace {

constexpr const char* kLanguageKey = "CurrentLanguage";
constexpr std::string_view kTables[] = {"word", "chat",   "Name",        "Damage", "Die",
                                        "shop", "Aisatu", "EventNotice", "Cloth"};

// The first variable that is set and not empty decides alone: with LANGUAGE=en and
// LANG=ja_JP.UTF-8 it is English.
std::string DeviceLanguage() {
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(variable); locale && *locale)
            return std::string_view(locale).starts_with("ja") ? "Japanese" : "English";
    return "English";
}

const char* KeyRows(ui::Device device) {
    if (device == ui::Device::Touch) return "touch.";
    return device == ui::Device::Gamepad ? "gamepad." : "keyboard.";
}

} // namespace

void Localize::Created() {
    // Both begin equal, so that the language does not count as changed yet.
    CurrentLanguage = kept_ = Game::Instance().store.Load(kLanguageKey, DeviceLanguage());
    ReadTexts();
    ReadCast();
    NameKeys();
}

void Localize::ReadTexts() {
    const Table texts = ReadTable("texts.tsv");
    for (const Table::Row& row : texts.Rows()) {
        row.OneOf("table", kTables);
        const auto cell = [&](const char* column) {
            // A line break inside a text is written as a backslash and an n, in keys as well, and
            // becomes a real one here.
            return Replaced(row.Text(column), "\\n", "\n");
        };
        // emplace leaves a known key alone, so of two rows with the same key the first one wins,
        // and IsNew hears of the second.
        const auto [word, isNew] = tables_[row.Text("table")].emplace(
            cell("key"), Word{cell("English"), cell("Japanese")});
        row.IsNew("key", !isNew);
    }
}

// What people say in Japanese is its own key.
void Localize::ReadCast() {
    const Table cast = ReadTable("cast.tsv");
    for (const Table::Row& row : cast.Rows()) {
        const Word name{row.Text("name_en"), row.Text("name_ja")};
        names_.emplace(row.Number<int>("id"), name);
        readings_.emplace(row.Number<int>("id"), row.Text("reading"));
        tables_["Name"].emplace(name.English, name); // some have no ID
        // ReadTexts has run before and emplace does not overwrite, so a word from texts.tsv wins
        // over one added here under the same key.
        const auto add = [&](const char* table, const char* english, const char* japanese) {
            tables_[table].emplace(row.Text(japanese), Word{row.Text(english), row.Text(japanese)});
        };
        add("chat", "greeting_en", "greeting_ja");
        add("chat", "line_en", "line_ja");
        add("Aisatu", "for_cat_en", "for_cat_ja");
        add("Aisatu", "for_child_en", "for_child_ja");
    }
    for (const char* file : {"lines.tsv", "lessons.tsv"}) {
        const Table lines = ReadTable(file);
        for (const Table::Row& row : lines.Rows())
            tables_["chat"].emplace(row.Text("Japanese"),
                                    Word{row.Text("English"), row.Text("Japanese")});
    }
}

// Where the texts have no word for a key, what stands on it will do.
void Localize::NameKeys() const {
    ui::Layers& layers = Game::Instance().layers;
    // The handler that was set before lives on in onKey and answers where no row does.
    layers.keyFor = [&layers, onKey = layers.keyFor](const std::string& button) {
        const bool isTouch = layers.device == ui::Device::Touch;
        std::vector<std::string> rows = {KeyRows(layers.device) + button};
        if (isTouch && SettingManager::Chosen().Touch_LookJoyStickON)
            rows.insert(rows.begin(), "joystick." + button);
        if (isTouch) rows.push_back("button." + button);
        // The first row with a word wins. With touch and the joystick, Jump tries joystick.Jump,
        // touch.Jump and button.Jump; with a gamepad it tries gamepad.Jump alone.
        for (const std::string& row : rows)
            if (std::string words = FindKey(row); words != row) return words;
        return onKey(button);
    };
}

std::string Localize::Find(std::string_view table, Key key) {
    if (const Localize* self = Instance())
        if (const auto words = self->tables_.find(table); words != self->tables_.end())
            if (const auto row = words->second.find(key); row != words->second.end()) {
                const std::string& text = IsJapanese() ? row->second.Japanese : row->second.English;
                // An empty cell counts as missing: the key comes back, not the word in the other
                // language.
                if (!text.empty()) return text;
            }
    return std::string(key);
}

std::string Localize::FindKey(Key key, const std::string& value) {
    return Replaced(FindKey(key), "{0}", value);
}

std::string Localize::AsPlainText(std::string typed) {
    // The byte must be unsigned: as signed char, the bytes of Japanese letters in UTF-8 would be
    // negative, thus below the space, and be erased.
    std::erase_if(typed, [](unsigned char byte) { return byte < ' '; });
    // In UTF-8 the byte EE begins characters of three bytes, from U+E000 to U+EFFF. The position
    // stays after erasing, because the next character has moved there.
    for (size_t at = 0; (at = typed.find('\xEE', at)) != typed.npos;) typed.erase(at, 3); // icons
    // The wide braces look alike but begin no key name such as "{Jump}".
    return Replaced(Replaced(std::move(typed), "{", "｛"), "}", "｝");
}

std::string Localize::GetName(const CharacterRecord& who) {
    if (who.NameChange) return AsPlainText(who.Name);
    const Localize* self = Instance();
    if (!self || who.ID < 1 || !self->names_.contains(who.ID)) {
        // Several of one name have a number each.
        const size_t number = who.Name.find_last_not_of("0123456789") + 1;
        // For "Guard12" the number begins at 5: "Guard" is looked up and "12" put behind it again.
        // A name without digits is looked up whole.
        return FindName(Key(who.Name).substr(0, number)) + who.Name.substr(number);
    }
    const Word& name = self->names_.at(who.ID);
    return IsJapanese() ? name.Japanese : name.English;
}

std::string Localize::List(const std::vector<std::string>& names) {
    std::string all;
    for (const std::string& name : names)
        all += (all.empty() ? "" : IsJapanese() ? "、" : ", ") + name;
    return all;
}

std::string Localize::GetReading(const CharacterRecord& who) {
    // IsJapanese is false without an instance, so the lines below may use it unasked.
    if (who.NameChange || who.ID < 1 || !IsJapanese()) return "";
    const auto reading = Instance()->readings_.find(who.ID);
    return reading == Instance()->readings_.end() ? "" : reading->second;
}

bool Localize::IsJapanese() { return Instance() && Instance()->CurrentLanguage == "Japanese"; }

void Localize::ChangeLanguage(const std::string& name) {
    CurrentLanguage = name;
    SaveCurrentLanguage();
}

void Localize::SaveCurrentLanguage() {
    Store& store = Game::Instance().store;
    // A language that was never stored is saved even if unchanged, so the one taken from the
    // device is kept too.
    if (CurrentLanguage != kept_ || !store.Has(kLanguageKey))
        store.Save(kLanguageKey, CurrentLanguage);
    // kept_ follows in OnceKept and not right after Save; until then the language still counts as
    // changed, and another call saves it again.
    store.OnceKept([this] { kept_ = CurrentLanguage; });
}
