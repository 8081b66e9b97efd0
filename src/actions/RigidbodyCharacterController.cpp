/*
 * Adds to the character controller the starting and stopping of named poses, a slide, a walking
 * pace and the ways of giants. Suberi marks a slide: SetPhysicMaterialFrictionless sets it, holds
 * the limbs and starts a timer, and EndSlide undoes this. Until then Friction, StopMovement and
 * SetPhysicMaterialMaxFriction go by the flag. BigFlag does the same for giants in
 * ApplyExternalForces and GivesWay.
 */
#include "actions/RigidbodyCharacterController.h"

#include "actions/Generic.h"
#include "actions/GenericAnime.h"
#include "characters/CharacterStatus.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "kit/Layers.h"
#include "kit/characters/HeldBody.h"
#include "persistence/settings/SettingManager.h"
#include "world/breaking/HouseBreak.h"

namespace {

constexpr float kSlideSeconds = 2.5f;
constexpr float kWalkingStick = 0.5f;
constexpr float kGiantsFall = 0.125f; // metres a second, more with each step

// Halfway is the most for a stick pushed straight; on the diagonal, both together count.
Vec3 AtWalkingPace(Vec3 input) {
    const float x = std::clamp(input.x, -kWalkingStick, kWalkingStick);
    const float z = std::clamp(input.z, -kWalkingStick, kWalkingStick);
    const float sum = std::abs(x) + std::abs(z);
    if (sum <= kWalkingStick) return {x, 0, z};
    // A stick at {1, 0, 1} is first cut to 0.5 each, with a sum of 1. Then kept is 1 - 0.5 * 0.5 /
    // 1 = 0.75, and 0.375 remains on each axis. Pushed straight, the sum is 0.5 and nothing more
    // is taken off.
    const float kept = 1 - 0.5f * (sum - kWalkingStick) / sum;
    return {x * kept, 0, z * kept};
}

// Said before the town is full: later, each body in it would have to look around itself anew.
void LetLegsPass() {
    constexpr uint32_t kPushed = Layer::Bit(Layer::Vehicle) | Layer::Bit(Layer::LooseProp);
    for (int layer = 0; layer < 32; ++layer)
        Game::Instance().physics.IgnoreLayers(Layer::Legs, layer, !(kPushed >> layer & 1));
}

} // namespace

void RigidbodyCharacterController::TryStartGenericAnime(std::string BaseAnimeName,
                                                        std::string UpperAnimeName,
                                                        bool CanHaveItem, bool CanMove,
                                                        bool AutoStop, bool RigidbodyRecoverly) {
    TryStartGenericAnime(std::move(BaseAnimeName), std::move(UpperAnimeName), "", CanHaveItem,
                         CanMove, AutoStop, RigidbodyRecoverly);
}

void RigidbodyCharacterController::TryStartGenericAnime(std::string BaseAnimeName,
                                                        std::string UpperAnimeName,
                                                        std::string RightArmName, bool CanHaveItem,
                                                        bool CanMove, bool AutoStop,
                                                        bool RigidbodyRecoverly) {
    if (auto* anime = object->Get<GenericAnime>())
        anime->SetAnimeStart(std::move(BaseAnimeName), std::move(UpperAnimeName),
                             std::move(RightArmName), CanHaveItem, CanMove, AutoStop,
                             RigidbodyRecoverly);
}

void RigidbodyCharacterController::TryStopGenericAnime(bool PoseModeFlag) {
    const auto* status = object->Get<CharacterStatus>();
    // With PoseModeFlag set, a character in PoseMode keeps its pose; without it the animation is
    // stopped in either case.
    if (PoseModeFlag && status && status->PoseMode) return;
    if (auto* anime = object->Get<GenericAnime>()) anime->StopGenericAnime();
}

bool RigidbodyCharacterController::TryStartGeneric(std::string_view genericName) {
    for (Generic* generic : object->GetAll<Generic>())
        if (generic->GenericName == genericName) return TryStartAbility(*generic);
    return false;
}

void RigidbodyCharacterController::TryStopAllGeneric() {
    for (Generic* generic : object->GetAll<Generic>()) TryStopAbility(*generic);
}

void RigidbodyCharacterController::SetPhysicMaterialMaxFriction() {
    // Whoever slides must not get their grip back before the slide is over.
    if (Suberi) return;
    m_Moving = false;
    UpdateFriction();
}

void RigidbodyCharacterController::SetPhysicMaterialFrictionless() {
    // The flag comes before UpdateFriction, since Friction answers by it.
    Suberi = true;
    UpdateFriction();
    HeldBody::Take(*object, *this, {.off = Hold::Limbs});
    // A new slide starts the time afresh: one begun at 0 and again at 2 seconds ends at 4.5, not
    // at 2.5.
    Cancel(&RigidbodyCharacterController::EndSlide);
    After(kSlideSeconds, &RigidbodyCharacterController::EndSlide);
}

void RigidbodyCharacterController::EndSlide() {
    Suberi = false;
    // The animation has a flag of its own for the slide, which has to be cleared together with
    // this one.
    if (auto* anime = object->Get<GenericAnime>()) anime->Suberi = false;
    HeldBody::LetGo(*object, *this);
}

void RigidbodyCharacterController::Created() {
    CharacterController::Created();
    LetLegsPass();
    if (Suberi) EndSlide(); // a copy's slide would never end
}

void RigidbodyCharacterController::StopMovement() {
    // NamedStates halts the character whenever it starts, and a pose that begins during a slide
    // must not brake it.
    if (!Suberi) CharacterController::StopMovement();
}

Vec3 RigidbodyCharacterController::LimitedInput(Vec3 input) const {
    const auto* settings = SettingManager::Instance();
    // Others than the player keep their full input, and so does the player while there are no
    // settings.
    const bool walks = settings && settings->WalkMode && object->tag == "Player";
    return walks ? AtWalkingPace(input) : input;
}

void RigidbodyCharacterController::ApplyExternalForces(Vec3& velocity) {
    // At a scale of 8 each step in the air adds 1 metre a second to the fall; on the ground
    // nothing is added.
    if (BigFlag && !m_Grounded) velocity.y -= kGiantsFall * object->LocalScale().y;
}

bool RigidbodyCharacterController::CanTurn() const {
    return !HeldBody::IsHeld(*object, Hold::Clips);
}

// Nothing that can move or fall apart stops a giant.
bool RigidbodyCharacterController::GivesWay(const Collider& thing) const {
    if (!BigFlag) return CharacterController::GivesWay(thing);
    const RigidBody* body = thing.Body();
    // A body that is scenery still stops a giant, unless it has a HouseBreak. Things without a
    // body are judged by HouseBreak alone.
    return (body && !body->IsScenery()) || thing.object->Get<HouseBreak>();
}

float RigidbodyCharacterController::Friction() const {
    // During a slide the moving friction holds even for whoever stands still.
    return Suberi ? MovingFriction : CharacterController::Friction();
}
