// Bowls over whoever it bumps into, and throws things aside: a giant, a wild ride, a heavy weapon.
#pragma once

#include "engine/objects/Object.h"

class CharacterStatus;
class RigidBody;

class ImpulseCollider : public ComponentOf<ImpulseCollider> {
public:
    bool isWeapon = false;     // of whoever carries it
    Ref<Object> Originalobj;   // who is to blame
    bool AttackerNull = false; // nobody is
    bool HitEffect = true;     // shows also what does no harm
    float RagdollTime = 5;     // seconds
    int DamageNum = 20;
    std::string SoundName = "hit1";

    void Created() override;
    void CollisionEnter(const Collision& collision) override;

private:
    void Bump(CharacterStatus& who, Vec3 point);
    void Throw(RigidBody& thing, Vec3 point);
};
