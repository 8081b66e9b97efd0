/*
 * Turns wishes to use something into calls on the item in hand, and answers where that item should
 * aim. A wish comes from the buttons or from another caller through TryUse; one that is allowed
 * but has to wait is kept in isPending_, and Frame carries it out once CanUseNow agrees. AimPoint
 * takes an explicit Target first, then the camera's line of sight for the played character, then
 * straight ahead. StateFor passes on the item's animation state, and clips reach the item through
 * the named calls.
 */
#include "kit/characters/items/ItemHandler.h"

#include "engine/Game.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Visibility.h"
#include "kit/Layers.h"
#include "kit/characters/AnimatorMonitor.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/ControllerHandler.h"
#include "kit/characters/Health.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/abilities/Ability.h"
#include "kit/characters/items/Impact.h"
#include "kit/characters/items/Inventory.h"
#include "kit/characters/items/Item.h"

namespace {

constexpr float kFar = 100;    // metres
constexpr float kChest = 1.2f; // of an adult
// The player need not aim better than this, at what can be hit.
constexpr float kHelp = 0.35f, kHelpsTo = 20; // metres
constexpr float kHalfRight = 0.7f;            // cosine: more ahead than aside
constexpr float kWideView = 48;               // degrees: who looks closer aims better
constexpr uint32_t kTargets =
    Layer::Bit(Layer::LooseProp) | Layer::Bit(Layer::Player) | Layer::Bit(Layer::Enemy);

// No cast finds who is as near as that it begins in them.
const Collider* CloseAhead(Vec3 from, Vec3 ahead, float help, const Object& player) {
    // The first that fits is taken, not the nearest. Dot is compared with the length times 0.7, so
    // the way need not be normalized, but ahead must be. A centre 0.3 ahead and 0.1 aside passes
    // (0.3 against 0.22); 0.1 ahead and 0.3 aside does not.
    for (const Collider* near :
         Game::Instance().physics.OverlapSphere(from, help, {.ignore = &player})) {
        const Vec3 way = near->Bounds().Center() - from;
        const auto* health = near->object->GetAbove<Health>();
        if (health && health->IsAlive() && near->object->tag == "Enemy" &&
            Dot(way, ahead) > Length(way) * kHalfRight)
            return near;
    }
    return nullptr;
}

// Whoever has no shape of their own, as on a motorbike, is hit through what they ride.
Vec3 MiddleOf(const Object& target) {
    // Each link may be missing, and then the chest of the target itself is the answer.
    const Object* seat = HeldBody::IsHeld(target, Hold::Shape) ? target.Parent() : nullptr;
    const auto* ridden = seat ? seat->GetAbove<Health>() : nullptr;
    const auto* hull = ridden ? ridden->object->GetBelow<Collider>() : nullptr;
    return hull ? hull->Bounds().Center() : target.ToWorld({0, kChest, 0});
}

bool IsPlayed(const Object& character) {
    if (character.tag != "Player") return false;
    const auto* player = character.Get<ControllerHandler>();
    return player && player->IsRunning();
}

} // namespace

// Clip events call by these names. MeleeWeapon::HoldBack looks for the first of them in a clip, so
// both must be spelled alike.
const std::vector<NamedCall> ItemHandler::kCalls = {
    {"SetWeaponImpact", &ItemHandler::SetWeaponImpact},
    {"ResetWeaponImpact", &ItemHandler::ResetWeaponImpact},
};

void ItemHandler::Created() { inventory_ = object->Get<Inventory>(); }
void ItemHandler::Disabled() { StopUse(); }

Item* ItemHandler::Current() const { return inventory_ ? inventory_->GetCurrentItem() : nullptr; }

// Every active ability.
bool ItemHandler::AllLet(bool (Ability::*answer)()) const {
    const auto* controller = object->Get<CharacterController>();
    return !controller || controller->AllLet(answer);
}

bool ItemHandler::MayUse() const { return AllLet(&Ability::CanUseItem); }

// Reads inventory_ without a test: callers make sure of it first.
bool ItemHandler::CanUseNow() const {
    return !inventory_->IsChanging() &&
           !HeldBody::IsHeld(*object, Hold::Clips | Hold::Control | Hold::Choice);
}

