// What a vehicle does to whatever it runs into, and what is said aboard. It also knows who drives.
//   car.Get<CarAttack>()->SetAttacker(&driver);
#pragma once

#include "world/breaking/DestructableS.h"

class CharacterController;
class ChatEvent;
class Collider;
class MeshRenderer;
class RigidBody;
class VehicleController;
struct Collision;

class CarAttack : public ComponentOf<CarAttack, DestructableS> {
public:
    uint32_t m_AttackLayer = 0xC0900300; // props, vehicles, people and their enemies
    bool ON = true, AlwaysON = false;    // always: unseen and however slowly
    bool m_DestroyOnCollision = false;
    std::string m_DefaultImpactSound = "Crash";
    Ref<Object> m_Originator; // who drives; the vehicle itself, if nobody does
    bool DamageMaxON = false;
    float DamageMax = 100;
    bool isPlayer = false, isAIPatocar = false;
    Ref<ChatEvent> m_ChatEvent, Passenger_ChatEvent;
    float PassengerChatOffsetYBU = -100; // none kept

    // Found when it starts.
    Ref<VehicleController> m_VehicleController;
    Ref<CharacterController> m_RigidbodyCC; // of an animal
    Ref<RigidBody> m_Rigidbody;
    Ref<MeshRenderer> m_IsRender;
    std::vector<Ref<Collider>> m_Colliders;

    void AttackSwitch(bool m_on, bool col_on);
    void SetAttacker(Object* gobj);
    Object* GetAttacker() const { return m_Originator.Get(); }
    void PlaySound();
    void PassengerChat();
    void ChatOFF();

    void Created() override;
    void CollisionEnter(const Collision& collision) override;

private:
    bool CanRam(const Object& struck) const;
    bool IsHard() const;
    void MakeNoise(const Object& struck);
    void DriverChat();
    void MindPassenger();

    double FrameCnt = -1; // when something was last heard
};
