#include "core/places/FallOverCheck.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

#include <algorithm>

namespace {

constexpr float kHighest = 280, kSky = 100, kDeepest = 200; // the last two of the look from above
constexpr float kWalkableWithin = 40;

// Ground that lies higher than the town's, or is banked up.
constexpr struct Terrace {
    float x0, x1, z0, z1;
    float below, floor;
} kTerraces[] = {{-423.68f, -324.44f, 469.64f, 569.11f, 27.45f, 27.65f}, // castle
                 {-124.6f, -57, -233.5f, -5.3f, 7.67f, 7.8f},            // amusement park
                 {-269.2f, -121.6f, -5.6f, 111.5f, 7.06f, 7.8f},         // its forecourt
                 {-45, -2.51f, -218.09f, -171.92f, 3.86f, 3.905f},       // shrine
                 {275.19f, 286.24f, -204.16f, -182.67f, 8.43f, 8.435f},  // chapel
                 {252.32f, 309.59f, -227.7f, -118.06f, 5.3f, 6.145f},    // its hill
                 {101.82f, 228.4f, -183.53f, -149.13f, 1.89f, 2.98f}};   // hospital
constexpr Terrace kShrineSteps{-14.62f, -8.61f, -183.18f, -171.92f, 0, 0};

constexpr float kShore = -240.3f, kTownBelow = -1.5f;
// The sea bed, from the shore outwards.
constexpr struct Bed {
    float fromZ, below, floor;
} kSeaBed[] = {{-294.75f, -7, -5.18f},    {-318, -7.5f, -6.2f},    {-333.5f, -8.2f, -7.84f},
               {-345.4f, -10.19f, -9.1f}, {-356.4f, -12.01f, -12}, {-370.4f, -14.01f, -12},
               {-1e9f, -60.01f, -14}};

bool Has(const Terrace& area, Vec3 at) {
    return at.x > area.x0 && at.x < area.x1 && at.z > area.z0 && at.z < area.z1;
}

Bed TownFloor(Vec3 at) {
    if (at.x > 246) return {kShore, -12.01f, 7.8f};
    return {kShore, kTownBelow, at.z > 345 ? 7.8f : 1.f};
}

// Where one can walk away from, rather than on a roof.
Vec3 GroundNear(Vec3 place) {
    Game& game = Game::Instance();
    if (const auto ground = game.navigation.Nearest(place, kWalkableWithin)) return *ground;
    const auto hit = game.physics.Raycast({place.x, kSky, place.z}, {0, -1, 0}, kDeepest,
                                          {.mask = Layer::kGround});
    return hit ? hit->point : Vec3{0, place.y, 0};
}

void Place(Object& character, Vec3 at) {
    if (auto* controller = character.Get<CharacterController>()) controller->SetPosition(at);
    character.SetPose(at, {});
}

} // namespace

std::optional<float> FloorAbove(Vec3 at) {
    for (const Terrace& area : kTerraces) {
        if (!Has(area, at) || at.y >= area.below) continue;
        if (Has(kShrineSteps, at)) return {};
        return area.floor;
    }
    if (at.y >= kTownBelow) return {};
    const Bed bed =
        at.z >= kShore
            ? TownFloor(at)
            : *std::ranges::find_if(kSeaBed, [&](const Bed& one) { return at.z >= one.fromZ; });
    if (at.y >= bed.below) return {};
    return bed.floor;
}

bool FallOverCheck(Object& character) {
    const Vec3 at = character.Position();
    const auto floor = FloorAbove(at);
    if (floor) Place(character, GroundNear({at.x, *floor, at.z}));
    if (at.y > kHighest) Place(character, {at.x, kHighest, at.z});
    return floor.has_value();
}

void CatchFallingPlayer() {
    Object& player = *System().m_Character;
    // Who lies limp gets up first.
    if (!Ability::CanAct(player) || !FallOverCheck(player)) return;
    if (auto* controller = player.Get<CharacterController>()) controller->StopMovement();
    if (const auto& view = System().cameras->m_CameraController) view->ImmediatePosition();
}
