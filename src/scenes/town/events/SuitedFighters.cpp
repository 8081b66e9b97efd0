#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitSuitedFighters(const TownSite& /*site*/) {}
