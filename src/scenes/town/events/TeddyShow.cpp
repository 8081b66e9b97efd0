#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitTeddyShow(const TownSite& /*site*/) {}
