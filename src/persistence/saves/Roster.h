// Joins the people who walk about to their records in a saved game. A record outlives its body, and
// waits there for the next one.
#pragma once

#include "engine/objects/Ref.h"

#include <map>

class CharacterStatus;
class SavedGame;

class Roster {
public:
    CharacterStatus* BodyOf(int id) const;
    void Enter(CharacterStatus& body, SavedGame& game);   // its values count for its ID
    void Restore(CharacterStatus& body, SavedGame& game); // takes the saved ones, and enters
    void Leave(CharacterStatus& body, SavedGame& game);   // its last values stay
    void WriteAll(SavedGame& game) const;

private:
    std::map<int, Ref<CharacterStatus>> bodies_;
};
