/*
 * Starts the given animations on the character above this object once it is seen, then destroys
 * itself, so they begin at most once.
 */
#include "npc/crowd/GenericAnimeStartOnEnable.h"

#include "actions/RigidbodyCharacterController.h"
#include "npc/CharacterAI.h"

// Who has other worries by then never begins.
void GenericAnimeStartOnEnable::Seen() {
    const auto* ai = object->GetAbove<CharacterAI>();
    const bool isCalm =
        ai && ai->IsAlive() && !ai->isAttacker() && ai->isMoveMode != MoveMode::Runaway;
    // Kept as long as the mind is off, so that a later call can still begin.
    if (isCalm && !ai->IsEnabled()) return;
    if (isCalm && ai->m_RigidbodyCC)
        ai->m_RigidbodyCC->TryStartGenericAnime(BaseAnimeName, UpperAnimeName, true, false, false,
                                                false);
    Destroy();
}
