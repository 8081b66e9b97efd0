// What friends have done together. They speak of it later, with the lines of that occasion.
//   Memories::Keep(koharu, "meal", "Curry");
#pragma once

#include "core/Manager.h"
#include "persistence/saves/SaveKeeper.h"

#include <tuple>

class CharacterStatus;

struct Memory {
    int Of = 0, With = 0;    // the numbers of both
    std::string What, Thing; // an occasion of data/lines.tsv, and the key of a word
    double When = -1e9;      // the last time, in the town's seconds; a loaded game begins anew

    bool IsFresh() const; // of this hour
};
inline auto SavedFields(Memory& memory) {
    return std::tie(memory.Of, memory.With, memory.What, memory.Thing);
}

class Memories : public ManagerOf<Memories>, public SaveKeeper {
public:
    // With the player.
    static void Keep(CharacterStatus& who, const std::string& what, const std::string& thing = "");
    static void KeepTogether(const std::string& what); // whoever goes along with the player
    static int Kinds(const CharacterStatus& who);      // of things that they remember
    static const Memory* Of(const CharacterStatus& who, const std::string& what); // or none
    // A word about one of them, in the player's language; empty where there is nothing to tell.
    static std::string Recall(const CharacterStatus& who);

    void Save(SavedGame& game) const override;
    void Load(SavedGame& game) override;

private:
    static Memory* Find(const CharacterStatus& who, const std::string& what);

    std::vector<Memory> memories_; // the latest last
};
