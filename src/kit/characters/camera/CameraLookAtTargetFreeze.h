// Glides towards something and keeps looking at it, in place of the CameraController.
#pragma once

#include "engine/objects/Object.h"

class CameraLookAtTargetFreeze : public ComponentOf<CameraLookAtTargetFreeze> {
public:
    static constexpr int kOrder = 100; // after everybody has moved

    Ref<Object> target;
    float speed = 0.5f;
    bool ZoomTarget = true;
    Vec3 Zoom_offset; // from the target to where the view settles

    void LateFrame() override;
};
