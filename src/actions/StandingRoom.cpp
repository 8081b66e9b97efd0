#include "actions/StandingRoom.h"

#include "engine/Game.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

namespace {

// Metres above the point, and below it.
constexpr float kBreast = 1, kStepUp = 0.2f, kStepDown = 0.6f;

// From just above the ankles: a low table is in the way, too.
bool HasRoom(Vec3 foot, Quat turn, float size) {
    const Vec3 middle = foot + Vec3{0, 0.86f, 0} * size;
    return Game::Instance()
        .physics.OverlapBox(middle, Vec3{0.5f, 1.28f, 0.5f} * size, turn, {.mask = Layer::kGround})
        .empty();
}

} // namespace

std::optional<Vec3> StandingRoom(const Object& point, std::span<const Vec3> places, float size,
                                 Vec3 somebody) {
    const Physics& physics = Game::Instance().physics;
    const Query solid{.mask = Layer::kGround};
    const Quat turn = Turned({0, point.Angles().y, 0});
    const Vec3 breast = point.Position() + Vec3{0, kBreast, 0} * size;
    std::optional<Vec3> best;
    for (const Vec3 place : places) {
        const Vec3 above = breast + turn * place * size;
        if (physics.Linecast(breast, above, solid)) continue; // behind a wall
        const auto ground = physics.Raycast(above, {0, -1, 0}, (kBreast + kStepDown) * size, solid);
        const bool isTable = ground && ground->point.y > point.Position().y + kStepUp * size;
        if (!ground || isTable || !HasRoom(ground->point, turn, size)) continue;
        if (!best || Distance(ground->point, somebody) < Distance(*best, somebody))
            best = ground->point;
    }
    return best;
}
