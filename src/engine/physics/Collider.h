// The shapes that things bump into. Several may sit on one object. They belong to the nearest body
// above them, itself included; without one they are part of the ground.
#pragma once

#include "engine/objects/Object.h"
#include "engine/physics/Backing.h"
#include "math/Bounds.h"

class CollisionMesh;
class RigidBody;
class btCollisionShape;
struct PlacedCollider;

class Collider : public Component {
public:
    // A trigger only notices what touches it.
    bool IsTrigger() const { return isTrigger_; }
    void SetTrigger(bool trigger);

    // Friction 0 slides on anything, 10 holds on a steep slope. Of two bounces the larger counts.
    float Friction() const { return friction_; }
    void SetFriction(float friction) { friction_ = friction; }
    float Bounce() const { return bounce_; }
    void SetBounce(float bounce) { bounce_ = bounce; }

    void Refresh(); // after a measure of the shape has been written

    RigidBody* Body() const;
    // Of a collider that is switched off both are about its object's position.
    ::Bounds Bounds() const;
    Vec3 ClosestPoint(Vec3 point) const; // the point itself when it is inside

private:
    friend class Filter;
    friend class Physics;
    friend class Space;

    void Enabled() override;
    void Disabled() override;
    void LayerChanged() override { Refresh(); }
    void Reparented() override { Refresh(); }

    virtual Vec3 Middle() const = 0; // of the shape, in the object
    // The larger the object's scale, the larger the shape. Moving bodies need convex ones.
    virtual std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool convex) const = 0;

    bool Ignores(const Collider& other) const;

    bool isTrigger_ = false;
    float friction_ = 0.6f, bounce_ = 0;
    std::vector<Ref<Collider>> ignored_;
    Backing<PlacedCollider> placed_;
};

class BoxCollider : public ComponentOf<BoxCollider, Collider> {
public:
    Vec3 Center, Size{1};

private:
    Vec3 Middle() const override { return Center; }
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool convex) const override;
};

class SphereCollider : public ComponentOf<SphereCollider, Collider> {
public:
    Vec3 Center;
    float Radius = 0.5f; // grows with the largest of the scales

private:
    Vec3 Middle() const override { return Center; }
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool convex) const override;
};

class CapsuleCollider : public ComponentOf<CapsuleCollider, Collider> {
public:
    Vec3 Center;
    float Radius = 0.5f, Height = 2; // from end to end
    int Axis = 1;                    // that it lies along: 0 x, 1 y, 2 z

private:
    Vec3 Middle() const override { return Center; }
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool convex) const override;
};

class MeshCollider : public ComponentOf<MeshCollider, Collider> {
public:
    std::shared_ptr<const CollisionMesh> Mesh;
    bool Convex = false; // wrapped tightly; on a body that physics moves it always is

private:
    Vec3 Middle() const override { return {}; }
    std::shared_ptr<btCollisionShape> MakeShape(Vec3 scale, bool convex) const override;
};
