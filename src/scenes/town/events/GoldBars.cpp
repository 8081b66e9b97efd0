/*
 * Puts KinkaiManager on a new scene object and OnigokoTrigger on the volume of that name.
 */
#include "engine/objects/Scene.h"
#include "events/tag/KinkaiManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitGoldBars(const TownSite& site) {
    site.scene.Add("Gold bars").Add<KinkaiManager>();
    site.Volume("OnigokoTrigger").Add<OnigokoTrigger>();
}
