#include "npc/fights/PoliceManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitPoliceCars(const TownSite& site) {
    PoliceManager::Instance()->PatoCarHome = site.Point("SpawnPointKoban[0]");
}
