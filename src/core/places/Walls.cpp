/*
 * Tells whether a straight line between two points hits a wall.
 */
#include "core/places/Walls.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

namespace {

// A layer that joins Layer::kGround blocks here too, unless it is also taken out.
constexpr uint32_t kWalls =
    Layer::kGround & ~(Layer::Bit(Layer::Prop) | Layer::Bit(Layer::LooseProp) |
                       Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::Doorway));

} // namespace

bool IsWallBetween(Vec3 one, Vec3 other) {
    return Game::Instance().physics.Linecast(one, other, {.mask = kWalls}).has_value();
}
