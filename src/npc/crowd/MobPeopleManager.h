// A few people who make the whole town lively: they are always in the part of it where the player
// is, and take up there what each has to do.
#pragma once

#include "core/Manager.h"
#include "core/places/Places.h"

class CharacterAI;

class MobPeopleManager : public ManagerOf<MobPeopleManager> {
public:
    // One for each member, where it is to be, or for the first ones alone. They sleep: only their
    // minds, greetings and days count.
    using Templates = std::vector<Ref<CharacterAI>>;

    std::vector<Ref<Object>> Mobs;
    Templates AI_Yuhodo, AI_Jutaku, AI_Yuenchi, AI_Mizuumi;

    bool SendBack(CharacterAI& who) const; // to what it does there; false: is no member

    void Started() override;

private:
    void Check();
    const Templates* TemplatesOf(PlaceID place) const;
    static const Object* PlaceToCome(const Templates& templates, size_t member);
    bool Move(size_t member, PlaceID place);

    std::vector<PlaceID> mArea; // that each member was last moved for
    size_t i = 0;               // whose turn it is
};
