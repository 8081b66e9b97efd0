// Leaves the ground.
#pragma once

#include "kit/characters/abilities/Ability.h"

class Jump : public ComponentOf<Jump, Ability> {
public:
    float Speed = 4.9f;   // metres a second, upwards
    bool BigFlag = false; // a giant's jump ends at its top

    Jump();
    void UpdateAbility() override;
    bool CanStartAbility() override;
    bool CanStartAbility(Ability& other) override;
    void AbilityStarted() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override { return 0.08f; }
    float GetNormalizedTime() override { return 0.25f; } // has left the ground already
    bool CanStopAbility() override;

private:
    std::string_view state_;
    float airTime_ = 1; // seconds
};
