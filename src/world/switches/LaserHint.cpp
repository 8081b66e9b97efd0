/*
 * Shows a localized hint for four seconds each time the trigger reports that somebody entered.
 */
#include "world/switches/LaserHint.h"

#include "core/SystemManager.h"
#include "core/messages/Messages.h"
#include "persistence/texts/Localize.h"

void LaserHint::Entered(Object&) {
    constexpr float kReads = 4; // seconds
    System().messages->MessageAdd(Localize::FindKey("hideout.lasers"), kReads);
}
