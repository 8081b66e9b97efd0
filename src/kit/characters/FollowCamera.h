// Looks at somebody from behind; the player turns the view. Walls push it closer.
#pragma once

#include "engine/objects/Object.h"

class FollowCamera : public ComponentOf<FollowCamera> {
public:
    static constexpr int kOrder = 100; // after everybody has moved

    Ref<Object> Target;
    float Height = 1.3f, Distance = 4.8f;
    float Yaw = 0, Pitch = 10; // degrees; positive pitch looks down
    float LowestPitch = -35, HighestPitch = 70;

    void LateFrame() override;

private:
    void Turn();
    float Room(Vec3 way, float most) const; // from the focus
    float Lean(Vec3 right) const;

    float distance_ = 0, lean_ = 0;
    Vec3 focus_;
    bool isPlaced_ = false;
};
