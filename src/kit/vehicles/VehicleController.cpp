#include "kit/vehicles/VehicleController.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/Wheel.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"

namespace {

constexpr float kFast = 34;       // metres a second
constexpr float kStanding = 0.7f; // metres a second; below it a car without a driver's foot holds
constexpr float kBraking = 9;     // the same with a foot on the brake
constexpr float kBackwards = 9;   // metres a second
constexpr float kSteeringSpeed = 150; // degrees a second of the front wheels
constexpr float kPatience = 2.5f;     // seconds on its side or roof

// The handbrake begins a drift, if one steers as one pulls it, and gas carries it on.
constexpr float kDrifts = 5, kSteers = 0.3f;    // metres a second; of the steering
constexpr float kInwards = 0.6f, kTurnsIn = 3;  // radians of the nose; a second, for each missing
constexpr float kSliding = 0.5f;                // of their grip is left to the tyres
constexpr float kDrags = 0.3f;                  // of the handbrake, meanwhile
constexpr float kEnds = 2.5f, kEndsLate = 0.5f; // a second; with gas

// With its nose at a wall, it turns on the spot.
constexpr float kHeld = 0.15f, kHardly = 0.5f;   // seconds; metres a second
constexpr float kPivots = 1.8f;                  // radians a second
constexpr float kTries = 0.8f, kBacksOff = 1.2f; // seconds
constexpr float kInVain = 0.5f, kInGap = 0.4f;   // of them, while it turns; while it gets out
constexpr float kOutwards = 3;                   // metres a second
constexpr float kPushes = 0.2f, kSlides = 0.1f;  // of its pull, and of its tyres' grip

constexpr float kStill = 0.15f; // metres a second
constexpr float kLooks = 0.4f;  // seconds from one look to the next, whether it is

// Something solid at the sides from `left` to `right`, in shares of the car's width from its
// middle. Whoever leans on it does not count, nor does a kerb.
bool IsAtWall(const Object& car, const MeshRenderer& shell, float left, float right) {
    constexpr float kNear = 0.3f, kKerb = 0.2f; // metres
    const Bounds hull = shell.LocalBounds();
    const float middle = hull.Center().x, wide = hull.Half().x + kNear;
    const Bounds room{{middle + left * wide, hull.lo.y + kKerb, hull.lo.z - kNear},
                      {middle + right * wide, hull.hi.y, hull.hi.z + kNear}};
    return !Game::Instance()
                .physics
                .OverlapBox(shell.object->ToWorld(room.Center()), room.Size(), car.Rotation(),
                            {.mask = Layer::kGround | Layer::Bit(Layer::Vehicle), .ignore = &car})
                .empty();
}

// 1 to the right, -1 to the left, 0 if both sides are the same.
float FreeSide(const Object& car, const MeshRenderer& shell) {
    return float(IsAtWall(car, shell, -1, -0.3f)) - float(IsAtWall(car, shell, 0.3f, 1));
}

float Along(const std::vector<Ref<Wheel>>& wheels) {
    return wheels.empty() || !wheels[0] ? 0 : wheels[0]->Place().z;
}

} // namespace

template <class F> void VehicleController::ForWheels(F use) const {
    for (const auto* axle : {&FrontWheels, &BackWheels})
        for (const Ref<Wheel>& wheel : *axle)
            if (wheel) use(*wheel, axle == &FrontWheels);
}

float VehicleController::Speed() const {
    const auto* body = object->Get<RigidBody>();
    return body ? Dot(body->Velocity(), body->Rotation() * Vec3{0, 0, 1}) : 0;
}

bool VehicleController::IsSeen() const { return Shell && Shell->IsSeen(); }

float VehicleController::Revs() const {
    constexpr float kGears[] = {0, 0.16f, 0.33f, 0.52f, 0.74f, 1.05f}; // shares of the top speed
    const float share = std::min(std::abs(Speed()) / topSpeed, 1.f);
    const auto* gear = std::ranges::upper_bound(kGears, share) - 1;
    const float way = (share - gear[0]) / (gear[1] - gear[0]);
    return gear == kGears ? way : 0.45f + 0.55f * way;
}

void VehicleController::Created() { phase_ = int(Serial() % 5); }

void VehicleController::Disabled() {
    steer = throttle = brake = 0;
    handbrake = false;
    ForWheels([](Wheel& wheel, bool) {
        wheel.motor = 0;
        wheel.brake = 1e5f;
    });
}

void VehicleController::SetDriven(bool on) {
    Cancel(&VehicleController::StayIfStill);
    steer = throttle = 0;
    brake = on ? 0 : 1;
    handbrake = false;
    if (!on) return Every(kLooks, kLooks, &VehicleController::StayIfStill);
    object->Get<RigidBody>()->SetKinematic(false);
    SetEnabled(true);
}

