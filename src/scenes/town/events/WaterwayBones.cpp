#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitWaterwayBones(const TownSite& /*site*/) {}
