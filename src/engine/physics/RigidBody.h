// Lets physics move an object, together with all colliders on it and below it. Writing the object's
// pose places it anew; it keeps its velocity.
#pragma once

#include "engine/objects/Object.h"
#include "engine/physics/Backing.h"

class Space;
class btRigidBody;
struct PlacedBody;

// What a body cannot do: bits, for SetConstraints. Axes are those of the world.
namespace Freeze {
constexpr uint8_t None = 0, PositionX = 2, PositionY = 4, PositionZ = 8, Position = 14,
                  RotationX = 16, RotationY = 32, RotationZ = 64, Rotation = 112, All = 126;
}

enum class Push {
    Force,          // newtons, until the next step
    Acceleration,   // the same for any mass
    Impulse,        // newton seconds, at once
    VelocityChange, // at once, the same for any mass
};

class RigidBody : public ComponentOf<RigidBody> {
public:
    float Mass() const { return mass_; }
    void SetMass(float kilograms);
    // Nothing moves a kinematic body but the game.
    bool IsKinematic() const { return isKinematic_; }
    void SetKinematic(bool kinematic);
    // For builders: a door, a ride. Kinematic, and no trigger notices its solid parts.
    void MakeScenery() { isKinematic_ = isScenery_ = true; }
    bool IsScenery() const { return isScenery_; }
    bool HasGravity() const { return hasGravity_; }
    void SetGravity(bool gravity);
    uint8_t Constraints() const { return constraints_; }
    void SetConstraints(uint8_t freeze);
    float Drag() const { return drag_; } // share of the velocity lost each second
    float AngularDrag() const { return angularDrag_; }
    void SetDrag(float drag, float angularDrag);
    // While off, all colliders of the body pass through everything unnoticed.
    bool DetectsCollisions() const { return detectsCollisions_; }
    void SetDetectCollisions(bool detect);
    // For small fast things, which would pass a thin wall between two steps.
    bool IsFast() const { return isFast_; }
    void SetFast(bool fast);

    // Motion; velocities in metres and radians a second.
    Vec3 Velocity() const;
    void SetVelocity(Vec3 velocity);
    Vec3 AngularVelocity() const;
    void SetAngularVelocity(Vec3 velocity);
    void Halt(); // and whatever pushes it just now is forgotten
    Vec3 VelocityAt(Vec3 point) const;
    // The exact pose; that of the object is smoothed between two steps while frames are drawn.
    Vec3 Position() const;
    Quat Rotation() const;
    Vec3 CenterOfMass() const;           // in the world
    void SetCenterOfMass(Vec3 inObject); // in place of that of the colliders

    // Pushing.
    void AddForce(Vec3 force, Push push = Push::Force);
    void AddForceAt(Vec3 force, Vec3 point, Push push = Push::Force);
    void AddTorque(Vec3 torque, Push push = Push::Force);
    // Weaker with the distance, none beyond the radius; 0 is without end. The blow comes from
    // this much below the centre, which throws things up.
    void AddExplosion(float force, Vec3 center, float radius, float below = 0,
                      Push push = Push::Force);

    // Of a kinematic body, within the next step: it pushes and carries what is in its way.
    void MovePosition(Vec3 position);
    void MoveRotation(Quat rotation);

    bool IsSleeping() const;
    void Sleep();
    void WakeUp();

private:
    friend class Joints;
    friend class Wheel;
    friend class Space;

    void Enabled() override;
    void Disabled() override;
    void Reparented() override { Renew(); }
    static Space& TheSpace();
    void Renew();
    void Adjust();
    btRigidBody* Rigid() const; // none while nothing moves it
    btRigidBody* Awake() const;
    void AddTorqueFrom(Vec3 torque, bool isAtOnce);

    float mass_ = 1, drag_ = 0, angularDrag_ = 0.05f;
    uint8_t constraints_ = Freeze::None;
    bool isKinematic_ = false, hasGravity_ = true, detectsCollisions_ = true, isFast_ = false;
    bool isScenery_ = false, hasOwnCenter_ = false;
    Vec3 ownCenter_;
    Vec3 velocity_, angularVelocity_; // to begin with
    Backing<PlacedBody> placed_;
};
