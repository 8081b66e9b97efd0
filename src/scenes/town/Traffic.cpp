#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitTraffic(const TownSite& /*site*/) {}
