#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitBeachParty(const TownSite& /*site*/) {}
