// Ground on which a lesson's trophy is won by whoever has come in the right clothes.
#pragma once

#include "core/trophies/Trophy.h"
#include "engine/objects/Object.h"

class TrophyTrigger : public ComponentOf<TrophyTrigger> {
public:
    Trophy::ID m_trophy = Trophy::ID::None;

    void TriggerEnter(Collider& other) override;

private:
    void Run(const Object& player) const;
    void Dance(Object& player) const;
};
