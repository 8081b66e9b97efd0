#include "vehicles/race/CameraScript.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleCameraController.h"

namespace {

constexpr float kLens = 0.2f, kRoof = 1.2f, kLifts = 4; // metres
constexpr float kSlow = 5;                              // metres a second
constexpr float kRises = 0.4f; // seconds after which a third of the way is left

} // namespace

// Behind a hedge or a barrier, as soon as it stands across the road.
bool CameraScript::IsHidden(Vec3 eye) const {
    const auto* body = target->Get<RigidBody>();
    const Vec3 way = target->Position() + Vec3{0, kRoof, 0} - eye;
    return body && Length(body->Velocity()) < kSlow &&
           Game::Instance().physics.Raycast(eye, way, Length(way),
                                            {.mask = Layer::kGround, .ignore = target.Get()});
}

// How far it looks over what hides the car, below whatever hangs above.
float CameraScript::Lift(Vec3 eye, float seconds) {
    lift_ = Blend(lift_, IsHidden(eye) ? kLifts : 0, Covered(seconds, kRises));
    const auto roof = Game::Instance().physics.SphereCast(eye, kLens, {0, 1, 0}, lift_ + kLens,
                                                          {.mask = Layer::kGround});
    return roof ? std::max(roof->distance - kLens, 0.f) : lift_;
}

void CameraScript::LateFrame() {
    const auto* view = object->Get<VehicleCameraController>();
    const bool isWanted = target && view && view->IsEnabled() && view->target == target &&
                          view->mode == VehicleCameraController::SmoothFollow;
    if (!isWanted) {
        followed_ = nullptr;
        return;
    }
    const float wantedYaw = target->Angles().y, wantedHeight = target->Position().y + height;
    const float seconds = Game::Instance().time.Delta;
    if (std::exchange(followed_, target).Get() != target.Get()) {
        yaw_ = wantedYaw, height_ = wantedHeight;
        arm_.Renew();
    }
    yaw_ += WrappedAngle(wantedYaw - yaw_) * std::min(rotationDamping * seconds, 1.f);
    height_ = Blend(height_, wantedHeight, std::min(heightDamping * seconds, 1.f));
    const Vec3 at = target->Position(); // from above it, so that barriers are not in the way
    const Vec3 eye = arm_.Stretch({.from = {at.x, height_, at.z},
                                   .look = Turned({0, yaw_, 0}),
                                   .offset = {0, 0, -distance},
                                   .radius = kLens,
                                   .ignored = target.Get()},
                                  seconds);
    object->SetPosition(eye + Vec3{0, Lift(eye, seconds), 0});
    object->LookAt(at);
}
