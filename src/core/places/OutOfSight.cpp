#include "core/places/OutOfSight.h"

#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "math/Rotation.h"

#include <algorithm>

namespace {

// Of the body, and where it may be a moment later: beside a corner, or up some steps.
constexpr Vec3 kParts[] = {{0, 1.5f, 0}, {0, 1, 0},    {0, 0.5f, 0},
                           {0, 2.2f, 0}, {0.8f, 1, 0}, {-0.8f, 1, 0}};

} // namespace

bool IsInSightOf(Vec3 eye, Vec3 place) {
    const Quat turn = Facing(Level(place - eye));
    return std::ranges::any_of(kParts,
                               [&](Vec3 part) { return !IsWallBetween(eye, place + turn * part); });
}

bool IsOutOfSight(Vec3 place) {
    const Camera* camera = Game::Instance().visibility.Main();
    const Vec3 seen = camera ? camera->object->ToLocal(place) : Vec3{};
    return seen.z <= 0 || Length(seen) > kUnnoticed ||
           !IsInSightOf(camera->object->Position(), place);
}
