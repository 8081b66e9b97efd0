// Ground on which a lesson's trophy is won by whoever has come on foot, in the right clothes.
#pragma once

#include "core/places/PlayerTrigger.h"
#include "core/trophies/Trophy.h"

class TrophyTrigger : public ComponentOf<TrophyTrigger, PlayerTrigger> {
public:
    Trophy::ID m_trophy = Trophy::ID::None;

    void Entered(Object& player) override;

private:
    void Run(const Object& player) const;
    void Dance(Object& player) const;
};
