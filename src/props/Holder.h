// What a prop is held by, or stands on: a part of somebody's body, or a piece of furniture.
#pragma once

#include "math/Rotation.h"

class Animator;
class Object;

struct Holder {
    enum class Part { RightHand, LeftHand, Head, Shoulder, Body, Seat };

    explicit Holder(Object& trm);

    Object& trm;
    const Animator* body; // of whom it is a part; none: furniture
    Part part;

    bool IsHand() const { return part == Part::RightHand || part == Part::LeftHand; }
};

// A palm in the space of its right wrist, and how large things are in it.
struct Palm {
    Vec3 at;
    float size;
};
inline constexpr Palm kGrownPalm{{0.078f, -0.030f, 0.008f}, 1}; // for which the poses are written
Palm PalmOf(const Animator& body);
Mat4 WristOf(const Holder& hand); // where a person's would be, seen from the bone

Object* AnimalsHead(Object& who); // the place of a person's head in it; none: a person
