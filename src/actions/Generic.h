// A pose that somebody keeps until told to stop. A character may have several, each with a name.
#pragma once

#include "kit/characters/Ability.h"

class Generic : public ComponentOf<Generic, Ability> {
public:
    std::string m_BaseStateName, m_UpperBodyStateName;
    bool m_StopOnStateComplete = true;
    int m_StopOnStateCompleteLayer = 0;
    int m_ID = -1;
    bool m_CanHaveItemEquipped = true, m_CanInteractItem = true;
    bool m_UseLowerBodyIK = true, m_UseUpperBodyIK = true;
    float m_ColliderHeightAdjustment = 0;
    bool m_WaitForTransition = false;
    std::string GenericName; // by which the controller finds it

    void SetStateName(const std::string& StateName) { m_BaseStateName = GenericName = StateName; }
    const std::string& GetStateName() const { return m_BaseStateName; }
    void StopGenericAbility() { StopAbility(); }
    void StopGenericAbility(int id); // -1: whichever it is
    void StopGenericAbilityName(const std::string& gname);
    static const std::vector<NamedCall> kCalls;

    bool IsConcurrentAbility() const override { return true; }
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return m_CanHaveItemEquipped; }
    bool CanInteractItem() override { return m_CanInteractItem; }
    bool CanUseIK(AnimationLayer layer) override;
    float GetColliderHeightAdjustment() override { return m_ColliderHeightAdjustment; }
};
