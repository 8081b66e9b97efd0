#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitMoths(const TownSite& /*site*/) {}
