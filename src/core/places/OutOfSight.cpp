#include "core/places/OutOfSight.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "math/Rotation.h"

#include <algorithm>

namespace {

constexpr uint32_t kWalls = Layer::Bit(Layer::Default);
// Of the body, and where it may be a moment later: beside a corner, or up some steps.
constexpr Vec3 kParts[] = {{0, 1.5f, 0}, {0, 1, 0},    {0, 0.5f, 0},
                           {0, 2.2f, 0}, {0.8f, 1, 0}, {-0.8f, 1, 0}};

} // namespace

bool IsInSightOf(Vec3 eye, Vec3 place) {
    const Quat turn = Facing(Level(place - eye));
    return std::ranges::any_of(kParts, [&](Vec3 part) {
        return !Game::Instance().physics.Linecast(eye, place + turn * part, {.mask = kWalls});
    });
}

bool IsOutOfSight(Vec3 place) {
    const Camera* camera = Game::Instance().visibility.Main();
    const Vec3 seen = camera ? camera->object->ToLocal(place) : Vec3{};
    return seen.z <= 0 || Length(seen) > kUnnoticed ||
           !IsInSightOf(camera->object->Position(), place);
}
