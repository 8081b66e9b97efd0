#include "kit/characters/camera/CameraRotate.h"

#include "engine/Game.h"
#include "engine/input/Input.h"

void CameraRotate::GoRound(Vec3 axis, float degrees) {
    const Quat turn = About(axis, degrees);
    object->SetPose(targetPos + turn * (object->Position() - targetPos), turn * object->Rotation());
}

void CameraRotate::LateFrame() {
    const Game& game = Game::Instance();
    if (object->Parent()) targetPos = object->Parent()->Position();
    const float x = game.input.Axis("Mouse X"), y = game.input.Axis("Mouse Y");
    if (game.time.Delta == 0 || (x == 0 && y == 0)) return;
    GoRound({0, 1, 0}, x);
    GoRound(object->Right(), -y);
    const Vec3 angles = object->LocalAngles();
    if (!Zrotate) object->SetLocalAngles({angles.x, angles.y, 0});
}
