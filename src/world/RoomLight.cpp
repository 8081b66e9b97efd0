/*
 * Checks in every frame whether the main camera's position lies in one of the room boxes, and
 * tells the daylight so. Without a camera the last answer stands.
 */
#include "world/RoomLight.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "world/Daylight.h"

#include <algorithm>

void RoomLight::Frame() {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera || !Light) return;
    const Vec3 eye = camera->object->Position();
    Light->IsIndoors =
        std::ranges::any_of(Rooms, [&](const Bounds& room) { return room.Has(eye); });
}
