#include "actions/PutDownPlace.h"

#include "engine/Game.h"
#include "engine/objects/Object.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "npc/following/WaitsOutside.h"

#include <algorithm>
#include <optional>

namespace {

// Metres, for an adult.
constexpr float kAhead = 1.1f, kBreast = 1, kHips = 0.8f, kKnee = 0.4f;
constexpr float kRoom = 0.3f, kElbow = 0.28f, kStep = 0.35f;

// Not into a wall. Where it is narrow, the limp lie on what stands there, and others before it.
Vec3 PlaceTowards(Vec3 way, const Object& carrier, Vec3 from, bool isLimp) {
    const Physics& physics = Game::Instance().physics;
    const Query solid{.mask = Layer::kGround, .ignore = &carrier};
    const float size = carrier.WorldScale().y, high = kBreast * size;
    const Vec3 height{0, isLimp ? high : kKnee * size, 0};
    const auto wall = physics.Raycast(from + height, way, (kAhead + kRoom) * size, solid);
    const float far = wall ? std::max(wall->distance - kRoom * size, 0.f) : kAhead * size;
    const Vec3 place = from + way * far;
    const auto ground = physics.Raycast(place + Vec3{0, high, 0}, {0, -1, 0}, high, solid);
    return ground ? ground->point : place;
}

// There is a floor, and nothing and nobody on it, and it is no bed or bench: others lie down and
// sit there.
bool IsFree(Vec3 place, const Object& body, Vec3 from, float size) {
    const Physics& physics = Game::Instance().physics;
    const float step = kStep * size;
    const Vec3 hips = place + Vec3{0, kHips, 0} * size;
    const Query others{.mask = Layer::kGround | Layer::Bit(Layer::Player), .ignore = &body};
    return place.y < from.y + step &&
           physics.Raycast(place + Vec3{0, step, 0}, {0, -1, 0}, 2 * step,
                           {.mask = Layer::kGround}) &&
           physics.OverlapSphere(hips, kElbow * size, others).empty();
}

} // namespace

Vec3 PlaceToPutDown(const Object& body, const Object& carrier, Vec3 from, bool isLimp) {
    const Vec3 ahead = carrier.Forward(), right = carrier.Right();
    std::optional<Vec3> narrow;
    for (const Vec3 way : {ahead, right, -right, -ahead}) {
        const Vec3 place = PlaceTowards(way, carrier, from, isLimp);
        if (WaitsOutside(body, carrier, place)) continue;
        if (IsFree(place, body, from, carrier.WorldScale().y)) return place;
        if (!narrow) narrow = place;
    }
    return narrow.value_or(from);
}
