#include "kit/characters/camera/CameraRotate.h"

#include "engine/Game.h"
#include "engine/input/Input.h"

void CameraRotate::GoRound(Vec3 axis, float degrees) {
    const Quat turn = About(axis, degrees);
    object->SetPose(targetPos + turn * (object->Position() - targetPos), turn * object->Rotation());
}

// As the parent sees it: on a ride up may be down. No lens sinks below the lowest, or stands on its
// head.
void CameraRotate::Tilt(float degrees) {
    const Object* parent = object->Parent();
    const auto height = [&] {
        return parent ? object->LocalPosition().y : object->Position().y - targetPos.y;
    };
    const auto upright = [&] { return Dot(object->Up(), parent ? parent->Up() : Vec3{0, 1, 0}); };
    const float lowest = std::min(height(), Lowest), least = std::min(upright(), 0.f);
    GoRound(object->Right(), degrees);
    if (height() < lowest || upright() < least) GoRound(object->Right(), -degrees);
}

// Level with the seat: on a ship that swings, it would go through the hull.
void CameraRotate::Turn(float degrees) {
    const Object* parent = object->Parent();
    GoRound(parent ? parent->Up() : Vec3{0, 1, 0}, degrees);
}

void CameraRotate::LateFrame() {
    const Game& game = Game::Instance();
    if (object->Parent()) targetPos = (OnTheSpot ? object.Get() : object->Parent())->Position();
    const float x = game.input.Axis("Mouse X"), y = game.input.Axis("Mouse Y");
    if (game.time.Delta == 0 || (x == 0 && y == 0)) return;
    Turn(x);
    Tilt(-y);
    const Vec3 angles = object->LocalAngles();
    if (!Zrotate) object->SetLocalAngles({angles.x, angles.y, 0});
}
