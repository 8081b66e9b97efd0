// Keeps a shower of petals or the like over the camera, or over the player.
#pragma once

#include "engine/objects/Object.h"

class FollowTarget : public ComponentOf<FollowTarget> {
public:
    enum class targetType { Camera, Player };

    targetType mTargetType = targetType::Camera;

    void Created() override { Frame(); }
    void Frame() override; // also while time stands still
};
