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
#include <vector>

namespace {

// Metres.
constexpr float kKnees = 0.5f, kOverTable = 0.95f, kWide = 0.15f;
constexpr float kRoom = 0.15f; // between the wall and what is put down
constexpr float kStair = 0.5f; // further down is another floor
constexpr float kSeat = 0.6f;  // higher beside a sitter is a backrest
constexpr float kFeet = 0.25f; // from their middle
constexpr float kBesideHorse = 1.3f;

struct Reach {
    float step, high, apart; // from things that lie there
    std::vector<int> ways;   // degrees to the right, the best ones first
};
const Reach kOnFoot{1, kKnees, 0.5f, {0, 90, -90, 180, 45, -45, 135, -135}},
    kSeated{0.5f, kOverTable, 0.3f, {0, 45, -45, 90, -90}};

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
std::optional<Vec3> PlaceTowards(const Object& feet, Vec3 way, float step, float high,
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

// In the first way in which nothing lies yet.
Vec3 PlaceWithin(const Reach& reach, const Object& who) {
    const float size = who.WorldScale().z;
    std::optional<Vec3> first;
    for (const int way : reach.ways) {
        const Vec3 towards = who.Rotation() * Turned({0, float(way), 0}) * Vec3{0, 0, 1};
        const auto place = PlaceTowards(who, towards, reach.step * size, reach.high, kFeet * size);
        if (!place || IsOnBackrest(who, *place)) continue;
        if (!IsTaken(*place, reach.apart * size)) return *place;
        if (!first) first = place;
    }
    return first.value_or(who.Position());
}

} // namespace

// From a ride it is handed down to where one gets off; at a table it lies on the table. A rider
// hands it down beside the horse. Whoever stands close to a wall, above stairs or before another
// thing puts it beside them.
Vec3 PlaceAhead(const Object& who) {
    if (const SitObject* seat = SeatOf(who))
        return seat->Exit ? seat->Exit->Position() : PlaceWithin(kSeated, who);
    if (const Object* horse = HorseOf(who))
        return PlaceTowards(*horse, horse->Right(), kBesideHorse, kKnees)
            .value_or(horse->Position());
    return PlaceWithin(kOnFoot, who);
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
