// Everybody who lives in the town: who they are, and how they look.
#pragma once

#include "art/people/Figure.h"
#include "characters/CharacterRecord.h"

#include <vector>

class CharacterStatus;

struct CastMember {
    std::string objectName; // tells them apart, and code looks for parts of it
    CharacterRecord record;
    std::string flags; // of the status: "Revenge, isChild"
    art::Person looks;

    void Describe(CharacterStatus& status) const; // of a body that is still asleep
};

class Cast {
public:
    explicit Cast(const art::Wardrobe& wardrobe); // throws when the data are broken

    const CastMember& At(int id) const; // throws when nobody has that number
    const std::vector<CastMember>& All() const { return members_; }

private:
    std::vector<CastMember> members_;
};
