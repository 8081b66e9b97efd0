// All that a slot holds, in memory: values by their names. It is read whole and written whole, so
// what nobody has asked for, or nobody could read, goes along as it is.
#pragma once

#include "engine/store/SavedValue.h"

#include <map>

std::string SlotStr(int slot); // the end of all its keys

class SavedGame {
public:
    // A change that is more than a new value gets a name here, and whoever loads asks for it:
    //   if (game.version() < SavedGame::kShopsHaveStock) FillStock();
    enum Version { kFirst = 1, kNewest = kFirst };

    enum class State { Empty, Saved, Damaged, OfAnotherGame, OfNewerVersion };

    SavedGame() = default; // a new one
    explicit SavedGame(int slot);
    State state() const { return state_; } // unless saved, there is nothing to load
    int version() const { return version_; }
    void BecomeNewest() { version_ = kNewest; } // all that is asked for later has been saved anew

    // In place of all that the slot has held. It belongs inside Store::SaveTogether.
    void WriteTo(int slot);

    template <class T> void Save(const std::string& name, const T& value) { Put(name, value); }

    // False if the value stays as it is. What the mending has to change counts as damage, but not
    // what it appends.
    template <class T, class F> bool LoadInto(const std::string& name, T& value, F mend) {
        if (!Has(name)) return false;
        const std::optional<SavedValue> saved = SavedValue::FromText(texts_.at(name));
        if (!saved || !saved->Read(value)) return NoteDamage(name, value), false;
        const SavedValue asRead = value;
        mend(value);
        if (!SavedValue(value).Continues(asRead)) NoteDamage(name, std::nullopt);
        return true;
    }

    bool HoldsSame(const SavedGame& other) const { return texts_ == other.texts_; }
    bool Has(const std::string& name) const { return texts_.contains(name); }
    std::vector<std::string> Names() const;
    std::map<std::string, std::string> Damaged() const; // by their names, if asked for

private:
    using Texts = std::map<std::string, std::string>;

    State Recognize();
    void Put(const std::string& name, const SavedValue& value);
    void NoteDamage(const std::string& name, std::optional<SavedValue> standIn);

    State state_ = State::Empty;
    int version_ = kNewest;
    Texts texts_;
    std::map<std::string, std::optional<SavedValue>> damaged_; // with what the game uses instead
    Texts displaced_;                                          // damaged, and to be set aside
};

// Why the game of a slot cannot be played, in the player's language; else nothing.
std::string TextOf(SavedGame::State state);
