/*
 * Follows the corners of somebody's path at their present pace, taken as constant, and stays at
 * the last corner once the path is used up.
 */
#include "vehicles/traffic/Walk.h"

#include "engine/navigation/NavAgent.h"

// Without a path one goes on straight ahead.
Walk::Walk(const NavAgent& who)
    : pace_(Length(who.Velocity())), at_(who.object->Position()), corners_(who.Corners()) {
    constexpr float kFar = 10; // seconds
    if (corners_.empty()) corners_ = {at_ + who.Velocity() * kFar};
}

Vec3 Walk::PlaceIn(float seconds) const {
    Vec3 at = at_;
    float left = pace_ * seconds;
    for (const Vec3 corner : corners_) {
        const float far = Distance(at, corner);
        // Here far is greater than left, so it is never 0 as a divisor.
        if (far > left) return Blend(at, corner, left / far);
        left -= far;
        at = corner;
    }
    return at;
}
