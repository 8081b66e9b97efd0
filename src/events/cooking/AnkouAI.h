// An anglerfish that has come alive. It waddles after whoever comes near, leaps at their head, and
// stays there as a hat until it is beaten or laid out. Its clips tell when it leaps and lands.
#pragma once

#include "engine/objects/Object.h"

class Animator;
class BoxCollider;
class CapsuleCollider;
class Health;
class RigidBody;

class AnkouAI : public ComponentOf<AnkouAI> {
public:
    enum class Mode { None = 0, Chase = 5, JumpReady = 11, Jumping = 13, EatHead = 14 };

    Ref<Object> Target;
    Mode isMode = Mode::None;
    float Speed = 0.2f;
    bool isDie = false;
    float DieAnimeCnt = 0;      // seconds since then, until it lies on its back
    float TargetChangeWait = 0; // seconds until it minds somebody else

    void ResetDeath(); // it is alive
    void LayOut();     // where it lay at first, and dead
    void Take(Object& who);
    void Jumping();
    void EatHeadCheck(bool bl); // bites a head that is near; otherwise, at the end of a leap, walks
    void EatHeadCheckT() { EatHeadCheck(true); }

    static const std::vector<NamedCall> kCalls;
    void Created() override;
    void Step() override;
    void LateFrame() override;
    void TriggerEnter(Collider& other) override;

private:
    void Die();
    void Return();
    void Act();
    void Bite();
    void LetGo(float spares = 0); // its wearer has a body again, after so many seconds
    void Release();
    void BeKnocked(); // its wearer strikes
    void RollOver();
    void Approach(Vec3 to, float speed, bool flies);
    void Show(const char* state) const;
    const Object* Head() const; // changes with the clothes
    Vec3 Aim() const;

    Ref<Animator> animator_;
    Ref<Health> health_;
    Ref<RigidBody> body_;
    Ref<BoxCollider> shape_;
    Ref<CapsuleCollider> hat_; // and the head below it: who strikes there hits the fish
    Ref<Object> held_;         // its wearer, unless that is the player
    Vec3 place_;
    Quat turn_;
};
