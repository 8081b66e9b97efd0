/*
 * Switches each target on or off in every frame, by testing a ball around it against the main
 * camera's view and a limit of distance. Without a camera they stay as they are.
 */
#include "world/areas/CullingGroupSample.h"

#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"

namespace {

constexpr float kNear = 10, kRadius = 1.5f; // metres; the second of a ball around each

bool IsNearAndInView(const Camera& camera, Vec3 point) {
    const Vec3 at = Inverse(camera.object->Rotation()) * (point - camera.object->Position());
    const Vec2 slope = camera.HalfView(1);
    const auto isWithin = [&](float beside, float edge) {
        // The factor turns the ball's radius, which is square to the slanted side of the view,
        // into a length along the axis. With an edge of 1 and z 5, x may reach 5 + 1.5 * 1.41,
        // about 7.1.
        return std::abs(beside) - at.z * edge < kRadius * std::hypot(1.f, edge);
    };
    return Length(at) < kNear && at.z > -kRadius && isWithin(at.x, slope.x) &&
           isWithin(at.y, slope.y);
}

} // namespace

void CullingGroupSample::Frame() {
    const Camera* camera = Game::Instance().visibility.Main();
    if (!camera) return;
    for (const Ref<Object>& target : targets)
        if (target) target->SetActive(IsNearAndInView(*camera, target->Position()));
}
