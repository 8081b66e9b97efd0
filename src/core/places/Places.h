// Where in the town the player is, and how much of it is worth drawing from there.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;

enum class PlaceID {
    None,
    SchoolOut,
    SchoolIn,
    SchoolGym,
    SchoolClub,
    SchoolGround,
    SchoolBaseBall,
    Yuhodo,
    Jutaku,
    Yuenchi,
    Shiro,
    Hospital,
    Mizuumi,
    Convenience,
    Farm,
    Palace
};

class Places : public ComponentOf<Places> {
public:
    PlaceID m_CharaPlace = PlaceID::None;
    std::vector<Ref<CharacterStatus>> HideDistanceCharas; // who is not shown from afar

    void Advance() {}
};