void VehicleController::StayIfStill() {
    auto* body = object->Get<RigidBody>();
    if (Length(body->Velocity()) > kStill) return;
    Cancel(&VehicleController::StayIfStill);
    SetEnabled(false);
    body->SetKinematic(true);
}

void VehicleController::Step() {
    auto* body = object->Get<RigidBody>();
    if (!body || body->IsKinematic()) return;
    const float speed = Speed();
    Steer(speed);
    FeelWall(speed);
    Drive(speed);
    if (!body->IsSleeping()) Steady(*body, speed);
    GetUp(*body);
}

float VehicleController::Wheelbase() const {
    return std::max(Along(FrontWheels) - Along(BackWheels), 0.5f);
}

// The faster it goes, the less the wheels turn: whoever pulls the wheel right round gets the
// narrowest curve that the tyres hold.
float VehicleController::MostAngle(float speed) const {
    const float fast = std::clamp(speed / kFast, 0.f, 1.f),
                pull = sidewaysPull * Blend(1, calm, fast * fast);
    const float held = std::atan(Wheelbase() * pull / std::max(speed * speed, 1.f));
    return std::min(maxSteerAngle, held * 180 / kPi * 1.2f);
}

float VehicleController::SteerTowards(Vec3 point) const {
    const Vec3 way = object->ToLocal(point) - Vec3{0, 0, Along(BackWheels)};
    if (way.z < 0) return way.x < 0 ? -1 : 1;
    const float curve = 2 * way.x / std::max(way.x * way.x + way.z * way.z, 0.1f);
    const float angle = std::atan(Wheelbase() * curve) * 180 / kPi;
    return std::clamp(angle / MostAngle(Speed()), -1.f, 1.f);
}

void VehicleController::Steer(float speed) {
    const float seconds = Game::Instance().time.StepSeconds;
    angle_ =
        Approach(angle_, std::clamp(steer, -1.f, 1.f) * MostAngle(speed), kSteeringSpeed * seconds);
    for (const Ref<Wheel>& wheel : FrontWheels)
        if (wheel) wheel->steer = angle_;
}

// It could not turn: a little way back there is room.
bool VehicleController::BacksOff() const { return pivot_ != 0 && std::abs(held_) > kTries; }

void VehicleController::FeelWall(float speed) {
    const float way = throttle < 0 ? -1.f : 1.f, seconds = Game::Instance().time.StepSeconds;
    const float turning =
        Dot(object->Get<RigidBody>()->AngularVelocity(), object->Up()) * (pivot_ < 0 ? -1.f : 1.f);
    const bool backsOff = BacksOff(), turns = turning > std::abs(pivot_) * 0.3f;
    const float before = std::clamp(held_ * way, 0.f, pivot_ == 0 ? kHeld : kTries + kBacksOff);
    const bool isHeld = std::abs(throttle) > 0.3f && !handbrake && before < kTries + kBacksOff &&
                        (std::abs(speed) < kHardly || backsOff);
    isAtWall_ = isHeld && Shell && before >= kHeld && IsAtWall(*object, *Shell, -1, 1);
    // It gives up later what it does not try in vain, and gets right out of a gap.
    const float passing = backsOff && isAtWall_ ? kInGap : turns && !backsOff ? kInVain : 1;
    if (isHeld)
        held_ = (before + passing * seconds) * way;
    else // whatever soon holds it again does so for a shorter time
        held_ = backsOff ? 0 : Approach(before, 0, seconds) * way;
    const bool isStuck = backsOff ? isHeld : isAtWall_;
    if (!isStuck)
        pivot_ = 0;
    else if (std::abs(steer) > kSteers)
        pivot_ = angle_ / maxSteerAngle * kPivots * way;
    else if (!backsOff)
        pivot_ = FreeSide(*object, *Shell) * kPivots / 2;
}

