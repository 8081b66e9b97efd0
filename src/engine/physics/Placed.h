// Colliders and bodies as the simulation keeps them while they run.
#pragma once

#include "engine/physics/Audience.h"
#include "engine/physics/Bullet.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"

#include <optional>

struct PlacedBody;

struct PlacedCollider {
    static constexpr int kTrail = 5;

    Collider& collider;
    const uint32_t number; // in the order of coming
    PlacedBody* body = nullptr;
    std::shared_ptr<btCollisionShape> shape;
    std::unique_ptr<btRigidBody> own; // none while it is a part of a body that physics moves
    btTransform inBody;               // where the shape's middle is
    Vec3 middle, scale;               // as the shape was made
    size_t slot = 0;                  // among those of its object
    std::vector<btTransform> trail;   // where it was in the last steps, while the game moves it
    int restless = 0;                 // steps for which it still counts as moved
    bool isWaiting = false, hasTouched = false;
    Audience audience; // of its object

    Object& object() const { return *collider.object; }
    btTransform Pose() const; // of the shape, in the world
    btTransform InBody() const;
    uint32_t SideNumber() const; // of all that collides as one
};

// Where an object stands below its parent.
struct LocalPose {
    Vec3 position;
    Quat rotation;
};

struct PlacedBody {
    RigidBody& body;
    const uint32_t number;
    int depth = 0;                          // how many bodies are above it
    std::vector<PlacedCollider*> colliders; // all that belong to it
    std::vector<PlacedCollider*> solids; // those that rigid consists of, in the order of its shape
    std::unique_ptr<btCollisionShape> shape; // of rigid, unless that is the only solid's
    std::unique_ptr<btRigidBody> rigid;      // none while kinematic
    btTransform massFrame = btTransform::getIdentity();
    btVector3 velocity{0, 0, 0}, spin{0, 0, 0}; // before the last step, or while there is no rigid

    btTransform pose;             // exact, of the object
    btTransform stood;            // where the object was when last looked at
    LocalPose now, before, shown; // after the last two steps, and what the object was given
    std::optional<Vec3> targetPosition;
    std::optional<Quat> targetRotation;
    bool isWaiting = false, isWritten = false, isPushed = false;
    Audience audience; // of its object

    Object& object() const { return *body.object; }
    bool IsCompound() const { return shape && shape->isCompound(); }
    btTransform Wanted() const; // the object's pose in the world, without smoothing
    void TakeWrites();          // what the game has written to the object
    void Show(const LocalPose& local);
    LocalPose Between(float share) const; // of the last two
    btVector3 VelocityAt(const btVector3& point) const;
};

// What Bullet's objects stand for.
inline bool IsBody(const btCollisionObject& o) { return o.getUserIndex() == 1; }
inline bool IsTrigger(const btCollisionObject& o) { return !o.hasContactResponse(); }
inline PlacedBody& BodyOf(const btCollisionObject& o) {
    return *static_cast<PlacedBody*>(o.getUserPointer());
}
inline PlacedCollider& ColliderOf(const btCollisionObject& o) {
    return *static_cast<PlacedCollider*>(o.getUserPointer());
}
// The part is -1 in contacts that Bullet foresees for fast bodies: then the first one answers.
inline PlacedCollider& ColliderOf(const btCollisionObject& o, int part) {
    if (!IsBody(o)) return ColliderOf(o);
    const PlacedBody& body = BodyOf(o);
    return *body.solids[body.IsCompound() && part > 0 ? size_t(part) : 0];
}
