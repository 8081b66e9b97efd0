/*
 * Counts gates passed in order from either end, and grants the trophy at the fourth.
 */
#include "events/waterway/SuiroManager.h"

#include "core/trophies/TrophyManager.h"

#include <cstdlib>

static constexpr int kGates = 4;

// From the far end, gate 4 gives -1, gate 3 gives -2, and so on; a gate out of order changes
// nothing.
void SuiroManager::SuiroEnter(int num) {
    if (SuiroTuka >= 0 && num == SuiroTuka + 1)
        ++SuiroTuka;
    else if (SuiroTuka <= 0 && num == kGates + SuiroTuka)
        --SuiroTuka;
    else
        return;
    if (std::abs(SuiroTuka) == kGates) TrophyManager::Instance()->MissionClear(Trophy::ID::Suiro);
}
