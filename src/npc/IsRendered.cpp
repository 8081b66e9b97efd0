/*
 * Holds back a character's physics, limbs and control while no camera sees its body. The component
 * sits on the animator's body and finds the character above it. Unseen takes a hold in this
 * component's name, provided AnimatorStop is on; Seen, LookAgain and Destroyed let go of it again.
 * StartBecame turns AnimatorStop on, and StopBecame frees the body before turning it off.
 */
#include "npc/IsRendered.h"

#include "characters/RagdollGenerater.h"
#include "core/places/OutOfSight.h"
#include "engine/Game.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Visibility.h"
#include "kit/characters/CharacterController.h"
#include "kit/characters/Fidget.h"
#include "kit/characters/HeldBody.h"
#include "kit/characters/Lean.h"
#include "kit/characters/NavMeshAgentBridge.h"
#include "kit/characters/abilities/Does.h"
#include "kit/characters/abilities/Fall.h"
#include "kit/characters/abilities/Jump.h"
#include "npc/CharacterAI.h"
#include "npc/moods/Zatudan.h"
#include "world/water/Water.h"

namespace {

constexpr float kAfterStart = 2; // seconds

bool IsUnderWater(const Object& character) {
    constexpr float kHead = 1.6f; // metres: whoever floats has it above the surface
    return Water::At(character.Position() + Vec3{0, kHead, 0});
}

// In the air, under water, or toppled: physics has to finish that. And a blow may come from behind.
bool NeedsBody(const Object& character) {
    const auto* ragdoll = character.Get<RagdollGenerater>();
    const auto* mind = character.Get<CharacterAI>();
    return (ragdoll && ragdoll->isRagDoll) || Does<Jump>(character) || Does<Fall>(character) ||
           IsUnderWater(character) || (mind && mind->isAttacker());
}

} // namespace

// CharacterAI::HoldBody starts from this same hold for those far away, so a part added here rests
// for them too.
Hold HoldOfUnseen(const Object& character) {
    return {.off = Hold::Weight | Hold::Physics | Hold::Shape | Hold::Limbs | Hold::Control |
                   Hold::Steps,
            .also = {character.Get<NavMeshAgentBridge>(), character.Get<Lean>(),
                     character.Get<Fidget>()}};
}

// A camera may have the body in its picture although a wall hides it, hence the second test.
bool IsInView(const CharacterAI& who) {
    return who.m_IsRendered && who.m_IsRendered->_isRendered &&
           !IsOutOfSight(who.object->Position());
}

void IsRendered::AddTo(const Object& character) {
    if (const auto* animator = character.Get<Animator>(); animator && animator->Body)
        animator->Body->object->Add<IsRendered>();
}

void IsRendered::Created() {
    const auto* controller = object->GetAbove<CharacterController>(Among::All);
    // Without a controller above, character_ stays empty and no hold is ever taken.
    if (controller) character_ = controller->object;
}

// No camera may ever have seen it, and then none tells that it is gone.
void IsRendered::StartBecame() {
    AnimatorStop = true;
    After(kAfterStart, &IsRendered::AnimatorStopAfterStart);
}

// Without a camera nobody can look away.
void IsRendered::AnimatorStopAfterStart() {
    if (!_isRendered && Game::Instance().visibility.Main()) Unseen();
}

void IsRendered::StopBecame() {
    Seen();
    AnimatorStop = false;
}

void IsRendered::Unseen() {
    // Set before the early return, so that LookAgain can still take the hold later.
    _isRendered = false;
    if (!AnimatorStop || !IsEnabled() || !character_ || character_->tag == "Player") return;
    if (!NeedsBody(*character_)) HeldBody::Take(*character_, *this, HoldOfUnseen(*character_));
}

// Lets go and decides anew, since NeedsBody may have changed while unseen: whoever has begun to
// fall keeps the body free, and whoever has landed is held again.
void IsRendered::LookAgain() {
    if (_isRendered || !character_) return;
    HeldBody::LetGo(*character_, *this);
    Unseen();
}

void IsRendered::Seen() {
    _isRendered = true;
    if (!character_) return;
    HeldBody::LetGo(*character_, *this);
    if (auto* mind = character_->Get<CharacterAI>()) ZatudanStart(*mind);
}

// A body can go while its character stays, as with a change of clothes; the hold would then
// outlast its owner.
void IsRendered::Destroyed() {
    if (character_ && !character_->IsEnding()) HeldBody::LetGo(*character_, *this);
}
