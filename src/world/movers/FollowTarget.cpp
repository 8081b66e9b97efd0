/*
 * Sets the object at a fixed offset from the player or the camera in each frame. The offset
 * follows the world's axes, so it does not swing round with the camera, though the object turns
 * with it. Without a camera it stays put.
 */
#include "world/movers/FollowTarget.h"

#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

namespace {

constexpr Vec3 kFromCamera{0, 1.4f, 1}, kFromPlayer{0, 3, 0};

} // namespace

void FollowTarget::Frame() {
    if (mTargetType == targetType::Player) return object->SetPosition(System().cPos + kFromPlayer);
    if (const Camera* camera = Game::Instance().visibility.Main())
        object->SetPose(camera->object->Position() + kFromCamera, camera->object->Rotation());
}
