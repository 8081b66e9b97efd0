// What ties the body of an object to another body, or to the world. The two do not collide.
#pragma once

#include "engine/objects/Object.h"
#include "engine/physics/Backing.h"

#include <optional>

class RigidBody;
class btTypedConstraint;
struct PlacedJoint;

class Joint : public Component {
public:
    Ref<RigidBody> ConnectedTo; // none: the world
    Vec3 Anchor;                // in the object; it keeps its place in the other one
    Vec3 Axis{1, 0, 0};         // in the object; the joint turns about it
    // How the object is turned at rest, as seen from the other one. None: as they stand at first.
    std::optional<Quat> Rest;
    float Strength = 0; // newton metres with which it goes back to how it rests

    void Refresh(); // after a field has been written

private:
    friend class Joints;

    void Enabled() override;
    void Disabled() override;

    virtual Quat Axes() const = 0; // turns the axes that Bullet uses to those in the object
    virtual Quat Middle() const { return {}; } // of what it may turn, as seen from the frame
    virtual std::unique_ptr<btTypedConstraint> Make(const PlacedJoint& sides) const = 0;

    Backing<PlacedJoint> placed_;
};

// Like a door's. Degrees; without limits it goes round.
class HingeJoint : public ComponentOf<HingeJoint, Joint> {
public:
    bool HasLimits = false;
    float Lowest = 0, Highest = 0;

private:
    Quat Axes() const override;
    std::unique_ptr<btTypedConstraint> Make(const PlacedJoint& sides) const override;
};

// Like a shoulder: it twists about the axis, which itself swings within a cone. Degrees.
class ConeTwistJoint : public ComponentOf<ConeTwistJoint, Joint> {
public:
    Vec3 SwingAxis{0, 1, 0};
    float LowTwist = -20, HighTwist = 20;
    float Swing1 = 40, Swing2 = 40; // to each side: about the swing axis, and across both

private:
    Quat Axes() const override;
    Quat Middle() const override;
    std::unique_ptr<btTypedConstraint> Make(const PlacedJoint& sides) const override;
};
