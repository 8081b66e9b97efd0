// Goes down when health is gone. Whoever has come to rest as a ragdoll soon sits up, dazed, and is
// out all the same until somebody brings them back. Where nobody can topple, a clip shows it until
// then. Where weapons are toys, all but foes sleep it off, on a futon that is there for as long.
#pragma once

#include "kit/characters/abilities/Ability.h"

class RagdollGenerater;

class Die : public ComponentOf<Die, Ability> {
public:
    bool m_RagdollDeath = true;       // falls as a ragdoll; else the clip shows it
    float m_SettledThreshold = 0.01f; // metres a step; less is lying still
    int m_SettledFrameCount = 5;      // steps, before it is frozen as it lies
    bool m_RegisterDeathEvent = true; // listens for the death by itself
    Ref<Object> RagdollObj;           // lies there in its place
    std::vector<std::string> m_DieSound;

    void OnDeath(Vec3 force, Vec3 position, Object* attacker);
    void EnableRagdoll(bool enable);
    void OnRespawn();
    bool IsDazed() const { return m_Active && isDazed_; } // sits there, and is out

    bool CanStopAbility() override { return m_CanStop; }
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override { return false; }
    void Step() override; // the controller may rest
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanUseItem() override { return false; }
    bool CanUseIK(AnimationLayer) override { return false; }
    void Created() override;

private:
    void FallAsleep();
    void CallForHelp();
    void ComeAshore();
    void SitUp();
    void SwapWith(Object* other, bool isDown);
    bool IsStill(const RagdollGenerater& ragdoll); // since the last step

    bool m_CanStop = false, isDazed_ = false;
    int stillSteps_ = 0;
    Ref<Object> futon_;
    std::vector<Vec3> lastPlaces_; // of its limbs
};
