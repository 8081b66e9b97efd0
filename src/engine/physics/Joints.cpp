/*
 * Keeps a record of each running joint and gives it a Bullet constraint once its bodies are
 * placed. Add only marks it as waiting; Tie finds the frames and builds the constraint, and Untie
 * takes it away again. In a step, Follow first updates frames held by kinematic bodies, then
 * Strain turns joints with strength back towards rest.
 */
#include "engine/physics/Joints.h"

btTransform PlacedJoint::InFirst() const {
    if (!other) return inOther;
    // Bullet counts from the centre of mass. Without a rigid body the other side is Bullet's fixed
    // body, so its pose carries the frame into the world.
    return (other->rigid ? other->massFrame.inverse() : other->pose) * inOther;
}

void Joints::Add(Joint& joint) {
    joints_.push_back(std::make_unique<PlacedJoint>(joint));
    joint.placed_ = joints_.back().get();
    isWaiting_ = true;
}

void Joints::Remove(Joint& joint) {
    if (!joint.placed_) return;
    // The world has a plain pointer to the constraint, which must be gone before the record is
    // erased.
    Untie(*joint.placed_);
    std::erase_if(joints_, [&](const auto& one) { return one.get() == joint.placed_.Get(); });
    joint.placed_ = nullptr;
}

void Joints::Tie() {
    if (!std::exchange(isWaiting_, false)) return;
    for (const auto& joint : joints_)
        if (!joint->constraint) Tie(*joint);
}

void Joints::Tie(PlacedJoint& j) {
    const RigidBody* own = j.joint.object->GetAbove<RigidBody>();
    const RigidBody* other = j.joint.ConnectedTo.Get();
    // Only an empty reference means the world; one whose body is missing has to wait.
    const bool isOtherGone = j.joint.ConnectedTo.id() && (!other || !other->placed_);
    if (!own || !own->placed_ || isOtherGone) return;
    j.own = own->placed_.Get();
    j.other = other ? other->placed_.Get() : nullptr;
    // Found once and kept, so that tying again later does not take a bent pose for the rest.
    if (!j.hasFrames) FindFrames(j);
    if (!j.own->rigid) return;

    j.constraint = j.joint.Make(j);
    j.held = j.InFirst();
    for (PlacedBody* body : {j.own, j.other})
        if (body && body->rigid) { // or what hangs together would never come to rest
            body->rigid->setRollingFriction(0.02f);
            body->rigid->setSpinningFriction(0.02f);
            body->rigid->activate(true);
        }
    world_.addConstraint(j.constraint.get(), true);
}

void Joints::FindFrames(PlacedJoint& j) const {
    const Joint& joint = j.joint;
    j.inOwn = ToBullet(j.own->object().WorldScale() * joint.Anchor, joint.Axes());
    const btTransform from = j.other ? j.other->pose : btTransform::getIdentity();
    // The same place and turn, seen from the other side: with both unturned, own at x = 3, other
    // at x = 1 and no anchor, it is 2.
    j.inOther = from.inverse() * j.own->pose * j.inOwn;
    if (joint.Rest) j.inOther.setRotation(ToBullet(*joint.Rest * joint.Axes()));
    // Centres uneven limits: a twist from -20 to 60 becomes 40 to each side of 20.
    j.inOther.setBasis(j.inOther.getBasis() * btMatrix3x3(ToBullet(joint.Middle())));
    j.hasFrames = true;
}

void Joints::Untie(const PlacedBody& body) {
    for (const auto& joint : joints_) {
        if (joint->own == &body || joint->other == &body) {
            Untie(*joint);
            joint->own = joint->other = nullptr;
        }
        isWaiting_ |= !joint->constraint;
    }
}

void Joints::Untie(PlacedJoint& j) {
    if (!j.constraint) return;
    // Sleeping bodies would otherwise stay hanging where the joint had held them.
    for (const PlacedBody* body : {j.own, j.other})
        if (body && body->rigid) body->rigid->activate(true);
    world_.removeConstraint(j.constraint.get());
    j.constraint.reset();
}

void Joints::Follow() {
    for (const auto& j : joints_) {
        if (!j->constraint || !j->other || j->other->rigid) continue;
        const btTransform first = j->InFirst(), second = j->InSecond();
        // A partner that stands still must not keep waking the body that hangs on it.
        if (first == j->held) continue;
        j->held = first;
        if (j->constraint->getConstraintType() == HINGE_CONSTRAINT_TYPE)
            static_cast<btHingeConstraint&>(*j->constraint).setFrames(first, second);
        else
            static_cast<btConeTwistConstraint&>(*j->constraint).setFrames(first, second);
        j->own->rigid->activate(true);
    }
}

void Joints::Strain(float seconds) {
    constexpr float kHurry = 5; // the share of the way back that it would go each second
    for (const auto& j : joints_) {
        const float most = j->joint.Strength * seconds;
        if (!j->constraint || most <= 0 || !j->own->rigid->isActive()) continue;
        btRigidBody &other = j->First(), &own = j->Second();
        btQuaternion back =
            (j->other ? j->other->pose.getRotation() : btQuaternion::getIdentity()) *
            ToBullet(j->joint.Rest.value_or(Quat{})) * j->own->pose.getRotation().inverse();
        // Both signs mean the same turn; this picks the short way, 90 degrees instead of 270.
        if (back.w() < 0) back = -back;
        const btVector3 change = back.getAxis() * (back.getAngle() * kHurry) +
                                 other.getAngularVelocity() - own.getAngularVelocity();
        btVector3 push =
            (own.getInvInertiaTensorWorld() + other.getInvInertiaTensorWorld()).inverse() * change;
        // Strength limits the impulse of a step: 30 newton metres over 0.02 seconds allow 0.6.
        if (push.length() > most) push *= most / push.length();
        own.applyTorqueImpulse(push);
        other.applyTorqueImpulse(-push);
    }
}
