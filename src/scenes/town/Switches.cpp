/*
 * Makes one "Switches" object below the town and hands it, with the site, to nine adders in the
 * order listed.
 */
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"
#include "scenes/town/switches/SwitchPlaces.h"

void FitSwitches(const TownSite& site) {
    Object& switches = site.town.AddChild("Switches");
    for (const auto add : {AddFestivals, AddStageCurtain, AddFireplaces, AddPalaceDinner,
                           AddSwingSpeed, AddRideSpeeds, AddBallGames, AddHideout, AddBlackboards})
        add(switches, site);
}
