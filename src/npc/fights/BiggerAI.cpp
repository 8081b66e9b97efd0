/*
 * Switches a giant between two states, dozing and jumping, by looking at his mind every half
 * second. Once he is angry, the look wakes him and hands over to a chain of timed jumps. While
 * that chain runs the looks do nothing, so there is one chain at a time. It ends itself when the
 * anger is gone, and the next looks may put him to sleep again.
 */
#include "npc/fights/BiggerAI.h"

#include "actions/CharacterHealth.h"
#include "actions/GenericAnime.h"
#include "actions/RigidbodyCharacterController.h"
#include "characters/CharacterStatus.h"
#include "characters/RagdollGenerater.h"
#include "kit/characters/abilities/Jump.h"
#include "npc/CharacterAI.h"
#include "npc/Interruption.h"
#include "world/effects/HeadMarks.h"

namespace {

constexpr float kBetweenLooks = 0.5f, kBetweenJumps = 3; // seconds
constexpr float kAtPost = 4;                             // metres
constexpr const char* kDozes = "sit_agura";

} // namespace

void BiggerAI::Created() {
    mCharaAI_ = object->Get<CharacterAI>();
    object->Get<CharacterHealth>()->SetBig(true);
}

void BiggerAI::Started() {
    object->Get<CharacterStatus>()->OriginalSize = 1;
    Every(kBetweenLooks, kBetweenLooks, &BiggerAI::Look);
}

void BiggerAI::Look() {
    if (!mCharaAI_->IsAlive() || isLoop_) return;
    if (mCharaAI_->isAttacker()) return WakeUp();
    const Ref<Object>& post = mCharaAI_->m_CharacterStatus->DefaultPoint;
    // Without a post, any place is the right one.
    const bool isThere = !post || Distance(post->Position(), object->Position()) < kAtPost;
    // The eyes are closed anew at each look, because a talk in between may have opened them.
    if (IsDozing()) return CloseEyes(); // whoever is spoken to looks up
    if (isThere && !IsInterrupted(*mCharaAI_)) Doze();
}

bool BiggerAI::IsDozing() const {
    const auto& anime = mCharaAI_->m_GenericAnime;
    return anime && anime->m_Active && anime->GetBaseState() == kDozes;
}

void BiggerAI::Doze() {
    const auto& controller = mCharaAI_->m_RigidbodyCC;
    if (!controller) return;
    controller->TryStartGenericAnime(kDozes, kDozes, false, false, false, false);
    CloseEyes();
    ShowSleepMark(*object);
}

void BiggerAI::CloseEyes() { mCharaAI_->m_CharacterStatus->SetShapeEyeClose100(); }

void BiggerAI::WakeUp() {
    HideSleepMark(*object);
    mCharaAI_->m_CharacterStatus->SetShapeReset();
    mCharaAI_->m_CharacterStatus->SetShapeAnger(kBetweenJumps);
    // Another animation than the doze is not cut short.
    if (IsDozing()) mCharaAI_->m_RigidbodyCC->TryStopGenericAnime(false);
    LoopStart();
}

void BiggerAI::LoopStart() {
    // Asked again before each jump: death or the end of the anger clears the flag, which lets the
    // looks take over again.
    isLoop_ = mCharaAI_->IsAlive() && mCharaAI_->isAttacker();
    if (!isLoop_) return;
    const auto* ragdoll = object->Get<RagdollGenerater>();
    // Lying limp he skips the jump, but the next one is still set for 3 seconds later.
    if (!ragdoll || !ragdoll->isRagDoll) object->Get<Jump>()->StartAbility();
    After(kBetweenJumps, &BiggerAI::LoopStart);
}
