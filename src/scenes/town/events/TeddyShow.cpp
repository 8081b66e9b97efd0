// The dancing bears in their hall.
#include "events/teddies/Event_TeddyShowBegin.h"
#include "events/teddies/Event_TeddyShowExitLightReset.h"
#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

// Fits two volumes. The light reset needs nothing further, while the beginning of the show is told
// its points L and R.
void FitTeddyShow(const TownSite& site) {
    site.Volume("Event_TeddyShowExitLightReset").Add<Event_TeddyShowExitLightReset>();
    site.Volume("Event_TeddyShowBegin").Add<Event_TeddyShowBegin>([&](Event_TeddyShowBegin& show) {
        show.BeginPointL = site.Point("Event_TeddyShowBegin.BeginPointL");
        show.BeginPointR = site.Point("Event_TeddyShowBegin.BeginPointR");
    });
}
