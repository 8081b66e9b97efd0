#include "core/places/OutOfSight.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

namespace {

constexpr float kUnnoticed = 45; // metres from the camera

} // namespace

bool IsOutOfSight(Vec3 place) {
    const Camera* camera = Game::Instance().visibility.Main();
    const Vec3 seen = camera ? camera->object->ToLocal(place) : Vec3{};
    return seen.z <= 0 || Length(seen) > kUnnoticed;
}
