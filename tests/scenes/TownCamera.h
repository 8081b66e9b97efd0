// The whole town, with the camera in the test's own hands.
#pragma once

#include "core/camera/Cameras.h"
#include "kit/characters/camera/CameraController.h"
#include "scenes/Town.h"

class TownCameraTest : public TownTest {
protected:
    void LookFrom(Vec3 eye, float yaw = 0, int frames = 20) {
        CameraController& camera = *System().cameras->m_CameraController;
        camera.SetEnabled(false);
        camera.object->SetPose(eye, Turned({0, yaw, 0}));
        Frames(frames);
    }
};
