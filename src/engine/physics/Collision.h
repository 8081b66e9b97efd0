// What a component is told when something solid touches it.
#pragma once

#include "math/Vec.h"

#include <span>

class Collider;
class RigidBody;

struct Contact {
    Vec3 point, normal; // the normal points from the other side to this one
    float impulse = 0;  // newton seconds
};

struct Collision {
    Collider& own;
    Collider& other;
    RigidBody* body = nullptr; // of the other side
    Vec3 point, normal;        // of the first contact
    Vec3 relativeVelocity;     // of the other side as seen from this one, before the impact
    float impulse = 0;         // of all contacts together
    std::span<const Contact> contacts = {}; // none at the end of a touch
};
