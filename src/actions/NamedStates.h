// Plays states by their names, whatever they are. `Generic` and `GenericAnime` say for how long.
#pragma once

#include "kit/characters/abilities/Ability.h"

class NamedStates : public ComponentOf<NamedStates, Ability> {
public:
    std::string m_BaseStateName, m_UpperBodyStateName, m_RightArmStateName; // empty: not that layer
    bool m_StopOnStateComplete = true; // ends with the state on this layer
    int m_StopOnStateCompleteLayer = 0;
    int m_ID = -1;
    bool m_CanHaveItemEquipped = true, m_CanInteractItem = true;
    bool m_UseLowerBodyIK = true, m_UseUpperBodyIK = true;
    float m_ColliderHeightAdjustment = 0;

    bool IsConcurrentAbility() const override { return true; }
    void AbilityStarted() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return m_CanHaveItemEquipped; }
    bool CanInteractItem() override { return m_CanInteractItem; }
    bool CanUseIK(AnimationLayer layer) override;
    float GetColliderHeightAdjustment() override { return m_ColliderHeightAdjustment; }
};
