/*
 * Tests whether the floor under a pose is flat and unobstructed, and searches around somebody for
 * a spot where it is. The search tries the present place first, then rings of growing radius, and
 * also asks for room among other people.
 */
#include "editor/poses/EvenGround.h"

#include "engine/Game.h"
#include "engine/objects/Object.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"

namespace {

constexpr float kStep = 0.35f, kUneven = 0.04f; // metres
constexpr float kKnees = 0.2f, kBreast = 1; // metres above the floor: what is there is in the way

const Vec3 kUp{0, 1, 0};

const Physics& World() { return Game::Instance().physics; }

// So high or so deep at most.
std::optional<RayHit> FloorAt(const Object& who, Vec3 at) {
    // The ray starts 0.35 above the point and ends 0.35 below it, so a floor 0.4 lower counts as
    // none.
    return World().Raycast(at + kUp * kStep, -kUp, 2 * kStep,
                           {.mask = Layer::kGround, .ignore = &who});
}

bool IsOpen(const Object& who, Vec3 from, Vec3 to, float height) {
    return !World().Linecast(from + kUp * height, to + kUp * height,
                             {.mask = Layer::kGround, .ignore = &who});
}

bool HasRoom(const Object& who, Vec3 at) {
    constexpr Vec3 kBody{0.5f, 1, 0.5f};
    return IsOpen(who, who.Position(), at, kBreast) &&
           World()
               .OverlapBox(at + kUp * kBreast, kBody, {},
                           {.mask = Layer::Bit(Layer::Player), .ignore = &who})
               .empty();
}

} // namespace

bool IsEvenGround(const Object& who, Vec3 at, const Bounds& low) {
    const auto floor = FloorAt(who, at);
    if (!floor) return false;
    for (const float x : {low.lo.x, low.Center().x, low.hi.x})
        for (const float z : {low.lo.z, low.Center().z, low.hi.z}) {
            const Vec3 part = floor->point + who.Rotation() * Vec3{x, 0, z};
            const auto below = FloorAt(who, part);
            // Measured along the normal of the middle floor, so an even slope passes, while a step
            // of 0.05 on level ground does not.
            const bool isEven =
                below && std::abs(Dot(below->point - floor->point, floor->normal)) < kUneven;
            if (!isEven || !IsOpen(who, floor->point, part, kKnees)) return false;
        }
    return true;
}

Vec3 EvenGroundNear(const Object& who, const Bounds& low) {
    constexpr float kFarthest = 1, kApart = 0.2f; // metres
    constexpr int kWays = 8;
    const Vec3 here = who.Position();
    if (IsEvenGround(who, here, low)) return here;
    for (float far = kApart; far <= kFarthest; far += kApart)
        for (int way = 0; way < kWays; ++way) {
            const Vec3 at = here + Turned({0, float(way) * 360 / kWays, 0}) * Vec3{0, 0, far};
            // IsEvenGround has already found a floor at this very point, so the second FloorAt has
            // a hit to give. Its point also corrects the height.
            if (IsEvenGround(who, at, low) && HasRoom(who, at)) return FloorAt(who, at)->point;
        }
    return here;
}
