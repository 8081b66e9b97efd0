/*
 * Moves the player to a point of the scene within one call. Warp() first ends what ties the player
 * to the old place, then sets position and rotation, and then brings a limp body, the camera and
 * the light after them. FindWarpPoint() and WarpPointHome() look such points up and give null
 * where there is none.
 */
#include "core/menus/Warp.h"

#include "actions/Carry.h"
#include "actions/Situation.h"
#include "actions/StandingRoom.h"
#include "actions/combat/EnemyHitTrigger.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "conversation/PartnerSearch.h"
#include "core/SystemManager.h"
#include "core/camera/Cameras.h"
#include "core/light/Lighting.h"
#include "engine/Game.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Glide.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/camera/CameraController.h"
#include "npc/CharacterAI.h"
#include "npc/school/OwnClothes.h"

namespace {

// Sorted by distance from the point: 0 first, then 1, about 1.41 and 2 units.
constexpr Vec3 kAround[] = {{0, 0, 0},  {1, 0, 0},  {-1, 0, 0},  {0, 0, 1}, {0, 0, -1}, {1, 0, 1},
                            {-1, 0, 1}, {1, 0, -1}, {-1, 0, -1}, {2, 0, 0}, {-2, 0, 0}, {0, 0, 2}};

Vec3 FreePlaceAt(const Object& point, const Object& player) {
    // With every place around taken, the point itself has to do, so Warp() gets a position in any
    // case.
    return StandingRoom(point, player, point.Position(), true)
        .Among(kAround)
        .value_or(point.Position());
}

// Whoever is carried comes along.
void StopAllButCarrying(const CharacterController& controller) {
    const std::vector<Ref<Ability>> abilities = controller.m_Abilities; // some change the list
    for (const Ref<Ability>& ability : abilities)
        if (ability && !As<Carry>(*ability)) ability->StopAbility(true);
}

// With what is on offer there, and without a glide across the town.
void LeavePlace(Object& player, CharacterController& controller) {
    // Whoever cannot act keeps their abilities as they are; the steps below apply to them all the
    // same.
    if (Ability::CanAct(player)) StopAllButCarrying(controller);
    TellPlayerLeaves(player);
    if (auto* reach = player.GetBelow<EnemyHitTrigger>()) reach->DeleteAll();
    if (auto* glide = player.Get<Glide>()) glide->SetEnabled(false);
    controller.StopMovement();
    // Otherwise the speed from the old place would carry on at the new one.
    controller.SetVelocity({});
    controller.m_AimAt.reset();
    System().partners->Forget();
}

// Whoever has toppled may lie far from where they stood.
void BringLimp(Object& player, Vec3 place) {
    auto* body = player.Get<RagdollGenerater>();
    if (!body || !body->isRagDoll) return;
    // Setting the controller's position does not reach a body that is a ragdoll, so its hips are
    // moved separately. Its velocity goes too, or it would fly on from there.
    body->MoveHips(place);
    body->ResetVelocity();
}

void BringView(Cameras& cameras) {
    cameras.CameraReset();
    if (cameras.m_CameraController) cameras.m_CameraController->ImmediatePosition();
}

} // namespace

void Warp(const Object& WarpPoint) {
    Object& player = *System().m_Character;
    CharacterController& controller = *Ref(player.Get<CharacterController>());
    LeavePlace(player, controller);
    // Sought after LeavePlace(), when the player no longer sits, lies or acts at the old place.
    const Vec3 place = FreePlaceAt(WarpPoint, player);
    controller.SetPosition(place);
    controller.SetRotation(WarpPoint.Rotation());
    BringLimp(player, place);
    // Passed over for a player without a CharacterAI, and for one who cannot act.
    if (auto* mind = player.Get<CharacterAI>(); mind && Ability::CanAct(player))
        LeaveClothesThere(*mind);
    BringView(*System().cameras);
    if (System().lighting->LightChanged()) System().lighting->LightReset(1);
}

Object* FindWarpPoint(std::string_view name) {
    // The scene may lack "Points" as a whole or just the child of this name; callers see null for
    // both.
    const Object* points = Game::Instance().world.Find("Points");
    return points ? points->Child(name) : nullptr;
}

Object* WarpPointHome() {
    // Each step may fail: no CharacterStatus, no home point, or a door without such a child. All
    // of them end in null.
    const auto* player = System().m_Character->Get<CharacterStatus>();
    const Object* door = player ? player->HomePoint.Get() : nullptr;
    return door ? door->Child("WarpPointHome") : nullptr;
}
