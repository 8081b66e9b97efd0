// A way to look at a character, by name: how far away, how high, how softly.
#pragma once

#include "math/Vec.h"

#include <string>
#include <vector>

struct CameraState {
    std::string name = "Default";
    Vec3 m_CameraOffset{0.3f, 0, -3.85f}; // from the anchor: right, up, and forward as it looks
    float m_VerticalOffset = 0.45f;       // more height, which the player may change
    float m_MoveSmoothing = 0.07f;        // seconds after which a third of a way is left
    float m_TurnSmoothing = 0.03f;
    float m_MinPitchLimit = -35, m_MaxPitchLimit = 70; // degrees; down is positive
    float m_FieldOfView = 48;
    float m_CollisionRadius = 0.15f; // slimmer than a figure: a wall beside it is not in the way
};

// For figures of 1.2 to 1.8 m, for giants of four times that size, and for those of a fifth.
const std::vector<CameraState>& CameraStates();
