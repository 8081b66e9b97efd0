// The joints that run, tied whenever both of their bodies are there.
#pragma once

#include "engine/physics/Joint.h"
#include "engine/physics/Placed.h"

struct PlacedJoint {
    Joint& joint;
    PlacedBody* own = nullptr;
    PlacedBody* other = nullptr; // none: the world
    btTransform inOwn, inOther;  // the joint as it rests in both objects
    btTransform held;            // where a kinematic other side holds it
    std::unique_ptr<btTypedConstraint> constraint;
    bool hasFrames = false;

    // The other side comes first. A kinematic one is a point of the world that moves.
    btRigidBody& First() const {
        return other && other->rigid ? *other->rigid : btTypedConstraint::getFixedBody();
    }
    btRigidBody& Second() const { return *own->rigid; }
    btTransform InFirst() const;
    btTransform InSecond() const { return own->massFrame.inverse() * inOwn; }
};

class Joints {
public:
    explicit Joints(btDiscreteDynamicsWorld& world) : world_(world) {}
    void Add(Joint& joint);
    void Remove(Joint& joint);
    void Untie(const PlacedBody& body); // before physics lets go of it
    void Tie();                         // all that wait for it
    void Follow();                      // kinematic bodies, which hold the others
    void Strain(float seconds);         // those that have strength

private:
    void Tie(PlacedJoint& joint);
    void Untie(PlacedJoint& joint);
    void FindFrames(PlacedJoint& joint) const;

    btDiscreteDynamicsWorld& world_;
    std::vector<std::unique_ptr<PlacedJoint>> joints_;
    bool isWaiting_ = false;
};
