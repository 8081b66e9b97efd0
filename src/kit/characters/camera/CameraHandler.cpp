#include "kit/characters/camera/CameraHandler.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "kit/characters/camera/CameraController.h"

void CameraHandler::LateFrame() {
    auto* camera = object->Get<CameraController>();
    if (!camera || !camera->IsRunning()) return;
    const Input& input = Game::Instance().input;
    camera->Yaw += input.Axis("Mouse X");
    camera->Pitch -= input.Axis("Mouse Y");
    const bool zooms = input.IsDown("Zoom");
    if (zooms != isZoomed_) camera->ChangeState("Zoom", zooms);
    isZoomed_ = zooms;
}
