// Hurts and pushes away whoever comes into it: a blast, a jet of water.
#pragma once

#include "engine/objects/Object.h"

class ImpulseTrigger : public ComponentOf<ImpulseTrigger> {
public:
    bool AttackEnemy = false, AttackPlayer = true;
    bool DontAttackMe = false;             // spares the attacker
    bool DisableTriggerAfterStart = false; // works for a moment, each time it is switched on
    bool AttackerAutoSet = false;          // whoever carries it
    Ref<Object> Attacker;                  // who is to blame; may be nobody
    float radius = 20;
    Vec3 power{300}; // newton seconds
    Vec3 apos;       // of the last hit
    float DamageAmount = 0.01f;
    std::string SoundName = "hit1";
    bool DamageVoiceOn = true; // also cries out when nobody is to blame

    void DisableAfterStartInvoke();

    void Started() override;
    void Enabled() override;
    void TriggerEnter(Collider& other) override;

private:
    bool Means(const Object& who) const;
};
