// A way to look at a character: how far away, how high, how softly.
#pragma once

#include "math/Vec.h"

#include <string_view>

struct CameraState {
    Vec3 m_CameraOffset{0.3f, 0, -3.85f}; // from the anchor: right, up, and forward as it looks
    float m_VerticalOffset = 0.45f;       // more height, which the player may change
    float m_MoveSmoothing = 0.07f;        // seconds after which a third of a way is left
    float m_TurnSmoothing = 0.02f;
    float m_MinPitchLimit = -35, m_MaxPitchLimit = 70; // degrees; down is positive
    float m_FieldOfView = 48;
    float m_CollisionRadius = 0.15f; // slimmer than a figure: a wall beside it is not in the way
};

// The states by name: "Default" and others that suit a body, and those that change whichever of
// them shows while somebody swims, falls or looks closer. False: there is no such state.
bool ApplyCameraState(std::string_view name, CameraState& to);
