// The view of whoever drives. It sits beside the one that follows people; one of the two is on.
#pragma once

#include "engine/objects/Object.h"
#include "kit/characters/camera/CameraArm.h"

class VehicleCameraController : public ComponentOf<VehicleCameraController> {
public:
    static constexpr int kOrder = 100; // after everybody has moved

    enum Mode : int { Attached, SmoothFollow, Orbit, OrbitFar, ModeCount };
    int mode = SmoothFollow, modeBU = SmoothFollow; // the second one while a window borrows it
    Ref<Object> target;                             // a car or a motorbike

    void NextCameraMode();

    void Enabled() override { isPlaced_ = false, glance_ = {}; }
    void LateFrame() override;

private:
    struct Wish; // where to look from
    void LookAbout(float seconds);
    bool LooksBack();
    Wish Behind(float seconds);
    Wish Around(float seconds);
    void Look(const Wish& wish, float seconds);

    CameraArm arm_;
    bool isPlaced_ = false;
    int shown_ = -1; // the mode
    Ref<Object> followed_;
    float yaw_ = 0, pitch_ = 0, distance_ = 0; // as it shows
    Vec2 glance_;                              // of the player, to the side and down
    float rested_ = 0;                         // seconds since it moved
    float turning_ = 0;                        // of the car, degrees a second
    float heading_ = 0;                        // of the car in the last frame
    float reversed_ = 0;                       // seconds for which it has driven backwards
};
