// How arms and legs bend so that their end comes to a place, for bones as in people/Skeleton.h.
#pragma once
#include "math/Rotation.h"

namespace art {

struct LimbBend {
    Quat upper; // of the upper bone, in the space in which the way is given
    Quat lower; // of the lower bone, in the upper one: a hinge
};

// The way leads from the limb's top to its end; what is too far away is pointed at. The pole says
// to which side elbow or knee go.
LimbBend BendArm(Vec3 way, Vec3 pole, float upper, float lower, bool right);
LimbBend BendLeg(Vec3 way, Vec3 pole, float upper, float lower);

// Of the angle between the upper bone and the way to the limb's end.
float CosineAtTop(float far, float upper, float lower);

// Where people have their elbow when they reach somewhere, both in the chest's frame.
Vec3 ElbowWay(Vec3 to, bool right);

Vec3 Upright(Vec3 v, Vec3 to); // what of v stands at right angles to `to`

} // namespace art
