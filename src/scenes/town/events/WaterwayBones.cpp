/*
 * Creates the manager of the waterway's bones and fills its HoneoTrms with the site's points named
 * SuiroGaikotu.
 */
#include "engine/objects/Scene.h"
#include "events/waterway/SuiroGaikotuManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitWaterwayBones(const TownSite& site) {
    site.scene.Add("Waterway bones").Add<SuiroGaikotuManager>([&](SuiroGaikotuManager& bath) {
        bath.HoneoTrms = site.Points("SuiroGaikotu");
    });
}
