#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitRideTalk(const TownSite& /*site*/) {}
