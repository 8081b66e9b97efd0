// Moves a character and runs its abilities, once each physics step. Its capsule begins above the
// knee, and a ray holds it over the ground, so that stairs and slopes never touch it.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/Errand.h"
#include "kit/characters/abilities/AbilityList.h"

#include <optional>

class Collider;
class CapsuleCollider;
class CharacterIK;
class RigidBody;
struct RayHit;

class CharacterController : public ComponentOf<CharacterController>, public AbilityList {
public:
    // Its measures.
    float Height = 1.7f, Radius = 0.3f;
    float m_MaxStepHeight = 0.35f;     // the highest one it climbs
    float SteepestSlope = 50;          // degrees
    float m_RotationSpeed = 720;       // degrees a second
    Vec3 m_GroundSpeed{3.6f, 0, 3.6f}; // metres a second with the stick at its end
    Vec3 m_StepOffset;                 // where it feels for steps, from the middle
    float Acceleration = 22,
          m_AirSpeed = 4; // metres a second squared, on the ground and in the air
    float Weight = 1.5f;  // by which it falls faster than things do, so that jumps are brisk
    float IdleFriction = 1, MovingFriction = 0, AirFriction = 0;

    // How it is now.
    bool m_Moving = false, m_Grounded = false;
    bool m_UseRootMotion = false; // else it goes as the stick asks
    Vec3 m_InputVector;           // the stick: x to the right, z ahead
    Vec3 m_RelativeInput;         // the same as the body sees it
    Quat m_LookRotation;          // where the stick's ahead is
    std::optional<Vec3> m_AimAt;  // it faces this place, wherever it goes
    float m_PrevGroundHeight = 0;
    Ref<CapsuleCollider> m_CapsuleCollider;
    std::vector<Ref<Collider>> m_LinkedColliders; // that go with the capsule

    // Asked for once or each step; it stays until the next call.
    void Move(float horizontal, float forward, Quat look);
    virtual void StopMovement();
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);
    void BePushed(Vec3 velocity);                          // soon it stands firm again
    void Leap(float speed);                                // upwards, off the ground
    const Object* Ground() const { return ground_.Get(); } // what it stands on

    // At once.
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    void StayAt(Vec3 position, Quat rotation); // asked for each step by whoever holds it
    // On foot; then the ability's InPosition runs. It gives up and is placed there after a while.
    void MoveToTarget(Vec3 position, Quat rotation, float slowest, Ability& forAbility);
    bool IsMovingToTarget() const { return bool(errand_); }
    void AbilityHasStopped(const Ability& ability); // nobody goes there for it any more

    void Created() override; // adds the body and its capsule
    void Step() override;
    void Frame() override;
    void Disabled() override;

protected:
    virtual Vec3 LimitedInput(Vec3 input) const { return input; }
    virtual void ApplyExternalForces(Vec3& /*velocity*/) {}
    virtual bool CanTurn() const { return true; }
    virtual bool HasGrip() const { return true; } // without, the ground leads it downhill
    virtual float Friction() const;
    virtual bool GivesWay(const Collider& thing) const; // to who runs into it
    void UpdateFriction();

private:
    void FreeLimbs();
    void StandStill();
    void GoToTarget();
    bool TurnTo(Quat rotation);
    void Arrive();
    void ArriveUnseen();
    void CheckGround();
    bool IsTooHigh(const RayHit& ground) const;
    bool IsWide(const RayHit& ground) const;
    void CheckEdges(bool isOverGround);
    void CheckMovement();
    void UpdateMovement();
    void UpdateRotation();
    void UpdateHeight();
    void PushOn(float seconds);
    void StopAtFurniture();
    Vec3 WantedVelocity() const;
    void FeelPushes(Vec3 velocity);

    struct Turning {                // on its feet
        float yaw = 0, fastest = 0; // degrees, and those a second; 0: does not turn
    };

    Ref<RigidBody> body_;
    Ref<CharacterIK> limbs_;
    Ref<Object> ground_;
    Errand errand_;
    Turning turning_;
    Vec3 own_, pushed_; // velocities of the last step: by its own will, and by others'
    Vec3 groundNormal_{0, 1, 0};
    float groundHeight_ = 0, heightChange_ = 0;
    float hanging_ = 0; // seconds
    bool isRising_ = false, isLanding_ = false;
};
