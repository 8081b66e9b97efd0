// The view of whoever drives, on or above the camera that follows people. One of the two is on.
#pragma once

#include "engine/objects/Object.h"

class VehicleCameraController : public ComponentOf<VehicleCameraController> {
public:
    enum Mode : int { Attached, SmoothFollow, Orbit, OrbitFar };
    int mode = SmoothFollow, modeBU = SmoothFollow; // the second one while a window borrows it
    Ref<Object> target;                             // a car or a motorbike
};
