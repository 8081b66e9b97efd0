#include "engine/physics/Joint.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Space.h"

namespace {

// At a right angle to the axis, as near to the wanted direction as can be.
Vec3 Across(Vec3 axis, Vec3 wanted) {
    Vec3 across = wanted - axis * Dot(axis, wanted);
    if (Length(across) < 1e-3f) across = Cross(axis, {axis.y, axis.z, axis.x});
    if (Length(across) < 1e-3f) across = Cross(axis, {1, 0, 0});
    return Normalize(across);
}

} // namespace

void Joint::Enabled() { Game::Instance().physics.space_->AllJoints().Add(*this); }
void Joint::Disabled() { Game::Instance().physics.space_->AllJoints().Remove(*this); }

void Joint::Refresh() {
    if (!placed_) return;
    Disabled();
    Enabled();
}

Quat HingeJoint::Axes() const { // it turns about z
    const Vec3 z = Normalize(Axis), x = Across(z, {0, 1, 0});
    return RotationOf(x, Cross(z, x), z);
}

std::unique_ptr<btTypedConstraint> HingeJoint::Make(const PlacedJoint& sides) const {
    auto hinge = std::make_unique<btHingeConstraint>(sides.First(), sides.Second(), sides.InFirst(),
                                                     sides.InSecond());
    if (HasLimits) hinge->setLimit(-Rad(Highest), -Rad(Lowest)); // Bullet turns the first side
    return hinge;
}

Quat ConeTwistJoint::Axes() const { // it twists about x; the first swing is about z
    const Vec3 x = Normalize(Axis), z = Across(x, SwingAxis);
    return RotationOf(x, Cross(z, x), z);
}

Quat ConeTwistJoint::Middle() const { return About({1, 0, 0}, (LowTwist + HighTwist) / 2); }

std::unique_ptr<btTypedConstraint> ConeTwistJoint::Make(const PlacedJoint& sides) const {
    auto joint = std::make_unique<btConeTwistConstraint>(sides.First(), sides.Second(),
                                                         sides.InFirst(), sides.InSecond());
    joint->setLimit(Rad(Swing1), Rad(Swing2), Rad((HighTwist - LowTwist) / 2), 1, 0.3f, 1);
    for (int axis = 3; axis < 6; ++axis) // hard ends would keep what lies from ever coming to rest
        joint->setParam(BT_CONSTRAINT_CFM, 0.2f, axis);
    return joint;
}
