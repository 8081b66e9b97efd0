/*
 * Each late frame the look axes are added to the Yaw and Pitch of the CameraController on the same
 * object, and its "Zoom" state follows the button.
 */
#include "kit/characters/camera/CameraHandler.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/characters/camera/CameraController.h"

void CameraHandler::Zoom(bool on) {
    auto* camera = object->Get<CameraController>();
    if (camera && on != isZoomed_) camera->ChangeState("Zoom", on);
    isZoomed_ = on;
}

void CameraHandler::LateFrame() {
    auto* camera = object->Get<CameraController>();
    if (!camera || !camera->IsRunning()) return;
    const Input& input = Game::Instance().input;
    // What is seen larger passes faster.
    const float share =
        std::min(camera->ActiveState().m_FieldOfView / CameraState().m_FieldOfView, 1.f);
    // With a field of view of 28 against the default 48, the axes count about 0.58.
    camera->Yaw += input.Axis("Mouse X") * share;
    camera->Pitch -= input.Axis("Mouse Y") * share;
    Zoom(input.IsDown("Zoom"));
}
