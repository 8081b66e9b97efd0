// Ground on which a lesson's trophy is won by whoever has come on foot, in the right clothes.
#pragma once

#include "core/places/PlayerTrigger.h"
#include "core/trophies/Trophy.h"

class TrophyTrigger : public ComponentOf<TrophyTrigger, PlayerTrigger> {
public:
    Trophy::ID m_trophy = Trophy::ID::None;

    void Entered(Object& player) override;
    void Stays(Object& player) override;
    void Step() override;

private:
    void Join(Object& player) const;
    void Run(const Object& player) const;
    void Dance(Object& player) const;

    Ref<Object> led_;      // by the player
    double since_ = 0;     // second of the game
    bool isFound_ = false; // stood here when the player took the lead, and has to take a step
};
