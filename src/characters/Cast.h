// Everybody who lives in the town: who they are, and how they look.
#pragma once

#include "art/people/Figure.h"
#include "characters/CharacterRecord.h"
#include "engine/Table.h"

class CharacterStatus;
class ChatEvent;

struct CastMember {
    static constexpr int kAlwaysThere = 5;

    std::string objectName; // tells them apart, and code looks for parts of it
    CharacterRecord record;
    std::string flags;         // of status, voice and greeting: "Revenge, isChild"
    std::string greeting;      // its lines are keys of chat texts
    std::string ownLine, line; // the field of its voice that has a line of its own
    art::Person looks;
    std::string manner;            // of speaking, by words of data/manners.tsv
    std::string weapon;            // a toy that it carries, by its item's name
    std::string slot;              // its place in the town: "Clerks[4]"; empty: stays away
    std::string home, post, day;   // a building, a point and a set of the timetables
    int hiddenFrom = kAlwaysThere; // the lowest number-of-students setting that hides it
    const Table::Row* row;         // that describes it

    bool Has(std::string_view flag) const { return flags.find(flag) != std::string::npos; }

    // Of a body that is still asleep.
    void Describe(CharacterStatus& status) const;
    void Describe(ChatEvent& voice) const;
};

class Cast {
public:
    explicit Cast(const art::Wardrobe& wardrobe); // throws when the data are broken

    const CastMember* Find(int id) const; // or none
    const CastMember& At(int id) const;   // throws when nobody has that number
    const std::vector<CastMember>& All() const { return members_; }
    std::vector<CastMember>& All() { return members_; }

private:
    int NumberFor(const Table::Row& row) const;
    std::string SlotFor(const Table::Row& row, int id) const;

    const Table table_;
    std::vector<CastMember> members_;
};
