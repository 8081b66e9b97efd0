#include "props/PlaceAhead.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "engine/Game.h"
#include "engine/objects/Object.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "vehicles/horses/Ride.h"
#include "vehicles/horses/RideableObject.h"
#include "world/water/Water.h"

#include <algorithm>

namespace {

// Metres.
constexpr float kStep = 1, kKnees = 0.5f, kWide = 0.15f;
constexpr float kArm = 0.5f, kOverTable = 0.95f;
constexpr float kRoom = 0.15f; // between the wall and what is put down
constexpr float kStair = 0.5f; // further down is another floor
constexpr float kBesideHorse = 1.3f;

const SitObject* SeatOf(const Object& who) {
    const auto* sit = who.Get<Sit>();
    return sit && sit->isSat ? sit->m_SitObject.Get() : nullptr;
}

const Object* HorseOf(const Object& who) {
    const auto* ride = who.Get<Ride>();
    const bool rides = ride && ride->m_Active && ride->m_RideableObject;
    return rides ? ride->m_RideableObject->object.Get() : nullptr;
}

} // namespace

// From a ride it is handed down to where one gets off; at a table it lies on the table. A rider
// hands it down beside the horse. Before a swimmer is no floor, but what is let go there floats.
Vec3 PlaceAhead(const Object& who) {
    const SitObject* seat = SeatOf(who);
    if (seat && seat->Exit) return seat->Exit->Position();
    const Physics& physics = Game::Instance().physics;
    const Object* horse = HorseOf(who);
    const Object& feet = horse ? *horse : who;
    const Query solid{.mask = Layer::kGround | Layer::Bit(Layer::Belongings), .ignore = &feet};
    const float high = seat ? kOverTable : kKnees;
    const float step = horse ? kBesideHorse : (seat ? kArm : kStep) * who.WorldScale().z;
    const Vec3 from = feet.Position() + Vec3{0, high, 0},
               ahead = horse ? horse->Right() : who.Forward();
    const auto wall = physics.SphereCast(from, kWide, ahead, step, solid);
    const Vec3 there = from + ahead * (wall ? std::max(wall->distance - kRoom, 0.f) : step);
    const auto floor = physics.Raycast(there, {0, -1, 0}, high + kStair, solid);
    if (floor) return floor->point;
    return Water::At(there) ? there : feet.Position();
}

// No car that drives off leaves it in the air.
Vec3 WhereItFalls(Vec3 from) {
    constexpr float kHighest = 1000; // metres
    constexpr Vec3 kHand{0, 0.2f, 0};
    const Query solid{.mask = (Layer::kGround & ~Layer::Bit(Layer::Vehicle)) |
                              Layer::Bit(Layer::Belongings)};
    const auto ground = Game::Instance().physics.Raycast(from + kHand, {0, -1, 0}, kHighest, solid);
    const Vec3 floor = ground ? ground->point : from;
    const Water* water = Water::At(floor + kHand);
    return water && !water->DontSwim ? Vec3{from.x, water->FogHeight, from.z} : floor;
}
