#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitChallenges(const TownSite& /*site*/) {}
