#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitKickBoxing(const TownSite& /*site*/) {}
