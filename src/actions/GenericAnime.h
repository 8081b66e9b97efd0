// Plays a named state on somebody: gestures, work, games. There is one for each character, so a
// new animation always replaces the last.
#pragma once

#include "kit/characters/Ability.h"

class CharacterStatus;

class GenericAnime : public ComponentOf<GenericAnime, Ability> {
public:
    std::string m_BaseStateName, m_UpperBodyStateName, m_RightArmStateName;
    bool m_StopOnStateComplete = true; // ends with the state on this layer
    int m_StopOnStateCompleteLayer = 0;
    int m_ID = -1;
    bool m_CanHaveItemEquipped = true, m_CanInteractItem = true;
    bool m_UseLowerBodyIK = true, m_UseUpperBodyIK = true;
    float m_ColliderHeightAdjustment = 0;
    bool CanMove = true;
    bool Suberi = false; // on a slide
    bool ReplayOnActive = false;
    int m_WaitForTransition = 0;     // steps since the start
    bool RigidbodyRecoverly = false; // its end lets the body go that the game had held

    void SetAnimeStart(std::string Base, std::string Upper, std::string RightArm, bool CanHaveItem,
                       bool canMove, bool AutoStop, bool rigidbodyRecoverly);
    void StopGenericAnime() { StopAbility(); }
    void FreeLegs(); // ends what is for the whole body
    void ResetState() { m_BaseStateName.clear(); }
    const std::string& GetBaseState() const { return m_BaseStateName; }
    const std::string& GetUpperState() const { return m_UpperBodyStateName; }
    const std::string& GetRightArmState() const { return m_RightArmStateName; }
    int ID() const { return m_ID; }

    bool IsConcurrentAbility() const override { return true; }
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanHaveItemEquipped() override { return m_CanHaveItemEquipped; }
    bool CanInteractItem() override { return m_CanInteractItem; }
    bool CanUseIK(AnimationLayer layer) override;
    float GetColliderHeightAdjustment() override { return m_ColliderHeightAdjustment; }
    void Enabled() override;
    void Disabled() override;

private:
    bool HasPlayedOnce() const;
};
