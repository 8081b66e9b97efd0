// What hits do to people: friends do each other no harm, charms and size weaken a blow, and a hard
// one topples them.
#pragma once

#include "kit/characters/Health.h"

struct CharacterRecord;

class CharacterHealth : public ComponentOf<CharacterHealth, Health> {
public:
    bool BigFlag = false;                   // a giant hardly feels it
    std::vector<std::string> m_DamageSound; // one of them, by chance
    // A fall from the first height on hurts, more with each metre; nobody survives the second one.
    bool m_UseFallDamage = false;
    float m_MinFallDamageHeight = 4, m_DeathHeight = 30; // metres
    float m_MinFallDamage = 5, m_MaxFallDamage = 90;

    void SetMaxHealth(float value);
    void AddMaxHealth(float add) { SetMaxHealth(m_MaxHealth + add); }
    void SetMaxShield(float value);
    void AddMaxShield(float add) { SetMaxShield(m_MaxShield + add); }
    void SetBig(bool bl) { BigFlag = bl; }
    void SetDamageSound(std::vector<std::string> sounds) { m_DamageSound = std::move(sounds); }
    const std::vector<std::string>& GetDamageSound() const { return m_DamageSound; }

    void Damage(const Hit& hit) override;
    void Heal(float amount) override;
    void HealWithSound(float amount); // the player hears it
    void SoundPlay();
    bool IsSparedBy(const Object& attacker) const; // nothing that they do hurts it

    void Created() override;
    void Enabled() override;
    void Disabled() override;

protected:
    bool IsOutOfReach() const override; // who lies on the ground is left alone
    void PushBack(const Hit& hit, RigidBody& body) override;

private:
    bool IsFriendOf(const Object& attacker) const;
    void Complain(const Hit& hit) const;
    void AskToHitBack(const Object& attacker);
    void SwitchFriendlyFireOn();
    void TellMind(Object* attacker, bool isHurt) const;
    float Weakened(float amount) const;
    void Land(float height);
    void Remember(int CharacterRecord::*what, float value);
};
