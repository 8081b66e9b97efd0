// Is in the air for longer than a step down a stair takes, and lands.
#pragma once

#include "kit/characters/abilities/Ability.h"

class Fall : public ComponentOf<Fall, Ability> {
public:
    bool BigFlag = false; // a giant is pulled down as it begins

    Fall();
    void Forget();                    // something soft has caught it: there is no landing
    void Soften() { isSoft_ = true; } // the next landing, from whatever height
    void Enabled() override { Forget(); }
    void AbilityStarted() override;
    bool CanStartAbility() override;
    bool IsConcurrentAbility() const override { return landedFor_ >= 0; } // nobody waits for knees
    void AbilityWillStart(Ability& other) override;
    void UpdateAbility() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetTransitionDuration() override;
    bool CanStopAbility() override;
    using Ability::CanStartAbility;

private:
    void Land();

    float airTime_ = 0, landedFor_ = 1; // seconds; below 0: still in the air
    float highest_ = 0, fallen_ = 0;    // metres
    bool isSoft_ = false;
};
