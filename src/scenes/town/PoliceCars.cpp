#include "scenes/town/Fittings.h"
#include "scenes/town/TownSite.h"

void FitPoliceCars(const TownSite& /*site*/) {}
