/*
 * Creates the fighters' manager and hands it two lists of points from the site, one for black and
 * one for red.
 */
#include "engine/objects/Scene.h"
#include "events/suits/BlackSheckersManager.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitSuitedFighters(const TownSite& site) {
    site.scene.Add("Suited fighters").Add<BlackSheckersManager>([&](BlackSheckersManager& troupe) {
        troupe.BlackTrm = site.Points("BlackSheckersManager.BlackTrm");
        troupe.RedTrm = site.Points("BlackSheckersManager.RedTrm");
    });
}
