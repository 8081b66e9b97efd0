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
#include <optional>

namespace {

// Metres.
constexpr float kStep = 1, kKnees = 0.5f, kWide = 0.15f;
constexpr float kArm = 0.5f, kOverTable = 0.95f;
constexpr float kRoom = 0.15f; // between the wall and what is put down
constexpr float kStair = 0.5f; // further down is another floor
constexpr float kBesideHorse = 1.3f;
constexpr float kFeet = 0.25f; // from their middle

const SitObject* SeatOf(const Object& who) {
    const auto* sit = who.Get<Sit>();
    return sit && sit->isSat ? sit->m_SitObject.Get() : nullptr;
}

const Object* HorseOf(const Object& who) {
    const auto* ride = who.Get<Ride>();
    const bool rides = ride && ride->m_Active && ride->m_RideableObject;
    return rides ? ride->m_RideableObject->object.Get() : nullptr;
}

// On the own floor, and on the own side of a wall. Before a swimmer is no floor, but what is let go
// there floats.
std::optional<Vec3> PlaceTowards(const Object& feet, Vec3 way, float step, float high = kKnees,
                                 float nearest = 0) {
    const Physics& physics = Game::Instance().physics;
    const Query solid{.mask = Layer::kGround | Layer::Bit(Layer::Belongings), .ignore = &feet};
    const Vec3 from = feet.Position() + Vec3{0, high, 0};
    const auto wall = physics.SphereCast(from, kWide, way, step, solid);
    const float far = wall ? std::max(wall->distance - kRoom, 0.f) : step;
    if (far < nearest) return {};
    const Vec3 there = from + way * far;
    if (const auto floor = physics.Raycast(there, {0, -1, 0}, high + kStair, solid))
        return floor->point;
    return Water::At(there) ? std::optional(there) : std::nullopt;
}

} // namespace

// From a ride it is handed down to where one gets off; at a table it lies on the table. A rider
// hands it down beside the horse. Whoever stands close to a wall or above stairs puts it beside
// them, not between their feet.
Vec3 PlaceAhead(const Object& who) {
    const float size = who.WorldScale().z;
    const Vec3 ahead = who.Forward(), right = who.Right();
    if (const SitObject* seat = SeatOf(who)) {
        if (seat->Exit) return seat->Exit->Position();
        return PlaceTowards(who, ahead, kArm * size, kOverTable).value_or(who.Position());
    }
    if (const Object* horse = HorseOf(who))
        return PlaceTowards(*horse, horse->Right(), kBesideHorse).value_or(horse->Position());
    for (const Vec3 way : {ahead, right, -right, -ahead})
        if (const auto place = PlaceTowards(who, way, kStep * size, kKnees, kFeet * size))
            return *place;
    return who.Position();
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
