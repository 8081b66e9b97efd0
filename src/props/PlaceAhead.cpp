#include "props/PlaceAhead.h"

#include "engine/Game.h"
#include "engine/objects/Object.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

#include <algorithm>

namespace {

// Metres.
constexpr float kStep = 1, kKnees = 0.5f, kWide = 0.15f;
constexpr float kRoom = 0.15f; // between the wall and what is put down
constexpr float kStair = 0.5f; // further down is another floor

} // namespace

Vec3 PlaceAhead(const Object& who) {
    const Physics& physics = Game::Instance().physics;
    const Query solid{.mask = Layer::kGround, .ignore = &who};
    const Vec3 knees = who.Position() + Vec3{0, kKnees, 0}, ahead = who.Forward();
    const float step = kStep * who.WorldScale().z;
    const auto wall = physics.SphereCast(knees, kWide, ahead, step, solid);
    const Vec3 there = knees + ahead * (wall ? std::max(wall->distance - kRoom, 0.f) : step);
    const auto floor = physics.Raycast(there, {0, -1, 0}, kKnees + kStair, solid);
    return floor ? floor->point : who.Position();
}
