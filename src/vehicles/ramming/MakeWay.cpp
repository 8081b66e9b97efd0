#include "vehicles/ramming/MakeWay.h"

#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/vehicles/VehicleController.h"
#include "vehicles/ramming/KnockOver.h"

#include <optional>

namespace {

constexpr int kEvery = 5;                          // steps: less than somebody takes to step aside
constexpr float kSlowest = 0.7f, kFastest = 11.5f; // metres a second; before that one has no time
constexpr float kWishes = 1.5f;                    // metres a second, of who is held
constexpr float kHaste = 4.5f;                     // metres a second, to the side
constexpr float kSees = 1.3f, kAtATime = 0.13f;    // seconds ahead
constexpr float kWide = 1.6f, kLong = 2.6f;        // metres from the middle of the vehicle
constexpr float kFarthest = 14, kHigh = 2;         // metres

// Whoever leans on a car that wants to move would hold it, so its driver's wish counts, too.
Vec3 WayOf(const Object& vehicle, const RigidBody& body) {
    const Vec3 velocity = Level(body.Velocity());
    const auto* car = vehicle.Get<VehicleController>();
    if (!car || Length(velocity) > kWishes || std::abs(car->throttle) < 0.3f) return velocity;
    return Level(vehicle.Forward()) * (car->throttle < 0 ? -kWishes : kWishes);
}

// There nobody has a body.
bool IsFar(Vec3 place) {
    constexpr float kFar = 150; // metres
    const Camera* camera = Game::Instance().visibility.Main();
    return camera && Distance(camera->object->Position(), place) > kFar;
}

// Where somebody gets out of the way of what goes on in the same curve; none if it passes by.
std::optional<Vec3> Aside(Vec3 who, const RigidBody& vehicle, Vec3 velocity) {
    const float speed = Length(velocity), turning = vehicle.AngularVelocity().y * 180 / kPi;
    Vec3 at = vehicle.Position();
    for (float t = 0; t < kSees; t += kAtATime) {
        const Quat heading = Turned({0, turning * t, 0}) * Facing(velocity);
        const Vec3 ahead = heading * Vec3{0, 0, 1}, right = heading * Vec3{1, 0, 0};
        const float side = Dot(who - at, right);
        if (std::abs(side) < kWide && std::abs(Dot(who - at, ahead)) < kLong)
            return right * (side < 0 ? -kHaste : kHaste);
        at += ahead * (speed * kAtATime);
    }
    return {};
}

} // namespace

void MakeWay::Created() { phase_ = int(Serial() % kEvery); }

void MakeWay::Step() {
    phase_ = (phase_ + 1) % kEvery;
    const auto* body = object->Get<RigidBody>();
    if (phase_ || !body || body->IsKinematic() || body->IsSleeping()) return;
    if (IsFar(body->Position())) return;
    const Vec3 way = WayOf(*object, *body);
    const float speed = Length(way);
    if (speed < kSlowest) return;
    const float reach = 2 * (kLong + std::min(speed * kSees, kFarthest));
    // Before what is faster, only those have always jumped aside whom it doesn't knock over.
    for (const Collider* one : Game::Instance().physics.OverlapBox(
             body->Position(), {reach, 2 * kHigh, reach}, {}, {.mask = Layer::Bit(Layer::Player)}))
        if (auto* walker = one->object->GetAbove<NavMeshAgentBridge>();
            walker && !walker->object->IsBelow(*object) &&
            (speed < kFastest || JumpsAside(*walker->object)))
            if (const auto aside = Aside(walker->object->Position(), *body, way))
                walker->StepAside(*aside);
}
