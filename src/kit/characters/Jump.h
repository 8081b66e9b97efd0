// Leaves the ground.
#pragma once

#include "kit/characters/Ability.h"

class Jump : public ComponentOf<Jump, Ability> {
public:
    float Speed = 4.2f; // metres a second, upwards

    Jump();
    bool CanStartAbility() override;
    void AbilityStarted() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override { return 0.08f; }
    float GetNormalizedTime() override { return 0.25f; } // has left the ground already
    bool CanStopAbility() override;
    using Ability::CanStartAbility;
};
