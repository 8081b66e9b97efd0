/*
 * Moves a character who is below a floor to ground near that floor, and lowers one who is too high
 * to the limit. FloorAbove detects the fall, GroundNear picks the spot and Place sets it. For the
 * player, the movement is then stopped and the camera follows at once.
 */
#include "core/places/FallOverCheck.h"

#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/places/TownMap.h"
#include "engine/Game.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"

namespace {

constexpr float kHighest = 280, kSky = 100, kDeepest = 200; // the last two of the look from above
constexpr float kWalkableWithin = 40;

// Where one can walk away from, rather than on a roof.
Vec3 GroundNear(Vec3 place) {
    Game& game = Game::Instance();
    if (const auto ground = game.navigation.Nearest(place, kWalkableWithin)) return *ground;
    // The ray starts at height 100 and reaches down to -100. If it finds no ground either, the
    // world's middle at the given height is the last resort.
    const auto hit = game.physics.Raycast({place.x, kSky, place.z}, {0, -1, 0}, kDeepest,
                                          {.mask = Layer::kGround});
    return hit ? hit->point : Vec3{0, place.y, 0};
}

void Place(Object& character, Vec3 at) {
    if (auto* controller = character.Get<CharacterController>()) controller->SetPosition(at);
    character.SetPose(at, {});
}

} // namespace

bool FallOverCheck(Object& character) {
    const Vec3 at = character.Position();
    const auto floor = FloorAbove(at);
    if (floor) Place(character, GroundNear({at.x, *floor, at.z}));
    // This uses the position from before, so it overrides the move above. It does not count in the
    // result, which speaks of the floor alone.
    if (at.y > kHighest) Place(character, {at.x, kHighest, at.z});
    return floor.has_value();
}

void CatchFallingPlayer() {
    Object& player = *System().m_Character;
    // Who lies limp gets up first.
    if (!Ability::CanAct(player) || !FallOverCheck(player)) return;
    // The speed of the fall would otherwise carry on from the new place.
    if (auto* controller = player.Get<CharacterController>()) controller->StopMovement();
    if (const auto& view = System().cameras->m_CameraController) view->ImmediatePosition();
}
