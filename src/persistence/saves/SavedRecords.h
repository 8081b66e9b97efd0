// People's records and their things, as a saved game holds them.
#pragma once

#include "characters/CharacterRecord.h"

#include <optional>
#include <set>
#include <string>

class SavedGame;

void SaveStatus(SavedGame& game, const CharacterRecord& record);
// By its ID. False if there is no record that can be read: its values stay as they are then.
bool LoadStatus(SavedGame& game, CharacterRecord& record);
std::optional<CharacterRecord> StatusOf(SavedGame& game, int id);

std::set<int> SavedIDs(const SavedGame& game);
std::optional<int> IDOfRecord(const std::string& name); // if a record or its things have that name
