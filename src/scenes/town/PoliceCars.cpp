/*
 * Adds two named points to the homes of the patrol cars; the PoliceManager must exist by then.
 */
#include "npc/fights/PoliceManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitPoliceCars(const TownSite& site) {
    for (const char* home : {"SpawnPointKoban[0]", "SpawnPointKoban[1]"})
        PoliceManager::Instance()->PatoCarHomes.emplace_back(site.Point(home));
}
