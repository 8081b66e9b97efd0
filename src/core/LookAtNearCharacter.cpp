/*
 * Turns the player's head towards the nearest character. Every eighth frame LookAround seeks a
 * head and hands it to the player's LookAtIK; in each frame Frame switches that off again once the
 * setting, the player or the distance no longer fits.
 */
#include "core/LookAtNearCharacter.h"

#include "characters/CharacterStatus.h"
#include "core/SystemManager.h"
#include "engine/Game.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "kit/Layers.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/ik/LookAtIK.h"
#include "persistence/settings/SettingManager.h"

namespace {

// The gap keeps the head from flickering at the edge: a target found within 2 metres is held until
// it is beyond 6.
constexpr float kNotices = 2, kLosesInterest = 6; // metres

Object* NearestHead(const SystemManager& system) {
    Object* head = nullptr;
    float least = INFINITY;
    for (const Collider* body : Game::Instance().physics.OverlapSphere(
             system.cPos + Vec3{0, 1, 0}, kNotices, {.mask = Layer::Bit(Layer::Player)})) {
        const auto* other = body->object->GetAbove<CharacterStatus>();
        if (!other || other->object->tag != "Character 1") continue;
        const float distance = system.GetDistancePlayer(other->object->Position());
        if (distance >= least) continue;
        least = distance;
        head = (other->Headtrm ? other->Headtrm : other->object).Get();
    }
    return head;
}

} // namespace

void LookAtNearCharacter::Frame() {
    if (look_ && !IsWanted()) std::exchange(look_, {})->SetEnabled(false);
    if (SystemManager::FrameCnt % 8 == 1 && SettingManager::Chosen().LookAtNearCharacter)
        LookAround();
}

bool LookAtNearCharacter::IsWanted() const {
    // Needs look_ to be set, which Frame checks first. The distance is squared, so it is compared
    // with 36.
    return SettingManager::Chosen().LookAtNearCharacter && look_->object == System().m_Character &&
           look_->Target &&
           System().GetDistancePlayer(look_->Target->Position()) <= kLosesInterest * kLosesInterest;
}

void LookAtNearCharacter::LookAround() {
    Object* const player = System().m_Character.Get();
    auto* const look = player ? player->Get<LookAtIK>() : nullptr;
    Object* const head = look && Ability::CanAct(*player) ? NearestHead(System()) : nullptr;
    // Finding nobody leaves the present target alone; IsWanted decides when to drop it.
    if (!head) return;
    look_ = look;
    look->Target = head;
    look->SetEnabled(true);
}