bool ItemHandler::TryUse() {
    if (!inventory_ || !IsEnabled()) return false;
    BeforeUse();
    if (!MayUse()) return false;
    if (CanUseNow()) {
        isPending_ = false;
        Item* item = Current();
        return item && item->TryUse();
    }
    // The first try that must wait returns true, and so do the next two. A further one, with the
    // count at 3, gives the wait up and returns false, so that somebody who keeps asking learns
    // that it failed. StopUse also ends the wait.
    if (!isPending_) {
        ItemUsePendingCnt = 0;
        return isPending_ = true;
    }
    if (++ItemUsePendingCnt < 3) return true;
    ItemUsePendingCnt = 0;
    return isPending_ = false;
}

void ItemHandler::StopUse() {
    isPending_ = false;
    if (Item* item = Current()) item->TryStopUse();
}

void ItemHandler::EndUse() {
    if (Item* item = Current()) item->EndUse();
}

void ItemHandler::Frame() {
    // The wait is over even if an ability now forbids the use or the item declines: it is tried
    // once.
    if (isPending_ && inventory_ && CanUseNow()) {
        isPending_ = false;
        if (Item* item = MayUse() ? Current() : nullptr) item->TryUse();
    }
    if (IsPlayed(*object) && inventory_) FollowButtons();
}

void ItemHandler::FollowButtons() {
    const Input& input = Game::Instance().input;
    const bool isAllowed = object->Get<ControllerHandler>()->AllowsInput();
    // Comes before the return below, so that aiming ends when input is taken away.
    SetAiming(isAllowed && input.IsDown("Zoom"));
    if (!isAllowed) return;
    if (input.WasPressed("Fire")) TryUse();
    if (input.WasReleased("Fire")) StopUse();
    if (input.WasPressed("Weapon") && AllLet(&Ability::CanInteractItem)) inventory_->SwitchItem();
}

void ItemHandler::SetAiming(bool isAiming) {
    const Item* item = Current();
    isAiming = isAiming && item && item->m_CanAim;
    if (isAiming == isAiming_) return;
    isAiming_ = isAiming;
    // Only on a change, though the buttons are followed each frame.
    if (auto* monitor = object->Get<AnimatorMonitor>()) monitor->DetermineStates();
}

Vec3 ItemHandler::AimPoint(Vec3 from) const {
    if (Target) return MiddleOf(*Target);
    const Game& game = Game::Instance();
    const Camera* camera = IsPlayed(*object) ? game.visibility.Main() : nullptr;
    // From the middle: whoever turns to it stays as they are.
    const Vec3 at = object->Position();
    if (!camera) return Vec3{at.x, from.y, at.z} + object->Forward() * kFar;
    const Vec3 eye = camera->object->Position(), ahead = camera->object->Forward();
    // What stands between the eye and the player is not meant.
    const Vec3 begin = eye + ahead * std::max(Dot(from - eye, ahead), 0.f);
    // At 48 degrees or wider the help is 0.35 metres, at 24 degrees half of that.
    const float help = kHelp * std::min(camera->FieldOfView / kWideView, 1.f);
    if (const Collider* close = CloseAhead(begin, ahead, help, *object))
        return close->Bounds().Center();
    const auto near = FirstInWay(game.physics.SphereCastAll(
        begin, help, ahead, kHelpsTo, {.mask = kTargets, .ignore = object.Get()}));
    const auto hit =
        FirstInWay(game.physics.RaycastAll(begin, ahead, kFar, {.ignore = object.Get()}));
    // If the plain ray meets the same collider, its exact point counts, so that good aim is not
    // pulled to the middle.
    if (near && !(hit && hit->collider == near->collider)) return near->collider->Bounds().Center();
    return hit ? hit->point : eye + ahead * kFar;
}

std::string_view ItemHandler::StateFor(AnimationLayer layer) {
    // While items change, the one in hand is not asked, and only the right arm shows anything.
    if (inventory_ && inventory_->IsChanging())
        return layer == AnimationLayer::RightArm ? "reach-back" : "";
    Item* item = Current();
    return item ? item->StateFor(layer) : std::string_view();
}

void ItemHandler::SetWeaponImpact() {
    if (Item* item = Current()) item->Strike(true);
}
void ItemHandler::ResetWeaponImpact() {
    if (Item* item = Current()) item->Strike(false);
}
