/*
 * Looks for even, free ground near a sleeper. FindFutonPlace starts from the ground or shore below
 * and has Around search widening rings from three lookouts in turn. LaidOut checks each spot with
 * rays at the corners and the middle, then with a box above it. If nothing fits, the futon lies
 * where the sleeper is, along the slope.
 */
#include "actions/FutonPlace.h"

#include "core/places/Walls.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Object.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "math/Rotation.h"
#include "world/water/Water.h"

#include <array>

namespace {

// Metres.
constexpr Vec3 kRoom{1.1f, 0.5f, 2.2f};
constexpr float kOverRugs = 0.06f, kUneven = 0.06f;
constexpr float kHighest = 1000, kStep = 0.4f;
constexpr float kFarthest = 30, kApart = 0.5f;
constexpr float kSteepest = 0.97f; // how upright the ground is
constexpr int kWays = 12;

std::optional<RayHit> Below(Vec3 from) {
    // Vehicles are left out of the mask, so the ray passes through them to the ground.
    return Game::Instance().physics.Raycast(from, {0, -1, 0}, kHighest,
                                            {.mask = Layer::kGround & ~Layer::Bit(Layer::Vehicle)});
}

// Rides set off, and boats bob.
bool Moves(const Object& ground) {
    return ground.GetAbove<RigidBody>() || ground.GetAbove<Animator>();
}

std::optional<Vec3> GroundBelow(Vec3 from) {
    const auto ground = Below(from);
    const bool carries = ground && !Moves(*ground->collider->object) && !Water::At(ground->point);
    return carries ? std::optional(ground->point) : std::nullopt;
}

// As the ground slopes there.
std::optional<FutonPlace> LaidOut(Vec3 over, float yaw) {
    const Quat level = Turned({0, yaw, 0});
    std::array<Vec3, 4> corners;
    for (size_t i = 0; i < corners.size(); ++i) {
        // Odd corners lie to the right and the last two ahead, which is the order of the names
        // they are unpacked into below.
        const Vec3 corner = kRoom * Vec3{i % 2 ? 0.5f : -0.5f, 0, i / 2 ? 0.5f : -0.5f};
        const auto ground = GroundBelow(over + level * corner);
        if (!ground) return {};
        corners[i] = *ground;
    }
    const auto& [backLeft, backRight, left, right] = corners;
    const Vec3 middle = (backLeft + backRight + left + right) / 4,
               ahead = left + right - backLeft - backRight,
               up = Normalize(Cross(ahead, right + backRight - left - backLeft));
    const auto ground = GroundBelow(over);
    // An even slope passes both tests. One corner raised by 0.1 metres still does, but 0.15
    // exceeds the 0.12 allowed between the diagonals.
    const bool isEven = ground && std::abs(ground->y - middle.y) < kUneven &&
                        std::abs(left.y + backRight.y - right.y - backLeft.y) < 2 * kUneven;
    // An upright part of 0.97 is a slope of about 14 degrees.
    if (!isEven || up.y < kSteepest) return {};
    const Quat turn = Facing(ahead, up);
    // The box begins 0.06 metres above the ground, so that rugs and small bumps do not count as
    // obstacles.
    const Vec3 space = middle + up * (kOverRugs + kRoom.y / 2);
    const bool isFree =
        Game::Instance().physics.OverlapBox(space, kRoom, turn, {.mask = Layer::kGround}).empty();
    return isFree ? std::optional(FutonPlace{middle, turn}) : std::nullopt;
}

// Where to look down from, above the ground: what lies behind a wall or below a roof comes last.
struct Lookout {
    float height;
    bool isOpen;
};
constexpr Lookout kBreast{0.9f, true}, kOverQuay{2.5f, true}, kNextDoor{0.9f, false};

std::optional<FutonPlace> Around(Vec3 ground, float yaw, const Lookout& look) {
    const Vec3 over = ground + Vec3{0, look.height, 0};
    // Under a low roof the higher lookout is given up at once.
    if (look.isOpen && IsWallBetween(ground + Vec3{0, kOverRugs, 0}, over)) return {};
    // Rings lie 0.5 metres apart up to 5 metres, then a tenth of the distance: after 10 comes 11.
    // The first is a single spot.
    for (float far = 0; far < kFarthest; far += std::max(kApart, far / 10))
        for (int way = 0; way < (far ? kWays : 1); ++way) {
            const Vec3 aside = Turned({0, 360.f / kWays * float(way), 0}) * Vec3{0, 0, far};
            if (look.isOpen && IsWallBetween(over, over + aside)) continue;
            for (const float turn : {0.f, 90.f})
                if (const auto place = LaidOut(over + aside, yaw + turn)) return place;
        }
    return {};
}

} // namespace

FutonPlace FindFutonPlace(Vec3 sleeper, float yaw) {
    // Starting a little higher finds the ground even if the sleeper's position has sunk slightly
    // into it.
    const auto below = Below(sleeper + Vec3{0, kStep, 0});
    const Vec3 bottom = below ? below->point : sleeper;
    const Vec3 ground = Water::ShoreOf(bottom + Vec3{0, kOverRugs, 0}).value_or(bottom);
    for (const Lookout& look : {kBreast, kOverQuay, kNextDoor})
        if (const auto place = Around(ground, yaw, look)) return *place;
    const auto slope = Below(ground + Vec3{0, kStep, 0});
    const Vec3 up = slope ? slope->normal : Vec3{0, 1, 0};
    // On level ground this is simply the direction of yaw; on a slope it tilts to lie along it.
    return {ground, Facing(Cross(Turned({0, yaw, 0}) * Vec3{1, 0, 0}, up), up)};
}