void VehicleController::Drive(float speed) {
    const float seconds = Game::Instance().time.StepSeconds;
    const auto* body = object->Get<RigidBody>();
    const float share = body->Mass() / std::max(float(FrontWheels.size() + BackWheels.size()), 1.f);
    float gas = std::clamp(BacksOff() ? -throttle : throttle, -1.f, 1.f),
          slowing = std::clamp(brake, 0.f, 1.f) * kBraking;
    if (gas * speed < 0 && std::abs(speed) > 1) {
        slowing = std::max(slowing, std::abs(gas) * kBraking);
        gas = 0;
    }
    const float limit = BacksOff() ? kOutwards
                        : gas < 0  ? kBackwards
                                   : std::min(speedLimit, topSpeed * 1.02f);
    const float used = std::abs(speed) / topSpeed;
    const float push = (pivot_ == 0 || BacksOff() ? 1 : kPushes) * gas * pull *
                       std::max(1 - used * used, 0.f) *
                       std::clamp(limit - std::abs(speed), 0.f, 1.f);
    if (std::abs(speed) > limit + 1) slowing = std::max(slowing, kBraking / 3);
    if (gas == 0) slowing = std::max(slowing, std::abs(speed) < kStanding ? kBraking : rolling);
    const bool isDrifting = speed > kDrifts && std::abs(steer) > kSteers;
    slide_ = handbrake && isDrifting
                 ? 1
                 : Approach(slide_, 0, (isDrifting && gas > 0 ? kEndsLate : kEnds) * seconds);
    const float pulled = 2 * kBraking * (isDrifting ? kDrags : 1);
    ForWheels([&](Wheel& wheel, bool isFront) {
        wheel.motor = push * share * wheel.radius;
        wheel.brake = slowing * share * wheel.radius * (isFront ? 1.2f : 0.8f);
        if (handbrake && !isFront) wheel.brake = pulled * share * wheel.radius;
        const float grip = pivot_ != 0 ? kSlides : Blend(1, kSliding, slide_);
        wheel.sideways.stiffness = wheel.forward.stiffness * grip;
    });
}

// It turns as its front wheels point, and flies as it drove.
void VehicleController::Steady(RigidBody& body, float speed) {
    int standing = 0;
    ForWheels([&](Wheel& wheel, bool) { standing += wheel.Hit().collider != nullptr; });
    const Vec3 up = body.Rotation() * Vec3{0, 1, 0}, turning = body.AngularVelocity();
    if (standing >= 3) {
        if (pivot_ == 0 ? std::abs(speed) < 1 : BacksOff() && isAtWall_) return;
        const float curve = speed * std::tan(Rad(angle_)) / Wheelbase(),
                    inwards = std::atan2(-Dot(body.Velocity(), object->Right()), speed),
                    drift = slide_ * (steer * kInwards - inwards) * kTurnsIn;
        const float wanted = pivot_ != 0 ? pivot_ : curve + drift;
        body.AddTorque(up * ((wanted - Dot(turning, up)) * 5), Push::Acceleration);
    } else {
        Vec3 way = Cross(up, {0, 1, 0});
        if (up.y < 0) way = Length(way) < 0.1f ? body.Rotation() * Vec3{0, 0, 1} : Normalize(way);
        body.AddTorque(way * 12 - turning * 2.5f, Push::Acceleration);
    }
}

// Nobody lies on the roof for long.
void VehicleController::GetUp(const RigidBody& body) {
    const bool isUpright = (body.Rotation() * Vec3{0, 1, 0}).y > 0.5f;
    tilted_ = isUpright ? 0 : tilted_ + Game::Instance().time.StepSeconds;
    if (tilted_ < kPatience) return;
    const Vec3 ahead = Level(body.Rotation() * Vec3{0, 0, 1});
    PutAt(body.Position() + Vec3{0, 0.5f, 0}, Facing(Length(ahead) > 0.1f ? ahead : Vec3{0, 0, 1}));
}

void VehicleController::PutAt(Vec3 position, Quat rotation) {
    object->SetPose(position, rotation);
    if (auto* body = object->Get<RigidBody>()) {
        body->SetVelocity({});
        body->SetAngularVelocity({});
    }
    ForWheels([](Wheel& wheel, bool) { wheel.Rest(); });
    tilted_ = slide_ = 0;
}

void VehicleController::Frame() {
    if (phase_ == 0) ComeBack();
    phase_ = (phase_ + 1) % 5;
    const bool isSeen = IsSeen();
    ForWheels([&](Wheel& wheel, bool) { wheel.IsUnseen = !isSeen; });
    if (!isSeen) return;
    ForWheels([](Wheel& wheel, bool) { wheel.Show(); });
    if (SteeringWheel)
        SteeringWheel->SetLocalRotation(About({1, 0, 0}, -62) * About({0, 1, 0}, angle_ * 4));
}

// Whatever has fallen through the world stands on it again, and nothing flies away. The sea's bed
// lies as low.
void VehicleController::ComeBack() {
    constexpr float kLowest = -10, kHighest = 300, kAgain = 5, kSunkIn = 1;
    const Vec3 at = object->Position();
    if (at.y >= kLowest && at.y <= kHighest) return;
    float height = kHighest;
    if (at.y < kLowest) {
        const auto ground =
            Game::Instance().physics.Raycast({at.x, kHighest, at.z}, {0, -1, 0}, 2 * kHighest,
                                             {.mask = Layer::kGround, .ignore = object.Get()});
        if (ground && ground->point.y < at.y + kSunkIn) return;
        height = std::max(kAgain, ground ? ground->point.y + 0.5f : 0);
    }
    PutAt({at.x, height, at.z}, Facing(Level(object->Forward())));
}
