// Walks crouched, and fits under things.
#pragma once

#include "kit/characters/abilities/Ability.h"

class HeightChange : public ComponentOf<HeightChange, Ability> {
public:
    std::string m_IdleStateName = "Crouch.Idle", m_MoveStateName = "Crouch.Move";
    // Must not be positive: it is added to the height while crouched, and CanStopAbility sweeps
    // upwards by its negative.
    float m_ColliderHeightAdjustment = -0.5f; // metres

    HeightChange();
    bool CanStartAbility() override;
    bool CanStopAbility() override; // not with something over its head
    void AbilityStarted() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    float GetColliderHeightAdjustment() override { return m_ColliderHeightAdjustment; }
    using Ability::CanStartAbility;

private:
    // What m_Moving was when the state was last chosen; Move calls ShowState only when the two
    // differ.
    bool isMoving_ = false;
};
