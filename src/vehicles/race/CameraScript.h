// Follows a racer from behind and above. Other views of whoever drives stay as they are.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/camera/CameraArm.h"

class CameraScript : public ComponentOf<CameraScript> {
public:
    static constexpr int kOrder = 101; // after the view of whoever drives

    Ref<Object> target;
    float distance = 10, height = 3;              // metres
    float heightDamping = 2, rotationDamping = 3; // shares of the way in a second

    void LateFrame() override;

private:
    bool IsHidden(Vec3 eye) const;
    float Lift(Vec3 eye, float seconds);

    CameraArm arm_;
    Ref<Object> followed_;
    float yaw_ = 0, height_ = 0, lift_ = 0;
};
