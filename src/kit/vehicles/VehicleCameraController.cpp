#include "kit/vehicles/VehicleCameraController.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "kit/vehicles/VehicleController.h"

namespace {

constexpr float kFar = 40;                      // metres
constexpr float kDown = 14, kAbove = 35;        // degrees, from behind and around, at first
constexpr float kAhead = 0.3f;                  // seconds of a curve that it looks ahead
constexpr float kFollows = 0.25f;               // seconds after which a third of a turn is left
constexpr float kMoment = 0.5f, kStands = 0.5f; // seconds, metres a second
constexpr float kSteepest = 80, kFlattest = -5;
constexpr float kLens = 0.2f;               // metres
constexpr float kGlance = 1.5f;             // seconds, on the way
constexpr float kShoulder = 120, kNod = 50; // degrees, from the seat

// Degrees up to that speed, and from that speed on, in metres a second: so one feels it.
constexpr float kNarrow = 50, kWide = 68, kCalm = 8, kFast = 42;

struct Measures {
    float distance = 4.5f, height = 1.2f;
};

Measures MeasuresOf(const Object& target) {
    const auto* car = target.Get<VehicleController>();
    return car ? Measures{car->viewDistance, car->minViewHeight} : Measures{};
}

float SpeedOf(const Object& target) {
    const auto* body = target.Get<RigidBody>();
    return body ? Length(body->Velocity()) : 0;
}

} // namespace

struct VehicleCameraController::Wish {
    float yaw, pitch, distance;
};

void VehicleCameraController::NextCameraMode() {
    if (IsEnabled()) mode = (mode + 1) % ModeCount;
}

void VehicleCameraController::LateFrame() {
    if (!target) return;
    const float seconds = Game::Instance().time.RealDelta;
    if (std::exchange(followed_, target).Get() != target.Get()) isPlaced_ = false;
    if (std::exchange(shown_, mode) != mode) {
        glance_ = {};
        if (mode == SmoothFollow) isPlaced_ = false;
        if (mode == Orbit) pitch_ = kAbove;
    }
    const float heading = target->Angles().y;
    const float simulated = Game::Instance().time.Delta;
    const float turned = WrappedAngle(heading - std::exchange(heading_, heading));
    turning_ = !isPlaced_      ? 0
               : simulated > 0 ? Blend(turning_, turned / simulated, Covered(simulated, 0.15f))
                               : turning_;
    if (target->Get<VehicleController>())
        object->Get<Camera>()->FieldOfView =
            Blend(kNarrow, kWide, Ramp(kCalm, kFast, SpeedOf(*target)));
    if (mode < Orbit) LookAbout(seconds);
    if (mode == Attached) {
        const Object* place = target->Below("cameraSwitchView[0]");
        if (!place) place = target->Below("CameraPlace");
        if (!place) place = target.Get();
        const Vec3 ahead = AnglesOf(target->ToLocal(place->Rotation()));
        object->SetPose(place->Position(),
                        target->ToWorld(Turned(ahead + Vec3{glance_.y, glance_.x, 0})));
        return;
    }
    Look(mode == SmoothFollow ? Behind(seconds) : Around(seconds), seconds);
}

// The player may look aside at any time. While the car drives, the view comes back by itself.
void VehicleCameraController::LookAbout(float seconds) {
    const Input& input = Game::Instance().input;
    const Vec2 way{input.Axis("Mouse X"), -input.Axis("Mouse Y")};
    rested_ = Length(way) > 0 ? 0 : rested_ + seconds;
    const bool comesBack = rested_ > kGlance && SpeedOf(*target) > kStands;
    glance_ = (glance_ + way) * (comesBack ? 1 - Covered(seconds, kFollows) : 1);
    if (mode == Attached)
        glance_ = {std::clamp(glance_.x, -kShoulder, kShoulder),
                   std::clamp(glance_.y, -kNod, kNod)};
    else
        glance_ = {WrappedAngle(glance_.x),
                   std::clamp(glance_.y, kFlattest - kDown, kSteepest - kDown)};
}

// Whoever backs up for a moment sees where to, until they drive on.
bool VehicleCameraController::LooksBack() {
    const auto* car = target->Get<VehicleController>();
    if (!car || !isPlaced_ || car->throttle > 0 || car->Speed() > kStands)
        reversed_ = 0;
    else if (car->throttle < 0 && car->Speed() < -kStands)
        reversed_ += Game::Instance().time.Delta;
    return reversed_ > kMoment;
}

// It turns a little further than the car and so looks into the curve.
VehicleCameraController::Wish VehicleCameraController::Behind(float seconds) {
    const float speed = SpeedOf(*target);
    const float share = isPlaced_ ? Covered(seconds, kFollows) : 1;
    const float into = LooksBack() ? 180 : std::clamp(turning_ * (kFollows + kAhead), -50.f, 50.f);
    const Vec3 ahead = target->Forward();
    const float slope = -std::asin(std::clamp(ahead.y, -0.6f, 0.6f)) * 180 / kPi;
    return {yaw_ + WrappedAngle(heading_ + into - yaw_) * share,
            Blend(pitch_, kDown + slope * 0.7f, isPlaced_ ? Covered(seconds, 0.4f) : 1),
            MeasuresOf(*target).distance * (1 + 0.25f * Ramp(5, 50, speed))};
}

VehicleCameraController::Wish VehicleCameraController::Around(float) {
    const Input& input = Game::Instance().input;
    if (!isPlaced_) return {heading_, kAbove, MeasuresOf(*target).distance};
    return {WrappedAngle(yaw_ + input.Axis("Mouse X")),
            std::clamp(pitch_ - input.Axis("Mouse Y"), kFlattest, kSteepest),
            mode == OrbitFar ? kFar : MeasuresOf(*target).distance};
}

void VehicleCameraController::Look(const Wish& wish, float seconds) {
    yaw_ = wish.yaw;
    pitch_ = wish.pitch;
    distance_ = isPlaced_ ? Blend(distance_, wish.distance, Covered(seconds, 0.3f)) : wish.distance;
    if (!isPlaced_) arm_.Renew();
    const float pitch = std::min(pitch_ + glance_.y, kSteepest), yaw = yaw_ + glance_.x;
    const Quat look = Turned({pitch, yaw, 0});
    const Vec3 from = target->Position() + Vec3{0, MeasuresOf(*target).height + 0.6f, 0};
    const Vec3 eye = arm_.Stretch({.from = from,
                                   .look = look,
                                   .offset = {0, 0, -distance_},
                                   .radius = kLens,
                                   .ignored = target.Get()},
                                  seconds);
    // Over a roof that is in the way the lens rises: then it looks down at the car.
    const Vec3 sight = from - eye;
    const float down = std::atan2(-sight.y, Length(Level(sight))) * 180 / kPi;
    object->SetPose(eye, Turned({std::clamp(down, pitch, kSteepest), yaw, 0}));
    isPlaced_ = true;
}
