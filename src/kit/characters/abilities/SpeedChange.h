// Goes faster as long as the button is held.
#pragma once

#include "kit/characters/abilities/Ability.h"

class SpeedChange : public ComponentOf<SpeedChange, Ability> {
public:
    SpeedChange() {
        m_InputName = "Boost";
        m_StartType = AbilityStartType::ButtonDown;
        m_StopType = AbilityStopType::ButtonUp;
        m_SpeedMultiplier = 1.55f;
    }
    bool IsConcurrentAbility() const override { return true; }
};
