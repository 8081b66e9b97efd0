// A view fixed behind a head; the player's look takes it round its parent, or turns it where it is.
#pragma once

#include "engine/objects/Object.h"

class CameraRotate : public ComponentOf<CameraRotate> {
public:
    static constexpr int kOrder = 100; // after everybody has moved
    static constexpr float kKnees = 0.5f;

    Ref<Object> targetObj;
    Vec3 targetPos;      // what it goes round
    bool Zrotate = true; // off: never tilts to the side
    bool OnTheSpot = false;
    float Lowest = kKnees; // metres above the feet

    void LateFrame() override;

private:
    void GoRound(Vec3 axis, float degrees);
    void Turn(float degrees);
    void Tilt(float degrees);
};
