#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitBigBall(const TownSite& /*site*/) {}
