// Where the parts of somebody's body are, and what it does by that.
#pragma once

#include "math/Vec.h"

class Object;

struct Body {
    explicit Body(const Object& who); // who has one

    const Object *who, *carrier; // on whom it hangs, if on anybody
    Vec3 hips, chest, head, forward;
    Vec3 hands[2];  // left, right
    bool isFull[2]; // something is in that hand
    bool sits, lies;

    bool Rests() const { return sits || lies; }
    bool IsCarriedBy(const Body& other) const { return carrier == other.who; }
    bool Hugs(const Body& other) const;
    int HandIn(const Body& other) const; // with which it holds one of the other's; -1: with none
    bool Holds(const Body& other) const; // in one of these ways
    bool IsFrozenSince(const Body& before) const; // whoever lives breathes
};

bool HasBody(const Object& who); // a person's
