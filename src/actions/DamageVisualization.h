// Shows that somebody has been hit: a jolt over whatever they do. Who is on fire pats it out.
#pragma once

#include "kit/characters/abilities/Ability.h"
#include "npc/Interruption.h"

class DamageVisualization : public ComponentOf<DamageVisualization, Ability>, public Interrupter {
public:
    enum class DamageType { None, Front, Back, Fire };
    DamageType m_DamageType = DamageType::None;

    bool Keeps(const CharacterAI&) const override { return m_Active; }
    bool IsConcurrentAbility() const override { return true; }
    void AbilityStarted() override;
    void AbilityStopped() override;
    bool Move() override;
    std::string_view GetDestinationState(AnimationLayer layer) override;
    bool CanReplayAnimationStates() override { return isNew_; } // each hit jolts anew
    bool CanUseIK(AnimationLayer) override { return false; }
    void Enabled() override;
    void Disabled() override;

private:
    void TookDamage(float amount, Vec3 position, Vec3 force, Object* attacker);
    void End();
    void EndUnseen();
    DamageType TypeOf(Vec3 position, const Object& attacker) const;
    bool IsShown();

    bool isNew_ = false;
};
