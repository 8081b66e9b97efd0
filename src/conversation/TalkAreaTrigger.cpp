#include "conversation/TalkAreaTrigger.h"

#include "conversation/PartnerSearch.h"
#include "core/SystemManager.h"

void TalkAreaTrigger::Entered(Object&) {
    if (TCharacter) System().partners->Hold(*TCharacter);
}

void TalkAreaTrigger::Left(Object&) { System().partners->Forget(); }
