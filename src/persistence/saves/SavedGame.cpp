/*
 * Reads a slot into a map from names to texts, and writes such a map back. The ending of the slot
 * is cut from the keys on reading and added on writing, so a game can move to another slot
 * unchanged. Recognize decides by the stamp whether the content can be played. A damaged text
 * stays in the map until Put has something new for its name, and then goes through displaced_ to
 * be set aside by WriteTo.
 */
#include "persistence/saves/SavedGame.h"

#include "engine/Game.h"
#include "engine/store/Store.h"
#include "persistence/texts/Localize.h"

namespace {

constexpr const char* kStamp = "Game"; // whose slot it is, and in which format
constexpr const char* kOurGame = "Tsubame Town";

SavedValues RecordFile(int slot) {
    return Game::Instance().store.File("CharacterStatusAll" + SlotStr(slot) + ".txt");
}

// Reading looks in both places, but writing and clearing go by this choice alone, so a name must
// keep its place.
SavedValues PlaceOf(const std::string& name, int slot) {
    if (name.starts_with("CharacterStatus")) return RecordFile(slot);
    return Game::Instance().store;
}

// By their names. None if the store cannot be read.
std::optional<SavedValues::Texts> TextsOf(int slot) {
    SavedValues::Texts texts;
    const std::string end = SlotStr(slot);
    for (const auto& place : {Game::Instance().store.AllTexts(), RecordFile(slot).AllTexts()}) {
        // Half a slot must not pass for a whole one, so one unreadable place gives up both.
        if (!place) return {};
        // For slot 2, "HasPistol_Slot2" becomes "HasPistol". A key of slot 12 does not match,
        // because the ending begins with the underscore.
        for (const auto& [key, text] : *place)
            if (key.ends_with(end)) texts[key.substr(0, key.size() - end.size())] = text;
    }
    return texts;
}

void Write(const SavedValues::Texts& texts, int slot) {
    for (const auto& [name, text] : texts) PlaceOf(name, slot).SaveText(name + SlotStr(slot), text);
}

void Clear(const SavedValues::Texts& texts, int slot, void (SavedValues::*how)(std::string_view)) {
    for (const auto& [name, text] : texts) (PlaceOf(name, slot).*how)(name + SlotStr(slot));
}

} // namespace

std::string SlotStr(int slot) { return "_Slot" + std::to_string(slot); }

// Begins as damaged, which is what remains if the store cannot be read.
SavedGame::SavedGame(int slot) : state_(State::Damaged) {
    std::optional<Texts> texts = TextsOf(slot);
    if (!texts) return;
    texts_ = std::move(*texts);
    state_ = Recognize();
}

SavedGame::State SavedGame::Recognize() {
    if (texts_.empty()) return State::Empty;
    if (!Has(kStamp)) return State::OfAnotherGame;
    const std::optional<SavedValue> stamp = SavedValue::FromText(texts_.at(kStamp));
    std::string game;
    // 0 lies below kFirst, so a stamp that yields no version is not taken for a valid one.
    version_ = 0;
    if (!stamp || !stamp->ReadFields(std::tie(game, version_)) || version_ < kFirst)
        return State::Damaged;
    if (game != kOurGame) return State::OfAnotherGame;
    return version_ > kNewest ? State::OfNewerVersion : State::Saved;
}

void SavedGame::WriteTo(int slot) {
    const SavedGame old(slot);
    // Only a game that could have been played is deleted. Everything else found in the slot is set
    // aside, and names the new game lacks do not linger.
    Clear(old.texts_, slot,
          old.state_ == State::Saved ? &SavedValues::Delete : &SavedValues::SetAside);
    // SetAside works on what lies in the store under a name, so the damaged texts are written
    // there first, and the new values follow after. Emptying displaced_ keeps the next save from
    // doing it again.
    Write(displaced_, slot);
    Clear(std::exchange(displaced_, {}), slot, &SavedValues::SetAside);
    Put(kStamp, SavedValue::List{kOurGame, version_});
    Write(texts_, slot);
}

// What is damaged gives way only to something new, and is kept even then.
void SavedGame::Put(const std::string& name, const SavedValue& value) {
    if (const auto damaged = damaged_.find(name); damaged != damaged_.end()) {
        if (damaged->second == value) return;
        displaced_[name] = texts_.at(name);
        damaged_.erase(damaged);
    }
    texts_[name] = value.Text();
}

void SavedGame::NoteDamage(const std::string& name, std::optional<SavedValue> standIn) {
    damaged_[name] = std::move(standIn);
}

std::vector<std::string> SavedGame::Names() const {
    std::vector<std::string> names;
    for (const auto& [name, text] : texts_) names.push_back(name);
    return names;
}

std::map<std::string, std::string> SavedGame::Damaged() const {
    Texts texts;
    // A damaged name is always in texts_ as well: LoadInto notes damage only for names it has
    // found, and Put replaces texts without removing them.
    for (const auto& [name, standIn] : damaged_) texts[name] = texts_.at(name);
    return texts;
}

std::string TextOf(SavedGame::State state) {
    switch (state) {
    case SavedGame::State::Empty:
    case SavedGame::State::Saved:
        return "";
    case SavedGame::State::Damaged:
        return Localize::FindKey("save.slot.damaged");
    case SavedGame::State::OfAnotherGame:
        return Localize::FindKey("save.slot.otherGame");
    case SavedGame::State::OfNewerVersion:
        return Localize::FindKey("save.slot.newer");
    }
    return "";
}
