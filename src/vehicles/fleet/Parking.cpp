/*
 * Sets vehicles down on the ground, either exactly at a place or at the nearest free spot around
 * it. ParkVehicle tries a fixed list of spots, asks for level land and an empty box at each, and
 * leaves the placing to PutVehicle. The vehicle itself is ignored in all these tests, so it never
 * blocks its own spot.
 */
#include "vehicles/fleet/Parking.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "kit/Layers.h"
#include "kit/vehicles/VehicleController.h"

namespace {

// Metres.
constexpr float kAbove = 4, kBelow = 4; // for the ground of a place
constexpr Vec3 kBike{0.8f, 1.2f, 2.2f}; // and its rider
constexpr float kApart = 0.4f;          // from its neighbours
constexpr float kKerb = 0.3f;           // is no obstacle

// As seen from its place, in its own widths and lengths: the way out stays free longest.
constexpr Vec3 kPlaces[] = {{},          {1, 0, 0},  {-1, 0, 0}, {0, 0, -1}, {1, 0, -1},
                            {-1, 0, -1}, {2, 0, 0},  {-2, 0, 0}, {0, 0, 1},  {1, 0, 1},
                            {-1, 0, 1},  {0, 0, -2}, {0, 0, 2}};

// Vehicles are taken out, so that the roof of a parked car is not mistaken for land.
constexpr uint32_t kLand = Layer::kGround & ~Layer::Bit(Layer::Vehicle);
constexpr uint32_t kObstacles =
    Layer::kGround | Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

std::optional<RayHit> GroundAt(Vec3 place, const Object& vehicle, uint32_t mask) {
    // The ray starts four metres above the place and ends four below it.
    return Game::Instance().physics.Raycast(place + Vec3{0, kAbove, 0}, {0, -1, 0}, kAbove + kBelow,
                                            {.mask = mask, .ignore = &vehicle});
}

Vec3 SizeOf(const Object& vehicle) {
    const auto* car = vehicle.Get<VehicleController>();
    // Whatever has no controller with a Shell is measured as a bike.
    return car && car->Shell ? car->Shell->LocalBounds().Size() : kBike;
}

bool IsFree(const Object& vehicle, Vec3 ground, Quat turn, Vec3 size) {
    return Game::Instance()
        .physics
        .OverlapBox(ground + Vec3{0, (kKerb + size.y) / 2, 0}, size - Vec3{0, kKerb, 0}, turn,
                    {.mask = kObstacles, .ignore = &vehicle})
        .empty();
}

} // namespace

// From above: a place may have got another ground since.
void PutVehicle(Object& vehicle, Vec3 place, float yaw) {
    // Where no ground is found, the given height stands.
    if (const auto ground = GroundAt(place, vehicle, Layer::kGround)) place = ground->point;
    if (auto* controller = vehicle.Get<VehicleController>())
        return controller->PutAt(place, Turned({0, yaw, 0}));
    vehicle.SetPose(place, Turned({0, yaw, 0}));
    if (auto* body = vehicle.Get<RigidBody>(); body && !body->IsKinematic()) {
        body->SetVelocity({});
        body->SetAngularVelocity({});
    }
}

void ParkVehicle(Object& vehicle, Vec3 place, float yaw) {
    const Quat turn = Turned({0, yaw, 0});
    const Vec3 size = SizeOf(vehicle);
    for (const Vec3 each : kPlaces) {
        // For a bike, one step aside is 0.8 + 0.4 = 1.2 metres and one step back 2.2 + 0.4 = 2.6,
        // turned with the yaw.
        const Vec3 at = place + turn * (each * (size + Vec3{kApart}));
        const auto ground = GroundAt(at, vehicle, kLand);
        const bool isLevel = ground && std::abs(ground->point.y - place.y) < kKerb;
        if (isLevel && IsFree(vehicle, ground->point, turn, size))
            return PutVehicle(vehicle, ground->point, yaw);
    }
    // With every spot taken, the vehicle goes to the wanted place all the same.
    PutVehicle(vehicle, place, yaw);
}
