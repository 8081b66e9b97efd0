// Shows that somebody has been hit: a jolt over whatever they do. Who is on fire pats it out, and
// has soot on the cheeks and smoke over the hair, as in a cartoon.
#pragma once

#include "kit/characters/Events.h"
#include "kit/characters/abilities/Ability.h"
#include "npc/Interruption.h"

inline constexpr events::DamageEvent kOnFire{"OnFire"}; // told by what sets on fire, with its hit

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
    void CatchFire(float amount, Vec3 position, Vec3 force, Object* attacker);
    void ShowFire();
    void End();
    void EndUnseen();
    DamageType TypeOf(Vec3 position, const Object& attacker) const;
    bool IsShown();

    bool isNew_ = false;
    double litAt_ = -1; // when something hot has hit it
};
