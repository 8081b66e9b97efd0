#include "props/PlaceAhead.h"

#include "actions/Sit.h"
#include "actions/SitObject.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "props/ItemProp.h"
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
constexpr float kSeat = 0.6f;  // higher beside a sitter is a backrest
constexpr float kBesideHorse = 1.3f;
constexpr float kFeet = 0.25f;                       // from their middle
constexpr float kApart = 0.5f, kApartOnTable = 0.3f; // of things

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

// Also when it would come to lie on top. What is laid for others to step on bumps into nothing.
bool IsTaken(Vec3 place, float room) {
    const Query lying{.mask = Layer::Bit(Layer::Belongings)};
    if (!Game::Instance().physics.OverlapSphere(place, room / 2, lying).empty()) return true;
    return std::ranges::any_of(Game::Instance().world.FindAll<ItemProp>(), [&](const auto* thing) {
        const Vec3 way = thing->object->Position() - place;
        return Length(Level(way)) < room && std::abs(way.y) < kOverTable;
    });
}

// To things it is as deep as the seat, so that they would seem to float there.
bool IsOnBackrest(const Object& who, Vec3 place) {
    const Vec3 way = place - who.Position();
    return way.y > kSeat && Dot(way, who.Forward()) < kRoom;
}

// In the first of these ways in which nothing lies yet.
Vec3 PlaceBeside(const Object& who, std::initializer_list<Vec3> ways, float step, float high,
                 float apart) {
    const float size = who.WorldScale().z;
    std::optional<Vec3> first;
    for (const Vec3 way : ways) {
        const auto place = PlaceTowards(who, Normalize(way), step * size, high, kFeet * size);
        if (!place || IsOnBackrest(who, *place)) continue;
        if (!IsTaken(*place, apart * size)) return *place;
        if (!first) first = place;
    }
    return first.value_or(who.Position());
}

} // namespace

// From a ride it is handed down to where one gets off; at a table it lies on the table. A rider
// hands it down beside the horse. Whoever stands close to a wall, above stairs or before another
// thing puts it beside them.
Vec3 PlaceAhead(const Object& who) {
    const Vec3 ahead = who.Forward(), right = who.Right();
    if (const SitObject* seat = SeatOf(who)) {
        if (seat->Exit) return seat->Exit->Position();
        return PlaceBeside(who, {ahead, ahead + right, ahead - right, right, -right}, kArm,
                           kOverTable, kApartOnTable);
    }
    if (const Object* horse = HorseOf(who))
        return PlaceTowards(*horse, horse->Right(), kBesideHorse).value_or(horse->Position());
    return PlaceBeside(
        who,
        {ahead, right, -right, -ahead, ahead + right, ahead - right, right - ahead, -ahead - right},
        kStep, kKnees, kApart);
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
