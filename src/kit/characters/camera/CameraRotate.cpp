#include "kit/characters/camera/CameraRotate.h"

#include "engine/Game.h"
#include "engine/input/Input.h"

void CameraRotate::GoRound(Vec3 axis, float degrees) {
    const Quat turn = About(axis, degrees);
    object->SetPose(targetPos + turn * (object->Position() - targetPos), turn * object->Rotation());
}

// As the parent sees it: on a ride up may be down. No lens looks up from below its knees.
void CameraRotate::Tilt(float degrees) {
    constexpr float kKnee = 0.5f;
    const auto height = [&] {
        const Object* parent = object->Parent();
        return parent ? object->LocalPosition().y : object->Position().y - targetPos.y;
    };
    const float before = height();
    GoRound(object->Right(), degrees);
    if (height() < std::min(before, kKnee)) GoRound(object->Right(), -degrees);
}

void CameraRotate::LateFrame() {
    const Game& game = Game::Instance();
    if (object->Parent()) targetPos = object->Parent()->Position();
    const float x = game.input.Axis("Mouse X"), y = game.input.Axis("Mouse Y");
    if (game.time.Delta == 0 || (x == 0 && y == 0)) return;
    GoRound({0, 1, 0}, x);
    Tilt(-y);
    const Vec3 angles = object->LocalAngles();
    if (!Zrotate) object->SetLocalAngles({angles.x, angles.y, 0});
}
