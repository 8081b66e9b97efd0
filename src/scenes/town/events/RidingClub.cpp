#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitRidingClub(const TownSite& /*site*/) {}
