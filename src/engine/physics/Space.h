// Bullet's world and our objects, each kept up to date with the other.
#pragma once

#include "engine/physics/Contacts.h"
#include "engine/physics/Filter.h"
#include "engine/physics/Joints.h"
#include "engine/physics/Overlap.h"
#include "engine/physics/RestingWorld.h"
#include "engine/physics/Touches.h"

#include <unordered_map>

class Space {
public:
    Space();
    ~Space();

    // Who takes part; places are found before the next step or question.
    void Add(Collider& collider);
    void Remove(Collider& collider);
    void Renew(Collider& collider); // its shape, kind, layer or body has changed
    void Add(RigidBody& body);
    void Remove(RigidBody& body);
    void Renew(RigidBody& body);
    void TakeIn();                               // all changes up to now
    PlacedBody* BodyAbove(const Object* object); // or on it

    // Motion.
    void Step(float seconds);
    void ShowExact();
    void Blend(float share);
    btTransform ExactPose(PlacedBody& body) const;
    void Aim(RigidBody& body) { aimed_.emplace_back(body); } // it has a target now

    void Adjust(PlacedBody& body); // to fields that can change while it moves
    void Ignore(int layerA, int layerB, bool ignore);
    void LookAgain(PlacedCollider& collider); // at who may meet it
    void SetGravity(const btVector3& gravity);

    RestingWorld& World() { return world_; }
    const Filter& Rules() const { return filter_; }
    Joints& AllJoints() { return joints_; }

private:
    // All that runs on one object.
    struct Residents {
        std::vector<std::unique_ptr<PlacedCollider>> colliders;
        std::unique_ptr<PlacedBody> body;
        bool isPostponed = false; // to the next step
    };
    struct Dispatcher : btCollisionDispatcher {
        Dispatcher(btCollisionConfiguration* config, Space& space)
            : btCollisionDispatcher(config), space(space) {}
        Space& space;
    };
    static void Meet(btBroadphasePair& pair, btCollisionDispatcher& dispatcher,
                     const btDispatcherInfo& info);
    void MeetTrigger(btCollisionObject& a, btCollisionObject& b);

    Residents* Find(const Object& object);
    void WaitBelow(PlacedBody& body);
    void Wait(PlacedCollider& collider);
    void Wait(PlacedBody& body);
    void Settle(PlacedCollider& collider);
    void SettleOwn(PlacedCollider& collider);
    void Unsettle(PlacedCollider& collider);
    void Build(PlacedBody& body);
    btVector3 GiveShape(PlacedBody& body, float mass);
    void Demolish(PlacedBody& body);
    void Disturb(PlacedCollider& collider);

    void FollowMoved();
    void Follow(Object& object);
    void Follow(PlacedBody& body);
    void Follow(PlacedCollider& collider);
    void MovePart(PlacedCollider& collider);
    void Place(PlacedBody& body, const btTransform& to);
    void Carry(PlacedBody& body, const btTransform& to);
    void Move(PlacedCollider& collider);
    bool RidesAlong(const btTransform& from, const btTransform& to) const;
    void SmoothSpeeds();
    void MoveToTargets(float seconds);
    void MoveToTarget(PlacedBody& body, float seconds);
    void HoldFrozen();
    static void StopNonsense(PlacedBody& body);
    void WriteBack();
    void WriteBack(PlacedBody& body);
    void CalmDown();

    Contacts config_;
    Dispatcher dispatcher_{&config_, *this};
    btDbvtBroadphase tree_;
    btSequentialImpulseConstraintSolver solver_;
    RestingWorld world_{&dispatcher_, &tree_, &solver_, &config_};
    Filter filter_;
    Touches touches_;
    Joints joints_{world_};

    std::unordered_map<uint32_t, Residents> residents_; // by the object's id
    std::vector<PlacedBody*> bodies_;                   // those above others first
    std::vector<PlacedBody*> loose_; // those among them that are moved by physics
    std::vector<Ref<Collider>> waitingColliders_;
    std::vector<Ref<RigidBody>> waitingBodies_;
    uint32_t lastNumber_ = 0;
    uint32_t steps_ = 0;

    struct Ride {
        btTransform from, to;
    };
    std::vector<PlacedBody*> moved_;
    std::vector<PlacedCollider*> movers_, restless_;
    std::vector<Ride> rides_;
    std::vector<Ref<Object>> postponed_;
    std::vector<Ref<RigidBody>> moving_; // in the last step
    std::vector<Ref<RigidBody>> aimed_, pushed_; // to targets: in the next step, and in the last
    bool isBlended_ = false;
    float stepSeconds_ = 0.02f;
};
