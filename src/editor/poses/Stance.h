// How the body is in a pose, worked out before anybody takes it. All metres are those of an adult.
#pragma once

#include "engine/animation/AnimationStates.h"
#include "math/Bounds.h"
#include "math/Rotation.h"

#include <optional>
#include <string_view>
#include <vector>

struct Stance {
    Vec3 feet, head;
    float hips = 0, top = 0;
    bool looksRight = false; // lying on that side

    bool IsStooped() const { return head.y < 1.2f; } // no match for somebody who stands
    bool IsBent() const { return hips > 0.25f && head.y < hips + 0.35f; } // on all fours, mostly
    bool IsLying() const { return top < 0.75f && Length(Level(head - feet)) >= 0.8f; }
};

// None for animals, and where the legs go on as before.
std::optional<Stance> StanceOf(const AnimationStates& states, std::string_view pose);

// All that somebody goes through in the course of a pose: where hands, feet and head get, as far as
// that layer moves them; what lies on the floor or close to it, of somebody of that size; and
// whether a bag on the shoulder would stick out, or be in the floor.
std::vector<Vec3> EndsOf(const AnimationStates& states, std::string_view pose,
                         AnimationLayer layer);
Bounds LowPartsOf(const AnimationStates& states, std::string_view pose, float size);
bool LeavesNoBag(const AnimationStates& states, std::string_view pose);
