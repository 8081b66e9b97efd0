#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitWedding(const TownSite& /*site*/) {}
