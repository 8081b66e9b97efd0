/*
 * Writes its number into the CharacterStatus above it on creation, unless it is a dummy.
 */
#include "characters/FaceNum.h"

#include "characters/CharacterStatus.h"

void FaceNum::Created() {
    if (Dummy) return;
    if (auto* status = object->GetAbove<CharacterStatus>(Among::All)) status->FaceNum = num;
}
