/*
 * Hides a mark and takes it off its parent, once for each showing: the flag is spent first, so a
 * second call does nothing.
 */
#include "world/effects/ParticleRemoverOnActiveFalse.h"

void ParticleRemoverOnActiveFalse::HideInvoke() {
    if (!std::exchange(CanHide, false) || !object->Parent()) return;
    object->SetActive(false);
    object->SetParent(nullptr, Keep::Local);
}
